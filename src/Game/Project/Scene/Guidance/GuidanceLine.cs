using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>
/// For a child that stands about: a little star sets out from its feet and draws a line along the streets, to what is most
/// worth doing. It takes nothing away from the child and asks for no answer.
/// </summary>
public sealed class GuidanceLine : Component
{
    /// <summary>Who stands in front of it already needs no line.</summary>
    private const float NearEnough = 6;

    /// <summary>Of the first kind that there is anything of, the nearest.</summary>
    [Authored] private List<FtueElementId> _leadsTo = [];
    [Authored] private PathFollower _star = null!;
    [Authored] private ParticleSystem _line = null!;
    [Authored] private float _secondsOfStanding = 8;

    private GameScene _scene = null!;
    private float _stood;

    private bool IsChildStanding => _scene.Input.IsInputEnabled(GameInput.DisabledInput.Movement) && _scene.Screens.ActivePopupsCount == 0
        && _scene.Pawn.Motor is { Grounded: true, IsGrinding: false, CurrentMoveInput.HasMoveInput: false };

    public void Construct(GameScene scene) => (_scene, Enabled) = (scene, true);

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
        _stood = IsChildStanding ? _stood + Time.Delta : 0;
        if (_stood < _secondsOfStanding)
            return;
        _stood = 0;
        SetOut(_scene.Pawn.WorldPosition);
    }

    private void SetOut(Vector3 from)
    {
        var target = _leadsTo.Select(kind => CameraFocusTarget.FindClosest(kind, from)).FirstOrDefault(static found => found != null);
        if (target == null || Vector3.Distance(target.Target.Position, from) < NearEnough)
            return;
        _star.Entity.SetActive(true);
        _star.Teleport(from);
        _star.Destination = target.Target.Position;
        _line.Clear();
        _line.Play();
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
