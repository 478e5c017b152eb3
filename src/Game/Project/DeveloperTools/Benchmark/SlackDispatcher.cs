/*
 * Sends a benchmark message as JSON to the address in an environment variable, and holds the few
 * types that make up such a message. PostBenchmark returns at once; PostAsync then checks the
 * address, sends and logs how it went.
 */
using System.Text;
using System.Text.Json.Serialization;

namespace Vorn.Project;

/// <summary>Tells the developers' chat, where one is set.</summary>
public static class SlackDispatcher
{
    /// <summary>The variable of the environment that holds the chat's address. Who knows the address can write there, so it is never logged.</summary>
    private const string NUVIRA_FEAT_BENCHMARK_HOOK = nameof(NUVIRA_FEAT_BENCHMARK_HOOK);

    /// <summary>
    /// Does nothing where the variable is unset or empty. The caller can't learn whether the
    /// message arrived, as the task isn't handed back.
    /// </summary>
    public static void PostBenchmark(SlackMessage message)
    {
        if (Environment.GetEnvironmentVariable(NUVIRA_FEAT_BENCHMARK_HOOK) is { Length: > 0 } address)
            PostAsync(message, address).Forget();
    }

    private static async Task PostAsync(SlackMessage message, string hooksUrl)
    {
        if (!hooksUrl.StartsWith("https://", StringComparison.OrdinalIgnoreCase))
        {
            Log.Warning($"{NUVIRA_FEAT_BENCHMARK_HOOK} is no https address. Nothing was sent.");
            return;
        }
        // Nulls are left out, so a message made only of blocks carries no "text" at all.
        using var request = new WebRequest(hooksUrl, "POST") { Body = Encoding.UTF8.GetBytes(Json.Write(message, omitNulls: true)) };
        request.SetHeader("Content-Type", "application/json");
        request.Send();
        // Looks once a frame, so the game goes on meanwhile; the request is disposed only after it
        // is done.
        while (!request.IsDone)
            await Frames.Next();
        Log.Info(request.Result == WebResult.Success ? "The chat was told." : $"The chat could not be told: {request.Result} {request.Status}");
    }
}

public sealed class SlackMessage
{
    [JsonPropertyName("text")] public string? Text;
    [JsonPropertyName("blocks")] public SlackBlock[] Blocks = [];
}

public sealed class SlackBlock
{
    [JsonPropertyName("type")] public string Type = "";
    [JsonPropertyName("elements")] public List<SlackText>? Elements;

    /// <summary>
    /// One context block with a single text element, whose default type lets the chat read the
    /// asterisks and code fences as formatting.
    /// </summary>
    public static SlackBlock CreateContext(string text) => new() { Type = "context", Elements = [new() { Text = text }] };
}

public sealed class SlackText
{
    [JsonPropertyName("type")] public string Type = "mrkdwn";
    [JsonPropertyName("text")] public string Text = "";
}
