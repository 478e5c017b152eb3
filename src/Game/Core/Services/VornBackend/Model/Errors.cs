/*
 * Models the JSON bodies with which the backend explains a refusal: a type, a message and details
 * that depend on the type. RequestBehaviourVorn picks its exception by the type text, and these
 * classes give the body its full shape. Where the details have a known form, a separate class
 * types them; elsewhere they stay a plain object or a dictionary. Being BackendRecords, they may
 * lack any field, so check for null before going into Details.
 */
using System.Text.Json.Serialization;

namespace Vorn.Core.VornBackend.Generated.Model;

public sealed class DuplicateError : BackendRecord
{
    [JsonPropertyName("type")] public string? Type { get; set; }
    [JsonPropertyName("message")] public string? Message { get; set; }
    [JsonPropertyName("details")] public object? Details { get; set; }
}

public sealed class ValidationError : BackendRecord
{
    [JsonPropertyName("type")] public string? Type { get; set; }
    [JsonPropertyName("message")] public string? Message { get; set; }
    [JsonPropertyName("details")] public Dictionary<string, object?>? Details { get; set; }
}

public sealed class NotFoundError : BackendRecord
{
    [JsonPropertyName("type")] public string? Type { get; set; }
    [JsonPropertyName("message")] public string? Message { get; set; }
    [JsonPropertyName("details")] public object? Details { get; set; }
}

public sealed class ForbiddenError : BackendRecord
{
    [JsonPropertyName("type")] public string? Type { get; set; }
    [JsonPropertyName("message")] public string? Message { get; set; }
    [JsonPropertyName("details")] public object? Details { get; set; }
}

public sealed class UnauthorizedError : BackendRecord
{
    [JsonPropertyName("type")] public string? Type { get; set; }
    [JsonPropertyName("message")] public string? Message { get; set; }
    [JsonPropertyName("details")] public object? Details { get; set; }
}

/// <summary>
/// The same three fields as DuplicateError, but with typed details, for a duplicate whose answer
/// offers other gamer tags. Its text form nests that of the details.
/// </summary>
public sealed class DuplicateErrorDuplicateUserDetails : BackendRecord
{
    [JsonPropertyName("type")] public string? Type { get; set; }
    [JsonPropertyName("message")] public string? Message { get; set; }
    [JsonPropertyName("details")] public DuplicateUserDetails? Details { get; set; }
}

/// <summary>Gamer tags that are still free.</summary>
public sealed class DuplicateUserDetails : BackendRecord
{
    /// <summary>
    /// Null when the field is absent, which differs from an empty list. ToString prints the list's
    /// type name, not the tags.
    /// </summary>
    [JsonPropertyName("alternatives")] public List<string>? Alternatives { get; set; }
}

/// <summary>
/// Details and the list inside it can each be null, so reaching the failed entries takes two
/// checks.
/// </summary>
public sealed class ServerErrorFailedAnyArray : BackendRecord
{
    [JsonPropertyName("message")] public string? Message { get; set; }
    [JsonPropertyName("type")] public string? Type { get; set; }
    [JsonPropertyName("details")] public ServerErrorFailedAnyArrayDetails? Details { get; set; }
}

public sealed class ServerErrorFailedAnyArrayDetails : BackendRecord
{
    [JsonPropertyName("failed")] public List<object>? Failed { get; set; }
}
