/*
 * Checks which camera looks are played, in what order, and what is left when one is cut short or
 * fails. Requests are raised as events, which the CameraFocusSystem gathers;
 * ConsumeRegisteredCameraFocusRequests then picks the next round and RunSequence returns an
 * enumerator that the test must step along with the frames. MakeRunner builds the stage the looks
 * play on, and needs the content that the constructor opens.
 */
using Vorn.Core.Tests;

namespace Vorn.Project.Tests;

/// <summary>Who may show the child something, and how much of it.</summary>
public sealed class CameraFocusTests : GameTest
{
    private static readonly CameraFocusStepCategory News = new() { Name = "News" }, Unlocks = new() { Name = "Unlocks" }, Looks = new() { Name = "Looks" };
    private static readonly CameraFocusStepPriorityId First = new() { Name = "First" };

    /// <summary>
    /// The mappings stand lowest priority first, the order that FindFault complains of, yet the
    /// highest must still win when played. Tests may change this object, since each test case gets
    /// its own instance of the class.
    /// </summary>
    private readonly CameraFocusSystemConfig _config = new()
    {
        DefaultCategory = Looks,
        StepCategoryMappings =
        [
            new() { Category = Looks, CategoryPriority = 1 },
            new() { Category = Unlocks, CategoryPriority = 2, CategorySettingsData = new() { HasMaxSteps = true, MaxStepsForCategory = 2 } },
            new() { Category = News, CategoryPriority = 3, CategorySettingsData = new() { ClearsOtherCategories = true } },
        ],
        FocusStepPriotySettings = [new() { FocusStepId = First, IdPriority = 5 }],
    };

    /// <summary>
    /// A request reads as an optional kind, a colon and a letter; "!" gives it the priority First
    /// and "+" makes it contextual. In the first case e leads by its priority and c fills the
    /// second place, so d is dropped, and a and b follow in a round of their own. In the third,
    /// News clears the other kinds and only b is left.
    /// </summary>
    [Theory]
    // The highest kind wins, its most important looks first, two at most.
    [InlineData("a b Unlocks:c Unlocks:d Unlocks:e!", "e c | a b |")]
    // What somebody shows besides doesn't count; what wasn't taken is forgotten.
    [InlineData("Unlocks:c+ Unlocks:d+ Unlocks:e Unlocks:f Unlocks:g", "c d e f |")]
    [InlineData("a News:b Unlocks:c", "b |")]
    [InlineData("", "")]
    public void TheKindThatMattersMostPlays(string requests, string expected)
    {
        var seen = new List<string>();
        using var system = new CameraFocusSystem(MakeRunner(), _config, new(), static () => false);
        foreach (var request in requests.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var name = request.Split(':')[^1];
            // Only the letter is noted, without its mark, and only once the look is focused, so
            // the list shows what was played and not what was asked for.
            var step = new CameraFocusSequenceRunner.SequenceStep { RequiresTapToContinue = false, CameraCut = false, OnStepFocused = () => seen.Add(name[..1]) };
            var category = request.StartsWith("News") ? News : request.StartsWith("Unlocks") ? Unlocks : null;
            new RegisterSimpleCameraSequenceStep(new(step, PriorityId: name.EndsWith('!') ? First : null, CategoryOrNull: category), IsContextualStep: name.EndsWith('+')).Raise();
        }
        // Each pass is one round, closed by a bar. With no requests the first call returns false,
        // so the empty case expects no bar either.
        while (system.ConsumeRegisteredCameraFocusRequests())
        {
            for (var sequence = system.RunSequence(); sequence.MoveNext();)
                Frames();
            seen.Add("|");
        }
        Assert.Equal(expected, string.Join(' ', seen));
    }

