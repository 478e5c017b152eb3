/*
 * Plays through pairs of a moment and an interruption in a running game and collects what is wrong
 * afterwards. PlayGoesOnWhateverComesBetween takes the pairs from Pairs, begins a life for each
 * chunk, and hands them to Cross one by one. Cross enters the town, starts both halves of the
 * pair, lets PlayOn lead back to calm play and then has Ask compare the result with _calm and
 * _treasure. Those two must be fresh: BeginLife records the calm picture, and Enter resets the
 * treasure before each moment. Faults gather in _faults and fail the test at the end, so one bad
 * pair doesn't hide the next.
 */
using System.Text.RegularExpressions;
using Vorn.Project.Pawn;
using Vorn.Project.Platforms;
using Vorn.Project.Storage;
using Vorn.Project.Tests;

namespace Vorn.Journeys;

/// <summary>
/// Crosses what a child does with what can come between, and asks the same questions after each pair. Whatever is new in the game is a
/// line in one of the two lists. Usually the first moment meets the first interruption, the second the second, until each has had a turn.
/// <c>CROSSINGS=. dotnet test --filter Crossing</c> takes all pairs, and any other pattern those whose name it fits, such as
/// <c>CROSSINGS="on a ferry x"</c>.
/// </summary>
public sealed partial class CrossingTests : IDisposable
{
    private static readonly string? Wanted = Environment.GetEnvironmentVariable("CROSSINGS");

    /// <summary>Days pass in them, and no season lasts for ever.</summary>
    private const int PairsInALife = 30;

    /// <summary>Who is called away that early finds no room to tidy up, and the log says so.</summary>
    private const string LeftTooEarly = "Exiting MenuState before loading main menu.";

    /// <summary>
    /// Parent of the data folders, one for each life. Dispose deletes it with everything inside.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("crossings-").FullName;
    private readonly WordData _word = BankWords.Find("butterfly");
    private readonly List<string> _faults = [];
    /// <summary>
    /// What Notice reported in Starwick when the current life had settled. Moments in other towns
    /// are measured against it too, so Notice must not yield anything that differs from town to
    /// town in calm play.
    /// </summary>
    private HashSet<string> _calm = [];
    private GameRun _run = null!;
    /// <summary>
    /// The value of Treasure from which a moment's winnings are counted. Enter sets it, and a
    /// moment that wins something during its preparation has to set it again, as MeetQuizHost does.
    /// </summary>
    private int _treasure;

    /// <param name="Earned">Stars and prizes that the child has won for good.</param>
    /// <param name="Offered">Those that it can still win if it is left in peace.</param>
    private sealed record Moment(string Name, string Town, Action Begin, int Earned = 0, int Offered = 0);

    private sealed record Interruption(string Name, Action Begin);

