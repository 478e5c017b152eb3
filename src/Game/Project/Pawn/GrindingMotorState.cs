/*
 * Carries a body along a rail by moving it kinematically. GrindOn decides whether the rail can be
 * caught and fills _grindState; ExecuteGrindState then makes one step at a time, first through
 * Attach until the body has reached the rail, then with gravity, drag and a minimum speed along
 * it. StopGrinding makes the body dynamic again and hands it the speed of the ride. A blocked step
 * raises OnHit and moves nothing, but does not end the ride by itself.
 */
namespace Vorn.Project.Pawn;

/// <summary>The motor's other way of moving: along a rail, with a kinematic body.</summary>
public sealed class GrindingMotorState(Body rigidbody, LayerMask hitCheckLayers)
{
    private enum GrindPhase { NotGrinding, Attaching, Grinding }

    /// <summary>
    /// Replaced as a whole when a ride begins, which also resets the timer. StopGrinding clears
    /// only the object and the phase, so velocity and direction can still be read afterwards.
    /// </summary>
    private struct GrindState
    {
        public IGrindObject? Object;
        public float AttachTimer;
        public double InitTime;
        public GrindPhase Phase;
        public bool DetachQueued;
        public Vector3 Velocity;
        public Vector3 LastGrindDirection;
    }

    private readonly Body _rigidbody = rigidbody;
    private readonly LayerMask _hitCheckLayers = hitCheckLayers;
    private readonly Vector3 _hitCheckHalfSize = new(0.25f);
    private readonly Collider[] _hits = new Collider[4];
    private GrindState _grindState;
    /// <summary>
    /// Lowest speed of the current ride; 0 means there is none.
    /// </summary>
    private float _minSpeed;

    /// <summary>Something stands in the way.</summary>
    public event Action? OnHit;

    public GrindStreak GrindStreak { get; } = new();
    public bool IsGrinding => _grindState.Object != null;
    public bool IsZipline => _grindState.Object is { IsZipline: true };
    public Vector3 Velocity => _grindState.Velocity;
    public Vector3 LastGrindDirection => _grindState.LastGrindDirection;
    public IGrindObject? GrindObject => _grindState.Object;
    public double InitTime => _grindState.InitTime;

    /// <summary>Where the ride has turned the body.</summary>
    public Quaternion Rotation { get; private set; } = Quaternion.Identity;

    public Vector3 ComputeGrindAttachPoint(Vector3 attachOffset) => _rigidbody.Position + Vector3.Transform(attachOffset, _rigidbody.Rotation);

    /// <summary>
    /// For a direction of unit length this is the sine of the slope: 0.5 is 30 degrees uphill, and
    /// below 0 it goes down.
    /// </summary>
    public static float GrindInclination(Vector3 direction) => direction.Y;

    public bool GrindOn(IGrindObject grindObject, PawnMotorConfig config, Vector3 attachOffset, int stepsSinceLastJump, Vector3 velocity)
    {
        if (stepsSinceLastJump < 2 || _grindState.Phase == GrindPhase.Grinding)
            return false;
        // At 1 or slower the velocity says too little about the heading, so the body's forward
        // direction decides which way along the rail is meant.
        var facing = velocity.Length() > 1 ? velocity.Unit() : Vector3.Transform(Vector3.UnitZ, _rigidbody.Rotation);
        var attachPoint = ComputeGrindAttachPoint(attachOffset);
        var result = grindObject.GetGrindResult(attachPoint, facing);
        // Beside the rail the nearest point lies square to it and the product is about 0. It turns
        // clearly negative when the pawn has passed the end and would have to be pulled back.
        var isBehind = Vector3.Dot(result.ClosestPoint - attachPoint, result.GrindDirection) < -0.01f;
        var alongSpeed = Vector3.Dot(velocity, result.GrindDirection);
        if (isBehind || (!grindObject.IsZipline
                && (alongSpeed < config.GrindMinimumSpeedToAttach || result.ClosestPoint.Y > attachPoint.Y + config.GrindMaxAttachHeight)))
            return false;

        var isLevel = GrindInclination(result.GrindDirection) <= config.GrindInclineThresholdForMinimumSpeed;
        // A motor sets the minimum itself. Ziplines and rails that climb steeply have none, so
        // gravity can bring the rider to a halt there.
        _minSpeed = grindObject.IsMotorised ? grindObject.MotorSpeed : !grindObject.IsZipline && isLevel ? config.GrindMinimumSpeed : 0;
        // The minimum is applied last and wins over the boost limit. With a limit of 12, a boost
        // of 2 and a minimum of 6, a speed of 11 becomes 12 and one of 3 becomes 6. The multiplier
        // below comes after both and can leave that range.
        var speed = MathF.Max(MathF.Min(config.GrindMaxBoostSpeed, alongSpeed + config.GrindAttachSpeedBoost), _minSpeed);
        if (!grindObject.IsMotorised && grindObject.ApplySpeedMultiplier)
            speed *= grindObject.SpeedMultiplier;

        _rigidbody.IsKinematic = true;
        Rotation = _rigidbody.Rotation;
        _grindState = new()
        {
            Object = grindObject,
            InitTime = Time.Now,
            Phase = GrindPhase.Attaching,
            Velocity = result.GrindDirection * speed,
            LastGrindDirection = result.GrindDirection,
        };
        GrindStreak.GrindOn(config);
        return true;
    }

