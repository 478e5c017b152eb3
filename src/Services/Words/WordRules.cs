/*
 * Turns the rules for a word bank into messages, each telling the place and word or what ails a
 * page. Check goes from the whole bank to pages, then to each word and its sentences, joining its
 * own findings with those of ReaderRules; CheckSpelling asks the voice archive about related
 * words. Both are lazy: nothing is looked at until a caller walks through the result, and a second
 * walk does all the work again. Broken rules are reported, not thrown, so one word can yield many
 * lines. The helpers below decide what counts as a form, a repeat, a mention or a synonym.
 */
using System.Text.RegularExpressions;

namespace Vorn.Services.Words;

/// <summary>The formal rules of the word bank. What a rule cannot see, whether a sentence makes sense, a reader must.</summary>
public static partial class WordRules
{
    /// <summary>
    /// Compared letter by letter, capitals too: "noun" is refused. The message for a wrong kind
    /// lists these same entries.
    /// </summary>
    public static readonly string[] Kinds = ["Noun", "Verb", "Adjective", "Adverb"];

    /// <summary>The game has a background and a spoken title for each of these.</summary>
    public static readonly string[] Topics = ["Adventure", "Animals", "City", "Home", "Nature", "School", "Science", "Sport"];

    /// <summary>How words end that follow no rule, first as they stand in the bank.</summary>
    private static readonly string[][] Irregular =
    [
        ["get", "got", "gotten"], ["gin", "gan", "gun"], ["come", "came"], ["give", "gave", "given"], ["take", "took", "taken"], ["stand", "stood"], ["draw", "drew", "drawn"],
        ["hold", "held"], ["rise", "rose", "risen"], ["wake", "woke", "woken"], ["write", "wrote", "written"], ["see", "saw", "seen"], ["hear", "heard"], ["lead", "led"],
        ["build", "built"], ["tell", "told"], ["grow", "grew", "grown"], ["do", "did", "done"], ["go", "went", "gone"], ["ee", "eeing"],
        ["man", "men"], ["child", "children"], ["shelf", "shelves"], ["sis", "ses"], ["non", "na"],
    ];

    /// <summary>One line for each broken rule, beginning with the place and the word.</summary>
    public static IEnumerable<string> Check(WordBank bank)
    {
        // One line for each Id, even if it stands there three times, and the place named is that
        // of its last entry.
        foreach (var twice in bank.Words.GroupBy(w => w.Id).Where(g => g.Count() > 1)) yield return $"{twice.Last().Place}: {twice.Key}: stands in the bank twice";
        foreach (var page in bank.Words.GroupBy(w => w.ReadingAge))
            foreach (var problem in ReaderRules.CheckPage(page))
                yield return problem;
        foreach (var word in bank.Words)
        {
            // The private Check methods give only the problem itself; place and word are put
            // before it here, and a sentence adds its own place and its text.
            foreach (var problem in Check(word, bank).Concat(ReaderRules.Check(word, bank)))
                yield return $"{word.Place}: {word.Id}: {problem}";
            foreach (var sentence in word.Sentences)
                foreach (var problem in Check(sentence, word, bank).Concat(ReaderRules.Check(sentence, word.ReadingAge)))
                    yield return $"{sentence.Place}: {word.Id}: {problem}: {sentence.Text}";
        }
    }

    /// <summary>Wrong choices have a meaning that a misspelt one lacks. Synonyms and pairs have only their recordings.</summary>
    /// <param name="suggest">Says what may have been meant, from the misspelt word and all there are.</param>
    public static IEnumerable<string> CheckSpelling(WordBank bank, VoiceArchive voice, Func<string, IEnumerable<string>, string> suggest) =>
        from word in bank.Words
        from related in word.Synonyms.Concat(word.Collocations)
        where !voice.Has(VoiceNames.Word(related))
        select $"{word.Place}: {word.Id}: \"{related}\" has no recording{suggest(related, voice.Names.Select(Path.GetFileNameWithoutExtension).OfType<string>())}";

