/*
 * Keeps the child's schedule for the day and counts the stars earned with it.
 * RefreshAvailableWordActivitiesAsync fetches words from the backend, lets
 * WordActivityProfileController turn them into a schedule, adds the quiz once nothing is left, and
 * hands the result to Store, which sets the counters and raises OnActivitiesRefreshed. Activities
 * then read the schedule with GetWordsForActivity and report each practice to ConsumeWord. Stars
 * come in separately, through the profile's OnWordStarsGained event, and wait until
 * TryConsumeStarProgressData hands them to an overlay. Until the first Store there is no schedule,
 * which HasCachedData tells.
 */
using System.Text.Json;
using Vorn.Core.ErrorHandling;
using Vorn.Core.VornBackend;

namespace Vorn.Project;

public enum PopQuizState { NeedToCompleteDailyWordStars = 0, CompletedForToday = 1, Available = 2 }

/// <summary>What a star overlay shows: from where to where the day's bar moves.</summary>
public readonly record struct WordStarProgressData(float RecordedWordStarProgress, float CurrentWordStarProgress, int DeltaStars, int RemainingWordStarsToday);

/// <summary>Owns the child's schedule: fetches the day's words, hands them to activities and takes off what was played.</summary>
public sealed partial class WordActivityController : IProfileSwitchHandler
{
    private const string kSystemPrefix = "WordActivityController:";
    /// <summary>
    /// A play day runs from four to four, local time, so practice after midnight still counts for
    /// the evening before.
    /// </summary>
    private const int ResetHour = 4;
    /// <summary>
    /// A floor for the request: with 1 new word remaining today 3 are asked for, with 5 remaining
    /// 5.
    /// </summary>
    private const int LeastNewWordsToAskFor = 3;

    private readonly WordActivityProfileController _wordActivities;
    private readonly IWallClock _clock;
    private readonly AppBackend _appBackend;
    private readonly ProfileController _profileController;
    private readonly WordEventsProfileModel _wordEvents;
    private readonly TextAsset? _debugWordList;

    private WordActivities _cachedWordActivities = new();
    /// <summary>
    /// Set only by Store, as pending plus collected. It stays put while ConsumeWord shortens the
    /// schedule, so the bar's full length does not change during play.
    /// </summary>
    private int _totalWordStarsToday;
    private int _collectedWordStarsToday;
    /// <summary>
    /// Stars the bar has already shown. Together with _deltaStarsNotShown it gives the stars
    /// gained; right after Store the two add up to _collectedWordStarsToday.
    /// </summary>
    private int _cachedProgress;
    private int _deltaStarsNotShown;
    private bool _hasCompletedAvailableWordActivities;

    public WordActivityController(
        WordActivityProfileController wordActivities, IWallClock clock, AppBackend appBackend, ProfileController profileController,
        WordEventsProfileModel wordEvents, TextAsset? debugWordList)
    {
        (_wordActivities, _clock, _appBackend, _profileController, _wordEvents, _debugWordList) =
            (wordActivities, clock, appBackend, profileController, wordEvents, debugWordList);
        // The only place where unshown stars grow; ConsumeWord does not touch them.
        profileController.OnWordStarsGained += delta => _deltaStarsNotShown += delta;
    }

    public event Action? OnActivitiesRefreshed;

    public bool HasCachedData { get; private set; }

    /// <summary>Share of the day's practices that were played when the schedule was last fetched.</summary>
    public float DailyWordStarProgress { get; private set; }

    public bool HasStarProgress => HasCachedData && _deltaStarsNotShown != 0;
    public bool HasCompletedAvailableWordActivities => _hasCompletedAvailableWordActivities;
    /// <summary>
    /// Counts unshown stars too: with 7 shown, 3 waiting and a total of 10 the day is complete
    /// before the overlay has moved.
    /// </summary>
    public bool HasCompletedDailyWords => _deltaStarsNotShown + _cachedProgress == _totalWordStarsToday;
    public bool HasCompletedPopQuizToday => _wordActivities.HasCompletedPopQuizToday;
    public int PendingWordsCount => _cachedWordActivities.AllPendingWords.Count;
    public int TotalWordStarsToday => _totalWordStarsToday;
    public int CollectedWordStarsToday => _collectedWordStarsToday;
    public bool HasNextActivity => _cachedWordActivities.HasNextActivity;

    /// <summary>A quiz without questions would never end.</summary>
    public PopQuizState PopQuizState =>
        HasCompletedPopQuizToday ? PopQuizState.CompletedForToday
        : _hasCompletedAvailableWordActivities && GetPopQuizWords().Count > 0 ? PopQuizState.Available
        : PopQuizState.NeedToCompleteDailyWordStars;

