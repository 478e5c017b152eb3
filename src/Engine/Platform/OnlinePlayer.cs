namespace Vorn.Engine;

/// <summary>The player service refused the sign-in.</summary>
public sealed class PlayerSignInException(string message) : Exception(message);

/// <summary>The player service could not be reached or did not understand.</summary>
public sealed class PlayerRequestException(string message) : Exception(message);

/// <summary>Stands in for the online player service: it knows who plays on this device, and nothing leaves the machine.</summary>
public static class OnlinePlayer
{
    private const string StoredKey = "online-player";

    /// <summary>None when signed out.</summary>
    public static string? AccessToken { get => Here.AccessToken; private set => Here.AccessToken = value; }

    /// <summary>The next sign-in fails with this, for tests of the road behind it.</summary>
    public static Exception? NextFailure { get => Here.NextFailure; set => Here.NextFailure = value; }

    private static State Here => GameLoop.Current.GetLasting<State>();

    /// <summary>The player of the last time, or a new one when he was forgotten.</summary>
    public static Task SignInAnonymously()
    {
        if (TakeFailure() is { } failure)
            return Task.FromException(failure);
        if (!Preferences.Has(StoredKey))
            Preferences.Set(StoredKey, Guid.NewGuid().ToString("N"));
        AccessToken = Preferences.GetText(StoredKey);
        return Task.CompletedTask;
    }

    public static Task SignIn(string accessToken, string sessionToken)
    {
        var failure = TakeFailure() ?? (accessToken.Length == 0 || sessionToken.Length == 0 ? new PlayerSignInException("There is no token to sign in with.") : null);
        if (failure != null)
            return Task.FromException(failure);
        AccessToken = accessToken;
        return Task.CompletedTask;
    }

    public static void SignOut(bool forgetPlayer)
    {
        AccessToken = null;
        if (forgetPlayer)
            Preferences.Delete(StoredKey);
    }

    private static Exception? TakeFailure()
    {
        var failure = NextFailure;
        NextFailure = null;
        return failure;
    }

    private sealed class State
    {
        public string? AccessToken;
        public Exception? NextFailure;
    }
}
