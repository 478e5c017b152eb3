/*
 * Builds the whole game without its screens and offers the steps of a child's day for derived
 * tests to call. WakeUp starts a new process, builds the controllers and loads the child, who
 * arrives in the hub. PlayAllWords has to come before PlayQuiz, which demands that no word is
 * pending; GoToSleep unloads the child and sets the clock to the next day. The device clock and
 * the count of answers belong to the test and live on from day to day, while the controllers are
 * made anew at each WakeUp.
 */
using Vorn.Core.Tests;
using Vorn.Core.Tests.Backend;
using Vorn.Core.VornBackend;
using Vorn.Core.VornCloudStore;
using Vorn.Project.Storage;

namespace Vorn.Project.Tests;

/// <summary>
/// Children who play from morning to night through the real classes, content and services. Each day is a process of its own;
/// what the screens would do, the test does.
/// </summary>
public abstract class ChildhoodTest : ChildTest
{
    private const int WordsInMission = 7;

    private LeagueController _league = null!;
    private HubNews _hubNews = null!;
    private WordStreakController _wordStreak = null!;
    /// <summary>
    /// Counts on through word games, quizzes and days, so mistakes fall on the same answers in each
    /// run of a test: every 11th in a word game, every 6th in a quiz.
    /// </summary>
    private int _answers;

    protected DeviceClock Device { get; } = new();
    protected GameConfig Config { get; private set; } = null!;
    protected ProfileController Profile { get; private set; } = null!;
    protected WordActivityController Words { get; private set; } = null!;
    protected LeagueController League => _league;
    protected CloudDocumentDataManager Documents { get; private set; } = null!;

    /// <summary>The game starts and the child arrives in the hub.</summary>
    protected void WakeUp(string child)
    {
        StartProcessAgain();
        Loop.Clock = Device;
        Config = OpenContent().Get<GameConfig>("GameConfig");
        BuildGame();
        LoadChild(child);
    }

    protected void LoadChild(string child)
    {
        // The controllers may have served another child before, as this can be called without
        // WakeUp. What they hold only in memory is therefore cleared after the load and before the
        // hub reads it.
        Run(Profile.LoadAsync(child, default, quickLoad: false));
        Words.ResetNonPersistedRuntimeState();
        _league.ResetNonPersistedRuntimeState();
        Profile.RewardTrack.ResetNonPersistedRuntimeState();
        ArriveInHub();
    }

    protected void ArriveInHub()
    {
        var hub = Config.StartingArea;
        _hubNews.SetUpDay(hub);
        Run(Words.RefreshAvailableWordActivitiesAsync(true, default));
        Profile.Area.SelectArea(hub);
        _league.RefreshLeague(out _);
        // The news is told step by step, with a frame run after each step, and is told to its end
        // before the child does anything else.
        for (var news = _hubNews.Tell(hub, AreaEnteredAction.Door); news.MoveNext();)
            Frames();
    }

    /// <summary>Missions of some words each, until the schedule is empty.</summary>
    protected List<WordActivityContext> PlayAllWords()
    {
        // Copied before play begins: a played word comes back to Words.ConsumeWord, so the
        // schedule can change while the missions run.
        var todays = Words.GetWordsForActivity(ActivityType.DailyWords).AllWordsForActivity.ToList();
        // The last mission takes what is left: 16 words make missions of 7, 7 and 2. An empty
        // schedule makes none, and then no mission quest is raised either.
        foreach (var mission in todays.Chunk(WordsInMission))
        {
            QuestProgressEvent.CompleteQuest(QuestType.StartAMission).Raise();
            foreach (var practice in mission)
                Play(practice);
            Profile.Area.AddAreaProgress(Config.Areas[^1], ActivityType.DailyWords, Profile, Analytics);
            QuestProgressEvent.CompleteQuest(QuestType.CompleteAMission).Raise();
            QuestProgressEvent.AddProgress(QuestType.CompleteTwoMissions, 1).Raise();
        }
        return todays;
    }

    protected void Play(WordActivityContext practice)
    {
        var (activity, word) = practice;
        // A mistake is a wrong answer sent before the right one, so the word is still completed
        // and submitted; only the word streak is told that it was not faultless.
        var makesMistake = ++_answers % 11 == 0;
        new WordActivityInteractionStartedEvent(word.Id, activity, null).Raise();
        if (makesMistake)
            new WordActivityInteractionEvent(word.Id, "other", false, null, activity, null).Raise();
        new WordActivityInteractionEvent(word.Id, word.Id, true, null, activity, null).Raise();
        Profile.SubmitPnsResult(new() { Word = word, Activity = activity });
        _wordStreak.OnWordGameCompleted(!makesMistake);
        QuestProgressEvent.CompleteQuest(QuestType.CompleteAWordGame).Raise();
        // Word games take time on the device clock: a mission of 7 words moves it on by at least 4
        // minutes and 40 seconds.
        Device.Now += TimeSpan.FromSeconds(40);
        Frames(3);
    }

