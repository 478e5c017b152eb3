/*
 * Lets a character walk a patrol path, puts a pawn beside it and checks that the Greet trigger
 * halts the walk, turns the character to the pawn and then lets it walk on.
 */
using Vorn.Core.Tests;
using Vorn.Project.Pawn;

namespace Vorn.Project.Tests;

public sealed class NeighbourTests : GameTest
{
    [Fact]
    public void WhoWavesOnItsRoundStopsForItAndTurnsToTheChild()
    {
        OpenContent();
        var round = new Entity("Round").Add<PatrolPath>();
        new Entity("Waypoint", round.Transform).Transform.Position = new(0, 0, 30);
        var place = round.Entity.Add<AmbientCharacterSpawnPoint>();
        place.SetUp(Content.Current.Get<AmbientCharacterSpawnPointConfig>("Baker"));
        var neighbour = Instantiate(Content.Current.Get<Entity>("templates/characters/Neighbour")).Get<AmbientNpcController>()!;
        neighbour.Construct(Instantiate(Content.Current.Get<Entity>("templates/characters/NeighbourLooks")).Get<NpcGraphics>()!, Content.Current.Get<AmbientNpcControllerConfig>("Baker"));
        neighbour.SpawnAt(place);
        Frames(50);
        var child = Instantiate(Content.Current.Get<Entity>("templates/Pawn"), neighbour.Transform.Position - Vector3.UnitX * 2, Quaternion.Identity).Get<PawnController>()!;
        neighbour.Marker!.ShowMarker(child);

        neighbour.SetGenericTrigger("Greet");
        Frames(15);
        // Taken 15 frames after the trigger, so coming to a halt is not measured; the 40 frames
        // that follow must not move it at all, as the comparison is exact.
        var waves = neighbour.Transform.Position;
        Frames(40);
        Assert.Equal(waves, neighbour.Transform.Position);
        // The child stands towards negative X, so -1 is straight at it and -0.9 about 26 degrees
        // off.
        Assert.InRange(neighbour.Transform.Forward.X, -1, -0.9f);
        FramesUntil(() => Vector3.Distance(waves, neighbour.Transform.Position) > 1, most: 200);
    }
}
