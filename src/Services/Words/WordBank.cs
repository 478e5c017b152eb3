/*
 * Reads the word files into memory and answers what a word means. Load reads each age-*.yaml as a
 * Page and others.yaml as a dictionary; Build on Entry and Example then turns these YAML shapes
 * into BankWord and BankSentence, and the private constructor indexes the words by id. Malformed
 * YAML or a bad entry in others.yaml stops the loading with an InvalidDataException that names
 * file and line.
 */
using YamlDotNet.Core;
using YamlDotNet.Core.Events;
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
        // Load passes the words by rising age, so when an id occurs twice, Find gives the one that
        // comes first, while Words keeps both.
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
        // Each form is looked up in the bank before Others. Find ignores case, Others does not.
        foreach (var plain in PlainForms(text))
        {
            if (Find(plain) is { } word)
                return new(word.Id, word.Definition);
            if (Others.TryGetValue(plain, out var meaning))
                return new(plain, meaning);
        }
        return null;
    }

    /// <summary>
    /// Forms go from the least cut to the most, so "baked" finds "bake" before "bak" is tried.
    /// "stopped" gives "stopped", "stoppe", "stopp" and, for its double letter, "stop". The length
    /// check keeps text[^4] in range for short texts such as "red".
    /// </summary>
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
        var reader = new DeserializerBuilder().WithNamingConvention(CamelCaseNamingConvention.Instance).WithDuplicateKeyChecking().WithEnforceNullability().Build();
        var pages = Directory.EnumerateFiles(folder, "age-*.yaml").Select(file => (Page: Read<Page>(reader, file), File: Shown(file))).ToList();
        var others = new Dictionary<string, string>();
        // WrittenText compares by reference, so the reader's own duplicate check doesn't notice a
        // word that stands there twice. TryAdd does, and the line is still known here. A null from
        // the conditional means that the word was added.
        foreach (var (word, meaning) in Read<Dictionary<WrittenText, string>>(reader, Path.Combine(folder, "others.yaml")))
            if ((string.IsNullOrEmpty(meaning) ? "needs a meaning" : others.TryAdd(word.Text, meaning) ? null : "stands there twice") is { } fault)
                throw new InvalidDataException($"words/others.yaml:{word.Line}: {word.Text} {fault}.");
        return new(pages.OrderBy(p => p.Page.Age).SelectMany(p => p.Page.Words.Select(w => w.Build(p.Page, p.File))).ToList(), others);
    }

    private static T Read<T>(IDeserializer reader, string file)
    {
        try
        {
            return reader.Deserialize<T>(File.ReadAllText(file));
        }
        catch (YamlException failure)
        {
            // An inner exception, when there is one, is closer to the cause, so its message goes
            // first.
            throw new InvalidDataException($"{Shown(file)}:{failure.Start.Line}: {failure.InnerException?.Message ?? failure.Message} (content/words/README.md shows how words are written)", failure);
        }
    }

    private static string Shown(string file) => "words/" + Path.GetFileName(file);

    /// <summary>A text that remembers its line.</summary>
    private sealed class WrittenText : IYamlConvertible
    {
        public string Text { get; private set; } = "";
        public long Line { get; private set; }

        /// <summary>
        /// Anything but a scalar makes Consume throw a YamlException, which the outer Read reports
        /// with its line.
        /// </summary>
        public void Read(IParser parser, Type expectedType, ObjectDeserializer nestedObjectDeserializer)
        {
            var scalar = parser.Consume<Scalar>();
            (Text, Line) = (scalar.Value, scalar.Start.Line);
        }

        public void Write(IEmitter emitter, ObjectSerializer nestedObjectSerializer) => emitter.Emit(new Scalar(Text));
    }

    private sealed class Page
    {
        public int Age { get; set; }
        public int Lexile { get; set; }
        public List<Entry> Words { get; set; } = [];
    }

    private sealed class Entry
    {
        public WrittenText Word { get; set; } = new();
        public string Kind { get; set; } = "";
        public string Means { get; set; } = "";
        public List<string> Synonyms { get; set; } = [];
        public List<string> Pairs { get; set; } = [];
        public List<string> Antonyms { get; set; } = [];
        public List<string> Unrelated { get; set; } = [];
        public List<Example> Sentences { get; set; } = [];

        public BankWord Build(Page page, string file)
        {
            // Hyphens only mark syllables: "Hur-ry" gives the syllables "Hur" and "ry" and the id
            // "hurry".
            var syllables = Word.Text.Split('-');
            var id = string.Concat(syllables).ToLowerInvariant();
            // Sentence ids count from 1 by position, as in "hurry-1". VoiceNames derives the
            // recording's name from them, so reordering sentences would pair them with the wrong
            // recordings.
            return new(id, page.Age, page.Lexile, Kind, syllables, Means, Synonyms, Pairs, Antonyms, Unrelated,
                Sentences.Select((s, i) => s.Build($"{id}-{i + 1}", file)).ToList())
            { Place = $"{file}:{Word.Line}" };
        }
    }

    private sealed class Example
    {
        public WrittenText Text { get; set; } = new();
        public string Topic { get; set; } = "";
        public List<string> Wrong { get; set; } = [];

        public BankSentence Build(string id, string file)
        {
            // Two stars give three parts: "She *wandered* off." becomes the text "She _ off." with
            // the answer "wandered". With any other number of stars the text stays as it is and
            // the answer is empty.
            var parts = Text.Text.Split('*');
            var (text, answer) = parts.Length == 3 ? (parts[0] + "_" + parts[2], parts[1]) : (Text.Text, "");
            return new(id, Topic, text, answer, Wrong) { Place = $"{file}:{Text.Line}" };
        }
    }
}