    /// <summary>
    /// The actions run later, in Cross, when the child already stands in the named town. They may
    /// therefore look up vendors, platforms or crates there. An action should return while its
    /// situation still lasts, because the interruption follows at once.
    /// </summary>
    private Moment[] Moments =>
    [
        new("a word", "GullQuay", () => Touch(WordActivityType.AssembleSyllables), Offered: 1),
        new("a solved word", "GullQuay", () => Solve(WordActivityType.AssembleSyllables), Earned: 1),
        new("a word's card", "GullQuay", () => { Solve(WordActivityType.AssembleSyllables); See<DefinitionCardView>(); }, Earned: 1),
        new("a sentence", "GullQuay", () => { Touch(WordActivityType.MatchSentenceBlank); See<SentenceGameView>(); }, Offered: 1),
        new("late words", "GullQuay", () => { Solve(WordActivityType.AssembleSyllables, WordActivityType.MatchSentenceBlank); Frames(100); }, Earned: 1, Offered: 1),
        new("the quiz's host", "Starwick", MeetQuizHost, Offered: 1),
        new("the quiz's beginning", "Starwick", () => { MeetQuizHost(); FindFirst<PopQuizNPCView>()!.StartQuizButton.Press(); Frames(2); }, Offered: 1),
        new("a question of the quiz", "Starwick", () => { MeetQuizHost(); AnswerUntil<PopQuizView>(); }, Offered: 1),
        new("the quiz's prize", "Starwick", () => { MeetQuizHost(); AnswerUntil<PopQuizView>(); AnswerUntil<PopQuizNPCView>(); }, Earned: 1),
        new("a race", "GullQuay", () => { RaceDayTests.Travel(_run, Place("GullQuay")); Frames(200); }),
        new("a race's result", "GullQuay", () => { RaceDayTests.Travel(_run, Place("GullQuay")); RaceDayTests.Race(_run, secondsBetweenGates: 1); Frames(60); }),
        new("a food stall", "Starwick", () => { new OpenFoodVendorEvent(FindFirst<FoodVendor>()!).Raise(); See<FoodVendorView>(); }),
        new("a clothes shop", "Starwick", () => { new OpenGearVendorEvent(FindFirst<GearVendor>()!).Raise(); See<GearVendorView>(); }),
        new("the way into the room", "Starwick", () => { new OpenMenuEvent().Raise(); Frames(10); }),
        new("the wardrobe", "Starwick", () => OpenRoom<InventoryView>(MenuView.Inventory)),
        new("the name tag", "Starwick", () => OpenRoom<PlayerTagViewMainMenu>(MenuView.PlayerTag)),
        new("the book of words", "Starwick", () => OpenRoom<WordCollectionView>(MenuView.CityBook)),
        new("a name for friends", "Starwick", () => OpenRoom<ClaimAnonymousProfileView>(MenuView.Friends)),
        new("the settings", "Starwick", () => { new OpenSettingsEvent().Raise(); See<SettingsView>(); }),
        new("a look", "Starwick", () => { Look(); Frames(30); }),
        new("a talk", "Starwick", () => { new ConversationPopupEvent { Message = "Hello!", AcceptButtonText = "Bye" }.Raise(); See<PopupView>(); }),
        new("a lesson", "Starwick", () => { Teach(); Frames(20); }),
        new("on wheels", "Starwick", () => { Pawn.TransitMode = TransitMode.Vehicle; _run.Press(Key.W, 60); }),
        new("with a crate", "GullQuay", Carry),
        new("on a ferry", "Starwick", () => { Stand(FindAll<MovingPlatform>().First(static one => one.Name.Contains("ferry")).Transform.Position); Frames(60); }),
        new("on a rail", "Starwick", () => SoundOfPlayTests.Ride(_run, isRope: false)),
        new("in the water", "Starwick", () => { FallIntoWater(); Frames(20); }),
        new("washed by the cleaner", "WashlineLanes", BeWashed),
        new("the season's boat", "Starwick", () => { new StartSeasonVesselInteractionEvent().Raise(); See<PopupView>(); }),
    ];

    /// <summary>
    /// Begun directly after the moment, without a frame between them. Cross then gives 60 frames
    /// for the effect, so an entry need not wait unless the interruption itself takes time, as the
    /// loss of services does with its 600 frames.
    /// </summary>
    private Interruption[] Interruptions =>
    [
        new("Escape and Enter at once", () => Press(Key.Escape, Key.Enter)),
        new("the room", () => Press(Key.Escape)),
        new("a key pressed twice", () => { Press(Key.E); Press(Key.E); }),
        new("midnight", PassMidnight),
        new("a message", () => Game.Hud.OpenAcceptPopup(null, "The disk is full.", null)),
        new("water", FallIntoWater),
        new("another town", () => new LoadAreaEvent { Area = Place("WashlineLanes") }.Raise()),
        new("no services", () => { _run.StopServices(); Frames(600); _run.StartServicesAgain(); }),
        new("another window", LookAway),
        new("the way home", () => Press(Key.H)),
        new("a new session", BeginSession),
        new("a bump", BeBumped),
        new("a look", Look),
        new("a lesson", Teach),
    ];

