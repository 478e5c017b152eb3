/*
 * Plays word games and quizzes through simulated devices, working out the right answer from what
 * is on screen and from the word bank. Answer looks for something it can handle and makes at most
 * one choice per call, so a game is played by calling it again and again. Choose settles between
 * right and wrong, and Press turns the choice into input for the one device given at construction.
 * Time passes only in Click, through the frames delegate.
 */
using Vorn.Project.Tests;

namespace Vorn.Journeys;

public enum Hands { Mouse, Keys, Gamepad, Touch }

/// <summary>A child that knows its words and reaches everything with one device. What it can't reach fails the test.</summary>
internal sealed class PlayingChild(Action<int> frames, Hands hands)
{
    /// <summary>More steps than any screen has pieces.</summary>
    private const int MostSteps = 40;

    /// <summary>Tries a wrong answer first, where there is one.</summary>
    public bool Errs { get; set; }

    private static Devices Devices => Input.Devices;

    /// <summary>Answers whatever a word game asks just now; false when there is nothing to do but watch.</summary>
    public bool Answer()
    {
        // The order matters: cards and popups that can cover a game are tried before it. One whose
        // button is covered or disabled is passed over, and the search goes on below.
        if (FindFirst<DefinitionCardView>()?.ContinueButton is { } next && IsInReach(next))
            return Press(next);
        if (FindAll<PopupView>().Select(static popup => popup.AcceptButton).FirstOrDefault(static accept => accept != null && IsInReach(accept)) is { } accept)
            return Press(accept);
        if (FindFirst<LeagueEndedView>()?.AcceptButton is { } thanks && IsInReach(thanks))
            return Press(thanks);
        if (FindFirst<PopQuizNPCView>() is { } host && FindAll<VornButton>().FirstOrDefault(button => IsInReach(button) && (button == host.StartQuizButton || button.Name == "Claim")) is { } onwards)
            return Press(onwards);
        if (FindAll<PopQuizOption>().Where(static option => option.Button.IsInteractable).ToList() is { Count: 2 } options)
            return Choose(options.Find(static option => option.IsCorrectOption)!.Button, options.Find(static option => !option.IsCorrectOption)!.Button);
        if (FindFirst<SentenceGameView>() is { VoiceOverOverlayButton.Entity.ActiveInScene: true } sentence)
            return Fill(sentence);
        return FindAll<PnsWordView>().ToList() is { Count: > 0 } tiles && AnswerTile(tiles);
    }

    public bool Press(Control control)
    {
        switch (hands)
        {
            case Hands.Mouse:
                Devices.MoveMouseTo(Middle(control));
                Click(static down => Devices.Set(MouseButton.Left, down));
                break;
            case Hands.Touch:
                Click(down => Devices.SetFinger(1, Middle(control), down));
                break;
            case Hands.Keys:
                LeadFocusTo(control, () => Click(static down => Devices.Set(Key.Tab, down)));
                Click(static down => Devices.Set(Key.Enter, down));
                break;
            default:
                LeadFocusTo(control, () =>
                {
                    // With no focus yet it steps down. Otherwise the longer axis picks the button:
                    // a way of (30, -12) gives Right, (5, -12) gives Down, and equal lengths go up
                    // or down.
                    var way = Focus.Current == null ? -Vector2.UnitY : Middle(control) - Middle(Focus.Current);
                    var button = MathF.Abs(way.X) > MathF.Abs(way.Y) ? way.X > 0 ? PadButton.Right : PadButton.Left : way.Y > 0 ? PadButton.Up : PadButton.Down;
                    Click(down => Devices.Set(button, down));
                });
                Click(static down => Devices.Set(PadButton.South, down));
                break;
        }
        return true;
    }

    private bool AnswerTile(List<PnsWordView> tiles)
    {
        // Index -1 marks the whole word, the other tiles count from 0. A whole word alone is
        // simply pressed; beside others, its related word is sought; without it, the next syllable
        // is.
        var whole = tiles.Find(static tile => tile.index == -1);
        var open = tiles.FindAll(static tile => tile.index >= 0 && tile.PasColliderButton.IsInteractable);
        if (whole is { PasColliderButton.IsInteractable: true } && tiles.Count == 1)
            return Press(whole.PasColliderButton);
        if (open.Count == 0)
            return false;
        var right = whole == null ? NextSyllable(open) : open.Find(tile => BankWords.Find(whole.Text).PreferredRelated!.Any(related => related.FullWord.Text == tile.Text));
        if (right == null)
            return false;
        // The wrong tile is told by its text, so a second tile with the right text is never taken
        // for it; it is null when nothing else is open.
        return Choose(right.PasColliderButton, open.Find(tile => tile.Text != right.Text)?.PasColliderButton);
    }

    /// <summary>
    /// Errs is cleared by any choice, even one without a wrong answer, so setting it once leads to
    /// one wrong press at most.
    /// </summary>
    private bool Choose(Control right, Control? wrong)
    {
        var errs = Errs && wrong != null;
        Errs = false;
        return Press(errs ? wrong! : right);
    }

    /// <summary>The word grows on the wall; what follows is what is still missing of it.</summary>
    private static PnsWordView? NextSyllable(List<PnsWordView> open)
    {
        // If syllable 0 is placed and 1 and 2 can still be pressed, the lowest index left is 1.
        // The list must not be empty, which AnswerTile has checked.
        var all = open[0].GetInParents<PnsViewSyllables>()!.Words;
        return open.Find(tile => all.Where(static other => other.Entity.ActiveInScene && other.PasColliderButton.IsInteractable).Min(static other => other.index) == tile.index);
    }

    private bool Fill(SentenceGameView sentence)
    {
        var open = sentence.AnswerWidgets.Where(static answer => answer.Button.IsInteractable).ToList();
        var texts = sentence.AnswerWidgets.Select(static answer => answer.AnswerText).ToList();
        // An answer is right if some sentence in the bank has it as its correct text and has all
        // its wrong words on screen. The texts include closed widgets, so the sentence is still
        // recognised after a wrong try.
        var right = open.Find(answer => BankWords.All.Any(word => word.Sentences!.Any(known =>
            new SentenceGameContext(word, known).CorrectAnswerText == answer.AnswerText && known.WrongWords!.All(wrong => texts.Contains(wrong.FullWord.Text)))))!;
        return Choose(right.Button, open.Find(answer => answer != right)?.Button);
    }

    private void LeadFocusTo(Control control, Action step)
    {
        // Focus on the control isn't enough, the ring must show as well. If both hold already no
        // step is taken; after 40 steps in vain the test fails.
        for (var steps = 0; Focus.Current != control || !Focus.ShowsRing; steps++)
        {
            Assert.True(steps < MostSteps, $"{hands} can't reach {control.Name} in {control.Transform.Root.Name}; the ring is on {Focus.Current?.Name ?? "nothing"}.");
            step();
        }
    }

    private void Click(Action<bool> set)
    {
        set(true);
        // Both states last two frames, so that the next press counts as a new one.
        frames(2);
        set(false);
        frames(2);
    }

    /// <summary>Nothing lies over it.</summary>
    private static bool IsInReach(Control control) => control.IsInteractable && Pointers.Hit(Middle(control))?.GetInParents<Control>() == control;

    private static Vector2 Middle(Control control) => new(control.Rect.WorldCenter.X, control.Rect.WorldCenter.Y);
}
