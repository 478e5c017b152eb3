/*
 * Brings the child into the situations that the lists of moments and interruptions name. The
 * helpers raise game events, call controllers directly or set input keys, and several then let
 * frames run so that the game can react. They act on the current _run, so a life must have begun
 * before they are called. Helpers that open something wait for its component, while plain triggers
 * such as Look or Teach return at once and leave the waiting to their caller.
 */
using Vorn.Project.Pawn;
using Vorn.Project.StreetCleaners;

namespace Vorn.Journeys;

/// <summary>How the child gets where the lists want it.</summary>
public sealed partial class CrossingTests
{
    private static AreaConfig Place(string town) => Content.Current.Get<AreaConfig>(town);

    private void Frames(int count) => _run.Frames(count);

    private void See<T>() where T : Component
    {
        _run.Until(() => FindFirst<T>() != null, typeof(T).Name);
        Frames(30);
    }

    /// <summary>
    /// Holds all given keys down together for two frames, then lets them all go for two more.
    /// Escape and Enter given in one call are therefore down in the same frames, while two calls
    /// make two separate presses.
    /// </summary>
    private void Press(params Key[] keys)
    {
        foreach (var isDown in (bool[])[true, false])
        {
            foreach (var key in keys)
                Input.Devices.Set(key, isDown);
            Frames(2);
        }
    }

    /// <summary>
    /// One kind starts the game for a single word activity. Several kinds start the late
    /// repetitions, with one context per kind in the order given, all for the same word.
    /// </summary>
    private void Touch(params WordActivityType[] kinds)
    {
        var wall = new WallInteractionData { Target = GraffitiObject.AllObjects.First(), Source = PnsSource.FromUI("test", null) };
        if (kinds is [var kind])
            new StartGraffitiWallMiniGameEvent(new(kind, _word), wall, null).Raise();
        else
            new StartLateRepsMiniGameState(wall, [.. kinds.Select(kind => new WordActivityContext(kind, _word))], null, null).Raise();
        Frames(30);
    }

    private void Solve(params WordActivityType[] kinds)
    {
        Touch(kinds);
        WordWallTests.Solve(_run, _word);
    }

    private void MeetQuizHost()
    {
        QuizTests.FinishWords(_run);
        PlayOn();
        // Finishing the words may have won stars, so the count starts again here. What Ask
        // measures later is the quiz alone.
        _treasure = Treasure;
        new StartPopQuizMiniGameEvent().Raise();
        See<PopQuizNPCView>();
    }

    private void AnswerUntil<T>() where T : Component
    {
        var child = new PlayingChild(_run.Frames, Hands.Mouse);
        // Looks again right after an answer, because that answer may be what brings T up, and
        // another one would already be given to T.
        _run.Until(() => FindFirst<T>() != null || (child.Answer() && FindFirst<T>() != null), typeof(T).Name);
        Frames(30);
    }

    private void OpenRoom<T>(MenuView view) where T : Component
    {
        new OpenMenuEvent().Raise();
        See<NavigationBar>();
        FindFirst<NavigationBar>()!.Buttons.Find(button => button.MenuView == view)!.Button.Press();
        See<T>();
    }

    private static void Look() => new RegisterSimpleCameraSequenceStep(new(new() { Message = "Look there!", Target = Pawn.Transform, MuteCharacterSFX = true, MuteMusic = true })).Raise();
    private static void Teach() => FtueSystem.Instance.ShowHudMessage(new() { Message = "Look!", RequiresTapToContinue = true, MuteMusic = true });
    private static void FallIntoWater() => Pawn.DeathHandler!.Death(DeathHandlerConfig.PawnDeathType.DeathByWater, zoneSpawnPoint: false);
    private static void Stand(Vector3 at) => Pawn.Teleport(at + Vector3.UnitY * 0.2f, Quaternion.Identity);
    private static void BeginSession() => new StartNewSessionEvent(SessionActionType.SkipOnboarding, null).Raise();
    private void PassMidnight() => _run.Clock.Now += TimeSpan.FromDays(1);

    private static void BeBumped()
    {
        var child = Pawn.GetInChildren<PawnAttackable>()!;
        child.Attack(new() { Victim = child, ForceToApply = new(3, 3, 0) });
    }

    private void LookAway()
    {
        _run.Host.Loop.SetFocus(false);
        _run.Host.Loop.SetPause(true);
        Frames(60);
        _run.Host.Loop.SetPause(false);
        _run.Host.Loop.SetFocus(true);
    }

    private void Carry()
    {
        var crate = FindAll<CarryableObject>().First(static one => one.Entity.ActiveInScene);
        Stand(crate.Transform.Position - Vector3.UnitZ);
        Frames(10);
        Pawn.ProcessInteractedCarryable(crate);
        Frames(30);
        Assert.NotNull(Pawn.CurrentCarriedObject);
    }

    private void BeWashed()
    {
        StreetCleanerController? cleaner = null;
        _run.Until(() => (cleaner = FindFirst<StreetCleanerController>()) != null, "the cleaner");
        // Puts the child 4 units in front of the cleaner at frames 0, 120, 240 and so on, since
        // either may have moved on meanwhile. After 3000 frames without a catch the test fails.
        for (var i = 0; !Pawn.Get<PawnStreetCleanerTarget>()!.HasBeenCaught; i++)
        {
            Assert.True(i < 3000, "The cleaner never catches the child.");
            if (i % 120 == 0)
                Stand(cleaner!.Transform.Position + cleaner.Transform.Forward * 4);
            Frames(1);
        }
    }
}
