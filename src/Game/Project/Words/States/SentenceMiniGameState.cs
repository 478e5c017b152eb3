/*
 * Plays the sentence game for one interaction. The enter event has to be stored before Play
 * starts, since Play takes the sentences, the callback and the interaction from it. Play then
 * waits until the game hands over its results, closes the game, reports them and raises the event
 * that lets play go on. If the state is left earlier, the base class stores the open answers and
 * closes the game, and OnCompleted is not called.
 */
using System.Collections;

namespace Vorn.Project;

/// <summary>Somebody in the street was spoken to who needs help with sentences.</summary>
public sealed class SentenceMiniGameState(GameScene scene, SentenceGameViewController sentenceGame)
    : WordGameState(scene), IGameControllerStateEnterEvent<SentenceMiniGameEvent>
{
    private const int ShownPriority = 100;

    private SentenceMiniGameEvent _enterEvent;

    public void EnterWithEvent(SentenceMiniGameEvent value) => _enterEvent = value;

    protected override IEnumerator Play()
    {
        List<PnsResult>? results = null;
        SetStage(isPlaying: true);
        sentenceGame.ActivateSentenceGame(_enterEvent.SentenceGameContext, SentenceGameActivitySource.Regular, null, null, null, finished => results = finished);
        // The callback fills the local variable, so an empty list also ends the wait; only null
        // means that the game is still running.
        while (results == null)
            yield return null;
        CloseGames();
        _enterEvent.OnCompleted?.Invoke(results);
        new StartPlayEvent().Raise();
    }

    protected override void StoreAnswers() => sentenceGame.StoreOpenAnswers();

    /// <summary>
    /// Runs at the end of Play and again from Exit of the base class, so it has to bear a second
    /// call.
    /// </summary>
    protected override void CloseGames()
    {
        sentenceGame.CloseSentenceGame();
        SetStage(isPlaying: false);
    }

    private void SetStage(bool isPlaying)
    {
        // The interaction may be gone by the time the game is closed, and then neither celebration
        // nor camera is touched.
        if (!Alive(_enterEvent.SentenceGameInteraction))
            return;
        _enterEvent.SentenceGameInteraction.SetCelebration(!isPlaying);
        if (_enterEvent.SentenceGameInteraction.GetInChildren<VirtualCamera>(includeInactive: true) is { } camera)
            camera.Priority = isPlaying ? ShownPriority : 0;
    }
}
