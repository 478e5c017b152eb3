/*
 * Sets up a wall, the practice layer and the controllers around them, and takes a word from its
 * game to the photo card. Lay is the way in, since it makes the component and has Build fill the
 * fields that Play and Sentences need. Play starts the practice and the coroutine Finish, which
 * waits for the result, paints the wall, shows the stars and at last opens the card. Said stands
 * apart and makes a word fragment from a stored recording.
 */
using System.Collections;
using Vorn.Core;
using Vorn.Services.Words;

namespace Vorn.Gallery.Pages;

/// <summary>Everything that belongs to a word practice, in front of a wall, without a game around it.</summary>
internal sealed class WordTable : Component
{
    /// <summary>
    /// Said writes recordings here, and Build gives the same folder to the asset manager as its
    /// audio cache, so the two must go on sharing it.
    /// </summary>
    private static readonly string Voices = Directory.CreateDirectory(Path.Combine(Path.GetTempPath(), "rovlex-gallery")).FullName;

    private readonly GraffitiViewCollectionConfig _lettering = Content.Current.Get<GraffitiViewCollectionConfig>("WallLettering");
    private WordStreakController _streak = null!;
    private VoiceOverOverlayController _speakers = null!;
    private DefinitionCardViewController _card = null!;
    private StarOverlayController _stars = null!;
    private InGamePnsController _practice = null!;
    private Transform _wall = null!;

    public PnsManager Layer { get; private set; } = null!;
    public Transform Wall => _wall;

    public static WordTable Lay()
    {
        // Made only if there is none yet, so a second table doesn't double the sound.
        if (UIAudioManager.Instance == null)
            Instantiate(Content.Current.Get<Entity>("sound/Sound"));
        var table = new Entity("table").Add<WordTable>();
        table._wall = WordScenes.Wall();
        table.Build();
        return table;
    }

    /// <summary>A game from its first picture to the photo of the painted word.</summary>
    /// <param name="whenDone">The photo is put away.</param>
    public void Play(WordActivityContext practice, Action? whenDone = null)
    {
        _practice.Start(new() { Word = practice }, PnsSource.FromUI("gallery", null), shouldPlayMusicOnComplete: false);
        Start(Finish(practice, whenDone));
    }

    public SentenceGameViewController Sentences(SentenceGameConfig config) =>
        new(null, _stars, _speakers, ScreenViewController.Instance, Template<SentenceGameView>("SentenceGame"), WordEngineAssetManager.Instance, config, null, _streak, _card);

    private void Build()
    {
        // The order follows the needs: the card takes the asset manager, the stars take the
        // streak, and the practice takes the layer, speakers, streak and card.
        var words = WordEngineAssetManager.CreateSingleton(new() { LocalAudioCacheFolder = Voices });
        _streak = WordScenes.Streak();
        _speakers = new(Template<VoiceOverOverlay>("SpeakerOverlay"));
        _card = new(ScreenViewController.Instance, Template<DefinitionCardView>("DefinitionCard"), words, null, _lettering);
        _stars = new(Template<StarOverlay>("StarOverlay"), _streak);
        Layer = Instantiate(Template<PnsManager>("PracticeLayer"));
        _practice = new(Layer, _speakers, _streak, _card, analytics: null);
    }

    private IEnumerator Finish(WordActivityContext practice, Action? whenDone)
    {
        yield return Wait.For(() => _practice.ResultOrNull != null);
        yield return Wait.Seconds(InGamePnsController.WaitSecondsBeforeContinuingToOutro);
        _practice.Cleanup();
        // The result is read after Cleanup, so Cleanup has to leave it in place.
        var (word, partner) = (practice.Word.FullWord.Text, _practice.ResultOrNull!.SelectedWordOption);
        // The style follows from the word's length, so a word looks the same each time:
        // "butterfly" has 9 letters and gets 0. The lettering must have an answer for 0, 1 and 2.
        var style = _lettering.GetGraffitiViewConfig(word.Length % 3);
        _wall.Find("Background")!.Entity.SetActive(true);
        var painted = _wall.Find("Painted")!.Entity;
        painted.SetActive(true);
        painted.Get<GraffitiView>()!.ApplyConfig(style, word, partner, practice.Activity);
        _stars.ShowStarOverlayWithGraffitiCloud(12, () => _card.PopupPolaroidDefinitionCardView(
            practice.Word, style, partner, practice.Activity, whenDone, null, DefinitionCardView.PolaroidMode.ShowResultWithContinueButton, null));
    }

    /// <summary>With its recording, if there is one.</summary>
    public static WordFragment Said(string word)
    {
        using var archive = VoiceArchive.Open(Path.Combine(GalleryFolders.Game, "words", "voice"));
        var name = VoiceNames.Word(word);
        // Without a recording the fragment has its text alone.
        if (archive.Read(name) is not { } recording)
            return WordFragment.FromText(word);
        File.WriteAllBytes(Path.Combine(Voices, name), recording.Data);
        return new() { Text = word, Audio = new() { AudioUri = "http://voices/" + name } };
    }

    private static T Template<T>(string name) where T : Component => Content.Current.Get<Entity>("words/" + name).Get<T>()!;
}
