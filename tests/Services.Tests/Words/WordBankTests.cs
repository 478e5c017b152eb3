/*
 * Checks the word files and their recordings without starting any services. Some tests load the
 * real content and expect no problems; the others write a tiny bank into a temporary folder and
 * compare the exact messages, with file and line, that the rules give for its slips.
 */
using System.Runtime.CompilerServices;
using Vorn.Services.Words;

namespace Vorn.Services.Tests.Words;

public class WordBankTests
{
    /// <summary>
    /// The compiler fills in the path of this source file, so the content is read from the source
    /// tree, three folders up. Call it without an argument, and adjust the path if this file moves.
    /// </summary>
    static string Folder([CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "../../../content/words");

    [Fact]
    public void Every_word_keeps_the_rules()
    {
        var problems = WordRules.Check(WordBank.Load(Folder())).ToList();
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }

    [Theory]
    [InlineData("cel-e-brate", "celebrate celebrates celebrated celebrating", "celebratted celebrateing celebrat")]
    [InlineData("cen-tu-ry", "century centuries", "centurys centurry")]
    [InlineData("o-bey", "obeyed obeys", "obeied")]
    [InlineData("ad-mit", "admitted admits", "addmitted amdit")]
    [InlineData("com-pass", "compasses", "compases")]
    [InlineData("for-get", "forgot forgetting", "forgoten")]
    public void A_sentence_speaks_a_form_of_its_word(string word, string forms, string slips)
    {
        var folder = Directory.CreateTempSubdirectory("words").FullName;
        var sentences = $"{forms} {slips}".Split(' ').Select(form => $"  - text: They say *{form}* here.");
        File.WriteAllLines(Path.Combine(folder, "age-7.yaml"), ["age: 7", "words:", $"- word: {word}", "  sentences:", .. sentences]);
        File.WriteAllText(Path.Combine(folder, "others.yaml"), "other: not this one");
        // So small a bank can break other rules too, so just the messages about word forms are
        // kept.
        var problems = WordRules.Check(WordBank.Load(folder)).Where(problem => problem.Contains("is no form of the word"));
        Directory.Delete(folder, true);
        var first = 5 + forms.Split(' ').Length;
        // Equal lists also show that none of the good forms was reported.
        Assert.Equal(slips.Split(' ').Select((slip, i) => $"words/age-7.yaml:{first + i}: {word.Replace("-", "")}: \"{slip}\" is no form of the word: They say _ here."), problems);
    }

    [Fact]
    public void Synonyms_and_pairs_are_spelt_as_they_are_spoken()
    {
        var folder = Directory.CreateTempSubdirectory("words").FullName;
        File.WriteAllText(Path.Combine(folder, "age-7.yaml"), "age: 7\nwords:\n- word: im-por-tant\n  synonyms: [big, mian]\n- word: hon-ey\n  pairs: [bee, flowwer]");
        File.WriteAllText(Path.Combine(folder, "others.yaml"), "other: not this one");
        using var voice = VoiceArchive.Open(Path.Combine(Folder(), "voice"));
        // The callback gets the misspelt word and the words to choose from, and what it returns is
        // put at the end of the message. Finding "main" among them shows that the list is filled.
        var problems = WordRules.CheckSpelling(WordBank.Load(folder), voice, (wrong, all) => all.Contains("main") ? $" (not {wrong})" : "").ToList();
        Directory.Delete(folder, true);
        Assert.Equal(["words/age-7.yaml:3: important: \"mian\" has no recording (not mian)", "words/age-7.yaml:5: honey: \"flowwer\" has no recording (not flowwer)"], problems);
    }

    [Fact]
    public void Every_text_has_a_recording_and_every_sentence_its_gap()
    {
        var bank = WordBank.Load(Folder());
        using var voice = VoiceArchive.Open(Path.Combine(Folder(), "voice"));
        var texts = SpokenText.All(bank).ToList();
        Assert.Empty(texts.Where(t => !voice.Has(t.Name)).Select(t => t.Name));
        // The counts are equal only if no name occurs in two archives.
        Assert.Equal(texts.Select(t => t.Name).Distinct().Count(), texts.DistinctBy(t => (t.Archive, t.Name)).Count());
        Assert.All(bank.Words.SelectMany(w => w.Sentences), s => Assert.InRange(voice.TimingOf(s).End - voice.TimingOf(s).Start, 0.2, 1.6));
        // An Ogg stream begins with these four bytes.
        Assert.Equal("OggS"u8, voice.Read("gentle.ogg")!.Data.AsSpan(0, 4));
    }
}
