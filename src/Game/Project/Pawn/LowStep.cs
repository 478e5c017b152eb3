namespace Vorn.Project.Pawn;

/// <summary>Kerbs, door sills and toys on the ground: low things are stepped on, not run into.</summary>
internal sealed class LowStep(Body pawn)
{
    private const float Highest = 0.35f;

    /// <summary>How far beyond the edge the foot comes down.</summary>
    private const float Reach = 0.4f;

    private readonly Collider[] _inTheWay = new Collider[4];
    private bool _wasTouched;

    /// <summary>The last simulation may have pushed the pawn back from something low.</summary>
    public void Notice(in ContactPoint point, float steepest, Vector3 way) =>
        _wasTouched |= point.Normal.Y < steepest && point.Position.Y - pawn.Position.Y < Highest && Vector3.Dot(point.Normal, way) < 0;

    /// <summary>Says so once.</summary>
    public bool TakeTouch()
    {
        var wasTouched = _wasTouched;
        _wasTouched = false;
        return wasTouched;
    }

    /// <summary>Where the feet stand on it; none where it is no step, or no room for the pawn.</summary>
    public Vector3? FindTop(Vector3 way, LayerMask ground)
    {
        var feet = pawn.Position;
        if (!Physics.Ray(feet + way * Reach + new Vector3(0, Highest + 0.05f, 0), -Vector3.UnitY, out var top, Highest + 0.05f, ground)
            || top.Normal.Y < 0.7f || top.Point.Y - feet.Y < 0.005f)
            return null;
        var above = feet with { Y = top.Point.Y + 0.01f };
        return IsTaken(above + way * 0.1f, ground) ? null : above;
    }

    private bool IsTaken(Vector3 feet, LayerMask ground)
    {
        var count = Physics.InCapsule(feet + new Vector3(0, 0.92f, 0), 0.27f, 1.74f, _inTheWay, ground);
        for (var i = 0; i < count; i++)
            if (_inTheWay[i].Body != pawn)
                return true;
        return false;
    }
}
