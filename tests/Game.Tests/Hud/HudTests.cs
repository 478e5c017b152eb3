/*
 * Checks the HUD and what appears on it: popups, doors, lessons, conversations, effects, messages,
 * banners, counters and the minimap. The tests build small templates in code, fill private fields
 * through PopupTemplates.Fill, and mostly wake them with Instantiate, because a part created
 * asleep can be set up before it starts to work. Many then speak to the live part through game
 * events and let time pass with Frames. Screens and event channels are reached through shared
 * instances, so a test works on whatever screen is on top at that moment.
 */
using Vorn.Core.Tests;
using Vorn.Project.Messages;

namespace Vorn.Project.Tests;

public class HudTests : GameTest
{
    [Fact]
    public void GroupsGoByAllTheirFlagsAndPopupsTakeTheHudAway()
    {
        var screens = ScreenViewController.Instance;
        var template = PopupTemplates.View<HudView>("Hud");
        var groups = new List<HudView.HudGroup>();
        // Each group holds one sleeping entity named after its flags, so the check below can
        // compare names.
        foreach (var flags in (HudVisibilityFlags[])[HudVisibilityFlags.MenuButtons, HudVisibilityFlags.MenuButtons | HudVisibilityFlags.Info, HudVisibilityFlags.None])
            groups.Add(new() { Group = flags, HudItems = [Entity.CreateAsleep($"{flags}", template.Transform)] });
        PopupTemplates.Fill(template, "_hudGroups", groups);
        screens.NavigateToTemplate(template, hud => hud.Construct(null, null, null, new(screens, PopupTemplates.Popup())));
        var hud = (HudView)screens.TopScreen!;
        // A group goes when the given flags include all of its own. The one with MenuButtons and
        // Info stays, as Info was not named; None has no flag that could be missing, so it goes
        // too.
        hud.SetActiveHudGroups(false, HudVisibilityFlags.MenuButtons);
        Assert.Equal(["MenuButtons", "None"], hud.Transform.Children.Where(child => !child.Entity.Active).Select(child => child.Name));

        var told = new List<string>();
        hud.OpenQueryPopup(null, "One?", null, () => told.Add($"declined {hud.Entity.Active}"));
        var one = (PopupView)screens.TopScreen!;
        hud.OpenQueryPopup(null, "Two?", () => told.Add($"accepted {hud.Entity.Active}"), null);
        // Two is on top and is answered first, while One is still open. Its callback already finds
        // the HUD active. The HUD is then put to sleep by hand, so One's callback reports False,
        // and only after that has the HUD come back.
        Assert.Equal((2, false), (hud.NumberOfVisiblePopups, hud.Entity.Active));
        ((PopupView)screens.TopScreen!).AcceptButton!.Press();
        hud.Entity.SetActive(false);
        one.DeclineButton!.Press();
        Assert.Equal(["accepted True", "declined False"], told);
        Assert.Equal((0, true), (hud.NumberOfVisiblePopups, hud.Entity.Active));

        // Nobody answers a popup that another screen sweeps away.
        hud.OpenAcceptPopup(null, "Three!", null);
        screens.NavigateToNone();
        // The count must fall without an answer as well, or the HUD would believe that a popup is
        // still open.
        Assert.Equal(0, hud.NumberOfVisiblePopups);
    }

    [Fact]
    public void OnlyADoorWithAQuestionAsksBeforeTheChildLeaves()
    {
        var hud = Instantiate(PopupTemplates.View<HudView>("Hud"));
        hud.Construct(null, null, null, new(ScreenViewController.Instance, PopupTemplates.Popup()));
        var door = Entity.CreateAsleep("Door").Add<AreaDoorTeleporter>();
        (door.ArMarker, door.TargetArea) = (door.Entity.Add<WorldArMarker>(), new() { Name = "Quay", PrettyName = "the quay" });
        var journeys = 0;
        door.Leave(hud, () => journeys++);
        // Without a question the journey begins within the call, and no popup opens.
        Assert.Equal((1, 0), (journeys, hud.NumberOfVisiblePopups));

        door.Question = new() { TravelMessage = "Shall we go to {0}?" };
        // No comes before yes, so the second round also proves that a refusal leaves the door
        // usable. The first journey was made without a question: no keeps the count at 1, yes
        // brings it to 2.
        foreach (var isYes in (bool[])[false, true])
        {
            door.Leave(hud, () => journeys++);
            var popup = (PopupView)ScreenViewController.Instance.TopScreen!;
            // The place is filled in with its PrettyName, not its Name. The text for declining was
            // never set here, so it is the question's default. The marker is off while the
            // question is open.
            Assert.Equal(("Shall we go to the quay?", "Nah. Another time!", false), (popup.MessageLabel!.Text, popup.DeclineButtonLabel!.Text, door.ArMarker.Enabled));
            (isYes ? popup.AcceptButton : popup.DeclineButton)!.Press();
            // Who stays can ask again.
            Assert.Equal((isYes ? 2 : 1, !isYes), (journeys, door.ArMarker.Enabled));
        }
    }

