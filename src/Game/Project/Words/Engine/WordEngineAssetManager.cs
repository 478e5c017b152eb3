using Vorn.Core.ErrorHandling;
using Vorn.Core.VornBackend;

namespace Vorn.Project;

public sealed class WordEngineAssetManagerConfig
{
    public int MaxConcurrentDownloads = 5;
    /// <summary>Without any bytes moving.</summary>
    public int RequestTimeoutInSeconds = 30;
    public string LocalAudioCacheFolder = "";

    public static WordEngineAssetManagerConfig DefaultConfig => new() { LocalAudioCacheFolder = DataFolder.Path + "/WordEngine/Audio" };
}

/// <summary>Keeps the spoken words on this device, a file for each address, and loads them as clips.</summary>
public sealed class WordEngineAssetManager
{
    private const int EstimatedBytesPerFile = 12430;
    private const int LongestName = 120;

    private readonly WordEngineAssetManagerConfig _config;
    private readonly TimeSpan _timeout;
    private readonly WebRequestBehaviour _requestBehaviour = new(new NoErrorHandlingUI(), new NoAwaitUI());
    private readonly Dictionary<string, AudioClip> _loadedAudio = [];
    private readonly Dictionary<string, Task<AudioClip?>> _loadingAudio = [];

    private WordEngineAssetManager(WordEngineAssetManagerConfig config)
    {
        _config = config;
        _timeout = TimeSpan.FromSeconds(config.RequestTimeoutInSeconds);
        Directory.CreateDirectory(config.LocalAudioCacheFolder);
        _requestBehaviour
            .AddExceptionConfigBase<ServerErrorException>(new(ExceptionConfigFlags.LogError))
            .AddExceptionConfigBase<ClientErrorException>(new(ExceptionConfigFlags.LogError))
            .AddExceptionConfigBase<DataProcessingErrorException>(new(ExceptionConfigFlags.LogError));
    }

    public static WordEngineAssetManager Instance => GameLoop.Current.Find<WordEngineAssetManager>()!;

    public static WordEngineAssetManager CreateSingleton(WordEngineAssetManagerConfig config)
    {
        GameLoop.Current.Keep(new WordEngineAssetManager(config));
        return Instance;
    }

    /// <summary>What the practices will want to say and is not here yet, or here in an older form.</summary>
    public List<HttpUtilities.FetchFileInfo> GetFilesToDownload(IEnumerable<WordActivityContext> practices)
    {
        var files = new List<HttpUtilities.FetchFileInfo>();
        var seen = new HashSet<string>();
        foreach (var practice in practices)
        {
            foreach (var fragment in GetWordFragments(practice))
            {
                if (string.IsNullOrEmpty(fragment.Text))
                    continue;
                if (!fragment.HasAudioUri)
                {
                    ReportMissing(practice.Word, fragment);
                    continue;
                }
                if (NameOfSafe(fragment.Audio.AudioUri) is { } name && seen.Add(name) && IsWanted(name, fragment.Audio.LastModified))
                    files.Add(HttpUtilities.FetchFileInfo.FromUri(name, fragment.Audio.AudioUri, _config.LocalAudioCacheFolder) with { LastModified = fragment.Audio.LastModified });
            }
        }
        return files;
    }

    public Task<HttpUtilities.FetchFilesResult> PrefetchWordDataAssetsAsync(
        List<HttpUtilities.FetchFileInfo> files, IProgress<HttpUtilities.FetchFileProgress> progress, CancellationToken token)
    {
        Log.Info($"Prefetching {files.Count} files to {_config.LocalAudioCacheFolder}");
        return HttpUtilities.FetchFilesAsync(_config.MaxConcurrentDownloads, files, progress, _timeout, _requestBehaviour, token);
    }

    public static int GetEstimatedAmountOfBytesToDownload(List<HttpUtilities.FetchFileInfo> files) => files.Count * EstimatedBytesPerFile;

    public bool HasAudioAssetInCache(string? fileName) => !string.IsNullOrEmpty(fileName) && File.Exists(PathOf(fileName));

    /// <summary>The same clip until it is unloaded. None for a kind of file that cannot be played.</summary>
    public async Task<AudioClip?> LoadAudioFromCacheAsync(string? fileName, CancellationToken token)
    {
        if (string.IsNullOrEmpty(fileName))
            return null;
        if (_loadedAudio.TryGetValue(fileName, out var loaded))
            return loaded;
        if (GetFileExtension(fileName) is not ("ogg" or "wav"))
        {
            Log.Error($"Unsupported extension '{GetFileExtension(fileName)}' for audio file '{fileName}'");
            return null;
        }
        if (!_loadingAudio.TryGetValue(fileName, out var loading))
            _loadingAudio[fileName] = loading = Load(fileName);
        var clip = await loading;
        token.ThrowIfCancellationRequested();
        return clip;
    }

