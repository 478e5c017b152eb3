/*
 * Puts requests to one PawnGraphicsController in quick succession, to see whether figures overtake
 * or double each other. Open makes the controller, then the sheet, then the buttons that repeat
 * single requests by hand, and at last starts Begin, which plays a fixed series. Buttons and
 * series share the controller, so a press during the series mixes with it.
 */
using System.Collections;
using Vorn.Project.Pawn;

namespace Vorn.Gallery.Pages;

/// <summary>Figures that are asked for while another one is still being dressed: only the latest may appear, and never two at once.</summary>
internal sealed class PawnGraphicsControllerLoadTest : Page
{
    private PawnGraphicsController _controller = null!;
    private Transform _sheet = null!;

    private static GameConfig GameConfig => Content.Current.Get<GameConfig>("GameConfig");
    private static CharacterConfig Character0 => GameConfig.Characters[0];
    private static CharacterConfig Character1 => GameConfig.Characters[1];

    public override void Open()
    {
        Floor(12, 8);
        Look(new(0, 0.8f, 0), distance: 3.4f, height: 1.2f, heading: 180);
        // The empty Routine is there only because a coroutine needs a component to run on.
        var place = new Entity("figure").Add<Routine>();
        _controller = new(GameConfig, place.Transform, isMenuContext: false);
        _sheet = Canvas.Create("Requests").Transform;
        Offer("Load 0", () => Load(Character0));
        Offer("Load 1", () => Load(Character1));
        // Both requests are made in one go, with no frame between them; character 1 has to be the
        // one that stays.
        Offer("Load 1 after 0", () =>
        {
            Load(Character0);
            Load(Character1);
        });
        Offer("Load gear from 1 on 0", () => _controller.RefreshModel(Character0, Character1.DefaultGearSet));
        Offer("Cleanup", () => _controller.Cleanup());
        place.Start(Begin());
    }

    public override void Close() => _controller.Cleanup();

    /// <summary>
    /// Character 0 gets a tenth of a second, then 1 and 0 are asked for back to back. The figure
    /// left at the end has to be character 0.
    /// </summary>
    private IEnumerator Begin()
    {
        Load(Character0);
        yield return Wait.Seconds(0.1f);
        Log.Info($"{Character1}");
        Load(Character1);
        Load(Character0);
        yield return Wait.Seconds(0.1f);
    }

    private void Load(CharacterConfig character) => _controller.RefreshModel(character, character.DefaultGearSet);

    private void Offer(string text, Action run)
    {
        // The new button is already among the sheet's children when its place is worked out, hence
        // the 1 taken off the count: the first is at -24, the second at -100. Anything else put on
        // the sheet would shift the column.
        var button = new Entity(text, _sheet).Add<Button>();
        (button.Rect.Anchor, button.Rect.Pivot, button.Rect.Size) = ("top left", new(0, 1), new(320, 64));
        (button.Rect.Position, button.Paint) = (new(24, -24 - 76 * (_sheet.Children.Count - 1)), "sky");
        button.Clicked.Add(run);
        var label = new Entity("Label", button.Transform).Add<Label>();
        (label.Rect.Anchor, label.Rect.Size, label.Text, label.Size, label.Font) = ("stretch", new(0, -8), text, "small", Font.Bold);
    }

    private sealed class Routine : Component;
}
