/*
 * Books the outcome of word games and quizzes in the loaded child's progress document. A played
 * word comes in through SubmitPnsResult, which counts the exposure, gives the star, raises a
 * notification and saves at once. The pop quiz has a path of its own: it keeps its own counters,
 * pays currency and doesn't call SaveNow. Nearly all of it works on Document, so a child must be
 * loaded first. The debug methods go through the same booking steps as real play.
 */
using Vorn.Core.VornBackend;

namespace Vorn.Project;

public sealed partial class ProfileController
{
    /// <summary>
    /// Compared by equality after the count goes up, so the fourth success reports hard work and
    /// the fifth doesn't.
    /// </summary>
    private const int PairGamesOfHardWork = 4;
    private const int SentencesOfHardWork = 2;

    public bool DebugShouldFailDebugCompletingWordsOnce { get; set; } = true;

    /// <summary>Where every played word ends: what the child has learned, and its star.</summary>
    public void SubmitPnsResult(PnsResult result)
    {
        Log.Info($"Profile: Saving PnS result for word id {result.Word.Id}");
        SubmitPnsResultRaw(result);
    }

    public void SubmitPnsResultRaw(PnsResult result)
    {
        // The exposure goes before the star: AddWordStar ends by publishing the number of words
        // with an exposure, and a word played for the first time would be missing from it the
        // other way round.
        AddWordExposure(result.Activity, result.Word, _clock.NowUtc);
        AddWordStar(result.Word.Id);
        new MobileNotificationEvent
        {
            Type = MobileNotificationEvent.EventTypes.PlayerHasLearnedTheseNewWordsToday,
            PlayerHasLearnedTheseNewWordsToday = [result.Word.FullWord.Text],
        }.Raise();
        // The answer counts as practised from now on, so this star can't be earned again.
        SaveNow();
    }

    public void AddWordExposure(WordActivityType activity, WordData word, DateTime nowUtc)
    {
        var state = Document.Words.GetOrNew(word.Id);
        var today = Document.DailyActivities;
        // Null counts as nothing completed. The list comes with the word and isn't changed here,
        // so it tells what was done before this play.
        var completed = word.CompletedActivities ?? [];
        state.LastWordExposure = nowUtc;
        if (!completed.Contains(WordActivityType.MatchSentenceBlank))
            today.EarlyRepetitionsToday++;
        switch (activity)
        {
            case WordActivityType.AssembleSyllables:
                state.Tier1Successes++;
                // With an empty list the word is new today; with one or more completed activities
                // the same game counts as a repetition.
                if (completed.Length > 0)
                    today.WordRepetitions++;
                else
                    today.NewWordsToday++;
                break;
            case WordActivityType.MatchSentenceBlank:
                today.WordRepetitions++;
                if (++state.SentenceGameSuccesses == SentencesOfHardWork)
                    ReportHardWork(word);
                break;
            // Takes the other games that are no quiz. A quiz matches no case: it sets the exposure
            // time and may raise EarlyRepetitionsToday, but no success counter moves.
            case var game when !game.IsQuiz():
                today.WordRepetitions++;
                if (++state.Tier2Successes == PairGamesOfHardWork)
                    ReportHardWork(word);
                break;
        }
        Log.Info($"Words: Added word exposure mode={activity} word='{word.FullWord.Text}' repetition={completed.Length} guid='{word.Id}'");
        // Comes after the counters, so that listeners find the new values in the document.
        OnWordExposureAdded?.Invoke(word.Id, activity);
    }

    public void AddWordStar(string wordId)
    {
        // The total must grow before the public profile is updated, because that copies it: 10
        // stars become 11 here, and friends are shown 11.
        AddWordStarsRaw(1);
        new GameProgressEvent(new StarReceived { WordId = wordId, InteractionEventId = Guid.Empty.ToString() }).Raise();
        UpdateCharacterInPublicProfile();
    }

