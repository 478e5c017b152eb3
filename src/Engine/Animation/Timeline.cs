/*
 * Raises authored hooks by elapsed time. Play sorts the steps and runs those due at once, then
 * OnFrame runs the rest. Stop follows by itself when no step is left and the length is over.
 */
namespace Vorn.Engine;

/// <summary>Wired calls at authored times. Starts when its entity wakes.</summary>
public sealed class Timeline : Component
{
    [Authored] private List<TimelineStep> _steps = [];
    [Authored] private float _length;
    [Authored] private bool _playsAtOnce = true;

    private double _started;
    private int _next;

    [Authored] public Hook OnStopped = new();

    public bool IsPlaying { get; private set; }

    public void Play()
    {
        _steps.Sort(static (a, b) => a.Time.CompareTo(b.Time));
        (_started, _next, IsPlaying) = (Time.Now, 0, true);
        RunDue();
    }

    public void Stop()
    {
        if (!IsPlaying)
            return;
        // Cleared before the hook, so a handler that calls Stop again returns at once.
        IsPlaying = false;
        OnStopped.Raise();
    }

    protected internal override void OnEnabled()
    {
        if (_playsAtOnce)
            Play();
    }

    protected internal override void OnDisabled() => IsPlaying = false;

    protected internal override void OnFrame()
    {
        if (IsPlaying)
            RunDue();
    }

    private void RunDue()
    {
        var time = Time.Now - _started;
        // IsPlaying is asked again after each hook, so a step that stops the timeline keeps later
        // ones from running.
        while (IsPlaying && _next < _steps.Count && _steps[_next].Time <= time + 1e-6)
            _steps[_next++].Do.Raise();
        if (IsPlaying && _next == _steps.Count && time >= _length)
            Stop();
    }
}

[AuthoredRecord]
public sealed class TimelineStep
{
    public float Time;
    public Hook Do = new();
}
