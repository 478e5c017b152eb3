/*
 * Names a document by its collection and id, as a value that compares by content and so can serve
 * as a dictionary key.
 */
namespace Vorn.Services;

/// <summary>Where a document lives, written "collection/id".</summary>
internal readonly record struct DocumentPath(string Collection, string Id)
{
    /// <summary>
    /// Takes exactly two non-empty parts: "a/b" passes, while "a", "a/" and "a/b/c" are refused.
    /// </summary>
    public static DocumentPath Parse(string? text) => text?.Split('/') is [{ Length: > 0 } collection, { Length: > 0 } id]
        ? new(collection, id)
        : throw new DatabaseFailure(DatabaseError.InvalidArgument, $"\"{text}\" is no document path.");

    public override string ToString() => $"{Collection}/{Id}";
}

/// <summary>
/// Stored rows carry these names, so changing one leaves its documents behind.
/// </summary>
internal static class Collections
{
    public const string Manifests = "version-manifests_v1";
    public const string Accounts = "accounts_v1";
    public const string Progress = "profile-progression_v1";
    public const string PublicProfiles = "public-profile-identity_v1";
    public const string FriendLists = "profile-friend-list_v1";
}
