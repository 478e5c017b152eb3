using System.Text.RegularExpressions;

namespace Vorn.Services.Words;

/// <summary>Rules that keep a bright child from finding the answer without knowing the word, and a slow reader from stumbling.</summary>
internal static partial class ReaderRules
{
    /// <summary>A child that meets the same wrong answer again and again learns to skip it.</summary>
    private const int MostTimesWrong = 3;

    /// <summary>A comma may follow such an opening; elsewhere a whole sentence behind a comma is one too many.</summary>
    private const string Openings =
        "full|if|when|whenever|after|before|because|as|while|once|until|unless|although|though|since|in|on|at|for|from|with|without|by|under|over|near|behind|during|instead|even|just|every|all|one|this|that|last|next|now|then|today|yesterday|tomorrow|suddenly|sometimes|first|luckily|sadly|to";

    public static IEnumerable<string> CheckPage(IEnumerable<BankWord> page) => page
        .SelectMany(word => word.Sentences.SelectMany(sentence => sentence.WrongWords).Select(wrong => (word, plain: Plain(wrong))))
        .GroupBy(offer => offer.plain).Where(offers => offers.Count() > MostTimesWrong)
        .Select(offers => $"{offers.Last().word.Place}: {offers.Last().word.Id}: \"{offers.Key}\" is a wrong answer {offers.Count()} times at this reading age, of {string.Join(", ", offers.Select(offer => offer.word.Id))}");

    public static IEnumerable<string> Check(BankWord word, WordBank bank)
    {
        var wrongAnswers = word.Sentences.SelectMany(sentence => sentence.WrongWords).Distinct().ToList();
        foreach (var offered in wrongAnswers.Concat(word.Synonyms).Concat(word.Collocations).Concat(word.Antonyms).Concat(word.Unrelated).Distinct())
            if (offered.Contains(' ')) yield return $"\"{offered}\" gives itself away: every choice is a single word";
        foreach (var wrong in wrongAnswers)
        {
            if (bank.Find(wrong) is { } other ? other.PartOfSpeech != word.PartOfSpeech : IsVerb(wrong, bank) is { } verb && verb != (word.PartOfSpeech == "Verb"))
                yield return $"\"{wrong}\" is another kind of word, which gives it away";
            if (bank.Find(wrong)?.Synonyms.Intersect(word.Synonyms).FirstOrDefault() is { } shared)
                yield return $"\"{wrong}\" means \"{shared}\" too, so it is not wrong";
        }
        if (word.Collocations.Count > 0 && word.Antonyms.Count > 0) yield return "an opposite often goes with the word as well: a word with pairs has no antonyms";
        foreach (Match match in Letters().Matches(word.Definition))
            if (bank.Find(match.Value) is { } taught && taught.ReadingAge > word.ReadingAge) yield return $"the definition uses \"{taught.Id}\", which is taught later";
    }

    public static IEnumerable<string> Check(BankSentence sentence, int readingAge)
    {
        var text = sentence.Text.Replace("_", sentence.Answer);
        if (sentence.Text.StartsWith('_')) yield return "the capital letter would give the answer away";
        if (Twice().Match(text) is { Success: true } twice) yield return $"\"{twice.Value}\" stands twice in a row";
        var most = readingAge switch { <= 7 => 12, 8 => 14, <= 11 => 16, _ => 17 };
        if (Letters().Count(text) is var count && count > most) yield return $"{count} words are too many at {readingAge}: {most}";
        if (TwoSentences().IsMatch(text) && !Opening().IsMatch(text)) yield return "two sentences need more than a comma";
    }

    /// <summary>The meaning of a verb begins with "to"; a word that serves as both joins its two meanings with ", or", and "buried" may be either.</summary>
    private static bool? IsVerb(string text, WordBank bank) =>
        bank.Others.TryGetValue(text, out var meaning) && !meaning.Contains(", or ") && !text.EndsWith("ed") ? meaning.StartsWith("to ") : null;

    /// <summary>"hurries", "hurried" and "hurry" are one answer.</summary>
    private static string Plain(string text) => Ending().Replace(text.Replace("ies", "y").Replace("ied", "y"), "");

    [GeneratedRegex("[a-z]+(['-][a-z]+)*", RegexOptions.IgnoreCase)] private static partial Regex Letters();
    [GeneratedRegex(@"\b(\w+) \1\b", RegexOptions.IgnoreCase)] private static partial Regex Twice();
    [GeneratedRegex("(?<=[a-z]{3})(s|ed|d|ing)$")] private static partial Regex Ending();
    [GeneratedRegex(", (it|he|she|they|we|you|I|there|nobody) [a-z']+ ")] private static partial Regex TwoSentences();
    [GeneratedRegex($@"^({Openings}|\w+ing)\b", RegexOptions.IgnoreCase)] private static partial Regex Opening();
}
