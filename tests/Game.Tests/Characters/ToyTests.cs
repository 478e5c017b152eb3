/*
 * Runs toys from the gallery content on a flat floor and reads their state through the context of
 * their behaviour tree. The constructor builds what the tests share: floor, navigation grid, toys
 * and a pawn that waits at a distance. The tests then step frames and check the ways the toys
 * walk, and what becomes of a toy when the pawn lands on it, leaves it or carries it.
 */
using Vorn.Core.Tests;
using Vorn.Project.AI.BehaviourTree;
using Vorn.Project.Pawn;

namespace Vorn.Project.Tests;

/// <summary>Figures that walk by a tree of their own: the gallery's toys.</summary>
public sealed class ToyTests : GameTest
{
    private readonly Entity _toys;
    private readonly PawnMotor _pawn;

    public ToyTests()
    {
        OpenContent(Path.Combine(new HostOptions().ContentFolders[0], "../tests/Gallery/content"));
        // One unit thick with its centre at -0.5, so its top lies at height 0, where the pawn is
        // put.
        var floor = new Entity("Floor").Add<BoxCollider>();
        (floor.Size, floor.Transform.Position) = (new(30, 1, 30), new(0, -0.5f, 0));
        var grid = new Entity("Ways").Add<NavigationGrid>();
        grid.Size = new(30, 4, 30);
        // Scanned once the floor is there and before the toys come, so that they find ways to walk
        // on from their first frame.
        grid.Scan();
        _toys = Instantiate(Content.Current.Template("Toys"));
        _pawn = Instantiate(Content.Current.Get<Entity>("templates/Pawn")).Get<PawnMotor>()!;
        _pawn.Teleport(new(0, 0, -10), Quaternion.Identity);
        Frames(5);
    }

    private AnimationContext Toy(string name) => _toys.Transform.Find(name)!.Entity.Get<AnimationBehaviourTree>()!.Context;

    [Fact]
    public void EachKeepsToItsOwnWay()
    {
        var (near, line, round) = (Toy("Anywhere"), Toy("OnALine"), Toy("OnARound"));
        var corners = new HashSet<(float, float)>();
        var way = 0f;
        for (var (i, last) = (0, near.transform.Position); i < 900; i++)
        {
            Frames();
            (way, last) = (way + Vector3.Distance(last, near.transform.Position), near.transform.Position);
            // By now last holds the position of this frame, so this is the toy's present distance
            // from its spawn point; half a unit is allowed beyond the radius.
            Assert.InRange(Vector3.Distance(near.SpawnPosition, last), 0, near.IdleSphereRadius + 0.5f);
            Assert.InRange(Vector3.Distance(line.transform.Position, line.PatrolPath!.PointAt(line.PatrolPath.NearestTo(line.transform.Position))), 0, 1);
            // The round is a square of 4 by 4 around the spawn point. The set keeps a corner once
            // however often it is passed, so a count of 4 means that all were reached.
            foreach (var (x, z) in new[] { (-2f, -2f), (-2, 2), (2, 2), (2, -2) })
                if (Vector3.Distance(round.transform.Position, round.SpawnPosition + new Vector3(x, 0, z)) < 0.5f)
                    corners.Add((x, z));
        }
        // A toy that stands still would pass the range checks above, so the length of its way is
        // checked too.
        Assert.True(way > 5);
        Assert.Equal(4, corners.Count);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoseHeadIsJumpedOnLiesThereToBeCarriedAndMayComeToLifeAgain(bool canRespawn)
    {
        var toy = Toy("Anywhere");
        toy.CanRespawn = canRespawn;
        Frames(100);
        // Set down 1.2 above the toy's position, the pawn comes onto its head from above.
        _pawn.Teleport(toy.transform.Position + new Vector3(0, 1.2f, 0), Quaternion.Identity);
        FramesUntil(() => toy.CarryableObjectARMarkerRoot!.Active, most: 50);
        Assert.Equal((false, false), (toy.Agent!.Enabled, toy.Physics!.IsKinematic));
        _pawn.Teleport(new(0, 0, -10), Quaternion.Identity);
        // The pawn is out of the way by now. A toy that may respawn has its agent back within
        // these frames; the other still lies there with its marker shown.
        Frames(400);
        Assert.Equal((canRespawn, canRespawn, !canRespawn), (toy.Agent.Enabled, toy.Physics.IsKinematic, toy.CarryableObjectARMarkerRoot!.Active));
    }

    [Fact]
    public void WhoIsCarriedWaitsUntilItIsPutDown()
    {
        var toy = Toy("Anywhere");
        _pawn.Teleport(toy.transform.Position + new Vector3(0, 1.2f, 0), Quaternion.Identity);
        FramesUntil(() => toy.CarryableObjectARMarkerRoot!.Active, most: 50);
        toy.CarryableObjectSelf!.OnPickUp(new Entity("Hands", _pawn.Transform).Transform, _pawn.Get<CapsuleCollider>()!);
        // Longer than the 400 frames after which a toy left lying is back on its feet in the test
        // above, so it is the carrying that holds this one back.
        Frames(500);
        Assert.Equal(CarryableState.Carried, toy.CarryableObjectSelf.State);
        toy.CarryableObjectSelf.TryDiscard();
        _pawn.Teleport(new(0, 0, -10), Quaternion.Identity);
        FramesUntil(() => toy.Agent!.Enabled, most: 100);
        // It comes to life at its spawn point, not where it was put down.
        Assert.InRange(Vector3.Distance(toy.SpawnPosition, toy.transform.Position), 0, 0.5f);
    }
}
