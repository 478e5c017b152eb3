using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>The name tag that the child has designed for others to see.</summary>
public sealed class PlayerTagProfileController(ProfileController profile, IProfileStorage<PublicProfileIdentityDocument> storage)
{
    /// <summary>Where an editor starts: always from the plain tag.</summary>
    public PlayerTagState State => new() { Text = profile.ProfileName };

    /// <summary>The plain tag in the style that the child has chosen.</summary>
    public PlayerTagState StyledState => storage.Value is { PlayerTag: var chosen } ? State with { BackgroundId = chosen.BackgroundId, FontId = chosen.FontId } : State;

    /// <summary>Others read the name that the child has for them, never the one that its parent typed.</summary>
    public void SetTagState(int backgroundId, int fontId)
    {
        storage.Value!.PlayerTag = new() { Text = profile.GamerTag, BackgroundId = backgroundId, FontId = fontId };
        storage.Save();
    }
}