    /// <summary>One physics step of the ride.</summary>
    public void ExecuteGrindState(PawnMotorConfig config, Vector3 worldMoveDirection, Vector3 attachOffset)
    {
        // The rail can be destroyed in the middle of a ride.
        if (_grindState.Object is not { } rail || !Alive(rail))
        {
            StopGrinding();
            return;
        }
        var attachPoint = ComputeGrindAttachPoint(attachOffset);
        var result = rail.GetGrindResult(attachPoint, _grindState.Velocity.Unit());
        var direction = _grindState.LastGrindDirection = ChooseDirection(config, result.GrindDirection);

        // Comes before the test for Outside, because a pawn on its way over may still be further
        // from the rail than the grind radius.
        if (_grindState.Phase == GrindPhase.Attaching)
            Attach(config, result.ClosestPoint - attachPoint);
        else if (result.Outside)
            StopGrinding();
        else if (IsBlocked(direction))
            OnHit?.Invoke();
        else
        {
            var pull = Physics.Gravity.AlongLine(direction);
            _grindState.Velocity = NextVelocity(config, direction, pull);
            // Only the sideways error is corrected; the part along the rail would alter the
            // distance travelled.
            var correction = (result.ClosestPoint - attachPoint).AlongPlane(direction);
            _rigidbody.MoveTo(_rigidbody.Position + correction + _grindState.Velocity * Time.Delta + pull * (0.5f * Time.Delta * Time.Delta));
            Rotation = Quaternion.Normalize(_rigidbody.Rotation.Towards(Facing(config, direction, worldMoveDirection), config.TurnSpeed * Time.Delta));
            _rigidbody.TurnTo(Rotation);
            GrindStreak.Grinding(_grindState.Velocity.Length());
        }
    }

    public void StopGrinding()
    {
        (_grindState.Object, _grindState.Phase) = (null, GrindPhase.NotGrinding);
        // Dynamic first, then the velocity, so that the pawn flies on as fast as it rode.
        _rigidbody.IsKinematic = false;
        _rigidbody.Velocity = _grindState.Velocity;
        GrindStreak.GrindEnded();
    }

    public void TryApplySpeedboost(float speed, float maxSpeed)
    {
        // The maximum is no cap, it only weakens the boost: with a maximum of 8 and a boost of 5,
        // a speed of 7 becomes 12, but 10 becomes 10.5.
        if (_grindState.Phase == GrindPhase.Grinding)
            _grindState.Velocity += _grindState.Velocity.Unit() * (_grindState.Velocity.Length() > maxSpeed ? 0.1f * speed : speed);
    }

    /// <summary>Keeps the way across sharp corners and at the ends; who came to rest on a slope slides back down.</summary>
    private Vector3 ChooseDirection(PawnMotorConfig config, Vector3 direction)
    {
        // GetGrindResult follows the velocity, so a rider whom gravity has turned round gets the
        // opposite direction. That angle is too wide to be accepted as a bend, and only a near
        // standstill with the new way leading down lets it through.
        var isTurnedBack = _rigidbody.Velocity.Length() < config.GrindVelocityIsStationaryThreshold && GrindInclination(direction) < 0;
        return direction.AngleTo(_grindState.LastGrindDirection) < config.GrindMaxContinueAngle || isTurnedBack ? direction : _grindState.LastGrindDirection;
    }

