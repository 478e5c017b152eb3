using System.Globalization;
using System.IO.Compression;

namespace Vorn.Services.Words;

/// <summary>One spoken text as an Ogg Vorbis file.</summary>
public sealed record Recording(byte[] Data, DateTimeOffset LastModified);

/// <summary>When the word of a sentence is spoken, in seconds.</summary>
public readonly record struct WordTiming(float Start, float End);

/// <summary>
/// The recordings of the word bank: zip files whose entries are named by <see cref="VoiceNames"/>, and the times at
/// which the sentences speak their word. The first bytes, equal in all recordings of a file, stand in its entry "head".
/// </summary>
public sealed class VoiceArchive : IDisposable
{
    private const string Head = "head";

    private readonly Dictionary<ZipArchive, byte[]> _heads = [];
    private readonly Dictionary<string, ZipArchiveEntry> _entries = [];
    private readonly Dictionary<string, WordTiming> _timings = [];

    public static VoiceArchive Open(string folder)
    {
        var voice = new VoiceArchive();
        if (!Directory.Exists(folder))
            return voice;
        foreach (var file in Directory.EnumerateFiles(folder, "*.zip"))
            voice.Add(file);
        var times = Path.Combine(folder, "timings.tsv");
        if (File.Exists(times))
            foreach (var line in File.ReadLines(times))
            {
                var parts = line.Split('\t');
                voice._timings[parts[0]] = new(Seconds(parts[1]), Seconds(parts[2]));
            }
        return voice;

        static float Seconds(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    }

    public void Add(string file)
    {
        var archive = ZipFile.OpenRead(file);
        _heads[archive] = Bytes(archive.GetEntry(Head)!, []);
        foreach (var entry in archive.Entries.Where(e => e.Name != Head))
            _entries[entry.Name] = entry;
    }

    public IEnumerable<string> Names => _entries.Keys;

    public bool Has(string name) => _entries.ContainsKey(name);

    public DateTimeOffset? LastModified(string name) => _entries.GetValueOrDefault(name)?.LastWriteTime;

    /// <summary>Zero to zero when the sentence has no recording.</summary>
    public WordTiming TimingOf(BankSentence sentence) => _timings.GetValueOrDefault(VoiceNames.Sentence(sentence));

    /// <summary>Safe to call from several requests at once.</summary>
    public Recording? Read(string name)
    {
        if (!_entries.TryGetValue(name, out var entry))
            return null;
        lock (entry.Archive)
            return new(Bytes(entry, _heads[entry.Archive]), entry.LastWriteTime);
    }

    private static byte[] Bytes(ZipArchiveEntry entry, byte[] head)
    {
        var data = new byte[head.Length + entry.Length];
        head.CopyTo(data, 0);
        using var stream = entry.Open();
        stream.ReadExactly(data.AsSpan(head.Length));
        return data;
    }

    public void Dispose()
    {
        foreach (var archive in _heads.Keys)
            archive.Dispose();
    }
}
