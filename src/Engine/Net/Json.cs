using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Vorn.Engine;

/// <summary>The text is no JSON at all.</summary>
public sealed class JsonSyntaxException(string message, Exception? cause = null) : Exception(message, cause);

/// <summary>Good JSON, but not of the shape that was asked for.</summary>
public sealed class JsonShapeException(string message, Exception? cause = null) : Exception(message, cause);

/// <summary>
/// Records as JSON. Public fields and properties count, in the order of their declaration, under their own name or the one
/// in <c>[JsonPropertyName]</c>. Unknown keys are skipped, missing ones leave what the constructor has set.
/// </summary>
public static class Json
{
    private static readonly JsonSerializerOptions Whole = CreateOptions(omitNulls: false, indented: false);
    private static readonly JsonSerializerOptions WholeIndented = CreateOptions(omitNulls: false, indented: true);
    private static readonly JsonSerializerOptions WithoutNulls = CreateOptions(omitNulls: true, indented: false);
    private static readonly JsonSerializerOptions WithoutNullsIndented = CreateOptions(omitNulls: true, indented: true);

    public static string Write(object? value, bool omitNulls = false, bool indented = false) =>
        JsonSerializer.Serialize(value, value?.GetType() ?? typeof(object),
            omitNulls ? indented ? WithoutNullsIndented : WithoutNulls : indented ? WholeIndented : Whole);

    /// <summary>Empty text gives null.</summary>
    public static T? Read<T>(string text) => (T?)Read(text, typeof(T));

    public static object? Read(string text, Type type)
    {
        if (string.IsNullOrWhiteSpace(text))
            return null;
        using var document = Parse(text);
        return Read(document.RootElement, type);
    }

    public static T? Read<T>(JsonElement element) => (T?)Read(element, typeof(T));

    public static object? Read(JsonElement element, Type type)
    {
        try
        {
            return element.Deserialize(type, Whole);
        }
        catch (Exception failure) when (failure is JsonException or NotSupportedException or InvalidOperationException or FormatException)
        {
            throw new JsonShapeException(failure.Message, failure);
        }
    }

    public static JsonDocument Parse(string text)
    {
        try
        {
            return JsonDocument.Parse(text);
        }
        catch (JsonException failure)
        {
            throw new JsonSyntaxException(failure.Message, failure);
        }
    }

    private static JsonSerializerOptions CreateOptions(bool omitNulls, bool indented) => new()
    {
        IncludeFields = true,
        WriteIndented = indented,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        DefaultIgnoreCondition = omitNulls
            ? System.Text.Json.Serialization.JsonIgnoreCondition.WhenWritingNull
            : System.Text.Json.Serialization.JsonIgnoreCondition.Never,
        Converters = { new FractionConverter<float>(), new FractionConverter<double>(), new DateConverter(), new EnumConverters() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { JsonMembers.Arrange } },
    };
}
