/*
 * Checks bodies and colliders against results worked out by hand from speed, gravity and time. A
 * test builds a level in a Playground and advances it by stage.Steps, whose steps last 0.02 s, or
 * by stage.Loop.Frame where the shown pose matters. A Diary on an entity notes whom it touches,
 * rests on and parts from; Read returns the notes and empties them, so some calls serve only to
 * clear it. Most checks allow a range, because contacts are solved approximately.
 */
using System.Numerics;

namespace Vorn.Engine.Tests;

public class BodyTests
{
    [Fact]
    public void ABodyFallsRestsAndTellsBothSidesWhichWayTheyPush()
    {
        using var stage = new Playground();
        var crate = stage.Crate(new(0, 2, 0));
        var (above, below) = (crate.Entity.Add<Diary>(), stage.Floor!.Entity.Add<Diary>());
        Vector3 upward = default, downward = default, impact = default;
        above.OnContact = contact =>
        {
            // A contact can come without points, and then there is no first one to read.
            if (contact.Points.IsEmpty)
                return;
            upward = contact.Points[0].Normal;
            // Keeps the first speed only, as later contacts of the resting crate would overwrite
            // it with almost nothing.
            impact = impact == default ? contact.RelativeVelocity : impact;
        };
        below.OnContact = contact => downward = contact.Points.IsEmpty ? downward : contact.Points[0].Normal;

        // The fall of 1.5 m takes about 0.55 s, or 28 steps; the remaining ones let the crate
        // settle.
        stage.Steps(45);

        // The many steps of lying there appear as one single rest.
        Assert.Equal("touch Block, rest Block", above.Read());
        Assert.Equal("touch Crate, rest Crate", below.Read());
        Assert.InRange(crate.Transform.Position.Y, 0.48f, 0.51f);
        // The normal points towards the one who is told: up for the crate, down for the floor.
        Assert.InRange(upward.Y, 0.99f, 1);
        Assert.InRange(downward.Y, -1, -0.99f);
        // Fallen 1.5 m: the floor came at it with about 5.4 m/s.
        Assert.InRange(impact.Y, 5, 5.7f);

        crate.Push(Vector3.UnitY * 5, ForceKind.VelocityChange);
        stage.Steps(5);
        Assert.EndsWith("part Block", above.Read());

        // Thrown up at 5 m/s, the crate is back after about 1 s or 51 steps, so it rests again
        // when the diary is cleared.
        stage.Steps(100);
        above.Read();
        stage.Floor!.Enabled = false;
        stage.Steps(5);
        // Switching off the floor's collider ends the contact without a part.
        Assert.Equal("", above.Read());
        Assert.True(crate.Position.Y < 0.48f, "Nothing carries it any more.");
    }

    [Fact]
    public void ASleepingBodySaysNothingAndWakesWhenItsSupportGoes()
    {
        using var stage = new Playground();
        var support = stage.Crate(new(0, 0.5f, 0));
        var crate = stage.Crate(new(0, 1.5f, 0));
        var diary = crate.Entity.Add<Diary>();
        stage.Steps(200);
        Assert.True(crate.IsAsleep);
        diary.Read();
        stage.Steps(10);
        Assert.Equal("", diary.Read());
        // Nothing touches the sleeping crate here; losing its support alone has to wake it.
        support.Position = new(10, 0.5f, 0);
        stage.Steps(30);
        Assert.StartsWith("part Crate", diary.Read());
        // It falls 1 m within about 0.45 s, so after 0.6 s it lies near the floor.
        Assert.InRange(crate.Position.Y, 0.4f, 1.2f);
    }

    [Fact]
    public void AKinematicBodyHasTheSpeedOfItsMovesAndCarriesWhatStandsOnIt()
    {
        using var stage = new Playground();
        // A cube of 3 m with its top at y = 2, where the rider's underside begins. It reaches down
        // into the floor, yet the diary names only the rider.
        var platform = stage.Crate(new(0, 0.5f, 0), 3, body => body.IsKinematic = true);
        var rider = stage.Crate(new(0, 2.5f, 0));
        var diary = platform.Entity.Add<Diary>();
        stage.Steps(30);
        Assert.Equal("touch Crate, rest Crate", diary.Read());

        // 0.04 m in each step of 0.02 s make 2 m/s, and 50 steps make 2 m.
        stage.Steps(50, () => platform.MoveTo(platform.Position + new Vector3(0.04f, 0, 0)));
        Assert.Equal(2, platform.Velocity.X, 0.01f);
        // It slips for the first moment, as the platform starts at full speed.
        Assert.InRange(rider.Position.X, 1.5f, 2);
        Assert.Equal(2, rider.Velocity.X, 0.05f);

        // A step without MoveTo: the speed drops to zero and the platform stays where it is.
        stage.Steps();
        Assert.Equal(Vector3.Zero, platform.Velocity);
        Assert.Equal(2, platform.Position.X, 0.001f);

        // Loose again, it falls from where it is.
        platform.Position = new(0, 20, 0);
        platform.IsKinematic = false;
        // Half a second of falling is about 1.2 m, which leads to 18.8.
        stage.Steps(25);
        Assert.InRange(platform.Position.Y, 18, 19.5f);
        Assert.Equal(0, platform.Position.X, 0.01f);
    }

