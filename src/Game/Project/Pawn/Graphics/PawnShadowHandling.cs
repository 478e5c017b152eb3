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

    /// <summary>Once for each state of the motor.</summary>
    public void UpdateShadow()
    {
        if (!_animator.HasController)
            return;
        var feet = Transform.Position;
        var isSeen = Physics.Ray(feet + new Vector3(0, 0.5f, 0), -Vector3.UnitY, out var ground, _projectorDistance + 0.5f, _groundLayers);
        _shadowProjector.ForcedOff = !isSeen;
        if (!isSeen)
            return;
        var share = 1 - Math.Clamp((feet.Y - ground.Point.Y) / _projectorDistance, 0, 1);
        _shadowProjector.Transform.Place(ground.Point + ground.Normal * AboveGround, Angles.Facing(Transform.Forward.AlongPlane(ground.Normal), ground.Normal));
        _shadowProjector.Material.Tint = _shadowProjector.Material.Tint with { A = _opacity * share };
    }

    public void SetActiveState(bool active) => _shadowProjector.Enabled = active;

    // In menus nobody moves it, and floors have shadows of their own.
    protected override void OnCreated() => _shadowProjector.ForcedOff = true;
}
