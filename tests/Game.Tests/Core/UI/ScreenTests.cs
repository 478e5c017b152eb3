/*
 * Drives the screen and popup controllers through simulated presses, keys and frames, and checks
 * what lies on top, what is told and what is destroyed. The constructor takes the shared
 * ScreenViewController, puts a PopupViewController over it and notes popup events in _told. The
 * tests' callbacks write to the same list, so it gives the order of events and answers. Views come
 * from PopupTemplates or from the nested fakes, which let a test decide when a transition ends,
 * how a scene arrives and which way the device is held.
 */
using Vorn.Engine.Tests;

namespace Vorn.Core.Tests;

public class ScreenTests : GameTest
{
    private readonly ScreenViewController _screens;
    private readonly PopupViewController _popups;
    private readonly Hand _hand;
    private readonly List<string> _told = [];

    public ScreenTests()
    {
        _screens = ScreenViewController.Instance;
        // True tells that a popup is still open after the change and False that the last one went,
        // so closing one of two notes another True.
        _screens.OnChangedDisplayingActivePopup += on => _told.Add($"popup {on}");
        _popups = new(_screens, PopupTemplates.Popup());
        _hand = new(() => Frames());
    }

    [Fact]
    public void PopupsStackAboveTheScreenAndAnswerOnce()
    {
        _screens.NavigateToTemplate(PopupTemplates.View<ScreenView>("Hud"));
        var hud = _screens.TopScreen!;
        _told.Clear();

        _popups.OpenQueryPopup("Leave?", () => _told.Add($"yes {_popups.ActivePopupsCount}"), () => _told.Add("no"));
        var lower = (PopupView)_screens.TopScreen!;
        Assert.Equal(("Leave?", "Yes", "No", 2), (lower.MessageLabel!.Text, lower.AcceptButtonLabel!.Text, lower.DeclineButtonLabel!.Text, lower.Canvas!.SortOrder));
        Assert.False(lower.TitleElements!.Active || lower.ConfirmationElements!.Active);
        _popups.OpenAcceptPopup("Really", () => _told.Add("ok"), title: "Hm");
        var upper = (PopupView)_screens.TopScreen!;
        Assert.Equal((3, 2, "Hm", "Ok"), (upper.Canvas!.SortOrder, _popups.ActivePopupsCount, upper.TitleLabel!.Text, upper.AcceptButtonLabel!.Text));

        // Both buttons lie in the same place: the upper one gets the press, and several fingers count once.
        var at = Hand.Center(upper.AcceptButton!.Rect);
        foreach (var finger in (int[])[1, 2, 3])
            Input.Devices.SetFinger(finger, at, true);
        Frames();
        foreach (var finger in (int[])[1, 2, 3])
            Input.Devices.SetFinger(finger, at, false);
        Frames(2);
        // Opening both popups notes True twice. Closing the upper one notes it a third time
        // because the lower remains, and only then comes its answer.
        Assert.Equal(["popup True", "popup True", "popup True", "ok"], _told);
        _hand.Press(lower.AcceptButton!);
        // Skip(4) passes over the lines checked above. The count is already 0 when the answer
        // runs, so the popup is off the stack before its callback.
        Assert.Equal(["popup False", "yes 0"], _told.Skip(4));
        Assert.False(Alive(lower) || Alive(upper));
        Assert.Equal(hud, _screens.TopScreen);
    }

    [Fact]
    public void ConfirmationsNeedTheirTick()
    {
        _popups.OpenConfirmationPopup("Delete all?", () => _told.Add("deleted"), null, "I am sure");
        var view = (PopupView)_screens.TopScreen!;
        _hand.Press(view.AcceptButton!);
        Assert.DoesNotContain("deleted", _told);
        _hand.Press(view.ConfirmationToggle!);
        _hand.Press(view.AcceptButton!);
        Assert.Contains("deleted", _told);
    }

    [Fact]
    public void WaitingForAnAnswerEndsWhateverHappensToThePopup()
    {
        var accepted = _popups.OpenQueryPopupAsync("a");
        _hand.Press(((PopupView)_screens.TopScreen!).AcceptButton!);
        var declined = _popups.OpenQueryPopupAsync("b");
        _hand.Press(((PopupView)_screens.TopScreen!).DeclineButton!);
        var read = _popups.OpenAcceptPopupAsync("c");
        _hand.Press(((PopupView)_screens.TopScreen!).AcceptButton!);
        // Nobody answers this one. NavigateToNone takes it away, and its task ends cancelled
        // rather than with false, which would read as a declined question.
        var swept = _popups.OpenQueryPopupAsync("d");
        _screens.NavigateToNone();
        Assert.True(Run(accepted));
        Assert.False(Run(declined));
        Assert.True(read.IsCompletedSuccessfully && swept.IsCanceled);
    }

