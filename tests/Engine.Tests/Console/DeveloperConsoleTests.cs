/*
 * Checks the developer console from three sides: options used from code, the panel worked by key
 * and mouse, and pins together with the log. Each test makes its own TestLoop before it takes
 * DeveloperConsole.Current, calls Initialise, and registers a Tools object whose members become
 * options. Input comes from a Hand, which is given a callback that runs a frame so that the engine
 * can answer each press.
 */
namespace Vorn.Engine.Tests;

public class DeveloperConsoleTests
{
    /// <summary>
    /// Each member stands for one case of what becomes an option. Void methods without arguments
    /// and public properties do, with or without the attribute. The field Runs, the hidden Secret,
    /// With (takes an argument), Answer (returns a value) and the static Shared do not.
    /// </summary>
    private sealed class Tools
    {
        public int Runs;

        public void Run_it() => Runs++;
        [Option(Least = 0, Most = 10)] public int Speed { get; set; } = 3;
        [Option(Sort = -1)] public bool Shown { get; set; }
        public string Area => "Hub";
        [Option(Hidden = true)] public int Secret => 1;
        public void With(int argument) => Runs += argument;
        public int Answer() => 42;
        public static void Shared() { }
        public float Height { get; set; }
    }

    [Fact]
    public void PublicMembersAreOptionsAndWorkWithoutThePanel()
    {
        using var test = new TestLoop();
        var (console, tools) = (DeveloperConsole.Current, new Tools());
        console.Initialise();
        console.AddObject(tools, "Tools");

        // Shown comes first because its Sort is -1; the others keep the order in which Tools
        // declares them.
        Assert.Equal(["Shown", "Run_it", "Speed", "Area", "Height"], console.Options.Select(option => option.Name));
        console.Run("Tools", "Run_it");
        console.Find("Speed")!.Write(99);
        // Values are fitted to the property: 99 is held to Speed's Most of 10, and the text "1.5"
        // becomes a float.
        console.Find("Height")!.Write("1.5");
        Assert.Equal((1, 10, 1.5f), (tools.Runs, tools.Speed, tools.Height));
        Assert.Throws<KeyNotFoundException>(() => console.Run("Tools", "Answer"));

        console.RemoveObject(tools);
        Assert.Empty(console.Options);
    }

    [Fact]
    public void KeyOpensThePanelWhoseControlsSetValues()
    {
        using var test = new TestLoop();
        var hand = new Hand(() => test.Frames());
        var (console, tools) = (DeveloperConsole.Current, new Tools());
        // Before Initialise the key has no effect.
        hand.Tap(Key.F12);
        Assert.False(console.IsOpen);
        console.Initialise();
        console.AddObject(tools, "Tools");

        // The game holds the mouse: the panel takes it, and gives it back.
        Input.CursorLocked = true;
        hand.Tap(Key.F12);
        Assert.True(console.IsOpen);
        // Shown is the only bool among the options and gives the panel its Toggle, so pressing the
        // first one found sets it.
        hand.Press(Life.FindFirst<Toggle>()!);
        Assert.True(tools.Shown);
        hand.Tap(Key.F12);
        Assert.Equal((false, true), (console.IsOpen, Input.CursorLocked));

        // With the mouse free, five presses near a corner of the screen open the panel without the
        // key.
        Input.CursorLocked = false;
        for (var i = 0; i < 5; i++)
            hand.Press(new System.Numerics.Vector2(20, Screen.Height - 20));
        Assert.True(console.IsOpen);
    }

    [Fact]
    public void PinsAreToldAndLogEntriesComeNewestFirst()
    {
        using var test = new TestLoop();
        var (console, tools) = (DeveloperConsole.Current, new Tools());
        var told = new List<(string, bool)>();
        console.Initialise();
        console.PinChanged += (option, pinned) => told.Add((option.Name, pinned));
        console.AddObject(tools, "Tools");
        console.PinByName("Run_it");
        // The panel stays closed here. Two frames let the pinned option get its button on the
        // screen, and that is the one pressed next.
        test.Frames(2);
        new Hand(() => test.Frames()).Press(Life.FindFirst<Button>()!);
        Assert.Equal(1, tools.Runs);
        console.Unpin("Run_it");
        Assert.Equal([("Run_it", true), ("Run_it", false)], told);

        Log.Info("first");
        Log.Warning("second\nwith more");
        // The preview keeps only the first line of a message. Take(2) leaves older entries out of
        // the comparison.
        Assert.Equal(["second", "first"], console.Entries.Take(2).Select(entry => entry.Preview));
    }
}
