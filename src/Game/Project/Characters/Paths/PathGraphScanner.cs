namespace Vorn.Project;

/// <summary>Stands beside the grid of an area.</summary>
public sealed class PathGraphScanner : Component
{
    [Authored] private NavigationGrid? _pathfinder;

    public NavigationGrid? Pathfinder => _pathfinder ??= Get<NavigationGrid>();
}

/// <summary>Looks the ground of an area over while what may move later is out of the way.</summary>
public static class PathGraphScanningHelper
{
    public static void HandleOnAreaEntered(NavigationGrid? pathfinder, Area area) => DoScan(pathfinder, area.Config.ScanOnEnter);

    public static void DoScan(NavigationGrid? pathfinder, bool doScan)
    {
        if (!doScan || pathfinder == null)
            return;
        var objects = FindAll<PathGraphScanObject>(includeInactive: true).ToArray();
        foreach (var item in objects)
            item.HandleBeforeScan();
        Navigation.ScanAll();
        foreach (var item in objects)
            item.HandleAfterScan();
    }
}
