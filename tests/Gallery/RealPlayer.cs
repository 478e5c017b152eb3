/*
 * Sets the game's player into a page and joins by hand the parts it works with. Add makes the
 * player from its template, loads a body for it, connects the input to a hidden HUD, and gives the
 * pawn a teleporter and a death handler before placing it. The order matters where one part is
 * passed to the next, as the body needs the pawn's graphics root and the death handler needs the
 * teleporter.
 */
using Vorn.Project.Pawn;

namespace Vorn.Gallery;

/// <summary>The game's own player, with keys, camera, body and all it can do, but nothing else of the game.</summary>
internal static class RealPlayer
{
    public static PawnController Add(Vector3 at, float facing = 0)
    {
        // The sound manager is shared through its static Instance, so a further player doesn't
        // bring a second one.
        if (Core.UIAudioManager.Instance == null)
            Instantiate(Content.Current.Get<Entity>("sound/Sound"));
        var player = Instantiate(Content.Current.Template("PlayerAlone"));
        var (pawn, hands) = (player.GetInChildren<PawnController>()!, player.GetInChildren<PawnInputController>()!);
        var game = Content.Current.Get<GameConfig>("GameConfig");
        var body = new PawnGraphicsController(game, pawn.PawnGraphicsRoot, isMenuContext: false);
        // Both handlers are attached before RefreshModel, so a body that is ready at once is still
        // registered with the pawn.
        body.OnPawnGraphicsFullyLoaded += (graphics, _) => pawn.RegisterPawnGraphics(graphics);
        body.OnVehicleLoaded += pawn.SetEquippedVehicle;
        body.RefreshModel(game.DefaultCharacters[0].ItemId, null);

        // Construct asks for a HUD, so one is made and then switched off when the input is ready,
        // to keep it off the page.
        var hud = Instantiate(Content.Current.Template("Hud")).Get<HudView>()!;
        var input = player.GetInChildren<GameInput>()!;
        input.Construct(hud, pawn, hands);
        input.SetActionMapEnabledState(GameInput.ActionMaps.PawnActions, true);
        input.SetDisabledInputState(GameInput.DisabledInput.None, "gallery");
        hands.InControl = true;
        hud.Entity.SetActive(false);

        player.GetInChildren<WorldArMarkerManager>()!.OnHighlightedMarkerChanged += static marker => WorldArMarker.CurrentTarget = marker;
        var fader = Instantiate(Content.Current.Get<Entity>("interface/ScreenFader")).Get<ScreenFaderView>()!;
        // The spawn location equals the starting place, so the teleporter holds the same spot and
        // facing that Teleport uses below.
        var teleporter = pawn.Motor.Teleporter = new(pawn, hands, fader) { SpawnLocation = new(at, Angles.ToRotation(0, facing, 0)) };
        pawn.DeathHandler = new(pawn, hands, teleporter, null, game.DeathHandlerConfig);
        pawn.Teleport(at, Angles.ToRotation(0, facing, 0));
        return pawn;
    }
}
