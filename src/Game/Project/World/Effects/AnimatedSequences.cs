using System.Collections;

namespace Vorn.Project;

/// <summary>Shows one picture after the other, each for its time, and begins again: a flag, a flame, a sign that blinks.</summary>
public abstract class AnimatedSequence : Component
{
    private Routine? _routine;

    public bool IsPlaying { get; private set; }

    /// <summary>Which one is shown.</summary>
    public int Position { get; private set; }

    protected abstract int Count { get; }

    public bool CheckIfReady()
    {
        if (Count == 0)
            Log.Error("No Meshes have been added to the AnimatedMeshSequence", this);
        return Count > 0;
    }

    public void Play()
    {
        if (IsPlaying || !CheckIfReady())
            return;
        IsPlaying = true;
        _routine = Start(Run());
    }

    public void Stop()
    {
        if (!IsPlaying)
            return;
        IsPlaying = false;
        // Otherwise a quick start would let two of them run.
        if (_routine != null)
            Stop(_routine);
    }

    public void IncrementPlayhead() => Position = (Position + 1) % Count;

    protected abstract void Show(int index);
    protected abstract void Hide(int index);
    protected abstract float DurationOf(int index);

    private IEnumerator Run()
    {
        while (IsPlaying)
        {
            Hide(Position);
            IncrementPlayhead();
            Show(Position);
            yield return Wait.Seconds(DurationOf(Position));
        }
    }
}

[Needs(typeof(MeshRenderer))]
public sealed class AnimatedMeshSequence : AnimatedSequence
{
    [Authored] private MeshState[] MeshStates = [];

    protected override int Count => MeshStates.Length;

    protected override void OnCreated()
    {
        if (!CheckIfReady())
            return;
        Show(0);
        Play();
    }

    protected override void Show(int index) => Get<MeshRenderer>()!.Model = MeshStates[index].MeshFrame;
    protected override void Hide(int index) { }
    protected override float DurationOf(int index) => MeshStates[index].Duration;

    [AuthoredRecord]
    public sealed class MeshState
    {
        public Model? MeshFrame;
        public float Duration = 1;
    }
}

public sealed class AnimatedTemplateSequence : AnimatedSequence
{
    [Authored] private TemplateState[] TemplateStates = [];

    protected override int Count => TemplateStates.Length;

    protected override void OnEnabled()
    {
        if (!CheckIfReady())
            return;
        for (var i = 0; i < Count; i++)
            TemplateStates[i].TemplateFrame?.SetActive(i == 0);
        Play();
    }

    protected override void OnDisabled() => Stop();

    protected override void Show(int index) => TemplateStates[index].TemplateFrame?.SetActive(true);
    protected override void Hide(int index) => TemplateStates[index].TemplateFrame?.SetActive(false);
    protected override float DurationOf(int index) => TemplateStates[index].Duration;

    [AuthoredRecord]
    public sealed class TemplateState
    {
        public Entity? TemplateFrame;
        public float Duration = 1;
    }
}
