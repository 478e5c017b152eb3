/*
 * Runs the account backend against the test service, from registering and restarting to signing
 * out. Run waits for each asynchronous call and lets its exception through, so a test reads as a
 * plain sequence. Services.Switches makes the service fail or go offline, and Popups records what
 * the player would see and presses the button. Logins are kept in Preferences under a key made
 * from the service address, which is how a login outlives the backend object that made it.
 */
using Vorn.Core.VornBackend;
using Vorn.Core.VornBackend.Generated.Model;

namespace Vorn.Core.Tests.Backend;

public sealed class AccountTests : ServicesGameTest
{
    [Fact]
    public void AnAnonymousFamilySurvivesARestartAndGrows()
    {
        var seen = new List<bool>();
        Backend.AppBackendRequester.OnAuthenticationState += payload => seen.Add(payload != null);
        Run(Backend.RegisterAnonymousAsync("analytics", Default, None));
        var child = AddChild("Ada");

        UseDevice("first");
        Backend = StartBackend();
        // The new backend has made no request yet, so it can know the login only from what was
        // stored.
        Assert.True(Backend.IsLoggedIn);
        var account = Run(Backend.GetAccountDataAsync(Default, None));
        Assert.Equal(("ANONYMOUS", "analytics", AccountType.halvery), (account.Email, account.DdnaId, account.AccountType));
        Assert.Equal(Backend.AccessTokenPayload!.AccountGuid, account.Guid);

        Run(Backend.UpdateUserAsync(new VornUserUpdate { ReadingAge = 8.5 }, child, Default, None));
        Run(Backend.UpdateGamerTagAsync("Ada1", child, Default, None));
        var other = AddChild("Ben");
        // "ADA1" collides with "Ada1" because tags are compared without regard to case. The
        // refusal carries alternatives for the caller to offer.
        var taken = Assert.Throws<DuplicateErrorException>(() => Run(Backend.UpdateGamerTagAsync("ADA1", other, Default, None)));
        Assert.Contains("alternatives", taken.ToString());
        // Ben's tag is still null: the refused update left nothing behind. His 9 is the reading
        // age he was created with, while Ada's 8.5 comes from the update above.
        Assert.Equal([("Ada", 8.5, "Ada1"), ("Ben", 9, null)], Run(Backend.GetUserListAsync(Default, None)).Select(user => (user.Name, user.ReadingAge!.Value, user.GamerTag)));
        Run(Backend.RemoveUserAsync(other, Default, None));
        Assert.Throws<NotFoundErrorException>(() => Run(Backend.GetSpecificUserAsync(other, Default, None)));

        // The login has to be put aside before signing out, which ends it. Taking it back restores
        // the same account without a new registration.
        Assert.True(Backend.AppBackendRequester.KeepLoginAside());
        Run(Backend.SignOutAsync(None));
        Assert.False(Backend.IsLoggedIn);
        // The one entry comes from registering. Neither the second backend nor the sign-out has
        // told this listener anything.
        Assert.Equal([true], seen);
        Assert.True(Backend.AppBackendRequester.TakeLoginBack());
        Assert.Equal(account.Guid, Run(Backend.GetAccountDataAsync(Default, None)).Guid);
    }

    [Fact]
    public void AChildWhoseAnswerGotLostIsMadeOnce()
    {
        Run(Backend.RegisterAnonymousAsync(null, Default, None));
        // The service creates the child but its answer is lost, so the player gets one popup and
        // the request is repeated. The repeat must be recognised, or the family would have two
        // children called Ada.
        Services.Switches.LoseNextAnswer();
        AddChild("Ada");
        Assert.Single(Popups.Shown);
        Assert.Single(Run(Backend.GetUserListAsync(Default, None)));
    }

    [Fact]
    public void ASecondGameOnTheSameFolderIsAnotherDevice()
    {
        string stored;
        using (UserIdentifier.Claim())
        {
            stored = UserIdentifier.InstallId;
            // A claim belongs to one holder at a time, and a second attempt gets null. After that
            // the id differs from the stored one but stays the same from one read to the next.
            // Once the claim is released, the next holder gets the stored id again.
            Assert.Null(UserIdentifier.Claim());
            Assert.NotEqual(stored, UserIdentifier.InstallId);
            Assert.Equal(UserIdentifier.InstallId, UserIdentifier.InstallId);
        }
        using (UserIdentifier.Claim())
            Assert.Equal(stored, UserIdentifier.InstallId);
    }

    [Fact]
    public void AStoppedServiceIsTriedAgainWhenThePlayerSaysSo()
    {
        Run(Backend.RegisterAnonymousAsync(null, Default, None));
        Services.Switches.Offline = true;
        // The first popup makes the count 1, so the service stays offline and the retry fails. The
        // second makes it 2, which brings the service back, and the third attempt succeeds.
        Popups.BeforePress = () => Services.Switches.Offline = Popups.Shown.Count < 2;
        Assert.NotNull(Run(Backend.GetAccountDataAsync(Default, None)).Guid);
        Assert.Equal(Enumerable.Repeat("Network Error:\nPlease check your connection... [Retry]", 2), Popups.Shown);

        Services.Switches.FailNext();
        // Without retries the failure reaches the caller after a single popup, which offers OK
        // instead of Retry.
        Assert.Throws<ServerErrorException>(() => Run(Backend.GetAccountDataAsync(RequestBehaviourVorn.GetNoRetries(), None)));
        Assert.Equal("Server Error:\nPlease try again... [OK]", Popups.Shown[2]);
    }

