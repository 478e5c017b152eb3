using System.Collections.Concurrent;
using System.Diagnostics;
using Vorn.Sounds;

// Makes every sound and all music of the game, in half a minute:
//   dotnet run -c Release --project tools/Sounds [-- folder [beginning of a name]]
// Without a folder the files land in content/sounds. Needs oggenc (apt-get install vorbis-tools).
var folder = args.Length > 0 ? args[0] : "content/sounds";
var wanted = args.Length > 1 ? args[1] : "";
var clock = Stopwatch.StartNew();

var work = Catalogue.All
    .SelectMany(recipe => recipe.Files())
    .Where(file => file.Name.StartsWith(wanted, StringComparison.Ordinal))
    .ToList();

// Music takes longest, so it is begun first.
var queue = Partitioner.Create(work.OrderBy(file => file.Recipe.Role.Group != "Music"), EnumerablePartitionerOptions.NoBuffering);
var entries = new ConcurrentDictionary<string, string>();
Parallel.ForEach(queue, file =>
{
    var channels = file.Recipe.Make(file.Take);
    Writer.Level(channels, file.Recipe);
    Writer.Save(Path.Combine(folder, file.Name + ".ogg"), channels);
    entries[file.Name] = Writer.Describe(channels, file.Recipe);
});

// What was measured of each file, to see at a glance what a change of a recipe did.
if (wanted == "")
    File.WriteAllLines(
        Path.Combine(folder, "measured.txt"),
        work.GroupBy(file => file.Recipe).SelectMany(family =>
            family.Select(file => $"{file.Name}: {entries[file.Name]}").Prepend($"# {family.Key.Purpose}")));
Console.WriteLine($"{work.Count} sounds made in {clock.Elapsed.TotalSeconds:0} s.");
