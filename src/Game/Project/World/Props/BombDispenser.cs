using System.Collections;

namespace Vorn.Project;

/// <summary>A rack of bombs: one for each press, and each comes back some time after it went off.</summary>
public sealed class BombDispenser : Component
{
    [Authored] private WorldArMarker _arMarker = null!;
    [Authored] private List<CarryableBomb> _bombs = [];

    /// <summary>Shown in the rack; as many as are left.</summary>
    [Authored] private List<MeshRenderer> _bombVisuals = [];
    [Authored] private List<Transform> _bombVisualsRespawnPoints = [];
    [Authored] private float _refillDelay = 1;

    private readonly HashSet<CarryableBomb> _ready = [];
    private PawnController? _pawnController;
    private bool _isHandingOut;

    public bool BombAvailable => _ready.Count > 0;

    public void Interact()
    {
        _pawnController ??= FindFirst<PawnController>();
        // A second press in the same moment must not take another.
        if (_isHandingOut || _pawnController is not { IsCurrentlyCarrying: false } || _bombs.Find(_ready.Contains) is not { } bomb)
            return;
        _ready.Remove(bomb);
        Refresh();
        Start(HandOut(bomb));
    }

    public void BombExploded(CarryableBomb bomb)
    {
        // Who leaves the town with one in hand leaves the rack behind for good.
        if (Entity.ActiveInScene)
            Start(Refill(bomb));
    }

    protected override void OnStarted()
    {
        foreach (var bomb in _bombs)
        {
            _ready.Add(bomb);
            bomb.OnExploded += BombExploded;
            bomb.Entity.SetActive(false);
        }
        _arMarker.InteractHandler = () =>
        {
            Interact();
            return true;
        };
        Refresh();
    }

    protected override void OnDisabled() => _isHandingOut = false;

    private IEnumerator HandOut(CarryableBomb bomb)
    {
        _isHandingOut = true;
        bomb.Entity.SetActive(true);
        yield return null;
        bomb.ResetBomb();
        bomb.ResetFragments();
        _isHandingOut = false;
        _pawnController!.ProcessInteractedCarryable(bomb.CarryableObject);
    }

    private IEnumerator Refill(CarryableBomb bomb)
    {
        yield return Wait.Seconds(_refillDelay);
        bomb.CarryableObject.OnRespawnInstant();
        _ready.Add(bomb);
        Refresh();
    }

    private void Refresh()
    {
        _arMarker.Interactable = BombAvailable;
        for (var i = 0; i < _bombVisuals.Count; i++)
        {
            var visual = _bombVisuals[i];
            if (!visual.Enabled && i < _bombVisualsRespawnPoints.Count)
                visual.Transform.Place(_bombVisualsRespawnPoints[i].Position, _bombVisualsRespawnPoints[i].Rotation);
            visual.Enabled = i < _ready.Count;
        }
    }
}
