/*
 * Checks splines and walking ways against levels whose measures can be worked out by hand. A test
 * builds its blocks in a Playground, adds a NavigationGrid and calls Scan after the blocks stand,
 * since the scan is what turns them into ground. From then on it asks the static Navigation for
 * ground, nearest places and paths. Followers and newly placed obstacles get a frame of stage.Loop
 * before their effect is checked. The spline test needs no grid and moves its cart by hand.
 */
using System.Numerics;

namespace Vorn.Engine.Tests;

public class WaysTests
{
    [Fact]
    public void EqualFractionsOfASplineAreEqualWays()
    {
        using var stage = new Playground(floor: false);
        var path = new Entity("Path").Add<SplinePath>();
        path.Transform.Position = new(0, 0, 10);
        // Knots are local to the entity: standing at z = 10, it shows the last one at (10, 0, 20).
        // The gaps of 1, 9 and 10 m are uneven on purpose, as equal gaps would not reveal a
        // fraction counted per knot.
        path.Knots = [new(0, 0, 0), new(1, 0, 0), new(10, 0, 0), new(10, 0, 10)];
        // An open path clamps its fraction, so -1 gives the first knot and 2 the last.
        Assert.Equal(new(0, 0, 10), path.PointAt(-1));
        Assert.Equal(new(10, 0, 20), path.PointAt(2));
        // Straight lines between the knots add up to 1 + 9 + 10 = 20 m, and the curve may bow out
        // a little beyond that.
        Assert.InRange(path.Length, 20, 22);
        var steps = Enumerable.Range(0, 20).Select(i => Vector3.Distance(path.PointAt(i / 20f), path.PointAt((i + 1) / 20f)));
        Assert.All(steps, step => Assert.Equal(path.Length / 20, step, 0.05f));
        Assert.True(Vector3.Distance(Vector3.UnitZ, path.DirectionAt(1)) < 0.2f);
        Assert.Equal(path.PointAt(0.3f), path.PointAt(path.NearestTo(path.PointAt(0.3f))));

        path.SetEnds(default, new(10, 0, 5));
        Assert.Equal(new(10, 0, 15), path.PointAt(1));
        path.Closed = true;
        // On a closed path the fraction wraps around instead of being clamped, so 1.25 means 0.25.
        path.Rebuild();
        Assert.True(Vector3.Distance(path.PointAt(1.25f), path.PointAt(0.25f)) < 1e-3f);

        var mover = new Entity("Cart").Add<SplineMover>();
        (mover.Path, mover.Duration, mover.StartOffset) = (path, 4, 0.5f);
        // One second of four is a quarter of the way, and the offset of 0.5 makes it 0.75.
        mover.Advance(1);
        Assert.Equal(path.PointAt(0.75f), mover.Transform.Position);
    }

