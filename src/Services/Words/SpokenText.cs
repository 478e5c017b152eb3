namespace Vorn.Services.Words;

/// <summary>A text that the game speaks, and the file its recording is kept in. Stars mark the word a sentence leaves out.</summary>
public sealed record SpokenText(string Archive, string Name, string Text)
{
    public static IEnumerable<SpokenText> All(WordBank bank)
    {
        foreach (var word in bank.Words)
        {
            string[] texts = [word.Id, .. word.Synonyms, .. word.Collocations, .. word.Antonyms, .. word.Unrelated,
                .. word.Sentences.SelectMany(s => s.WrongWords), .. word.Sentences.Select(s => s.Answer)];
            foreach (var text in texts)
                yield return new("words", VoiceNames.Word(text), text);
            for (var i = 0; i < word.Syllables.Count; i++)
                yield return new("syllables", VoiceNames.Syllable(word, i), $"{{{string.Join('-', word.Syllables)} {i + 1}}}");
            yield return new("meanings", VoiceNames.Meaning(word.Id), word.Definition);
            foreach (var sentence in word.Sentences)
                yield return new("sentences", VoiceNames.Sentence(sentence), sentence.Text.Replace("_", $"*{sentence.Answer}*"));
        }
        foreach (var (word, meaning) in bank.Others)
            yield return new("meanings", VoiceNames.Meaning(word), meaning);
    }
}