    /// <summary>Once the walls of a place, or the words of the day, are done, something else waits behind its door.</summary>
    [Theory]
    [InlineData(2, false)]
    [InlineData(2, true)]
    [InlineData(5, false)]
    public void ADoorAlwaysShowsWhatComesNext(int progress, bool isNight)
    {
        OpenContent();
        var (game, race) = (Content.Current.Get<GameConfig>("GameConfig"), Sprite.FindIcon("race")!);
        var door = Instantiate(Content.Current.Template("interface/AreaProgress"), Canvas.Create("Door").Transform).Get<LevelProgressionWidget>()!;
        door.InitializeForLevelDoor(progress, 5, isNight, race, game.Currencies[0], 60, game);
        // The race picture may exist several times in the widget. What counts is that exactly one
        // is active together with all its parents.
        Assert.Single(door.GetAllInChildren<Image>(), image => image.Sprite == race && image.Entity.ActiveInScene);
    }

    [Fact]
    public void ARemarkGoesAndALessonStays()
    {
        OpenContent();
        var template = PopupTemplates.View<HudView>("Hud");
        // Both fields get a bubble of their own beneath the template, so that the copy made from
        // it brings its own bubbles along.
        foreach (var field in (string[])["_ftueMessage", "_ftueMessageFullscreen"])
            PopupTemplates.Fill(template, field, Instantiate(Content.Current.Template("interface/Speech"), template.Transform).Get<FtueMessageHudView>());
        var hud = Instantiate(template);
        hud.Construct(null, null, null, new(ScreenViewController.Instance, PopupTemplates.Popup()));
        Say("A new hat!", null);
        Frames(100);
        Assert.True(hud.FtueMessage.IsShowing);
        // The next one has its own time.
        Say("It waits in your room.", null);
        // This is 200 frames after the first remark but only 100 after the second. A remark is
        // gone within 200 frames, so the bubble would be closed here if the first one's time were
        // still running.
        Frames(100);
        Assert.True(hud.FtueMessage.IsShowing);
        Frames(100);
        Assert.False(hud.FtueMessage.IsShowing);
        // The sign makes this a lesson: the message has something to point at, and 1000 frames do
        // not close it.
        Say("Now run to the star!", new Entity("W"));
        Frames(1000);
        Assert.True(hud.FtueMessage.IsShowing);

        void Say(string text, Entity? sign) => hud.ShowMessage(text, null, sign, requireTapToContinue: false, isFullscreen: false, null, null);
    }

    [Fact]
    public void OneLineOfAConversationLeadsToTheNextBeforePlayGoesOn()
    {
        var screens = ScreenViewController.Instance;
        screens.NavigateToTemplate(PopupTemplates.View<HudView>("Hud"), hud => hud.Construct(null, null, null, new(screens, PopupTemplates.Popup())));
        var states = new GameStateMachine().RegisterStateWithEnterEvent<ConversationPopupState, ConversationPopupEvent>(new((HudView)screens.TopScreen!, null));
        var plays = 0;
        GameEventChannel<StartPlayEvent>.Instance.AddListener(_ => plays++);
        // The test drives the machine by hand: one step before the press, one after it so that the
        // state can act on the answer, and a frame for what follows.
        void Answer()
        {
            states.ExecuteCurrentState();
            ((PopupView)screens.TopScreen!).AcceptButton!.Press();
            states.ExecuteCurrentState();
            Frames();
        }

        var second = new ConversationPopupEvent { Message = "And then?", AcceptButtonText = "Ok" };
        // The second message is raised from the first one's OnCompleted. Play must not start in
        // between, so plays is still 0 after the first answer and 1 only after the second.
        new ConversationPopupEvent { Message = "Hello!", AcceptButtonText = "Ok", OnCompleted = () => second.Raise() }.Raise();
        Answer();
        Assert.Equal((0, "And then?"), (plays, ((PopupView)screens.TopScreen!).MessageLabel!.Text));
        Answer();
        Assert.Equal(1, plays);
    }

