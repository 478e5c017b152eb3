using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vorn.Services;

/// <summary>Values keep the JSON form in which they travel, so that 5, 5.0 and a time stay apart on disk.</summary>
internal static class DocumentValues
{
    private const string TimeKey = "@time";
    /// <summary>What lies deeper could be written but never be read again.</summary>
    public const int MostLevels = 40;

    private const string TimeForm = "yyyy-MM-dd'T'HH:mm:ss.ffffff'Z'";

    /// <summary>A checked copy: integers fit 64 bits, times are in UTC and whole microseconds.</summary>
    /// <param name="level">How deep in its document the value lies.</param>
    public static JsonNode? Clean(JsonNode? value, int level = 0)
    {
        if (level > MostLevels)
            throw new DatabaseFailure(DatabaseError.InvalidArgument, $"A document has at most {MostLevels} levels.");
        switch (value)
        {
            case JsonObject map when map.Count == 1 && map.ContainsKey(TimeKey):
                return new JsonObject { [TimeKey] = CleanTime(map[TimeKey]) };
            case JsonObject map:
                if (map.Any(field => field.Key.StartsWith('@') && !field.Key.StartsWith("@@")))
                    throw new DatabaseFailure(DatabaseError.InvalidArgument, "A map key begins with a single \"@\".");
                return new JsonObject(map.Select(field => KeyValuePair.Create(field.Key, Clean(field.Value, level + 1))));
            case JsonArray list:
                return new JsonArray([.. list.Select(item => Clean(item, level + 1))]);
            case JsonValue number when number.GetValueKind() == JsonValueKind.Number && IsInteger(number) && !number.TryGetValue<long>(out _):
                throw new DatabaseFailure(DatabaseError.InvalidArgument, $"{number} does not fit into 64 bits.");
            default:
                return value?.DeepClone();
        }
    }

    /// <summary>Equal in type and value.</summary>
    public static bool AreEqual(JsonNode? one, JsonNode? other) =>
        JsonNode.DeepEquals(one, other) && Numbers(one).SequenceEqual(Numbers(other));

    /// <summary>For each number inside whether it is an integer; the rest of the value has been compared already.</summary>
    private static IEnumerable<bool> Numbers(JsonNode? value) => value switch
    {
        JsonObject map => map.OrderBy(field => field.Key, StringComparer.Ordinal).SelectMany(field => Numbers(field.Value)),
        JsonArray list => list.SelectMany(Numbers),
        JsonValue number when number.GetValueKind() == JsonValueKind.Number => [IsInteger(number)],
        _ => [],
    };

    private static bool IsInteger(JsonValue number) => number.ToJsonString().AsSpan().IndexOfAny('.', 'e', 'E') < 0;

    private static string CleanTime(JsonNode? value) =>
        value is JsonValue text && text.TryGetValue<string>(out var time)
        && DateTime.TryParse(time, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out var utc)
            ? utc.ToString(TimeForm, CultureInfo.InvariantCulture)
            : throw new DatabaseFailure(DatabaseError.InvalidArgument, "This is no time.");
}
