namespace Vorn.Project;

/// <summary>
/// A town under construction. What is small goes into its own mesh, which is drawn near the camera only;
/// what moves is built apart.
/// </summary>
internal sealed class TownSite
{
    public TownSite(TownPlan plan)
    {
        Plan = plan;
        Ground = new(plan);
    }

    public TownPlan Plan { get; }
    public TownGround Ground { get; }

    /// <summary>Seen from everywhere; casts shadows.</summary>
    public MeshBuilder Body { get; } = new();

    /// <summary>Frames, sills, goods: seen from nearby.</summary>
    public MeshBuilder Detail { get; } = new() { LeastOccluder = float.PositiveInfinity };

    /// <summary>Floors of houses, seen only when the camera looks through their walls: the sea would lie there. No light is baked for them.</summary>
    public MeshBuilder Inside { get; } = new() { LeastOccluder = float.PositiveInfinity, LargestCell = 5 };

    /// <summary>Flags and washing.</summary>
    public MeshBuilder Cloth { get; } = new() { LeastOccluder = float.PositiveInfinity };

    public MeshBuilder Water { get; } = new() { Paint = 0x2b9cc4 };
    public List<Vector3> Lamps { get; } = [];

    /// <summary>Light out of shop windows and tents: it lies on the ground, but no lamp is there to be seen.</summary>
    public List<Vector3> Glows { get; } = [];
    public List<TownMovingPart> Moving { get; } = [];

    /// <summary>Places of pots and crates; they are solid too.</summary>
    public List<Vector3> Decor { get; } = [];

    /// <summary>A door, a book step or a spot of the game needs this place.</summary>
    public bool IsTaken(Vector3 at)
    {
        foreach (var place in Plan.Places)
            foreach (var spot in place.Spots)
                if (Vector3.DistanceSquared(spot.At, at) < (place.Kind is "door" or "gate" or "wall" or "board" ? 16 : 4))
                    return true;
        foreach (var solid in Plan.Solids)
            if (solid.Kind == "book" && Vector3.DistanceSquared(solid.Center with { Y = at.Y }, at) < 4 && solid.Min.Y - at.Y < 4)
                return true;
        return false;
    }

    /// <summary>Words on boards.</summary>
    public List<TownLettering> Letterings { get; } = [];

    /// <summary>Writes on a board whose front lies at this depth and faces -z.</summary>
    public void Write(string text, float x, float y, float z, float width, float height, bool opens = false) =>
        Letterings.Add(new(text, Matrix4x4.CreateTranslation(x, y, z - 0.015f) * Body.Place, width, height, opens));

    /// <summary>How many lane signs were hung.</summary>
    public int Signs { get; set; }

    /// <summary>The same town every time.</summary>
    public Random Dice { get; } = new(11);

    public Scope At(float x, float y, float z, float pitch = 0, float yaw = 0, float roll = 0) => At(new Vector3(x, y, z), pitch, yaw, roll);

    public Scope At(Vector3 place, float pitch = 0, float yaw = 0, float roll = 0) => new(Body.At(place, pitch, yaw, roll), Detail.At(place, pitch, yaw, roll));

    /// <summary>Turned so that a front that faces -z looks to this side.</summary>
    public Scope Facing(TownSide side, Vector3 place) => At(place, yaw: YawOf(side));

    public static float YawOf(TownSide side) => side switch { TownSide.North => 180, TownSide.West => 90, TownSide.East => -90, _ => 0 };

    /// <summary>Builds a part that moves by itself around its own middle.</summary>
    public void AddMoving(string name, TownMotion motion, Action<MeshBuilder> build, Vector3 at = default)
    {
        var mesh = new MeshBuilder { LeastOccluder = float.PositiveInfinity };
        build(mesh);
        Moving.Add(new(name, mesh.Build(name), Matrix4x4.CreateTranslation(at) * Body.Place, motion));
    }

    public readonly struct Scope(MeshBuilder.Scope body, MeshBuilder.Scope detail) : IDisposable
    {
        public void Dispose()
        {
            body.Dispose();
            detail.Dispose();
        }
    }
}

/// <param name="Mesh">None where only something like steam belongs, by its name.</param>
internal sealed record TownMovingPart(string Name, Mesh? Mesh, Matrix4x4 Place, TownMotion Motion);

/// <summary>How a part of the scenery moves.</summary>
/// <param name="Spin">Degrees a second about its own axes.</param>
/// <param name="Bob">Metres up and down.</param>
/// <param name="Sway">Degrees to and fro about its own z.</param>
internal readonly record struct TownMotion(Vector3 Spin = default, float Bob = 0, float Sway = 0);

/// <summary>A word on a board, in metres.</summary>
/// <param name="Opens">Makes way for the camera, as its board does.</param>
internal sealed record TownLettering(string Text, Matrix4x4 Place, float Width, float Height, bool Opens);
