using Vorn.Core.Tests;
using Vorn.Project.Tests;
using Vorn.Services;

namespace Vorn.Journeys;

/// <summary>The whole game without a window, in a test's hand: real services, real content, real time for what waits for them.</summary>
public sealed class GameRun : IDisposable
{
    private readonly GameHost _host;
    private LocalServices? _laterServices;

    /// <param name="player">Whose device it is, when there are several; they share the services.</param>
    /// <param name="contentFolders">Without them nobody asks a new child anything before it plays.</param>
    public GameRun(string dataFolder, IReadOnlyList<string>? contentFolders = null, DeviceOS? device = null, string? player = null)
    {
        Log.Written += Lines.Add;
        DataFolder = dataFolder;
        _host = new(new HostOptions(dataFolder, device, player) { Clock = Clock, ContentFolders = contentFolders ?? QuickStart });
        _host.Begin();
    }

    private static string[] QuickStart { get; } = [new ServiceOptions().ContentFolder, Path.Combine(PawnStage.Root, "tests", "QuickStart")];

    public List<LogLine> Lines { get; } = [];

    /// <summary>The device's clock: a Wednesday afternoon, whenever the tests run.</summary>
    public DeviceClock Clock { get; } = new(runs: true);

    public string DataFolder { get; }
    public GameHost Host => _host;
    public static GameSceneController Game => GameSceneController.Instance!;
    public static bool IsPlaying => GameSceneController.Instance is { CurrentState: PlayingState };
    public static string? Area => GameSceneController.Instance?.AreaLogic.CurrentArea?.AreaId;
    public static string? IsPlayingIn => IsPlaying ? Area : null;

    public void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            _host.Loop.Frame(1 / 60f);
    }

    /// <summary>Frames until it holds. Three minutes of real time end only what would never end.</summary>
    public void Until(Func<bool> isSo, string what)
    {
        for (var clock = System.Diagnostics.Stopwatch.StartNew(); !isSo();)
        {
            Assert.True(clock.Elapsed.TotalSeconds < 180, $"Waited in vain for {what}.\n" + string.Join("\n", Lines.TakeLast(25).Select(line => line.Message)));
            // The child has seen what it is shown, and goes on.
            Input.Devices.Set(Key.Tab, FindFirst<CameraFocusSequenceRunner>() is { IsPlaying: true } && Time.Frame % 20 < 10);
            _host.Loop.Frame(1 / 60f);
            Thread.Sleep(2);
        }
    }

    /// <summary>Walks a step, so that it is seen what is there, and uses it.</summary>
    public void Use()
    {
        Press(Key.W, 8);
        Frames(20);
        Press(Key.E);
    }

    public void Press(Key key, int frames = 3)
    {
        Input.Devices.Set(key, true);
        Frames(frames);
        Input.Devices.Set(key, false);
        Frames(2);
    }

    public void Press(PadButton button, int frames = 3)
    {
        Input.Devices.Set(button, true);
        Frames(frames);
        Input.Devices.Set(button, false);
        Frames(2);
    }

    /// <summary>Presses the one button that a popup shows for this.</summary>
    public void Accept(string message)
    {
        PopupView? popup = null;
        Until(() => (popup = FindAll<PopupView>().FirstOrDefault(view => view.GetAllInChildren<Label>().Exists(label => label.Text.Contains(message)))) != null, $"the popup \"{message}\"");
        Frames(30);
        popup!.AcceptButton!.onClick.Raise();
    }

    /// <summary>A message that nobody has asked for, like one of a lost connection.</summary>
    public static void Tell(string message) =>
        new PopupViewController(ScreenViewController.Instance, Content.Current.Get<PopupView>("interface/DefaultPopup")).OpenAcceptPopup(message, null);

    /// <summary>The game's content with one file of settings in place of its own.</summary>
    public static string[] WithSettings(string folder, string name, string text)
    {
        var file = new FileInfo(Path.Combine(folder, "content", "settings", name + ".yaml"));
        file.Directory!.Create();
        File.WriteAllText(file.FullName, text);
        return [.. QuickStart, Path.Combine(folder, "content")];
    }

    /// <summary>Does what the script says, a line at a time.</summary>
    public void Follow(string script)
    {
        var reader = new Reader(this);
        foreach (var line in script.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
            reader.Do(line);
    }

    /// <summary>The way of a new family, from its first choice into the game.</summary>
    public void Introduce(string name)
    {
        IntroduceUntilReminders(name);
        Follow("Start the game");
    }

    /// <summary>The last screen asks who wants to be reminded.</summary>
    public void IntroduceUntilReminders(string name) => Follow($"""
        New to Rovlex? Sign up!
        Let's play!
        English (US)
        School grade 2
        Beginner
        Name: {name}
        Continue
        Email: {name}@example.com
        [x] I agree
        Continue
        """);

    public void StopServices()
    {
        Until(() => _host.Services != null, "the services");
        var stopped = Task.Run((_laterServices ?? _host.Services!).Dispose);
        Until(() => stopped.IsCompleted, "the services' end");
    }

    public void StartServicesAgain() => _laterServices = LocalServices.Start(new ServiceOptions { DataFolder = Path.Combine(DataFolder, "services") });

    public void Quit()
    {
        _host.RequestQuit();
        Until(() => _host.Loop.HasEnded, "the end");
    }

    public void Dispose()
    {
        Log.Written -= Lines.Add;
        _host.Dispose();
        _laterServices?.Dispose();
    }
}
