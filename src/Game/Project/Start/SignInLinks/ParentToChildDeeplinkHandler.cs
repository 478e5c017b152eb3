using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>Makes the link with which a parent hands a child to another device.</summary>
public sealed class ParentToChildDeeplinkHandler(
    ScreenViewController screenViewController, ParentToChildDeeplinkHandlerConfig config, AccountController accountController, AppBackend appBackend, ProjectAnalytics analytics, string redirectUri)
{
    public bool DeeplinkingAvailable => config.Available;
    public ParentToChildDeeplinkHandlerConfig Config => config;

    /// <summary>Empty when no link could be made; whoever asked has read why.</summary>
    public async Task<string> GetUrlForChildProfileSharingAsync(string profileGuid, CancellationToken ct)
    {
        try
        {
            var token = await appBackend.GetOneTimeToken(RequestBehaviourVorn.GetDefault(), ct);
            return URLQueryHelper.AppendKeyValuesToUrl(
            [
                new(config.AccessTokenName, token.Token ?? ""),
                new(config.ChildProfileQueryTokenName, profileGuid),
                new(config.AccountGuidTokenName, accountController.AccountGuid ?? ""),
                new("deep_link_value", config.DeeplinkContentKey),
            ], redirectUri);
        }
        catch (Exception failure)
        {
            if (failure is not OperationCanceledException)
                Log.Exception(failure);
            return "";
        }
    }

    public void PopupQRView(string link)
    {
        // An empty code would look like a good one.
        if (link.Length == 0)
            return;
        analytics.Onboarding("profile_sharing_view_opened");
        screenViewController.PopupTemplate(config.DeeplinkSharingView, view =>
        {
            view.CreateQRCodeFromStringValue(link);
            view.ShareButton.onClick.Add(() => view.CreateAndOpenShareLink(link, HandleShared));
            view.CloseButton.onClick.Add(screenViewController.HideLatest);
        });
    }

    /// <summary>The widget is there only with somebody to hand over.</summary>
    public void Wire(DeeplinkSharingWidget widget, string? profileGuid, CancellationToken ct)
    {
        widget.Entity.SetActive(DeeplinkingAvailable && profileGuid != null);
        if (profileGuid != null)
            widget.Construct(profileGuid);
        var work = new PressedWork();
        widget.OpenProfileSharingButton.onClick.Add(() => work.Begin(async () =>
        {
            var link = await GetUrlForChildProfileSharingAsync(widget.ProfileGuid, ct);
            // It opens the account, and is for nobody who comes after the parent.
            if (Alive(widget))
                PopupQRView(link);
        }));
    }

    private void HandleShared(ShareResult result, string target)
    {
        if (!Enum.IsDefined(result))
            throw new ArgumentOutOfRangeException(nameof(result), $"Share result value {(int)result} not defined!");
        analytics.Onboarding("share_button_clicked");
        Log.Info($"ParentToChildDeeplinkHandler :  Share result {result} Share target {target}");
    }
}
