using System.Numerics;

namespace Vorn.Engine;

/// <summary>Where to see the figure from: behind it, lower under a ceiling, beside a wall that it runs along, and through the wall at its back.</summary>
public sealed partial class FreeLookCamera
{
    /// <summary>Metres across. Anything wider hides the figure.</summary>
    private const float ThickestPost = 0.7f;

    /// <summary>Metres from the figure's middle to behind its back.</summary>
    private const float Back = 0.5f;

    /// <summary>Seconds in which what hides the figure goes out of the picture, from the eye onwards.</summary>
    private const float OpeningTime = 0.1f;

    /// <summary>Metres by which windows, sills and flower pots stand out from a wall, and by which the floor may rise.</summary>
    private const float Ledge = 0.8f, Floor = 0.03f;

    /// <summary>Metres from the top of an awning, which is thin, to the edge of its cloth.</summary>
    private const float Awning = 0.5f;

    /// <summary>Metres from the top of the walls to the top of a gable with its chimneys.</summary>
    private const float Roof = 4;

    /// <summary>Houses of a row on each side that one may look into.</summary>
    private const int MostNeighbours = 8;

    /// <summary>Metres that the camera gives way to a wall that the figure runs along, and seconds to do so.</summary>
    private const float MostAside = 1.2f, AsideTime = 0.3f;

    /// <summary>Share of the figure's height.</summary>
    private const float EyeLevel = 0.75f;

    /// <summary>Seconds in which a ceiling is seen coming.</summary>
    private const float Foresight = 0.25f;

    /// <summary>Metres that stooping must win.</summary>
    private const float WorthStooping = 0.8f;

    /// <summary>Metres above the figure's eyes, under a ceiling.</summary>
    private const float Stooped = 0.1f;

    private readonly RayHit[] _walls = new RayHit[8];
    private readonly Collider[] _neighbours = new Collider[64];

    private float _distance = float.PositiveInfinity;
    private float _stoop;
    private Vector3 _aside;

    private Vector3 EyesAbove(Vector3 feet) => feet + new Vector3(0, FigureHeight * EyeLevel, 0);

    private static Vector3 Low(Vector3 way) => way with { Y = MathF.Min(way.Y, Stooped) };

    /// <summary>0 upright, 1 as low as it goes: where a ceiling hides the figure from above, but not from behind.</summary>
    /// <param name="soon">Where it will be in a moment, from here.</param>
    private float Stoop(Vector3 feet, Vector3 target, Vector3 way, Vector3 soon)
    {
        return IsWorthIt(default) || IsWorthIt(soon) ? 1 : 0;

        bool IsWorthIt(Vector3 on) => Room(feet + on, target + on, way) is var room && room < way.Length() - WorthStooping
            && Room(feet + on, EyesAbove(feet) + on, Low(way)) > room + WorthStooping;
    }

    /// <summary>Metres behind the figure from where all of it is seen: over a fence one would see the way, but no more than its hat.</summary>
    private float Room(Vector3 feet, Vector3 target, Vector3 way)
    {
        var eyes = EyesAbove(feet);
        return MathF.Min(Free(target, way, out _), Free(eyes, target + way - eyes, out _));
    }

    private Vector3 StandBehind(Vector3 feet, Vector3 target, Vector3 way, float seconds)
    {
        // The followed point may lag behind a jump, and lie in the ledge that the figure has jumped onto.
        target = Towards(feet + new Vector3(0, FigureHeight / 2, 0), target);
        _aside = Vector3.Lerp(_aside, Aside(target, way), Share(seconds, AsideTime));
        way += _aside;
        var length = way.Length();
        var free = Room(feet, target, way);
        _distance = Ease(MathF.Min(_distance, length), Math.Clamp(free, MathF.Min(Nearest, length), length), WallRelease, seconds);
        var position = target + way * (_distance / length);
        var isHidden = free < _distance - 0.01f;
        SeesFrom = Ease(SeesFrom, isHidden ? _distance - MathF.Max(free, Back) : 0, OpeningTime, seconds);
        (LooksThrough, Awnings) = isHidden ? WallAround(position, feet) : default;
        return position;
    }

    /// <summary>Where the way back leads into a wall at a small angle: out of it again.</summary>
    private Vector3 Aside(Vector3 target, Vector3 way)
    {
        var free = Free(target, way, out var wall);
        if (!IsUpright(wall))
            return default;
        var outwards = wall.Normal.Flat().Unit();
        var depth = -Vector3.Dot(way, outwards) * (1 - free / way.Length());
        return depth is > 0 and < MostAside ? outwards * depth : default;
    }

