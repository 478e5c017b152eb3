/*
 * Turns a figure towards the child while it is near and back to its first rotation when it leaves,
 * with one Greet trigger for each visit. OnFrame does the work, measuring against the rotation
 * stored in OnStarted.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Somebody behind a counter: looks at the child that comes near, and waves once.</summary>
public sealed class Greeter : Component
{
    private const float GreetDistance = 3.2f;
    private const float FarAway = 70;

    /// <summary>Seconds without the child, after which it is greeted again.</summary>
    private const float Forgets = 6;

    [Authored] private Animator _animator = null!;
    [Authored] private float _turnSpeed = 240;

    private Quaternion _home;
    private PawnMotor? _child;
    private double _greetAgain;

    protected override void OnStarted() => _home = Transform.Rotation;

    protected override void OnFrame()
    {
        if (!Alive(_child))
            _child = FindFirst<PawnMotor>();
        // Without a child this is 70 on each axis, about 121 long, so it counts as far away.
        var way = _child == null ? new(FarAway) : _child.Transform.Position - Transform.Position;
        _animator.Enabled = way.Length() < FarAway;
        var isNear = way.Length() < GreetDistance && MathF.Abs(way.Y) < 2 && way.Flat().Length() > 0.01f;
        if (_animator.Enabled)
            Transform.Rotation = Transform.Rotation.Towards(isNear ? Angles.Facing(way.Flat(), Vector3.UnitY) : _home, _turnSpeed * Time.Delta);
        if (!isNear)
            return;
        if (Time.Now >= _greetAgain)
            _animator.SetTrigger("Greet");
        // Pushed on in each near frame, so the six seconds only run out once the child has gone.
        _greetAgain = Time.Now + Forgets;
    }
}
