/*
 * Shapes how fractions, dates and enums look in JSON; Json.CreateOptions registers these
 * converters in all its option sets. The serializer picks one by type, and EnumConverters builds a
 * converter for the enum at hand. Input that doesn't fit ends in an exception, which Json.Read
 * turns into a JsonShapeException.
 */
using System.Globalization;
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vorn.Engine;

/// <summary>A fraction always shows its point, so that readers can tell 5.0 from the whole number 5.</summary>
internal sealed class FractionConverter<T> : JsonConverter<T> where T : struct, IFloatingPoint<T>
{
    /// <summary>
    /// Without this the serializer would refuse null for a number instead of handing it to Read,
    /// which makes it 0.
    /// </summary>
    public override bool HandleNull => true;

    public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        reader.TokenType == JsonTokenType.Null ? T.Zero : T.CreateSaturating(reader.GetDouble());

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options)
    {
        // JSON has no NaN or infinity. They are written as null, even when nulls are omitted,
        // because the value itself isn't null; read back they become 0.
        if (!T.IsFinite(value))
        {
            writer.WriteNullValue();
            return;
        }
        var text = value.ToString("R", CultureInfo.InvariantCulture);
        // 5 becomes "5.0", while "0.5" and "1E+20" stay, being fractions to a reader already.
        writer.WriteRawValue(text.AsSpan().ContainsAny('.', 'E') ? text : text + ".0", skipInputValidation: true);
    }
}

/// <summary>Written in the round-trip form without trailing zeros, read from any ISO 8601 form.</summary>
internal sealed class DateConverter : JsonConverter<DateTime>
{
    /// <summary>
    /// RoundtripKind keeps a trailing Z as UTC, and a time without a zone stays unspecified.
    /// </summary>
    public override DateTime Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        reader.TokenType == JsonTokenType.String
        && DateTime.TryParse(reader.GetString(), CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var time)
            ? time
            : throw new JsonException("This is not a date.");

    public override void Write(Utf8JsonWriter writer, DateTime value, JsonSerializerOptions options) => writer.WriteStringValue(value);
}

/// <summary>Written as numbers, as map keys by name; read from either.</summary>
internal sealed class EnumConverters : JsonConverterFactory
{
    public override bool CanConvert(Type type) => type.IsEnum;

    /// <summary>
    /// The enum type is known only at run time, so the generic converter is closed by reflection.
    /// </summary>
    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(EnumConverter<>).MakeGenericType(type))!;

    private sealed class EnumConverter<T> : JsonConverter<T> where T : struct, Enum
    {
        /// <summary>
        /// Names match in any case, and text such as "2" is parsed as well. Numbers aren't checked
        /// against the declared values, so one without a name passes.
        /// </summary>
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.TokenType switch
        {
            JsonTokenType.Number => (T)Enum.ToObject(type, reader.GetInt64()),
            JsonTokenType.String or JsonTokenType.PropertyName when Enum.TryParse<T>(reader.GetString(), ignoreCase: true, out var value) => value,
            _ => throw new JsonException($"This is no {type.Name}."),
        };

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WriteNumberValue(Convert.ToInt64(value, CultureInfo.InvariantCulture));

        public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => Read(ref reader, type, options);

        /// <summary>
        /// A value without a name gives its number as text, which Read parses again.
        /// </summary>
        public override void WriteAsPropertyName(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WritePropertyName(value.ToString());
    }
}
