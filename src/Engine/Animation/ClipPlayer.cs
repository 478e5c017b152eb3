/*
 * Plays one clip at a time without states or blending. Play picks a clip and starts it at zero;
 * while the component is enabled, AnimationSystem calls Advance, which moves Position on, poses
 * the bones through the Rig and raises the clip's events.
 */
namespace Vorn.Engine;

/// <summary>Plays single clips by name on the parts below its entity: doors, padlocks, signs.</summary>
public sealed class ClipPlayer : Component
{
    [Authored] private List<AnimationClip> _clips = [];
    [Authored] private bool _playsAtOnce = true;

    private AnimationClip? _playing, _default;
    private Rig? _rig;
    private PosedBone[] _pose = [];

    public IReadOnlyList<AnimationClip> Clips => _clips;

    /// <summary>The first clip, unless somebody chose another.</summary>
    public AnimationClip? Default { get => _default ?? _clips.FirstOrDefault(); set => _default = value; }

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds into the clip; set it to jump.</summary>
    public float Position { get; set; }

    public float LengthOf(string clip) => Find(clip)?.Duration ?? 0;

    public void Play() => Play(Default);

    public void Play(string clip) => Play(Find(clip));

    /// <summary>
    /// The clip and Position stay, so Rewind can still pose it afterwards.
    /// </summary>
    public void Stop() => IsPlaying = false;

    /// <summary>Back to the first pose, at once.</summary>
    public void Rewind()
    {
        Position = 0;
        Pose();
    }

    protected internal override void OnEnabled()
    {
        GameLoop.Current.Get<AnimationSystem>().Add(this);
        if (_playsAtOnce)
            Play();
    }

    protected internal override void OnDisabled()
    {
        GameLoop.Current.Get<AnimationSystem>().Remove(this);
        Stop();
    }

    internal void Advance(float seconds)
    {
        if (!IsPlaying || _playing == null)
            return;
        var before = Position;
        // Position keeps growing in a loop, because ClipEvents counts rounds from unwrapped times.
        Position += seconds;
        Pose();
        ClipEvents.Raise(this, _playing, before, Position);
        // Checked last, so the final step still poses the bones and raises its events.
        if (!_playing.Loops && Position >= _playing.Duration)
            IsPlaying = false;
    }

    /// <summary>
    /// A null clip, as from an unknown name, stops playback and leaves the bones as they are.
    /// </summary>
    private void Play(AnimationClip? clip)
    {
        (_playing, Position, IsPlaying) = (clip, 0, clip != null);
    }

    private AnimationClip? Find(string name) => _clips.Find(clip => clip.Name == name);

    private void Pose()
    {
        if (_playing == null)
            return;
        // The Rig is built at the first pose and kept, with the buffer sized to its bones.
        if (_rig == null)
            _pose = new PosedBone[(_rig = new(Entity)).Count];
        Array.Fill(_pose, PosedBone.Rest);
        _rig.Sample(_playing, Position, _pose);
        _rig.Apply(_pose);
    }
}
