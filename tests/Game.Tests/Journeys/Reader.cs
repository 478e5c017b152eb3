using System.Text.RegularExpressions;
using Vorn.Engine.Tests;

namespace Vorn.Journeys;

/// <summary>
/// Somebody who sits before the game and does what a script says, a line at a time, with a real mouse and real keys:
/// the words of a piece press it, "Field: text" types into a field, "[x] words" ticks a box, "List > words" chooses from a list, "words, until: words" presses again and again.
/// </summary>
internal sealed class Reader(GameRun run)
{
    private readonly Hand _hand = new(() => run.Frames(1));

    private static ScreenView? Screen => ScreenViewController.Instance.TopScreen;

    /// <summary>Presses are kept back then.</summary>
    private static bool IsBusy => FindAll<ThinkingOverlay>().Any(overlay => overlay is { Entity.ActiveInScene: true, FadeGroup.BlocksPointer: true });

    public void Do(string line)
    {
        // What begins a screen's appearance and what a press has set off.
        run.Frames(3);
        if (Regex.Match(line, @"^\[x\] (.+)") is { Success: true } tick)
            Press(() => Find<ToggleLabel>(label => Read(label.Get<Label>()!).StartsWith(tick.Groups[1].Value, StringComparison.Ordinal))?.Transform.Parent!.Entity.GetInChildren<Toggle>(), line);
        else if (Regex.Match(line, @"^(.+), until: (.+)") is { Success: true } again)
            for (var i = 0; i < 100 && !Sees(again.Groups[2].Value); i++)
                Do(again.Groups[1].Value);
        else if (Regex.Match(line, @"^(\w+): (.*)") is { Success: true } typed)
        {
            Press(() => Find<TextField>(field => field.Entity.Name == typed.Groups[1].Value), line);
            _hand.Tap(Key.End);
            while (Find<TextField>(field => field.HasFocus) is { Text.Length: > 0 })
                _hand.Tap(Key.Backspace);
            _hand.Type(typed.Groups[2].Value);
        }
        else if (Regex.Match(line, @"^(\w+) > (.+)") is { Success: true } chosen)
        {
            Press(() => Find<Dropdown>(list => list.Entity.Name == chosen.Groups[1].Value), line);
            Do(chosen.Groups[2].Value);
        }
        else
            // A piece without words and a link inside a text go by their names.
            Press(() => Find<Button>(button => button.IsInteractable && button.GetAllInChildren<Label>().Exists(label => Read(label) == line))
                ?? Find<Button>(button => button.IsInteractable && button.Entity.Name == line), line);
    }

    /// <summary>Waits until these words can be read.</summary>
    public void See(string words) => run.Until(() => Sees(words), $"the words \"{words}\" on {Screen?.Entity.Name}");

    private static bool Sees(string words) => Find<Label>(label => Read(label).Contains(words)) != null;

    private void Press(Func<Graphic?> find, string what)
    {
        Graphic? found = null;
        run.Until(() => ScreenViewController.Instance is { HasCurrentNavigation: false } && !IsBusy && (found = find()) != null, $"\"{what}\" on {Screen?.Entity.Name}");
        run.Frames(2);
        _hand.Press(found!);
    }

    private static string Read(Label label) => RichText.Strip(label.Text);

    private static T? Find<T>(Func<T, bool> isIt) where T : Component =>
        Screen?.GetAllInChildren<T>().Find(component => component.Entity.ActiveInScene && isIt(component));
}
