/*
 * Drives the real game through places that open by word stars or by unlocking a zone, and checks
 * what the child sees, hears and can reach before and after. The first test plays two games over
 * one folder, so what was opened in the first has to come back from what was saved. The others
 * start fresh and look at leftovers after many area changes, at machines in opened zones and at
 * where the guiding star leads. GoTo places the child, GiveStars hands out stars in the middle of
 * play, and the waits of GameRun let the game catch up between steps.
 */
using Vorn.Project.Storage;
using Vorn.Project.Tests;

namespace Vorn.Journeys;

/// <summary>What opens for word stars: gates, doors and what wakes in the districts.</summary>
public sealed class GateTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test, so no test finds another's progress here, while
    /// two games within one test share it.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("gates-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void AGateAndAShopOpenForTheirStarsOnceAndStayOpen()
    {
        // This game must have quit and been disposed before the next one opens the same folder.
        using (var run = new GameRun(_folder))
        {
            run.Until(() => GameRun.IsPlayingIn == "Starwick", "play");
            var refused = new List<NotEnoughProgressToUnlockEvent>();
            GameEventChannel<NotEnoughProgressToUnlockEvent>.Instance.AddListener(refused.Add);
            var gate = FindFirst<AreaGate>()!;
            Assert.Equal((10, true, false), (gate.RequiredStars, gate.IsLocked(State), gate.IsUnlockable));
            // Who has dropped in over the roofs is led to the wind there, not to the inside of the gate, and only has to run.
            GoTo(run, new(-36, 0, -9), 0);
            run.Until(() => FindAll<PathFollower>().Any(static follower => follower is { Name: "Scout", HasReachedEnd: true }), "a star that leads out");
            // The place is kept before the child moves on, as the star may be gone by then. It
            // starts four units short of it and runs through it for 110 frames, almost two
            // seconds; the wind has to set it down at a height of 6, give or take a half.
            var wind = FindAll<PathFollower>().First(static follower => follower.Name == "Scout").Transform.Position;
            GoTo(run, wind - new Vector3(0, 0, 4), 0);
            run.Press(Key.W, 110);
            Assert.Equal(6, GameRun.Game.Pawn.WorldPosition.Y, 0.5f);
            // A yaw of 270 looks along negative x, which is towards the gate from here.
            GoTo(run, new(-20, 0, -4), 270);
            run.Use();
            // Exactly one refusal, with no star out of the ten that RequiredStars names. The way
            // stays shut for the path search too.
            Assert.Equal([new(0, 10)], refused);
            Assert.False(IsWayIntoCourt);

            // The camera waits until the child has landed.
            run.Press(Key.Space);
            // The key is let go and two frames pass before the stars come, so they arrive in
            // mid-air. Five frames later the child must still be flying and playing.
            GiveStars(10);
            run.Frames(5);
            Assert.Equal((false, true), (GameRun.Game.Pawn.Motor.Grounded, GameRun.IsPlaying));
            run.Until(() => GameRun.Game.CurrentState is CameraSequenceState, "the tour to the gate");
            Assert.False(IsShopOpen);
            // Play alone could already be true between the two tours, so the shop has to be open
            // as well.
            run.Until(() => IsShopOpen && GameRun.IsPlaying, "play after the tours to the gate and the shop");
            Assert.True(gate.IsUnlockable);
            GoTo(run, new(-20, 0, -4), 270);
            // Stars make the gate ready to open, but it takes this use to unlock it.
            run.Use();
            run.Until(() => GameRun.Game.CurrentState is CameraSequenceState, "the tour to what lies behind");
            run.Until(() => GameRun.IsPlaying, "play after the second tour");
            Assert.False(gate.IsLocked(State));
            Assert.True(IsWayIntoCourt);

            GoTo(run, new(-37, 0, -9), 270);
            // The first use is for the padlock, and 150 frames give it time to open. The second
            // one, after the check, goes through the door.
            run.Use();
            run.Frames(150);
            // Led so far to its padlock, the child is led through it now.
            Assert.Contains(PointOfInterest.ActiveList, static point => point is { Name: "Point", Tracked: true } && point.GetInParents<AreaDoor>()?.TargetArea.Id == "WashlineLanes");
            run.Use();
            run.Until(() => GameRun.IsPlayingIn == "WashlineLanes", "the Lanes");
            GoTo(run, new(-33, 0, -34.5f), 180);
            run.Use();
            // Its words wait.
            run.Accept(string.Format(GameRun.Game.GameConfig.HubWorldConfig.ReturnToHubMessage, "Starwick"));
            run.Until(() => GameRun.IsPlayingIn == "Starwick", "the way home through the ring");
            // Home means the door it left by, within two units, and not the area's usual start.
            Assert.InRange(Vector3.Distance(GameRun.Game.Pawn.WorldPosition, new(-36, 0, -9)), 0, 2);
            run.Quit();
        }
        using (var run = new GameRun(_folder))
        {
            run.Until(() => GameRun.IsPlayingIn == "Starwick", "play on another day");
            Assert.False(FindFirst<AreaGate>()!.IsLocked(State));
            Assert.Equal("Lantern Court", GameRun.Game.AreaLogic.CurrentZone?.Id);
            Assert.True(IsShopOpen);
            // A child that stands about is led to the door that is open to it.
            PathFollower? star = null;
            // The star is kept by the condition itself, so the place checked next belongs to the
            // very star that was waited for.
            run.Until(() => (star = FindAll<PathFollower>().FirstOrDefault(static follower => follower.Name == "Scout")) is { HasReachedEnd: true }, "a star that leads on");
            Assert.InRange(Vector3.Distance(star!.Transform.Position, new(-42.6f, 0, -9)), 0, 4);

            // Later it is offered a trip there. One "no" is enough for a visit, and only for that.
            PawnStage.Set(FindFirst<HubworldIdleCountdown>()!, "_config", new HubworldIdleCountdownConfig { ShowPopupOncePerAreaLoad = true, DurationInSeconds = 2 });
            for (var visit = 0; visit < 2; visit++)
            {
                new LoadAreaEvent { Area = GameRun.Game.GameConfig.StartingArea }.Raise();
                // The same area is loaded again, so without these frames the wait for play could
                // be met by the visit that is just ending.
                run.Frames(5);
                run.Until(() => GameRun.IsPlaying, "the next visit");
                // 90 frames are 1.5 seconds, less than the countdown of 2, so the voice starts
                // before the offer is due.
                run.Frames(90);
                // Whoever speaks in the street makes way for it.
                Content.Current.Get<AudioEvent>("TellFirstWheels").PlayOneShot();
                run.Until(() => FindFirst<HubworldIdleCountdownPopupViewModule>() != null, "the offer of a trip");
                Assert.Single(FindAll<AudioSource>(), static source => source.IsPlaying && source.Output?.Name == "FirstVoice");
                run.Frames(30);
                FindFirst<HubworldIdleCountdownPopupViewModule>()!.Get<PopupView>()!.DeclineButton!.onClick.Raise();
                // Five seconds would be enough for the countdown to run out twice. The second
                // round of the loop then shows that a new visit is asked again.
                run.Frames(300);
                Assert.Null(FindFirst<HubworldIdleCountdownPopupViewModule>());
            }

            // Behind the next gate there are no doors but a garden. Who is in the water comes out of it first.
            var mishaps = GameRun.Game.Pawn.DeathHandler!;
            // Dying and the stars come together: the tour may not begin while the child still
            // counts as dead.
            mishaps.Death(Project.Pawn.DeathHandlerConfig.PawnDeathType.DeathByWater, zoneSpawnPoint: false);
            GiveStars(15);
            run.Until(() => GameRun.Game.CurrentState is CameraSequenceState, "the tour to the Glasshouse");
            Assert.False(mishaps.IsDead);
            run.Until(() => GameRun.IsPlaying, "play after it");
            GoTo(run, new(25, 0, -6), 90);
            run.Use();
            run.Until(() => GameRun.Game.CurrentState is CameraSequenceState, "a look into the garden");
            run.Until(() => GameRun.IsPlaying, "play after the look");
            run.Press(Key.W, 90);
            Assert.Equal("Glasshouse", GameRun.Game.AreaLogic.CurrentZone?.Id);

            // A door behind an open gate calls as soon as there are stars enough.
            GiveStars(5);
            // No waiting here: half a second after the stars the tour must be under way.
            run.Frames(30);
            Assert.IsType<CameraSequenceState>(GameRun.Game.CurrentState);
            run.Quit();
        }
    }

    /// <summary>
    /// Goes round four areas five times and compares what is alive after each arrival, so that a
    /// marker, point or component left behind by a change of area shows up as a growing number.
    /// </summary>
    [Fact]
    public void TwentyAreasLeaveNothingOver()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        string[] areas = ["GullQuay", "WashlineLanes", "ClatterYard", "Starwick"];
        Dictionary<string, string> known = [];
        for (var i = 0; i < 20; i++)
        {
            var name = areas[i % areas.Length];
            new LoadAreaEvent { Area = GameRun.Game.GameConfig.GetAreaConfigOrNull(name)! }.Raise();
            // Neighbours in the list differ, also from the last back to the first, so this can't
            // be met by the area that is being left.
            run.Until(() => GameRun.IsPlayingIn == name, name);
            run.Frames(90);
            // The area before must be unloaded by now. Both sides are sorted, as the order of
            // loading doesn't matter.
            Assert.Equal(new[] { "Game", "Start", name }.Order(), Scenes.Loaded.Select(scene => scene.Name).Order());
            // Effects and coins come and go, and the interface makes some things when they are first seen or heard. What only the
            // game's own scenes hold must stay as it is after that.
            var kept = Scenes.Loaded.Where(scene => scene.Name != name).Append(Scenes.Persistent)
                .SelectMany(scene => scene.Roots).SelectMany(root => root.GetAllInChildren<Component>(includeInactive: true))
                .Where(component => component.Get<UIAudioManager>() == null).GroupBy(component => component.GetType().Name)
                .Select(group => $"{group.Key} {group.Count()}").Order();
            // Markers and points also count those of the area itself, which is why the text is
            // kept for each area by name.
            var now = $"markers {WorldArMarker.ActiveList.Count}, points {PointOfInterest.ActiveList.Count}, {string.Join(", ", kept)}";
            // The first two rounds, i from 0 to 7, just fill the table. From i = 8 on each visit
            // is compared with the one before it to the same area: 8 with 4, 12 with 8.
            if (i >= areas.Length * 2)
                Assert.True(known[name] == now, $"{known[name]}\n{now}");
            known[name] = now;
        }
    }

    [Fact]
    public void WhatAnOpenedZoneBringsRuns()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        foreach (var (area, zone, machine, from, to) in new[] { ("GullQuay", "Heron's Back", "lift on the Heron", -1, 12), ("ClatterYard", "Otto", "arm of Otto", 10, 30) })
        {
            new LoadAreaEvent { Area = GameRun.Game.GameConfig.GetAreaConfigOrNull(area)! }.Raise();
            run.Until(() => GameRun.IsPlayingIn == area, area);
            // Inactive ones are searched too, so the machine is found even if its zone still keeps
            // it switched off.
            var ride = FindAll<Project.Platforms.MovingPlatform>(includeInactive: true).First(platform => platform.Name == machine);
            run.Frames(120);
            // After two seconds in a closed zone it must not have moved at all.
            Assert.Equal((0, false), (ride.CurrentRatio, ride.Velocity != default));
            // Unlocked directly, without stars or a gate, as this test is about what follows. Four
            // seconds later the same machine must have left its start.
            GameRun.Game.AreaLogic.UnlockZone(zone);
            run.Frames(240);
            Assert.NotEqual(0, ride.CurrentRatio);
        }
    }

    [Fact]
    public void BooksLeadOutOfMoonCourtUntilItsGateIsOpen()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        new LoadAreaEvent { Area = GameRun.Game.GameConfig.GetAreaConfigOrNull("WashlineLanes")! }.Raise();
        run.Until(() => GameRun.IsPlayingIn == "WashlineLanes", "the Lanes");
        var (court, books) = (new Vector3(3.5f, 0, 26), new Vector3(-1.5f, 0, 23));
        // While the gate is shut, the star has to end within one unit of the books, the way out by
        // jumping.
        Assert.InRange(Vector3.Distance(WhereTheStarLeads(), books), 0, 1);
        GoTo(run, books, 270);
        run.Until(() => GameRun.Game.Hud.FtueMessage.GetAllInChildren<Label>().Exists(static label => label.Text.Contains("Jump!")), "what is said there");

        GameRun.Game.AreaLogic.UnlockZone("Moon Court");
        run.Frames(60);
        // With the gate open the star must end at least four units from the books; where exactly
        // is left open.
        Assert.InRange(Vector3.Distance(WhereTheStarLeads(), books), 4, 100);

        static PathFollower? FindStar() => FindAll<PathFollower>().FirstOrDefault(static follower => follower.Name == "Scout");

        Vector3 WhereTheStarLeads()
        {
            GoTo(run, court, 0);
            // The order matters: the old star may have reached its end long ago, and its place
            // would be taken for the new answer if it weren't gone first. When there is none yet,
            // this wait is over at once.
            run.Until(() => FindStar() == null, "the end of the last line");
            run.Until(() => FindStar() is { HasReachedEnd: true }, "a star that leads on");
            return FindStar()!.Transform.Position;
        }
    }

    /// <summary>
    /// Fetched from the running game's profile at each use, so it also fits the second game.
    /// </summary>
    private static AreaState State => GameRun.Game.Profile.Area.GetArea("Starwick");

    /// <summary>High Hat wants five stars; it can be pressed once its shutter is up.</summary>
    private static bool IsShopOpen => FindAll<GearVendor>().Single(shop => shop.Name == "HighHat").GetInChildren<WorldArMarker>() != null;

    /// <summary>Neighbours and the star that leads a child ask for it.</summary>
    private static bool IsWayIntoCourt => Navigation.FindPath(new(-15, 0, -4), new(-36, 0, -4), []);

    /// <summary>
    /// Child and camera get the same yaw, so that both look the same way when a step with W
    /// follows. Half a second then lets the game notice where it stands.
    /// </summary>
    private static void GoTo(GameRun run, Vector3 at, float yaw)
    {
        GameRun.Game.Pawn.Teleport(at, Angles.ToRotation(0, yaw, 0));
        FindFirst<Project.Pawn.PawnInputController>()!.FreeLookCamera!.Heading.Value = yaw;
        run.Frames(30);
    }

    /// <summary>
    /// Adds to the stars already there and then tells the area logic at once, as for a child that
    /// is already in the area. No frame passes here, so the caller has to let the game run before
    /// it looks for a tour.
    /// </summary>
    private static void GiveStars(int count)
    {
        GameRun.Game.Profile.DebugAddWordStars(count);
        GameRun.Game.AreaLogic.NotifyWordStarViewsIfChanged(beforeAreaEnter: false);
    }
}
