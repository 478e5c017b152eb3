/*
 * Tests templates written as text, in which components find each other by name and path. The
 * constructor writes three of them into a temporary folder and opens it together with the game's
 * own content; Slipped is Workshop with one path misspelt. Most tests instantiate a template or
 * build a machine, start the stage with Play and let seconds pass, then compare positions and
 * active states with what speed and distance allow. The last test starts nothing and only asks the
 * content check for its findings.
 */
using Vorn.Project.Platforms;

namespace Vorn.Project.Tests;

/// <summary>What designers wire in content, without a line of code.</summary>
public sealed class WiringTests : IDisposable
{
    private const string Workshop = """
        children:
        - { name: Plate, use: world/Plate, at: [0, 0, 6] }
        - name: Bridge
          at: [0, -0.15, 20]
          Body: { IsKinematic: true }
          BoxCollider: { Size: [3, 0.3, 3] }
          MovingPlatform:
            _platformRigidbody: self
            _areaLoadedState: Stop
            _sequence: [{ ThisType: MoveFromAToBWithSpeed, Speed: 4, StartPosition: In, EndPosition: Out, MovementCurve: { linear: [[0, 0], [1, 1]] } }]
            _endOfSequenceState: Stop
          MovingPlatformTriggerReceiver: { _input: Plate/Signal, _retractableMechanism: { Enabled: true } }
        - { name: In, at: [0, -0.15, 20] }
        - { name: Out, at: [0, -0.15, 12] }
        - { name: Fan, use: world/Fan, at: [8, 0, 6] }
        - { name: Switch, TargetedObjectActivationReceiver: { _input: Plate/Signal, _targetObject: Fan/Air, _startupState: Inactive } }
        - { name: Bell, use: sound/Placed, AudioTriggerReceiver: { _input: Plate/Signal, _group: WorldSounds, _triggerOnEvent: SwitchLever } }
        """;

    /// <summary>
    /// The row leaves out its spacing on purpose, and two thresholds share the visual Whole.
    /// </summary>
    private const string Brief = """
        children:
        - name: Coins
          PathSpawner: { _settings: { Type: Coin }, _spawnPathProvider: Way }
          children: [{ name: Way, LinePathProvider: {}, children: [{ name: From }, { name: To, at: [0, 0, 5] }] }]
        - name: Target
          AttackableHealth: { _health: 3, _healthVisuals: [{ HealthThreshold: 3, Visual: Whole }, { HealthThreshold: 2, Visual: Whole }, { HealthThreshold: 1, Visual: Cracked }] }
          children: [{ name: Whole }, { name: Cracked }]
        """;

    private readonly PawnStage _stage = new();
    /// <summary>
    /// Each test has a folder of its own, so tests can't overwrite each other's templates.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("wires-").FullName;

    public WiringTests()
    {
        var templates = Directory.CreateDirectory(Path.Combine(_folder, "templates")).FullName;
        File.WriteAllText(Path.Combine(templates, "Workshop.yaml"), Workshop);
        File.WriteAllText(Path.Combine(templates, "Brief.yaml"), Brief);
        // The replacement must match the text of Workshop exactly. If it matched nothing, Slipped
        // would be a correct template and the last test would find no problem.
        File.WriteAllText(Path.Combine(templates, "Slipped.yaml"), Workshop.Replace("_input: Plate/Signal, _retract", "_input: Plate/Signl, _retract"));
        // The files have to be written before the content is opened.
        GameHost.OpenContent([Path.Combine(PawnStage.Root, "content"), _folder]);
    }

