/*
 * Plays the whole game in a temporary folder and travels between districts, to check that nothing
 * of an area outlives the visit. One test counts transforms and holds weak references to an area's
 * components; the other checks that rough ground is felt only where it lies. Visit is the way to
 * travel: it raises the load event and runs frames until play has stopped and begun again in the
 * wanted area.
 */
using System.Runtime.CompilerServices;

namespace Vorn.Journeys;

/// <summary>A child that runs in and out of the districts all afternoon.</summary>
public sealed class AreaVisitTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("visits-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void NothingOfAVisitedAreaStaysBehind()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        Visit(run, "GullQuay");
        Visit(run, "Starwick");
        // Both areas have been visited once before counting, so what is made only on a first visit
        // is already included. The count is taken in Starwick, where the tour below ends too.
        var before = FindAll<Transform>(includeInactive: true).Count();
        Visit(run, "GullQuay");
        var things = Remember();
        // Nor what it carries as another day begins.
        PickUpCrate();
        new StartNewSessionEvent(SessionActionType.SkipOnboarding, null).Raise();
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "the next day");
        foreach (var area in new[] { "ClatterYard", "Starwick", "WashlineLanes", "GullQuay", "Starwick" })
            Visit(run, area);
        Assert.Equal(before, FindAll<Transform>(includeInactive: true).Count());
        // Objects with finalizers are freed only by a collection after these have run, so one
        // round would not be enough.
        for (var i = 0; i < 2; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        Assert.Empty(things.Where(static thing => thing.Reference.IsAlive).Select(static thing => thing.Name));
    }

    /// <summary>One runs on trodden earth as on stone. Wheels are shaken by it, and the picture with them: behind a menu and at home no more.</summary>
    [Fact]
    public void TheEarthOfTheYardIsFeltOnlyThere()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        var (pawn, character) = (GameRun.Game.Pawn, GameRun.Game.Profile.Character);
        character.OwnedVehicles.Add("Scooter");
        character.CurrentGearSet!.Vehicle = "Scooter";
        character.SelectGearSet(character.CurrentGearSet);
        Visit(run, "ClatterYard");
        // W stays down from here on, so the child is still driving when the shaking is measured.
        Input.Devices.Set(Key.W, true);
        run.Frames(75);
        Assert.InRange(pawn.Motor.Velocity.Z, 9.5f, 10.5f);
        Assert.Contains(pawn.GetAllInChildren<AudioSource>(), static source => source.Clip?.Name.StartsWith("dirt_", StringComparison.Ordinal) == true);

        run.Press(Key.F);
        // Back to the start without speed, so that the ride has the same ground before it as the
        // run had.
        pawn.Motor.KillVelocity();
        pawn.Teleport(pawn.Motor.Teleporter!.SpawnLocation.Position, Quaternion.Identity);
        run.Frames(75);
        Assert.True(Shake() is { Picture: > 0.3f, Rider: > 0.6f });
        new OpenSettingsEvent().Raise();
        run.Frames(3);
        Assert.Equal(0, Shake().Picture);
        Visit(run, "Starwick");
        // The pawn still rides in Starwick, so it is the ground and not the vehicle that ends the
        // shaking.
        Assert.Equal((TransitMode.Vehicle, (0, 0)), (pawn.TransitMode, Shake()));

        (float Picture, float Rider) Shake()
        {
            var figure = pawn.GetInChildren<Animator>()!;
            return (FindFirst<FreeLookCamera>()!.NoiseAmplitude, figure.GetLayerWeight(figure.GetLayerIndex("Shake")));
        }
    }

    /// <summary>
    /// Not inlined, so that no reference to a component lingers in the test's own frame and keeps
    /// it alive through the collection. The names are plain strings and hold nothing.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static List<(string Name, WeakReference Reference)> Remember() =>
        [.. FindAll<Component>(includeInactive: true).Where(static part => part.Entity.Scene!.Name == "GullQuay").Select(static part => ($"{part.GetType().Name} of {part.Name}", new WeakReference(part)))];

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void PickUpCrate() => GameRun.Game.Pawn.PickUpCarryable(FindFirst<CarryableObject>()!);

    private static void Visit(GameRun run, string area)
    {
        new LoadAreaWithActivityEvent
        {
            Area = GameRun.Game.GameConfig.GetAreaConfigOrNull(area)!,
            ActivityOrNone = area == "Starwick" ? ActivityType.None : ActivityType.DailyWords,
        }.Raise();
        // Play has to stop first. Otherwise the next wait could be met at once by a child that is
        // already in that area.
        run.Until(() => !GameRun.IsPlaying, "the way");
        run.Until(() => GameRun.IsPlayingIn == area, area);
        run.Frames(30);
    }
}
