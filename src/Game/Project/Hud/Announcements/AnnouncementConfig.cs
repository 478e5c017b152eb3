using System.Globalization;

namespace Vorn.Project;

/// <summary>A short banner that any code can raise.</summary>
public sealed class AnnouncementConfig : Asset
{
    /// <summary>May hold {0} and {1}.</summary>
    [Authored] public string Message = "";
    [Authored] public Color BackgroundColor = Palette.Gold;
    [Authored] public Color FontColor = Palette.Ink;
    /// <summary>Names a banner of its own kind; empty for the usual line of text.</summary>
    [Authored] public string TemplateOverrideName = "";
    [Authored] public AudioEvent? Audio;
    [Authored] public bool DetachFromHUD;

    public void RaiseGameEvent() => new ShowHudAnnouncementEvent(this, "").Raise();

    public void RaiseGameEventWithMessageFormat(params object[] arguments) =>
        new ShowHudAnnouncementEvent(this, string.Format(CultureInfo.CurrentCulture, Message, arguments)).Raise();
}

/// <param name="MessageOverride">Empty for the message of the configuration.</param>
public sealed record ShowHudAnnouncementEvent(AnnouncementConfig Config, string MessageOverride) : IGameEvent;
