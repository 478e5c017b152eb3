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

    /// <summary>Metres by which the foot and the belt of a wall stand out.</summary>
    private const float Trim = 0.1f;

    /// <summary>Metres across: nobody misses a strip of anything smaller.</summary>
    private const float Shallowest = 3;

    /// <summary>Metres around the camera and the figure in which it is seen when a strip of a house is missing.</summary>
    private const float Nearby = 4;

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
    private readonly Collider[] _houses = new Collider[64], _neighbours = new Collider[64];
    private readonly List<Bounds> _rows = [], _looksThrough = [], _stays = [];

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
        var from = 0f;
        if (free < _distance - 0.01f)
        {
            from = _distance - MathF.Max(free, Back);
            LookThrough(position, feet);
            if (Room(feet, target, way) >= _distance - 0.01f)
                from = MathF.Min(from, NearestStaying(position, -way));
        }
        SeesFrom = Ease(SeesFrom, from, OpeningTime, seconds);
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

    /// <summary>
    /// Takes the houses out of the picture of which the camera sees no side that the figure sees as well: the one in which it stands, and
    /// out of an inner corner both. Each goes with its row and all that sticks to it, but without the floor. The others stay whole.
    /// </summary>
    private void LookThrough(Vector3 camera, Vector3 feet)
    {
        var eyes = EyesAbove(feet);
        var between = Bounds.Empty.Including(camera).Including(eyes);
        var count = Physics.InBox(between.Center, between.Size / 2 + new Vector3(Nearby), Quaternion.Identity, _houses, WallLayers);
        foreach (var house in _houses.AsSpan(0, count))
            if (IsHouse(house, eyes.Y) && !SharesSide(house.Bounds, camera, eyes) && !IsWithin(_rows, house.Bounds.Center))
                _rows.Add(RowOf(house.Bounds, camera, eyes));
        foreach (var house in _houses.AsSpan(0, count))
            if (house.Bounds.Size is { X: > Shallowest, Z: > Shallowest } && IsHouse(house, eyes.Y) && !IsWithin(_rows, house.Bounds.Center))
                _stays.Add(new(house.Bounds.Min - new Vector3(Trim), house.Bounds.Max + new Vector3(Trim)));
        foreach (var row in _rows)
        {
            _looksThrough.Add(new(new(row.Min.X - Ledge, feet.Y + Floor, row.Min.Z - Ledge), row.Max + new Vector3(Ledge, Roof, Ledge)));
            if (AwningsOf(row) is { } awnings)
                _looksThrough.Add(awnings);
        }
    }

    private static bool IsHouse(Collider collider, float height) =>
        collider is BoxCollider { Body: null, Bounds: var bounds } && bounds.Min.Y < height && bounds.Max.Y > height && !IsPost(collider);

    /// <summary>Both stand before the same wall of it.</summary>
    private static bool SharesSide(in Bounds house, Vector3 a, Vector3 b)
    {
        var (low, high) = (Vector3.Min(a, b), Vector3.Max(a, b));
        return high.X < house.Min.X || low.X > house.Max.X || high.Z < house.Min.Z || low.Z > house.Max.Z;
    }

    /// <summary>Metres ahead of the camera to the first house that stays: cut open, it would show the frames of its windows from inside.</summary>
    private float NearestStaying(Vector3 camera, Vector3 ahead)
    {
        var nearest = float.PositiveInfinity;
        ahead = ahead.Flat().Unit();
        for (var aside = -1f; aside <= 1; aside += 0.25f)
            foreach (var house in _stays)
                nearest = MathF.Min(nearest, house.Enter(camera, Vector3.One / (ahead + aside * new Vector3(ahead.Z, 0, -ahead.X))));
        // The picture leans forward: a wall is nearer at its upper edge.
        return nearest * MathF.Cos(FieldOfView * MathF.PI / 360);
    }

    /// <summary>What stands higher than the feet stands on something that hides them.</summary>
    private bool IsTakenOut(Collider wall) => wall is BoxCollider { Bounds: var house } && house.Min.Y < _feet.Y + Ledge && IsWithin(_rows, house.Center);

    private static bool IsWithin(List<Bounds> boxes, Vector3 at)
    {
        foreach (var box in boxes)
            if (box.Contains(at))
                return true;
        return false;
    }

    /// <summary>With the neighbours, wall to wall: from inside only the frames of their windows would be seen. One that stands out into the street stays.</summary>
    private Bounds RowOf(Bounds house, Vector3 camera, Vector3 eyes)
    {
        var (away, way) = (eyes - house.ClosestPoint(eyes), eyes - camera);
        var isAlongX = away.Z == 0 || away.X != 0 && MathF.Abs(way.X) > MathF.Abs(way.Z);
        var outwards = isAlongX ? new Vector3(MathF.Sign(way.X), 0, 0) : new(0, 0, MathF.Sign(way.Z));
        var (row, front) = (house, Front(house) + Ledge);
        for (var i = 0; i < MostNeighbours; i++)
        {
            var (before, reach) = (row, row.Size / 2 + new Vector3(Ledge / 2));
            var count = Physics.InBox(row.Center, reach, Quaternion.Identity, _neighbours, WallLayers);
            foreach (var neighbour in _neighbours.AsSpan(0, count))
                if (IsHouse(neighbour, eyes.Y) && Front(neighbour.Bounds) < front)
                    row = row.Including(neighbour.Bounds.Min).Including(neighbour.Bounds.Max);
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
            // One that only ends here hangs on the house around the corner.
            if (awning is BoxCollider { Entity.IsStatic: true, Bounds: var bounds } && bounds.Size.Y < Awning
                && Vector3.Distance(row.ClosestPoint(bounds.Center), bounds.Center) < MathF.Min(bounds.Size.X, bounds.Size.Z))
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
            if (_walls[i].Body is null or { IsKinematic: true } && _walls[i].Distance > 0 && _walls[i].Distance < free && !IsPost(_walls[i].Collider)
                && !IsTakenOut(_walls[i].Collider))
                (free, wall) = (_walls[i].Distance, _walls[i]);
        return free;
    }

    /// <summary>A lamp or a trunk is past in a moment; jumping in front of it would disturb more than it does.</summary>
    private static bool IsPost(Collider collider) => collider.Bounds.Size is { X: < ThickestPost, Z: < ThickestPost };
}
