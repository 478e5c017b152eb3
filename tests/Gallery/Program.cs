using System.Globalization;
using System.Reflection;
using Vorn;
using Vorn.Gallery;

// dotnet run --project tests/Gallery [-- page] [--size 1024x768] [--touch] [--picture file [--after seconds]]
// dotnet run --project tests/Gallery -- --all folder        a picture of every page
// dotnet run --project tests/Gallery -- [Menu] --screens folder        the game's screens, or those whose names begin so, in all sizes and for fingers
// dotnet run --project tests/Gallery -- page --film folder --at 1,2.5 [--live] [--keys "W:1:2.5 E:3"]        pictures at these seconds; live also for what rests unseen
var pages = Assembly.GetExecutingAssembly().GetTypes().Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(Page)) && type.GetConstructor([]) != null)
    .SelectMany(type => ((Page)Activator.CreateInstance(type)!).Pages).OrderBy(page => page.Title, StringComparer.Ordinal).ToList();
string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;

var wanted = args.Length > 0 && !args[0].StartsWith('-') ? args[0] : null;
if (Option("--screens") is { } screens)
    return ScreenSizes.Photograph(screens, wanted ?? "");
if (args.Contains("--only-screens"))
{
    pages.RemoveAll(page => page.Hint != null || !page.Title.StartsWith(wanted ?? "", StringComparison.OrdinalIgnoreCase));
    wanted = null;
}
var first = wanted == null ? 0 : pages.FindIndex(page => page.Title.Equals(wanted, StringComparison.OrdinalIgnoreCase));
if (first < 0)
{
    Console.Error.WriteLine($"There is no page {wanted}. Pages: {string.Join(", ", pages.Select(page => page.Title))}");
    return 1;
}

using var loop = new GameLoop();
var size = Option("--size")?.Split('x').Select(int.Parse).ToArray() ?? [1280, 720];
Input.MouseIsFinger = args.Contains("--touch");
using var window = Window.Open("Gallery", size[0], size[1]);
if (window == null)
    return 1;
using var content = GameHost.OpenContent([GalleryFolders.Game, GalleryFolders.Own]);
var turner = new Turner(pages, first);
if (Option("--film") is { } strip)
{
    turner.Film(Directory.CreateDirectory(strip).FullName, [.. Option("--at")!.Split(',').Select(time => double.Parse(time, CultureInfo.InvariantCulture))], args.Contains("--live"), Option("--keys") ?? "");
    return turner.Failures;
}
if (Option("--all") is { } folder)
    turner.PhotographAll(Directory.CreateDirectory(folder).FullName);
else if (Option("--picture") is { } picture)
    turner.Photograph(picture, Option("--after") is { } after ? double.Parse(after, CultureInfo.InvariantCulture) : null);
window.Run();
return turner.Failures;
