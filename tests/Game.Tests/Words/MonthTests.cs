/*
 * Simulates sixteen days of play and checks that words return after growing pauses and that the
 * backend ends up with as many answers as were played. StartGame builds the controllers anew for
 * each day, while the backend, the content and the clock live on, so progress has to be stored to
 * reach the next day. A day refreshes the word list, plays it through Play, checks it, unloads the
 * profile and moves the clock on; day nine is played offline and skips the unloading.
 */
using Vorn.Core.VornBackend;
using Vorn.Core.VornCloudStore;
using Vorn.Project.Storage;
using Vorn.Services;
using Xunit.Abstractions;

namespace Vorn.Project.Tests;

/// <summary>A child that plays every day, through the real classes and services; the game is started anew each morning.</summary>
public sealed class MonthTests : BackendTest
{
    private const string Database = "rovlex";

    private readonly ITestOutputHelper _output;
    private readonly Content _content;
    /// <summary>
    /// Set as the global instance and kept here as well, so that DebugOffset also shifts the time
    /// for code that asks WallClock.Instance. Dispose initialises the clock again, so that later
    /// tests don't run days ahead.
    /// </summary>
    private readonly WallClock _clock = WallClock.Instance = new();
    private ProfileController _profile = null!;
    private WordActivityController _words = null!;
    private WordStreakController _streak = null!;
    private int _answers;

    public MonthTests(ITestOutputHelper output)
    {
        _output = output;
        _content = GameHost.OpenContent([new ServiceOptions().ContentFolder]);
    }

    public override void Dispose()
    {
        base.Dispose();
        _content.Dispose();
        WallClock.Initialize();
    }

    /// <summary>
    /// The steps build on each other: the app serves the sign-in, both serve the documents, and
    /// these the profile. The handlers are attached before LoadAsync, so that nothing raised while
    /// loading is missed.
    /// </summary>
    private void StartGame()
    {
        GameEventManager.RunOnStart();
        DatabaseApp.Configure(Services.Address, Database);
        var app = Wait(VornCloudStore.Initialize());
        var auth = CloudAuthVornClient.Initialize(Backend.AppBackendRequester, app);
        var documents = CloudDocumentDataManager.Initialize(TimeSpan.FromSeconds(5), default, auth, app, false);
        var config = new GameConfigService(Content.Current.Get<GameConfig>("GameConfig"));
        var analytics = new ProjectAnalytics(null, usesDevEnvironment: false);
        analytics.StartTracking(null);
        _profile = new(config, _clock, new(Backend, auth, documents), Backend, analytics);
        _words = new(_profile.WordActivities, _clock, Backend, _profile, _profile.WordEvents, null);
        _streak = new(_profile.WordStreak, _profile.LeagueModel, config.Value, analytics);
        _profile.OnWordExposureAdded += _words.ConsumeWord;
        GameEventChannel<WordActivityInteractionStartedEvent>.Instance.AddListener(_profile.WordEvents.StartWordActivity);
        GameEventChannel<WordActivityInteractionEvent>.Instance.AddListener(_profile.WordEvents.RegisterWordInteraction);
        Wait(_profile.LoadAsync(Child, default, quickLoad: false));
    }

    private void Play(WordActivityContext practice)
    {
        var (activity, word) = practice;
        new WordActivityInteractionStartedEvent(word.Id, activity, null).Raise();
        // The count runs on over the days, so practices 9, 18, 27 and so on get a wrong answer
        // first. The right one follows in any case: the practice is still submitted, but the
        // streak is told of the mistake.
        var makesMistake = ++_answers % 9 == 0;
        if (makesMistake)
            new WordActivityInteractionEvent(word.Id, "other", false, null, activity, null).Raise();
        new WordActivityInteractionEvent(word.Id, word.Id, true, null, activity, null).Raise();
        _profile.SubmitPnsResult(new() { Word = word, Activity = activity });
        _streak.OnWordGameCompleted(!makesMistake);
        Frames(3);
    }

    private List<WordData> CollectedWords() =>
        Wait(Backend.GetWordCollectionAsync<WordData>(Child, "US", 1, 500, RequestBehaviourVorn.GetNoErrorHandling(), default)).Data!;

    [Fact]
    public void WordsComeBackOnTheirDaysAndNoAnswerIsLost()
    {
        const int DayWithoutNetwork = 9;
        var played = 0;
        var lastPlayed = new Dictionary<string, int>();
        _output.WriteLine("day  practices  new words  longest pause  streak  stars  coins");
        // A word new on day 1 is due on days 2, 4, 8 and 16, so a shorter run would miss its sixth
        // practice.
        for (var day = 1; day <= 16; day++)
        {
            StartGame();
            Wait(_words.RefreshAvailableWordActivitiesAsync(true, default));
            var todays = _words.GetWordsForActivity(ActivityType.DailyWords).AllWordsForActivity.ToList();
            var pause = todays.Max(practice => day - lastPlayed.GetValueOrDefault(practice.Word.Id, day));
            // Switched after the refresh, so the list is fetched with a network and the answers
            // are what meets the outage.
            Services.Switches.Offline = day == DayWithoutNetwork;
            todays.ForEach(Play);
            todays.ForEach(practice => lastPlayed[practice.Word.Id] = day);
            played += todays.Count;
            _output.WriteLine($"{day,3} {todays.Count,10} {todays.Count(practice => practice.Word.IsNew()) / 2,10} {pause,14} {_streak.CurrentStreak,7} {_profile.CollectedStarCount,6} {_profile.Currency.GetBalance("Coins").Amount,6}");
            Assert.InRange(todays.Count, 6, 24);
            Assert.Equal(3, todays.Select(practice => practice.Word).Where(word => word.IsNew()).DistinctBy(word => word.Id).Count());

            // Nothing is unloaded on the offline day, so its answers have to reach the backend on
            // a later one for the sum at the end to hold.
            if (day == DayWithoutNetwork)
                // The game ends without a farewell.
                Services.Switches.Offline = false;
            else
            {
                Wait(_words.RefreshAvailableWordActivitiesAsync(true, default));
                Assert.Equal((0, PopQuizState.Available), (_words.PendingWordsCount, _words.PopQuizState));
                Wait(_profile.UnloadAsync(default));
            }
            _clock.DebugOffset += TimeSpan.FromDays(1);
        }
        var known = CollectedWords();
        // Three new words on each of 16 days make 48. A single answer lost or stored twice would
        // change the sum.
        Assert.Equal((played, 48), (known.Sum(word => word.CompletedActivities!.Length), known.Count));
        // Twice on its first day, then after 1, 2, 4 and 8 days.
        Assert.Equal(6, known.Max(word => word.CompletedActivities!.Length));
    }
}
