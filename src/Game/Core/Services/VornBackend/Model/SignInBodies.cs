/*
 * Bodies for signing in and registering. The four fields of CommonAuthRequestBody are repeated in
 * the other three classes, not inherited, so a change to one of them has to be made in each. Every
 * field is nullable, and ToJson leaves out what is null: a caller fills in only what its way of
 * signing in needs. Nothing here checks that the filled fields fit together.
 */
using System.Text.Json.Serialization;

namespace Vorn.Core.VornBackend.Generated.Model;

public sealed class CommonAuthRequestBody : BackendRecord
{
    [JsonPropertyName("ddna_id")] public string? DdnaId { get; set; }
    [JsonPropertyName("country")] public string? Country { get; set; }
    [JsonPropertyName("locale")] public string? Locale { get; set; }
    /// <summary>
    /// Three states: null isn't sent at all, while false is sent as false. The other nullable flags
    /// in these bodies work alike.
    /// </summary>
    [JsonPropertyName("without_cookie")] public bool? WithoutCookie { get; set; }
}

/// <summary>
/// Serves several ways to sign in with one body: e-mail and password, or the token or code of an
/// outside provider. With only Email and Password set, ToJson writes just these two fields.
/// </summary>
public sealed class LoginRequestBody : BackendRecord
{
    [JsonPropertyName("ddna_id")] public string? DdnaId { get; set; }
    [JsonPropertyName("country")] public string? Country { get; set; }
    [JsonPropertyName("locale")] public string? Locale { get; set; }
    [JsonPropertyName("without_cookie")] public bool? WithoutCookie { get; set; }
    [JsonPropertyName("email")] public string? Email { get; set; }
    [JsonPropertyName("password")] public string? Password { get; set; }
    [JsonPropertyName("google_auth_token")] public string? GoogleAuthToken { get; set; }
    [JsonPropertyName("apple_auth_code")] public string? AppleAuthCode { get; set; }
    [JsonPropertyName("apple_id_token")] public string? AppleIdToken { get; set; }
    [JsonPropertyName("should_migrate_data")] public bool? ShouldMigrateData { get; set; }
    [JsonPropertyName("clever_auth_code")] public string? CleverAuthCode { get; set; }
    [JsonPropertyName("edlink_auth_code")] public string? EdLinkAuthCode { get; set; }
    [JsonPropertyName("wonde_auth_code")] public string? WondeAuthCode { get; set; }

    protected override string[] Unlisted => [nameof(Password), nameof(AppleIdToken), nameof(CleverAuthCode), nameof(EdLinkAuthCode), nameof(WondeAuthCode)];
}

/// <summary>
/// Has the same eight fields as PartialRegisterRequestBody, so a field added to one may be wanted
/// in the other.
/// </summary>
public sealed class RegisterRequestBody : BackendRecord
{
    [JsonPropertyName("ddna_id")] public string? DdnaId { get; set; }
    [JsonPropertyName("country")] public string? Country { get; set; }
    [JsonPropertyName("locale")] public string? Locale { get; set; }
    [JsonPropertyName("without_cookie")] public bool? WithoutCookie { get; set; }
    [JsonPropertyName("email")] public string? Email { get; set; }
    [JsonPropertyName("password")] public string? Password { get; set; }
    [JsonPropertyName("email_opt_in")] public bool? EmailOptIn { get; set; }
    [JsonPropertyName("should_migrate_data")] public bool? ShouldMigrateData { get; set; }

    /// <summary>
    /// Works on ToString only; ToJson still writes the password, as the server needs it. The
    /// entries are compared with C# property names, "Password" and not "password", and nameof keeps
    /// them right after a rename.
    /// </summary>
    protected override string[] Unlisted => [nameof(Password)];
}

/// <summary>What an account gains: an address, a password, a wish for mail.</summary>
public sealed class PartialRegisterRequestBody : BackendRecord
{
    [JsonPropertyName("email")] public string? Email { get; set; }
    [JsonPropertyName("password")] public string? Password { get; set; }
    [JsonPropertyName("email_opt_in")] public bool? EmailOptIn { get; set; }
    [JsonPropertyName("should_migrate_data")] public bool? ShouldMigrateData { get; set; }
    [JsonPropertyName("ddna_id")] public string? DdnaId { get; set; }
    [JsonPropertyName("country")] public string? Country { get; set; }
    [JsonPropertyName("locale")] public string? Locale { get; set; }
    [JsonPropertyName("without_cookie")] public bool? WithoutCookie { get; set; }

    protected override string[] Unlisted => [nameof(Password)];
}
