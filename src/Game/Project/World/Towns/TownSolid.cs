namespace Vorn.Project;

public enum TownForm { Box, Ramp, Drum, Spiral }

/// <summary>The four sides of the plan: N looks along +z, E along +x.</summary>
public enum TownSide { South, North, East, West }

/// <summary>One solid thing of a town: a floor, a house, a stair, a tower.</summary>
public sealed class TownSolid
{
    public TownForm Form { get; init; }

    /// <summary>The word of the list that made it.</summary>
    public string Kind { get; init; } = "";
    public string Color { get; init; } = "stone";
    public string Options { get; init; } = "";
    public TownSide Side { get; init; }
    public int Line { get; init; }
    public Vector3 Min { get; set; }
    public Vector3 Max { get; set; }

    /// <summary>Heights at the start and end of a ramp; inner and outer radius of a spiral.</summary>
    public float From { get; init; }
    public float To { get; init; }

    /// <summary>Where a spiral begins and ends, in degrees around its middle.</summary>
    public float FromAngle { get; init; }
    public float ToAngle { get; init; }

    public Vector3 Size => Max - Min;
    public Vector3 Center => (Min + Max) / 2;
    public float Radius => Size.X / 2;

    /// <summary>Only there to be stood on: something else draws it.</summary>
    public bool IsHidden { get; init; }

    /// <summary>Can be walked through.</summary>
    public bool IsSoft => Options.Contains("soft");

    /// <summary>A round house of glass, with a doorway towards its side.</summary>
    public bool IsHollow => Kind == "drum" && Has("glass");

    public bool Has(string option) => Options.Contains(option);

    /// <summary>What it fills above a point of the plan; a spiral may pass there more than once.</summary>
    public void AddSpans(float x, float z, List<(float Low, float High)> spans)
    {
        if (IsSoft || x < Min.X || x > Max.X || z < Min.Z || z > Max.Z)
            return;
        var away = new Vector2(x - Center.X, z - Center.Z);
        switch (Form)
        {
            case TownForm.Box:
                spans.Add((Min.Y, Max.Y));
                break;
            case TownForm.Ramp:
                var height = float.Lerp(From, To, ShareAlong(x, z));
                spans.Add((MathF.Min(Min.Y, height - 0.3f), height));
                break;
            case TownForm.Drum when IsHollow && (away.Length() < Radius - TownGlass.Thickness || TownGlass.IsDoorway(this, away)):
                break;
            case TownForm.Drum when away.Length() <= Radius:
                spans.Add((Min.Y, Kind == "cone" ? Min.Y + Size.Y * (1 - away.Length() / Radius) : Max.Y));
                break;
            case TownForm.Spiral when away.Length() >= From && away.Length() <= To:
                var angle = MathF.Atan2(away.Y, away.X) * 180 / MathF.PI;
                for (var turn = angle - 1080; turn <= 1440; turn += 360)
                    if ((turn - FromAngle) / (ToAngle - FromAngle) is >= 0 and <= 1 and var share)
                        spans.Add((Min.Y + Size.Y * share - 0.45f, Min.Y + Size.Y * share));
                break;
        }
    }

    /// <summary>How many steps a stair is drawn with.</summary>
    public int Steps => Math.Max(2, (int)MathF.Round(MathF.Abs(To - From) / 0.25f));

    public float StepAt(float x, float z) => From + (To - From) * MathF.Min(Steps, MathF.Floor(ShareAlong(x, z) * Steps) + 1) / Steps;

    private float ShareAlong(float x, float z) => Side switch
    {
        TownSide.North => (z - Min.Z) / Size.Z,
        TownSide.South => (Max.Z - z) / Size.Z,
        TownSide.East => (x - Min.X) / Size.X,
        _ => (Max.X - x) / Size.X,
    };
}
