/*
 * Sets up a season's boat and passes the child's interaction on as an event. Construct needs an
 * active season and works out once whether the boat should draw attention; marker, icons and
 * highlights all follow that one answer until Construct runs again.
 */
namespace Vorn.Project;

/// <summary>The boat of a season. It calls the child while there is something to get, and home once there is nothing left.</summary>
public sealed class SeasonTravelVesselController : Component
{
    [Authored] public List<SeasonId> AreaSeasonalAssetConfigs = [];
    [Authored] public WorldArMarker ArMarker = null!;
    [Authored] public PointOfInterest PointOfInterest = null!;
    [Authored] public List<Entity> HighlightElements = [];
    [Authored] public Entity? TravelIcon;
    [Authored] public Entity? TravelIconTracked;

    // What the camera shows of the season
    [Authored] public VirtualCamera? SeasonHubIntroCamStepCameraOrNull;
    [Authored] public VirtualCamera? SeasonShopIntroCamStepCameraOrNull;
    [Authored] public VirtualCamera? SeasonAreasReclaimedCamStepCameraOrNull;
    [Authored] public VirtualCamera? SeasonVesselAvailableInHubCamStepCameraOrNull;

    public void Construct(SeasonController seasons, Area area)
    {
        // Must come before the question about unowned content, which reads the current season
        // without a check. On this exit icons and highlights stay as they were.
        if (seasons.CurrentSeasonOrNull is not { } season)
        {
            Log.Error("Called construct on season travel vessel without an active season, shouldn't happen. Bailing.");
            return;
        }
        if (season.SeasonCurrencyConfig.IconSmall is { } icon)
            ArMarker.SetIcon(icon);
        var hasMore = seasons.CurrentSeasonHasUnownedContent;
        // At night the boat is not tracked. In the season's hub it is tracked once everything is
        // bought and won back, to call the child home. In other areas it needs the opposite,
        // something left to get, and a child with enough stars and days played to travel.
        var isTracked = area.TimeOfDay != SceneTimeOfDay.Night && (area.Config == season.HubArea ? !hasMore : hasMore && seasons.CanPlayerAccessSeasonHub);
        PointOfInterest.Tracked = isTracked;
        TravelIconTracked?.SetActive(isTracked);
        TravelIcon?.SetActive(!isTracked);
        HighlightElements.ForEach(thing => thing.SetActive(isTracked));
    }

    public void OnInteract() => new StartSeasonVesselInteractionEvent().Raise();

    protected override void OnCreated() => ArMarker.InteractHandler = () =>
    {
        OnInteract();
        return true;
    };
}
