/*
 * Fills the popup with a fixed state and the stored tag config, so that it can be tried without a
 * player, and logs the changes it reports.
 */
using Vorn.Project.Storage;

namespace Vorn.Gallery.Pages;

/// <summary>The name tag's window by itself.</summary>
internal sealed class PlayerTagViewTester : FamilyPage<PlayerTagView>
{
    private static readonly PlayerTagState _defaultState = new() { Text = "Mika", BackgroundId = 2, FontId = 1 };

    public PlayerTagViewTester() : base("menu/PlayerTagPopup") { }

    protected override void Fill(PlayerTagView view)
    {
        view.Construct(_defaultState, Content.Current.Get<PlayerTagConfig>("PlayerTags"));
        view.OnTagChanged += static tag => Log.Info($"Saved {tag.Text} with background {tag.BackgroundId} and letters {tag.FontId}.");
    }
}