    [Fact]
    public void AnEffectStaysAsLongAsSomebodyWantsIt()
    {
        var effect = new HudBackgroundEffectConfig { BackgroundEffect = Entity.CreateAsleep("Suds") };
        var layer = new Entity("Effects").Add<HudBackgroundEffectsController>().Transform;
        int Count()
        {
            // A frame passes before counting, so that what was created or removed has taken
            // effect.
            Frames();
            return layer.Children.Count;
        }

        effect.RaiseCreateEffectGameEvent();
        effect.RaiseCreateEffectGameEvent();
        effect.RaiseRemoveEffectGameEvent();
        // Two wishes less one leave one, and both were served by a single child of the layer.
        Assert.Equal(1, Count());
        effect.RaiseRemoveEffectGameEvent();
        // One removal more than there were wishes must do no harm.
        effect.RaiseRemoveEffectGameEvent();
        Assert.Equal(0, Count());
        effect.RaiseCreateEffectGameEvent();
        // The way to the hub clears the layer although a wish is still open.
        new GoToHubworldEvent().Raise();
        Assert.Equal(0, Count());
    }

    [Fact]
    public void MessagesTakeTurnsInTheirGroupAndWaitForTheHud()
    {
        var template = Entity.CreateAsleep("Message");
        PopupTemplates.Fill(template.Add<MessageView>(), "_duration", 1f);
        var hud = new Entity("Hud");
        MessageType quests = new() { Name = "Quests" }, other = new() { Name = "Other" };
        var group = new Entity("QuestGroup", hud.Transform).Add<MessageGroup>();
        PopupTemplates.Fill(group, "_allowedTypes", new List<MessageType> { quests });
        var rest = new Entity("Rest", hud.Transform).Add<MessageGroup>();
        // The system sleeps while its default group is filled in; the copy made under the HUD is
        // the one that works.
        var system = Entity.CreateAsleep("System", null).Add<MessageSystem>();
        PopupTemplates.Fill(system, "_defaultHudMessageGroup", rest);
        var live = Instantiate(system, hud.Transform);
        foreach (var part in (MessageGroup[])[group, rest])
            part.Transform.SetParent(live.Transform);
        PopupTemplates.Fill(live, "_hudMessageGroups", new List<MessageGroup> { group });

        var shown = new List<string>();
        // The name is given as the view is instantiated, so Now can tell which messages are on
        // screen.
        void Raise(MessageType type, string name, bool waits = false) =>
            new ShowMessageEvent { MessageType = type, MessageTemplate = template, QueueIfNotActive = waits, OnMessageInstantiated = view => view.Name = name }.Raise();
        string Now() => string.Join(" ", FindAll<MessageView>().Select(view => view.Name));
        Raise(quests, "q1");
        Raise(quests, "q2");
        Raise(other, "o1");
        // q2 waits, because q1 holds the quest group. No group allows the type of o1, so it goes
        // to the default group and shows beside q1.
        Assert.Equal("q1 o1", Now());
        // 52 frames outlast the duration of 1 second: q1 and o1 have gone, and q2 has taken its
        // turn.
        Frames(52);
        Assert.Equal("q2", Now());

        // One of them has been seen when the HUD leaves, the other comes in that moment.
        Frames(30);
        Raise(other, "o2");
        hud.SetActive(false);
        Raise(quests, "lost");
        Raise(quests, "q3", waits: true);
        Frames(2);
        hud.SetActive(true);
        Frames();
        // q2 had been on screen for 30 frames and is not repeated, while o2, raised just before
        // the HUD left, is shown now. Of those raised in its absence only q3 asked to wait, so
        // "lost" never appears.
        Assert.Equal("q3 o2", Now());
        new RequestClearAllMessages().Raise();
        Frames();
        Assert.Equal(("", false), (Now(), live.HasCurrentOrPendingMessage));
    }

