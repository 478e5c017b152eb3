using YamlDotNet.Serialization;
using YamlDotNet.Serialization.NamingConventions;

namespace Vorn.Services.Words;

/// <summary>All words the game teaches and what their wrong choices mean (format: content/words/README.md).</summary>
public sealed class WordBank
{
    private readonly Dictionary<string, BankWord> _byId = new(StringComparer.OrdinalIgnoreCase);

    private WordBank(IReadOnlyList<BankWord> words, IReadOnlyDictionary<string, string> others)
    {
        Words = words;
        Others = others;
        foreach (var word in words)
            _byId.TryAdd(word.Id, word);
    }

    /// <summary>Every word, easiest reading age first, in the order of the files.</summary>
    public IReadOnlyList<BankWord> Words { get; }

    /// <summary>Words that are only offered as wrong choices, with their meanings.</summary>
    public IReadOnlyDictionary<string, string> Others { get; }

    public BankWord? Find(string id) => _byId.GetValueOrDefault(id);

    /// <summary>What a word means that is offered as a choice; "melted" and "sings" take it from "melt" and "sing".</summary>
    public Meaning? MeaningOf(string text)
    {
        foreach (var plain in PlainForms(text))
        {
            if (Find(plain) is { } word)
                return new(word.Id, word.Definition);
            if (Others.TryGetValue(plain, out var meaning))
                return new(plain, meaning);
        }
        return null;
    }

    private static IEnumerable<string> PlainForms(string text)
    {
        yield return text;
        if (text.EndsWith('s') || text.EndsWith("ed"))
            yield return text[..^1];
        if (text.EndsWith("ed"))
            yield return text[..^2];
        if (text.EndsWith("ed") && text.Length > 4 && text[^3] == text[^4])
            yield return text[..^3];
    }

    public static WordBank Load(string folder)
    {
        var reader = new DeserializerBuilder().WithNamingConvention(CamelCaseNamingConvention.Instance).Build();
        var pages = new List<Page>();
        foreach (var file in Directory.EnumerateFiles(folder, "age-*.yaml"))
        {
            try
            {
                pages.Add(reader.Deserialize<Page>(File.ReadAllText(file)));
            }
            catch (YamlDotNet.Core.YamlException failure)
            {
                throw new InvalidDataException($"words/{Path.GetFileName(file)}:{failure.Start.Line}: {failure.InnerException?.Message ?? failure.Message}", failure);
            }
        }
        var others = reader.Deserialize<Dictionary<string, string>>(File.ReadAllText(Path.Combine(folder, "others.yaml")));
        return new(pages.OrderBy(p => p.Age).SelectMany(p => p.Words.Select(w => w.Build(p))).ToList(), others);
    }

    private sealed class Page
    {
        public int Age { get; set; }
        public int Lexile { get; set; }
        public List<Entry> Words { get; set; } = [];
    }

    private sealed class Entry
    {
        public string Word { get; set; } = "";
        public string Kind { get; set; } = "";
        public string Means { get; set; } = "";
        public List<string> Synonyms { get; set; } = [];
        public List<string> Pairs { get; set; } = [];
        public List<string> Antonyms { get; set; } = [];
        public List<string> Unrelated { get; set; } = [];
        public List<Example> Sentences { get; set; } = [];

        public BankWord Build(Page page)
        {
            var syllables = Word.Split('-');
            var id = string.Concat(syllables).ToLowerInvariant();
            return new(id, page.Age, page.Lexile, Kind, syllables, Means, Synonyms, Pairs, Antonyms, Unrelated,
                Sentences.Select((s, i) => s.Build($"{id}-{i + 1}")).ToList());
        }
    }

    private sealed class Example
    {
        public string Text { get; set; } = "";
        public string Topic { get; set; } = "";
        public List<string> Wrong { get; set; } = [];

        public BankSentence Build(string id)
        {
            var parts = Text.Split('*');
            return parts.Length == 3
                ? new(id, Topic, parts[0] + "_" + parts[2], parts[1], Wrong)
                : new(id, Topic, Text, "", Wrong);
        }
    }
}
