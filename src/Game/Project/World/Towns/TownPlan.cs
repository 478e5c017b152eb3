namespace Vorn.Project;

/// <summary>A line through a town: a rail, a wire, a street, paint on the ground, a row of coins.</summary>
/// <param name="Speed">Above 0 it carries its rider.</param>
public sealed record TownTrack(string Kind, string Name, IReadOnlyList<Vector3> Points, float Speed = 0, bool IsLoop = false)
{
    public float Length => Points.Zip(Points.Skip(1), Vector3.Distance).Sum();
}

/// <summary>Something that stands somewhere and looks to a side.</summary>
public readonly record struct TownSpot(Vector3 At, TownSide Side)
{
    /// <summary>Degrees about +y.</summary>
    public float Yaw => Side switch { TownSide.North => 0, TownSide.East => 90, TownSide.South => 180, _ => 270 };
}

/// <summary>A row of the table of places: a door, a gate, a pad, a walker's path.</summary>
/// <param name="Kind">The first word.</param>
/// <param name="Name">The whole first column.</param>
public sealed record TownPlace(string Kind, string Name, IReadOnlyList<TownSpot> Spots, string Size, string Note)
{
    /// <summary>Where the row is written.</summary>
    public string File { get; init; } = "";
    public int Line { get; init; }

    /// <summary>"3 x 3, with Heron's Back" sleeps as long as that zone is locked.</summary>
    public string? Zone => Size.Split(", ").FirstOrDefault(static part => part.StartsWith("with ", StringComparison.Ordinal))?[5..];
}

/// <summary>A jump on a route.</summary>
public readonly record struct TownJump(string Route, Vector3 From, Vector3 To);

/// <summary>Everything that the lists of one town say.</summary>
public sealed class TownPlan
{
    public string Name { get; init; } = "";

    /// <summary>Where the ground ends below.</summary>
    public float Base { get; set; } = -9;

    /// <summary>Height of the water; none far below.</summary>
    public float? Sea { get; set; }
    public TownSpot Spawn { get; set; }

    public List<TownSolid> Solids { get; } = [];

    /// <summary>Rails and wires to ride.</summary>
    public List<TownTrack> Tracks { get; } = [];
    public List<TownTrack> Streets { get; } = [];
    public List<TownTrack> Paint { get; } = [];

    /// <summary>Flags, lanterns or washing on a line between two places.</summary>
    public List<TownTrack> Lines { get; } = [];
    public List<TownTrack> Coins { get; } = [];

    public List<TownJump> Jumps { get; } = [];

    /// <summary>Jumps that coins show how to jump.</summary>
    public List<TownJump> Arcs { get; } = [];

    /// <summary>Rows of what the season collects.</summary>
    public List<TownTrack> Lights { get; } = [];

    /// <summary>The season's things lie wherever coins lie otherwise.</summary>
    public bool HasLightsOnly { get; set; }

    /// <summary>Snow lies on all that looks up.</summary>
    public bool HasSnow { get; set; }
    public List<TownTrack> Routes { get; } = [];
    public List<TownPlace> Places { get; } = [];
    public List<(string Kind, TownSpot Spot)> Props { get; } = [];
    public List<(string Name, Vector3 At)> Landmarks { get; } = [];
    public List<Vector3> Trees { get; } = [];
    public List<Vector3> Lamps { get; } = [];

    /// <summary>Hills on the horizon: from and to degrees around the town, and how far away.</summary>
    public List<(float From, float To, float Distance)> Hills { get; } = [];
}