    private void Attach(PawnMotorConfig config, Vector3 wayToRail)
    {
        _grindState.AttachTimer += Time.Delta;
        // A share of what is left, not of the whole way: at 0.2, 0.4, 0.6, 0.8 and 1 the sideways
        // gap shrinks to 80, 48, 19, 4 and 0 %. Without a duration one step does it all.
        var share = config.GrindAttachDuration > 0 ? Math.Clamp(_grindState.AttachTimer / config.GrindAttachDuration, 0, 1) : 1;
        // The ride is at full speed from the first step; only the way over to the rail takes its time.
        var (way, direction) = (_grindState.Velocity * Time.Delta, _grindState.LastGrindDirection);
        // The ride's own travel already covers part of the way forward. With the rail 0.5 m ahead,
        // a share of 0.5 and 0.1 m of travel, 0.15 m is added; it is never negative, so nobody is
        // pulled back.
        var ahead = MathF.Max(0, Vector3.Dot(wayToRail, direction) * share - way.Length());
        _rigidbody.MoveTo(_rigidbody.Position + way + direction * ahead + wayToRail.AlongPlane(direction) * share);
        if (share < 1)
            return;
        if (_grindState.DetachQueued)
            StopGrinding();
        else
            _grindState.Phase = GrindPhase.Grinding;
    }

    /// <summary>Looks along the rail: a rider who leans towards the wall beside it does not run into that wall.</summary>
    private bool IsBlocked(Vector3 direction)
    {
        // On a nearly vertical rail the flat direction vanishes and gives no heading, so the
        // body's own is used.
        var turn = direction.Flat().LengthSquared() < 1e-6f ? _rigidbody.Rotation : Angles.Facing(direction.Flat(), Vector3.UnitY);
        // With half a size of 0.25 the box reaches from 0.6 to 1.1 above the body's position,
        // which leaves out the rail at the feet.
        var center = _rigidbody.Position + Vector3.Transform(new(0, 0.85f, 0.1f), turn);
        var count = Physics.InBox(center, _hitCheckHalfSize, turn, _hits, _hitCheckLayers);
        for (var i = 0; i < count; i++)
            if (_hits[i].Body != _rigidbody)
                return true;
        return false;
    }

    private Vector3 NextVelocity(PawnMotorConfig config, Vector3 direction, Vector3 pull)
    {
        // Drag takes a share of the speed: 10 at a drag of 0.5 and a step of 0.02 becomes 9.9. The
        // pull is added as a vector, so uphill it slows the rider and can finally turn the
        // velocity round.
        var velocity = direction * (_grindState.Velocity.Length() * (1 - config.GrindDrag * Time.Delta)) + pull * Time.Delta;
        if (_minSpeed > 0 && velocity.Length() < _minSpeed)
            velocity = velocity.Unit() * _minSpeed;
        // One steep climb removes the minimum for the rest of the ride, not just for the climb;
        // only the next GrindOn sets it again. A motorised rail keeps its speed.
        if (!_grindState.Object!.IsMotorised && GrindInclination(direction) > config.GrindInclineThresholdForMinimumSpeed)
            _minSpeed = 0;
        return velocity;
    }

    /// <summary>Along the rail, turned a little towards where the player wants to go.</summary>
    private Quaternion Facing(PawnMotorConfig config, Vector3 direction, Vector3 wanted)
    {
        var look = wanted == Vector3.Zero ? direction : wanted;
        // For unit vectors this means more than about 143 degrees apart. Somebody who steers
        // backwards keeps the present facing as the goal instead of being turned against the ride.
        if (Vector3.Dot(direction, look) < -0.8f)
            look = Vector3.Transform(Vector3.UnitZ, _rigidbody.Rotation);
        var along = Angles.Facing(direction, Vector3.UnitY);
        // The turn away from the rail ends at GrindMaxTurnAngle, and a look straight up or down
        // gives no heading at all.
        return look.Flat().LengthSquared() < 1e-8f ? along : along.Towards(Angles.Facing(look.Flat(), Vector3.UnitY), config.GrindMaxTurnAngle);
    }
}