    [Fact]
    public void AnimatedScreensEndAsTheyShould()
    {
        var slow = PopupTemplates.View<SlowView>("Slow");
        _screens.PopupTemplate(slow);
        var first = (SlowView)_screens.TopScreen!;
        _screens.PopupTemplate(slow);
        var second = (SlowView)_screens.TopScreen!;
        // The first view is still in its showing transition, which ends only when IsOver is set,
        // so it takes no input yet.
        Assert.False(first.Get<CanvasGroup>()!.Interactable || first.IsShown);
        Assert.True(_screens.HasCurrentNavigation);

        // The upper one is hidden while it still shows: at once, with a warning. The lower one shows to its end.
        _screens.HideLatest();
        Assert.True(second.IsHidden);
        Assert.Contains(Lines, line => line.Message.EndsWith("Killing current transition."));
        first.Running.IsOver = true;
        Frames();
        Assert.True(first.IsShown && first.Get<CanvasGroup>()!.Interactable);
        Assert.False(_screens.HasCurrentNavigation);

        // A popup that opens while another one leaves does not keep it.
        _screens.HideLatest();
        Assert.False(first.IsHidden);
        _screens.PopupTemplate(slow);
        first.Running.IsOver = true;
        Frames(2);
        Assert.True(first.IsHidden && !Alive(first));

        // A full-screen view sweeps away what is half shown.
        var half = (SlowView)_screens.TopScreen!;
        _screens.NavigateToTemplate(PopupTemplates.View<ScreenView>("Next"));
        Frames(2);
        // The test sets no IsOver for this view, so its end comes from the navigation alone, and
        // Shown is not called on the way out.
        Assert.True(half.IsHidden && !half.IsShown && !Alive(half));
        Assert.Equal(("Next", 0), (_screens.TopScreen!.Name, _screens.ActivePopupsCount));
    }

    [Fact]
    public void APopupWaitsForTheSceneThatIsLoadingAndANewScreenDropsIt()
    {
        Scenes.Source = new ShopSource();
        _screens.NavigateToScene<ShopView>("Shop");
        _popups.OpenAcceptPopup("Lost the connection", null);
        // Reading the scene takes a moment, so neither the shop nor the popup stands yet. The
        // popup is kept back until the scene's screen is there and then opens over it.
        Assert.Null(_screens.TopScreen);
        FramesUntil(() => _screens.TopScreen is PopupView);
        Assert.NotNull(FindFirst<ShopView>());
        Assert.Equal(1, _screens.ActivePopupsCount);

        _screens.NavigateToScene<ShopView>("Other");
        // Asked for right after Other, the menu wins. The extra frames after the wait would bring
        // to light a late load that still put up its screen.
        _screens.NavigateTo(new Entity("Menu").Add<ScreenView>());
        FramesUntil(() => !Scenes.IsLoaded("Shop") && !Scenes.IsLoaded("Other"));
        Frames(5);
        Assert.Equal("Menu", _screens.TopScreen!.Name);
        Assert.Null(FindFirst<ShopView>());
    }

    [Fact]
    public void TheAwayPopupTakesAnyInputButOnlyOnTop()
    {
        var away = PopupTemplates.Popup<AfkPopupView>("Away");
        away.Entity.SetActive(false);
        _popups.OpenAcceptPopup("Still there?", () => _told.Add("back"), templateOverride: away);
        _popups.OpenAcceptPopup("No connection", () => _told.Add("read"));
        // The away popup lies beneath the other one, so the key must not answer it, though held
        // for three frames.
        Input.Devices.Set(Key.A, true);
        Frames(3);
        Assert.Equal(2, _popups.ActivePopupsCount);
        // The key goes up so that setting it later is a new press, which then finds the away popup
        // on top.
        Input.Devices.Set(Key.A, false);
        _hand.Press(((PopupView)_screens.TopScreen!).AcceptButton!);
        Frames();
        Input.Devices.Set(Key.A, true);
        Frames();
        Assert.Equal(["read", "back"], _told.Where(line => !line.StartsWith("popup")));
    }

