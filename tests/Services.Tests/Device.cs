/*
 * Plays the game's part towards the services: it builds the requests, adds the logins it holds and
 * turns each answer into a Reply. The calls go through Send, apart from Listen, which leaves its
 * answer open and hands it to a DocumentListening. Token is the login for the backend and is
 * replaced whenever an answer sets a cookie; IdToken is the one for the document database.
 * SignInToDatabase needs Token to get IdToken, so StartFamily or another login comes first.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Text.Json.Nodes;

namespace Vorn.Services.Tests;

/// <summary>A device that talks to the services as the game does, and keeps its login.</summary>
public sealed class Device(string address)
{
    /// <summary>
    /// Shared by all devices, so cookies are off: a common cookie store would mix up their logins.
    /// </summary>
    private static readonly HttpClient Http = new(new SocketsHttpHandler { UseCookies = false }) { Timeout = TimeSpan.FromSeconds(20) };

    /// <summary>The login, cut out of the cookie that an answer has set.</summary>
    public string? Token { get; set; }

    /// <summary>What signing in to the document database gave.</summary>
    public string? IdToken { get; set; }

    public Task<Reply> Get(string path, params (string Name, string Value)[] headers) => Send(HttpMethod.Get, path, null, headers);

    public Task<Reply> Post(string path, object body, params (string Name, string Value)[] headers) => Send(HttpMethod.Post, path, body, headers);

    public Task<Reply> Put(string path, object body) => Send(HttpMethod.Put, path, body);

    public Task<Reply> Delete(string path) => Send(HttpMethod.Delete, path, null);


    /// <summary>Makes an anonymous family with one child and gives the child's guid.</summary>
    public async Task<string> StartFamily(string name = "Ann")
    {
        // The cookie of this answer fills Token, without which no child could be added.
        await Post("/auth/register-anonymous", new { });
        return (string)(await Post("/users", new { name, reading_age = 7, locale = "US" })).Json["guid"]!;
    }

    /// <summary>Opens the documents of this child, or only the account's.</summary>
    public async Task SignInToDatabase(string? child = null)
    {
        // Two steps: the backend login gets a token for the documents, and the database exchanges
        // that for the idToken.
        var token = (await Get(child == null ? "/nuvira/data" : $"/nuvira/data/{child}")).Json["token"];
        IdToken = (string?)(await Post("//database/sign-in", new { token })).Json["idToken"];
    }

    /// <summary>
    /// Each call has a new id, so equal commits both count. To repeat a commit, post it with a
    /// fixed id.
    /// </summary>
    public Task<Reply> Commit(params object[] writes) => Post("//database/commit", new { id = Guid.NewGuid(), writes });

    /// <summary>
    /// Gives null when the answer has no fields, as for a missing document, and doesn't check
    /// Outcome.
    /// </summary>
    public async Task<JsonNode?> ReadDocument(string path) => (await Get($"//database/documents/{path}")).Json["fields"];

    public async Task<JsonNode> CallFunction(string name, string? other = null)
    {
        var data = new Dictionary<string, string?> { ["idToken"] = IdToken };
        if (other != null)
            data["otherProfileId"] = other;
        // The result is JSON text inside a string, so it is parsed a second time.
        return JsonNode.Parse((string)(await Post($"//functions/{name}", new { data })).Json["data"]!)!;
    }

    public async Task<DocumentListening> Listen(string path)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, $"{address}/database/listen/{path}");
        request.Headers.Authorization = new("Bearer", IdToken);
        // Returns once the headers are there, since the body stays open as long as the listener.
        // The response is not disposed here because DocumentListening takes it over.
        var response = await Http.SendAsync(request, HttpCompletionOption.ResponseHeadersRead);
        return new(response, new(await response.Content.ReadAsStreamAsync()));
    }

    /// <summary>A path with two slashes is not one of the backend's.</summary>
    private async Task<Reply> Send(HttpMethod method, string path, object? body, params (string Name, string Value)[] headers)
    {
        // "/users" becomes /v3-1/users, while "//database/commit" loses one slash and becomes
        // /database/commit.
        using var request = new HttpRequestMessage(method, address + (path.StartsWith("//") ? path[1..] : "/v3-1" + path));
        request.Headers.Add("x-app-id", "3");
        if (Token != null)
            request.Headers.Add("x-access-token", Token);
        if (IdToken != null)
            request.Headers.Authorization = new("Bearer", IdToken);
        foreach (var (name, value) in headers)
            request.Headers.Add(name, value);
        // A string goes out unchanged, which lets tests send broken JSON or tell 5 from 5.0.
        if (body != null)
            request.Content = new StringContent(body as string ?? System.Text.Json.JsonSerializer.Serialize(body), new MediaTypeHeaderValue("application/json"));
        using var response = await Http.SendAsync(request);
        // Expects a single cookie, access_token; anything else throws.
        if (response.Headers.TryGetValues("set-cookie", out var cookies))
            Token = cookies.Single().Split("access_token=")[1].Split(';')[0];
        return new(response.StatusCode, response.Content.Headers.ContentType?.ToString(), await response.Content.ReadAsStringAsync());
    }
}

/// <summary>
/// The backend names a refusal in "type", the database by number: {"code":5} gives "code 5". Any
/// status but 200 counts as a refusal.
/// </summary>
public sealed record Reply(HttpStatusCode Status, string? ContentType, string Text)
{
    public JsonNode Json => JsonNode.Parse(Text)!;

    /// <summary>The type of a refusal, or "ok".</summary>
    public string Outcome => Status == HttpStatusCode.OK ? "ok" : (string?)Json["type"] ?? $"code {Json["code"]}";
}
