/*
 * Authored texts, sounds and references that ActivitySystem reads when it asks about going home,
 * starts a first activity or announces a finished one.
 */
using Vorn.Project.Messages;

namespace Vorn.Project;

/// <summary>What the child is told about activities in general.</summary>
public sealed class ActivitySystemConfig : Asset
{
    [Authored] public MessageType? ActivityFinishedMessageType;
    [Authored] public AssetRef<Sprite> WorldArStarIcon;

    // {0} is the hub's name.
    [Authored] public string AbortActivityTitle = "Cancel Activity?";
    /// <summary>
    /// Goes through string.Format, as the accept text does. The title and the decline text are
    /// shown exactly as written.
    /// </summary>
    [Authored] public string AbortActivityMessage = "Do you want to cancel activity and return to Hub?";
    [Authored] public string AbortActivityAcceptButtonText = "Cancel activity and return to Hub";
    [Authored] public string AbortActivityDeclineButtonText = "Stay and continue activity";
    [Authored] public PopupView? AbortActivityGenericPopupTemplate;
    [Authored] public AudioEvent? AbortActivityAudioEvent;
    [Authored] public FtueId? FirstActivityStartedFtueId;
}
