/*
 * Converts values to JSON text for the database and parsed JSON back to values. The public Write
 * first lets DocumentMapping bring a value down to the few types handled here, then the private
 * Write walks it recursively; Read is its mirror image. The two must change together, as they
 * share three conventions: the object that marks a time, the extra "@" on keys, and the decimal
 * point or exponent that marks a double.
 */
using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Vorn.Core.VornCloudStore;

/// <summary>
/// Stored values on their way: as JSON in which 5, 5.0 and a time stay apart. In memory they are maps with text keys, lists,
/// long, double, text, bool, null and dates.
/// </summary>
internal static class DocumentValues
{
    private const string TimeKey = "@time";

    private static readonly JsonWriterOptions Relaxed = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static string Write(object? value)
    {
        using var stream = new MemoryStream();
        // The inner block disposes the writer, which flushes it; without that the stream could
        // lack the end of the JSON when it is read below.
        using (var writer = new Utf8JsonWriter(stream, Relaxed))
            Write(writer, DocumentMapping.ToValue(value));
        return Encoding.UTF8.GetString(stream.ToArray());
    }

    /// <summary>A single "@" in front is the service's own.</summary>
    public static string EscapeKey(string key) => key.StartsWith('@') ? "@" + key : key;

    public static object? Read(JsonElement element)
    {
        switch (element.ValueKind)
        {
            case JsonValueKind.Object:
                var map = new Dictionary<string, object?>();
                foreach (var field in element.EnumerateObject())
                {
                    if (field.Name == TimeKey)
                        return DateTime.Parse(field.Value.GetString()!, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal);
                    map[field.Name.StartsWith('@') ? field.Name[1..] : field.Name] = Read(field.Value);
                }
                return map;
            case JsonValueKind.Array:
                return element.EnumerateArray().Select(Read).ToList();
            case JsonValueKind.String:
                return element.GetString();
            case JsonValueKind.Number:
                // The spelling decides the type: 5 gives a long, 5.0 and 1E+20 give doubles. A
                // whole number beyond the range of long makes GetInt64 throw.
                return element.GetRawText().AsSpan().ContainsAny('.', 'e', 'E') ? element.GetDouble() : (object)element.GetInt64();
            case JsonValueKind.True:
                return true;
            case JsonValueKind.False:
                return false;
            default:
                return null;
        }
    }

    private static void Write(Utf8JsonWriter writer, object? value)
    {
        switch (value)
        {
            case null:
                writer.WriteNullValue();
                break;
            case Dictionary<string, object?> map:
                writer.WriteStartObject();
                foreach (var (key, field) in map)
                {
                    writer.WritePropertyName(EscapeKey(key));
                    Write(writer, field);
                }
                writer.WriteEndObject();
                break;
            case List<object?> list:
                writer.WriteStartArray();
                foreach (var item in list)
                    Write(writer, item);
                writer.WriteEndArray();
                break;
            case DateTime time:
                writer.WriteStartObject();
                // ToUniversalTime takes a time of unspecified kind as local. Read gives the time
                // back as UTC.
                writer.WriteString(TimeKey, time.ToUniversalTime());
                writer.WriteEndObject();
                break;
            // JSON has no NaN or infinity, so these come back as null. The case must stand before
            // the one for other doubles.
            case double number when !double.IsFinite(number):
                writer.WriteNullValue();
                break;
            case double number:
                var text = number.ToString("R", CultureInfo.InvariantCulture);
                // The double 5 is formatted as "5" and gets ".0", or Read would return a long.
                writer.WriteRawValue(text.AsSpan().ContainsAny('.', 'E') ? text : text + ".0");
                break;
            case long number:
                writer.WriteNumberValue(number);
                break;
            case bool truth:
                writer.WriteBooleanValue(truth);
                break;
            default:
                // A type that has no case above, such as int, fails on this cast.
                writer.WriteStringValue((string)value);
                break;
        }
    }
}
