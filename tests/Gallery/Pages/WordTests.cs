/*
 * Pages that fetch one word with its recordings and play it in a game. Open starts Run, which lays
 * a table, asks the backend for the word, downloads the audio that the kinds from KindsOf lack and
 * then calls the subclass's Play. Keys calls Listen each frame; a key that changes the word, game
 * or sentence ends in Again, which closes the page, clears the scene and opens it anew. The
 * choices live in the page's own fields, so they outlast that.
 */
using Vorn.Core.VornBackend;
using Vorn.Services.Words;

namespace Vorn.Gallery.Pages;

/// <summary>Any word of the bank in a game, with all that its services know of it and its recordings. B and N turn to another word.</summary>
internal abstract class WordTest : Page
{
    private static IReadOnlyList<BankWord>? _words;

    private CancellationTokenSource _open = new();

    /// <summary>Where its list of words begins.</summary>
    protected string TargetWordId { get; private set; } = "butterfly";

    protected virtual string Locale => "uk";

    public override string Hint => "B and N turn to another word.";
    public override float Ripens => 8;

    private static IReadOnlyList<BankWord> Words => _words ??= WordBank.Load(Path.Combine(GalleryFolders.Game, "words")).Words;

    public override void Open()
    {
        // A cancelled source can't be used again, and Again comes here straight after Close.
        _open = new();
        Run(_open.Token).Forget();
    }

    public override void Close()
    {
        _open.Cancel();
        Core.ScreenViewController.Instance.NavigateToNone();
    }

    protected abstract void Play(WordTable table, WordData word);

    protected abstract IEnumerable<WordActivityType> KindsOf(WordData word);

    /// <summary>The same page from its beginning.</summary>
    protected void Again()
    {
        Close();
        // Copied to an array first, because destroying roots may change the list being walked.
        foreach (var root in Scenes.Active.Roots.Where(static root => root.Name != "Hint").ToArray())
            Destroy(root);
        Open();
    }

    protected virtual void Listen()
    {
        // One step back is Count - 1 steps forward, so the index never falls below 0: of ten
        // words, 0 leads to (0 + 9) % 10 = 9. N wins if both are pressed.
        var way = Input.WasPressed(Key.N) ? 1 : Input.WasPressed(Key.B) ? Words.Count - 1 : 0;
        if (way == 0)
            return;
        // First throws if the current id is not in the bank, so the starting word must be there
        // too.
        TargetWordId = Words[(Words.Index().First(word => word.Item.Id == TargetWordId).Index + way) % Words.Count].Id;
        Again();
    }

    private async Task Run(CancellationToken closed)
    {
        var table = WordTable.Lay();
        table.Entity.Add<Keys>().Pressed = Listen;
        // The layer stays hidden until the word and its audio are here, but the keys already work,
        // so a slow download can be left.
        table.Layer.Entity.SetActive(false);
        var backend = await TestSceneUtilities.CreateAppBackendFromProjectSettings(closed);
        var answer = await backend.GetWordsAsync<WordData>(Locale.ToUpperInvariant(), [TargetWordId], RequestBehaviourVorn.GetDefault(), closed);
        var word = answer.Data.Values.First();
        var files = WordEngineAssetManager.Instance.GetFilesToDownload(KindsOf(word).Select(kind => new WordActivityContext(kind, word)));
        if (files.Count > 0)
        {
            Log.Info($"Downloading {files.Count} missing audio files");
            await WordEngineAssetManager.Instance.PrefetchWordDataAssetsAsync(files, new TestSceneUtilities.NullProgress(), closed);
        }
        // The page may have been closed during a wait, and its table may be gone by now.
        if (closed.IsCancellationRequested)
            return;
        table.Layer.Entity.SetActive(true);
        Play(table, word);
    }

    private sealed class Keys : Component
    {
        public Action Pressed = null!;

        protected override void OnFrame() => Pressed();
    }
}

/// <summary>The practices in front of a wall, again and again, up to the photo of the painted word.</summary>
internal sealed class PnsManagerTest : WordTest
{
    private bool _isPair;

    public override string Hint => base.Hint + " G turns to another game.";

    /// <summary>
    /// The download and the game both take their kind from KindOf, so they match. _isPair changes
    /// only just before Again, which starts a new Run.
    /// </summary>
    protected override IEnumerable<WordActivityType> KindsOf(WordData word) => [KindOf(word)];

    protected override void Play(WordTable table, WordData word) => table.Play(new(KindOf(word), word), whenDone: () => Tweens.After(0.5f, Again, table));

    protected override void Listen()
    {
        if (Input.WasPressed(Key.G))
        {
            _isPair = !_isPair;
            Again();
        }
        else
            base.Listen();
    }

    /// <summary>Not every word has others that mean the same.</summary>
    private WordActivityType KindOf(WordData word) => !_isPair ? WordActivityType.AssembleSyllables
        : word.PreferredWordPairSource == WordPairType.Synonyms ? WordActivityType.MatchSynonyms : WordActivityType.MatchCollocations;
}

/// <summary>The sentence game with one of the word's own sentences.</summary>
internal sealed class WordsInContextTest : WordTest
{
    /// <summary>Stands for the sentences that the child has finished.</summary>
    private int _simulatedWordSuccesses;

    public override string Hint => base.Hint + " G turns to its next sentence.";

    protected override IEnumerable<WordActivityType> KindsOf(WordData word) => [WordActivityType.MatchSentenceBlank];

    protected override void Play(WordTable table, WordData word)
    {
        // Run has just shown the practice layer, and this game is played without it.
        table.Layer.Entity.SetActive(false);
        // The count is not set back for another word, so the remainder keeps it in range: 4 with
        // three sentences gives index 1. The word must have at least one sentence.
        var sentence = word.Sentences![_simulatedWordSuccesses % word.Sentences.Length];
        table.Sentences(Content.Current.Get<SentenceGameConfig>("SentenceGame")).ActivateSentenceGame(
            [new(word, sentence)], SentenceGameActivitySource.Regular, null, null, null,
            static _ => Log.Info("Congratulations, you've completed the WordsInContext test scene game. Now exit playmode please! Game over."));
    }

    protected override void Listen()
    {
        if (Input.WasPressed(Key.G))
        {
            _simulatedWordSuccesses++;
            Again();
        }
        else
            base.Listen();
    }
}
