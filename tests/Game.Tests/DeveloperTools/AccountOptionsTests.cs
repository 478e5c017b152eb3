/*
 * Runs the developer options for accounts against the test services: setting a password, logging
 * the report's address and removing children. The tests register an account through Backend first,
 * since the options act on whoever is logged in. Results are read from the log, the clipboard and
 * the backend's own answers.
 */
using Vorn.Core.Tests.Backend;
using Vorn.Core.VornBackend;

namespace Vorn.Core.Tests;

public sealed class AccountOptionsTests : ServicesGameTest
{
    /// <summary>
    /// Makes a new object at each read, so a test whose calls depend on each other has to keep one
    /// in a local.
    /// </summary>
    private InitialProjectDebugOptions Options => new(null!, Backend, Services.Address, null!);

    [Fact]
    public void OnlyAPasswordFromTheSettingsIsGivenToAnAccount()
    {
        OpenContent();
        Run(Backend.RegisterAsync("mum@example.com", "her own word", null, Default, None));
        EnvironmentConfig.Use(static environment => environment.Value.Client.DeveloperPassword = "");
        Assert.False(Run(InitialProjectDebugOptions.Debug_Set_Default_Password(Backend)));
        // The account's own password must still log in after the attempt that returned false; a
        // refused login would fail the test here.
        LogIn("her own word");

        EnvironmentConfig.Use(static environment => environment.Value.Client.DeveloperPassword = "for this test");
        Assert.True(Run(InitialProjectDebugOptions.Debug_Set_Default_Password(Backend)));
        LogIn("for this test");
        Assert.DoesNotContain(Lines, line => line.Message.Contains("for this test"));

        void LogIn(string password) => Run(Backend.LogInWithEmailAsync("mum@example.com", password, null, withoutCookie: true, Default, None));
    }

    [Fact]
    public void TheLogSaysWhereTheReportIsAndNotHowToOpenIt()
    {
        Run(Backend.RegisterAnonymousAsync(null, Default, None));
        Options.Log_Parent_Report_URL();
        FramesUntil(() => Lines.Exists(line => line.Message.StartsWith("Parent report url: http")));
        // The clipboard gets the full address, whose query opens the report. The log may name the
        // address only without that query.
        var secret = new Uri(Clipboard.Text).Query;
        Assert.NotEmpty(secret);
        Assert.DoesNotContain(Lines, line => line.Message.Contains(secret));
    }

    [Fact]
    public void ChildrenAreRemovedOneAfterTheOther()
    {
        Run(Backend.RegisterAnonymousAsync(null, Default, None));
        AddChild("Ada");
        var ben = AddChild("Ben");
        var options = Options;
        options.Remove_2();
        options.Remove_1();
        Assert.Contains(Lines, line => line.Message == "Processing a profile removal already. Ignoring");
        // Nobody stands at the third place, so the way is free again soon.
        FramesUntil(() =>
        {
            // Looks before it calls: once a removal has begun no further Remove_0 may follow, or
            // Ben, who moves up to the first place, could be removed as well.
            if (Lines.Exists(static line => line.Message.StartsWith("Removing profile")))
                return true;
            options.Remove_0();
            return false;
        });
        FramesUntil(() => Run(Backend.GetUserListAsync(Default, None)).Length == 1);
        Assert.Equal(ben, Run(Backend.GetUserListAsync(Default, None))[0].Guid);

        options.SetJunkToken();
        var isUnknown = false;
        RequestBehaviourVorn.OnUnauthorized += Note;
        Assert.Throws<OperationCanceledException>(() => Run(Backend.GetUserListAsync(Default, None)));
        // The event is static, so a handler left on it would outlive this test.
        RequestBehaviourVorn.OnUnauthorized -= Note;
        Assert.True(isUnknown);
        // As a family's that can log in again, not as one that has no other way back.
        Assert.False(Backend.AppBackendRequester.KeepLoginAside());

        void Note() => isUnknown = true;
    }
}
