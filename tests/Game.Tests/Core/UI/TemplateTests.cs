/*
 * Loads the real content of the game and checks that the authored screens, fonts, pictures and
 * configs work with the code that uses them. The constructor opens the content once for each test,
 * and the tests take templates from it by path, hand them to the controllers and then play them
 * with a hand, the keyboard or a pad. Waits of some 20 frames let a view finish opening before it
 * is used, since a request made earlier can be ignored.
 */
using Vorn.Engine.Tests;

namespace Vorn.Core.Tests;

/// <summary>The screens as they are authored.</summary>
public class TemplateTests : GameTest
{
    private readonly Content _content;

    public TemplateTests() => _content = OpenContent();

    [Fact]
    public void TheDefaultPopupFitsItsTextAndHasAllParts()
    {
        var screens = ScreenViewController.Instance;
        var popups = new PopupViewController(screens, _content.Get<PopupView>("interface/DefaultPopup"));
        var hand = new Hand(() => Frames());
        var answers = new List<string>();
        // Twelve repeats give 203 characters, 12 times 16 plus 11 spaces. The panel's height is
        // then compared with the measured text and not with a fixed number, so it has to follow
        // what the text needs.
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
        // Right finds nothing beyond the green answer, Left moves to the other one and Enter
        // presses it, hence stay and not go.
        hand.Tap(Key.Right, Key.Left, Key.Enter);
        Assert.Equal(["yes", "stay"], answers);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(2, false)]
    public void ShortRequestsAreNotMentionedUnlessTheyAddUp(int framesBetween, bool isMentioned)
    {
        var busy = new ThinkingOverlayController(_content.Get<ThinkingOverlay>("interface/BusyOverlay"));
        for (var request = 0; request < 4; request++)
        {
            // With no frames between, four waits of 12 add up to 48 and the overlay shows. A gap
            // of two frames makes the count start afresh, so no stretch is longer than 12.
            Frames(framesBetween);
            busy.Show();
            Frames(12);
            busy.Hide();
        }
        // Read straight after the last Hide, before another frame can fade what the overlay has
        // shown.
        Assert.Equal(isMentioned, FindFirst<ThinkingOverlay>()!.FadeGroup!.Alpha > 0);
    }

    /// <summary>
    /// Only problems that name interface/ count; what Check finds elsewhere in the content does not
    /// fail this test.
    /// </summary>
    [Fact]
    public void EveryScreenOfTheInterfaceCanBeMade() =>
        Assert.DoesNotContain(_content.Check(), problem => problem.Contains("interface/"));

    [Fact]
    public void LettersThatATypefaceLacksComeFromTheNextInItsList()
    {
        var tags = _content.Get<Project.PlayerTagConfig>("PlayerTags");
        var label = new Entity("Name", Canvas.Create("Tag").Transform).Add<Label>();
        (label.Text, label.Font) = ("Žofie", tags.GetFont(2));
        // TitanOne has no Ž, so that letter comes from Bold, while the o after it stays with
        // TitanOne.
        Assert.Equal(["Bold", "TitanOne"], label.Laid.Letters.Take(2).Select(letter => letter.Font.Name));
        // An index far beyond the configured fonts gives Bold instead of an exception.
        Assert.Equal(Font.Bold, tags.GetFont(99));
    }

    [Fact]
    public void TheLatestPictureAskedForIsTheOneThatShows()
    {
        var loader = Entity.CreateAsleep("Loader", null).Add<SpriteLoaderAsync>();
        PopupTemplates.Fill(loader, "_image", loader.Entity.Add<Image>());
        PopupTemplates.Fill(loader, "_fallbackIcon", _content.Get<Sprite>("icons/picture"));
        loader.Entity.SetActive(false);
        var live = Instantiate(loader);
        // Both requests are made while the loader is inactive, so no picture shows yet, and
        // neither may win over the one made after it wakes.
        live.LoadSprite(new("icons/star"));
        live.LoadSprite(new("icons/coin"));
        var image = live.Get<Image>()!;
        Assert.Null(image.Sprite);
        live.Entity.SetActive(true);
        live.LoadSprite(new("icons/gift"));
        FramesUntil(() => image.Sprite != null);
        // The ten extra frames give star or coin time to arrive late; gift must still stand.
        Frames(10);
        Assert.Equal(("gift", true), (image.Sprite!.Name, image.Enabled));
        // A picture that cannot be found ends in the fallback icon filled in above and does not
        // leave gift in place.
        live.LoadSprite(new("icons/nothing"));
        FramesUntil(() => image.Sprite.Name == "picture");
    }

