/*
 * Works through the words of the start event in one coroutine and chooses for each a sentence
 * game, a game of pas or a skip. Whichever way a word goes, _wordsDone rises by one, and
 * IsAllAnswered compares it with the number of words. Results from pas pass through Submit, which
 * both the coroutine and StoreAnswers may call. The sentence game stores its answers itself and
 * only reports that it is finished.
 */
using System.Collections;

namespace Vorn.Project;

/// <summary>One wall holds all late words of the day: they are practised one after the other.</summary>
public sealed class LateRepsMiniGameState(
    GameScene scene, InGamePnsController pas, SentenceGameViewController sentenceGame, StarOverlayController starOverlay)
    : WordGameState(scene), IGameControllerStateEnterEvent<StartLateRepsMiniGameState>
{
    private StartLateRepsMiniGameState _enterEvent;
    private bool _isPracticing;
    /// <summary>
    /// Belongs to the current word of pas and is reset when the next one starts.
    /// </summary>
    private bool _isStored;
    private int _wordsDone;

    protected override bool IsAllAnswered => _wordsDone == _enterEvent.Words.Count;

    public void EnterWithEvent(StartLateRepsMiniGameState value)
    {
        _enterEvent = value;
        OnDone = value.OnCompleted;
    }

    public override void Enter(IGameControllerState? previous)
    {
        // Reset before the base class takes over, or the count of the last visit would be carried
        // on.
        _wordsDone = 0;
        _enterEvent.WallInteractionData.Target.StartTaggingWalls();
        base.Enter(previous);
    }

    public override void Exit(IGameControllerState? next)
    {
        base.Exit(next);
        if (Alive(_enterEvent.WallInteractionData.Target))
            _enterEvent.WallInteractionData.Target.ExitTaggingWall();
        new RefreshPlayerGuidanceSystemEvent("LateRepsMinigameState Exit").Raise();
    }

    protected override IEnumerator Play()
    {
        var number = 1;
        Scene.Pawn.StartWordMinigame();
        foreach (var practice in _enterEvent.Words)
        {
            switch (practice.Activity)
            {
                // When no sentence is found this case doesn't match, and the word gets a second
                // chance with pas below.
                case WordActivityType.MatchSentenceBlank when NextSentence(practice.Word) is { } sentence:
                    yield return FillSentence(sentence, number++);
                    break;
                case var activity when pas.CanPlay(activity):
                    yield return PracticeWord(practice, number++);
                    break;
                default:
                    Log.Error("Skipping unsupported activity");
                    // A skipped word counts too; otherwise the total could never be reached. With
                    // 3 words and 1 skipped, the count still ends at 3.
                    _wordsDone++;
                    break;
            }
            QuestProgressEvent.CompleteQuest(QuestType.CompleteAWordGame).Raise();
        }
        SignalDone();
        new StartPlayEvent().Raise();
    }

    protected override void StoreAnswers()
    {
        sentenceGame.StoreOpenAnswers();
        // Covers a word that has its result but hasn't been handed in by the coroutine yet; if it
        // has, Submit ignores it.
        if (_isPracticing && pas.ResultOrNull is { } result)
            Submit(result);
    }

    protected override void CloseGames()
    {
        if (_isPracticing)
            pas.Cleanup();
        _isPracticing = false;
        pas.DisablePageCounterLabel();
        sentenceGame.CloseSentenceGame();
        starOverlay.Hide();
    }

    /// <summary>Stores its answers and shows its stars itself.</summary>
    private IEnumerator FillSentence(SentenceGameContext sentence, int number)
    {
        var isFinished = false;
        _enterEvent.WallInteractionData.Target.SetFreshPaintVisible(false);
        // The callback also comes when the sentence can't be played, then before this call
        // returns, and the loop below is never entered.
        sentenceGame.ActivateSentenceGame([sentence], SentenceGameActivitySource.LateRepetitionWall, _enterEvent.WallInteractionData.Source, null, null, _ =>
        {
            isFinished = true;
            _wordsDone++;
            _enterEvent.OnWordActivityCompleted?.Invoke();
        });
        // Written after the activation, because the game sees a single sentence and counts "1 of
        // 1". For the second of five words this makes it "2 of 5", and the higher source keeps it
        // that way.
        sentenceGame.TrySetPageCountLabel(number, _enterEvent.Words.Count, PageCountLabelUpdateSource.LateRepetitionWall);
        while (!isFinished)
            yield return null;
        sentenceGame.CloseSentenceGame();
        _enterEvent.WallInteractionData.Target.SetFreshPaintVisible(true);
    }

    private IEnumerator PracticeWord(WordActivityContext practice, int number)
    {
        (_isPracticing, _isStored) = (true, false);
        pas.Start(new() { Word = practice }, _enterEvent.WallInteractionData.Source, shouldPlayMusicOnComplete: false);
        pas.EnableAndSetPageCountLabel(number, _enterEvent.Words.Count);
        while (pas.ResultOrNull == null)
            yield return null;
        // Handed in before the outro, so that leaving during it loses nothing, and so that the
        // star count read further down includes this word.
        Submit(pas.ResultOrNull);
        _enterEvent.OnWordActivityCompleted?.Invoke();
        yield return WaitForOutro();
        pas.Cleanup();
        _isPracticing = false;
        var isStarShown = false;
        starOverlay.ShowStarOverlay(Scene.Profile.CollectedStarCount, () => isStarShown = true);
        // Goes on only when both the star has landed and the blocking voices have ended, whichever
        // takes longer.
        while (pas.PasAudio.isPlayingBlockingClips || !isStarShown)
            yield return null;
        pas.DisablePageCounterLabel();
    }

    private void Submit(PnsResult result)
    {
        if (_isStored)
            return;
        _isStored = true;
        _wordsDone++;
        Scene.Profile.SubmitPnsResultRaw(result);
    }
}