    private string Locale => _profileController.CurrentLocale.ToUpperInvariant();

    /// <summary>The next four o'clock at night, where the child is.</summary>
    public static DateTime GetEndOfLocalDayInUtc(DateTime nowUtc)
    {
        // ConvertTimeFromUtc throws for a time marked as local, so the kind is set to UTC first.
        var zone = WallClock.Instance.Device.LocalTimeZone;
        var now = TimeZoneInfo.ConvertTimeFromUtc(DateTime.SpecifyKind(nowUtc, DateTimeKind.Utc), zone);
        // At 03:59 the day ends at 04:00 the same morning; at 04:00 sharp it ends at 04:00
        // tomorrow.
        var end = now.Date.AddDays(now.Hour >= ResetHour ? 1 : 0).AddHours(ResetHour);
        // Where the clock is put forward over this hour the time does not exist and converting it
        // would throw, so the end moves one hour on.
        return TimeZoneInfo.ConvertTimeToUtc(zone.IsInvalidTime(end) ? end.AddHours(1) : end, zone);
    }

    /// <summary>
    /// Fetches when forced or when nothing is cached, and otherwise takes the debug list if that is
    /// switched on. With neither, the cached schedule passes through Store again, so listeners are
    /// still told. After a validation error nothing is stored and no event is raised; other
    /// exceptions reach the caller.
    /// </summary>
    public async Task RefreshAvailableWordActivitiesAsync(bool forceUpdate, CancellationToken token)
    {
        var activities = _cachedWordActivities;
        try
        {
            if (forceUpdate || !HasCachedData)
                activities = await FetchFromWordEngineAsync(token);
            else if (ShouldUseDebugWords)
                activities = await FetchDebugWordsAsync(token);
        }
        catch (ValidationErrorException failure)
        {
            // Keeps what is known: an empty schedule would say that the child has done everything.
            Log.Exception(failure);
            return;
        }
        Store(activities);
    }

    /// <summary>Everything that may be said today, to fetch its recordings.</summary>
    public List<WordActivityContext> GetTodaysWords() =>
    [
        .. _cachedWordActivities.AllPendingWords,
        .. from word in GetPopQuizWords()
           from activity in word.AvailableActivities ?? []
           where activity is WordActivityType.PopQuizSynonym or WordActivityType.PopQuizCollocation
           select new WordActivityContext(activity, word),
    ];

    /// <summary>
    /// The activity does not filter the schedule; it only picks the kind of practice given to
    /// fallback words. GetWords builds new lists on each call, so adding fallbacks here leaves the
    /// schedule untouched.
    /// </summary>
    public WordsForActivity GetWordsForActivity(ActivityType activity)
    {
        var words = _cachedWordActivities.GetWords();
        if (words.AllWordsForActivity.Count == 0)
        {
            Log.Error($"{kSystemPrefix} No words available for {activity}. Returning fallback words");
            var kind = activity == ActivityType.SentenceGame ? WordActivityType.MatchSentenceBlank : WordActivityType.AssembleSyllables;
            foreach (var word in _cachedWordActivities.FallbackWords)
            {
                words.AllWordsForActivity.Add(new(kind, word));
                words.LateRepetitions.Add(new(kind, word));
            }
            if (_cachedWordActivities.FallbackWords.Count == 0)
                Log.Warning($"{kSystemPrefix} No fallback words found. Starting activities through debug menu might misbehave");
        }
        Log.Info($"GetWordsForActivity : {words}");
        return words;
    }

    /// <summary>
    /// Hands out the schedule's own list, not a copy. It is empty unless AddPopQuiz has filled it.
    /// </summary>
    public List<WordData> GetPopQuizWords() => _cachedWordActivities.PopQuizzes;

    /// <summary>
    /// The count rises even when the schedule holds no such practice, as may happen with a fallback
    /// word.
    /// </summary>
    public void ConsumeWord(string wordId, WordActivityType type)
    {
        _collectedWordStarsToday++;
        _cachedWordActivities.ConsumeWord(wordId, type);
    }

    /// <summary>
    /// With a total of 10, 4 shown and 2 waiting, the bar moves from 0.4 to 0.6. The end is
    /// clamped, so extra stars cannot push it past full.
    /// </summary>
    public WordStarProgressData GetWordStarProgressData() => new(
        ShareOfDay(_cachedProgress), Math.Clamp(ShareOfDay(_cachedProgress + _deltaStarsNotShown), 0, 1), _deltaStarsNotShown, PendingWordsCount);

