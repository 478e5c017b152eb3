using Vorn.Core;

namespace Vorn.Gallery.Pages;

/// <summary>A remark below the bar of the day's stars: as high as its one line, and soon gone.</summary>
internal sealed class Remark : OverStreet
{
    protected override void Show()
    {
        Hud(touch: false).ShowMessage("Lovely view! The blue door is down by the water.", null, null, false, false, Content.Current.Get<AudioEvent>("TellDoorBelow"), null);
        Put("words/StarProgress", "top", new(0, 0));
    }
}

/// <summary>A lesson stays until it is done.</summary>
internal sealed class Lesson : OverStreet
{
    protected override void Show() =>
        Hud(touch: false).ShowMessage("Now run to the star!", null, Content.Current.Get<Entity>("tutorial/TipMove"), false, false, Content.Current.Get<AudioEvent>("TellRunToStar"), null);
}

/// <summary>A question that is known by its signs.</summary>
internal sealed class SignedQuestion : OverStreet
{
    protected override void Show()
    {
        var (popup, texts) = (Instantiate(Content.Current.Get<Entity>("interface/SignedPopup")).Get<PopupView>()!, Game.HubWorldConfig);
        (popup.TitleLabel!.Text, popup.MessageLabel!.Text) = (string.Format(texts.ReturnToHubTitle, "Starwick"), string.Format(texts.ReturnToHubMessage, "Starwick"));
        (popup.AcceptButtonLabel!.Text, popup.DeclineButtonLabel!.Text) = (texts.ReturnToHubAcceptButtonText, texts.ReturnToHubDeclineButtonText);
        popup.ConfirmationElements!.SetActive(false);
    }
}
