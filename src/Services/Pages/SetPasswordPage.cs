/*
 * Lets somebody choose a new password with a token from a link. The GET shows a form that carries
 * the token in a hidden field, and the POST reads it back from there, checks the password,
 * exchanges the token for an account and stores the password.
 */
namespace Vorn.Services;

/// <summary>The page behind the link in the password mail.</summary>
internal sealed class SetPasswordPage(Vouchers vouchers, AccountEndpoints accounts)
{
    public void Map(IEndpointRouteBuilder app)
    {
        app.MapGet("/set-password", (string token) => Form(token, "Please choose a new password."));
        app.MapPost("/set-password", Set);
    }

    private static IResult Form(string token, string text) => Page.Show("New password", $"""
        <p>{Page.Text(text)}</p>
        <form method="post"><input type="hidden" name="token" value="{Page.Text(token)}">
        <input type="password" name="password" autocomplete="new-password" required autofocus> <button>Save</button></form>
        """);

    private async Task<IResult> Set(HttpRequest request)
    {
        var form = await request.ReadFormAsync();
        var (token, password) = (form["token"].ToString(), form["password"].ToString());
        // Checked before the token is taken: a refused password brings the form back with the
        // reason and the same token, ready for another try.
        if (AccountEndpoints.WhyPasswordIsRefused(password) is { } reason)
            return Form(token, reason);
        var account = await vouchers.Take(Mailbox.SetPassword, token);
        if (account == null)
            return Page.Show("New password", "<p>This link is too old or was used already. Please ask for a new one in the game.</p>");
        await accounts.SetPassword(account, password);
        return Page.Show("New password", "<p>Your new password is saved. You can log in with it now.</p>");
    }
}
