/*
 * Plays one long story in turns: the brother's device (player null) and the sister's each start a
 * whole game, act and quit before the other begins. What one does reaches the other through the
 * services, whose data lies in the folder they share, so the visits build on each other and can't
 * change places. Visit opens the game, walks to the friends page, runs the given steps and then
 * checks the log. Ask sends a name from the form and waits for the answer. The small properties
 * look the interface up anew at each use, so that they fit whichever game is running.
 */
using Vorn.Project.Pawn;

namespace Vorn.Journeys;

/// <summary>Two children of the same town find each other, each at its own device. Names are typed, everything else works with a gamepad.</summary>
public sealed class FriendsTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("friends-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private static FriendsView View => FindFirst<FriendsView>()!;
    /// <summary>
    /// Not evaluated until it is asked, so a wait on it counts the rows anew in each frame. Rows
    /// that are out of sight don't count.
    /// </summary>
    private static IEnumerable<string> Names => FindAll<FriendViewButtonWidget>().Where(static row => row.Entity.ActiveInScene).Select(static row => row.NameLabel.Text);
    /// <summary>
    /// The label has to match to the letter, and it throws when there is no such row: wait for the
    /// list first if it may still be loading.
    /// </summary>
    private static VornButton Row(string name) => FindAll<FriendViewButtonWidget>().First(row => row.NameLabel.Text == name).Button;
    private static VornButton ButtonTo(MenuView view) => FindFirst<NavigationBar>()!.Buttons.First(button => button.MenuView == view).Button;
    private static PawnGraphics? FriendsFigure => FindFirst<MainMenuGraphics>()!.FriendPawnGraphicsParent.GetInChildren<PawnGraphics>();

    [Fact]
    public void TwoChildrenBecomeFriendsAndPartAgain()
    {
        Visit(null, (run, _) =>
        {
            // The form opened by "Add" must be there for Ask. Its own name in small letters is
            // still known as its own.
            run.Follow("Name: FlyingOtter7\nThat's me!\nAdd");
            Ask(run, "flyingotter7", "That's you!");
            Ask(run, "Nobody77", "Nobody has that name.");
            // Escape leaves the field, then the form, and not the room with it.
            for (var i = 0; i < 2 && FindFirst<AddFriendPopupView>() != null; i++)
            {
                run.Press(Key.Escape);
                run.Frames(30);
            }
            Assert.Null(FindFirst<AddFriendPopupView>());
            Assert.NotNull(View);
        });
        Visit("sister", (run, _) =>
        {
            // The name is taken on the other device, so the first try must end in a popup; after
            // accepting it the same form takes a second name.
            run.Follow("Name: FlyingOtter7\nThat's me!");
            run.Accept("The profile name: <b>FlyingOtter7</b> is taken.");
            run.Follow("Name: BusyBeaver\nThat's me!\nAdd");
            // Other capitals and added spaces still find FlyingOtter7.
            Ask(run, "flying OTTER 7", "gets your letter.");
            run.Until(() => FindFirst<AddFriendPopupView>() == null, "the popup to go by itself");
        });
        Visit(null, (run, hand) =>
        {
            Assert.True(View.PendingRequestsButton.NotificationBubble.Active);
            hand.Press(View.PendingRequestsButton.Button);
            hand.Press(Row("BusyBeaver"));
            hand.Press(View.RequestAcceptButton);
            // An empty list of requests is the sign that the answer has been given; until then the
            // friends list may not have its new row.
            run.Until(() => !Names.Any(), "the answer to be given");
            hand.Press(View.FriendsButton.Button);
            hand.Press(Row("BusyBeaver"));
            run.Until(() => FriendsFigure != null && FindAll<PlayerTagWidget>().Any(tag => tag.GetInChildren<Label>()!.Text == "BusyBeaver"), "the friend with its name");
            hand.Press(View.BlockFriendButton);
            run.Until(() => !Names.Any(), "the block");
            Assert.Null(FriendsFigure);
            hand.Press(View.BlockedUsersButton.Button);
            Assert.Equal(["BusyBeaver"], Names);
            hand.Press(Row("BusyBeaver"));
            hand.Press(View.UnblockUserButton);
            // Checked without a wait: the details go with the press, while the row may take longer
            // to leave the list.
            Assert.False(View.BlockedUserDataElements.Active);
            run.Until(() => !Names.Any(), "the pardon");
            // The pardon brings the friendship back, as the row is among the friends again. The
            // second block then stays, and the sister's last request depends on it.
            hand.Press(View.FriendsButton.Button);
            hand.Press(Row("BusyBeaver"));
            hand.Press(View.BlockFriendButton);
            run.Until(() => !Names.Any(), "the second block");
        });
        Visit("sister", (run, hand) =>
        {
            // Whoever turns to its wardrobe stands there alone, also when the friend was still on the way.
            Row("FlyingOtter7").Press();
            // Pressed directly, with no frame in between, so that the page changes while the
            // figure is still being fetched. The two seconds after it give a late figure time to
            // turn up wrongly.
            ButtonTo(MenuView.Inventory).Press();
            run.Frames(120);
            Assert.Null(FriendsFigure);
            hand.Press(ButtonTo(MenuView.Friends));
            run.Frames(10);
            hand.Press(Row("FlyingOtter7"));
            run.Until(() => FriendsFigure != null, "the friend");
            // The brother's block has left him in her list, so she can still end the friendship
            // from her side.
            hand.Press(View.DeleteFriendButton);
            run.Until(() => !Names.Any(), "the end of the friendship");
            hand.Press(View.AddFriendButton);
            // Who has been shut out is told so, and sees no letter leave.
            Ask(run, "FlyingOtter7", "You can't send this player a request.");
        });
    }

    /// <summary>
    /// Starts the game as that player and leaves it on the friends page for the steps. A player
    /// without a name meets the form for one there.
    /// </summary>
    private void Visit(string? player, Action<GameRun, PlayingChild> play)
    {
        using var run = new GameRun(_folder, player: player);
        var hand = new PlayingChild(run.Frames, Hands.Gamepad);
        run.Until(() => GameRun.IsPlaying, "play");
        new OpenMenuEvent(MenuView.Inventory).Raise();
        run.Until(() => FindFirst<NavigationBar>() != null, "the room");
        run.Frames(40);
        // Somebody has to be speaking before the page opens, or the check below would prove
        // nothing.
        Content.Current.Get<AudioEvent>("TellGreyPosters").PlayOneShot();
        hand.Press(ButtonTo(MenuView.Friends));
        run.Frames(10);
        // The form for a name reads itself out, and nobody else speaks there.
        Assert.True(FindFirst<ClaimAnonymousProfileView>() == null || !FindAll<AudioSource>().Any(static source => source.IsPlaying && source.Clip?.Name == "grey_posters"));
        play(run, hand);
        run.Quit();
        // Read after quitting, so that errors written while the game closes count too.
        Assert.DoesNotContain(run.Lines, static line => line.Kind is LogKind.Error or LogKind.Exception);
    }

    /// <summary>
    /// Needs the form to be open and to stay open until the answer shows. The answer may go on
    /// after the given text, as just its beginning is compared.
    /// </summary>
    private static void Ask(GameRun run, string name, string answer)
    {
        run.Follow($"Name: {name}\nAsk");
        run.Until(() => FindFirst<AddFriendPopupView>()!.GetAllInChildren<Label>().Exists(label => label.Entity.ActiveInScene && label.Text.StartsWith(answer, StringComparison.Ordinal)), answer);
    }
}
