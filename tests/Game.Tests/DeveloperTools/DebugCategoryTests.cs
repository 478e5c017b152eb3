/*
 * Checks that what a tester sets in the developer console survives a restart, and that the log can
 * be mailed. The constructor points storage at a temporary folder, which Dispose deletes after the
 * base class has cleaned up. StartProcessAgain stands between two calls of Open, so whatever the
 * second console knows must come from stored preferences. Open itself works on the shared
 * DeveloperConsole.Current.
 */
namespace Vorn.Core.Tests;

public sealed class DebugCategoryTests : GameTest
{
    private readonly string _folder = Directory.CreateTempSubdirectory("console-").FullName;

    public DebugCategoryTests() => DataFolder.Use(_folder);

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void ShownCategoriesAndPinsOutliveTheProcess()
    {
        var clock = new WallClock();
        var console = Open(clock);
        Assert.Equal(["SHOW"], console.Options.Select(option => option.Name));
        console.Find("SHOW")!.Write(true);
        console.PinByName(nameof(TimeOptions.TimeOffset_Days));

        StartProcessAgain();
        console = Open(clock);
        Assert.True(console.IsPinned(console.Find(nameof(TimeOptions.TimeOffset_Days))!));
        console.Run("Time", nameof(TimeOptions.Advance_2_Days));
        console.Find(nameof(TimeOptions.TimeOffset_Hours))!.Write(5);
        // Advance_2_Days and the 5 hours add up in one offset: 2 days and 5 hours.
        Assert.Equal(new TimeSpan(2, 5, 0, 0), clock.DebugOffset);
        Time.Scale = 0.15f;
        // Two decreases from 0.15 must end at 0.1, not at zero or below.
        console.Run("Time", nameof(TimeOptions.Decrease_Time_Scale));
        console.Run("Time", nameof(TimeOptions.Decrease_Time_Scale));
        Assert.Equal(0.1f, Time.Scale);

        // One text is broken JSON, the other an object instead of a list. Neither may stop the
        // console from opening, which then offers SHOW alone.
        Preferences.Set("DebugOptionContainers", "[nonsense");
        Preferences.Set("PinnedDebugOptions", "{}");
        StartProcessAgain();
        Assert.Equal(["SHOW"], Open(clock).Options.Select(option => option.Name));
    }

    [Fact]
    public void TestersMailTheLog()
    {
        DeveloperConsole.Current.Initialise();
        var opened = new List<Uri>();
        var before = Browser.Opener;
        Browser.Opener = opened.Add;
        try
        {
            Log.Info("first & last");
            // An empty address opens nothing and only logs a line, hence the single entry in
            // opened.
            LogProvider.SendLogToEmail("");
            LogProvider.SendLogToEmail("test@example.org");
        }
        finally
        {
            Browser.Opener = before;
        }
        Assert.StartsWith("mailto:test@example.org?subject=PlayerLog%20", Assert.Single(opened).AbsoluteUri);
        Assert.Contains("first%20%26%20last", opened[0].AbsoluteUri);
        Assert.Contains(Lines, line => line.Message == "Email was null or empty!");
    }

    private static DeveloperConsole Open(WallClock clock)
    {
        var console = DeveloperConsole.Current;
        console.Initialise();
        new DebugCategoryCollection(console).AddCategory(new TimeOptions(clock));
        var pinned = new PinnedDebugOptions();
        // Pins are stored through this handler, so it has to be attached before a test pins
        // anything.
        console.PinChanged += pinned.HandlePinStateChanged;
        PinnedDebugOptions.LoadPinnedLayout(console);
        return console;
    }
}
