using System.Runtime.CompilerServices;
using Vorn.Services.Words;

namespace Vorn.Services.Tests.Words;

public class WordBankTests
{
    static string Folder([CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "../../../content/words");

    [Fact]
    public void Every_word_keeps_the_rules()
    {
        var problems = WordRules.Check(WordBank.Load(Folder())).ToList();
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }

    [Fact]
    public void Every_text_has_a_recording_and_every_sentence_its_gap()
    {
        var bank = WordBank.Load(Folder());
        using var voice = VoiceArchive.Open(Path.Combine(Folder(), "voice"));
        var texts = SpokenText.All(bank).ToList();
        Assert.Empty(texts.Where(t => !voice.Has(t.Name)).Select(t => t.Name));
        Assert.Equal(texts.Select(t => t.Name).Distinct().Count(), texts.DistinctBy(t => (t.Archive, t.Name)).Count());
        Assert.All(bank.Words.SelectMany(w => w.Sentences), s => Assert.InRange(voice.TimingOf(s).End - voice.TimingOf(s).Start, 0.2, 1.6));
        Assert.Equal("OggS"u8, voice.Read("gentle.ogg")!.Data.AsSpan(0, 4));
    }
}