    [Fact]
    public void TheCheckNamesWhatStandsBelowSomethingLessImportant()
    {
        // Looks (1) stands directly above Unlocks (2), and that first wrong pair is the one named.
        // Reversed, the list runs 3, 2, 1 and passes; adding a 6 after the 5 then breaks the order
        // in the second list, which is checked in the same way.
        Assert.Equal("Unlocks (2) belongs above Looks (1), the highest priority first.", _config.FindFault());
        _config.StepCategoryMappings.Reverse();
        Assert.Null(_config.FindFault());
        _config.FocusStepPriotySettings.Add(new() { FocusStepId = new() { Name = "Last" }, IdPriority = 6 });
        Assert.Equal("Last (6) belongs above First (5), the highest priority first.", _config.FindFault());
    }

    [Fact]
    public void ASequenceThatIsCutShortLeavesNothingOnTheScreen()
    {
        var runner = MakeRunner();
        using var system = new CameraFocusSystem(runner, _config, new(), static () => false);
        var isConcluded = false;
        new RegisterSimpleCameraSequenceStep(new(new() { Target = runner.Transform, CameraCut = false, OnStepConcluded = () => isConcluded = true })).Raise();
        // Who leaves before it has begun takes nothing away.
        system.BreakOff();
        Assert.True(system.ConsumeRegisteredCameraFocusRequests());
        // One step is enough to start the look; the enumerator is then dropped, so ending it is
        // left to BreakOff alone.
        system.RunSequence().MoveNext();
        Frames(5);
        Assert.True(runner.IsPlaying && runner.FtueMessageHudView.IsShowing && FindAll<VirtualCamera>().Any());
        system.BreakOff();
        Frames();
        // The look was cut off and not finished, so its OnStepConcluded must not have run.
        Assert.False(runner.IsPlaying || runner.FtueMessageHudView.IsShowing || FindAll<VirtualCamera>().Any() || isConcluded || system.HasAssignedSequence);
    }

    /// <summary>
    /// Two looks go wrong in different ways: one has a message format that asks for a second
    /// argument, the other throws from its own callback. The condition itself steps the sequence,
    /// so the test passes only if the enumerator reaches its end within the limit.
    /// </summary>
    [Fact]
    public void AFaultyLookHoldsNobodyUp()
    {
        using var system = new CameraFocusSystem(MakeRunner(), _config, new(), static () => false);
        _config.HubworldFocusStepConfig.VendorUnlockMessageFormat = "{1} is open!";
        new RegisterAreaCameraSequenceStep(new(new(new()), HubworldFocusType.Vendor, IsUnlocked: true, "The hat shop")).Raise();
        new RegisterSimpleCameraSequenceStep(new(new() { RequiresTapToContinue = false, CameraCut = false, OnStepFocused = static () => throw new InvalidOperationException() })).Raise();
        Assert.True(system.ConsumeRegisteredCameraFocusRequests());
        var sequence = system.RunSequence();
        FramesUntil(() => !sequence.MoveNext(), most: 50);
    }

    /// <summary>
    /// The entity sleeps while it is put together, so that the runner doesn't wake before its
    /// fields are filled. Those fields are set by name, so renaming one in the runner breaks this
    /// method without a compile error.
    /// </summary>
    private static CameraFocusSequenceRunner MakeRunner()
    {
        var entity = new Entity("Focus");
        entity.SetActive(false);
        var bubble = Instantiate(Content.Current.Template("interface/Speech"), entity.Transform);
        var runner = entity.Add<CameraFocusSequenceRunner>();
        PawnStage.Set(runner, "_mainCamera", new Entity("Camera", entity.Transform).Add<Camera>());
        PawnStage.Set(runner, "_focusCamera", new Entity("FocusCamera", entity.Transform).Add<VirtualCamera>());
        PawnStage.Set(runner, "_ftueMessageHudView", bubble.Get<FtueMessageHudView>());
        PawnStage.Set(runner, "_messageCanvas", bubble);
        entity.SetActive(true);
        return runner;
    }

    public CameraFocusTests() => OpenContent();
}
