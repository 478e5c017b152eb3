/*
 * Loads the audio of one sentence round and speaks it through VoiceOverAudioController. LoadWords
 * comes first: it remembers the context, brings the files into the cache and has
 * SentenceAudioProcessor make the sentence without its word. The play methods use only what is
 * there by then, and log or stay silent when something is missing. _loads numbers the loads, so
 * that an older one still running can't overwrite the results of a newer one. UnloadAudioAssets
 * ends the round.
 */
namespace Vorn.Project;

/// <summary>Speaks for the sentence game: the sentence without its word, the answers, and what the wrong ones mean.</summary>
public sealed class WordsInContextAudio(WordEngineAssetManager wordEngineAssetManager, SentenceGameConfig config)
{
    private readonly SentenceAudioProcessor _sentenceAudioProcessor = new(config.SentenceAudioProcessorConfig);
    /// <summary>
    /// Set by LoadWords before it first waits, so PlayDescriptionAudio may follow at once, but not
    /// come before it.
    /// </summary>
    private SentenceGameContext _currentContext;
    private AudioClip? _sentenceAudioWithMutedTargetWord;
    private int _loads;

    public bool IsLoadingAudioNow { get; private set; }
    /// <summary>
    /// May turn true while IsLoadingAudioNow still is, since the sentence is ready before the wrong
    /// answers and definitions.
    /// </summary>
    public bool HasLoadedSentenceAudio => _sentenceAudioWithMutedTargetWord != null;

    private static VoiceOverAudioController Voice => VoiceOverAudioController.Instance!;

    public void LoadWords(SentenceGameContext context) => Load(context).Forget();

    public bool HasAudioCachedForFragment(WordFragment fragment) => wordEngineAssetManager.HasAudioAssetInCache(WordData.AudioFileNameFor(fragment));

    public void PlayWord(WordFragment fragment)
    {
        // Checked first so that a tap is answered at once or not at all; nothing is downloaded
        // here.
        if (HasAudioCachedForFragment(fragment))
            Voice.InterruptAndPlay(VoiceOverPriority.PlayerInitiated, VoiceOverControllerAudioClip.PathVOClip(WordData.AudioFileNameFor(fragment)));
        else
            Log.Error($"Attempted to playback audio related to word: {fragment.Text}, but the audio wasn't cached. Bailing without audio playback.");
    }

    public void PlayWordDefinition(AudioData audio, string wordText)
    {
        // A word without a recorded definition is normal and passes without a message, unlike a
        // recording that is missing from the cache.
        if (!audio.HasAudioUri)
            return;
        var file = WordData.AudioFileNameForUri(audio.AudioUri);
        if (wordEngineAssetManager.HasAudioAssetInCache(file))
            Voice.InterruptAndPlay(VoiceOverPriority.PlayerInitiated, VoiceOverControllerAudioClip.PathVOClip(file));
        else
            Log.Warning($"Attempted to playback the definition audio related to word: {wordText}, but the audio wasn't cached. Bailing without audio playback.");
    }

    public void PlaySentenceAudioWithMutedTargetWord()
    {
        if (_sentenceAudioWithMutedTargetWord is { } sentence)
            Voice.InterruptAndPlay(VoiceOverPriority.PlayerInitiated, VoiceOverControllerAudioClip.AudioClipVOClip(sentence));
        else
            Log.Error("Attempted to playback sentence audio (with muted target word), but the clip is null, shouldn't happen.");
    }

    /// <summary>The sentence's category, then what to do.</summary>
    public void PlayDescriptionAudio(SentenceGameActivitySource source)
    {
        AudioEvent?[] spoken =
        [
            config.GenreAudioMapping?.GetAudioEventForString(_currentContext.GetCategory()),
            config.DescriptionAudio == null ? null
                : source == SentenceGameActivitySource.Regular ? config.DescriptionAudio : config.DescriptionAudioFromGraffitiWall,
        ];
        // Whatever is not configured or yields no clip drops out here. Without a genre mapping,
        // only the description is spoken.
        var clips = spoken.Select(audio => audio?.GetClip()?.Clip).OfType<AudioClip>().Select(VoiceOverControllerAudioClip.AudioClipVOClip).ToList();
        // PlayVoiceOverAudio by itself stops only what is less important. Without this, a word the
        // player tapped (3000) would not be stopped for this Instruction (2000).
        Voice.StopCurrentAudioAndResetPriority();
        Voice.PlayVoiceOverAudio(VoiceOverPriority.Instruction, clips);
    }

    public void UnloadAudioAssets()
    {
        // Let go at once, while the cached files stay until the voice has finished.
        _sentenceAudioWithMutedTargetWord = null;
        Voice.UnloadAudioAssetsAfterVOFinishes();
    }

    private async Task Load(SentenceGameContext context)
    {
        // If load 2 begins while load 1 waits, load 1 finds 1 != 2 afterwards: it neither stores
        // its sentence nor clears the loading flag. It still goes on fetching its files into the
        // cache.
        var load = ++_loads;
        _currentContext = context;
        _sentenceAudioWithMutedTargetWord = null;
        IsLoadingAudioNow = true;
        var (word, sentence) = (context.Word, context.SentenceData);
        try
        {
            // The word and its sentence come first because the round needs them most; the muted
            // sentence can be played while the rest still loads.
            await Fetch(word.FullWord.Audio);
            // The number is compared after the wait, when a newer load may have begun. A missing
            // sentence leaves the clip null.
            if (await Fetch(sentence.SentenceAudio.Audio) is { } spoken && load == _loads)
                _sentenceAudioWithMutedTargetWord = _sentenceAudioProcessor.MuteTargetWordInClip(spoken, sentence.SentenceAudio.TargetWordTiming);
            // A missing list counts as empty. A file that isn't found is only logged, but an
            // exception ends this load, definitions included.
            foreach (var wrong in sentence.WrongWords ?? [])
                if (wrong.FullWord.HasAudioUri && await Fetch(wrong.FullWord.Audio) == null)
                    Log.Warning("Didn't find audio for " + wrong.FullWord.Text);
            if (sentence.HasWordOverride)
                await Fetch(sentence.WordOverride.Audio);
            await LoadDefinitions(sentence.WrongWords ?? []);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Error($"WordsInContextAudio: Failed to load audio for word: {word.FullWord.Text}, {failure.Message}");
        }
        finally
        {
            // Runs after failure and cancellation too, so the flag doesn't stay set. Only the
            // newest load may clear it.
            if (load == _loads)
                IsLoadingAudioNow = false;
        }
    }

    private async Task LoadDefinitions(WordContent[] words)
    {
        foreach (var word in words)
        {
            // Skips words that have no definition, or one without audio.
            if (word.Definition is not { HasAudioUri: true } definition)
                continue;
            // Caught for each word, so that one failed definition doesn't cost the others.
            // Cancellation passes through and ends the whole load.
            try
            {
                if (await Fetch(definition.Audio!.Value) == null)
                    Log.Warning("Didn't find audio for WordsInContextAudio.LoadWords(): Definition audio for word: " + word.FullWord.Text);
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                Log.Warning($"Couldn't find definition audio for {word.FullWord.Text}\n{failure.Message}");
            }
        }
    }

    /// <summary>Brings the file to this device; what is said later finds it there.</summary>
    private async Task<AudioClip?> Fetch(AudioData audio) =>
        (await wordEngineAssetManager.GetAudioClipFromCacheOrDownloadAsync(audio.AudioUri, GlobalCancellationSources.ApplicationQuit.Token)).Clip;
}
