/*
 * Runs the questions of the quiz from the first to the report at the end. ActivatePopQuizAsync
 * turns the words into questions and starts LoadAndShow, which waits a little for the voices and
 * opens the view. From then on the view drives it: a chosen option goes to HandleOnOptionSelected,
 * which books the answer and starts the resolve flow, and the end of that flow calls GoOn for the
 * next question or the finish. The index and the two counters are shared by these steps and start
 * at 0 with each quiz.
 */
using System.Collections;

namespace Vorn.Project;

/// <summary>Asks the day's quiz words one after the other. Every answer is booked at once.</summary>
public sealed class PopQuizViewController(
    ProfileController profile, ScreenViewController screens, PopQuizView popquizTemplate, WordEngineAssetManager words, WordStreakController wordStreak, TimePlayedTracker timePlayed)
{
    /// <summary>For voices; what comes later is heard with the later questions.</summary>
    private const float LongestWait = 3;

    private const int MinutesOfAQuickDay = 20;

    private sealed record PopQuizData(WordActivityType Activity, WordData Word)
    {
        /// <summary>
        /// Drawn once when the question is made, so what is shown, spoken and booked is the same
        /// word. A word without a fitting option gets the placeholder and can still be asked.
        /// </summary>
        public WordContent Right { get; } = Word.NextOption(Word.PreferredRelated, Word.PreferredWordPairSource) ?? Missing;
        public WordContent Wrong { get; } = Word.NextOption(Word.PreferredUnrelated, Word.PreferredWordPairSource) ?? Missing;
        public AudioClip? VoiceOverClipOrNull { get; set; }
        public AudioClip? CorrectChoiceClipOrNull { get; set; }
        public AudioClip? WrongChoiceClipOrNull { get; set; }

        private static WordContent Missing => WordContent.FromError("MISSING SYNONYM") with { Id = "" };
    }

    private List<PopQuizData> _popQuizData = [];
    private int _popquizIndex;
    private int _correctAnswers, _incorrectAnswers;
    private Action? _onOptionSelected, _onFinished;
    /// <summary>
    /// Held so that BreakOff can end the wait before the view opens. The downloads are not stopped
    /// by it.
    /// </summary>
    private Routine? _opening;

    /// <summary>
    /// Valid only while the index is below the count; after the last question GoOn has moved it
    /// past the end.
    /// </summary>
    private PopQuizData Current => _popQuizData[_popquizIndex];

    /// <param name="onOptionSelected">After every answer.</param>
    /// <param name="onFinished">After the last question; at once when there is none.</param>
    public void ActivatePopQuizAsync(IReadOnlyList<WordData> quizWords, Action onOptionSelected, Action onFinished)
    {
        (_popquizIndex, _correctAnswers, _incorrectAnswers) = (0, 0, 0);
        (_onOptionSelected, _onFinished) = (onOptionSelected, onFinished);
        // CanBeAsked has dropped the words without activities, so the first activity exists here.
        _popQuizData = [.. quizWords.Where(CanBeAsked).Select(static word => new PopQuizData(word.AvailableActivities![0], word))];
        // Without questions no view opens, and no quests are reported, as only GoOn does that.
        if (_popQuizData.Count == 0)
            onFinished();
        else
            _opening = Routine.Run(LoadAndShow());
    }

    /// <summary>The child was called away: a quiz that still waits for its voices would open over the street.</summary>
    public void BreakOff() => _opening?.Stop();

    private static bool CanBeAsked(WordData word)
    {
        if (word.AvailableActivities is { Length: > 0 })
            return true;
        Log.Error($"Word {word.FullWord.Text} ({word.Id}) offers nothing to ask.");
        return false;
    }

    private IEnumerator LoadAndShow()
    {
        var loading = LoadVoices(_popQuizData);
        // Waits in real time, a frame at a time, until the voices are loaded or 3 seconds are
        // over. A loading that was cancelled also counts as completed and ends the wait.
        for (var end = Time.RealNow + LongestWait; !loading.IsCompleted && Time.RealNow < end;)
            yield return null;
        screens.PopupTemplate(popquizTemplate, view =>
        {
            view.OnOptionSelected += option => HandleOnOptionSelected(view, option);
            view.OnResolveFlowDone += () => GoOn(view);
            // One progress mark for each question, made before the first question fills the view.
            foreach (var _ in _popQuizData)
                view.InstantiateProgressionDisplay();
            PopulateForCurrentQuiz(view);
        });
    }

    private async Task LoadVoices(List<PopQuizData> quiz)
    {
        // One after the other in the order of asking, so when time runs out the first questions
        // are the likeliest to have their voices. The clips go into the question itself, where a
        // late one is still found when its question comes up.
        foreach (var question in quiz)
        {
            question.VoiceOverClipOrNull = await Load(question.Word.FullWord, question.Word.Id);
            question.CorrectChoiceClipOrNull = await Load(question.Right.FullWord, question.Right.Id);
            question.WrongChoiceClipOrNull = await Load(question.Wrong.FullWord, question.Wrong.Id);
        }
    }

    private async Task<AudioClip?> Load(WordFragment fragment, string id)
    {
        try
        {
            return (await words.GetAudioClipFromCacheOrDownloadAsync(fragment.Audio.AudioUri, GlobalCancellationSources.ApplicationQuit.Token)).Clip;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // A failed download costs this one clip and the loading goes on. Cancellation is not
            // caught here and ends it as a whole.
            Log.Warning($"Unable to load audio clip for word {id}. {failure.Message}");
            return null;
        }
    }

    private void PopulateForCurrentQuiz(PopQuizView view)
    {
        // The index counts from 0, while the view is given the number from 1.
        view.Populate(Current.Word, Current.Right, Current.Wrong, _popquizIndex + 1, _popQuizData.Count, Current.VoiceOverClipOrNull, wordStreak,
            Current.CorrectChoiceClipOrNull, Current.WrongChoiceClipOrNull);
        new WordActivityInteractionStartedEvent(Current.Word.Id, Current.Activity, new() { AreaID = profile.Area.SelectedAreaId }).Raise();
    }

    private void HandleOnOptionSelected(PopQuizView view, PopQuizOption option)
    {
        // The question is taken once at the top; the index moves only in GoOn, after the resolve
        // flow.
        var (isRight, question) = (option.IsCorrectOption, Current);
        option.TriggerSelectionFeedback(isRight);
        if (isRight && question.CorrectChoiceClipOrNull is { } voice)
            view.PlayWordAudio(voice);
        new WordActivityInteractionEvent(question.Right.Id, option.Word.Id, isRight, [question.Wrong.Id], question.Activity, null).Raise();
        // Counted before the resolve flow, which is given the totals including this answer.
        if (isRight)
            _correctAnswers++;
        else
            _incorrectAnswers++;
        profile.RegisterPopQuizPnsResult(new() { Word = question.Word, Activity = question.Activity, SelectedWordOption = option.WordText }, isRight);
        // The results and the streak are booked before the callback below, so whoever is called
        // finds this answer in them.
        wordStreak.OnWordGameCompleted(isRight);
        // Whatever it meets, the quiz goes on.
        Guard.Call(_onOptionSelected!);
        view.DoResolveFlow(isRight, _correctAnswers, _incorrectAnswers);
    }

    private void GoOn(PopQuizView view)
    {
        // Moves on first and then compares: with 5 questions, the answer to the last takes the
        // index from 4 to 5 and the quiz ends.
        if (++_popquizIndex < _popQuizData.Count)
        {
            PopulateForCurrentQuiz(view);
            return;
        }
        screens.Hide(view);
        // Reported before the finish callback, while the counters still belong to this quiz.
        ReportQuests();
        _onFinished?.Invoke();
    }

    private void ReportQuests()
    {
        QuestProgressEvent.CompleteQuest(QuestType.CompletePopQuiz).Raise();
        // The counter runs over the whole quiz, so a single wrong answer rules this quest out.
        if (_incorrectAnswers == 0)
            QuestProgressEvent.CompleteQuest(QuestType.CompletePopQuizWithoutMistakes).Raise();
        wordStreak.UpdateWordStreakEndOfDayQuests();
        if (timePlayed.CurrentPlayTimeSecondsOrNull is { } minutes && minutes + profile.GetCurrentDayTimedPlayedInOtherSessions < MinutesOfAQuickDay)
            QuestProgressEvent.CompleteQuest(QuestType.CompleteTheDayIn20Minutes).Raise();
    }
}
