/*
 * Works out how many word stars an area needs. AreaOrderSystemConfig offers several orders;
 * AreaOrderSystem fixes a name and a possible playtest override in its constructor and looks the
 * order up again whenever CurrentOrder is read without an override. An area that the chosen order
 * does not list needs 0 stars, so it counts as open, and a warning is logged.
 */
namespace Vorn.Project;

/// <summary>In which order the districts open, by collected word stars.</summary>
public sealed class AreaOrderConfig : Asset
{
    [Authored] public string PrettyName = "";

    /// <summary>In ascending order.</summary>
    [Authored] public List<AreaUnlockRequirement> AreaRequirements = [];

    /// <summary>The first one still out of reach, or none.</summary>
    public AreaUnlockRequirement? GetNextAreaUnlockRequirement(int currentWordStarCount) =>
        AreaRequirements.Find(requirement => requirement.WordStarRequirement > currentWordStarCount);

    /// <summary>
    /// Puts a new list in place of the old one; entries with equal stars keep their order.
    /// GetNextAreaUnlockRequirement takes the first larger number and so relies on this: for 5, 10,
    /// 20 and a count of 10 it gives 20.
    /// </summary>
    public void SortAreaOrderByStarCount() => AreaRequirements = [.. AreaRequirements.OrderBy(requirement => requirement.WordStarRequirement)];

    [AuthoredRecord]
    public sealed class AreaUnlockRequirement
    {
        public AreaConfig? Area;
        public int WordStarRequirement;
    }
}

public sealed class AreaOrderSystemConfig : Asset
{
    /// <summary>Needs no stars, whatever the order says.</summary>
    [Authored] public AreaOrderConfig.AreaUnlockRequirement FTUEArea = new();

    /// <summary>The first one is the default.</summary>
    [Authored] public List<AreaOrderConfig> AreaOrders = [];

    public string[] AreaOrderNames => [.. AreaOrders.Select(order => order.Name)];

    public AreaOrderConfig GetCurrentOrder(string targetName)
    {
        if (AreaOrders.Find(order => order.Name == targetName) is { } found)
            return found;
        Log.Warning($"Warning! {targetName} was not found in the AreaOrderSystemConfig! Returning to Default Area Order");
        // Needs at least one authored order; an empty list throws here.
        return AreaOrders[0];
    }
}

public sealed class AreaOrderSystem
{
    private readonly AreaOrderSystemConfig _areaOrderSystemConfig;
    private readonly string _currentOrderName;
    private readonly AreaOrderConfig? _overrideAreaOrder;

    /// <param name="remoteOrderName">What the remote settings say under "areaOrder".</param>
    public AreaOrderSystem(AreaOrderSystemConfig areaOrderSystemConfig, PlayTestConfig playTestConfig, string? remoteOrderName = null)
    {
        _areaOrderSystemConfig = areaOrderSystemConfig;
        _currentOrderName = remoteOrderName ?? ABTestingKeysAndDefaultValues.kRemoteConfig_AreaOrder_Default;
        // A playtest without an override order still goes by the name above.
        _overrideAreaOrder = playTestConfig.Enabled ? playTestConfig.OverrideAreaOrder : null;
        Log.Info($"Setting Area Order: {CurrentOrder.Name} -- {(playTestConfig.Enabled ? "PlayTest" : "Default")}");
    }

    public AreaOrderConfig CurrentOrder => _overrideAreaOrder ?? _areaOrderSystemConfig.GetCurrentOrder(_currentOrderName);

    public int GetWordStarRequirement(AreaConfig? targetArea)
    {
        // Comes before the search, so this area stays at 0 even if the order lists it with a
        // number.
        if (targetArea == _areaOrderSystemConfig.FTUEArea.Area)
            return 0;
        if (CurrentOrder.AreaRequirements.Find(requirement => requirement.Area == targetArea) is { } found)
            return found.WordStarRequirement;
        Log.Warning($"didnt find any requirements for areaconfig {targetArea?.Name}");
        return 0;
    }

    /// <summary>
    /// Meeting the number exactly is enough: 10 stars open an area that asks for 10.
    /// </summary>
    public bool HasMetWordStarRequirement(AreaConfig targetArea, int collectedStarCount) => collectedStarCount >= GetWordStarRequirement(targetArea);
}
