/*
 * Checks which recordings of words are fetched, kept and loaded from a cache folder on disk.
 * GetFilesToDownload compares practices with the folder and lists what is missing or old,
 * PrefetchWordDataAssetsAsync fetches that list and counts failures, and asking for the list again
 * shows what is still wanted. Each test gets a folder of its own, which Dispose deletes.
 */
using Vorn.Core.Tests.Backend;
using Vorn.Core.VornBackend;

namespace Vorn.Project.Tests;

public sealed class WordAudioCacheTests : ChildTest
{
    private readonly string _cache = Directory.CreateTempSubdirectory("cache").FullName;
    private readonly WordEngineAssetManager _audio;

    public WordAudioCacheTests() => _audio = WordEngineAssetManager.CreateSingleton(new() { LocalAudioCacheFolder = _cache });

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(_cache, recursive: true);
    }

    private sealed class NoProgress : IProgress<HttpUtilities.FetchFileProgress>
    {
        public void Report(HttpUtilities.FetchFileProgress value) { }
    }

    private static WordActivityContext Word(string uri, DateTime? lastModified = null) => new(WordActivityType.PopQuizSynonym, new()
    {
        FullWord = new() { Text = "word", Audio = new() { AudioUri = uri, LastModified = lastModified } },
    });

    [Fact]
    public void EverythingThatAWordSaysIsFetchedOnce()
    {
        var words = Run(Backend.GetWordsAsync<WordData>("US", ["canoe", "pebble"], RequestBehaviourVorn.GetDefault(), default)).Data.Values;
        // Three kinds for two words give six practices that can share recordings, so the list must
        // name a target just once.
        WordActivityType[] kinds = [WordActivityType.AssembleSyllables, WordActivityType.MatchCollocations, WordActivityType.MatchSentenceBlank];
        var practices = words.SelectMany(word => kinds.Select(kind => new WordActivityContext(kind, word))).ToList();
        var files = _audio.GetFilesToDownload(practices);
        Assert.Equal(files.Count, files.DistinctBy(file => file.DestinationUrl).Count());

        Assert.Equal(0, Run(_audio.PrefetchWordDataAssetsAsync(files, new NoProgress(), default)).Failures);
        Assert.Empty(_audio.GetFilesToDownload(practices));
        Assert.DoesNotContain(Lines, line => line.Message.Contains("is missing audio"));

        // Two who ask at the same time get the same clip, and keep it until it is unloaded.
        var (one, other) = (_audio.LoadAudioFromCacheAsync("canoe.ogg", default), _audio.LoadAudioFromCacheAsync("canoe.ogg", default));
        Assert.Same(Run(one), Run(other));
        _audio.UnloadAllAudio();
        // The finished task still hands out its old clip, now freed, while a new request has to
        // load another.
        Assert.True(Run(one)!.IsFreed);
        Assert.False(Run(_audio.LoadAudioFromCacheAsync("canoe.ogg", default))!.IsFreed);
    }

    [Fact]
    public void AnErrorPageNeverBecomesAWord()
    {
        var address = Services.Address + "/words/nobody-says-this.ogg";
        Assert.Equal(1, Run(_audio.PrefetchWordDataAssetsAsync(_audio.GetFilesToDownload([Word(address)]), new NoProgress(), default)).Failures);
        // Neither the error page nor a half-written file may stay, or it could pass for the
        // recording next time.
        Assert.Empty(Directory.GetFiles(_cache));
    }

    /// <summary>
    /// A query, a fragment and capital letters in the ending do no harm, but another scheme, a
    /// missing file name or backslashes in the path rule an address out.
    /// </summary>
    [Theory]
    [InlineData("http://host/a/b/word.ogg", true)]
    [InlineData("http://host/word.OGG?version=2#start", true)]
    [InlineData("file:///etc/word.ogg", false)]
    [InlineData("http://host/..", false)]
    [InlineData("http://host/", false)]
    [InlineData("http://host/a\\..\\word.ogg", false)]
    public void OnlyPlainFilesOfTheWebAreKept(string address, bool isKept) => Assert.Equal(isKept ? 1 : 0, _audio.GetFilesToDownload([Word(address)]).Count);

    [Fact]
    public void ANewerRecordingTakesThePlaceOfTheOldOne()
    {
        File.WriteAllText(_cache + "/word.ogg", "");
        // The file was written just now, so neither a missing date nor yesterday's asks for a new
        // one; tomorrow's does.
        Assert.Empty(_audio.GetFilesToDownload([Word("http://host/word.ogg"), Word("http://host/word.ogg", DateTime.UtcNow.AddDays(-1))]));
        Assert.Single(_audio.GetFilesToDownload([Word("http://host/word.ogg", DateTime.UtcNow.AddDays(1))]));
    }

    [Fact]
    public void WhereTheClockIsBehindAWordIsFetchedOnceToo()
    {
        // By this date the recording is newer than a file written now. If the time of writing
        // alone decided, it would be fetched again and again, so the second request must list
        // nothing.
        List<WordActivityContext> words = [Word(Services.Address + "/voice/canoe.ogg", DateTime.UtcNow.AddDays(1))];
        Assert.Equal(0, Run(_audio.PrefetchWordDataAssetsAsync(_audio.GetFilesToDownload(words), new NoProgress(), default)).Failures);
        Assert.Empty(_audio.GetFilesToDownload(words));
    }
}
