/*
 * Each late frame measures the goon's distance to the main camera and decides whether it rests.
 * LODCheck hands the answer to the behaviour runner each time, but path follower and animation
 * hear of it only when it differs from _isActive. Without a main camera nothing is decided and the
 * last state stays.
 */
namespace Vorn.Project;

/// <summary>Lets a goon rest that nobody would miss: far away always, in between while no camera sees it.</summary>
public sealed class GoonLodHandler : Component
{
    [Authored] private float _alwaysActiveDistance;
    [Authored] private float _pausedAtDistance = 35;

    private NpcBehaviourRunner _runner = null!;
    private GoonAnimationHandler _animationHandler = null!;
    private PathFollower? _follower;
    private List<Renderer> _goonRenderers = [];
    private bool _isActive = true;

    public void LODCheck(Vector3 camera)
    {
        var isActive = !ShouldBePaused(Vector3.DistanceSquared(camera, Transform.Position));
        _runner.IsPaused = !isActive;
        if (isActive != _isActive)
            ApplyActiveState(isActive);
    }

    protected override void OnCreated() =>
        (_runner, _animationHandler, _follower) = (Get<NpcBehaviourRunner>()!, Get<GoonAnimationHandler>()!, Get<PathFollower>());

    // The figure hangs on its bones by now.
    protected override void OnStarted() => _goonRenderers = GetAllInChildren<Renderer>();

    protected override void OnLateFrame()
    {
        if (Camera.Main is { } camera)
            LODCheck(camera.Transform.Position);
    }

    private bool ShouldBePaused(float distanceSquared)
    {
        // Tested first, so a near goon stays awake whatever the other distance says. Squares are
        // compared to spare a root: with the default 35, a goon 40 away has 1600 against 1225 and
        // rests.
        if (distanceSquared <= _alwaysActiveDistance * _alwaysActiveDistance)
            return false;
        if (distanceSquared >= _pausedAtDistance * _pausedAtDistance)
            return true;
        foreach (var renderer in _goonRenderers)
            if (Alive(renderer) && renderer.IsSeen)
                return false;
        return true;
    }

    private void ApplyActiveState(bool isActive)
    {
        _isActive = isActive;
        // A goon in ragdoll mode keeps its follower off even on waking.
        if (_follower != null)
            _follower.Enabled = isActive && !_animationHandler.InRagdollMode;
        _animationHandler.SetDisabledByLod(!isActive);
    }
}
