namespace Vorn.Project.Pawn;

/// <summary>The soft dark spot below the child. In the air it shows where the feet will come down.</summary>
public sealed class PawnShadowHandling : Component
{
    private const float AboveGround = 0.02f;

    [Authored] private Animator _animator = null!;

    /// <summary>Metres above the feet from which it looks for the ground, and as deep below as it is still seen.</summary>
    [Authored] private float _projectorDistance = 3;
    [Authored] private MeshRenderer _shadowProjector = null!;
    [Authored] private LayerMask _groundLayers = LayerMask.Default;
    [Authored] private float _opacity = 0.12f;

    private bool _isInPlay;

    /// <summary>Once for each state of the motor.</summary>
    public void UpdateShadow() => _isInPlay = _animator.HasController;

    public void SetActiveState(bool active) => _shadowProjector.Enabled = active;

    // In menus nobody moves it, and floors have shadows of their own.
    protected override void OnCreated() => _shadowProjector.ForcedOff = true;

    // The figure moves on between two steps, and would take the spot along into the ground.
    protected override void OnLateFrame()
    {
        if (!_isInPlay)
            return;
        var feet = Transform.Position;
        var isSeen = Physics.Ray(feet + new Vector3(0, 0.5f, 0), -Vector3.UnitY, out var ground, _projectorDistance + 0.5f, _groundLayers);
        _shadowProjector.ForcedOff = !isSeen;
        if (!isSeen)
            return;
        // A lift, too, is drawn between two steps.
        var point = ground.Body is { } lift ? ground.Point + lift.Transform.Position - lift.Position : ground.Point;
        var share = 1 - Math.Clamp((feet.Y - point.Y) / _projectorDistance, 0, 1);
        _shadowProjector.Transform.Place(point + ground.Normal * AboveGround, Angles.Facing(Transform.Forward.AlongPlane(ground.Normal), ground.Normal));
        _shadowProjector.Material.Tint = _shadowProjector.Material.Tint with { A = _opacity * share };
    }
}
