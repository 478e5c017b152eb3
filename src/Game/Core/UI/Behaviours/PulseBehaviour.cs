/*
 * Multiplies the scale an element had at creation by the values of a curve, with an optional sound
 * at each run. StartPulse leaves a running pulse alone, whereas DoPulse stops it and starts again.
 * Stopping restores the first scale.
 */
using System.Collections;

namespace Vorn.Core;

/// <summary>Scales an element by a curve, once or again and again.</summary>
public sealed class PulseBehaviour : Component
{
    [Authored] private bool _activateOnEnable;
    [Authored] private bool _loop = true;
    [Authored] private Curve _curve = new();
    [Authored] private RandomSoundPlayer? _audio;

    private Vector3 _originalScale = Vector3.One;
    private Routine? _running;

    protected override void OnCreated() => _originalScale = Transform.LocalScale;

    protected override void OnEnabled()
    {
        if (_activateOnEnable)
            DoPulse();
    }

    // The routine ends with the object; nothing may stay half scaled or pass for running.
    protected override void OnDisabled() => StopPulse();

    public void SetLoopState(bool loop) => _loop = loop;

    public void StartPulse()
    {
        if (!Entity.ActiveInScene)
            Log.Warning("Atttmpted starting PulseBehaviour while inactive in hierarchy, bailing", Entity);
        else if (_running is not { IsDone: false })
            _running = Start(Pulse());
    }

    public void StopPulse()
    {
        _running?.Stop();
        _running = null;
        Transform.LocalScale = _originalScale;
    }

    /// <summary>Begins anew.</summary>
    public void DoPulse()
    {
        StopPulse();
        StartPulse();
    }

    public void DoOrContinuePulse()
    {
        StartPulse();
        // Works on a pulse already under way, too, since CurvePlayer asks for _loop each time the
        // curve has run out.
        SetLoopState(true);
    }

    private IEnumerator Pulse()
    {
        if (_curve.Length == 0)
        {
            Log.Error($"Curve is not set on PulseBehaviour {Name}", this);
            yield break;
        }
        _audio?.Play();
        // The first sound is played above, since the callback comes only with restarts. A curve
        // value of 1.2 makes a scale of 2 into 2.4.
        yield return CurvePlayer.Play(_curve, () => _loop, value => Transform.LocalScale = _originalScale * value, () => _audio?.Play());
        StopPulse();
    }
}
