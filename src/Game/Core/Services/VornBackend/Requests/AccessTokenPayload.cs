/*
 * Holds the claims that AppBackendRequester reads from the token in the login cookie.
 */
using System.Text.Json.Serialization;

namespace Vorn.Core.VornBackend;

/// <summary>
/// Anonymous is 0 and so also the default: a token without auth_type reads as anonymous, and
/// KeepLoginAside would then keep it.
/// </summary>
public enum AuthType { Anonymous = 0, Password = 1, Apple = 2, Google = 3, Other = 4 }

/// <summary>What the login's token says about who is logged in.</summary>
public sealed class AccessTokenPayload
{
    [JsonPropertyName("app_id")] public int AppId { get; set; }
    [JsonPropertyName("account_id")] public int AccountId { get; set; }
    [JsonPropertyName("account_guid")] public string? AccountGuid { get; set; }
    [JsonPropertyName("sub")] public string? ProfileGuid { get; set; }
    [JsonPropertyName("auth_type")] public AuthType AuthType { get; set; }
    [JsonPropertyName("valid_until")] public DateTime ValidUntil { get; set; }
    [JsonPropertyName("p")] public string[]? UserRoles { get; set; }

    /// <summary>
    /// Absent roles print as nothing; the roles "a" and "b" print as "a b " with a space at the
    /// end.
    /// </summary>
    public override string ToString() =>
        $"AppId: {AppId}, AccountId: {AccountId}, AccountGuid: {AccountGuid}, AuthType: {AuthType}, ValidUntil: {ValidUntil}, UserRoles: {string.Concat((UserRoles ?? []).Select(role => role + " "))}";
}
