using System.Collections;

namespace Vorn.Project.Pawn;

/// <summary>Ends a mishap well: control away, screen dark, back to a safe place, control again.</summary>
public sealed class PawnDeathHandler(PawnController pawnController, PawnInputController pawnInputController, PawnTeleporter teleporter, DeathHandlerConfig? deathHandlerConfig)
{
    /// <summary>Quick deaths in a row after which the safe place itself is taken for the danger.</summary>
    private const int MostQuickDeaths = 2;

    /// <summary>A new death within this time is a quick one, however short the fall was.</summary>
    private const double LeastQuickTime = 2;

    private readonly PawnController _pawnController = pawnController;
    private readonly PawnInputController _pawnInputController = pawnInputController;
    private readonly PawnTeleporter _teleporter = teleporter;
    private readonly DeathHandlerConfig? _deathHandlerConfig = deathHandlerConfig;
    private bool _isDead;
    private int _deathCountInShortTime;
    private double _timeSinceLastDeath;
    private Routine? _running;

    public bool IsDead => _isDead;

    public void Death(DeathHandlerConfig.PawnDeathType deathType, bool zoneSpawnPoint)
    {
        if (_isDead)
            return;
        _isDead = true;
        CheckInfiniteDeath();
        var transitMode = _pawnController.TransitMode;
        _pawnController.TransitMode = TransitMode.Parkour;
        if (_pawnController.IsCurrentlyCarrying)
            _pawnController.DiscardCarriedObject();
        var atSpawn = zoneSpawnPoint || _deathCountInShortTime > MostQuickDeaths;
        if (_deathCountInShortTime > MostQuickDeaths)
            _deathCountInShortTime = 0;
        _running = _pawnController.Start(deathType == DeathHandlerConfig.PawnDeathType.DeathDefault
            ? Respawn(atSpawn, transitMode)
            : DoVFXSequenceAndRespawnPawnWithFade(deathType, atSpawn ? _teleporter.SpawnLocation : _teleporter.SafeRespawn, transitMode));
    }

    /// <summary>The area goes away under a dying pawn: it lives on in the next one.</summary>
    public void Cancel()
    {
        if (!_isDead)
            return;
        _running?.Stop();
        Revive();
    }

    /// <summary>Falling out of the world needs no scene, only a way back.</summary>
    private IEnumerator Respawn(bool atSpawn, TransitMode transitMode)
    {
        // While a message holds the player the fall goes on; the way back waits for control.
        while (!(atSpawn ? _teleporter.RespawnAtZoneSpawnLocationWithFade(Done) : _teleporter.RespawnToLastKnownGoodPositionWithFade(Done)))
            yield return null;

        void Done()
        {
            _pawnController.TransitMode = transitMode;
            Revive();
        }
    }

    private IEnumerator DoVFXSequenceAndRespawnPawnWithFade(DeathHandlerConfig.PawnDeathType type, PawnTeleporter.TeleportData place, TransitMode transitMode)
    {
        var settings = _deathHandlerConfig?.DeathTypeSettingsDictionary.GetValueOrDefault(type) ?? new();
        var (motor, graphics) = (_pawnController.Motor, _pawnController.Graphics);
        _pawnInputController.InControl = false;
        if (settings.KillVelocity)
        {
            motor.KillVelocity();
            motor.Rigidbody.IsKinematic = true;
        }
        if (Alive(graphics) && settings.GraphicsAnimationTrigger.Length > 0)
            graphics.SetAnimationTrigger(settings.GraphicsAnimationTrigger);

        var fadeTime = motor.ResetPositionScreenFadeTime;
        yield return null;
        _teleporter.TeleportPawnWithFade(place, 0, fadeTime, fadeTime, Revive, () =>
        {
            if (Alive(_pawnController.Graphics))
                _pawnController.Graphics.PawnReset();
            _pawnController.TransitMode = transitMode;
            motor.Rigidbody.IsKinematic = false;
        });
    }

    private void Revive()
    {
        _isDead = false;
        _pawnController.Motor.Rigidbody.IsKinematic = false;
        _timeSinceLastDeath = Time.RealNow;
    }

    /// <summary>Counts deaths that follow each other sooner than the fall back down would take.</summary>
    private void CheckInfiniteDeath()
    {
        var drop = MathF.Abs(_teleporter.SafeRespawn.Position.Y - _pawnController.WorldPosition.Y);
        var quick = Math.Max(2.5 * drop / MathF.Abs(Physics.Gravity.Y), LeastQuickTime);
        var isQuick = _timeSinceLastDeath > 0 && Time.RealNow - _timeSinceLastDeath < quick;
        _deathCountInShortTime = isQuick ? _deathCountInShortTime + 1 : 0;
    }
}
