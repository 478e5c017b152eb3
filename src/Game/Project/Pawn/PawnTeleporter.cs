using System.Collections;

namespace Vorn.Project.Pawn;

/// <summary>Moves the pawn behind a faded screen, and remembers where it stood safely.</summary>
public sealed class PawnTeleporter(PawnController pawnController, PawnInputController pawnInputController, ScreenFaderView screenFader)
{
    /// <summary>Quick returns in a row after which the safe place itself is taken for the danger.</summary>
    private const int MostQuickReturns = 2;

    /// <summary>Seconds. Who is in trouble again within them has come back badly, however short the fall was.</summary>
    private const double LeastQuickTime = 2;

    private readonly PawnController _pawnController = pawnController;
    private readonly PawnInputController _pawnInputController = pawnInputController;
    private readonly ScreenFaderView _screenFader = screenFader;

    /// <summary>What the running teleport still owes its callers.</summary>
    private Action? _unfinished;
    private Routine? _journey;
    private int _deathCountInShortTime;
    private double _timeOfLastReturn = double.NegativeInfinity;

    public readonly record struct TeleportData(Vector3 Position, Quaternion Rotation)
    {
        public TeleportData(Transform place) : this(place.Position, place.Rotation) { }
    }

    /// <param name="FreelookCameraY">0 on the camera's bottom orbit, 1 on the top one.</param>
    public readonly record struct CameraTeleportData(Quaternion Rotation, float FreelookCameraY);

    public TeleportData NextSafeRespawnCandidate { get; set; }

    /// <summary>The place recorded before the latest, which may be the very edge the pawn fell from.</summary>
    public TeleportData SafeRespawn { get; set; }
    public CameraTeleportData NextSafeRespawnCamera { get; set; }
    public CameraTeleportData SafeRespawnCamera { get; set; }

    /// <summary>Where pawns begin in the current zone.</summary>
    public TeleportData SpawnLocation { get; set; }

    public void RecordSafeSpawnPosition(TeleportData pawnData, Quaternion cameraRotation)
    {
        (SafeRespawn, SafeRespawnCamera) = (NextSafeRespawnCandidate, NextSafeRespawnCamera);
        NextSafeRespawnCandidate = pawnData;
        NextSafeRespawnCamera = new(cameraRotation, _pawnInputController.FreeLookCamera?.Height.Value ?? 0.5f);
    }

    /// <summary>Asked once at each death and each rescue: counts those that follow the last return sooner than a fall back down takes.</summary>
    public bool IsSafeRespawnDangerous()
    {
        var drop = MathF.Abs(SafeRespawn.Position.Y - _pawnController.WorldPosition.Y);
        var quick = Math.Max(2.5 * drop / MathF.Abs(Physics.Gravity.Y), LeastQuickTime);
        _deathCountInShortTime = Time.RealNow - _timeOfLastReturn < quick ? _deathCountInShortTime + 1 : 0;
        if (_deathCountInShortTime <= MostQuickReturns)
            return false;
        _deathCountInShortTime = 0;
        return true;
    }

    /// <summary>For a pawn that hangs in the air. Refused like any respawn.</summary>
    public bool Rescue() => _pawnInputController.InControl && Respawn(IsSafeRespawnDangerous() ? SpawnLocation : SafeRespawn, null);

    /// <summary>Refused, and answered with false, while the player is not in control.</summary>
    public bool RespawnToLastKnownGoodPositionWithFade(Action? onFadeInCallback) => Respawn(SafeRespawn, onFadeInCallback);

    /// <inheritdoc cref="RespawnToLastKnownGoodPositionWithFade"/>
    public bool RespawnAtZoneSpawnLocationWithFade(Action? onFadeInCallback) => Respawn(SpawnLocation, onFadeInCallback);

    /// <param name="fadeOutDurationOverride">0 takes the time of the motor's configuration; so does the one for fading in.</param>
    /// <param name="onFadeIn">The picture is clear again.</param>
    /// <param name="onFadeOut">The screen is covered and the pawn stands at its new place.</param>
    public void TeleportPawnWithFade(TeleportData data, float fadeDelay, float fadeOutDurationOverride, float fadeInDurationOverride, Action? onFadeIn, Action? onFadeOut)
    {
        Cancel();
        _pawnInputController.InControl = false;
        _unfinished = () =>
        {
            onFadeOut?.Invoke();
            onFadeIn?.Invoke();
        };
        var usual = _pawnController.Motor.ResetPositionScreenFadeTime;
        _journey = _pawnController.Start(Travel(
            data, fadeDelay, fadeOutDurationOverride > 0 ? fadeOutDurationOverride : usual, fadeInDurationOverride > 0 ? fadeInDurationOverride : usual, onFadeIn, onFadeOut));
    }

    /// <summary>Ends a running teleport where it is, and nobody goes on waiting for it: another one begins, or its area is left.</summary>
    public void Cancel()
    {
        _journey?.Stop();
        // Whoever is asked something before the next place is there would find it below the cover.
        if (_unfinished != null)
            _screenFader.FadeIn(0, null);
        Finish();
    }

    /// <summary>Keeps the time itself: a look at the sights fades the same screen, and the fader forgets whom it has interrupted.</summary>
    private IEnumerator Travel(TeleportData data, float delay, float fadeOut, float fadeIn, Action? onFadeIn, Action? onFadeOut)
    {
        _screenFader.FadeOut(delay, fadeOut, null);
        yield return Wait.Seconds(delay + fadeOut);
        // Before the first safe place there is no camera to go back to.
        _pawnController.Motor.Teleport(data.Position, data.Rotation, SafeRespawnCamera.Rotation == default ? null : SafeRespawnCamera);
        _pawnController.Motor.KillVelocity();
        _unfinished = onFadeIn;
        onFadeOut?.Invoke();
        _screenFader.FadeIn(fadeIn, null);
        yield return Wait.Seconds(fadeIn);
        _pawnInputController.InControl = true;
        _timeOfLastReturn = Time.RealNow;
        Finish();
    }

    private void Finish()
    {
        var owed = _unfinished;
        _unfinished = null;
        owed?.Invoke();
    }

    private bool Respawn(TeleportData place, Action? onFadeIn)
    {
        if (!_pawnInputController.InControl)
            return false;
        TeleportPawnWithFade(place, 0, 0, 0, onFadeIn, () => _pawnController.Graphics?.BackAgain());
        return true;
    }
}
