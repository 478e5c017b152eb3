using System.Text.RegularExpressions;
using Vorn.Project.Storage;

namespace Vorn.Journeys;

/// <summary>On its first day a child is held by lessons until it has done what they teach. They meet the same interruptions.</summary>
public sealed partial class CrossingTests
{
    /// <summary>Nothing takes a child that is held to another town, or speaks to it of something else.</summary>
    private static readonly string[] NeverInLessons = ["another town", "a lesson"];

    /// <param name="Says">As long as the child is held.</param>
    /// <param name="Follow">It does what it is told.</param>
    private sealed record Lesson(string Step, string Town, Vector3 Place, string Says, Action Follow);

    private Lesson[] Lessons =>
    [
        new("TutorialCamera", "Starwick", new(0, -6, -80), "look around", () => new ChildAtKeys(_run).LookAround(3)),
        new("TutorialMove", "Starwick", new(0, -6, -80), "run to the star", () => new ChildAtKeys(_run).RunTo(0, -67)),
        // The ferry takes it round the star.
        new("TutorialMove", "Starwick", new(0, -6, -80), "run to the star", () => { Stand(new(52.5f, -6, -73)); new ChildAtKeys(_run).RunTo(52, -58); }),
        new("TutorialAttack", "GullQuay", new(9, 0, -27), "Swing your brush", () => Press(Key.E)),
        new("TutorialVehicle", "Starwick", new(-18, 0, 12.7f), "Hop on", () => Press(Key.F)),
    ];

    [Fact]
    public void NobodyIsHeldForGoodWhateverComesBetween()
    {
        Start(_folder, content: GameRun.WithSettings(_folder, "PlayTest", "type: PlayTestConfig\nEnabled: true\nSkipOnboarding: true\nSkipCharacterSelectionScreen: true\n"));
        foreach (var (i, interruption) in Interruptions.Where(static one => !NeverInLessons.Contains(one.Name)).Index())
            foreach (var (k, lesson) in Lessons.Index())
            {
                var pair = $"{lesson.Step} x {interruption.Name}";
                if (Wanted == null ? i % Lessons.Length != k : !Regex.IsMatch(pair, Wanted))
                    continue;
                try
                {
                    Cross(lesson, interruption);
                }
                catch (Exception failure)
                {
                    _faults.Add($"{pair}: {failure.Message}");
                }
            }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    private void Cross(Lesson lesson, Interruption interruption)
    {
        var (step, config) = (Content.Current.Get<FtueId>(lesson.Step), Game.GameConfig.Ftue);
        Profile.Ftue.DebugClearFtueState();
        foreach (var known in config.CatchupOrder.Concat(config.SideSteps).TakeWhile(known => known != step))
            known.Complete();
        step.Initiate();
        Meet(lesson);
        interruption.Begin();
        Frames(60);
        PlayOn();
        // Whoever got away from it meets it again.
        if (GameRun.Area != lesson.Town || step.State == FtueStateType.None)
            Meet(lesson);
        // A key that was pressed meanwhile may have been the right one.
        if (!step.IsCompleted)
        {
            Assert.True(Game.Hud.FtueMessage is { IsShowing: true } bubble && bubble.GetAllInChildren<Label>().Exists(label => label.Text.Contains(lesson.Says)), "Nobody tells the child how to go on.");
            lesson.Follow();
        }
        PlayOn();
        var start = Pawn.WorldPosition;
        _run.Press(Key.S, 30);
        Assert.True(step.IsCompleted && Vector3.Distance(start, Pawn.WorldPosition) > 0.7f, "The child has done what it was told, and is held.");
    }

    private void Meet(Lesson lesson)
    {
        Enter(lesson.Town);
        Stand(lesson.Place);
        Frames(30);
    }
}
