/*
 * Describes a child's profile as it is read, and the changes that can be made to it. The update
 * has the same fields except Guid and CreatedAt. Because ToJson drops nulls, setting only Name
 * sends only the name; by the same rule, null can't be used to clear a field.
 */
using System.Text.Json.Serialization;

namespace Vorn.Core.VornBackend.Generated.Model;

/// <summary>One child of the account.</summary>
public sealed class VornUser : BackendRecord
{
    [JsonPropertyName("name")] public string? Name { get; set; }
    [JsonPropertyName("dob")] public DateTime? Dob { get; set; }
    [JsonPropertyName("reading_age")] public double? ReadingAge { get; set; }
    [JsonPropertyName("gamer_tag")] public string? GamerTag { get; set; }
    [JsonPropertyName("guid")] public string? Guid { get; set; }
    [JsonPropertyName("nuvira_data_id")] public string? NuviraDataId { get; set; }
    [JsonPropertyName("telvar_data_id")] public string? TelvarDataId { get; set; }
    [JsonPropertyName("created_at")] public DateTime? CreatedAt { get; set; }
    [JsonPropertyName("locale")] public string? Locale { get; set; }

    protected override string[] Unlisted => [nameof(Locale)];
}

/// <summary>Only what is set changes.</summary>
public sealed class VornUserUpdate : BackendRecord
{
    [JsonPropertyName("gamer_tag")] public string? GamerTag { get; set; }
    [JsonPropertyName("name")] public string? Name { get; set; }
    [JsonPropertyName("dob")] public DateTime? Dob { get; set; }
    [JsonPropertyName("nuvira_data_id")] public string? NuviraDataId { get; set; }
    [JsonPropertyName("telvar_data_id")] public string? TelvarDataId { get; set; }
    [JsonPropertyName("locale")] public string? Locale { get; set; }
    [JsonPropertyName("reading_age")] public double? ReadingAge { get; set; }

    /// <summary>
    /// An update that sets nothing but these two looks empty in its text form, though ToJson does
    /// send them.
    /// </summary>
    protected override string[] Unlisted => [nameof(Locale), nameof(ReadingAge)];
}
