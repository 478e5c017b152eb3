/*
 * Shows the running league on a board in the world and opens the league view when the board is
 * used. Construct must hand over the controllers first; after that UpdateLeagueDisplay reads them
 * afresh and chooses between hidden, calling for attention and showing the standing. A click
 * records the visit in the league model, so the next update stops the highlighting.
 */
using System.Globalization;

namespace Vorn.Project;

/// <summary>The board in town: calls the child once for each league, and shows how it stands from then on.</summary>
public sealed class LeagueInWorldDisplay : Component
{
    [Authored] public WorldArMarker ArMarker = null!;
    [Authored] public Entity ZeroLeaguePointElementsParent = null!;
    [Authored] public Entity LeagueInProgressElementsParent = null!;
    [Authored] public PointOfInterest LeaguePointOfInterest = null!;
    [Authored] public List<Entity> HighlightElements = [];
    [Authored] public Canvas Canvas = null!;
    [Authored] public Label LeaguePlacementText = null!;
    [Authored] public Label LeagueEndDateText = null!;
    [Authored] public VirtualCamera? NewLeagueStartedCamStepCamera;
    [Authored] public LeagueLeaderboardPlayerWidget RealPlayerLeaderBoardWidget = null!;

    /// <summary>{0} is the number of days.</summary>
    [Authored] public string LeagueEndDateTextFormat = "League ends in {0} days";

    private LeagueController _league = null!;
    private ProfileController _profile = null!;
    private LeagueConfig _config = null!;

    public static void UpdateAll()
    {
        foreach (var board in FindAll<LeagueInWorldDisplay>())
            board.UpdateLeagueDisplay();
    }

    public void Construct(LeagueController league, ProfileController profile, LeagueConfig config) => (_league, _profile, _config) = (league, profile, config);

    public void UpdateLeagueDisplay()
    {
        var isActive = _league.HasActiveLeague;
        // CurrentLeagueOrNull is read behind the check of isActive, which is what the ! counts on.
        var isNew = isActive && !_profile.LeagueModel.CurrentLeagueOrNull!.HasInteractedWithLeagueDisplay;
        ArMarker.Entity.SetActive(isActive);
        Canvas.Entity.SetActive(isActive);
        HighlightElements.ForEach(thing => thing.SetActive(isNew));
        (LeaguePointOfInterest.Enabled, LeaguePointOfInterest.Tracked) = (isActive, isNew);
        if (!isActive)
            return;
        // A new league with 0 points shows the zero-point elements. With 3 points it shows the
        // standing although the highlights stay on, and once visited it shows the standing even at
        // 0.
        var isInProgress = !isNew || _league.CurrentLeaguePoints > 0;
        ZeroLeaguePointElementsParent.SetActive(!isInProgress);
        LeagueInProgressElementsParent.SetActive(isInProgress);
        if (!isInProgress)
            return;
        var placement = _league.CurrentLeaguePlayerPlacement;
        RealPlayerLeaderBoardWidget.Populate(
            _profile.GetUserFacingPlayerTag(GraffitiGameConfig.PlayerTagMaxLength), _league.CurrentLeaguePoints, _config.RewardForPlacement(placement),
            _profile.Character.CurrentCharacterConfig!.IconReference);
        LeagueEndDateText.Text = string.Format(CultureInfo.InvariantCulture, LeagueEndDateTextFormat, _league.DaysFromLeagueEnd);
        LeaguePlacementText.Text = LeagueController.PlacementText(placement);
    }

    /// <summary>
    /// The handler reads the fields at the click, so it may be set before Construct has run. The
    /// visit is recorded before UpdateLeagueDisplay, which would otherwise still find the league
    /// new.
    /// </summary>
    protected override void OnCreated() => ArMarker.InteractHandler = () =>
    {
        _profile.LeagueModel.OnInteractedWithLeagueDisplay();
        _league.LeagueLeaderboardClicked();
        UpdateLeagueDisplay();
        new OpenLeagueViewEvent().Raise();
        return true;
    };
}
