/*
 * Turns categories into options of the developer console and keeps on the device which categories
 * are shown and which options are pinned. AddCategory wraps a category in a container and adds a
 * switch that hands this container to the console or takes it back. Options are made when a
 * container is first asked for them. Cleanup must be called when the collection is done with, so
 * that the console lets go of its containers and switches.
 */
namespace Vorn.Project;

/// <summary>Its public properties and methods are the options of one category of the developer console.</summary>
public interface IDebugCategory
{
    string CategoryName { get; }

    /// <summary>One for each thing that content has, under the members.</summary>
    IEnumerable<(string Name, Action Run)> Buttons => [];
}

public sealed class CategoryOptionsContainer(string category, IDebugCategory target) : IOptionContainer
{
    /// <summary>
    /// Filled on the first request and then kept, so the console gets the same option objects each
    /// time a category is shown or hidden.
    /// </summary>
    private List<ConsoleOption>? _options;

    public string Category => category;
    public bool IsDynamic => false;

    // The set never changes.
    event Action<ConsoleOption> IOptionContainer.Added { add { } remove { } }
    event Action<ConsoleOption> IOptionContainer.Removed { add { } remove { } }

    public IEnumerable<ConsoleOption> GetOptions() =>
        _options ??=
        [
            .. ObjectOptions.Scan(target, category).Where(static option => option.Name != nameof(IDebugCategory.CategoryName)),
            .. target.Buttons.Select(button => new ConsoleOption { Name = button.Name, Category = category, Sort = int.MaxValue, Run = button.Run }),
        ];
}

/// <summary>The categories of the game scene. Each shows its options only after its "SHOW" was switched on, which the device remembers.</summary>
public sealed class DebugCategoryCollection
{
    private const string kContainersKey = "DebugOptionContainers";

    private readonly DeveloperConsole? _debug;
    private readonly Dictionary<string, CategoryOptionsContainer> _containers = [];
    private readonly List<ConsoleOption> _switches = [];
    private readonly Dictionary<string, bool> _containerStates;

    public DebugCategoryCollection(DeveloperConsole? debug)
    {
        _debug = debug;
        _containerStates = StoredJson.Read<Dictionary<string, bool>>(kContainersKey) ?? [];
        // Lets the console reach the options of categories that are switched off as well.
        if (debug != null)
            debug.OutOfSight = GetAllOptions;
    }

    public IEnumerable<ConsoleOption> GetAllOptions() => _containers.Values.SelectMany(static container => container.GetOptions());

    public void AddCategory(IDebugCategory category)
    {
        var name = category.CategoryName;
        var container = new CategoryOptionsContainer(name, category);
        // Throws if two categories share a name. The container is kept even without a console, so
        // GetAllOptions still covers it.
        _containers.Add(name, container);
        if (_debug == null)
            return;
        var show = _debug.AddBool("SHOW", () => _containerStates.GetValueOrDefault(name), SetShown, name, sort: -100);
        _switches.Add(show);
        // Runs the stored state through SetShown once, so a category that was left open is shown
        // again. A name not stored yet counts as false and stays hidden.
        show.Write(show.Get!());

        void SetShown(bool shown)
        {
            _containerStates[name] = shown;
            if (shown)
                _debug.AddContainer(container);
            else
                _debug.RemoveContainer(container);
            // Writes the whole map, so the states of categories that aren't registered now are
            // kept too.
            Preferences.Set(kContainersKey, Json.Write(_containerStates));
        }
    }

    public void Cleanup()
    {
        if (_debug != null)
            _debug.OutOfSight = null;
        // Goes through all containers, shown or not. The stored states aren't touched, so the next
        // collection begins with the same ones.
        foreach (var container in _containers.Values)
            _debug?.RemoveContainer(container);
        // Switches exist only where there is a console, so it can't be null here.
        foreach (var show in _switches)
            _debug!.Remove(show);
    }
}

/// <summary>Remembers on the device which options are pinned.</summary>
public sealed class PinnedDebugOptions
{
    private const string kPinnedOptionsPrefsKey = "PinnedDebugOptions";

    // What an earlier game scene has pinned, the console doesn't tell again.
    private readonly HashSet<string> _pinnedItems = [.. ReadStored()];

    /// <summary>
    /// Pins are kept by name alone, without the category, and saved at each change. As they form a
    /// set, pinning twice stores the name once.
    /// </summary>
    public void HandlePinStateChanged(ConsoleOption option, bool pinned)
    {
        if (pinned)
            _pinnedItems.Add(option.Name);
        else
            _pinnedItems.Remove(option.Name);
        SavePinnedLayout();
    }

    public void SavePinnedLayout() => Preferences.Set(kPinnedOptionsPrefsKey, Json.Write(_pinnedItems));

    public static void LoadPinnedLayout(DeveloperConsole console)
    {
        // Goes through a list freshly read from the device, so pins that are saved again along the
        // way don't disturb the loop.
        foreach (var name in ReadStored())
            console.PinByName(name);
    }

    private static List<string> ReadStored() => StoredJson.Read<List<string>>(kPinnedOptionsPrefsKey) ?? [];
}
