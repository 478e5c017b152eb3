/*
 * Takes a list of sentences through a chain of coroutines on the game's view. ActivateSentenceGame
 * keeps the data, opens the screen and lets PrepareView start the first round;
 * PrepareSentenceGameForNewWord loads the voices, slides the answers in and unlocks them;
 * HandleCorrectWordFound stores the answer, moves _currentDataIndex on and prepares the next
 * sentence or finishes. Results gather in _results and reach the caller through Finish. The caller
 * must then call CloseSentenceGame, which hides the screen and gives back the voice override and
 * the page counter.
 */
using System.Collections;

namespace Vorn.Project;

/// <summary>Who writes the page counter. The higher one is heard until the game closes.</summary>
public enum PageCountLabelUpdateSource { None = 0, SentenceGame = 1, LateRepetitionWall = 2 }

/// <summary>Runs the sentence game: one sentence for each word, answered until it is right.</summary>
public sealed partial class SentenceGameViewController(
    ProfileController? profile, StarOverlayController starOverlay, VoiceOverOverlayController voiceOverOverlay, ScreenViewController screens, SentenceGameView template,
    WordEngineAssetManager words, SentenceGameConfig config, ProjectAnalytics? analytics, WordStreakController? wordStreak, DefinitionCardViewController definitionCard)
{
    /// <summary>For voices that are still on their way; the answers have slid in meanwhile.</summary>
    private const float LongestWait = 0.2f;

    private readonly WordsInContextAudio _wordsInContextAudio = new(words, config);
    private readonly List<PnsResult> _results = [];

    private SentenceGameView? _viewInstance;
    private IReadOnlyList<SentenceGameContext> _data = [];
    /// <summary>
    /// Equals the count once no sentence is left, so Current may only be read while this is below
    /// it.
    /// </summary>
    private int _currentDataIndex;
    private bool _allowInput;
    private PnsSource? _overrideSourceOrNull;
    private Action<List<PnsResult>>? _onFinished;
    private PageCountLabelUpdateSource _lastLabelUpdateSource;
    private AudioGroupConfig? _voOverrideGroup;
    private SentenceGameActivitySource _sentenceGameSource;

    private SentenceGameContext Current => _data[_currentDataIndex];
    private bool IsRegular => _sentenceGameSource == SentenceGameActivitySource.Regular;
    private bool IsEarly => _sentenceGameSource == SentenceGameActivitySource.EarlyRepetition;

    /// <summary>The screen of the running game.</summary>
    public SentenceGameView? View => Alive(_viewInstance) ? _viewInstance : null;

    /// <param name="voOverrideOrNull">Whose voice is heard instead of the usual one.</param>
    /// <param name="onFinished">With a result for each word; sentences that can't be played have none. The screen stays until it is closed.</param>
    public void ActivateSentenceGame(
        IReadOnlyList<SentenceGameContext> data, SentenceGameActivitySource sentenceGameSource, PnsSource? overrideSourceOrNull, AudioGroupConfig? voOverrideOrNull,
        Sprite? npcPortraitOverrideOrNull, Action<List<PnsResult>> onFinished)
    {
        (_data, _sentenceGameSource, _overrideSourceOrNull, _onFinished) = (data, sentenceGameSource, overrideSourceOrNull, onFinished);
        (_currentDataIndex, _allowInput) = (0, false);
        _results.Clear();
        _unstored.Clear();
        // Must run before the screen opens, because PrepareView reads Current. When no sentence
        // can be played, the callback comes within this very call, with an empty list and without
        // a screen or voice override.
        SkipBrokenSentences();
        if (_currentDataIndex == _data.Count)
        {
            Finish();
            return;
        }
        if (voOverrideOrNull != null)
            UIAudioManager.Instance?.AddAudioGroupOverride(voOverrideOrNull);
        _voOverrideGroup = voOverrideOrNull;
        Log.Info($"Activated sentenceGame with {data.Count} words.");
        VoiceOverAudioController.SilenceEverybody();
        MusicController.Instance?.PnS();
        screens.PopupTemplate(template, view =>
        {
            // Set before PrepareView, because the page counter is written through View.
            _viewInstance = view;
            if (npcPortraitOverrideOrNull != null)
                view.SetPortraitOverride(npcPortraitOverrideOrNull);
            PrepareView(view);
        });
    }

    public void CloseSentenceGame()
    {
        if (_voOverrideGroup != null)
            UIAudioManager.Instance?.RemoveAudioGroupOverride(_voOverrideGroup);
        (_voOverrideGroup, _lastLabelUpdateSource) = (null, PageCountLabelUpdateSource.None);
        voiceOverOverlay.Hide();
        if (View != null)
            screens.Hide(View);
        _viewInstance = null;
    }

    public void TrySetPageCountLabel(int current, int total, PageCountLabelUpdateSource source)
    {
        // An equal source may write again, a lower one is ignored. Once LateRepetitionWall (2) has
        // written "2 of 5", the game's own "1 of 1" from SentenceGame (1) no longer gets through,
        // until closing resets the source to None.
        if (source < _lastLabelUpdateSource)
            return;
        _lastLabelUpdateSource = source;
        View?.UpdatePageCounterLabel(current, total);
    }

    private void PrepareView(SentenceGameView view)
    {
        view.NpcMessageLabel.Text = config.NpcIntroductionMessage;
        view.DisableGenreBackground();
        view.SetPageCounterActiveState(!IsEarly);
        view.CategoryLabel.Text = Current.GetCategory();
        PrepareHelp(view);
        CountPage();
        // Only the regular game is introduced by the character; the others go straight to the
        // first sentence with a different spoken description.
        if (IsRegular)
        {
            Play(config.NpcIntroductionMessageAudio);
            view.Start(Introduce(view));
            return;
        }
        Play(config.DescriptionAudioFromGraffitiWall);
        view.Start(PrepareSentenceGameForNewWord(view));
    }

    private IEnumerator Introduce(SentenceGameView view)
    {
        // Both start off screen: the character comes and goes first, and the answers stay hidden
        // until the first sentence slides them in.
        view.AnswersArea.Transform.LocalPosition = view.NpcElements.LocalPosition = view.OffScreenLocalPosition;
        Play(config.StartAudioEvent);
        yield return Slide(view.NpcElements, view.OnScreenLocalPosition, config.BottomBarSlideInTime);
        yield return Wait.Seconds(config.IntroductionWaitTime);
        Play(config.MoveWordsInAudioEvent);
        yield return Slide(view.NpcElements, view.OffScreenLocalPosition, config.BottomBarSlideOutTime);
        yield return PrepareSentenceGameForNewWord(view);
    }

    private IEnumerator PrepareSentenceGameForNewWord(SentenceGameView view)
    {
        var source = _overrideSourceOrNull ?? PnsSource.FromUI("SentenceGame", profile?.Area.SelectedAreaId);
        new WordActivityInteractionStartedEvent(Current.Word.Id, WordActivityType.MatchSentenceBlank, source).Raise();
        _wordsInContextAudio.LoadWords(Current);
        PrepareSentenceGame(view);
        yield return Slide(view.AnswersArea.Transform, view.OnScreenLocalPosition, config.BottomBarSlideInTime);
        CountPage();
        // Checks once a frame whether the voices have loaded, but gives up after LongestWait, so
        // slow voices can't keep the answers locked.
        for (var end = Time.RealNow + LongestWait; _wordsInContextAudio.IsLoadingAudioNow && Time.RealNow < end;)
            yield return null;
        AllowAnswers(view);
    }

    private IEnumerator HandleCorrectWordFound(SentenceGameView view, Action store)
    {
        // Counted before storing, because storing may add a star. With 4 before and 5 after, the
        // overlay plays and the next sentence waits for it; with 4 and 4 the game goes on at once.
        var stars = profile?.CollectedStarCount;
        Store(store);
        if (profile == null)
            Log.Info("ProfileController is null, skipping star overlay flow");
        else if (profile.CollectedStarCount > stars)
        {
            var isDone = false;
            starOverlay.ShowStarOverlay(profile.CollectedStarCount, () => isDone = true);
            while (!isDone)
                yield return null;
        }
        _wordsInContextAudio.UnloadAudioAssets();
        _currentDataIndex++;
        SkipBrokenSentences();
        if (_currentDataIndex < _data.Count)
        {
            Log.Info("User found correct word, initiating next!");
            yield return PrepareSentenceGameForNewWord(view);
            yield break;
        }
        Log.Info("SentenceGame - All words answered, concluding sentenceGame!");
        view.DisableGenreBackground();
        Finish();
    }

    /// <summary>An answer needs one blank to fly into.</summary>
    private void SkipBrokenSentences()
    {
        // With part counts of 0, 3 and 0 the game starts at index 1; after that answer the index
        // moves to 2 and on to 3, the count, which ends the game.
        while (_currentDataIndex < _data.Count && Current.BuildSentenceParts().Count == 0)
            _currentDataIndex++;
    }

    private void Finish()
    {
        // Taken out before the call, so a second Finish does nothing and a callback that starts
        // another game keeps its new callback. The list handed over is the game's own and is
        // cleared by the next activation, so a receiver must take what it needs from it.
        var onFinished = _onFinished;
        _onFinished = null;
        onFinished?.Invoke(_results);
    }

    private void CountPage() => TrySetPageCountLabel(_currentDataIndex + 1, _data.Count, PageCountLabelUpdateSource.SentenceGame);

    private static IEnumerator Slide(Transform what, Vector3 to, float seconds)
    {
        // The wait has the tween's length but doesn't watch the tween, so the next step depends on
        // time alone.
        what.TweenLocalPosition(to, seconds).Eased(Ease.Linear);
        yield return Wait.Seconds(seconds);
    }

    private static void Play(AudioEvent? sound)
    {
        if (sound != null)
            UIAudioManager.Instance?.PlayOneShotEvent(sound, interruptGroup: false);
    }
}