    [Fact]
    public void OnASlopeOneStandsOnGroundEverywhere()
    {
        using var stage = new Playground(floor: false);
        var slope = stage.Block(default, new(12, 0.2f, 12)).Transform;
        slope.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, 0.45f);
        new Entity("Grid").Add<NavigationGrid>().Scan();
        // Steps of 0.1 with z = x / 2 hit the grid's cells at ever different spots. The ray finds
        // the true height of the slope there, which HasGround must accept.
        for (var x = -3f; x <= 3; x += 0.1f)
        {
            Assert.True(Physics.Ray(new(x, 9, x / 2), -Vector3.UnitY, out var hit, 20));
            Assert.True(Navigation.HasGround(hit.Point), $"{hit.Point}");
        }
        // Tilted by 0.45 rad, the half width of 6 m reaches only to about x = 5.4, so there is
        // nothing at 9.
        Assert.False(Navigation.HasGround(new(9, 0, 0)));
    }

    [Fact]
    public void UnderAPlankOneStandsAndInsideAHillNobody()
    {
        using var stage = new Playground();
        stage.Ground(4, 2, static (_, _) => 3);
        stage.Block(new(15, 3, 0), new(4, 0.2f, 4));
        new Entity("Grid").Add<NavigationGrid>().Scan();
        // The hill's top at 3 m carries, and so does the floor below the plank, whose underside
        // leaves 2.9 m of room.
        Assert.True(Navigation.HasGround(new(0, 3, 0)) && Navigation.HasGround(new(15, 0, 0)));
        Assert.False(Navigation.HasGround(default));
    }

    [Fact]
    public void AFollowerWalksAroundTheWallAndKnowsWhatItCantReach()
    {
        using var stage = new Playground();
        // The wall reaches from z = -8 to 8, so a way from one side to the other has to swing out
        // beyond 8.
        stage.Block(new(0, 1, 0), new(1, 2, 16));
        // An island: high walls all around.
        stage.Block(new(12, 1, 9), new(7, 2, 1));
        stage.Block(new(12, 1, 15), new(7, 2, 1));
        stage.Block(new(9, 1, 12), new(1, 2, 7));
        stage.Block(new(15, 1, 12), new(1, 2, 7));
        // Without a grid the answer is null, not an exception.
        Assert.Null(Navigation.Nearest(default));
        var grid = new Entity("Grid").Add<NavigationGrid>();
        grid.Size = new(40, 20, 40);
        grid.Scan();

        var home = Navigation.Nearest(new(-5, 0, 0))!.Value;
        // Places share an area when one can walk between them. Both sides of the wall do, around
        // its ends; the floor inside the island does not.
        Assert.Equal(home.Area, Navigation.Nearest(new(5, 0, 0))!.Value.Area);
        Assert.NotEqual(home.Area, Navigation.Nearest(new(12, 0, 12))!.Value.Area);

        var walker = new Entity("Walker").Add<PathFollower>();
        walker.Transform.Position = new(-5, 0, 0);
        (walker.MaxSpeed, walker.Destination) = (4, new(5, 0, 0));
        // Setting a destination only asks for a path; it is found in a later frame.
        Assert.True(walker.PathPending);
        var farthest = 0f;
        // 400 frames of 0.02 s are 8 s, enough for 32 m at full speed, while the detour takes
        // about 20.
        for (var i = 0; i < 400 && !walker.HasReachedDestination; i++)
        {
            stage.Loop.Frame(0.02f);
            var at = walker.Transform.Position;
            farthest = MathF.Max(farthest, MathF.Abs(at.Z));
            // The wall's half measures of 0.5 and 8 m, with 0.1 m of clearance on top.
            Assert.False(MathF.Abs(at.X) < 0.6f && MathF.Abs(at.Z) < 8.1f, $"It walks through the wall at {at}.");
        }
        Assert.True(walker.HasReachedDestination);
        Assert.InRange(farthest, 8, 10);
        Assert.True(Vector3.Distance(walker.Transform.Position, new(5, 0, 0)) < 0.8f);

        walker.Destination = new(12, 0, 12);
        stage.Loop.Frame(0.02f);
        Assert.True(walker.PathIsPartial);

        // A closed gate across the whole ground parts it in two, until it opens.
        var gate = stage.Block(new(-10, 1, 0), new(1, 2, 40), trigger: true).Entity.Add<NavigationObstacle>();
        // The gate needs a frame before it parts the areas; once switched off, the next question
        // already sees them joined.
        stage.Loop.Frame(0.02f);
        Assert.NotEqual(Navigation.Nearest(new(-15, 0, 0))!.Value.Area, Navigation.Nearest(new(-5, 0, 0))!.Value.Area);
        gate.Enabled = false;
        Assert.Equal(Navigation.Nearest(new(-15, 0, 0))!.Value.Area, Navigation.Nearest(new(-5, 0, 0))!.Value.Area);
    }

    [Fact]
    public void ABridgeAndTheLaneBelowItAreTwoFloors()
    {
        using var stage = new Playground();
        // A hill of 2.6 m, then a bridge over the lane that ends in the air.
        var ramp = stage.Block(new(-8, 1.3f, 0), new(8.4f, 0.2f, 3));
        // 8.4 m at 18 degrees rise by 2.6 m, so the ramp's middle line runs from about (-12, 0) up
        // to (-4, 2.6), just where the bridge with its top at 2.6 begins.
        ramp.Transform.Rotation = Angles.ToRotation(0, 0, 18);
        stage.Block(new(2, 2.5f, 0), new(12, 0.2f, 3));
        var grid = new Entity("Grid").Add<NavigationGrid>();
        (grid.Size, grid.CellSize) = (new(40, 20, 40), 0.5f);
        grid.Scan();

        // On good ground the nearest place is the place itself; beside the ground it is the edge.
        foreach (var place in new Vector3[] { new(3.17f, 0, 0.31f), new(3.17f, 2.6f, 0.31f) })
            Assert.True(Vector3.Distance(place, Navigation.Nearest(place)!.Value.Position) < 0.01f);
        // The bridge ends at x = 8, and the range leaves room for a cell of 0.5 m.
        Assert.InRange(Navigation.Nearest(new(9.5f, 2.6f, 0))!.Value.Position.X, 7, 8.5f);

        var way = new List<Vector3>();
        Assert.True(Navigation.FindPath(new(3, 0, 0), new(3, 2.6f, 0), way));
        // Start and goal lie one above the other, so the only way leads back to the foot of the
        // ramp near x = -12.
        Assert.Contains(way, corner => corner.X < -10);
        Assert.Equal(2.6f, way[^1].Y, 0.05f);

        // Whoever leaves out the tag of the ramp stays below.
        var sign = stage.Block(new(-8, 1.3f, 0), new(2, 4, 4), trigger: true).Entity.Add<NavigationObstacle>();
        // With a tag the obstacle marks the ground it covers instead of closing it: a seeker with
        // its default tags still gets through.
        sign.Tag = 3;
        stage.Loop.Frame(0.02f);
        var seeker = new Entity("Seeker").Add<PathSeeker>();
        Assert.True(Navigation.FindPath(new(3, 0, 0), new(3, 2.6f, 0), way, seeker));
        // Clears bit 3 and keeps the others, which takes the ramp out of the seeker's ground.
        seeker.TraversableTags = ~(1 << 3);
        Assert.False(Navigation.FindPath(new(3, 0, 0), new(3, 2.6f, 0), way, seeker));
        seeker.GraphMask = 0;
        Assert.Null(Navigation.Nearest(default, seeker));
    }
}