    [Fact]
    public void TheSettingsCloseByTheirButtonOnceTheyStandAndByGoingBack()
    {
        var screens = ScreenViewController.Instance;
        var settings = new Project.SettingsViewController(_content.Get<Project.SettingsView>("interface/Settings"), screens, new(null, default), "1.2.3");
        var told = new List<string>();
        settings.OnStartedClosing += _ => told.Add("closing");
        settings.OnViewFinishedClosing += () => told.Add("closed");
        settings.PopupSettingsView(screens.HideLatest);
        var view = (Project.SettingsView)screens.TopScreen!;
        // The view is still opening, so this request does nothing and raises no event. The same
        // call works after 20 frames.
        screens.RequestGoBack();
        Assert.Empty(told);
        Frames(20);
        Assert.Equal("1.2.3", view.VersionLabel!.Text);
        screens.RequestGoBack();
        // The start of closing is told within the request itself, the end only after the view has
        // had frames to leave.
        Assert.Equal(["closing"], told);
        Frames(10);
        Assert.Equal(["closing", "closed"], told);
        Assert.Null(screens.TopScreen);
    }

    [Fact]
    public void GoingBackClosesAnOpenListBeforeItsForm()
    {
        var screens = ScreenViewController.Instance;
        var wentBack = 0;
        screens.PopupTemplate(_content.Get<Project.ProfileCreationView>("family/ProfileCreation"), view =>
        {
            view.GradeDropdown.SetOptions(["Child's grade", "1", "2"]);
            view.CancelButton.onClick.Add(() => wentBack++);
        });
        Frames(20);
        var form = (Project.ProfileCreationView)screens.TopScreen!;
        var hand = new Hand(() => Frames());
        hand.Press(form.FeedbackLabel);
        Press(PadButton.South);
        Assert.Equal(form.NameInputField, Focus.Current);
        var grade = form.GradeDropdown;
        hand.Press(grade);
        Assert.True(grade.IsOpen);
        // The first East closes the list and leaves the focus on its dropdown. Only the second one
        // reaches the click of the cancel button, where wentBack is counted.
        Press(PadButton.East);
        Assert.Equal((false, grade, 0), (grade.IsOpen, Focus.Current, wentBack));
        Press(PadButton.East);
        Assert.Equal(1, wentBack);
    }

    [Theory]
    [InlineData("SelectLanguage", "Uk")]
    [InlineData("ProfileSelection", "One")]
    public void WhereSeveralAnswersLeadOnTheKeyThatConfirmsFirstShowsOne(string screen, string first)
    {
        var screens = ScreenViewController.Instance;
        var chosen = 0;
        // The counter hangs on the button named by the test data; a name that the screen lacks
        // ends in a null reference here.
        screens.PopupTemplate(_content.Get<ScreenView>("family/" + screen), view =>
            view.GetAllInChildren<VornButton>().Find(button => button.Entity.Name == first)!.onClick.Add(() => chosen++));
        Frames(20);
        Press(PadButton.South);
        Assert.Equal((first, 0), (Focus.Current?.Entity.Name, chosen));
        Press(PadButton.South);
        Assert.Equal(1, chosen);
    }

    /// <summary>
    /// One frame down and one frame up, so that two calls in a row count as two presses and not as
    /// one held button.
    /// </summary>
    private void Press(PadButton button)
    {
        Input.Devices.Set(button, true);
        Frames();
        Input.Devices.Set(button, false);
        Frames();
    }

    [Fact]
    public void ItemsShowTheirIconAndAmountOrTheirLoadedPicture()
    {
        var widget = new Entity("Item").Add<Project.IconValueView>().Entity.Add<ItemDisplayWidget>();
        PopupTemplates.Fill(widget.Get<Project.IconValueView>()!, "_amountText", widget.Entity.Add<Label>());
        PopupTemplates.Fill(widget, "_currencyDisplaySetting", ItemDisplayWidget.CurrencyDisplayOption.ShowTypeAndAmount);
        widget.IconValueView = widget.Get<Project.IconValueView>();
        widget.Icon = new Entity("Icon").Add<Image>();
        widget.SpriteLoader = Entity.CreateAsleep("Loader").Add<SpriteLoaderAsync>();
        var config = _content.Get<GameConfig>("GameConfig");
        widget.SetItem(new() { Item = config.Currencies[0], Amount = 120 }, config);
        // A currency amount of 120 is capped to 99+, and the widget's own Icon is switched off for
        // it.
        Assert.Equal(("99+", false), (widget.Get<Label>()!.Text, widget.Icon.Entity.Active));
        widget.SetItem(new() { Item = config.Characters[0], Amount = 1 }, config);
        // No frame has run since SetItem, so the character's picture is still on its way.
        Assert.True(widget.SpriteLoader.HasPendingRequest);
        // A bundle gets no icon from the widget, which logs the item's name and does not throw.
        widget.SetItem(new() { Item = new ItemBundleConfig { Name = "Lots" } }, config);
        Assert.Contains(Lines, line => line.Message == "Item with itemId: Lots unhandled. Will not display any icon.");
    }
}
