/*
 * Sends JSON requests to one address and returns the parsed answer, or throws an exception that
 * the caller shapes through a delegate. Send tries with the user's present token and, when that is
 * refused, has the user renew it and tries a second time. SendOnce does the exchange, waiting
 * frame by frame until the request is done or Patience has run out, and sorts the outcome by
 * status and body.
 */
using System.Diagnostics;
using System.Text;
using System.Text.Json;

namespace Vorn.Core.VornCloudStore;

/// <summary>Exchanges JSON with the database service.</summary>
public sealed class DatabaseConnection(string address)
{
    /// <summary>How long a call may take before the player is asked.</summary>
    public static TimeSpan Patience { get => GameLoop.Current.Get<Limit>().Patience; set => GameLoop.Current.Get<Limit>().Patience = value; }

    public string Address { get; } = address;

    public static IReadOnlyDictionary<string, string> Headers(string? idToken) =>
        idToken == null ? new Dictionary<string, string>() : new Dictionary<string, string> { ["authorization"] = $"Bearer {idToken}" };

    /// <param name="user">Who asks. When his sign-in has ended, he signs in again and the same is sent once more.</param>
    /// <param name="fail">Makes the failure from a message and a code.</param>
    public async Task<JsonElement> Send(string method, string path, string? body, DatabaseUser? user, Func<string, int, Exception> fail)
    {
        // Kept from before the call, because Renew signs in again only while the user still holds
        // the refused token; if another call has replaced it meanwhile, that newer one is used.
        var token = user?.IdToken;
        try
        {
            return await SendOnce(method, path, body, token, fail);
        }
        catch (DocumentException failure) when (failure.ErrorCode == DatabaseError.Unauthenticated && token != null)
        {
            if (!await user!.Renew(token))
                throw;
            // Outside the try, so a second refusal goes to the caller instead of starting another
            // renewal.
            return await SendOnce(method, path, body, user.IdToken, fail);
        }
    }

    private async Task<JsonElement> SendOnce(string method, string path, string? body, string? idToken, Func<string, int, Exception> fail)
    {
        using var request = new WebRequest(Address + path, method) { Body = body == null ? null : Encoding.UTF8.GetBytes(body) };
        if (body != null)
            request.SetHeader("Content-Type", "application/json");
        foreach (var (name, value) in Headers(idToken))
            request.SetHeader(name, value);
        request.Send();
        var start = Stopwatch.GetTimestamp();
        while (!request.IsDone)
        {
            // Checked once a frame. This throws TimeoutException and not what fail makes, so Send
            // doesn't take it for a refused token.
            if (Stopwatch.GetElapsedTime(start) > Patience)
                throw new TimeoutException("The database does not answer.");
            await Frames.Next();
        }
        if (request.Result == WebResult.Success)
            return Read(request.Text) ?? throw fail("The database gave an answer that is no JSON.", DatabaseError.Unavailable);
        // A 401 whose body has code 16 and a message fails with code 16, which lets Send renew the
        // token if fail makes a DocumentException. With status 0, or from 500 on, the body is
        // ignored and the code is Unavailable.
        if (request.Status is > 0 and < 500 && Read(request.Text) is { ValueKind: JsonValueKind.Object } error
            && error.TryGetProperty("code", out var code) && error.TryGetProperty("message", out var message))
            throw fail(message.GetString() ?? "", code.GetInt32());
        throw fail("The database can't be reached.", DatabaseError.Unavailable);
    }

    private static JsonElement? Read(string text)
    {
        try
        {
            using var document = Json.Parse(text);
            // The clone stays readable after the parsed document is disposed at the end of this
            // block.
            return document.RootElement.Clone();
        }
        catch (JsonSyntaxException)
        {
            return null;
        }
    }

    private sealed class Limit
    {
        public TimeSpan Patience = TimeSpan.FromSeconds(30);
    }
}
