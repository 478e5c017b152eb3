namespace Vorn.Services;

/// <summary>Who may open which document. What no rule allows is refused.</summary>
internal static class AccessRules
{
    public static void CheckRead(DatabaseUser? user, DocumentPath path) => Check(user, path, path.Collection switch
    {
        Collections.Manifests => true,
        Collections.PublicProfiles => user != null,
        Collections.FriendLists => OwnsChild(user, path),
        _ => MayWrite(user, path),
    });

    /// <summary>Friend lists are changed by functions only, since each change touches two of them.</summary>
    public static void CheckWrite(DatabaseUser? user, DocumentPath path) => Check(user, path, MayWrite(user, path));

    private static bool MayWrite(DatabaseUser? user, DocumentPath path) => path.Collection switch
    {
        Collections.Accounts => user?.Id == path.Id,
        Collections.Progress or Collections.PublicProfiles => OwnsChild(user, path),
        _ => false,
    };

    private static bool OwnsChild(DatabaseUser? user, DocumentPath path) => user?.Child == path.Id;

    private static void Check(DatabaseUser? user, DocumentPath path, bool allowed)
    {
        if (!allowed)
            throw new DatabaseFailure(user == null ? DatabaseError.Unauthenticated : DatabaseError.PermissionDenied, $"{path} may not be opened.");
    }
}