    private static IEnumerable<string> Check(BankWord word, WordBank bank)
    {
        if (!WordForm().IsMatch(word.Id)) yield return "only letters make a word";
        if (word.Syllables.Count < 2 || word.Syllables.Any(s => s.Length == 0)) yield return "needs two or more syllables";
        if (!Kinds.Contains(word.PartOfSpeech)) yield return $"\"{word.PartOfSpeech}\" is no kind of word; there are {string.Join(", ", Kinds)}";
        // The length is tested first, so an empty definition is reported before anything asks for
        // its first letter.
        if (word.Definition.Length is < 5 or > 80 || word.Definition.EndsWith('.') || char.IsUpper(word.Definition[0]))
            yield return "the definition is 5 to 80 letters long, without capital and full stop";
        if (Mentions(word.Definition, word.Id)) yield return "the definition uses the word itself";

        // Compares two yes-or-no answers: it complains when both lists are empty and also when
        // both are filled. With one list filled, the sum in the next rule is simply the length of
        // that list.
        if (word.Synonyms.Count > 0 == word.Collocations.Count > 0) yield return "needs either synonyms or pairs";
        if (word.Synonyms.Count + word.Collocations.Count < 2) yield return "needs two related words";
        if (word.Antonyms.Count == 1) yield return "needs a second antonym, or none";
        if (word.Unrelated.Count < 2) yield return "needs two unrelated words";
        // The word itself belongs to the list, so a synonym or an antonym that repeats it is
        // caught as a double.
        string[] related = [word.Id, .. word.Synonyms, .. word.Collocations];
        foreach (var twice in Repeated([.. related, .. word.Antonyms, .. word.Unrelated])) yield return $"\"{twice}\" stands twice among its other words";
        foreach (var other in related.Concat(word.Antonyms).Concat(word.Unrelated))
            if (!PlainText().IsMatch(other)) yield return $"\"{other}\" is not a plain word";
        // The wrong words of the sentences are checked along with the others, and Distinct keeps a
        // word used in several sentences from being reported each time.
        foreach (var wrong in word.Antonyms.Concat(word.Unrelated).Concat(word.Sentences.SelectMany(s => s.WrongWords)).Distinct())
            if (bank.MeaningOf(wrong) is null) yield return $"\"{wrong}\" needs a meaning in others.yaml";
        foreach (var wrong in word.Antonyms.Concat(word.Unrelated))
            if (AreSynonyms(word, wrong, bank)) yield return $"\"{wrong}\" means the same, so it cannot be a wrong choice";

        if (word.Sentences.Count is < 2 or > 3) yield return "needs two or three sentences";
    }

    private static IEnumerable<string> Check(BankSentence sentence, BankWord word, WordBank bank)
    {
        // The rules below take the first and last letter of the text and the first of the answer.
        // With exactly one gap and a filled answer these exist; otherwise the check of this
        // sentence ends here.
        if (sentence.Text.Count(c => c == '_') != 1 || sentence.Answer.Length == 0)
        {
            yield return "one word stands between stars";
            yield break;
        }
        if (!IsFormOf(word.Id, sentence.Answer)) yield return $"\"{sentence.Answer}\" is no form of the word";
        if (sentence.Text.Length > 90) yield return "longer than 90 letters";
        if (!char.IsUpper((sentence.Text[0] == '_' ? sentence.Answer : sentence.Text)[0]) || !".!?".Contains(sentence.Text[^1])) yield return "begins with a capital, ends with a mark";
        // The text has a gap where the answer belongs, so the word found here stands somewhere
        // else in the sentence.
        if (Mentions(sentence.Text, word.Id)) yield return "gives its word away";
        if (!Topics.Contains(sentence.Topic)) yield return $"\"{sentence.Topic}\" is no topic; there are {string.Join(", ", Topics)}";
        if (sentence.WrongWords.Count != 2) yield return "needs exactly two wrong words";
        foreach (var twice in Repeated([sentence.Answer, .. sentence.WrongWords])) yield return $"\"{twice}\" is offered twice";

        // "an _" would give the answer away when a wrong word asks for "a".
        var article = Article().IsMatch(sentence.Text);
        foreach (var wrong in sentence.WrongWords)
        {
            if (!PlainText().IsMatch(wrong)) yield return $"\"{wrong}\" is not a plain word";
            if (AreSynonyms(word, wrong, bank)) yield return $"\"{wrong}\" means the same, so it cannot be wrong";
            if (article && StartsWithVowel(wrong) != StartsWithVowel(sentence.Answer)) yield return $"\"{wrong}\" does not fit the article";
        }
    }

