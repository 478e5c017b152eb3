namespace Vorn.Core.VornBackend;

/// <summary>The login: one cookie text in the preferences, from which each request takes its token.</summary>
public sealed partial class AppBackendRequester
{
    private const string _kHeaderKeyAccessToken = "x-access-token";
    private const string TokenKey = "access_token=";

    /// <summary>Raised when somebody is logged in who wasn't, or the other way round.</summary>
    public event Action<AccessTokenPayload?>? OnAuthenticationState;

    /// <summary>Who is logged in; none when nobody is.</summary>
    public AccessTokenPayload? AccessTokenPayload
    {
        get
        {
            try
            {
                return GetAccessTokenPayloadFromCookie(GetCookie(_vornAuthPlatformUri));
            }
            catch (Exception failure) when (IsUnreadable(failure))
            {
                Log.Error($"{LogPrefix}The stored login can't be read. It counts as logged out.");
                return null;
            }
        }
    }

    public void InvokeLoginStateChange() => OnAuthenticationState?.Invoke(AccessTokenPayload);

    /// <summary>Forgets the login as soon as no request is under way that still needs it.</summary>
    public async Task SignOutAsync(CancellationToken ct)
    {
        Log.Info(LogPrefix + "Clearing login data");
        while (_pendingRequests > 0)
        {
            await Frames.Next();
            ct.ThrowIfCancellationRequested();
        }
        var wasLoggedIn = AccessTokenPayload != null;
        Preferences.Delete(GetPreferenceKeyFromUrl(_vornAuthPlatformUri));
        if (wasLoggedIn)
            OnAuthenticationState?.Invoke(null);
    }

    public async Task HandleSetCookieAsync(WebRequest request, CancellationToken ct)
    {
        if (request.ResponseHeaders is not { } headers)
        {
            Log.Warning($"{LogPrefix}No response headers found. Ignoring. WebRequest result: {request.Result}");
            return;
        }
        if (headers.TryGetValue("set-cookie", out var cookie))
            StoreCookie(request.Url, cookie);
        else if (_debugMode)
            Log.Info(LogPrefix + "No set-cookie found");
        if (headers.TryGetValue("clear-site-data", out var clear) && clear == "cookies")
        {
            Log.Info($"{LogPrefix}Sign-out triggered by server on request for url: {Secrets.Mask(request.Url)}");
            await SignOutAsync(ct);
        }
    }

    public static IReadOnlyDictionary<string, string> AddAccessTokenHeader(IReadOnlyDictionary<string, string>? headers, string accessToken)
    {
        var all = new OrderedDictionary<string, string> { [_kHeaderKeyAccessToken] = accessToken };
        foreach (var (name, value) in headers ?? new Dictionary<string, string>())
            all.Add(name, value);
        return all;
    }

    /// <summary>The services answer at another address now; who is logged in stays so.</summary>
    public static void MoveLogin(string fromUrl, string toUrl)
    {
        Move(GetPreferenceKeyFromUrl(fromUrl), GetPreferenceKeyFromUrl(toUrl));
        Move(GetAsideKey(fromUrl), GetAsideKey(toUrl));
        Move(GetFormerKey(fromUrl), GetFormerKey(toUrl));
    }

    /// <summary>
    /// Somebody is about to log in instead of whoever is logged in now, who may have no other way back. So the present login stays at hand,
    /// also when the game is closed meanwhile.
    /// </summary>
    public void HoldLogin() => Preferences.Set(GetFormerKey(_vornAuthPlatformUri), GetCookie(_vornAuthPlatformUri));

    /// <summary>The new login is good.</summary>
    public void ForgetHeldLogin() => Preferences.Delete(GetFormerKey(_vornAuthPlatformUri));

    /// <summary>The new login came to nothing, and whoever was logged in before is so again. False when nobody was.</summary>
    public bool ReturnToHeldLogin()
    {
        var before = AccessTokenPayload;
        if (!Move(GetFormerKey(_vornAuthPlatformUri), GetPreferenceKeyFromUrl(_vornAuthPlatformUri)))
            return false;
        if (before == null)
            InvokeLoginStateChange();
        return true;
    }

    /// <summary>
    /// A refused login of an anonymous family is its only way back, so it outlives the sign-out that follows and is tried again
    /// at the next start. False when the family can sign in by other means.
    /// </summary>
    public bool KeepLoginAside()
    {
        if (AccessTokenPayload is not { AuthType: AuthType.Anonymous })
            return false;
        Preferences.Set(GetAsideKey(_vornAuthPlatformUri), GetCookie(_vornAuthPlatformUri));
        return true;
    }

    /// <summary>True when a login was kept aside and nobody else has logged in since.</summary>
    public bool TakeLoginBack()
    {
        if (AccessTokenPayload != null)
            return false;
        Move(GetAsideKey(_vornAuthPlatformUri), GetPreferenceKeyFromUrl(_vornAuthPlatformUri));
        return AccessTokenPayload != null;
    }

    public static string GetCookie(string url) => Preferences.GetText(GetPreferenceKeyFromUrl(url));

    public static string GetPreferenceKeyFromUrl(string url) => WebRequestUtilities.GetHostName(url) + ".set-cookie";

    public static string? GetAccessTokenFromCookie(string? cookieData)
    {
        if (string.IsNullOrEmpty(cookieData))
            return null;
        var start = cookieData.IndexOf(TokenKey, StringComparison.Ordinal);
        if (start < 0)
        {
            Log.Error("Missing access_token in cookie data. This is unexpected.");
            return null;
        }
        start += TokenKey.Length;
        // A comma begins the next cookie, where the server sent several.
        var end = cookieData.AsSpan(start).IndexOfAny(';', ',');
        return end < 0 ? cookieData[start..] : cookieData.Substring(start, end);
    }

    public static AccessTokenPayload? GetAccessTokenPayloadFromCookie(string? cookieData) =>
        GetAccessTokenFromCookie(cookieData) is { Length: > 0 } token ? JsonWebToken.ReadPayload<AccessTokenPayload>(token) : null;

    /// <summary>
    /// Only a readable login may replace the stored one: a proxy's own cookie must not cost an anonymous child its account.
    /// </summary>
    private void StoreCookie(string url, string cookie)
    {
        if (!cookie.Contains(TokenKey, StringComparison.Ordinal) || !IsReadable(cookie))
        {
            Log.Warning(LogPrefix + "Ignoring a cookie that holds no login.");
            return;
        }
        var before = AccessTokenPayload;
        Preferences.Set(GetPreferenceKeyFromUrl(url), cookie);
        if (_debugMode)
            Log.Info($"{LogPrefix}Setting cookie: {Secrets.Hidden}");
        var after = AccessTokenPayload;
        if (before == null != (after == null))
            OnAuthenticationState?.Invoke(after);
    }

    private static string GetAsideKey(string url) => GetPreferenceKeyFromUrl(url) + ".aside";

    private static string GetFormerKey(string url) => GetPreferenceKeyFromUrl(url) + ".former";

    /// <summary>At every moment it is stored at least once. False when there is nothing to move.</summary>
    private static bool Move(string from, string to)
    {
        var value = Preferences.GetText(from);
        if (value.Length > 0)
            Preferences.Set(to, value);
        Preferences.Delete(from);
        return value.Length > 0;
    }

    private static bool IsReadable(string cookie)
    {
        try
        {
            return GetAccessTokenPayloadFromCookie(cookie) != null;
        }
        catch (Exception failure) when (IsUnreadable(failure))
        {
            return false;
        }
    }

    private static bool IsUnreadable(Exception failure) => failure is JsonSyntaxException or JsonShapeException;
}
