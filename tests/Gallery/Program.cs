using System.Reflection;
using Vorn.Gallery;

// dotnet run --project tests/Gallery [-- page] [--picture file [--after seconds]]
var pages = Assembly.GetExecutingAssembly().GetTypes().Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(Page)))
    .Select(type => (Page)Activator.CreateInstance(type)!).OrderBy(page => page.Title, StringComparer.Ordinal).ToList();
string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;

var wanted = args.FirstOrDefault(argument => !argument.StartsWith('-') && argument != Option("--picture") && argument != Option("--after"));
var first = wanted == null ? 0 : pages.FindIndex(page => page.Title.Equals(wanted, StringComparison.OrdinalIgnoreCase));
if (first < 0)
{
    Console.Error.WriteLine($"There is no page {wanted}. Pages: {string.Join(", ", pages.Select(page => page.Title))}");
    return 1;
}

using var loop = new GameLoop();
using var window = Window.Open("Gallery");
if (window == null)
    return 1;
Content.Open([GalleryFolders.Game, GalleryFolders.Own], typeof(Page).Assembly);
_ = new Turner(pages, first, Option("--picture"), double.Parse(Option("--after") ?? "2", System.Globalization.CultureInfo.InvariantCulture));
window.Run();
return 0;
