using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vorn.Services;

/// <summary>Answers and bodies as JSON. Accounts and children use snake_case keys, words and events camelCase ones.</summary>
internal static class Answer
{
    public static readonly JsonSerializerOptions Snake = Options(JsonNamingPolicy.SnakeCaseLower);
    public static readonly JsonSerializerOptions Camel = Options(JsonNamingPolicy.CamelCase);

    /// <summary>An answer that nobody reads.</summary>
    public static IResult Nothing => Json(new { });

    public static IResult Json<T>(T value) => Results.Json(value, Snake);

    public static IResult CamelJson<T>(T value) => Results.Json(value, Camel);

    private static JsonSerializerOptions Options(JsonNamingPolicy names) => new()
    {
        PropertyNamingPolicy = names,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        Converters = { new JsonStringEnumConverter() },
    };
}
