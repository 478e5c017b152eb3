using System.Text.Json.Serialization;

namespace Vorn.Core.VornBackend.Generated.Model;

/// <summary>The login itself arrives as a cookie; nobody reads the token.</summary>
public sealed class LoginResponseBody : BackendRecord
{
    [JsonPropertyName("token")] public string? Token { get; set; }
    [JsonPropertyName("did_register")] public bool? DidRegister { get; set; }
    [JsonPropertyName("ddna_id")] public string? DdnaId { get; set; }
}

/// <summary>Signs in to the document database.</summary>
public sealed class NuviraDbTokenResponse : BackendRecord
{
    [JsonPropertyName("token")] public string? Token { get; set; }
}

/// <summary>Lets another device into the account, once.</summary>
public sealed class OneTimeTokenResponse : BackendRecord
{
    [JsonPropertyName("token")] public string? Token { get; set; }
}

public sealed class ProgressReportAccessResponse : BackendRecord
{
    [JsonPropertyName("url")] public string? Url { get; set; }
}

public sealed class BuildNumberResponse : BackendRecord
{
    [JsonPropertyName("build_number")] public double? BuildNumber { get; set; }
}

public sealed class Audio : BackendRecord
{
    [JsonPropertyName("uri")] public string? Uri { get; set; }
    [JsonPropertyName("lastModified")] public DateTime? LastModified { get; set; }
}
