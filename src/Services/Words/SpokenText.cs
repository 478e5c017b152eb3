namespace Vorn.Services.Words;

/// <summary>
/// A text that the game speaks, and the file its recording is kept in. Stars mark the word a sentence leaves out. What beginners
/// hear is spoken more calmly.
/// </summary>
public sealed record SpokenText(string Archive, string Name, string Text, bool Calm = false)
{
    private const int OldestBeginner = 9;

    public static IEnumerable<SpokenText> All(WordBank bank)
    {
        foreach (var word in bank.Words)
        {
            var calm = word.ReadingAge <= OldestBeginner;
            string[] texts = [word.Id, .. word.Synonyms, .. word.Collocations, .. word.Antonyms, .. word.Unrelated,
                .. word.Sentences.SelectMany(s => s.WrongWords), .. word.Sentences.Select(s => s.Answer)];
            foreach (var text in texts)
                yield return new("words", VoiceNames.Word(text), text);
            for (var i = 0; i < word.Syllables.Count; i++)
                yield return new("syllables", VoiceNames.Syllable(word, i), $"{{{string.Join('-', word.Syllables)} {i + 1}}}");
            yield return new("meanings", VoiceNames.Meaning(word.Id), word.Definition, calm);
            foreach (var sentence in word.Sentences)
                yield return new("sentences", VoiceNames.Sentence(sentence), sentence.Text.Replace("_", $"*{sentence.Answer}*"), calm);
        }
        foreach (var (word, meaning) in bank.Others)
            yield return new("meanings", VoiceNames.Meaning(word), meaning, Calm: true);
    }
}
