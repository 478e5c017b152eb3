using Vorn.Project.TriggerSystem;

namespace Vorn.Project.Platforms;

/// <summary>A blast of air in one direction that thins out with the distance on each axis.</summary>
public sealed class Windtunnel : TriggerReceiverBase, IForecast
{
    [Authored] private float _force;

    // In the tunnel's own space.
    [Authored] private Vector3 _maxXYZ = new(10);
    [Authored] private Vector3 _forceDirection = Vector3.UnitY;

    /// <summary>What is left in each step of a speed below the threshold, axis by axis.</summary>
    [Authored] private Vector3 _axisIndependentDrag = new(0.85f);
    [Authored] private Vector3 _axisIndepentDragThresholds = new(-2);

    /// <summary>1 where the tunnel begins, 0 where it ends.</summary>
    [Authored] private Curve _heightFalloff = Curve.Linear((0, 0), (1, 1));

    private readonly HashSet<Body> _rigidbodies = [];

    protected override void OnTriggerEvent(TriggerEventSignal signal)
    {
        if ((signal.Other?.Body ?? signal.Other?.Entity.Get<Body>()) is { } body)
            _ = signal.Value ? _rigidbodies.Add(body) : _rigidbodies.Remove(body);
    }

    protected override void OnDisabled() => _rigidbodies.Clear();

    protected override void OnStep()
    {
        if (_rigidbodies.Count == 0)
            return;
        // Who was collected or broken inside never left.
        _rigidbodies.RemoveWhere(static body => !Alive(body) || !body.IsRunning);
        foreach (var body in _rigidbodies)
            Blow(body);
    }

    /// <summary>How hard it blows along its way: an arrow of a metre for ten newtons.</summary>
    void IForecast.DrawForecast()
    {
        const int arrows = 5;
        for (var i = 0; i < arrows; i++)
        {
            var at = Transform.PointToWorld(_forceDirection * _maxXYZ * i / arrows);
            DebugDraw.DrawWay([at, at + ForceAt(at) / 10], 0.06f, new(0.7f, 1, 1), tip: 0.35f);
        }
    }

    private Vector3 ForceAt(Vector3 place)
    {
        var at = Transform.PointToLocal(place);
        return Vector3.Transform(_forceDirection, Transform.Rotation) * (_force * Falloff(at.X / _maxXYZ.X) * Falloff(at.Y / _maxXYZ.Y) * Falloff(at.Z / _maxXYZ.Z));
    }

    private void Blow(Body body)
    {
        body.Push(ForceAt(body.Position));
        var velocity = body.Velocity;
        for (var axis = 0; axis < 3; axis++)
            if (velocity[axis] < _axisIndepentDragThresholds[axis])
                velocity[axis] *= _axisIndependentDrag[axis];
        body.Velocity = velocity;
    }

    private float Falloff(float way) => _heightFalloff.Evaluate(Math.Clamp(1 - way, 0, 1));
}