    [Fact]
    public void BannersStartAnewInsteadOfStackingAndReplayWhenTheHudReturns()
    {
        var banner = Entity.CreateAsleep("Banner");
        var display = banner.Add<AnnouncementHudDisplay>();
        var text = banner.Add<AnnouncementHudTextDisplay>();
        PopupTemplates.Fill(text, "_display", display);
        PopupTemplates.Fill(text, "_label", Entity.CreateAsleep("Label", banner.Transform).Add<Label>());
        PopupTemplates.Fill(text, "_background", Entity.CreateAsleep("Back", banner.Transform).Add<Image>());
        var template = Entity.CreateAsleep("Announcements").Add<AnnouncementHudView>();
        PopupTemplates.Fill(template, "_defaultDisplayTemplate", text);
        PopupTemplates.Fill(template, "_displayRoot", template.Transform);
        var view = Instantiate(template);
        string Now() => string.Join(", ", view.GetAllInChildren<Label>().Select(label => label.Text));

        var stars = new AnnouncementConfig { Message = "{0} more stars" };
        stars.RaiseGameEventWithMessageFormat(3);
        stars.RaiseGameEventWithMessageFormat(2);
        new AnnouncementConfig { Message = "Seen!" }.RaiseGameEvent();
        // The same config replaces its own banner, so the 3 has become a 2. Another config gets a
        // banner of its own, placed before the older one.
        Assert.Equal("Seen!, 2 more stars", Now());
        Frames(80);
        Assert.Equal("", Now());

        view.Entity.SetActive(false);
        stars.RaiseGameEventWithMessageFormat(1);
        new AnnouncementConfig { Message = "Go!" }.RaiseGameEvent();
        view.Entity.SetActive(true);
        // Banners raised while the view was away are not shown at once on its return. The first
        // comes between the 24th and the 27th frame, the second some 25 frames later, which keeps
        // them apart and in order.
        Frames(24);
        Assert.Equal("", Now());
        Frames(3);
        Assert.Equal("1 more stars", Now());
        Frames(25);
        Assert.Equal("Go!, 1 more stars", Now());
    }

    [Fact]
    public void CountersRunToANewAmountAndADoorSaysHowManyStarsAreMissing()
    {
        var label = new Entity("Amount").Add<Label>();
        var counter = new Entity("Stars").Add<IconValueView>();
        PopupTemplates.Fill(counter, "_amountText", label);
        PopupTemplates.Fill(counter, "_countingSeconds", 0.4f);
        // The first amount is shown at once, as there is nothing to count from.
        counter.SetAmount(50);
        Assert.Equal("50", label.Text);
        counter.SetAmount(90);
        Frames(10);
        // After 10 frames the label is on its way from 50 to 90. The wide range leaves the exact
        // pace open, but rules out both ends.
        Assert.InRange(int.Parse(label.Text), 55, 85);
        counter.SetAmount(100);
        Frames(21);
        // The label stops at 99+, though the amount is 100.
        Assert.Equal("99+", label.Text);
        counter.SetAmountOutOfTotal(5, 12);
        Frames(2);
        Assert.Equal("5/12", label.Text);
        counter.SetAmount(100);
        // After a "5 of 12" the plain amount appears without counting, since no frame passes
        // before this check.
        Assert.Equal("99+", label.Text);

        var announcement = new AnnouncementConfig { Message = "{0} more" };
        var view = Entity.CreateAsleep("Unlock").Add<UnlockHudView>();
        PopupTemplates.Fill(view, "_notEnoughStarsAnnouncement", announcement);
        Instantiate(view);
        var told = "";
        void Tell(ShowHudAnnouncementEvent shown) => told = shown.MessageOverride;
        GameEventChannel<ShowHudAnnouncementEvent>.Instance.AddListener(Tell);
        new NotEnoughProgressToUnlockEvent(3, 10).Raise();
        // The event carries 3 and 10, and the difference of 7 goes into the message.
        Assert.Equal("7 more", told);
    }

    [Fact]
    public void ANewPlaceIsToldAfterTheCamerasTourAndNotToWhoHasGoneOn()
    {
        var view = Entity.CreateAsleep("Unlock").Add<UnlockHudView>();
        PopupTemplates.Fill(view, "_placeOpenedAnnouncement", new AnnouncementConfig { Message = "{0}!" });
        var hud = Instantiate(view).Entity;
        List<string> told = [];
        void Tell(ShowHudAnnouncementEvent shown) => told.Add(shown.MessageOverride);
        GameEventChannel<ShowHudAnnouncementEvent>.Instance.AddListener(Tell);
        new PlaceOpenedEvent("Court", Calm: 1).Raise();
        Frames(30);
        hud.SetActive(false);
        Frames(90);
        hud.SetActive(true);
        Frames(30);
        // The 90 frames without a HUD bring the news no nearer: it is still untold 30 frames after
        // the return, and told within 60 more.
        Assert.Empty(told);
        Frames(60);
        Assert.Equal(["Court!"], told);
        // Each of these three events must drop the news that is still waiting, so Court remains
        // the only place told.
        foreach (var goOn in new Action[] { static () => new LoadAreaEvent().Raise(), static () => new LoadAreaWithActivityEvent().Raise(), static () => new GoToHubworldEvent().Raise() })
        {
            new PlaceOpenedEvent("Quay", Calm: 1).Raise();
            goOn();
            Frames(90);
        }
        Assert.Single(told);
    }

