/*
 * Stores milestones that the game sends for a child, and lets an account's holder read a report
 * about them in a browser. Open gives a caller a link with a signed token that names the account;
 * Show needs nothing but that token, turns it back into the account and hands over to the report
 * page.
 */
using System.Text.Json;

namespace Vorn.Services;

/// <summary>A moment of play that parents may like to hear of.</summary>
internal sealed record Milestone(string? EventId, DateTimeOffset EventDt, string? Type, JsonElement Data);

/// <summary>Collects what happened in play and shows it to the parents.</summary>
internal sealed class ReportEndpoints(Database database, Tokens tokens, ReportPage page)
{
    /// <summary>
    /// Open signs with this word and Show reads with it, so both must use the same one.
    /// </summary>
    private const string Purpose = "report";

    public void Map(IEndpointRouteBuilder api, IEndpointRouteBuilder pages)
    {
        api.MapPost("/nuvira/report/{guid}", Keep);
        api.MapGet("/nuvira/report/access", Open);
        pages.MapGet("/report", Show);
    }

    private async Task<IResult> Keep(ReportedChild child, HttpRequest request)
    {
        var milestones = await EventBatch.Read<Milestone>(request);
        await database.Write(connection =>
        {
            // Entries that are null or lack an id or a type are left out, and the rest of the
            // batch is still stored.
            foreach (var milestone in milestones.Where(milestone => milestone is { EventId: not null, Type: not null }))
            {
                // A row that clashes with a stored one is skipped instead of failing the whole
                // batch.
                connection.Run($"""
                    INSERT OR IGNORE INTO milestones (event, child, type, at, data)
                    VALUES ({milestone.EventId}, {child.Child.Guid}, {milestone.Type}, {milestone.EventDt.UtcDateTime}, {milestone.Data.ToString()})
                    """);
            }
        });
        return Answer.Nothing;
    }

    private IResult Open(Caller caller, HttpRequest request)
    {
        var token = tokens.Sign(Purpose, TimeSpan.FromHours(1), new() { ["account"] = caller.Account.Guid });
        return Answer.Json(new { Url = $"{Page.Root(request.HttpContext)}/report?token={token}" });
    }

    /// <summary>
    /// A token that can't be read and an account that is no longer found lead to the same closing
    /// page.
    /// </summary>
    private IResult Show(string token) =>
        tokens.Read(Purpose, token) is { } claims && database.Read(connection => Account.Find(connection, claims.GetProperty("account").GetString()!)) is { } account
        ? page.Show(account.Id)
        : Page.Show("This page has closed itself", "<p>It was open for an hour. Open it again in the game: parents' area, <b>Progress report</b>.</p>");
}
