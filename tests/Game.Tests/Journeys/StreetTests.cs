/*
 * Checks the people of the street in three separate runs: neighbours who walk and talk, a street
 * cleaner who hunts, and goons who come and go with their district. The tests move the pawn or
 * raise events, then wait with Until for the state that should follow. Where something must not
 * happen, they let a fixed number of frames pass and compare. Each test has its own folder, so no
 * progress is carried from one to another.
 */
using Vorn.Project.Storage;
using Vorn.Project.StreetCleaners;

namespace Vorn.Journeys;

/// <summary>Who is met in the street of the real game.</summary>
public sealed class StreetTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("street-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Gives null when nobody has that name, which the tests also use to show that somebody is
    /// gone.
    /// </summary>
    private static AmbientCharacterControllerBase? Find(string name) => FindAll<AmbientCharacterControllerBase>().FirstOrDefault(one => one.PrettyName == name);

    [Fact]
    public void NeighboursGoTheirRoundsTalkAndMakeRoomForWhomTheChildPlays()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        var baker = (AmbientNpcController)Find("Crumb")!;
        var pawn = GameRun.Game.Pawn;
        var start = baker.Transform.Position;
        pawn.Teleport(start + new Vector3(0, 1, -8), Quaternion.Identity);
        // Measured from where the baker stood at first, so only its own walk counts and not the
        // child's jump to it.
        run.Until(() => Vector3.Distance(start, baker.Transform.Position) > 2, "the baker's walk");
        Assert.True(baker.GetAllInChildren<MeshRenderer>().Count > 15);

        // Two presses, two lines, from somebody who stands.
        var cleaner = Find("Swish, off duty")!;
        var said = new List<string>();
        for (var i = 0; i < 2; i++)
        {
            // Placed anew for each talk, two units short of the cleaner on the Z axis.
            pawn.Teleport(cleaner.Transform.Position + new Vector3(0, 0.1f, -2), Quaternion.Identity);
            // Somebody who has just arrived is not spoken to.
            for (var step = 0; step < 5; step++)
            {
                // The speed is set before each of five frames, so the child really walks towards
                // the cleaner after the teleport.
                pawn.Motor.Rigidbody.Velocity = new(0, 0, 1.5f);
                run.Frames(1);
            }
            run.Until(() => cleaner.Marker!.IsHighlighted && cleaner.Marker.Interactable, "the marker");
            Assert.True(cleaner.Marker!.Interact());
            PopupView? popup = null;
            run.Until(() => (popup = FindFirst<PopupView>()) != null, "the talk");
            // A gamepad's button that begins a talk goes on with it as well, and none ends it unheard.
            run.Frames(20);
            run.Press(PadButton.South);
            run.Frames(60);
            // A popup has several labels. The longest text is taken as the spoken line.
            said.Add(popup!.GetAllInChildren<Label>().Select(static label => label.Text).MaxBy(static text => text.Length)!);
            run.Press(PadButton.West);
            run.Until(() => GameRun.IsPlaying, "play");
        }
        // Had both talks given the same line, Distinct would leave one.
        Assert.Equal(2, said.Distinct().Count());

        Assert.NotNull(Find("Sam"));
        GameRun.Game.Profile.Character.SelectCharacter(GameRun.Game.GameConfig.GetCharacterConfigOrNull("Sam")!);
        run.Frames(5);
        // The child plays Sam now, so Sam can't be met in the street as well, while Mia still can.
        Assert.Null(Find("Sam"));
        Assert.NotNull(Find("Mia"));
    }

    [Fact]
    public void NobodyIsCaughtWhileItReadsAQuestion()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        // Set before the area is loaded, so that the lanes are filled according to it.
        GameRun.Game.SpawnSystem.SetDebugProgression(3, debugReclaimed: false);
        new LoadAreaEvent { Area = Content.Current.Get<AreaConfig>("WashlineLanes") }.Raise();
        run.Until(() => GameRun.IsPlayingIn == "WashlineLanes", "the lanes");
        run.Until(() => FindFirst<StreetCleanerController>() != null, "the street cleaner");
        var (cleaner, pawn) = (FindFirst<StreetCleanerController>()!, GameRun.Game.Pawn);
        // Five units in front of the cleaner and facing nowhere special, near enough to be
        // noticed.
        pawn.Teleport(cleaner.Transform.Position + cleaner.Transform.Forward * 5 + Vector3.UnitY * 0.1f, Quaternion.Identity);
        run.Until(() => cleaner.CurrentState == typeof(PursuingPawn), "the hunt");
        new RequestGoToHubworldEvent(IgnorePromptIfActivityEnded: false, AreaEnteredAction.QuickTravel).Raise();
        // Taken right after the question is asked. If either of them moved in the 300 frames that
        // follow, about five seconds, the distance would differ by more than 0.1.
        var distance = Vector3.Distance(cleaner.Transform.Position, pawn.WorldPosition);
        run.Frames(300);
        Assert.Equal(distance, Vector3.Distance(cleaner.Transform.Position, pawn.WorldPosition), 0.1f);
        // Closes the question without travelling, and the same cleaner must take up the hunt
        // again.
        run.Press(Key.Escape);
        run.Until(() => cleaner.CurrentState == typeof(PursuingPawn), "the next hunt");
        // Nobody sees how it gets back to its round.
        run.Until(() => cleaner.CurrentState == typeof(ApprehendingPawn), "the wash");
        run.Until(() => cleaner.CurrentState == typeof(Roaming), "its end");
        // Checked in the moment the cleaner is roaming again: the fader must still cover at least
        // 0.8 of the picture then.
        Assert.InRange(FindFirst<ScreenFaderView>()!.GetInChildren<Image>()!.Color.A, 0.8f, 1);
    }

    [Fact]
    public void ADistrictIsAliveAndNothingOfItIsLeftBehind()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        var counts = new List<int>();
        for (var visit = 0; visit < 3; visit++)
        {
            Go("GullQuay");
            run.Until(() => NpcBehaviourBrain.Instance.NPCs.Count > 0, "a goon");
            Assert.Equal("Pip", NpcBehaviourBrain.Instance.NPCs[0].Npc.Name);
            Go("Starwick");
            run.Frames(10);
            Assert.Empty(NpcBehaviourBrain.Instance.NPCs);
            // Inactive entities count too, as something that is only switched off has still been
            // left behind.
            counts.Add(FindAll<Entity>(includeInactive: true).Count());
        }
        // Compares the third visit with the second and leaves the first out. Counts of 900, 950
        // and 950 would pass, and 951 at the end would fail.
        Assert.InRange(counts[2], 0, counts[1]);

        // A Pip is no danger; of the first goon that charges the child is warned.
        var warning = Content.Current.Get<FtueId>("FirstGoon");
        foreach (var (area, isWarned) in new[] { ("GullQuay", false), ("ClatterYard", true) })
        {
            // Cleared before each district, so that a warning given or missed earlier can't decide
            // the result.
            warning.Set(FtueStateType.None);
            Go(area);
            Assert.Equal(isWarned, GameRun.Game.Hud.FtueMessage is { IsShowing: true } bubble && bubble.GetAllInChildren<Label>().Exists(static label => label.Text.Contains("goons!")));
        }
        // Whoever plays next has not been warned by a bubble that the last child left open.
        Go("Starwick");
        warning.Set(FtueStateType.None);
        // Four seconds in the hub and a key press give a leftover bubble time to show itself or to
        // mark the warning as seen.
        run.Frames(240);
        run.Press(Key.W);
        Assert.Equal((FtueStateType.None, 0), (warning.State, GameRun.Game.Hud.NumberOfVisiblePopups));

        void Go(string area)
        {
            new LoadAreaEvent { Area = GameRun.Game.GameConfig.GetAreaConfigOrNull(area)! }.Raise();
            // Waits for the area by name. Going to the area one is already in could end this wait
            // before the load begins, so the calls above change the area each time.
            run.Until(() => GameRun.IsPlayingIn == area, area);
        }
    }
}