    [Fact]
    public void TheMapTurnsWithTheCameraAndKeepsFarPlacesOnItsRim()
    {
        new Entity("Camera").Add<Camera>().Transform.LocalAngles = new(30, 90, 0);
        new Entity("Pawn").Add<Pawn.PawnMotor>().Transform.Position = new(10, 0, 0);
        var map = new Entity("Map").Add<SpriteMinimapRenderer>();
        // Only the point with order 1 turns with its own rotation, which the check of its heading
        // relies on.
        PointOfInterest Point(Vector3 at, int order, bool fades = false)
        {
            var point = Entity.CreateAsleep("Point").Add<PointOfInterest>();
            PopupTemplates.Fill(point, "_sortOrder", order);
            PopupTemplates.Fill(point, "_fadeOutOnEdge", fades);
            PopupTemplates.Fill(point, "_useWorldSpaceRotation", order == 1);
            var live = Instantiate(point);
            live.Transform.Position = at;
            return live;
        }
        var ahead = Point(new(30, 5, 0), 2);
        Point(new(10, 0, -100), 1);
        Point(new(10, 0, 100), 3, fades: true);
        Frames(20);
        // The third point lies beyond the rim and fades there, so two are left, sorted by their
        // order.
        Assert.Equal(2, map.Markers.Count);
        var (right, up) = (map.Markers[0], map.Markers[1]);
        // The camera looks along +x, so -z is to the right. The point 100 away is held at the rim
        // of 150. The one 20 ahead lies at 60, which is 3 for each unit; its height of 5 plays no
        // part.
        Assert.True(Vector2.Distance(new(150, 0), right.Place) < 0.01f && Vector2.Distance(new(0, 60), up.Place) < 0.01f);
        // Its own nose points to +z, which is left of a camera that looks along +x.
        Assert.True(Vector2.Distance(new(0, 1), right.Heading) < 0.01f);
        Assert.Equal((16, 32), (right.Size, up.Size));

        ahead.Enabled = false;
        new RequestZoomEvent(false, 0).Raise();
        Frames(100);
        // The point switched off has left the map, and after the zoom the far one still sits on
        // the rim.
        Assert.Equal(150, Assert.Single(map.Markers).Place.Length(), 0.1f);
    }

    [Fact]
    public void SignsOnTheMapsRimDoNotCoverEachOther()
    {
        new Entity("Camera").Add<Camera>();
        var pawn = new Entity("Pawn").Add<Pawn.PawnMotor>().Transform;
        var map = new Entity("Map").Add<SpriteMinimapRenderer>();
        // The first three lie in nearly the same direction beyond the rim, so only one sign fits
        // there. A tracked point goes before a nearer quiet one. The two at 9 units are inside the
        // map, where neither gives way.
        foreach (var (name, at, isCalling) in new (string, Vector3, bool)[]
        {
            ("quiet, though nearest", new(0, 0, 70), false), ("calls", new(-5, 0, 100), true), ("as near", new(5, 0, 100), true), ("elsewhere", new(80, 0, 0), false),
            ("close by", new(0, 0, 9), false), ("beside it", new(1, 0, 9), false),
        })
        {
            var point = new Entity(name).Add<PointOfInterest>();
            (point.Transform.Position, point.Tracked, point.FadesOutOnEdge) = (at, isCalling, false);
        }
        Frames(20);
        // The child runs to and fro, and each gate is the nearer one in turn.
        for (var step = 0; step < 40; step++)
        {
            pawn.Position = new(step / 10 % 2 == 0 ? -2 : 2, 0, 0);
            Frames();
            // "calls" must keep its place although "as near" is nearer whenever the child stands
            // at 2. Otherwise the sign would flicker between them.
            Assert.Equal(["beside it", "calls", "close by", "elsewhere"], map.Markers.Select(static marker => marker.Point.Name).Order());
        }
        // From here both gates are about 20 away and inside the rim, so the second one gets its
        // sign too.
        pawn.Position = new(0, 0, 80);
        Frames(20);
        Assert.Contains(map.Markers, static marker => marker.Point.Name == "as near");
    }
}
