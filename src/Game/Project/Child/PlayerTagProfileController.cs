using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>The name tag that the child has designed for others to see.</summary>
public sealed class PlayerTagProfileController(ProfileController profile, IProfileStorage<PublicProfileIdentityDocument> storage)
{
    /// <summary>Where an editor starts: always from the plain tag.</summary>
    public PlayerTagState State => new() { Text = profile.ProfileName };

    /// <summary>The plain tag in the style that the child has chosen.</summary>
    public PlayerTagState StyledState
    {
        get
        {
            var (background, font) = storage.Value is { PlayerTag: var chosen }
                ? (chosen.BackgroundId, chosen.FontId)
                : (Preferences.GetInt(KeyOf("Background")), Preferences.GetInt(KeyOf("Font")));
            return State with { BackgroundId = background, FontId = font };
        }
    }

    /// <summary>Others read the name that the child has for them, never the one that its parent typed.</summary>
    public void SetTagState(int backgroundId, int fontId)
    {
        if (storage.Value is { } publicProfile)
        {
            publicProfile.PlayerTag = new() { Text = profile.GamerTag, BackgroundId = backgroundId, FontId = fontId };
            storage.Save();
            return;
        }
        // Who has no name for others has no public profile yet; the tag hangs in its room all the same.
        Preferences.Set(KeyOf("Background"), backgroundId);
        Preferences.Set(KeyOf("Font"), fontId);
    }

    private string KeyOf(string part) => $"PlayerTag{part}_{profile.ProfileGuid}";
}
