/*
 * Builds made-up links and sends them through HandleDeeplink, the same way that real ones take, so
 * waiting, reading and the session event can be tried without a second device or a school service.
 */
namespace Vorn.Project;

/// <summary>Links as they would come from outside, for developers. Nobody can sign in with them.</summary>
public sealed partial class LoginDeeplinkHandler
{
    private const string NoGuid = "00000000-0000-0000-0000-000000000000";

    public void DebugTriggerCleverDeeplink() => Trigger("login_with_clever", new() { ["code"] = "00000000000000000000" });

    public void DebugTriggerParentToChildDeeplink()
    {
        // The parameter names come from the config, but the kind is spelled out and must equal
        // DeeplinkContentKey for ReadLink to take the link.
        var names = context.ParentToChildDeeplinkHandler.Config;
        Trigger("parent-to-child-deeplink", new() { [names.AccessTokenName] = NoGuid, [names.ChildProfileQueryTokenName] = NoGuid, [names.AccountGuidTokenName] = NoGuid });
    }

    public void DebugTriggerSchoolAuthTokenSignIn()
    {
        // Without a school controller the default names still let the link be built, but
        // TryReadSchoolToken then declines it.
        var names = schoolToken?.Settings ?? new();
        Trigger("login_with_school_auth_token", new() { [names.AccessTokenName] = NoGuid, [names.ProfileGuidTokenName] = NoGuid, [names.AccountGuidTokenName] = NoGuid });
    }

    private void Trigger(string kind, Dictionary<string, string> pairs)
    {
        (pairs["deep_link_value"], pairs["pid"], pairs["c"]) = (kind, kind, kind);
        (pairs["af_xp"], pairs["af_dp"]) = ("custom", "rovlexgame://");
        HandleDeeplink(new(kind, pairs)).Forget();
    }
}
