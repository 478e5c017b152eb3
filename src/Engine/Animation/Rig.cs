using System.Numerics;

namespace Vorn.Engine;

/// <summary>The named bones below an entity with their resting places, and poses on their way to them.</summary>
internal sealed class Rig
{
    private readonly Transform[] _bones;
    private readonly (Vector3 Position, Quaternion Rotation, Vector3 Scale)[] _rest;
    private readonly bool[] _isPosed;
    private readonly Dictionary<string, int> _index = [];
    private readonly Dictionary<AnimationClip, int[]> _tracks = [];

    public Rig(Entity root)
    {
        _bones = [.. root.SelfAndDescendants().Select(entity => entity.Transform)];
        _rest = [.. _bones.Select(bone => (bone.LocalPosition, bone.LocalRotation, bone.LocalScale))];
        _isPosed = new bool[_bones.Length];
        for (var i = _bones.Length - 1; i > 0; i--)
            _index[_bones[i].Name] = i;
    }

    public int Count => _bones.Length;

    /// <summary>Tells for each bone whether it hangs from one of them, or is it.</summary>
    public bool[] HangingFrom(string bone)
    {
        var from = _bones[_index.GetValueOrDefault(bone)].Entity;
        var below = from.SelfAndDescendants().Select(entity => entity.Transform).ToHashSet();
        return [.. _bones.Select(below.Contains)];
    }

    public void Sample(AnimationClip clip, float time, Span<PosedBone> pose)
    {
        if (!_tracks.TryGetValue(clip, out var bones))
            _tracks[clip] = bones = [.. clip.Tracks.Select(track => _index.GetValueOrDefault(track.Bone, -1))];
        time = clip.Wrap(time);
        for (var i = 0; i < bones.Length; i++)
            if (bones[i] >= 0)
            {
                var at = clip.Tracks[i].At(time);
                pose[bones[i]] = new(at.Move, Angles.ToRotation(at.Turn), at.Scale, 1);
            }
    }

    /// <summary>Writes only bones that a clip moves or has just let go, so that what code does to the others stays.</summary>
    public void Apply(ReadOnlySpan<PosedBone> pose)
    {
        for (var i = 0; i < _bones.Length; i++)
        {
            ref readonly var bone = ref pose[i];
            if ((bone.Weight <= 0 && !_isPosed[i]) || !Life.Alive(_bones[i]))
                continue;
            _isPosed[i] = bone.Weight > 0;
            var (position, rotation, scale) = _rest[i];
            _bones[i].LocalPosition = position + bone.Move;
            _bones[i].LocalRotation = rotation * bone.Turn;
            _bones[i].LocalScale = scale * bone.Scale;
        }
    }

    /// <summary>Takes back all that clips did. Whoever looks at the bones next finds them as they were made.</summary>
    public void Release()
    {
        for (var i = 0; i < _bones.Length; i++)
            if (_isPosed[i] && Life.Alive(_bones[i]))
                (_bones[i].LocalPosition, _bones[i].LocalRotation, _bones[i].LocalScale) = _rest[i];
    }
}

/// <summary>A bone's way from its rest; the weight tells whether any clip has a say in it.</summary>
internal readonly record struct PosedBone(Vector3 Move, Quaternion Turn, Vector3 Scale, float Weight)
{
    public static readonly PosedBone Rest = new(Vector3.Zero, Quaternion.Identity, Vector3.One, 0);

    public static PosedBone Mix(in PosedBone a, in PosedBone b, float share) => new(
        Vector3.Lerp(a.Move, b.Move, share), Quaternion.Slerp(a.Turn, b.Turn, share), Vector3.Lerp(a.Scale, b.Scale, share), MathF.Max(a.Weight, b.Weight));

    /// <summary>From one motion to the next. What only one of them moves comes or goes over whatever lies below.</summary>
    public static PosedBone Fade(in PosedBone left, in PosedBone next, float share) =>
        next.Weight <= 0 ? left with { Weight = left.Weight * (1 - share) } : left.Weight <= 0 ? next with { Weight = next.Weight * share } : Mix(left, next, share);

    public PosedBone Plus(in PosedBone other, float share) => new(
        Move + other.Move * share, Turn * Quaternion.Slerp(Quaternion.Identity, other.Turn, share), Scale * Vector3.Lerp(Vector3.One, other.Scale, share), MathF.Max(Weight, other.Weight));
}
