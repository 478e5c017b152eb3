using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>The name tag that the child has designed for others to see.</summary>
public sealed class PlayerTagProfileController(ProfileController profile, IProfileStorage<PublicProfileIdentityDocument> storage)
{
    /// <summary>Where an editor starts: always from the plain tag.</summary>
    public PlayerTagState State => new() { Text = profile.ProfileName };

    public void SetTagState(int backgroundId, int fontId)
    {
        storage.Value!.PlayerTag = new() { Text = profile.ProfileName, BackgroundId = backgroundId, FontId = fontId };
        storage.Save();
    }
}