    [Fact]
    public void AWrongPasswordIsTheCallersBusinessAndALostLoginEverybodys()
    {
        var unauthorized = 0;
        void Count() => unauthorized++;
        // The event is static, so the handler has to be taken off again or it would go on counting
        // in later tests.
        RequestBehaviourVorn.OnUnauthorized += Count;
        Run(Backend.RegisterAsync("ada@example.org", "right password", null, Default, None));
        var cookie = AppBackendRequester.GetCookie(Services.Address);
        Assert.Throws<UnauthorizedErrorException>(() => Run(Backend.LogInWithEmailAsync("ada@example.org", "wrong password", null, true, Default, None)));
        Run(Backend.LogInWithEmailAsync("ada@example.org", "right password", null, withoutCookie: true, Default, None));
        // The wrong password raised an exception for its caller but no event. The cookie is still
        // the one from registering, as neither the failed login nor the one made withoutCookie
        // replaced it.
        Assert.Equal((0, cookie), (unauthorized, AppBackendRequester.GetCookie(Services.Address)));

        Preferences.Set(AppBackendRequester.GetPreferenceKeyFromUrl(Services.Address), "access_token=e30.e30.forged");
        // Here the stored login itself is refused, which no caller can mend. The request ends as
        // cancelled and the event fires once.
        Assert.ThrowsAny<OperationCanceledException>(() => Run(Backend.GetAccountDataAsync(Default, None)));
        RequestBehaviourVorn.OnUnauthorized -= Count;
        Assert.Equal(1, unauthorized);
    }

    [Fact]
    public void AnswersAreCountedOnce()
    {
        Run(Backend.RegisterAnonymousAsync(null, Default, None));
        var child = AddChild("Ada");
        var words = Run(Backend.GetWordEngineContentAsync<Dictionary<string, object>>(child, "US", DateTime.UtcNow.AddHours(5), 3, Default, None));
        Assert.Equal(3, words.Count);
        var now = DateTime.UtcNow;
        var answer = new WordInteractionEvent
        {
            TargetId = words[0]["id"].ToString(),
            Success = true,
            StartDt = now,
            EndDt = now,
            Activity = "AssembleSyllables",
            EventId = Guid.NewGuid().ToString(),
        };
        // The batch is written once and sent twice, so both requests carry the same EventId. The
        // service has to count it once for the total to be 1.
        var batch = $"[{Json.Write(answer, omitNulls: true)}]";
        for (var i = 0; i < 2; i++)
            Run(Backend.SendUserActivity(child, batch, RequestBehaviourVorn.GetNoErrorHandlingNoUI(), None));
        Assert.Equal(1, Run(Backend.GetWordStatsAsync(child, Default, None)).PractisedTotal);

        var started = new NuviraGameEventContainer { EventId = Guid.NewGuid().ToString(), EventDt = now, Type = "sessionStarted", Data = new SessionStarted { StartDt = now } };
        Assert.DoesNotContain("EventName", Json.Write(started));
        Run(Backend.PostNuviraGameEvent(child, $"[{Json.Write(started)}]", RequestBehaviourVorn.GetNoErrorHandlingNoUI(), None));
    }

    [Fact]
    public void NoSecretReachesTheLog()
    {
        const string Password = "my secret password";
        Run(Backend.RegisterAsync("ada@example.org", Password, null, Default, None));
        var child = AddChild("Ada");
        var cookie = AppBackendRequester.GetCookie(Services.Address);
        var oneTime = Run(Backend.GetOneTimeToken(Default, None)).Token!;
        var services = Run(Backend.GetServicesTokenAsync("analytics", "player token", None));
        var (_, auth) = SignInToDatabase(child);
        var idToken = Run(auth.GetIdToken());
        Run(Backend.AuthenticateWithToken(oneTime, Default, None));
        // A one-time token works once. The refusal here and the network failure below send the
        // same token through two more paths that could write it to the log.
        Assert.Throws<UnauthorizedErrorException>(() => Run(Backend.AuthenticateWithToken(oneTime, Default, None)));
        Services.Switches.Offline = true;
        Assert.Throws<NetworkException>(() => Run(Backend.AuthenticateWithToken(oneTime, RequestBehaviourVorn.GetNoRetries(), None)));
        Services.Switches.Offline = false;
        // An answer of an unexpected shape is written to the log whole.
        Assert.Throws<JsonShapeException>(() => Run(Backend.AppBackendRequester.GetAsync<List<int>>("/v3-1/nuvira/data", null, Default, None)));

        var log = string.Join("\n", Lines.Select(line => line.Message + line.Stack));
        // Shows that the log does hold requests with a cookie. Without this, the checks below
        // would also pass on an empty log.
        Assert.Contains("access_token=obfuscated", log);
        foreach (var secret in new[] { Password, AppBackendRequester.GetAccessTokenFromCookie(cookie)!, oneTime, services.AccessToken!, "player token", idToken, "eyJ" })
            Assert.DoesNotContain(secret, log);
    }
}
