using Vorn.Engine.Tests;

namespace Vorn.Core.Tests;

/// <summary>The screens as they are authored.</summary>
public class TemplateTests : GameTest
{
    private readonly Content _content;

    public TemplateTests()
    {
        var folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Rovlex.slnx")))
            folder = Path.GetDirectoryName(folder)!;
        _content = Content.Open([Path.Combine(folder, "content")], typeof(ScreenView).Assembly);
    }

    [Fact]
    public void TheDefaultPopupFitsItsTextAndHasAllParts()
    {
        var screens = ScreenViewController.Instance;
        var popups = new PopupViewController(screens, _content.Get<PopupView>("interface/DefaultPopup"));
        var hand = new Hand(() => Frames());
        var answers = new List<string>();
        popups.OpenConfirmationPopup(string.Join(' ', Enumerable.Repeat("A long question.", 12)), () => answers.Add("yes"), () => answers.Add("no"), "I am sure", "Really?");
        Frames(20);
        var view = (PopupView)screens.TopScreen!;
        var panel = view.Transform.Find("Panel")!.Entity.Get<UiRect>()!;
        Assert.True(panel.Height > view.MessageLabel!.TextSize.Y + 200);
        Assert.DoesNotContain(Lines, line => line.Kind != LogKind.Info && line.Message.Contains("interface/"));
        hand.Press(view.AcceptButton!);
        Assert.Empty(answers);
        hand.Press(view.ConfirmationToggle!);
        hand.Press(view.AcceptButton!);

        // By keyboard: the green answer has the first focus, the other one stands left of it.
        popups.OpenQueryPopup("Go?", () => answers.Add("go"), () => answers.Add("stay"));
        Frames(20);
        hand.Tap(Key.Right, Key.Left, Key.Enter);
        Assert.Equal(["yes", "stay"], answers);
    }

    [Fact]
    public void EveryScreenOfTheInterfaceCanBeMade() =>
        Assert.DoesNotContain(_content.Check(), problem => problem.Contains("interface/"));
}
