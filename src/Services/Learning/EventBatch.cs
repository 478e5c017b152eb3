using System.Text.Json;

namespace Vorn.Services;

/// <summary>
/// Events come in batches, and the game sends a batch again until it is answered. So one unreadable event must not hold up
/// the others: it is left out. Only a batch that is no list at all is refused.
/// </summary>
internal static class EventBatch
{
    public static async Task<List<T>> Read<T>(HttpRequest request) where T : class
    {
        try
        {
            using var batch = await JsonDocument.ParseAsync(request.Body);
            if (batch.RootElement.ValueKind == JsonValueKind.Array)
                return [.. batch.RootElement.EnumerateArray().Select(ReadOne<T>).OfType<T>()];
        }
        catch (JsonException)
        {
            // No list either.
        }
        throw ServiceFailure.Invalid("body", "This is no list of events.");
    }

    private static T? ReadOne<T>(JsonElement element) where T : class
    {
        try
        {
            // Written once, or half a letter would only come to light when somebody reads it.
            JsonSerializer.SerializeToUtf8Bytes(element);
            return element.Deserialize<T>(Answer.Camel);
        }
        catch (Exception failure) when (failure is JsonException or InvalidOperationException)
        {
            return null;
        }
    }
}