    [Fact]
    public void TurningTheDeviceHoldsTheViewBack()
    {
        var device = new Tablet();
        _screens.Construct(new OrientationHelper(new(PopupTemplates.View<ScreenView>("Turn").Entity.Add<OrientationView>()), device));
        var portrait = PopupTemplates.View<ScreenView>("Form");
        PopupTemplates.Fill(portrait, "_orientation", ScreenViewOrientation.Portrait);
        portrait.Entity.SetActive(false);
        _screens.NavigateToTemplate(portrait);
        // After 90 frames the turning notice still stands and the form waits; within 20 more the
        // form must appear and the notice be gone. The hold thus lasts between 90 and 110 frames.
        Frames(90);
        Assert.NotNull(FindFirst<OrientationView>());
        Assert.False(_screens.TopScreen!.Entity.Active);
        FramesUntil(() => _screens.TopScreen.Entity.Active, most: 20);
        Assert.Null(FindFirst<OrientationView>());
        Assert.Equal(ScreenOrientation.Portrait, device.Orientation);
    }

    [Fact]
    public void AnErrorTakesThePlaceOfTheBusyOverlay()
    {
        var template = Entity.CreateAsleep("Busy").Add<ThinkingOverlay>();
        template.FadeGroup = template.Entity.Add<CanvasGroup>();
        var busy = new ThinkingOverlayController(template);
        var overlay = FindFirst<ThinkingOverlay>(includeInactive: true)!;
        Assert.False(overlay.Entity.Active);
        busy.Show();
        Frames(20);
        Assert.Equal((1, true), (overlay.FadeGroup!.Alpha, overlay.FadeGroup.BlocksPointer));

        var errors = new AsyncErrorPopup(busy, _popups);
        var read = errors.ShowErrorPopup("No connection", "Retry");
        // Checked without a frame in between: the overlay lets input through at once, or it would
        // swallow the press on the popup's button.
        Assert.False(overlay.FadeGroup.BlocksPointer);
        var popup = (PopupView)_screens.TopScreen!;
        Assert.Equal("Retry", popup.AcceptButtonLabel!.Text);
        _hand.Press(popup.AcceptButton!);
        Assert.True(read.IsCompletedSuccessfully);
        // Asked for again before it has gone, it stays.
        busy.Show();
        // Forty frames outlast a fade, which the steps below place between 25 and 35, so an
        // overlay that was still leaving would be inactive by now.
        Frames(40);
        Assert.True(overlay.Entity.Active);
        busy.FadeOutAndHide();
        Frames(25);
        Assert.True(overlay.Entity.Active);
        Frames(10);
        Assert.False(overlay.Entity.Active);
    }

    private sealed class Tablet : IScreenRotation
    {
        public bool IsFree => false;
        /// <summary>
        /// Starts in landscape so that the portrait form calls for a real turn.
        /// </summary>
        public ScreenOrientation Orientation { get; set; } = ScreenOrientation.LandscapeLeft;
        public void Apply(OrientationConfig config) => Orientation = config.Orientation;
    }

    private sealed class SlowView : ScreenView
    {
        /// <summary>
        /// Replaced at each request for a transition: first the showing one, after HideLatest the
        /// hiding one. Setting IsOver twice in a test therefore ends two different movements.
        /// </summary>
        public SlowTransition Running { get; private set; } = new();
        public bool IsShown { get; private set; }
        public bool IsHidden { get; private set; }
        public override IScreenTransition GetShowingTransition() => Running = new();
        public override IScreenTransition GetHidingTransition() => Running = new();
        public override void Shown() => IsShown = true;
        public override void Hidden() => IsHidden = true;
    }

    /// <summary>
    /// Completes when a test sets IsOver or when it is killed; time plays no part.
    /// </summary>
    private sealed class SlowTransition : IScreenTransition
    {
        public bool IsOver;
        public bool Completed => IsOver;
        public void Kill() => IsOver = true;
    }

    private sealed class ShopView : ScreenView;

    private sealed class ShopSource : ISceneSource
    {
        /// <summary>
        /// Any name is found and gets the same scene, so Other would bring a ShopView too, and one
        /// search for that type covers both.
        /// </summary>
        public bool Has(string name) => true;

        public async Task<Func<Scene, System.Collections.IEnumerator>> Read(string name)
        {
            // The delay keeps the load unfinished for a while, leaving room to open a popup or
            // navigate elsewhere meanwhile.
            await Task.Delay(20);
            return Build;
        }

        /// <summary>
        /// An iterator runs nothing until it is stepped; having no yield return, this one builds
        /// the whole scene in its first step.
        /// </summary>
        private static System.Collections.IEnumerator Build(Scene scene)
        {
            var view = Entity.CreateAsleep("Shop");
            view.Add<ShopView>();
            scene.Adopt(view);
            yield break;
        }
    }
}
