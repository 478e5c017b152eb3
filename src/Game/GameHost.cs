using Vorn.Core.VornBackend;
using Vorn.Services;

namespace Vorn;

/// <param name="DataFolder">Where settings and the services' data lie; none for the usual place.</param>
/// <param name="Device">Plays this kind of device, so that the touch layout can be tried with the mouse.</param>
/// <param name="Player">Somebody else at this machine, with settings and a login of his own. The services are the same, so the two can meet.</param>
public sealed record HostOptions(string? DataFolder = null, DeviceOS? Device = null, string? Player = null)
{
    /// <summary>The device's clock, for game and services alike.</summary>
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>Later folders hide what earlier ones have.</summary>
    public IReadOnlyList<string> ContentFolders { get; init; } = [new ServiceOptions().ContentFolder];

    /// <summary>What <see cref="UserIdentifier.Claim"/> gave, if that was asked already.</summary>
    public IDisposable? Installation { get; init; }

    public void UseDataFolder()
    {
        var home = DataFolder ?? Engine.DataFolder.Standard;
        Engine.DataFolder.Use(Player == null ? home : Path.Combine(home, "players", Player));
    }
}

/// <summary>The whole game in one object: its services, its content and its loop, up to the moment in which the first scene takes over.</summary>
public sealed class GameHost : IDisposable
{
    private readonly CancellationTokenSource _closed = new();
    private readonly Content _content;
    private readonly IDisposable? _installation;
    private bool _quitRequested;

    public GameHost(HostOptions options)
    {
        options.UseDataFolder();
        _installation = options.Installation ?? UserIdentifier.Claim();
        PlatformDetectionUtilities.Pretend(options.Device);
        Loop = new() { Clock = options.Clock };
        // They take a moment; the content is looked over and the window opens meanwhile.
        Loop.Get<GameServices>().Start(options);
        Input.MouseIsFinger = !Project.Pawn.GameInput.DesktopModeEnabled;
        Loop.Add(Phase.Input, QuitIfRequested);
        GameEventManager.RunOnStart();
        AppBackend.InitializeSubsystem();
        _content = OpenContent(options.ContentFolders);
#if DEBUG
        _content.FollowChanges();
#endif
    }

    public GameLoop Loop { get; }

    /// <summary>None while they start or when they could not.</summary>
    public LocalServices? Services => Loop.Get<GameServices>().Running;

    public static Content OpenContent(IEnumerable<string> folders)
    {
        GameLayers.Define();
        var content = Content.Open(folders, typeof(GameHost).Assembly);
        LastBuildConfig.Resources = path => Content.Current.GetOrNull<Asset>(path);
        return content;
    }

    /// <summary>From here on the game runs itself.</summary>
    public void Begin()
    {
        // Whoever starts the game again while this one ends waits for that.
        Loop.Quitting += _closed.Cancel;
        AppLinks.Listen(_closed.Token);
        Scenes.SceneLoaded += InitializeAfterFirstScene;
        Scenes.LoadAdditive(Bootstrap.kSceneName);
    }

    /// <summary>May be called from any thread, for example by a signal of the system.</summary>
    public void RequestQuit() => Volatile.Write(ref _quitRequested, true);

    public void Dispose()
    {
        _closed.Cancel();
        PlatformDetectionUtilities.Pretend(null);
        Loop.Dispose();
        _content.Dispose();
        _installation?.Dispose();
    }

    /// <summary>The first scene stands, and none of its components has started.</summary>
    private static void InitializeAfterFirstScene(Scene scene)
    {
        Scenes.SceneLoaded -= InitializeAfterFirstScene;
        GlobalCancellationSources.Initialize();
    }

    private void QuitIfRequested()
    {
        if (Volatile.Read(ref _quitRequested))
            Loop.Quit("the system asked for it");
    }
}