    /// <summary>What stands between: the house in which the camera is and its row, or a wall of its own, with all that sticks to them and without the floor.</summary>
    private (Bounds? Row, Bounds? Awnings) WallAround(Vector3 camera, Vector3 feet)
    {
        var eyes = EyesAbove(feet);
        Free(eyes, camera - eyes, out var wall);
        if (!IsUpright(wall))
            return default;
        var outwards = wall.Normal.Flat().Unit();
        var count = Physics.InSphere(camera, 0.01f, _neighbours, WallLayers);
        foreach (var around in _neighbours.AsSpan(0, count))
            if (around is BoxCollider { Bounds: var house } && house.Contains(camera))
            {
                var row = RowOf(house, outwards, eyes.Y);
                return (WithLedges(row, feet), AwningsOf(row));
            }
        // One that stands by itself is too thin to stand in.
        return wall.Collider is BoxCollider ? (WithLedges(wall.Collider.Bounds, feet), null) : default;
    }

    private static Bounds WithLedges(in Bounds wall, Vector3 feet) =>
        new(new(wall.Min.X - Ledge, feet.Y + Floor, wall.Min.Z - Ledge), wall.Max + new Vector3(Ledge, Roof, Ledge));

    /// <summary>With the neighbours, wall to wall: from inside only the frames of their windows would be seen. One that stands out into the street stays.</summary>
    private Bounds RowOf(Bounds house, Vector3 outwards, float height)
    {
        var (row, front) = (house, Front(house) + Ledge);
        for (var i = 0; i < MostNeighbours; i++)
        {
            var (before, reach) = (row, row.Size / 2 + new Vector3(Ledge / 2));
            var count = Physics.InBox(row.Center, reach, Quaternion.Identity, _neighbours, WallLayers);
            foreach (var neighbour in _neighbours.AsSpan(0, count))
                if (neighbour is BoxCollider { Bounds: var bounds } && bounds.Min.Y < height && bounds.Max.Y > height && Front(bounds) < front)
                    row = row.Including(bounds.Min).Including(bounds.Max);
            if (row == before)
                break;
        }
        return row;

        float Front(in Bounds bounds) => Vector3.Dot(bounds.Center, outwards) + Vector3.Dot(bounds.Size / 2, Vector3.Abs(outwards));
    }

    /// <summary>They stand out farther, and make way for the camera, so that they are on none of its walls' layers.</summary>
    private Bounds? AwningsOf(Bounds row)
    {
        Bounds? all = null;
        var count = Physics.InBox(row.Center, row.Size / 2 + new Vector3(0.1f), Quaternion.Identity, _neighbours, new(~WallLayers.Bits));
        foreach (var awning in _neighbours.AsSpan(0, count))
            if (awning is BoxCollider { Entity.IsStatic: true, Bounds: var bounds } && bounds.Size.Y < Awning)
                all = (all ?? bounds).Including(bounds.Min - new Vector3(Ledge / 2, Awning, Ledge / 2)).Including(bounds.Max + new Vector3(Ledge / 2));
        return all;
    }

    private static bool IsUpright(in RayHit wall) => wall.Collider != null && MathF.Abs(wall.Normal.Y) < 0.5f;

    /// <summary>As far that way as no wall stands between.</summary>
    private Vector3 Towards(Vector3 from, Vector3 to)
    {
        var way = to - from;
        return way.Length() < 0.01f ? to : from + way * (Free(from, way, out _) / way.Length());
    }

    /// <summary>Metres of the way until the camera would touch a wall.</summary>
    /// <param name="wall">Without a collider where there is none.</param>
    private float Free(Vector3 from, Vector3 way, out RayHit wall)
    {
        wall = default;
        var free = way.Length();
        var count = Physics.SphereAll(from, WallRadius, way / free, _walls, free, WallLayers);
        for (var i = 0; i < count; i++)
            if (_walls[i].Body is null or { IsKinematic: true } && _walls[i].Distance > 0 && _walls[i].Distance < free && !IsPost(_walls[i].Collider))
                (free, wall) = (_walls[i].Distance, _walls[i]);
        return free;
    }

    /// <summary>A lamp or a trunk is past in a moment; jumping in front of it would disturb more than it does.</summary>
    private static bool IsPost(Collider collider) => collider.Bounds.Size is { X: < ThickestPost, Z: < ThickestPost };
}
