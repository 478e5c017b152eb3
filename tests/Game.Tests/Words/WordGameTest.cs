/*
 * Sets up the word games for derived tests: a practice controller and a sentence game that share
 * one streak, one set of speakers and one definition card. Content has to open first, because the
 * settings, the layer and the sounds are read from it. A test starts a game with one of the two
 * Begin methods, lets time pass with Seconds and reads from Answers what the game reported.
 */
namespace Vorn.Project.Tests;

/// <summary>Base of tests that play word games: the real layer, screens and sounds, and a child whose progress is forgotten.</summary>
public abstract class WordGameTest : ProgressTest
{
    protected WordGameTest()
    {
        OpenContent();
        Instantiate(Content.Current.Get<Entity>("sound/Sound"));
        var games = Content.Current.Get<WordGamesConfig>("WordGames");
        // Voices gets its value from its initializer, before this body runs, so the folder already
        // exists here.
        var cache = WordEngineAssetManager.CreateSingleton(new() { LocalAudioCacheFolder = Voices });
        Streak = new(new(Storage, Items), new(Storage, Clock), Content.Current.Get<GameConfig>("GameConfig"), Analytics);
        Speakers = new(games.SpeakerOverlay);
        Card = new(ScreenViewController.Instance, games.DefinitionCard, cache, null, games.WallLettering);
        Stars = new(games.StarOverlay, Streak);
        Layer = Instantiate(games.PracticeLayer);
        Practice = new(Layer, Speakers, Streak, Card, Analytics);
        Practice.Cleanup();
        Sentences = new(null, Stars, Speakers, ScreenViewController.Instance, games.SentenceGameView, cache, games.SentenceGame, Analytics, Streak, Card);
        GameEventChannel<WordActivityInteractionEvent>.Instance.AddListener(Answers.Add);
    }

    /// <summary>The folder of the recordings on this device.</summary>
    protected string Voices { get; } = Directory.CreateTempSubdirectory("words-").FullName;
    protected WordStreakController Streak { get; }
    protected VoiceOverOverlayController Speakers { get; }
    protected DefinitionCardViewController Card { get; }
    protected StarOverlayController Stars { get; }
    protected PnsManager Layer { get; }
    protected InGamePnsController Practice { get; }
    protected SentenceGameViewController Sentences { get; }

    /// <summary>What was reported to the word engine.</summary>
    protected List<WordActivityInteractionEvent> Answers { get; } = [];

    public override void Dispose()
    {
        // The channel outlives the test, so a listener left on it would keep filling this list.
        // Both method groups have the same target and method and so compare equal, which lets the
        // removal find the listener.
        GameEventChannel<WordActivityInteractionEvent>.Instance.RemoveListener(Answers.Add);
        base.Dispose();
        Directory.Delete(Voices, recursive: true);
    }

    protected void Begin(WordData word, WordActivityType activity) =>
        Practice.Start(new() { Word = new(activity, word) }, PnsSource.FromUI("test", null), shouldPlayMusicOnComplete: false);

    protected void Begin(WordData word, SentenceData sentence, Action<List<PnsResult>> onFinished) =>
        Sentences.ActivateSentenceGame([new(word, sentence)], SentenceGameActivitySource.EarlyRepetition, null, null, null, onFinished);

    protected void Seconds(float seconds)
    {
        // A part step costs a whole frame: 0.25 runs three frames of 0.1, while zero or less runs
        // none.
        for (var left = seconds; left > 0; left -= 0.1f)
            Loop.Frame(0.1f);
    }
}
