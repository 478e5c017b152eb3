using System.Numerics;

namespace Vorn.Engine;

/// <summary>Where there is room to see the figure from: behind it, lower under a ceiling, or over its head where it stands against a wall.</summary>
public sealed partial class FreeLookCamera
{
    /// <summary>Metres across. Anything wider hides the figure.</summary>
    private const float ThickestPost = 0.7f;

    /// <summary>Metres behind the figure: with less it is all over the picture, with more it stands well in it.</summary>
    private const float Tight = 1.2f, Roomy = 2.6f;

    /// <summary>Share of the figure's height.</summary>
    private const float EyeLevel = 0.75f;

    /// <summary>Metres above the head where the way is seen and the cap is not.</summary>
    private const float OverHead = 0.6f;

    /// <summary>Degrees downwards from up there, whatever the orbit says.</summary>
    private const float LeastPitch = 6, MostPitch = 22;

    /// <summary>Metres from the figure at which it is gone, and whole.</summary>
    private const float Gone = 0.95f, Whole = 1.6f;

    /// <summary>Seconds to rise or to stoop most of the way.</summary>
    private const float Rise = 0.2f;

    /// <summary>Seconds in which a ceiling is seen coming.</summary>
    private const float Foresight = 0.25f;

    /// <summary>Metres that stooping must win.</summary>
    private const float WorthStooping = 0.8f;

    /// <summary>Metres above the figure's eyes, under a ceiling.</summary>
    private const float Stooped = 0.1f;

    private readonly RayHit[] _walls = new RayHit[8];

    private float _distance = float.PositiveInfinity;
    private float _tightness;
    private float _stoop;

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
        return MathF.Min(Free(target, way), Free(eyes, target + way - eyes));
    }

    private Vector3 StandBehind(Vector3 feet, Vector3 target, Vector3 way, float seconds)
    {
        var middle = feet + new Vector3(0, FigureHeight / 2, 0);
        var length = way.Length();
        // The followed point may lag behind a jump, and lie in the ledge that the figure has jumped onto.
        target = Towards(middle, target);
        var free = Room(feet, target, way);
        var tightness = 1 - Math.Clamp((free - Tight) / (Roomy - Tight), 0, 1);
        _tightness = Ease(_tightness, tightness, Rise, seconds);
        if (_tightness < 0.001f)
            _tightness = 0;
        else
            target = Towards(middle, Vector3.Lerp(target, feet + new Vector3(0, FigureHeight + OverHead, 0), _tightness));
        var position = target + way * (Approach(MathF.Min(free, Free(target, way)), length, seconds) / length);

        var nearest = feet with { Y = Math.Clamp(position.Y, feet.Y, feet.Y + FigureHeight) };
        FigureOpacity = _tightness > 0 ? Math.Clamp((Vector3.Distance(position, nearest) - Gone) / (Whole - Gone), 0, 1) : 1;
        return position;
    }

    /// <summary>As far that way as no wall stands between.</summary>
    private Vector3 Towards(Vector3 from, Vector3 to)
    {
        var way = to - from;
        return way.Length() < 0.01f ? to : from + way * (Free(from, way) / way.Length());
    }

    /// <summary>Metres of the way until the camera would touch a wall.</summary>
    private float Free(Vector3 from, Vector3 way)
    {
        var free = way.Length();
        var count = Physics.SphereAll(from, WallRadius, way / free, _walls, free, WallLayers);
        for (var i = 0; i < count; i++)
            if (_walls[i].Body is null or { IsKinematic: true } && _walls[i].Distance > 0 && !IsPost(_walls[i].Collider))
                free = MathF.Min(free, _walls[i].Distance);
        return free;
    }

    /// <summary>Comes in at once, goes out softly.</summary>
    private float Approach(float free, float length, float seconds)
    {
        _distance = MathF.Min(_distance, length);
        return _distance = free < _distance ? free : float.Lerp(_distance, free, CameraRecentering.Share(seconds, WallRelease));
    }

    /// <summary>A lamp or a trunk is past in a moment; jumping in front of it would disturb more than it does.</summary>
    private static bool IsPost(Collider collider) => collider.Bounds.Size is { X: < ThickestPost, Z: < ThickestPost };
}
