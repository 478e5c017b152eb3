using System.Diagnostics;
using System.Globalization;
using System.IO.Compression;
using System.Text.RegularExpressions;
using Vorn.Services.Words;

// Makes every recording of the word bank again: dotnet run --project tools/Voices, in the root of the repository.
// Needs the packages that "speak" names. The same text always gives the same bytes, so only what changed changes.

const string Bank = "content/words", Voice = Bank + "/voice", Tool = "tools/Voices";
const float Margin = 0.03f; // a little more than the word itself is left out, so that none of it is heard

var bank = WordBank.Load(Bank);
var sounds = File.ReadLines(Tool + "/sounds.tsv").Where(l => l.Length > 0 && l[0] != '#').Select(l => l.Split('\t')).ToDictionary(l => l[0], l => l[1]);

var spoken = SpokenText.All(bank).DistinctBy(t => t.Name).ToList();

var work = Directory.CreateTempSubdirectory("voices").FullName;
var speak = Process.Start(new ProcessStartInfo(Tool + "/speak", [work]) { RedirectStandardInput = true })!;
foreach (var text in spoken) speak.StandardInput.WriteLine($"{text.Name}\t{(text.Calm ? "~" : "")}{Pronounced(text)}");
speak.StandardInput.Close();
speak.WaitForExit();
if (speak.ExitCode != 0) return speak.ExitCode;

Directory.CreateDirectory(Voice);
foreach (var archive in spoken.GroupBy(t => t.Archive)) Pack(Path.Combine(Voice, archive.Key + ".zip"), archive.Select(t => t.Name));
File.WriteAllLines(Voice + "/timings.tsv", File.ReadLines(work + "/marks.tsv").Select(l => l.Split('\t')).OrderBy(l => l[0], StringComparer.Ordinal)
    .Select(l => string.Create(CultureInfo.InvariantCulture, $"{l[0]}\t{Math.Max(0, Seconds(l[1]) - Margin):0.000}\t{Math.Min(Seconds(l[3]), Seconds(l[2]) + Margin):0.000}")));
Directory.Delete(work, true);
return 0;

string Pronounced(SpokenText text) =>
    sounds.GetValueOrDefault(text.Name)
    ?? (text.Text.StartsWith('{') ? text.Text : Regex.Replace(text.Text, "[a-z]+", word => sounds.GetValueOrDefault(word.Value, word.Value)));

static float Seconds(string text) => float.Parse(text, CultureInfo.InvariantCulture);

// All recordings begin with the same tables, longer than a short word: they stand once, in the entry "head".
// A recording that did not change keeps its date: the game downloads again what is newer than its copy.
void Pack(string file, IEnumerable<string> names)
{
    var before = new Dictionary<string, Recording>();
    if (File.Exists(file))
    {
        using var old = new VoiceArchive();
        old.Add(file);
        before = old.Names.ToDictionary(n => n, n => old.Read(n)!);
        File.Delete(file);
    }
    var recordings = names.Order(StringComparer.Ordinal).Select(name => (name, data: File.ReadAllBytes(Path.Combine(work, name)))).ToList();
    var head = recordings[0].data;
    foreach (var (_, data) in recordings) head = head[..head.AsSpan().CommonPrefixLength(data)];

    var today = new DateTimeOffset(DateTime.UtcNow.Date, TimeSpan.Zero);
    using var zip = ZipFile.Open(file, ZipArchiveMode.Create);
    Write("head", head, today);
    foreach (var (name, data) in recordings)
        Write(name, data[head.Length..], before.TryGetValue(name, out var old) && old.Data.AsSpan().SequenceEqual(data) ? old.LastModified : today);

    void Write(string name, byte[] data, DateTimeOffset date)
    {
        var entry = zip.CreateEntry(name, CompressionLevel.NoCompression);
        entry.LastWriteTime = date;
        using var stream = entry.Open();
        stream.Write(data);
    }
}
