using System.Numerics;

namespace Vorn.Engine;

/// <summary>
/// Key poses over time. A pose names only the bones it moves, as turns in degrees from the resting pose;
/// between its keys a bone moves along a smooth curve.
/// </summary>
public sealed class AnimationClip : Asset
{
    /// <summary>Seconds. Without a length the last key is the end.</summary>
    [Authored] public float Length;
    [Authored] public bool Loops;
    [Authored] public List<ClipKey> Keys = [];
    [Authored] public List<ClipEvent> Events = [];

    private ClipTrack[]? _tracks;

    public float Duration => Length > 0 ? Length : Keys.Count > 0 ? MathF.Max(Keys[^1].Time, 0.001f) : 0.001f;

    /// <summary>One track for each bone that the clip moves.</summary>
    internal ClipTrack[] Tracks => _tracks ??= [.. Keys.SelectMany(key => key.Bones.Keys).Distinct().Select(bone => new ClipTrack(this, bone))];

    protected internal override void OnLoaded() => _tracks = null;

    /// <summary>Time within the clip: wrapped when it loops, held at the end otherwise.</summary>
    internal float Wrap(float time)
    {
        var length = Duration;
        if (!Loops)
            return Math.Clamp(time, 0, length);
        time %= length;
        return time < 0 ? time + length : time;
    }
}

[AuthoredRecord]
public sealed class ClipKey
{
    public float Time;
    public Dictionary<string, BonePose> Bones = [];
}

/// <summary>How far a bone is from its rest.</summary>
[AuthoredRecord]
public struct BonePose()
{
    /// <summary>Pitch, yaw and roll in degrees.</summary>
    public Vector3 Turn;
    public Vector3 Move;
    public Vector3 Scale = Vector3.One;
}

/// <summary>At its time the clip calls this operation on the components of the animator's entity.</summary>
[AuthoredRecord]
public sealed class ClipEvent
{
    public float Time;
    public string Call = "";
    public string? Text;
}

/// <summary>The keys of one bone.</summary>
internal sealed class ClipTrack
{
    private readonly (float Time, BonePose Pose)[] _keys;
    private readonly float _length;
    private readonly bool _loops;

    public ClipTrack(AnimationClip clip, string bone)
    {
        Bone = bone;
        _length = clip.Duration;
        _loops = clip.Loops;
        _keys = [.. clip.Keys.Where(key => key.Bones.ContainsKey(bone)).OrderBy(key => key.Time).Select(key => (key.Time, key.Bones[bone]))];
    }

    public string Bone { get; }

    public BonePose At(float time)
    {
        if (_keys.Length == 1)
            return _keys[0].Pose;
        var next = 0;
        while (next < _keys.Length && _keys[next].Time <= time)
            next++;
        var (before, from, to, after) = (Key(next - 2), Key(next - 1), Key(next), Key(next + 1));
        var span = to.Time - from.Time;
        var share = span <= 0 ? 0 : Math.Clamp((time - from.Time) / span, 0, 1);
        return new()
        {
            Turn = Smooth(before.Pose.Turn, from.Pose.Turn, to.Pose.Turn, after.Pose.Turn, share),
            Move = Smooth(before.Pose.Move, from.Pose.Move, to.Pose.Move, after.Pose.Move, share),
            Scale = Smooth(before.Pose.Scale, from.Pose.Scale, to.Pose.Scale, after.Pose.Scale, share),
        };
    }

    /// <summary>The key at an index that may lie outside: the neighbour in the next round of a loop, else the end.</summary>
    private (float Time, BonePose Pose) Key(int index)
    {
        if (!_loops)
            return _keys[Math.Clamp(index, 0, _keys.Length - 1)];
        var round = (int)MathF.Floor((float)index / _keys.Length);
        var key = _keys[index - round * _keys.Length];
        return (key.Time + round * _length, key.Pose);
    }

    private static Vector3 Smooth(Vector3 before, Vector3 from, Vector3 to, Vector3 after, float t)
    {
        var (t2, t3) = (t * t, t * t * t);
        return 0.5f * (2 * from + (to - before) * t + (2 * before - 5 * from + 4 * to - after) * t2 + (3 * from - before - 3 * to + after) * t3);
    }
}
