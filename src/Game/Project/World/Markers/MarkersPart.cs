namespace Vorn.Project;

/// <summary>Tells the player's hand which marker it would use: the one that is looked at, or that of the thing in its hands.</summary>
internal static class MarkersPart
{
    public static void Build(GameScene scene, WorldArMarkerManager markers)
    {
        markers.OnHighlightedMarkerChanged += marker =>
        {
            if (!scene.Pawn.IsCurrentlyCarrying)
                Aim(marker);
        };
        scene.Pawn.OnCarryableStateChanged += (carried, isCarried) => Aim(isCarried ? carried?.AttachedMarker : markers.HighlightedMarkerOrNull);

        void Aim(WorldArMarker? marker)
        {
            WorldArMarker.CurrentTarget = marker;
            scene.Hud.CurrentWorldInteraction.OnWorldArMarkerUpdated.Raise();
        }
    }
}
