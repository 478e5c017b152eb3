/*
 * Sets out the HUD's templates on one canvas, at fixed places and with sample words, to be looked
 * at together. Put does the work: it makes the piece, pins it to the top left corner and fills in
 * its labels by name. It returns the entity, so that Open can go on to set up the two pieces that
 * need more than words.
 */
namespace Vorn.Gallery;

/// <summary>The templates that the game hangs into its HUD, filled with what they say in the streets.</summary>
public sealed class Pieces : Page
{
    private Transform _sheet = null!;

    public override void Open()
    {
        // Brings the sound along only if no manager is there yet, so that there aren't two.
        if (Core.UIAudioManager.Instance == null)
            Instantiate(Content.Current.Get<Entity>("sound/Sound"));
        _sheet = Canvas.Create("Pieces").Transform;
        var ground = new Entity("Ground", _sheet).Add<Image>();
        (ground.Rect.Anchor, ground.Color) = ("stretch", Color.Parse("#b9dbe8"));

        Put("Counter", 28, 28);
        Put("StreakChip", 28, 110, ("Words", "Practise today to keep 4 days"));
        string[] messages = ["Message", "QuestMessage", "RankMessage", "StreakMessage", "StreakSavedMessage"];
        // The five messages stand 102 apart, from 188 down to 596.
        for (var i = 0; i < messages.Length; i++)
            Put(messages[i], 28, 188 + i * 102, ("Description", i == 2 ? "You are third this week" : "Start a mission"));

        Put("Title", 460, 20, ("TitleLabel", "Good morning"));
        Put("Speech", 460, 112).Get<Project.FtueMessageHudView>()!.ShowMessage("Push the stick to run. See the wall? Paint it!", null, null, true, null, null, -1, false);
        Put("Announcement", 460, 300, ("Text", "5 more <icon=star> and you can come in!")).Get<Project.AnnouncementHudDisplay>()!.Enabled = false;
        Put("Button", 460, 420, ("Label", "Let's go"));
        Put("IconButton", 700, 420);
        Put("Hotkey", 820, 420);
        Put("RoundButton", 940, 420);
        Put("SettingsRow", 460, 560);
        Put("Minimap", 1080, 28);
    }

    /// <summary>
    /// The y is counted downwards from the top edge and so turned negative for the rect. A name in
    /// words that no label of the template bears makes First throw; without words the template
    /// keeps its own text.
    /// </summary>
    private Entity Put(string template, float x, float y, params (string Label, string Text)[] words)
    {
        var piece = Instantiate(Content.Current.Get<Entity>("interface/" + template), _sheet);
        var rect = piece.Get<UiRect>()!;
        (rect.Anchor, rect.Pivot, rect.Position) = ("top left", new(0, 1), new(x, -y));
        foreach (var (name, text) in words)
            piece.GetAllInChildren<Label>().First(label => label.Name == name).Text = text;
        return piece;
    }
}
