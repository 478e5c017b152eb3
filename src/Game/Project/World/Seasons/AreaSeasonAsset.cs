/*
 * Switches an entity on or off for a given season by looking the season up in two authored lists.
 */
namespace Vorn.Project;

/// <summary>An object that is there in some seasons only, or gone in some.</summary>
public sealed class AreaSeasonAsset : Component
{
    [Authored] public List<SeasonId> EnableForSeasons = [];
    [Authored] public List<SeasonId> DisableForSeasons = [];

    public void SetActiveState(SeasonId activeSeason)
    {
        // In the enable list only, the entity goes on; in the disable list only, off. In neither,
        // it keeps the state it had.
        var (enable, disable) = (EnableForSeasons.Contains(activeSeason), DisableForSeasons.Contains(activeSeason));
        if (enable && disable)
            Log.Error(
                $"This AreaSeasonAsset '{Name}' is configured to both enable and disable for active season with Id: {activeSeason.Id}. Will not touch active state as a result.");
        else if (enable || disable)
            Entity.SetActive(enable);
    }
}
