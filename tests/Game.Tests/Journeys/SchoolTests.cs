/*
 * Plays a child whose class has been given words to learn, including days when the services fail.
 * JoinClass has to come first: it signs the child in during a run of its own and quits, and the
 * test's run then starts from the same folder with the task already given. That run opens with the
 * teacher's list, which Close waits for and shuts before play can begin. FindTask waits for the
 * task in an open list.
 */
using System.Text.RegularExpressions;
using Vorn.Core.VornBackend;
using Vorn.Core.VornBackend.Generated.Model;
using Vorn.Engine.Tests;
using Vorn.Project.Storage;

namespace Vorn.Journeys;

/// <summary>A child of class 3b sees what its teacher has asked for, and is never kept there.</summary>
public sealed class SchoolTests : IDisposable
{
    /// <summary>
    /// Used both when asking for the code and when handing it in. The two must be the same, as a
    /// sign-in of this kind ties the code to its redirect address.
    /// </summary>
    private const string Redirect = "rovlexgame://login?deep_link_value=login_with_clever";

    private readonly string _folder = Directory.CreateTempSubdirectory("school-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void TheRewardComesOnceAndTheWayBackIsAlwaysThere()
    {
        JoinClass();
        using (var run = new GameRun(_folder))
        {
            // The first thing it sees, and it can go at once.
            Close(run);
            var (chip, profile) = (GameRun.Game.Hud.AssignmentsHudWidget, GameRun.Game.Profile);
            Assert.Contains(chip.GetAllInChildren<Label>(), static label => label.Text == "Words of the week");

            var tasks = profile.AssignmentsProfileController;
            foreach (var word in tasks.GetCurrentAssignmentOrNull()!.AssignmentWordsById.Keys)
                CloudDocumentDataManager.Instance!.ProfileProgression.Value!.Words.GetOrNew(word).Tier1Successes = 8;
            // Drops what the controller holds in memory, so that opening the list works from the
            // word successes just written above.
            tasks.ResetNonPersistedRuntimeState();
            var coins = profile.Currency.GetBalance("Coins").Amount;
            run.Press(Key.J);
            var claim = FindTask(run).ClaimRewardButton;
            Assert.True(claim.Entity.Active);
            // Sunday, the last day of it.
            Assert.Equal($"{new DateTime(2026, 1, 18):MMMM dd, yyyy}", FindTask(run).DateText.Text);
            claim.onClick.Raise();
            // A second press at once must bring nothing: the balance below has grown by 150, not
            // by 300.
            claim.onClick.Raise();
            Assert.Equal((coins + 150, false), (profile.Currency.GetBalance("Coins").Amount, claim.Entity.Active));
            Close(run);
            run.Press(Key.J);
            // The list has been closed and opened again, so the claimed state doesn't merely live
            // in the old widget.
            Assert.False(FindTask(run).ClaimRewardButton.Entity.Active);
            Close(run);

            // Nobody has to have the list to come home.
            run.Host.Services!.Switches.BrokenPath = "/assignment";
            new GoToHubworldEvent().Raise();
            // The list fails with an answer from the server here. Further down the services are
            // stopped altogether, which brings the network message instead.
            run.Accept("Server Error");
            run.Until(() => GameRun.IsPlaying, "home without the list");

            // Without this the list fetched before could still be shown, and the stopped services
            // would go unnoticed.
            tasks.ResetNonPersistedRuntimeState();
            run.StopServices();
            run.Press(Key.J);
            run.Accept("Network Error");
            run.Until(() => FindAll<Label>().Any(static label => label.Text == "Nothing to do here."), "an empty list");
            Close(run);

            // One answer leads home, whatever is to be fetched there.
            new GoToHubworldEvent().Raise();
            run.Until(() => FindFirst<PopupView>() != null, "the question");
            run.Frames(60);
            // The services return while the question is still open, so a single Retry has to be
            // enough for everything the way home fetches.
            run.StartServicesAgain();
            run.Follow("Retry");
            run.Until(() => GameRun.IsPlaying, "home");
        }
    }

    [Fact]
    public void EveryWordCanBeLookedUp()
    {
        JoinClass();
        using var run = new GameRun(_folder);
        Close(run);
        new OpenMenuEvent(MenuView.School).Raise();
        FindTask(run).ExpandWordListButton.Press();
        run.Frames(2);
        var word = FindFirst<WordButtonWidget>()!;
        // Kept before the label is overwritten for the width check, because the card opened below
        // still shows the button's real word.
        var text = word.Label.Text;
        // The longest one, too, stands there as it is spelt.
        word.Label.Text = "simultaneously";
        // Measured with plenty of room, the word gives its width on one line, which has to fit the
        // label.
        Assert.True(word.Label.Measure(1000).X <= word.Label.Rect.Width);

        word.Button.Press();
        run.Until(() => FindFirst<DefinitionCardView>()?.WordLabel.Text == text, "the card");
        Assert.NotEmpty(Read(FindFirst<DefinitionCardView>()!));
        run.Frames(30);
        run.Press(Key.Escape);
        run.Until(() => FindFirst<DefinitionCardView>() == null, "the list");

        run.StopServices();
        word.Button.Press();
        run.Until(() => FindFirst<PopupView>() != null, "the news that it doesn't come");
        // Behind the message the card is open but has no visible text. Accepting the message
        // closes the card too, and the list is back.
        Assert.Empty(Read(FindFirst<DefinitionCardView>()!));
        run.Accept("Network Error");
        run.Until(() => FindFirst<DefinitionCardView>() == null, "the list again");

        static IEnumerable<string> Read(DefinitionCardView card) =>
            card.GetAllInChildren<Label>().Where(static label => label is { Entity.ActiveInScene: true, Text: not "" }).Select(static label => label.Text);
    }

    private void JoinClass()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        Assert.False(GameRun.Game.Hud.AssignmentsHudWidget.Entity.Active);
        // Not awaited, because the game's frames have to go on meanwhile: Until runs them as it
        // waits. A sign-in that fails never meets the condition.
        var signIn = SignIn(run.Host.Services!.Address);
        run.Until(() => signIn.IsCompletedSuccessfully, "the school's sign-in");
        run.Quit();
    }

    private static AssignmentWidget FindTask(GameRun run)
    {
        run.Until(() => FindFirst<AssignmentWidget>() != null, "the task");
        return FindFirst<AssignmentWidget>()!;
    }

    private static void Close(GameRun run)
    {
        run.Until(() => FindFirst<AssignmentsView>() != null, "what the teacher has asked for");
        run.Frames(20);
        new Hand(() => run.Frames(1)).Press(FindFirst<AssignmentsView>()!.CloseButton);
        // Play alone is not enough: the list must be gone as well, or a following FindTask could
        // pick up the old one.
        run.Until(() => GameRun.IsPlaying && FindFirst<AssignmentsView>() == null, "play");
        run.Frames(10);
    }

    private static async Task SignIn(string services)
    {
        using var browser = new HttpClient();
        var page = await browser.GetStringAsync($"{services}/authorise/clever?response_type=code&redirect_uri={Uri.EscapeDataString(Redirect)}");
        // Takes the code from the page, up to the next quotation mark, and exchanges it. The child
        // is added only after that, when the backend knows who is signed in.
        await AppBackend.Instance!.SignInWithCleverAsync(Regex.Match(page, "code=([^\"]+)").Groups[1].Value, Redirect, null, default);
        await AppBackend.Instance.AddUserAsync(new VornUser { Name = "Mia", ReadingAge = 9, Locale = "US" }, RequestBehaviourVorn.GetDefault(), default);
    }
}
