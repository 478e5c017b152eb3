namespace Vorn.Project;

/// <summary>Tells the player's hand which marker it would use.</summary>
internal static class MarkersPart
{
    public static void Build(GameScene scene, WorldArMarkerManager markers)
    {
        markers.OnHighlightedMarkerChanged += marker =>
        {
            WorldArMarker.CurrentTarget = marker;
            scene.Hud.CurrentWorldInteraction.OnWorldArMarkerUpdated.Raise();
        };
    }
}