    /// <summary>"centuries" is a form of "century", "admitted" of "admit", "forgot" of "forget".</summary>
    private static bool IsFormOf(string word, string text)
    {
        // The first arm that fits decides which endings may follow. "century" loses its y and
        // takes "ies"; "play" has a vowel before the y and falls through to the last arm, which
        // gives "plays". There "admit" also gets "ted", its last letter doubled. An empty word has
        // no endings and so no forms.
        var (stem, ends) = word switch
        {
            [.., 'e'] => (word[..^1], (string[])["e", "es", "ed", "er", "est", "ing"]),
            [.., not ('a' or 'e' or 'o' or 'u'), 'y'] => (word[..^1], ["y", "ies", "ied", "ier", "iest", "ying"]),
            [.., 's' or 'x' or 'z' or 'h' or 'o'] => (word, ["", "s", "es", "ed", "er", "est", "ing"]),
            // Only the ear knows whether the last letter doubles.
            [.., var last] => (word, ["", "s", "ed", "er", "est", "ing", $"{last}ed", $"{last}er", $"{last}est", $"{last}ing"]),
            _ => ("", []),
        };
        // Rule and list both count: "getting" passes by the rule, "got" by the list. The list
        // works on the end of a word: "forget" ends in "get", which leaves "for", and "for" with
        // "got" makes "forgot". The entry for "ee" is there since the rule strips the last e and
        // would offer only "seing" for "see".
        return ends.Any(end => text == stem + end)
            || Irregular.Any(forms => word.EndsWith(forms[0]) && forms.Any(end => text == word[..^forms[0].Length] + end));
    }

    /// <summary>
    /// Asked in both directions, because the bank may name the pair at one of the two words only. A
    /// word the bank does not hold has no synonyms of its own and answers false.
    /// </summary>
    private static bool AreSynonyms(BankWord word, string other, WordBank bank) =>
        word.Synonyms.Contains(other) || bank.Find(other)?.Synonyms.Contains(word.Id) == true;

    /// <summary>
    /// Capitals make no difference, and each repeated word comes out once, spelt as it first stood.
    /// </summary>
    private static IEnumerable<string> Repeated(IEnumerable<string> words) =>
        words.GroupBy(w => w, StringComparer.OrdinalIgnoreCase).Where(g => g.Count() > 1).Select(g => g.Key);

    /// <summary>
    /// The boundary stands only in front: "run" is found in "running" but not in "overrun".
    /// </summary>
    private static bool Mentions(string text, string word) => Regex.IsMatch(text, $@"\b{Regex.Escape(word)}", RegexOptions.IgnoreCase);

    /// <summary>
    /// The exception for "uni" holds back the vowel test alone, as "and" binds before "or":
    /// "umbrella" gives true, "unicorn" false, "honest" true.
    /// </summary>
    private static bool StartsWithVowel(string word) => "aeiou".Contains(word[0]) && !word.StartsWith("uni") || word.StartsWith("hon") || word.StartsWith("hour");

    [GeneratedRegex("^[a-z]+$")] private static partial Regex WordForm();
    /// <summary>
    /// Unlike a word of the bank, a related or wrong one may be several words with single spaces
    /// between them.
    /// </summary>
    [GeneratedRegex("^[a-z]+( [a-z]+)*$")] private static partial Regex PlainText();
    /// <summary>
    /// Finds "a" or "an" only as a word of its own directly before the gap, so "pizza _" does not
    /// count.
    /// </summary>
    [GeneratedRegex(@"\ban? _", RegexOptions.IgnoreCase)] private static partial Regex Article();
}