    /// <summary>The quiz ends the day and brings its prize.</summary>
    protected ItemConfigValue PlayQuiz()
    {
        // Going back to the hub refreshes the activities, after which the quiz must be open. A
        // word left unplayed makes the next line fail.
        ArriveInHub();
        Assert.Equal((0, PopQuizState.Available), (Words.PendingWordsCount, Words.PopQuizState));
        foreach (var word in Words.GetPopQuizWords())
            Profile.RegisterPopQuizPnsResult(new() { Word = word, Activity = word.AvailableActivities![0] }, success: ++_answers % 6 != 0);
        // Validation can swap a prize that the child already owns, so it comes before the prize is
        // read. The claim moves the track on, so it comes after.
        Profile.RewardTrack.ValidateRewardTrack();
        var prize = Profile.RewardTrack.GetCurrentDailyPrizeReward();
        Profile.RewardTrack.ClaimRewardAndProgressTrack();
        Profile.DayCompleted();
        if (Profile.DailyStreak.CurrentState == DailyStreakState.AtRisk)
            Profile.DailyStreak.SaveStreakAtRisk();
        QuestProgressEvent.CompleteQuest(QuestType.CompletePopQuiz).Raise();
        _wordStreak.UpdateWordStreakEndOfDayQuests();
        return prize;
    }

    /// <summary>The dearest thing that the child may buy and can pay.</summary>
    protected IItem? GoShopping()
    {
        var shops = new[] { "WheelsAndWings", "HighHat" }.Select(shop => Content.Current.Get<GearVendorConfig>(shop));
        // The dearest is the one with the highest sum of amounts, whatever the currencies: 30 of
        // one and 5 of another count as 35. With no offer left the result is null and nothing is
        // bought.
        var offer = shops.SelectMany(shop => shop.Items)
            .Where(offer => offer.RequiredStars <= Profile.CollectedStarCount && Profile.CanAddItem(offer.Item) && Profile.Currency.CanAfford(offer.PriceListAsValues))
            .MaxBy(offer => offer.PriceListAsValues.Sum(price => price.Amount));
        return offer != null && Profile.TryBuyItem("test", new(offer.Item, 1), offer.PriceListAsValues) ? offer.Item : null;
    }

    protected void GoToSleep()
    {
        // Unloading runs to its end before the clock jumps, so it still happens on the day that
        // was played.
        Run(Profile.UnloadAsync(default));
        SleepUntilMorning();
    }

    /// <summary>
    /// Sets 16:00 on the next calendar date and keeps the clock's offset: from 17:20 on the 14th to
    /// 16:00 on the 15th. After midnight the date has already changed, so 00:30 on the 15th leads
    /// to the 16th.
    /// </summary>
    protected void SleepUntilMorning() => Device.Now = new(Device.Now.Date.AddDays(1).AddHours(16), Device.Now.Offset);

    /// <summary>How often the backend has counted each word of the child.</summary>
    protected List<WordData> CollectedWords(string child) =>
        Run(Backend.GetWordCollectionAsync<WordData>(child, "US", 1, 500, RequestBehaviourVorn.GetNoErrorHandling(), default)).Data!;

    protected ProjectAnalytics Analytics { get; private set; } = null!;

    /// <summary>
    /// The order follows what each part is given: the app, then sign-in, then documents, then the
    /// profile, which the controllers after it take. Nothing may be loaded before the listeners at
    /// the end are attached.
    /// </summary>
    private void BuildGame()
    {
        DatabaseApp.Configure(Services.Address, "rovlex");
        var app = Run(VornCloudStore.Initialize());
        var auth = CloudAuthVornClient.Initialize(Backend.AppBackendRequester, app);
        var documents = Documents = CloudDocumentDataManager.Initialize(TimeSpan.FromSeconds(5), default, auth, app, false);
        Analytics = new(null, usesDevEnvironment: false);
        Analytics.StartTracking(null);

        var clock = WallClock.Instance;
        Profile = new(new(Config), clock, new(Backend, auth, documents), Backend, Analytics);
        Words = new(Profile.WordActivities, clock, Backend, Profile, Profile.WordEvents, null);
        _wordStreak = new(Profile.WordStreak, Profile.LeagueModel, Config, Analytics);
        _league = new(Config.LeagueConfig, Profile, Analytics);
        var account = new AccountController(Profile, Analytics, auth, documents.AccountStorage, documents, Backend, new(Backend), new(Analytics));
        var streakView = new DailyStreakInGameView(Config.DailyStreakConfig, null, null!);
        _hubNews = new(
            Profile, Config, Words, new(Profile.DailyStreak, streakView, account), _league, new(Profile, Config.SeasonControllerConfig, clock, null), null!, null!);

        // Play speaks to the profile's word events through the global channels, so without these
        // listeners its interactions would not reach them. The first line closes the circle: a
        // word exposure noted by the profile is consumed from the schedule.
        Profile.OnWordExposureAdded += Words.ConsumeWord;
        GameEventChannel<WordActivityInteractionStartedEvent>.Instance.AddListener(Profile.WordEvents.StartWordActivity);
        GameEventChannel<WordActivityInteractionEvent>.Instance.AddListener(Profile.WordEvents.RegisterWordInteraction);
        GameEventChannel<GameProgressEvent>.Instance.AddListener(Profile.ProgressReportGameEvents.LogEvent);
    }
}
