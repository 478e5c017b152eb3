namespace Vorn.Project;

/// <summary>Answers what is solid at a place of the plan, and how high the ground lies.</summary>
internal sealed class TownGround
{
    private const float Cell = 8;
    private readonly Dictionary<(int, int), List<TownSolid>> _cells = [];
    private readonly List<(float Low, float High)> _spans = [];

    public TownGround(TownPlan plan)
    {
        foreach (var solid in plan.Solids)
            for (var x = Number(solid.Min.X); x <= Number(solid.Max.X); x++)
                for (var z = Number(solid.Min.Z); z <= Number(solid.Max.Z); z++)
                {
                    if (!_cells.TryGetValue((x, z), out var solids))
                        _cells[(x, z)] = solids = [];
                    solids.Add(solid);
                }
    }

    public bool IsSolid(Vector3 at)
    {
        foreach (var (low, high) in SpansAt(at.X, at.Z))
            if (at.Y > low && at.Y < high)
                return true;
        return false;
    }

    /// <summary>The highest top that is not above a height, or nothing.</summary>
    /// <param name="thickest">Planks up to this are looked through.</param>
    public float? HeightBelow(float x, float z, float height, float thickest = 0)
    {
        float? best = null;
        foreach (var (low, high) in SpansAt(x, z))
            if (high <= height && !(high <= best) && high - low > thickest)
                best = high;
        return best;
    }

    /// <summary>The top of the drawn step here; stairs are solid as ramps, which lie a little lower.</summary>
    public float? StepAt(float x, float z)
    {
        foreach (var solid in _cells.GetValueOrDefault((Number(x), Number(z)), []))
            if (solid.Kind == "stair" && x >= solid.Min.X && x <= solid.Max.X && z >= solid.Min.Z && z <= solid.Max.Z)
                return solid.StepAt(x, z);
        return null;
    }

    private List<(float Low, float High)> SpansAt(float x, float z)
    {
        _spans.Clear();
        foreach (var solid in _cells.GetValueOrDefault((Number(x), Number(z)), []))
            solid.AddSpans(x, z, _spans);
        return _spans;
    }

    private static int Number(float at) => (int)MathF.Floor(at / Cell);
}
