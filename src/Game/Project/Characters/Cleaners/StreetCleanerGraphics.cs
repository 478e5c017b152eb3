/*
 * Turns what the states do into effects. Each state raises its hook through a method here, and the
 * Zapper calls PlayZapEffect, which leads to ZapFX. There a coroutine draws the jet frame by frame
 * until its time is up or the target turns inactive.
 */
using System.Collections;

namespace Vorn.Project;

/// <summary>What a street cleaner shows of its moods; designers wire each of them.</summary>
public sealed class StreetCleanerGraphics : Component
{
    [Authored] private Hook _onRoamingStarted = new();
    [Authored] private Hook _onInvestigationStarted = new();
    [Authored] private Hook _onPursuitStarted = new();
    [Authored] private Hook _onLostTarget = new();
    [Authored] private Hook _onApprehensionStarted = new();
    [Authored] private Hook _onDestruction = new();
    /// <summary>
    /// Raised when Repairing is entered, so it marks the beginning of the repair and not its end,
    /// whatever the quoted name suggests.
    /// </summary>
    [Authored("_onRepaired")] private Hook _onRepairStarted = new();
    [Authored] private ZapFX? _zapFx;

    /// <summary>There only while it is after somebody.</summary>
    [Authored] private List<Entity> _aggroFeedbackElements = [];

    public void Roam() => _onRoamingStarted.Raise();
    public void Investigate() => _onInvestigationStarted.Raise();
    public void Pursuit() => _onPursuitStarted.Raise();
    public void LostTarget() => _onLostTarget.Raise();
    public void Apprehend() => _onApprehensionStarted.Raise();
    public void Destruction() => _onDestruction.Raise();
    public void Repair() => _onRepairStarted.Raise();
    public void PlayZapEffect(IStreetCleanerTarget target) => _zapFx?.Play(target);

    /// <summary>
    /// OnSpawned calls this with false, so that a cleaner used again doesn't start with the
    /// elements showing.
    /// </summary>
    public void UpdateStateFeedback(bool isAfterSomebody)
    {
        foreach (var element in _aggroFeedbackElements)
            element.SetActive(isAfterSomebody);
    }
}

/// <summary>A jet of suds from here to the target.</summary>
public sealed class ZapFX : Component
{
    private const float BubblesPerSecond = 120;

    [Authored] private LineRenderer _lineRenderer = null!;
    [Authored] private ParticleSystem _bubbles = null!;
    [Authored] private float _duration = 1;
    [Authored] private Hook _onPlay = new();

    public void Play(IStreetCleanerTarget target)
    {
        _onPlay.Raise();
        Start(Follow(target));
    }

    protected override void OnEnabled() => _lineRenderer.Enabled = false;

    private IEnumerator Follow(IStreetCleanerTarget target)
    {
        _lineRenderer.Enabled = true;
        // Counts the bubbles of this jet so far.
        var born = 0;
        for (var elapsed = 0f; elapsed < _duration && target.IsActive; elapsed += Time.Delta)
        {
            // Set anew each frame, since both ends may move.
            _lineRenderer.Points = [Transform.Position, target.ZapTransform.Position];
            // Catches up with the time passed, whatever the frame rate: at 0.125 seconds 15 have
            // been born, at 0.25 seconds 30. The first frame, at 0, emits none.
            for (; born < elapsed * BubblesPerSecond; born++)
            {
                _bubbles.Emit(1);
                // A random share of the way spreads the bubbles along the whole jet.
                _bubbles.Particles[^1].Position = Vector3.Lerp(Transform.Position, target.ZapTransform.Position, Random.Shared.NextSingle());
            }
            yield return null;
        }
        _lineRenderer.Enabled = false;
    }
}
