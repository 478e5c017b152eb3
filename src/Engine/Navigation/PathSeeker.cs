namespace Vorn.Engine;

/// <summary>Which ground somebody uses. Without one, all of it.</summary>
public sealed class PathSeeker : Component
{
    /// <summary>One bit for each tag of an obstacle that it walks through.</summary>
    [Authored] public int TraversableTags { get; set; } = -1;

    /// <summary>One bit for each <see cref="NavigationGrid.Number"/>.</summary>
    [Authored] public int GraphMask { get; set; } = -1;

    internal bool Uses(NavigationGrid grid) => (GraphMask >> grid.Number & 1) != 0;
}
