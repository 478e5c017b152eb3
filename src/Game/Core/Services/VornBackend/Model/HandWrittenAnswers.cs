/*
 * Holds answers that don't derive from BackendRecord and so have neither its ToJson nor its
 * listing ToString; printing one gives just the type name. Numbers here aren't nullable: a field
 * absent from the answer leaves 0, which can't be told from a real 0. Texts, lists and nested
 * objects stay null instead. The generic answers leave the type of their entries to the caller.
 */
using System.Text.Json.Serialization;

namespace Vorn.Core.VornBackend;

/// <summary>The answer of calls that have nothing to say.</summary>
public sealed class NoData;

public sealed class GetWordStatsResponse
{
    [JsonPropertyName("practisedTotal")] public int PractisedTotal { get; set; }
    [JsonPropertyName("masteredTotal")] public int MasteredTotal { get; set; }
    /// <summary>Word stars that the child has earned by its answers.</summary>
    [JsonPropertyName("starsTotal")] public int StarsTotal { get; set; }
}

public sealed class ServicesTokenResponse
{
    [JsonPropertyName("accessToken")] public string? AccessToken { get; set; }
    [JsonPropertyName("sessionToken")] public string? SessionToken { get; set; }
}

public sealed class PlanetCorvaneTokenResponse
{
    [JsonPropertyName("token")] public string? Token { get; set; }
    [JsonPropertyName("id_token")] public string? IdToken { get; set; }
}

/// <summary>A list of words, made by a teacher.</summary>
public sealed class GetWordListResponse<T>
{
    [JsonPropertyName("id")] public string? Id { get; set; }
    [JsonPropertyName("name")] public string? Name { get; set; }
    [JsonPropertyName("type")] public string? Type { get; set; }
    [JsonPropertyName("words")] public List<T>? Words { get; set; }
    /// <summary>
    /// No attribute names the JSON field, so the property's own name does. Renaming it would change
    /// which field is read.
    /// </summary>
    public double minimumCompletionTime { get; set; }
    [JsonPropertyName("author")] public string? Author { get; set; }
}

/// <summary>
/// Errors and assignments stand side by side, so an answer can carry both. Look at Errors even when
/// Assignments is filled, and expect either to be null.
/// </summary>
public sealed class GetAssignmentResponse<T>
{
    [JsonPropertyName("errors")] public List<AssignmentResponseErrors>? Errors { get; set; }
    [JsonPropertyName("assignments")] public List<T>? Assignments { get; set; }

    public sealed class AssignmentResponseErrors
    {
        [JsonPropertyName("message")] public string? Message { get; set; }
        [JsonPropertyName("status")] public int Status { get; set; }
        [JsonPropertyName("id")] public string? Id { get; set; }
    }
}

/// <summary>One page of the words that the child has collected.</summary>
public sealed class GetWordCollectionResponse<T>
{
    [JsonPropertyName("data")] public List<T>? Data { get; set; }
    [JsonPropertyName("paging")] public WordCollectionPaging? Paging { get; set; }
}

/// <summary>
/// The server supplies both totals; nothing here derives TotalPages from TotalWords and PageSize,
/// or checks that they agree.
/// </summary>
public sealed class WordCollectionPaging
{
    [JsonPropertyName("totalWords")] public int TotalWords { get; set; }
    [JsonPropertyName("totalPages")] public int TotalPages { get; set; }
    [JsonPropertyName("page")] public int Page { get; set; }
    [JsonPropertyName("pageSize")] public int PageSize { get; set; }
}
