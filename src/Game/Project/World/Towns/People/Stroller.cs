/*
 * Moves a figure around a closed list of points, with a random rest at each, and stops it to greet
 * the child. OnFrame chooses between Greet and Walk; both answer a speed, which is smoothed for
 * the animator. Beyond 70 from the child, or without one, the walk stands still along with the
 * animation.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Walks a round with rests at its corners, and greets the child when it comes near.</summary>
public sealed class Stroller : Component
{
    private const float GreetDistance = 3.2f;
    private const float FarAway = 70;

    [Authored] private Animator _animator = null!;
    [Authored] private float _speed = 1.2f;
    /// <summary>Seconds at each corner, least and most.</summary>
    [Authored] private Vector2 _rest = new(2, 6);
    [Authored] private float _turnSpeed = 240;

    private List<Vector3> _round = [];
    private Quaternion _home;
    private PawnMotor? _child;
    private double _restUntil, _greetAgain;
    private float _pace;
    private int _next;

    /// <summary>
    /// The list is kept, not copied. The first point is taken as the place where the figure already
    /// stands, so it heads for the second.
    /// </summary>
    public void SetUp(List<Vector3> round) => (_round, _next) = (round, round.Count > 1 ? 1 : 0);

    protected override void OnStarted() => _home = Transform.Rotation;

    protected override void OnFrame()
    {
        if (!Alive(_child))
            _child = FindFirst<PawnMotor>();
        var towardsChild = _child == null ? new(FarAway) : _child.Transform.Position - Transform.Position;
        var distance = towardsChild.Length();
        _animator.Enabled = distance < FarAway;
        if (!_animator.Enabled)
            return;
        var isGreeting = distance < GreetDistance && MathF.Abs(towardsChild.Y) < 2;
        var way = isGreeting ? Greet(towardsChild) : Walk();
        // Closes a tenth of the gap in a frame of 1/60 second; the cap at 1 keeps a long frame
        // from overshooting.
        _pace += (way - _pace) * Math.Min(1, Time.Delta * 6);
        _animator.SetFloat("Speed", _pace);
    }

    private float Greet(Vector3 towardsChild)
    {
        Face(towardsChild);
        if (Time.Now >= _greetAgain)
            _animator.SetTrigger("Greet");
        // Once for each visit: the time runs on while the child stays.
        _greetAgain = Time.Now + 6;
        return 0;
    }

    /// <summary>Answers the speed in this frame.</summary>
    private float Walk()
    {
        if (_round.Count < 2)
        {
            Transform.Rotation = Transform.Rotation.Towards(_home, _turnSpeed * Time.Delta);
            return 0;
        }
        if (Time.Now < _restUntil)
            return 0;
        var way = _round[_next] - Transform.Position;
        var step = _speed * Time.Delta;
        // Landing exactly on the corner prevents overshoot, and keeps a zero way from being
        // normalized below.
        if (way.Length() <= step)
        {
            Transform.Position = _round[_next];
            _next = (_next + 1) % _round.Count;
            _restUntil = Time.Now + float.Lerp(_rest.X, _rest.Y, Random.Shared.NextSingle());
            return 0;
        }
        Face(way);
        Transform.Position += Vector3.Normalize(way) * step;
        return _speed;
    }

    private void Face(Vector3 way)
    {
        // Flattened so that the figure stays upright on slopes; an almost vertical way leaves the
        // rotation alone.
        way.Y = 0;
        if (way.LengthSquared() > 1e-4f)
            Transform.Rotation = Transform.Rotation.Towards(Angles.Facing(way, Vector3.UnitY), _turnSpeed * Time.Delta);
    }
}