    public async Task<(AudioClip? Clip, string? FileName)> GetAudioClipFromCacheOrDownloadAsync(string? uri, CancellationToken token)
    {
        if (string.IsNullOrEmpty(uri) || NameOfSafe(uri) is not { } name)
            return (null, null);
        if (!HasAudioAssetInCache(name))
            await PrefetchWordDataAssetsAsync([HttpUtilities.FetchFileInfo.FromUri(name, uri, _config.LocalAudioCacheFolder)], new LoggedProgress(), token);
        return HasAudioAssetInCache(name) ? (await LoadAudioFromCacheAsync(name, token), name) : (null, name);
    }

    public void UnloadAudio(string fileName)
    {
        if (_loadedAudio.Remove(fileName, out var clip))
            Release(clip);
    }

    /// <summary>Frees the samples; the clip stays known.</summary>
    public static void UnloadAudio(AudioClip? clip)
    {
        if (clip == null)
            Log.Warning("Unable to unload null clip");
        else
            clip.Free();
    }

    public void UnloadAllAudio()
    {
        foreach (var clip in _loadedAudio.Values)
            Release(clip);
        _loadedAudio.Clear();
    }

    public static void DeleteCachedAudioAssets()
    {
        var folder = WordEngineAssetManagerConfig.DefaultConfig.LocalAudioCacheFolder;
        Log.Info("Deleting cache at " + folder);
        Directory.Delete(folder, recursive: true);
        Directory.CreateDirectory(folder);
    }

    public static string GetFileExtension(string path) => path.Contains('.') ? path[(path.LastIndexOf('.') + 1)..].ToLowerInvariant() : "";

    private async Task<AudioClip?> Load(string fileName)
    {
        try
        {
            return _loadedAudio[fileName] = await AudioClip.OpenAsync(PathOf(fileName), fileName);
        }
        catch (InvalidDataException)
        {
            // Nobody can play it; without it the next wish fetches a sound one.
            File.Delete(PathOf(fileName));
            throw;
        }
        finally
        {
            _loadingAudio.Remove(fileName);
        }
    }

    private static void Release(AudioClip clip)
    {
        clip.Free();
        Destroy(clip);
    }

    private string PathOf(string fileName) => _config.LocalAudioCacheFolder + "/" + fileName;

    private bool IsWanted(string name, DateTime? lastModified) =>
        !HasAudioAssetInCache(name) || lastModified is { } changed && changed.ToUniversalTime() > File.GetLastWriteTimeUtc(PathOf(name));

    /// <summary>Addresses come from outside: only a plain name may become a file here, and only the web may be asked.</summary>
    private static string? NameOfSafe(string uri)
    {
        var name = WordData.AudioFileNameForUri(uri);
        var isSafe = name is { Length: > 4 and <= LongestName } && name[0] != '.' && name.All(c => char.IsAsciiLetterOrDigit(c) || c is '.' or '-' or '_' or '%' or ' ' or '\'')
            && Uri.TryCreate(uri, UriKind.Absolute, out var address) && (address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps);
        if (!isSafe)
            Log.Warning($"Audio address refused: {uri}");
        return isSafe ? name : null;
    }

    private static void ReportMissing(WordData word, WordFragment fragment)
    {
        var message = $"Word '{word.FullWord.Text}' ('{word.Id}') is missing audio for word fragment '{fragment.Text}' audio {fragment.Audio.AudioUri}";
#if DEBUG
        Log.Warning(message);
#else
        Log.Error(message);
#endif
    }

    private static IEnumerable<WordFragment> GetWordFragments(WordActivityContext practice)
    {
        var word = practice.Word;
        var (related, hasDefinition) = practice.Activity switch
        {
            WordActivityType.AssembleSyllables => (word.Syllables ?? [], true),
            WordActivityType.MatchSynonyms => (Texts(word.Synonyms), true),
            WordActivityType.MatchCollocations => (Texts(word.Collocations), true),
            WordActivityType.MatchSentenceBlank => ((word.Sentences ?? []).SelectMany(GetSentenceFragments), true),
            WordActivityType.PopQuizSynonym => (Texts(word.Synonyms), false),
            WordActivityType.PopQuizCollocation => (Texts(word.Collocations), false),
            _ => ([], false),
        };
        return related.Prepend(word.FullWord).Concat(hasDefinition ? word.DefinitionWords : []);
    }

    private static IEnumerable<WordFragment> GetSentenceFragments(SentenceData sentence) =>
        [.. Texts(sentence.WrongWords), sentence.WordOverride, new() { Text = sentence.Sentence, Audio = sentence.SentenceAudio.Audio }];

    private static IEnumerable<WordFragment> Texts(WordContent[]? words) => (words ?? []).Select(word => word.FullWord);

    private sealed class LoggedProgress : IProgress<HttpUtilities.FetchFileProgress>
    {
        private float _last;

        public void Report(HttpUtilities.FetchFileProgress value)
        {
            if (value.Progress01 == _last)
                return;
            _last = value.Progress01;
            Log.Info($"{value.DownloadedFiles}/{value.TotalFiles}: {value.Progress01}");
        }
    }
}
