/*
 * Takes one word through practice, painting, star and card in the Play coroutine. The practice
 * runs either as a sentence game or through pas; both leave their outcome in _result, and
 * PaintWall turns that into _style. From then on _style is the sign of success: with it the
 * celebration follows, without it the wall is made taggable again. EnterWithEvent supplies the
 * wall, word and source that the steps read. StoreAnswers and CloseGames save what has been
 * answered and shut whichever game is open.
 */
using System.Collections;

namespace Vorn.Project;

/// <summary>A wall was touched: its word is practised, the wall is painted with it, a star flies, and a photo tells what the word means.</summary>
public sealed class GraffitiWallMiniGameState(
    GameScene scene, InGamePnsController pas, SentenceGameViewController sentenceGame, GraffitiObjectSystem walls, StarOverlayController starOverlay,
    DefinitionCardViewController definitionCard)
    : WordGameState(scene), IGameControllerStateEnterEvent<StartGraffitiWallMiniGameEvent>
{
    private StartGraffitiWallMiniGameEvent _enterEvent;
    private PnsResult? _result;
    private GraffitiViewConfig? _style;
    /// <summary>
    /// True while a game of pas belongs to this state; only then may its result be read or its game
    /// be cleaned up from outside the coroutine.
    /// </summary>
    private bool _isPracticing;

    private GraffitiObject Wall => _enterEvent.WallInteractionData.Target;
    private PnsSource Source => _enterEvent.WallInteractionData.Source;

    protected override bool IsAllAnswered => _style != null;

    public void EnterWithEvent(StartGraffitiWallMiniGameEvent value)
    {
        _enterEvent = value;
        OnDone = value.OnComplete;
        Wall.StartTaggingWalls();
    }

    public override void Enter(IGameControllerState? previous)
    {
        (_result, _style) = (null, null);
        base.Enter(previous);
    }

    public override void Exit(IGameControllerState? next)
    {
        base.Exit(next);
        // The wall may be gone by the time the state is left.
        if (Alive(Wall))
            Wall.ExitTaggingWall();
        MusicController.Instance?.World();
    }

    protected override IEnumerator Play()
    {
        var practice = _enterEvent.NextWordContext;
        Scene.Pawn.StartWordMinigame();
        if (practice.Activity == WordActivityType.MatchSentenceBlank)
            yield return FillSentence(practice.Word);
        else
            yield return PracticeWord(practice);
        if (_style != null)
        {
            yield return CelebrateStar();
            yield return ShowCard(practice);
            VoiceOverAudioController.Instance?.UnloadAudioAssetsAfterVOFinishes();
            QuestProgressEvent.CompleteQuest(QuestType.CompleteAWordGame).Raise();
        }
        else
        {
            // Nothing could be played: its posters come back, and it waits for the next word.
            Wall.SetGraffitiObjectTagPhase(GraffitiObjectTagPhase.Disabled);
            Wall.SetGraffitiObjectTagPhase(GraffitiObjectTagPhase.Taggable);
        }
        SignalDone();
        new StartPlayEvent().Raise();
    }

    protected override void StoreAnswers()
    {
        sentenceGame.StoreOpenAnswers();
        // A result that the coroutine has already taken is kept; otherwise the one pas holds is
        // used, for example during the outro, when _result is still empty.
        if (_isPracticing)
            _result ??= pas.ResultOrNull;
        PaintWall();
    }

    protected override void CloseGames()
    {
        if (_isPracticing)
            pas.Cleanup();
        _isPracticing = false;
        sentenceGame.CloseSentenceGame();
        starOverlay.Hide();
    }

    private IEnumerator FillSentence(WordData word)
    {
        // Without a sentence there is no result, so _style stays null and Play puts the wall back.
        if (NextSentence(word) is not { } sentence)
            yield break;
        // For the card; the game brings its own voices.
        pas.PasAudio.LoadWordsInDictAsync(word, [], []);
        var isFinished = false;
        Wall.SetFreshPaintVisible(false);
        sentenceGame.ActivateSentenceGame([sentence], SentenceGameActivitySource.EarlyRepetition, Source, null, null, results =>
        {
            (_result, isFinished) = (results.FirstOrDefault(), true);
        });
        while (!isFinished)
            yield return null;
        sentenceGame.CloseSentenceGame();
        PaintWall();
    }

    private IEnumerator PracticeWord(WordActivityContext practice)
    {
        if (!pas.CanPlay(practice.Activity))
        {
            Log.Error($"{practice.Activity} can't be played on a wall.");
            yield break;
        }
        _isPracticing = true;
        pas.Start(new() { Word = practice }, Source, shouldPlayMusicOnComplete: true);
        while (pas.ResultOrNull == null)
            yield return null;
        // The result is there before the outro has ended. It is taken only afterwards but before
        // Cleanup, and the flag falls after Cleanup so that CloseGames doesn't clean up a second
        // time.
        yield return WaitForOutro();
        _result = pas.ResultOrNull;
        pas.Cleanup();
        _isPracticing = false;
        PaintWall();
    }

    /// <summary>Once for each result.</summary>
    private void PaintWall()
    {
        // Reached from the practice and from StoreAnswers, so the same result can come twice; the
        // style set by the first submission keeps the second one out.
        if (_result != null && _style == null)
            _style = walls.SubmitGraffitiResult(Wall, _result);
    }

    private IEnumerator CelebrateStar()
    {
        var isDone = false;
        starOverlay.ShowStarOverlayWithGraffitiCloud(Scene.Profile.CollectedStarCount, () => isDone = true);
        while (!isDone)
            yield return null;
    }

    private IEnumerator ShowCard(WordActivityContext practice)
    {
        var isClosed = false;
        pas.PasAudio.PlayDefinitionCardActivityDescription();
        // A sentence has no partner word to show. In the other activities _result can't be null
        // here, because the card is only shown once a result has given the wall its style.
        var partner = practice.Activity == WordActivityType.MatchSentenceBlank ? null : _result!.SelectedWordOption;
        definitionCard.PopupPolaroidDefinitionCardView(
            practice.Word, _style, partner, practice.Activity, () => isClosed = true, pas.PasAudio.PlayDefinitionCardActivityDescription,
            DefinitionCardView.PolaroidMode.ShowResultWithContinueButton, null);
        while (!isClosed)
            yield return null;
    }
}
