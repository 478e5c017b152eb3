using Microsoft.AspNetCore.WebUtilities;

namespace Vorn.Services;

/// <summary>Stands in for the sign-in page of a school provider: whoever opens it picks who to be and is sent back to the game with a code.</summary>
internal sealed class AuthorisePage(OutsideLogins outside)
{
    private static readonly (string Id, string Role, string Name)[] People =
    [
        ("mia", "STUDENT", "Mia, class 3b"), ("noah", "STUDENT", "Noah, class 3b"), ("ms-reed", "TEACHER", "Ms Reed, teacher"),
    ];

    public void Map(IEndpointRouteBuilder app) => app.MapGet("/authorise/{provider}/{variant?}", async (AccountType provider, HttpRequest request) =>
    {
        var redirect = request.Query["redirect_uri"].ToString();
        if (!Uri.TryCreate(redirect, UriKind.Absolute, out var address) || address.Scheme is "javascript" or "data" or "vbscript")
            throw ServiceFailure.Invalid("redirect_uri", "This is no address to go back to.");
        var kind = request.Query["response_type"].ToString();
        var links = new List<string>();
        foreach (var (id, role, name) in People)
        {
            var code = await outside.MakeSchoolCode(new($"{provider}:{id}", provider, role), redirect);
            links.Add($"""<a class="piece" href="{Page.Text(QueryHelpers.AddQueryString(redirect, kind, code))}">{Page.Text(name)}</a>""");
        }
        return Page.Show("Who are you?", $"<p>Your choice takes you back to the game.</p>{string.Concat(links)}");
    });
}
