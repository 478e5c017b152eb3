/*
 * Describes the account as the backend reports it, together with the kinds of sign-in it can
 * belong to. Each field can be null, which means that the answer didn't contain it, not that it is
 * false or zero.
 */
using System.Text.Json.Serialization;

namespace Vorn.Core.VornBackend.Generated.Model;

/// <summary>Which sign-in world an account belongs to: the makers' own, or a school's.</summary>
public enum AccountType { halvery = 0, wonde = 1, clever = 2, edlink = 3 }

/// <summary>The parent's account. An account without an e-mail sign-in has the address "ANONYMOUS".</summary>
public sealed class VornAccount : BackendRecord
{
    [JsonPropertyName("id")] public int? Id { get; set; }
    [JsonPropertyName("guid")] public string? Guid { get; set; }
    [JsonPropertyName("email")] public string? Email { get; set; }
    /// <summary>
    /// Compare the flags with true or false explicitly: null is neither, so "!= true" also covers
    /// an absent field, while "== false" doesn't.
    /// </summary>
    [JsonPropertyName("has_password")] public bool? HasPassword { get; set; }
    [JsonPropertyName("ddna_id")] public string? DdnaId { get; set; }
    [JsonPropertyName("google_id")] public string? GoogleId { get; set; }
    [JsonPropertyName("apple_id")] public string? AppleId { get; set; }
    [JsonPropertyName("country")] public string? Country { get; set; }
    [JsonPropertyName("locale")] public string? Locale { get; set; }
    [JsonPropertyName("source")] public double? Source { get; set; }
    [JsonPropertyName("last_logged_in")] public DateTime? LastLoggedIn { get; set; }
    [JsonPropertyName("created_at")] public DateTime? CreatedAt { get; set; }
    [JsonPropertyName("banned")] public bool? Banned { get; set; }
    /// <summary>
    /// The opposite sense of EmailOptIn in the register bodies: a wish for mail is true there and
    /// false here.
    /// </summary>
    [JsonPropertyName("email_opt_out")] public bool? EmailOptOut { get; set; }
    [JsonPropertyName("email_verified")] public bool? EmailVerified { get; set; }
    [JsonPropertyName("ftue_brantor")] public bool? FtueBrantor { get; set; }
    [JsonPropertyName("ftue_rovlex")] public bool? FtueRovlex { get; set; }
    /// <summary>
    /// Nullable, so an absent type stays apart from halvery, which is 0 and would be the default.
    /// </summary>
    [JsonPropertyName("account_type")] public AccountType? AccountType { get; set; }
}
