namespace Vorn.Project;

/// <summary>Where a door leads, the marker that takes the child there, and the place in front of it for who comes back.</summary>
public sealed class AreaDoorTeleporter : Component
{
    [Authored] public WorldArMarker ArMarker = null!;
    [Authored] public Entity PawnSpawnLocation = null!;
    [Authored] public AreaConfig TargetArea = null!;

    /// <summary>Asked before the child leaves. Without it the door takes the child at once.</summary>
    [Authored] public AreaTeleporterConfig? Question;

    public void Leave(HudView hud, Action travel)
    {
        ArMarker.SetActive(false);
        if (Question == null)
            travel();
        else
            hud.OpenQueryPopup(Question.Popup, string.Format(Question.TravelMessage, TargetArea.PrettyName), travel, () => ArMarker.SetActive(true),
                acceptButtonText: Question.AcceptMessage, declineButtonText: Question.DeclineMessage);
    }

    // The way back is found by this name, so it must be the only one.
    protected override void OnCreated() => PawnSpawnLocation.Name += TargetArea?.Name;
}

/// <summary>What a door asks who wants to go through it. {0} is the place behind it.</summary>
public sealed class AreaTeleporterConfig : Asset
{
    [Authored] public PopupView? Popup;
    [Authored] public string TravelMessage = "";
    [Authored] public string AcceptMessage = "Nice! Lets go!";
    [Authored] public string DeclineMessage = "Nah. Another time!";
}

/// <summary>Tells what lies behind a door.</summary>
public sealed class DoorSign : Component
{
    [Authored] public Label DoorSignText = null!;
}