    public void AddWordStarsRaw(int delta)
    {
        // Zero or less completes no quest, but still goes into the totals, the quest progress and
        // both callbacks.
        if (delta > 0)
            QuestProgressEvent.CompleteQuest(QuestType.EarnAWordStar).Raise();
        QuestProgressEvent.AddProgress(QuestType.ObtainXWordStars, delta).Raise();
        Document.Stars += delta;
        Document.DailyActivities.Stars += delta;
        // The first callback gets the new total, the second the change: 10 stars and a delta of 1
        // give 11, then 1.
        OnWordStarCountChanged?.Invoke(Document.Stars);
        OnWordStarsGained?.Invoke(delta);
    }

    /// <summary>The quiz earns coins, no stars.</summary>
    public void RegisterPopQuizPnsResult(PnsResult result, bool success)
    {
        Log.Info($"Profile: Saving PopQuiz result for word id {result.Word.Id}");
        var state = Document.Words.GetOrNew(result.Word.Id);
        if (success)
            state.PopQuizSuccesses++;
        else
            state.PopQuizFailures++;
        // A wrong answer uses up the quiz as well: time and completion are set either way, and
        // success decides only the counter and the coins.
        Document.LastPopQuizTime = _clock.NowUtc;
        Document.DailyActivities.PopQuizCompleted = true;
        if (success)
            Currency.AddCurrency(Config.PopQuizConfig.CorrectAnswerReward.AsValue);
    }

    /// <summary>
    /// Needs a child with a guid. The locale is sent in capitals, so "us" goes out as "US".
    /// </summary>
    public Task<GetWordCollectionResponse<WordData>> GetWordCollectionAsync(int page, int pageSize, CancellationToken ct) => _appBackend.GetWordCollectionAsync<WordData>(
        ProfileGuid!, CurrentLocale.ToUpperInvariant(), page, pageSize, RequestBehaviourVorn.GetNonBlockingWithoutErrorPopup(), ct);

    public Task<GetWordStatsResponse> GetWordStatsAsync(CancellationToken ct) =>
        _appBackend.GetWordStatsAsync(ProfileGuid!, RequestBehaviourVorn.GetNonBlockingWithoutErrorPopup(), ct);

    public void DebugAddWordStars(int amount) => AddWordStarsRaw(amount);

    /// <summary>As if the child had played these, a few seconds each.</summary>
    public void DebugAddWordsToCollection(IReadOnlyList<WordActivityContext> practices)
    {
        const int CompletedActivitiesOfWellKnownWord = 6;

        Log.Info(
            $"{kLogPrefix}DebugAddWordsToCollection : Completing words.DebugShouldFailDebugCompletingWordsOnce set to {DebugShouldFailDebugCompletingWordsOnce}");
        foreach (var (activity, word) in practices)
        {
            // Moves the debug clock before and after the booking, so that practices of one batch
            // get different times. The offset remains after the loop.
            LetASecondPass();
            AddWordExposure(activity, word, _clock.NowUtc);
            AddWordStar(word.Id);
            new WordActivityInteractionStartedEvent(word.Id, activity, new PnsSource { UILocation = "DEBUG" }).Raise();
            LetASecondPass();
            // Up to six completed activities bring a wrong answer before the right one, seven or
            // more only the right one; null counts as zero.
            if (DebugShouldFailDebugCompletingWordsOnce && (word.CompletedActivities?.Length ?? 0) <= CompletedActivitiesOfWellKnownWord)
            {
                Answer(activity, success: false);
                LetASecondPass();
            }
            Answer(activity, success: true);
        }

        void LetASecondPass() => _clock.DebugOffset += TimeSpan.FromSeconds(1);

        static void Answer(WordActivityType activity, bool success) =>
            new WordActivityInteractionEvent(Guid.Empty.ToString(), Guid.Empty.ToString(), success, null, activity, null).Raise();
    }

    private static void ReportHardWork(WordData word) => new MobileNotificationEvent
    {
        Type = MobileNotificationEvent.EventTypes.PlayerIsWorkingHardAtLearningWord,
        PlayerIsWorkingHardAtLearningWord = [word.FullWord.Text],
    }.Raise();
}
