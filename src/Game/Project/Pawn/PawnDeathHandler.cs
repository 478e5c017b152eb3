using System.Collections;

namespace Vorn.Project.Pawn;

/// <summary>Ends a mishap well: control away, splash and sound, screen dark, back to a safe place, control again.</summary>
public sealed class PawnDeathHandler(
    PawnController pawnController, PawnInputController pawnInputController, PawnTeleporter teleporter, HudView? hud, DeathHandlerConfig deathHandlerConfig)
{
    private readonly PawnController _pawnController = pawnController;
    private readonly PawnInputController _pawnInputController = pawnInputController;
    private readonly PawnTeleporter _teleporter = teleporter;
    private readonly HudView? _hud = hud;
    private readonly DeathHandlerConfig _deathHandlerConfig = deathHandlerConfig;
    private bool _isDead;
    private Routine? _running;

    public bool IsDead => _isDead;

    public void Death(DeathHandlerConfig.PawnDeathType deathType, bool zoneSpawnPoint)
    {
        if (_isDead)
            return;
        _isDead = true;
        var atSpawn = _teleporter.IsSafeRespawnDangerous() || zoneSpawnPoint;
        var transitMode = _pawnController.TransitMode;
        _pawnController.TransitMode = TransitMode.Parkour;
        ShowFood(false);
        if (_pawnController.IsCurrentlyCarrying)
            _pawnController.DiscardCarriedObject();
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
        // A kind of death that nobody has dressed up ends as well as the others.
        var settings = _deathHandlerConfig.DeathTypeSettingsDictionary.GetValueOrDefault(type) ?? new();
        var (motor, graphics) = (_pawnController.Motor, _pawnController.Graphics);
        _pawnInputController.InControl = false;
        if (settings.KillVelocity)
        {
            motor.KillVelocity();
            motor.Rigidbody.IsKinematic = true;
        }
        var effects = default(PawnGraphicsVfx.VFXDeathConfig);
        if (Alive(graphics))
        {
            if (settings.GraphicsAnimationTrigger.Length > 0)
                graphics.SetAnimationTrigger(settings.GraphicsAnimationTrigger);
            effects = graphics.PawnGraphicsVfx.VFXDeathConfigMap.GetValueOrDefault(type);
            graphics.PawnGraphicsVfx.PlayDeathPreVFX(type);
            graphics.PlayAudioEvent(effects?.DeathAudio);
        }
        yield return Wait.Seconds(effects?.PreVfxDuration ?? 0);

        var fadeTime = motor.ResetPositionScreenFadeTime;
        _teleporter.TeleportPawnWithFade(place, effects?.FadeDelay ?? 0, fadeTime, fadeTime, Revive, () =>
        {
            if (Alive(_pawnController.Graphics))
            {
                _pawnController.Graphics.PawnReset();
                _pawnController.Graphics.PawnGraphicsVfx.PlayDeathPostVFX(type);
            }
            _pawnController.TransitMode = transitMode;
            motor.Rigidbody.IsKinematic = false;
        });
    }

    private void Revive()
    {
        _isDead = false;
        _pawnController.Motor.Rigidbody.IsKinematic = false;
        ShowFood(true);
    }

    private void ShowFood(bool shown)
    {
        if (!Alive(_hud))
            return;
        _hud.Food.Entity.SetActive(shown);
        _hud.FoodDesktop.Entity.SetActive(shown);
    }
}