    [Fact]
    public void CodeThatMovesAnEntityMovesItsBodyAndEverythingBelow()
    {
        using var stage = new Playground();
        var parent = new Entity("Cart");
        var crate = stage.Crate(new(0, 5, 0), setUp: body => body.IsKinematic = true);
        // The parent is still at the origin, so the crate keeps its place and then moves along by
        // 7 m.
        crate.Transform.SetParent(parent.Transform);
        parent.Transform.Position = new(7, 0, 0);
        Assert.Equal(new(7, 5, 0), crate.Position);
        // No step has run since the move, so the ray has to see the new place at once. From y = 10
        // down to the crate's top at 5.5 it is 4.5 m.
        Assert.True(Physics.Ray(new(7, 10, 0), -Vector3.UnitY, out var hit));
        Assert.Equal(crate, hit.Body);
        Assert.Equal(4.5f, hit.Distance, 0.001f);

        // A wall without a body, moved and scaled by code.
        var wall = stage.Block(new(0, 1, 20), Vector3.One);
        wall.Transform.Position = new(0, 1, 30);
        wall.Transform.LocalScale = new(4, 1, 2);
        // At x = 1.9 the ray hits only if the width of 4 m counts. The depth of 2 m puts the front
        // at z = 29.
        Assert.True(Physics.Ray(new(1.9f, 1, 0), Vector3.UnitZ, out hit));
        Assert.Equal(29, hit.Distance, 0.001f);

        crate.Velocity = new(float.NaN, 0, 0);
        crate.Position = new(float.PositiveInfinity, 0, 0);
        stage.Steps();
        Assert.Equal(new(7, 5, 0), crate.Position);
        // Both bad values are ignored, and together they leave one line of error.
        Assert.Single(stage.Lines, line => line.Kind == LogKind.Error);
    }