    public void Dispose()
    {
        _stage.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void APlateMovesABridgeStartsAFanAndRings()
    {
        var workshop = Instantiate(Content.Current.Template("Workshop"));
        var (bridge, air) = (workshop.GetInChildren<MovingPlatform>()!, FindByName("Fan")!.Transform.Find("Air")!.Entity);
        var sounds = workshop.Transform.Find("Bell")!.Entity.Get<AudioClipPlayer>()!;
        _stage.Play();
        _stage.Seconds(1);
        // The bridge waits at its start until the plate is pressed.
        Assert.Equal((20, false), (bridge.Position.Z, air.Active));

        _stage.Motor.Teleport(new(0, 0.1f, 6), Quaternion.Identity);
        _stage.Seconds(0.1f);
        Assert.True(air.Active);
        Assert.Contains(sounds.GetAllInChildren<AudioSource>(), static source => source.IsPlaying);
        _stage.Seconds(0.9f);
        // One second at a speed of 4 brings it from 20 to 16. Two seconds more would carry it past
        // 12, so the next check also shows that it stops at the end.
        Assert.Equal(16, bridge.Position.Z, 0.5f);
        _stage.Seconds(2);
        Assert.Equal(12, bridge.Position.Z, 0.01f);

        // Stepping down lets it slide back, not jump.
        _stage.Motor.Teleport(new(0, 0.1f, -6), Quaternion.Identity);
        // The way back takes the same time: 16 after one second, and 20 at the end.
        _stage.Seconds(1);
        Assert.False(air.Active);
        Assert.Equal(16, bridge.Position.Z, 0.5f);
        _stage.Seconds(2);
        Assert.Equal(20, bridge.Position.Z, 0.01f);
    }

    [Fact]
    public void ASeatRidesForWhoeverItIsOfferedTo()
    {
        var seat = Instantiate(Content.Current.Template("world/FloatingChair"));
        var (chair, offer) = (seat.GetInChildren<MovingPlatform>()!, seat.Transform.Find("Chair/Ask")!.Entity);
        _stage.Play();
        _stage.Seconds(0.1f);
        chair.ContinueFromHoldPhase();
        _stage.Seconds(0.1f);
        Assert.False(offer.Active);
        // The ride may take up to 20 seconds; the limit lets the test fail if the offer never
        // comes, where it would otherwise hang.
        for (var i = 0; i < 1000 && !offer.Active; i++)
            _stage.Seconds(0.02f);
        // The offer must appear while the chair is holding, not on the way.
        Assert.Equal((true, true), (offer.Active, chair.IsInHoldPhase));
    }

    [Fact]
    public void ALiftOfATownRidesWhileAllItsLeversAreDown()
    {
        var plan = new TownPlan();
        // Two spots under one name make two levers, and the lift is told to go by "lever", so both
        // have to be down.
        plan.Places.Add(new("lever", "lever", [new(new(8, 0, 0), TownSide.North), new(new(-8, 0, 0), TownSide.North)], "", ""));
        var town = new Entity("Town").Transform;
        TownMachines.Build(new("lift", "press", [new(new(0, 0, 8), TownSide.North), new(new(0, 9, 8), TownSide.North)], "3 x 3, by lever", ""), town, TownThings.Levers(plan, town));
        var (press, levers) = (town.Entity.GetInChildren<MovingPlatform>()!, town.Entity.GetAllInChildren<Attackable>());
        // The press is asleep while both levers are pulled, so it misses the signals as they are
        // sent.
        press.Entity.SetActive(false);
        _stage.Play();
        Pull(0);
        Pull(1);
        // What sleeps hears of it when it wakes.
        press.Entity.SetActive(true);
        _stage.Seconds(2.5f);
        // It is on its way between 0 and 9, neither still at the bottom nor already at the top.
        Assert.InRange(press.Position.Y, 1, 8);
        // A second pull puts the lever up again. The half second inside Pull gives the press time
        // to stop before its height is noted.
        Pull(0);
        var stopped = press.Position.Y;
        _stage.Seconds(1);
        Assert.Equal(stopped, press.Position.Y, 0.01f);

        void Pull(int lever)
        {
            levers[lever].Attack(new() { Victim = levers[lever] });
            _stage.Seconds(0.5f);
        }
    }

    [Fact]
    public void ARowNeedsNoSpacingAndATargetMayLookTheSameForSeveralHits()
    {
        var things = Instantiate(Content.Current.Template("Brief"));
        // The way is 5 long and gets places at 0, 2 and 4, so a spacing left out works as 2.
        Assert.Equal([0, 2, 4], things.GetInChildren<PathSpawner>()!.GetSpawnLocations().Select(static place => MathF.Round(place.Position.Z, 2)));
        var target = things.GetInChildren<AttackableHealth>()!;
        // The look is checked before each hit, at a health of 3, 2 and 1. At 2 the shared visual
        // must stay on, although one of its two entries no longer applies.
        foreach (var look in new[] { "Whole", "Whole", "Cracked" })
        {
            Assert.Equal(look, Assert.Single(target.Transform.Children, static visual => visual.Entity.Active).Name);
            target.Attack(new() { Victim = null!, DamageOfAttack = 1 });
        }
    }

    [Fact]
    public void AWireThatLeadsNowhereIsNamedWithItsFileAndLine()
    {
        // The check covers the game's own content as well, so a broken wire there would fail this
        // test too.
        var problem = Assert.Single(Content.Current.Check());
        Assert.StartsWith("templates/Slipped.yaml:12: ", problem);
        Assert.Contains("Plate/Signl", problem);
    }
}
