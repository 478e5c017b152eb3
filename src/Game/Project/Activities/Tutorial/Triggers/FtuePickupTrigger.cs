/*
 * Moves a tutorial step forward as the pawn walks through two volumes, and hides the sign once the
 * step is completed. FtuePickupTrigger ties the volumes to Reach, which writes the new state to
 * FtueId, while SetFtueState turns a given state into the sign being switched on or off.
 * FtuePawnPickupGraphics works by itself and shrinks or grows the sign around a volume of its own.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>A sign that leads the way: its step begins near it and ends at it.</summary>
public sealed class FtuePickupTrigger : FtueFollower
{
    [Authored] private PawnTrigger? _ftueInitiationTrigger;
    [Authored] private PawnTrigger? _ftueCompletionTrigger;
    [Authored] private FtuePawnPickupGraphics _pickupGraphics = null!;

    public override void SetFtueState(FtueStateType state) => _pickupGraphics.Entity.SetActive(state != FtueStateType.Completed);

    protected override void OnCreated()
    {
        if (_ftueInitiationTrigger != null)
            _ftueInitiationTrigger.OnPawnEnter += _ => Reach(FtueStateType.Initiated);
        if (_ftueCompletionTrigger != null)
            _ftueCompletionTrigger.OnPawnEnter += _ => Reach(FtueStateType.Completed);
    }

    private void Reach(FtueStateType state)
    {
        // Completed is final here: walking back through the initiation volume must not set the
        // step to Initiated again.
        if (!FtueId.IsCompleted)
            FtueId.Set(state);
    }
}

/// <summary>Steps aside when the pawn is near.</summary>
public sealed class FtuePawnPickupGraphics : Component
{
    [Authored] private PawnTrigger _fadeoutProximityTrigger = null!;
    [Authored] private Transform _scaleRoot = null!;
    [Authored] private EaseConfig _scaleShowEase = new();
    [Authored] private EaseConfig _scaleHideEase = new();
    [Authored] private float _scaleDuration = 0.3f;
    [Authored] private ParticleSystem? _particles;

    protected override void OnCreated()
    {
        _fadeoutProximityTrigger.OnPawnEnter += _ => Hide();
        _fadeoutProximityTrigger.OnPawnExit += _ => Show();
    }

    protected override void OnEnabled()
    {
        // Starts from scale zero, so the sign grows in from nothing each time it is enabled.
        _scaleRoot.LocalScale = default;
        Show();
    }

    private void Show()
    {
        _scaleShowEase.ApplyTo(_scaleRoot.TweenScale(1, _scaleDuration));
        _particles?.Play();
    }

    private void Hide()
    {
        _scaleHideEase.ApplyTo(_scaleRoot.TweenScale(0, _scaleDuration));
        _particles?.Stop();
    }
}
