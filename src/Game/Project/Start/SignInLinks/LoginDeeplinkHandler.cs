/*
 * Keeps one waiting link in two shapes, as it came and as it was read. Start registers
 * HandleDeeplink, which waits for DeeplinkBlocker, reads the link and, once EnableFlowControl was
 * called, raises an event for a Deeplink session. That session's DeeplinkBI takes the link through
 * ConsumeAndHandleCachedDeeplinkDataAsync, which empties the cache, asks the player and reads the
 * link again. Both ways share one cancellation source, so whichever begins last cancels the other.
 */
using Vorn.Core.Deeplinking;

namespace Vorn.Project;

/// <summary>
/// Recognises the links that sign this device in, keeps the newest while the game must not be interrupted, and asks for a session
/// that follows it.
/// </summary>
public sealed partial class LoginDeeplinkHandler(
    GameContext context, VornDeeplinkSystem vornDeeplinkSystem, LoginDeeplinkHandlerConfig config, SchoolsAuthTokenSignInController? schoolToken)
{
    private const string LogPrefix = "VornDeeplinkHandler : ";

    /// <summary>
    /// The link as it came, kept so that it can be read a second time when it is consumed.
    /// </summary>
    private VornDeeplinkData? _cachedDeeplinkData;
    private DeeplinkSignInData _deeplinkSignInData;
    /// <summary>
    /// Belongs to the latest handling or consuming; Restart cancels it before putting a new one in
    /// its place.
    /// </summary>
    private CancellationTokenSource? _cts;
    private bool _hasFlowControl;

    private ProjectAnalytics Analytics => context.Analytics;
    private PopupViewController Popups => context.PopupViewController;

    public bool HasCachedDeeplinkData => _deeplinkSignInData.IsValid;

    public void Start() => vornDeeplinkSystem.AddDeeplinkHandler(data => HandleDeeplink(data).Forget());

    /// <summary>From the first session on a link asks for a session of its own.</summary>
    public void EnableFlowControl()
    {
        Log.Info(LogPrefix + "flowcontrol granted");
        _hasFlowControl = true;
    }

    public void ClearCache() => (_cachedDeeplinkData, _deeplinkSignInData) = (null, default);

    /// <summary>The link that waits, once whoever plays here has agreed to what it changes. Invalid when there is nothing to do.</summary>
    public async Task<DeeplinkSignInData> ConsumeAndHandleCachedDeeplinkDataAsync(CancellationToken ct)
    {
        var token = Restart(ct);
        Log.Info(LogPrefix + "ConsumeAndHandleCachedDeeplinkDataAsync");
        // Taken and cleared before the first await, so a link is handed over once, even when it is
        // then declined or cancelled.
        var (data, link) = (_deeplinkSignInData, _cachedDeeplinkData);
        ClearCache();
        Log.Info($"{LogPrefix}cached data is {data}");
        try
        {
            if (!data.IsValid || link == null || !await ProcessDeeplinkData(data, token))
                return default;
            // A newer link may have filled the cache since the answer. Stopping here keeps the
            // lines below from overwriting and clearing it.
            token.ThrowIfCancellationRequested();
            // Much may have happened since the link came.
            ReadLink(link, startsSession: false);
            // The second read takes the redirect address and config as they are now. Whether the
            // link was asked for is kept from the first read, which has already taken the expected
            // answer. A link that is no longer understood leaves the default, and so stays
            // invalid.
            var fresh = _deeplinkSignInData with { WasAskedFor = data.WasAskedFor };
            ClearCache();
            return fresh;
        }
        catch (Exception failure)
        {
            if (failure is not OperationCanceledException)
                Log.Exception(failure);
            // Declined, cancelled and failed all look alike to the caller, as data with IsValid
            // false. DeeplinkBI checks its own token to tell when it was cancelled.
            return default;
        }
    }

    private CancellationToken Restart(CancellationToken ct)
    {
        _cts?.Cancel();
        _cts = CancellationTokenSource.CreateLinkedTokenSource(ct);
        return _cts.Token;
    }

    private async Task HandleDeeplink(VornDeeplinkData link)
    {
        // Tied to the application instead of a session, because a link can come outside of one and
        // may wait longer than one lasts.
        var token = Restart(GlobalCancellationSources.ApplicationQuit.Token);
        // Looks again each frame. A link that comes meanwhile cancels this wait before anything is
        // cached, so the newest one wins.
        while (context.DeeplinkBlocker.IsBlockingDeeplinkHandling)
        {
            await Frames.Next(token);
            token.ThrowIfCancellationRequested();
        }
        _cachedDeeplinkData = link;
        // Before flow control is granted the link is only kept, and HasCachedDeeplinkData shows
        // that it waits.
        ReadLink(link, startsSession: _hasFlowControl);
    }

    private void ReadLink(VornDeeplinkData link, bool startsSession)
    {
        var schools = context.SignInProviders;
        // The first reader that takes the link ends the search. A school token link without its
        // token or profile counts as not taken, and goes on to the comparison below.
        if (TryReadSchoolLink(schools.SignInWithCleverProviderOrNull, link, startsSession) || TryReadSchoolLink(schools.SignInWithWondeControllerOrNull, link, startsSession)
            || TryReadSchoolLink(schools.SignInWithEdlinkControllerOrNull, link, startsSession) || TryReadSchoolToken(link, startsSession))
            return;
        var names = context.ParentToChildDeeplinkHandler.Config;
        if (link.DeeplinkValue != names.DeeplinkContentKey)
            return;
        if (!context.ParentToChildDeeplinkHandler.DeeplinkingAvailable)
        {
            Log.Info(LogPrefix + "skipping handling for parent to child as it is disabled through config");
            return;
        }
        Analytics.Onboarding("parent_to_child_deeplink_received");
        ReadToken(link, DeeplinkSignInHandler.ParentToChild, names.AccessTokenName, names.ChildProfileQueryTokenName, names.AccountGuidTokenName, "parent_to_child_login", startsSession);
    }

    private bool TryReadSchoolLink(SchoolsServiceSignInController? controller, VornDeeplinkData link, bool startsSession)
    {
        // A service without a controller or settings matches no link, so the next reader gets its
        // turn.
        if (controller?.SchoolsServiceSignInSettings is not { } settings || link.DeeplinkValue != settings.DeeplinkContentValue)
            return false;
        Analytics.Onboarding(settings.AnalyticsPrefix + "_deeplink_received");
        var code = link.DeeplinkDict[settings.ResponseTypeValue];
        // A school code names neither account nor profile. Compare therefore treats it as another
        // account's whenever somebody is signed in.
        var data = new DeeplinkSignInData
        {
            RedirectURL = Uri.EscapeDataString(controller.GetRedirectLink()),
            AnalyticsUserId = Analytics.AnalyticsUserId,
            DeeplinkSignInHandler = settings.HandlerType,
            WasAskedFor = SchoolsServiceSignInController.TakeExpectedAnswer(),
        };
        // SignIn reads the code from the field of its own handler, so a new service needs a case
        // both here and there.
        switch (settings.HandlerType)
        {
            case DeeplinkSignInHandler.Clever:
                data.CleverAuthCode = code;
                break;
            case DeeplinkSignInHandler.Wonde:
                data.WondeAuthCode = code;
                break;
            case DeeplinkSignInHandler.EdLink:
                data.EdLinkAuthCode = code;
                break;
            default:
                Log.Info($"{LogPrefix}No handling found for {settings.HandlerType}!");
                // The default has no handler and is invalid, so a session begun for it falls back
                // to AppStart in DeeplinkBI.
                data = default;
                break;
        }
        Keep(data, settings.AnalyticsPrefix + "_login", startsSession);
        return true;
    }

    private bool TryReadSchoolToken(VornDeeplinkData link, bool startsSession)
    {
        if (schoolToken?.Settings is not { } settings || link.DeeplinkValue != settings.DeeplinkContentValue)
            return false;
        Analytics.Onboarding(settings.AnalyticsPrefix + "_deeplink_received");
        return ReadToken(link, settings.HandlerType, settings.AccessTokenName, settings.ProfileGuidTokenName, settings.AccountGuidTokenName, settings.AnalyticsPrefix + "_login", startsSession);
    }

    /// <summary>
    /// Token and profile are required, while the account may be missing and then counts as a
    /// different one. WasAskedFor stays false, so on an empty device DeeplinkBI asks before keeping
    /// the account.
    /// </summary>
    private bool ReadToken(VornDeeplinkData link, DeeplinkSignInHandler handler, string tokenName, string profileName, string accountName, string step, bool startsSession)
    {
        var (token, profile) = (link.DeeplinkDict.GetValueOrDefault(tokenName), link.DeeplinkDict.GetValueOrDefault(profileName));
        if (string.IsNullOrEmpty(token) || string.IsNullOrEmpty(profile))
        {
            Log.Info("Missing authToken token or profileGuid in deeplink - bailing");
            // Drops what an earlier link may have left, so that it isn't taken for the content of
            // this one.
            _deeplinkSignInData = default;
            return false;
        }
        Keep(new() { AuthToken = token, ProfileGuid = profile, AccountGuid = link.DeeplinkDict.GetValueOrDefault(accountName), DeeplinkSignInHandler = handler }, step, startsSession);
        return true;
    }

    /// <summary>
    /// Stores the data before raising the event, because the session that follows looks for it
    /// here. The second read passes false for startsSession; otherwise consuming a link would ask
    /// for yet another session.
    /// </summary>
    private void Keep(DeeplinkSignInData data, string step, bool startsSession)
    {
        _deeplinkSignInData = data;
        if (!startsSession)
            return;
        Analytics.Onboarding(step);
        new StartNewSessionEvent(SessionActionType.Deeplink, null).Raise();
    }
}