    /// <summary>False when there is nothing new to show.</summary>
    public bool TryConsumeStarProgressData(out WordStarProgressData data)
    {
        // Must be read before the counters move, or start and end would be the same. It is filled
        // in even when the result is false.
        data = GetWordStarProgressData();
        if (!HasStarProgress)
            return false;
        // Marks the waiting stars as shown, so a second call returns false until more are gained.
        _cachedProgress += _deltaStarsNotShown;
        _deltaStarsNotShown = 0;
        return true;
    }

    /// <summary>
    /// Unshown stars have to go as well, since Store carries them over into the next schedule. No
    /// event is raised; the next refresh finds no cached data and fetches.
    /// </summary>
    public void ResetNonPersistedRuntimeState()
    {
        HasCachedData = false;
        _deltaStarsNotShown = 0;
        _hasCompletedAvailableWordActivities = false;
        _cachedWordActivities = new();
    }

    private static RequestBehaviourVorn RetryOnBrokenAnswers => RequestBehaviourVorn.GetDefault()
        .AddExceptionConfig<JsonShapeException>(ExceptionConfig.RetryWithTexts("Something went wrong", "Retry"))
        .AddExceptionConfig<JsonSyntaxException>(ExceptionConfig.RetryWithTexts("Something went wrong", "Retry"));

    private async Task<WordActivities> FetchFromWordEngineAsync(CancellationToken token)
    {
        // Taken once, before any waiting, so that request and schedule use the same end of day
        // even if it passes meanwhile.
        var endOfDay = GetEndOfLocalDayInUtc(_clock.NowUtc);
        // Results still on their way must arrive first, as the engine's answer builds on what was
        // played.
        await _wordEvents.WaitForPendingEventsAsync(token);
        var newWords = Math.Max(LeastNewWordsToAskFor, _wordActivities.RemainingNewWordsToday);
        var content = await _appBackend.GetWordEngineContentAsync<JsonElement>(
            _profileController.ProfileGuid!, Locale, endOfDay, newWords, RetryOnBrokenAnswers, token);
        var activities = _wordActivities.ExtractNextActivitiesFromWordEngineContent(endOfDay, ReadWords(content));
        await AddPopQuiz(activities, token);
        return activities;
    }

    private async Task AddPopQuiz(WordActivities activities, CancellationToken token)
    {
        // The quiz is requested only when no practice is left and today's quiz is still open. If
        // that request throws, the completion flag below keeps its old value.
        if (!activities.HasNextActivity && !HasCompletedPopQuizToday)
            activities.PopQuizzes = ReadWords(await _appBackend.GetPopQuizContentAsync<JsonElement>(
                _profileController.ProfileGuid!, Locale, RequestBehaviourVorn.GetDefault(), token));
        _hasCompletedAvailableWordActivities = !activities.HasNextActivity;
    }

    /// <summary>One word that can't be read must not keep the child from all others.</summary>
    private static List<WordData> ReadWords(IEnumerable<JsonElement> content)
    {
        var words = new List<WordData>();
        foreach (var element in content)
        {
            // Each word is read on its own, so one bad shape costs one word; exceptions of other
            // types end the whole read.
            try
            {
                words.Add(Json.Read<WordData>(element));
            }
            catch (JsonShapeException failure)
            {
                Log.Error($"{kSystemPrefix} A word can't be read and is left out: {failure.Message}");
            }
        }
        return words;
    }

    /// <summary>
    /// Example: 3 stars unshown, 5 collected and 7 pending give 2 shown and a total of 12. On a new
    /// day with 0 collected, the unshown stars drop to 0.
    /// </summary>
    private void Store(WordActivities activities)
    {
        _cachedWordActivities = activities;
        _collectedWordStarsToday = activities.CollectedWordStarsToday;
        // What an activity left halfway has brought is only shown at home, after this; yesterday's stars are nobody's news.
        _deltaStarsNotShown = Math.Clamp(_deltaStarsNotShown, 0, _collectedWordStarsToday);
        _cachedProgress = _collectedWordStarsToday - _deltaStarsNotShown;
        _totalWordStarsToday = activities.AllPendingWords.Count + _collectedWordStarsToday;
        HasCachedData = true;
        // Uses the schedule's own total, not the sum above, and stands still until the next Store.
        DailyWordStarProgress = activities.TotalWordStarsToday == 0 ? 0 : (float)activities.CollectedWordStarsToday / activities.TotalWordStarsToday;
        // Comes last, so that listeners see the new counters.
        OnActivitiesRefreshed?.Invoke();
    }

    /// <summary>
    /// The cast comes before the division, which would otherwise cut 3 of 10 down to 0; an empty
    /// day gives 0.
    /// </summary>
    private float ShareOfDay(int stars) => _totalWordStarsToday == 0 ? 0 : (float)stars / _totalWordStarsToday;
}
