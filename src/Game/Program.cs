/*
 * Runs the command line from top to bottom. The modes check and simulate do their work and return
 * before the other options are read; everything else settles the options and the data folder
 * first. Then either another process that already plays takes over the link, or this one claims
 * the installation and calls Play, which blocks until the game has ended. The exit code is 0
 * unless content, the data folder or the window is missing, or a check finds mistakes.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using Vorn;
using Vorn.Services.Words;

// rovlex [check [--unused] | simulate DAYS] [--benchmark SCENARIO [--seconds MOST]] [--headless] [--device Android] [--data FOLDER] [--player NAME] [--content FOLDER] [--remind] [rovlexgame://...]
SystemMemory.KeepSmall();
AppLinks.Scheme = "rovlexgame";
// Tested before the modes are told apart, because check, simulate and the game all open these
// folders. Folders from --content are added later and are not tested here.
if (new HostOptions().ContentFolders.FirstOrDefault(folder => !Directory.Exists(folder)) is { } missing)
{
    Window.TellWhyNot($"The game's content is missing: {missing}. That folder stands beside the program or above it. If the game came in a zip file, unpack all of it first.");
    return 1;
}
// Has to stand before the next test, whose pattern ["check", ..] matches these two arguments as
// well.
if (args is ["check", "--unused"])
    return ListUnused();
if (args is ["check", ..])
    return Check();
if (args is ["simulate", var number] && int.TryParse(number, out var days))
    return Simulate(days);

// Gives the argument after the first one equal to name: with "--player Ann" it returns "Ann". It
// is null when the name is absent or is the last argument.
string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;
var options = new HostOptions(Option("--data") is { } folder ? Path.GetFullPath(folder) : null, Enum.TryParse<DeviceOS>(Option("--device"), out var device) ? device : null, Option("--player"));
if (Option("--content") is { } more)
    options = options with { ContentFolders = [.. options.ContentFolders, Path.GetFullPath(more)] };

try
{
    options.UseDataFolder();
}
catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
{
    Window.TellWhyNot($"There is no place to keep what the child does: {failure.Message}");
    return 1;
}
// Stands before the claim, so a reminder run neither waits for a running game nor hands it a link.
if (args.Contains(ReminderWatch.Argument))
{
    ReminderWatch.Run(args).GetAwaiter().GetResult();
    return 0;
}
var link = Array.Find(args, AppLinks.IsLink);
// A game that runs already takes the link over and comes forward. After a double click it may still be beginning, or just ending.
IDisposable? installation;
// Tries every 100 ms, for up to 20 seconds, either to claim the installation or to hand over the
// link, which is empty text when none was given. When the time runs out, the game starts with
// installation still null.
for (var start = Stopwatch.GetTimestamp(); (installation = UserIdentifier.Claim()) == null && Stopwatch.GetElapsedTime(start).TotalSeconds < 20; Thread.Sleep(100))
    if (AppLinks.HandOver(link ?? ""))
    {
        Console.WriteLine("The game runs already. --player NAME starts it for somebody else.");
        return 0;
    }

var isHeadless = args.Contains("--headless");
if (!isHeadless)
    AppLinks.Register(
    [
        .. Option("--data") is { } data ? ["--data", Path.GetFullPath(data)] : Array.Empty<string>(),
        .. Option("--player") is { } player ? ["--player", player] : Array.Empty<string>(),
    ]);
if (!Play())
    return 1;
// Play has returned by now, so its host and window are already disposed.
if (!isHeadless)
    ReminderWatch.LeaveBehind(args);
return 0;

// Returns false only when a window was wanted and didn't open. On every way out the window is
// disposed first, then the signal handlers, then the host.
bool Play()
{
    // The claim was made after the options were built, so it is added to them here.
    using var host = new GameHost(options with { Installation = installation });
    GameLoop.OfProgram = host.Loop;
    if (link != null)
        AppLinks.Feed(link);
    // The registrations stay in variables until Play ends, since a disposed one no longer handles
    // its signal.
    using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
    using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
    // The terminal was closed in which the game was started.
    using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);
    // The sky of the splash, which takes a moment.
    using var window = isHeadless ? null : Window.Open("Rovlex", background: Color.Hex(0xbfe6ff));
    if (window == null && !isHeadless)
        return false;
    if (int.TryParse(Option("--benchmark"), out var scenario))
        host.Loop.Get<Vorn.Project.TestLab>().Scenario = scenario;
    if (float.TryParse(Option("--seconds"), out var seconds))
        host.Loop.Get<Vorn.Project.TestLab>().MostSeconds = seconds;
    if (window != null)
        Window.ShowAs(Content.Current.Get<Sprite>("game").Vector!);
    host.Begin();
    if (window != null)
    {
        Sound.Open();
        window.Run();
        Sound.Close();
    }
    else
        RunHeadless(host.Loop);
    return true;

    void End(PosixSignalContext signal)
    {
        // Without this the process would end at once, and nothing in Play would be disposed. The
        // host is only asked to quit, and the running loop then comes to its own end.
        signal.Cancel = true;
        host.RequestQuit();
    }
}

// Aims at 60 frames a second, about 16.7 ms each. A frame that took 5 ms is followed by a sleep of
// about 11.7 ms, a slower one than 16.7 ms by none.
static void RunHeadless(GameLoop loop)
{
    var frame = TimeSpan.FromSeconds(1 / 60.0);
    var last = Stopwatch.GetTimestamp();
    while (!loop.HasEnded)
    {
        var seconds = Stopwatch.GetElapsedTime(last).TotalSeconds;
        last = Stopwatch.GetTimestamp();
        // The time covers the whole last round, its sleep included. After a pause of one second
        // the game still moves on by only 0.25 seconds.
        loop.Frame((float)Math.Min(0.25, seconds));
        var rest = frame - Stopwatch.GetElapsedTime(last);
        if (rest > TimeSpan.Zero)
            Thread.Sleep(rest);
    }
}

static IEnumerable<string> CheckWords()
{
    var folder = Path.Combine(new Vorn.Services.ServiceOptions().ContentFolder, "words");
    try
    {
        var bank = WordBank.Load(folder);
        using var voice = VoiceArchive.Open(Path.Combine(folder, "voice"));
        // The list is filled here, while the voice archive is still open; a lazy result would be
        // read after it was closed.
        return [.. WordRules.Check(bank), .. WordRules.CheckSpelling(bank, voice, Spelling.Suggest)];
    }
    catch (InvalidDataException failure)
    {
        // A file that can't be read as words counts as one mistake among the others, so the check
        // goes on to print the rest.
        return [failure.Message];
    }
}

// Loads all content without a window and lists what is wrong with it.
static int Check()
{
    using var loop = new GameLoop();
    List<string> problems = [.. GameHost.OpenContent(new HostOptions().ContentFolders).Check(), .. CheckWords()];
    foreach (var problem in problems)
        Console.Error.WriteLine(problem);
    Console.WriteLine(problems.Count switch { 0 => "All content is in order.", 1 => "1 mistake.", var count => $"{count} mistakes." });
    return problems.Count == 0 ? 0 : 1;
}

// What content and code have no use for any more, to read through.
static int ListUnused()
{
    using var loop = new GameLoop();
    foreach (var thing in GameHost.OpenContent(new HostOptions().ContentFolders).FindUnused(typeof(GameHost).Assembly, typeof(GameLoop).Assembly))
        Console.WriteLine(thing);
    return 0;
}

// Leads a simulated child through a word schedule and prints its days as a table.
static int Simulate(int days)
{
    using var loop = new GameLoop();
    Log.ShowsInfo = false;
    var setup = GameHost.OpenContent(new HostOptions().ContentFolders).Get<Vorn.Project.DaySimulatorSetupConfig>("DaySimulator");
    if (setup.HasMissingRef)
    {
        Console.Error.WriteLine("DaySimulator.yaml needs rules, a player and a schedule.");
        return 1;
    }
    Console.Write(Vorn.Project.DaySimulatorRulesConfig.GetSimulationLog(setup.Config!.SimulateDays(setup.Player!, setup.RepetitionSchedule!, days)));
    return 0;
}
