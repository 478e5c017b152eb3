using System.Numerics;
using Jitter2.LinearMath;

namespace Vorn.Engine;

/// <summary>Where the body is: the simulation moves it step by step, code moves it or its entity, and each hears of the other.</summary>
public sealed partial class Body
{
    private bool _wasMovedByCode;
    private Vector3? _targetPosition;
    private Quaternion? _targetRotation;
    private (Vector3 Position, Quaternion Rotation) _before, _after, _shown;

    /// <summary>The entity's pivot as of the last step; setting it jumps there.</summary>
    public Vector3 Position
    {
        get => _rigid == null ? Transform.Position : Settled().Position;
        set => Jump(value, Rotation);
    }

    public Quaternion Rotation
    {
        get => _rigid == null ? Transform.Rotation : Settled().Rotation;
        set => Jump(Position, value);
    }

    /// <summary>
    /// A kinematic body goes there during the next step, pushing and carrying what it meets; the last request counts.
    /// A body that moves freely is there at once, and is shown going there.
    /// </summary>
    public void MoveTo(Vector3 position)
    {
        if (!IsFinite(position))
            return;
        if (IsKinematic)
            _targetPosition = position;
        else
            Glide(position, Rotation);
    }

    /// <inheritdoc cref="MoveTo"/>
    public void TurnTo(Quaternion rotation)
    {
        if (!IsTurn(rotation))
            return;
        if (IsKinematic)
            _targetRotation = Quaternion.Normalize(rotation);
        else if (Rotation != rotation)
            Glide(Position, rotation);
    }

    private void Glide(Vector3 position, Quaternion rotation)
    {
        var before = _before;
        Jump(position, rotation);
        if (Interpolates && _rigid != null)
            _before = before;
    }

    void IMovedPart.ApplyMove()
    {
        if (_rigid == null)
            return;
        SettleMass();
        if (!_wasMovedByCode)
            return;
        _wasMovedByCode = false;
        if (CountDepth() != Depth)
        {
            Depth = CountDepth();
            _world!.SortAgain();
        }
        // Turning the entity alone must not take back the part of a step by which it is shown behind.
        var position = Transform.Position == _shown.Position ? _after.Position : Transform.Position;
        var rotation = Transform.Rotation == _shown.Rotation ? _after.Rotation : Transform.Rotation;
        // One place without a number would end the simulation of everything.
        if ((position != _after.Position || rotation != _after.Rotation) && IsFinite(position) && IsTurn(rotation))
            Place(position, rotation);
    }

    internal void BeforeStep(float seconds)
    {
        if (!IsKinematic || _rigid == null)
            return;
        if (_targetPosition == null && _targetRotation == null)
        {
            if (_rigid.Velocity != JVector.Zero || _rigid.AngularVelocity != JVector.Zero)
                (_rigid.Velocity, _rigid.AngularVelocity) = (JVector.Zero, JVector.Zero);
            return;
        }
        var position = _targetPosition ?? _after.Position;
        var rotation = _targetRotation ?? _after.Rotation;
        (_targetPosition, _targetRotation) = (null, null);
        _rigid.Velocity = (position + Vector3.Transform(_massCenter, rotation) - _rigid.Position) / seconds;
        var turn = rotation * Quaternion.Conjugate(_rigid.Orientation);
        if (turn.W < 0)
            turn = -turn;
        var axis = new Vector3(turn.X, turn.Y, turn.Z);
        var sine = axis.Length();
        _rigid.AngularVelocity = sine < 1e-7f ? default : axis * (2 * MathF.Atan2(sine, turn.W) / (sine * seconds));
    }

    internal void AfterStep()
    {
        _before = _after;
        // Who is carried goes where its carrier has just gone. What the simulation makes of its old place is no more than rounding.
        if (IsKinematic && _rigid!.Velocity == JVector.Zero && _rigid.AngularVelocity == JVector.Zero)
            return;
        Quaternion rotation = _rigid!.Orientation;
        var position = (Vector3)_rigid.Position - Vector3.Transform(_massCenter, rotation);
        if (!float.IsFinite(position.LengthSquared() + rotation.LengthSquared()))
        {
            Log.Error($"{Entity.Name} left the simulation without a place and is put back to {_after.Position}.", this);
            (_rigid.Velocity, _rigid.AngularVelocity) = (JVector.Zero, JVector.Zero);
            Place(_after.Position, _after.Rotation);
            return;
        }
        if (position == _after.Position && rotation == _after.Rotation)
            return;
        _after = (position, rotation);
        Write(position, rotation);
    }

    /// <summary>Puts the entity so far between the last two steps.</summary>
    internal void Show(float fraction)
    {
        if (!Interpolates || _before == _after || _wasMovedByCode)
            return;
        if (fraction >= 1)
            Write(_after.Position, _after.Rotation);
        else
            Write(Vector3.Lerp(_before.Position, _after.Position, fraction), Quaternion.Slerp(_before.Rotation, _after.Rotation, fraction));
    }

    private void Write(Vector3 position, Quaternion rotation)
    {
        Transform.Place(position, rotation);
        _shown = (Transform.Position, Transform.Rotation);
        _wasMovedByCode = false;
    }

    private void Jump(Vector3 position, Quaternion rotation)
    {
        if (!IsFinite(position) || !IsTurn(rotation))
            return;
        if (_rigid == null)
        {
            Transform.Place(position, rotation);
            return;
        }
        Place(position, rotation);
        Write(position, rotation);
    }

    private void Place(Vector3 position, Quaternion rotation)
    {
        rotation = Quaternion.Normalize(rotation);
        _rigid!.Orientation = rotation;
        _rigid.Position = position + Vector3.Transform(_massCenter, rotation);
        _before = _after = _shown = (position, rotation);
        (_targetPosition, _targetRotation) = (null, null);
    }

    private (Vector3 Position, Quaternion Rotation) Settled()
    {
        ((IMovedPart)this).ApplyMove();
        return _after;
    }

    private void OnTransformMoved()
    {
        if (_world is { IsShowing: true })
            return;
        _wasMovedByCode = true;
        _world?.Moved.Add(this);
    }

    private int CountDepth()
    {
        var depth = 0;
        for (var at = Transform.Parent; at != null; at = at.Parent)
            depth++;
        return depth;
    }

    /// <summary>A quaternion that nobody has set turns nothing: the simulation would divide by its length.</summary>
    private bool IsTurn(Quaternion value)
    {
        if (value.LengthSquared() is > 1e-6f and < float.PositiveInfinity)
            return true;
        Log.Error($"{Entity.Name} was handed {value} as a rotation.", this);
        return false;
    }

    private bool IsFinite(Vector3 value)
    {
        if (float.IsFinite(value.LengthSquared()))
            return true;
        Log.Error($"{Entity.Name} was handed {value} as a movement.", this);
        return false;
    }
}
