/*
 * Turns streak counts into what the child sees, with texts, pictures and templates from the
 * config. A streak at risk goes to the widget and to a popup, a kept or saved one to a queued
 * message. It holds no state: the counter comes in with each call.
 */
using System.Globalization;
using Vorn.Project.Messages;

namespace Vorn.Project;

/// <summary>The streak on the HUD.</summary>
public sealed class DailyStreakInGameView(DailyStreakConfig config, DailyStreakWidget? atRiskWidget, HudView hud)
{
    /// <summary>
    /// Without a widget in the scene this and HideAtRiskHud do nothing.
    /// </summary>
    public void ShowAtRiskHud(int counter) => atRiskWidget?.SetStreak(config.StreakRiskSprite, config.StreakSaveHudMessage, counter);

    public void HideAtRiskHud() => atRiskWidget?.Hide();

    public void ShowStreakRiskPopup(int counter, Action onDone) => hud.OpenAcceptPopup(
        config.PopupStreakRiskTemplateReference, config.StreakRiskMessage.Replace("{0}", counter.ToString(CultureInfo.InvariantCulture)), onDone,
        config.StreakRiskTitle, config.StreakRiskButtonText, config.StreakRiskAudioEvent, ShowPicture);

    public void ShowOnStreakAnnouncement(int counter) => Announce(config.OnStreakMessage, counter);

    public void ShowStreakSavedAnnouncement(int counter) => Announce(config.StreakSavedMessage, counter);

    /// <summary>
    /// Handed to OpenAcceptPopup as a callback, since the picture can be set only on a popup that
    /// exists. Popups without this module stay as they are.
    /// </summary>
    private void ShowPicture(PopupView popup)
    {
        if (popup.Get<AmbientNpcConversationPopupViewModule>() is not { } module)
            return;
        // With no sprite configured the picture's entity is switched off.
        module.Sprite!.Entity.SetActive(config.StreakRiskSprite != null);
        module.Sprite.Sprite = config.StreakRiskSprite;
        module.SpriteImageColorOverride!.Color = config.StreakRiskSpriteBkgColor;
    }

    /// <summary>
    /// A config without the template means no announcement.
    /// </summary>
    private void Announce(Entity? template, int counter)
    {
        if (template == null)
            return;
        new ShowMessageEvent
        {
            // The text is put in by the callback once the message exists, with the counter as it
            // was when the announcement was asked for.
            MessageType = config.StreakMessageTypeOrNull,
            MessageTemplate = template,
            OnMessageInstantiated = message => message.PrepareWithText(string.Format(CultureInfo.InvariantCulture, config.StreakMessageFormat, counter)),
            QueueIfNotActive = true,
            DetachFromHud = true,
        }.Raise();
    }
}
