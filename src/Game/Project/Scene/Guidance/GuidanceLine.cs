using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Somebody speaks of such a thing: the child is to see at once where the nearest one is.</summary>
public readonly record struct PointTheWayEvent(FtueElementId To) : IGameEvent;

/// <summary>
/// For a child that stands about: a little star sets out from its feet and draws a line along the streets, to what is most
/// worth doing. It takes nothing away from the child and asks for no answer.
/// </summary>
public sealed class GuidanceLine : Component
{
    /// <summary>Who stands in front of it already needs no line, unless it goes on standing there.</summary>
    private const float NearEnough = 4;

    /// <summary>So far ahead of the child the star begins: a line that only ran off behind its back would never be seen.</summary>
    private const float InSight = 2.5f;

    /// <summary>Of the first kind that there is anything of, the nearest.</summary>
    [Authored] private List<FtueElementId> _leadsTo = [];

    /// <summary>Comes before a wall that the child has nothing to paint with.</summary>
    [Authored] private FtueElementId? _paysForWalls;

    /// <summary>Where a child can climb that has dropped to where it can't run on.</summary>
    [Authored] private FtueElementId? _leadsUp;
    [Authored] private PathFollower _star = null!;
    [Authored] private ParticleSystem _line = null!;
    [Authored] private float _secondsOfStanding = 8;

    private GameScene _scene = null!;
    private float _stood;
    private bool _hesitates;

    private bool IsChildStanding => _scene.Input.IsInputEnabled(GameInput.DisabledInput.Movement) && _scene.Screens.ActivePopupsCount == 0
        && _scene.Pawn.Motor is { Grounded: true, IsGrinding: false, CurrentMoveInput.HasMoveInput: false };

    public void Construct(GameScene scene)
    {
        (_scene, Enabled) = (scene, true);
        scene.Listening.To<PointTheWayEvent>(wanted =>
        {
            if (Find(wanted.To, scene.Pawn.WorldPosition) is { } target)
                SetOut(scene.Pawn.WorldPosition, target);
        });
    }

    protected override void OnCreated()
    {
        Enabled = false;
        _star.Entity.SetActive(false);
    }

    protected override void OnFrame()
    {
        if (_scene.States.Current is not PlayingState)
        {
            _star.Entity.SetActive(false);
            _stood = 0;
            return;
        }
        if (_star.Entity.Active)
        {
            Fade();
            return;
        }
        (_stood, _hesitates) = IsChildStanding ? (_stood + Time.Delta, _hesitates) : (0, false);
        if (_stood < _secondsOfStanding)
            return;
        _stood = 0;
        LeadOn(_scene.Pawn.WorldPosition);
    }

    private void LeadOn(Vector3 from)
    {
        var target = _leadsTo.Select(kind => Find(kind, from)).FirstOrDefault(static found => found != null);
        if (target?.Get<GraffitiObject>() is { IsAffordable: false })
            target = Find(_paysForWalls, from) ?? target;
        if (target == null)
            return;
        if (IsNear(target, from) && !_hesitates)
            _hesitates = true;
        else
            SetOut(from, target);
    }

    /// <summary>The nearest that the child can run to. Where there is none it has to climb, and the line ends below.</summary>
    private CameraFocusTarget? Find(FtueElementId? kind, Vector3 from)
    {
        var ground = GroundAt(from);
        return CameraFocusTarget.FindClosest(kind, from) is { } nearest ? FindHere(kind) ?? FindHere(_leadsUp) ?? nearest : null;

        CameraFocusTarget? FindHere(FtueElementId? wanted) => CameraFocusTarget.FindClosest(wanted, from, target => GroundAt(target.Target.Position) == ground);
    }

    /// <summary>The same for all places between which one can run.</summary>
    private static int? GroundAt(Vector3 place) => Navigation.Nearest(place)?.Area;

    private void SetOut(Vector3 from, CameraFocusTarget target)
    {
        _star.Entity.SetActive(true);
        _star.Teleport(IsNear(target, from) ? from : PlaceInSight(from));
        _star.Destination = target.Target.Position;
        _line.Clear();
        _line.Play();
    }

    private static bool IsNear(CameraFocusTarget target, Vector3 from) => Vector3.Distance(target.Target.Position, from) < NearEnough;

    /// <summary>At the child's feet where there is no room ahead, or only on top of something.</summary>
    private Vector3 PlaceInSight(Vector3 child)
    {
        var (eye, ahead) = (child + Vector3.UnitY, _scene.Camera.Transform.Forward.Flat().Unit() * InSight);
        return Physics.Ray(eye, ahead.Unit(), out _, InSight) || !Physics.Ray(eye + ahead, -Vector3.UnitY, out var ground, 1.5f) || GroundAt(ground.Point) != GroundAt(child)
            ? child : ground.Point;
    }

    /// <summary>Once the star is there, or finds no way, its line goes out.</summary>
    private void Fade()
    {
        if (_star.PathPending || _star is { HasPath: true, HasReachedEnd: false })
            return;
        _line.Stop();
        if (_line.Count == 0)
            _star.Entity.SetActive(false);
    }
}
