using System.Collections;

namespace Vorn.Project.Pawn;

/// <summary>Ends a mishap well: control away, splash and sound, screen dark, back to a safe place, control again.</summary>
public sealed class PawnDeathHandler(
    PawnController pawnController, PawnInputController pawnInputController, PawnTeleporter teleporter, HudView? hud, DeathHandlerConfig deathHandlerConfig)
{
    /// <summary>Metres that are looked at for ground to run on: the end of a pier has some, too. And what it is worth to turn one's back to the danger.</summary>
    private const float Farthest = 30, WorthOfTurning = 3;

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
            : DoVFXSequenceAndRespawnPawnWithFade(deathType, atSpawn ? _teleporter.SpawnLocation : FaceLand(_teleporter.SafeRespawn), transitMode));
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
        SeeFromAbove(settings.IsSeenFromAbove);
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
            // First, as it silences whatever the child sounds like.
            _pawnController.TransitMode = transitMode;
            if (Alive(_pawnController.Graphics))
            {
                _pawnController.Graphics.PawnReset();
                _pawnController.Graphics.PawnGraphicsVfx.PlayDeathPostVFX(type);
                _pawnController.Graphics.BackAgain();
            }
            motor.Rigidbody.IsKinematic = false;
            SeeFromAbove(false);
        });
    }

    /// <summary>Turns the child and its camera to where the ground goes on: who still holds the key would run into the same water again.</summary>
    private PawnTeleporter.TeleportData FaceLand(PawnTeleporter.TeleportData place)
    {
        const int Ways = 16;
        var danger = (_pawnController.WorldPosition - place.Position).Flat().Unit();
        var (best, most) = (place.Rotation, float.NegativeInfinity);
        for (var i = 0; i < Ways; i++)
        {
            var turn = Angles.ToRotation(0, i * 360f / Ways, 0);
            var way = Vector3.Transform(Vector3.UnitZ, turn);
            if (GroundAhead(place.Position, way) - WorthOfTurning * Vector3.Dot(way, danger) is var worth && worth > most)
                (best, most) = (turn, worth);
        }
        if (_teleporter.SafeRespawnCamera.Rotation != default)
            _teleporter.SafeRespawnCamera = _teleporter.SafeRespawnCamera with { Rotation = best };
        return place with { Rotation = best };
    }

    /// <summary>Metres until a wall or an edge.</summary>
    private static float GroundAhead(Vector3 feet, Vector3 way)
    {
        const float Deepest = 1;
        var chest = feet + Vector3.UnitY;
        var room = Physics.Ray(chest, way, out var wall, Farthest, LayerMask.Default) ? wall.Distance : Farthest;
        for (var ahead = 1f; ahead < room; ahead++)
            if (!Physics.Ray(chest + way * ahead, -Vector3.UnitY, out _, 1 + Deepest, LayerMask.Default))
                return ahead - 1;
        return room;
    }

    private void SeeFromAbove(bool isAbove)
    {
        if (_pawnInputController.FreeLookCamera is { } camera)
            camera.LooksDown = isAbove;
    }

    private void Revive()
    {
        _isDead = false;
        SeeFromAbove(false);
        // A menu may have stopped the street cleaner before it let go.
        (_pawnController.Motor.Rigidbody.IsKinematic, _pawnController.Motor.InRagdollMode) = (false, false);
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