    /// <summary>
    /// Looked up anew at each use, because Start replaces the run and with it the game, the profile
    /// and the pawn. Don't keep them in fields.
    /// </summary>
    private static GameSceneController Game => GameRun.Game;
    private static ProfileController Profile => Game.Profile;
    private static PawnController Pawn => Game.Pawn;
    private static int Treasure => Profile.CollectedStarCount + Profile.DayCyclesCompleted;

    /// <summary>
    /// Play without a popup or a race result on top, with the child under control, on its feet and
    /// alive. The property patterns also give false while there is no input controller or pawn, so
    /// this can be asked during loading.
    /// </summary>
    private static bool IsCalm => GameRun.IsPlaying && ScreenViewController.Instance.ActivePopupsCount == 0 && FindFirst<RaceCompletedOverlay>() == null
        && FindFirst<PawnInputController>() is { InControl: true } && Pawn is { Motor.InRagdollMode: false, DeathHandler.IsDead: false };

    public void Dispose()
    {
        // The run goes before its folder, since it works with the files in there. It is still null
        // if the first start failed.
        _run?.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void PlayGoesOnWhateverComesBetween()
    {
        foreach (var life in Pairs().Chunk(PairsInALife))
        {
            BeginLife();
            foreach (var (moment, interruption) in life)
                Cross(moment, interruption);
            // Quits and starts again with the same data folder and clock time, then compares the
            // treasure. This finds winnings that were counted in play but not stored. After a
            // failed pair it covers the life that was begun in its place.
            var treasure = Treasure;
            _run.Quit();
            Start(_run.DataFolder, _run.Clock.Now);
            if (Treasure != treasure)
                _faults.Add($"{Treasure} stars and prizes are there the next day instead of {treasure}");
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    private IEnumerable<(Moment, Interruption)> Pairs()
    {
        // Without a pattern the longer list sets the number of pairs and the shorter one starts
        // over. With 29 moments and 14 interruptions that makes 29 pairs: pair 13 is the way into
        // the room with a lesson, and pair 14 is the wardrobe with the first interruption again.
        // With a pattern, the full 406 combinations are filtered by names such as "on a ferry x
        // water".
        var (moments, interruptions) = (Moments, Interruptions);
        return Wanted == null
            ? Enumerable.Range(0, Math.Max(moments.Length, interruptions.Length)).Select(i => (moments[i % moments.Length], interruptions[i % interruptions.Length]))
            : from moment in moments
              from interruption in interruptions
              where Regex.IsMatch($"{moment.Name} x {interruption.Name}", Wanted)
              select (moment, interruption);
    }

    private void Cross(Moment moment, Interruption interruption)
    {
        // Keeps the run in a local, because BeginLife replaces _run after a failure and the log to
        // be read is that of the run which failed. The count of known lines leaves out what
        // earlier pairs have logged.
        var (run, known, faults) = (_run, _run.Lines.Count, new List<string>());
        try
        {
            Enter(moment.Town);
            moment.Begin();
            interruption.Begin();
            Frames(60);
            PlayOn();
            // Ask is an iterator, so its checks and key presses happen while AddRange walks
            // through it. If it throws halfway, the faults already yielded stay in the list.
            faults.AddRange(Ask(moment));
        }
        catch (Exception failure)
        {
            // A pair that throws may leave the game in any state, so the following pairs get a new
            // life instead of inheriting it.
            faults.Add(failure.Message);
            BeginLife();
        }
        // Errors in the log count as faults even if play went on. The one message that is let
        // through is LeftTooEarly.
        faults.AddRange(run.Lines.Skip(known).Where(static line => line.Kind is LogKind.Error or LogKind.Exception && line.Message != LeftTooEarly).Select(static line => line.Message));
        _faults.AddRange(faults.Select(fault => $"{moment.Name} x {interruption.Name}: {fault}"));
    }

    /// <summary>The same for all pairs. Each answer is a fault.</summary>
    private IEnumerable<string> Ask(Moment moment)
    {
        // An interruption may cost what was on offer, but not what was already won. For the late
        // words, with 1 earned and 1 offered, 1 or 2 pass, while 0 and 3 are faults.
        var earned = Treasure - _treasure;
        if (earned < moment.Earned || earned > moment.Earned + moment.Offered)
            yield return $"{earned} stars and prizes were won";

        // Announcements, fading sounds and the wheel of a service that was gone pass by themselves.
        for (var wait = 0; wait < 60 && !_calm.SetEquals(Notice()); wait++)
            PlayOn();
        // Taken once more after at most 60 rounds of waiting, and compared both ways: what is
        // there in addition, and what has gone missing. A changed value shows up twice, as the new
        // text that is there and the old one that is not.
        var now = Notice().ToHashSet();
        foreach (var more in now.Except(_calm))
            yield return $"there is {more}";
        foreach (var less in _calm.Except(now))
            yield return $"there is no {less}";

        // The pair may have left the child anywhere, also on a ferry or beside a wall. The spawn
        // location gives the running and jumping below the same starting place.
        Stand(Pawn.Motor.Teleporter!.SpawnLocation.Position);
        Frames(30);
        // A look around waits until the child has firm ground under its feet.
        PlayOn();
        var start = Pawn.WorldPosition;
        // One way that leads more than 0.7 units from the start is enough, and Any stops at it.
        // Four are tried because one of them may be blocked.
        if (!((Key[])[Key.W, Key.S, Key.A, Key.D]).Any(Runs))
            yield return "the child can't run";
        _run.Press(Key.Space);
        if (Pawn.Motor.Grounded)
            yield return "the child can't jump";
        Frames(60);
        PlayOn();

        Press(Key.Escape);
        // The second Escape has to wait until the menu can be closed. Being in the menu state
        // alone is not enough.
        _run.Until(() => Game.CurrentState is MenuState && GameInput.Instance!.CanCloseMainMenu, "the room");
        Press(Key.Escape);
        _run.Until(() => GameRun.IsPlaying, "play after the room");

        // Measures from the common start, not from where the previous key left the child.
        bool Runs(Key way)
        {
            _run.Press(way, 30);
            return Vector3.Distance(start, Pawn.WorldPosition) > 0.7f;
        }
    }

    /// <summary>What is the same in every calm moment: picture, sound and time.</summary>
    private static IEnumerable<string> Notice()
    {
        foreach (var canvas in FindAll<Canvas>().Where(static canvas => canvas.Kind == CanvasKind.Screen))
            yield return canvas.Name + " on the screen";
        // Looks two levels deep, at the HUD's children and their children. Something that appears
        // further down is not noticed.
        foreach (var part in Game.Hud.Transform.Children.SelectMany(static part => part.Children.Append(part)).Where(static part => part.Entity.ActiveInScene))
            yield return part.Entity.Name + " in the HUD";
        foreach (var fader in FindAll<ScreenFaderView>().Where(static fader => fader.GetAllInChildren<Image>().Exists(static image => image.Enabled)))
            yield return "darkness by " + fader.Name;
        yield return Surroundings.AreCovered ? "no town to be seen" : "a town to be seen";
        yield return WorldArMarker.AreAllHidden ? "no sign in the town" : "signs in the town";
        foreach (var camera in FindAll<VirtualCamera>().Where(static camera => camera.Enabled))
            yield return "camera " + camera.Name;
        // Takes looping, audible sounds that have no place in the world. Sounds with a place
        // depend on where the child stands, and the playlists are asked about separately below.
        foreach (var source in FindAll<AudioSource>().Where(static source => source is { Loop: true, IsPlaying: true, SpatialBlend: 0, Volume: > 0.01f, Name: not "Playlists" }))
            yield return $"sound {source.Clip?.Name} of {source.Name}";
        // A race may have its own music, so a song in this player is reported only outside of one.
        if (PlaylistPlayer.Instance!.Find("Other")?.CurrentSong is { } song && Game.ActivitySystem.DebugCurrentActivity?.ActivityType != ActivityType.RaceActivity)
            yield return "music for " + song.Name;
        // The others follow the child about.
        foreach (var parameter in Content.Current.Get<AudioMixer>("GameMixer").Parameters.Where(static one => one.Name is not ("CalmVolume" or "ActiveVolume" or "DistanceDucking")))
            yield return $"{parameter.Name} of {parameter.Value:0}";
        yield return $"time at speed {Time.Scale}";
        yield return NpcBehaviourBrain.Instance.IsPaused ? "peace among goons" : "life among goons";
        // The current town's scene is left out, because its name would differ from the one in
        // which _calm was taken.
        foreach (var scene in Scenes.Loaded.Where(static scene => scene.Name != GameRun.Area))
            yield return "scene " + scene.Name;
    }

    /// <summary>A child with wheels, and stars enough for everything that wants some.</summary>
    private void BeginLife()
    {
        // A new folder for each life, so that nothing stored by an earlier one is loaded.
        Start(Directory.CreateDirectory(Path.Combine(_folder, Guid.NewGuid().ToString())).FullName);
        Profile.DebugAddWordStars(40);
        Profile.Area.GetArea("WashlineLanes").TimesCompleted = 2;
        Profile.Character.OwnedVehicles.Add("Scooter");
        var gear = Profile.Character.CurrentGearSet!;
        gear.Vehicle = "Scooter";
        Profile.Character.SelectGearSet(gear);
        // Comes after the stars have been added, so that the baseline which Enter takes already
        // includes them.
        Enter("Starwick");
        // Gives whatever accompanies the arrival time to pass. Anything still showing at the
        // snapshot would be expected after each pair of this life.
        Frames(600);
        _calm = [.. Notice()];
    }

    /// <summary>
    /// Ends the running game before the next one opens, which matters when both use the same
    /// folder. Without a time given, the new run keeps the one its own clock begins with.
    /// </summary>
    private void Start(string folder, DateTimeOffset? now = null, IReadOnlyList<string>? content = null)
    {
        _run?.Dispose();
        _run = new(folder, content);
        _run.Clock.Now = now ?? _run.Clock.Now;
        _run.Until(() => GameSceneController.Instance?.CurrentState != null, "the game");
        PlayOn();
    }

    /// <summary>On a day that has words left.</summary>
    private void Enter(string town)
    {
        // Many pairs share a life, and the solved ones use up the day's words. When none are left,
        // a night passes and a new session begins, or the word moments would have nothing to open.
        if (Game.WordActivityController.HasCompletedAvailableWordActivities)
        {
            PassMidnight();
            BeginSession();
            Frames(5);
            PlayOn();
        }
        // A hub gets no activity, any other town the daily words.
        var activity = Place(town).IsHubWorld ? ActivityType.None : ActivityType.DailyWords;
        new LoadAreaWithActivityEvent { Area = Place(town), ActivityOrNone = activity, AreaEnteredAction = AreaEnteredAction.Debug }.Raise();
        Frames(2);
        PlayOn();
        Assert.Equal(town, GameRun.Area);
        // Undoes the wheels of an earlier moment, then starts the count of winnings for the coming
        // one.
        Pawn.TransitMode = TransitMode.Parkour;
        _treasure = Treasure;
    }

    /// <summary>Answers what it is asked, watches what it is shown, and leaves everything else, until it has played for a moment.</summary>
    private void PlayOn()
    {
        // Ends after 46 calm looks in a row, since a single one may fall into the gap between two
        // popups. Any other look sets calm back to 0.
        var child = new PlayingChild(_run.Frames, Hands.Mouse);
        var (calm, busy) = (0, 0);
        _run.Until(() =>
        {
            if (IsCalm)
                return ++calm > 45;
            (calm, busy) = (0, busy + 1);
            // At busy looks 15, 30 and 45 the child tries to answer what is on the screen. At 60
            // it tries again, and if there is nothing to answer it presses a key: Tab for a
            // visible lesson, Escape for the rest. The pause leaves time for whatever closes by
            // itself.
            if (busy % 15 == 0 && !child.Answer() && busy % 60 == 0)
                Press(Game.Hud.FtueMessage is { IsShowing: true, Entity.ActiveInScene: true } ? Key.Tab : Key.Escape);
            return false;
        }, "play to go on");
    }
}