    [Fact]
    public void ThePoseShownBetweenStepsMovesEvenly()
    {
        using var stage = new Playground(floor: false);
        var body = stage.Crate(default, setUp: body => (body.Interpolates, body.UsesGravity, body.Drag) = (true, false, 0));
        body.Velocity = new(6, 0, 0);
        var shown = new List<float>();
        for (var frame = 0; frame < 60; frame++)
        {
            // Frames of 1/60 s are shorter than the steps, so some frames pass without one.
            // Unsmoothed, the pose would stand still there and then jump by 0.12 m; smoothed, it
            // moves 6 / 60 = 0.1 m every frame.
            stage.Loop.Frame(1 / 60f);
            shown.Add(body.Transform.Position.X);
        }
        // The first frames are left out, until there are steps to blend between.
        for (var i = 5; i < shown.Count; i++)
            Assert.Equal(0.1f, shown[i] - shown[i - 1], 0.001f);

        // Turning the shown entity changes nothing about its place.
        var place = body.Position.X;
        // The shown pose lags behind the body, and a turn must not write that lagging position
        // back.
        body.Transform.WorldAngles = new(0, 90, 0);
        Assert.Equal(place, body.Position.X);
        body.Transform.Position = new(100, 0, 0);
        stage.Loop.Frame(1 / 60f);
        // A position set by code is a jump: the pose must not glide there from the old place.
        Assert.InRange(body.Transform.Position.X, 100, 100.2f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NobodyTripsOverTheSeamsOfTheLevel(bool mesh)
    {
        using var stage = new Playground(floor: false);
        // Either one mesh of many triangles or a row of separate boxes, both with their top at 0.
        // A capsule can catch on the inner edges of either.
        if (mesh)
            stage.Ground(40, 1, (_, _) => 0);
        else
            for (var x = -5; x < 20; x++)
                stage.Block(new(x, -0.5f, 0), new(1, 1, 4));
        var entity = new Entity("Walker");
        // A centre at half the height puts the pivot at the feet, so the body's Y is its height
        // above the ground.
        var capsule = entity.Add<CapsuleCollider>();
        (capsule.Radius, capsule.Height, capsule.Center, capsule.Friction) = (0.3f, 1.8f, new(0, 0.9f, 0), 0);
        var body = entity.Add<Body>();
        (body.Frozen, body.CanSleep, body.Drag) = (BodyAxes.Rotation, false, 0);
        stage.Steps(20);
        var highest = 0f;
        // Only X is set anew before each step; Y is left to the contacts, so a bump would show in
        // highest. 100 steps at 6 m/s make 12 m, and getting caught would cost some of them.
        stage.Steps(100, () =>
        {
            body.Velocity = body.Velocity with { X = 6 };
            highest = MathF.Max(highest, body.Position.Y);
        });
        Assert.Equal(12, body.Position.X, 0.1f);
        Assert.InRange(highest, -0.02f, 0.01f);
    }

    [Fact]
    public void FrictionBounceDragAndFrozenAxesDoWhatTheySay()
    {
        using var stage = new Playground();
        // Makes a crate that sets off at 4 m/s along X; the different z keep the crates out of
        // each other's way.
        Body Slider(float z, float friction, float bounce = 0, BodyAxes frozen = BodyAxes.Rotation, float height = 0.5f)
        {
            var body = stage.Crate(new(0, height, z), setUp: body => body.Frozen = frozen);
            (body.Get<BoxCollider>()!.Friction, body.Get<BoxCollider>()!.Bounce) = (friction, bounce);
            body.Velocity = new(4, 0, 0);
            return body;
        }
        // The third may move along Y only: it falls from 3 m, while its speed along X must not
        // shift it at all.
        var (ice, rubber, held) = (Slider(0, 0), Slider(3, 1), Slider(6, 0, frozen: BodyAxes.All & ~BodyAxes.PositionY, height: 3));
        var ball = Slider(9, 0, bounce: 0.8f, height: 3);
        var bounced = 0f;
        // The ball's speed changes all the time, so the highest upward value is kept. A bounce of
        // 0.8 turns 7 m/s into about 5.6.
        stage.Steps(60, () => bounced = MathF.Max(bounced, ball.Velocity.Y));
        // Without friction 4 m/s carry it 4.8 m in 1.2 s. Full friction would stop it after about
        // 0.8 m.
        Assert.InRange(ice.Position.X, 4.5f, 5);
        Assert.InRange(rubber.Position.X, 0.3f, 2);
        Assert.Equal(0, held.Position.X);
        Assert.InRange(held.Position.Y, 0.4f, 1);
        // It fell 2.5 m and hit with 7 m/s.
        Assert.InRange(bounced, 5, 6.2f);
    }

    [Fact]
    public void HalfFrozenBodiesAreNotThrownAboutByWhatTheyTouch()
    {
        using var stage = new Playground();
        // Tilted about all three axes, the block pushes the crates in directions in which they are
        // frozen.
        stage.Block(new(3, 0, 0.2f), new(1, 4, 4)).Entity.Transform.WorldAngles = new(3, 17, 5);
        stage.Ground(10, 1, (x, z) => 0.05f * MathF.Sin(x * 3 + z));
        var crates = Enumerable.Range(0, 4).Select(i => stage.Crate(new(i * 0.9f - 2, 0.5f, i * 0.2f),
            setUp: body => body.Frozen = BodyAxes.PositionY | BodyAxes.RotationX | BodyAxes.RotationZ)).ToArray();
        // Each round drives the crates against the block and each other again, instead of letting
        // them come to rest.
        for (var push = 0; push < 30; push++)
        {
            foreach (var crate in crates)
                (crate.Velocity, crate.AngularVelocity) = (new(4, 0, 1), new(0, 2, 0));
            // They set off at about 4 m/s, so 30 is far above what a contact should give. It is
            // checked at every step, as a short burst would be over by the end of the round.
            stage.Steps(20, () => Assert.All(crates, static crate => Assert.InRange(crate.Velocity.Length(), 0, 30)));
        }
    }

    [Fact]
    public void AnExplosionThrowsNearThingsFarthestAndFarOnesNotAtAll()
    {
        using var stage = new Playground();
        // The blast reaches 5 m, so the crate at 9 lies outside.
        var crates = new[] { 1f, 3, 9 }.Select(x => stage.Crate(new(x, 0.5f, 0))).ToArray();
        stage.Steps(3);
        foreach (var crate in crates)
            crate.Blast(10, new(0, 0.5f, 0), 5, lift: 0.5f);
        Assert.True(crates[0].Velocity.X > crates[1].Velocity.X && crates[1].Velocity is { X: > 1, Y: > 0 });
        Assert.InRange(crates[2].Velocity.Length(), 0, 0.2f);
    }

    [Fact]
    public void NonsenseIsTurnedAway()
    {
        using var stage = new Playground();
        var body = stage.Crate(new(0, 0.5f, 0));
        stage.Steps(5);
        // An all-zero quaternion is no rotation, and a NaN taken over once would spread with every
        // step. The crate must therefore still lie at its height after each attempt.
        foreach (var nonsense in new Action[]
        {
            () => body.Rotation = default, () => body.TurnTo(default), () => body.Position = new(float.NaN), () => body.Velocity = new(float.PositiveInfinity),
            () => body.Transform.Rotation = default, () => body.Transform.Position = new(float.NaN, 0, 0),
        })
        {
            nonsense();
            stage.Steps(5);
            Assert.InRange(body.Position.Y, 0.4f, 0.6f);
        }
    }

    [Fact]
    public void ABodyTipsOverItsCentreOfMassWhereverItsPivotIs()
    {
        using var stage = new Playground();
        stage.Block(new(0, 0.5f, 0), Vector3.One);
        var entity = new Entity("Plank");
        entity.Transform.Position = new(0, 1.1f, 0);
        // The box reaches from x = -0.3 to 2.7 while the block ends at 0.5. The centre of mass at
        // 1.2 thus hangs over the edge, though the pivot does not.
        var box = entity.Add<BoxCollider>();
        // Its pivot lies on the block, most of it reaches over the edge.
        (box.Size, box.Center) = (new(3, 0.2f, 0.5f), new(1.2f, 0, 0));
        var body = entity.Add<Body>();
        stage.Steps(1);
        Assert.Equal(1.2f, body.WorldCenterOfMass.X, 0.01f);
        // Away for a moment, it is back in its place.
        entity.SetActive(false);
        // Off, on and off again without a step between them: only the last state may count.
        entity.SetActive(true);
        entity.SetActive(false);
        stage.Steps();
        entity.SetActive(true);
        stage.Steps();
        // Mixing up pivot and centre of mass on the way back would shift the plank by 1.2 m.
        Assert.Equal(0, body.Position.X, 0.01f);
        Assert.Equal(1.2f, body.WorldCenterOfMass.X, 0.01f);
        stage.Steps(40);
        // The plank's right axis must dip by more than 11 degrees.
        Assert.True(body.Transform.Right.Y < -0.2f, "It tips to the right.");
    }

    [Fact]
    public void ManyBodiesOnALargeLevelCostNoMemoryAndLittleTime()
    {
        using var stage = new Playground(floor: false);
        stage.Ground(224, 1, (x, z) => MathF.Sin(x * 0.15f) * MathF.Cos(z * 0.1f));
        // Rows of 25 crates, 3 m apart; i / 25 is a whole-number division and gives the row.
        for (var i = 0; i < 500; i++)
            stage.Crate(new(i % 25 * 3 - 36, 2, i / 25 * 3 - 30));
        // These never sleep, so there is steady work in every measured step.
        var movers = Enumerable.Range(0, 50).Select(i => stage.Crate(new(i % 10 * 5, 2, 40 + i / 10 * 3), setUp: body => body.CanSleep = false)).ToArray();
        // Covers the movers, so that trigger events are part of the measurement.
        stage.Block(new(0, 0, 40), new(20), trigger: true);
        movers[0].Entity.Add<Quiet>();
        // Lets the crates land and fall asleep, and lists grow to their size, before anything is
        // measured.
        stage.Steps(300);

        // Counts only what this thread allocates, whereas the processor time below is that of the
        // whole process.
        var memory = GC.GetAllocatedBytesForCurrentThread();
        var started = Environment.CpuUsage.TotalTime;
        stage.Steps(200, () => { foreach (var mover in movers) mover.Velocity = mover.Velocity with { X = 2 }; });
        var milliseconds = (Environment.CpuUsage.TotalTime - started).TotalMilliseconds / 200;
        // From here on memory is no longer a running total but the bytes per step.
        memory = (GC.GetAllocatedBytesForCurrentThread() - memory) / 200;
        // The aim is 2 ms; processor time grows a little too when the machine is busy.
        Assert.True(milliseconds < 8, $"{milliseconds:0.00} ms a step");
        Assert.True(memory < 200, $"{memory} bytes a step");
    }

    /// <summary>
    /// Takes contact and trigger events without doing anything, so that telling them is measured
    /// and not their handling.
    /// </summary>
    private sealed class Quiet : Component, IContactHandler, ITriggerHandler;
}
