/*
 * Fills the preview at an area's door. Show empties the parent, puts the area's widget there and
 * sets it up either with the icon alone or with progress and reward read from the running
 * GameSceneController; ShowTeaser only loads a picture. Neither keeps anything between calls.
 */
namespace Vorn.Project;

/// <summary>What a child sees of an area before it goes there: its picture, how far it is won back, and the prize at the end.</summary>
internal static class LevelDoorProgress
{
    public static void Show(AreaConfig area, IActivity? next, Transform parent)
    {
        // A copy, since destroying the children may change the list being walked.
        foreach (var old in parent.Children.ToArray())
            Destroy(old.Entity);
        if (area.ProgressionConfig?.LevelProgressionWidget is not { } template)
        {
            if (area.ProgressionConfig == null && (next == null || area.AreaProgressionType == LevelProgressType.NoProgression))
                Log.Error($"No Area progression config set for {area.Name}");
            return;
        }
        var widget = Instantiate(template, parent).Get<LevelProgressionWidget>()!;
        if (next == null || area.AreaProgressionType == LevelProgressType.NoProgression)
        {
            widget.InitializeAsLevelDoorWithoutProgression(next?.Config.Icon);
            return;
        }
        var game = GameSceneController.Instance!;
        var (progress, required) = (game.ActivitySystem.GetAreaProgress(area), area.ProgressionConfig.AmountOfProgressRequiredToCompleteArea);
        var reward = area.AreaCompletionReward;
        // At 9 of 10, a prize the profile cannot take gives way to the fallback; at 10 of 10 the
        // area's own prize stays.
        if (progress < required && !game.Profile.CanAddItem(reward.Item))
        {
            Log.Warning($"Already owned or null-reward for area {area.Name}, displaying fallback reward instead.");
            reward = game.GameConfig.AreaProgressRewardsConfig.FallbackReward;
        }
        widget.InitializeForLevelDoor(
            progress, required, game.WordActivityController.HasCompletedAvailableWordActivities, next.Config.Icon, reward.Item!, reward.Amount, game.GameConfig);
    }

    public static void ShowTeaser(AreaConfig area, SpriteLoaderAsync? picture)
    {
        // A null picture loads nothing and logs nothing. Without an image, only a released area
        // counts as an error.
        if (area.TeaserImage.IsValid)
            picture?.LoadSprite(area.TeaserImage);
        else if (area.IsReleasedInProduction)
            Log.Error($"Missing teaser image on area config {area.Id}");
        else
            Log.Warning($"Missing teaser image on area config {area.Id}");
    }
}
