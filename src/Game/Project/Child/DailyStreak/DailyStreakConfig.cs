using Vorn.Project.Messages;

namespace Vorn.Project;

/// <summary>How long a streak holds, and how the child hears of it. {0} is the number of days.</summary>
public sealed class DailyStreakConfig : Asset
{
    [Authored] public int DaysUntilStreakLoss = 3;

    // The popup for a streak at risk
    [Authored] public PopupView? PopupStreakRiskTemplateReference;
    [Authored] public string StreakRiskTitle = "";
    [Authored] public string StreakRiskMessage = "";
    [Authored] public string StreakRiskButtonText = "";
    [Authored] public AudioEvent? StreakRiskAudioEvent;
    [Authored] public Sprite? StreakRiskSprite;
    [Authored] public Color StreakRiskSpriteBkgColor = Color.White;

    // Announcements
    [Authored] public MessageType? StreakMessageTypeOrNull;
    [Authored] public Entity? OnStreakMessage;
    [Authored] public Entity? StreakSavedMessage;
    [Authored] public string StreakMessageFormat = "<voffset=-14><size=122><font=Phosphate-Solid>{0}</font></size></voffset> DAY STREAK";

    // Widgets
    [Authored] public string StreakSaveHudMessage = "<b>{0}</b> day streak";
    [Authored] public string StreakSaveWidgetText = "";
    [Authored] public string OnStreakWidgetText = "";
    [Authored] public Sprite? StreakWidgetIcon;
    [Authored] public Sprite? StreakSaveWidgetIcon;
}
