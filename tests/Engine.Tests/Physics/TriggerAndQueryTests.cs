/*
 * Checks which colliders notice each other and what spatial queries report. The trigger tests move
 * or switch off bodies and volumes, step the world and compare the text gathered by Diary
 * components. The layer test lets crates fall and judges by their height whether the floor held
 * them. The query tests place blocks at known distances and call Physics directly, without
 * stepping first.
 */
using System.Numerics;

namespace Vorn.Engine.Tests;

public class TriggerAndQueryTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TriggersNoticeBodiesWhateverMovesThem(bool kinematic)
    {
        using var stage = new Playground(floor: false);
        // The volumes cover x from -7 to -3 and from 3 to 7, so a crate of one metre is never in
        // both. Both are created with the name "Block" and need their own names to be told apart
        // in a diary.
        var left = stage.Block(new(-5, 0, 0), new(4), trigger: true);
        var right = stage.Block(new(5, 0, 0), new(4), trigger: true);
        (left.Entity.Name, right.Entity.Name) = ("Left", "Right");
        var volume = left.Entity.Add<Diary>();
        var body = stage.Crate(new(-5, 0, 0), setUp: body => (body.IsKinematic, body.UsesGravity) = (kinematic, false));
        var visitor = body.Entity.Add<Diary>();

        // The first step brings the enter and the later ones a stay each, which Read merges into
        // one.
        stage.Steps(3);
        Assert.Equal("enter Left, in Left", visitor.Read());
        Assert.Equal("enter Crate, in Crate", volume.Read());

        // Straight into the next one: out of the old one first.
        body.Position = new(5, 0, 0);
        stage.Steps();
        Assert.Equal("exit Left, enter Right", visitor.Read());
        Assert.Equal("exit Crate", volume.Read());

        // No exit for what vanishes; whoever comes back enters again.
        body.Entity.SetActive(false);
        stage.Steps(2);
        Assert.Equal("", visitor.Read());
        body.Entity.SetActive(true);
        stage.Steps();
        Assert.Equal("enter Right", visitor.Read());
        right.Enabled = false;
        stage.Steps(2);
        Assert.Equal("", visitor.Read());
        right.Enabled = true;
        stage.Steps();
        Assert.Equal("enter Right", visitor.Read());
        // This time the volume moves and the body rests. Unlike switching it off, moving it away
        // does bring an exit.
        right.Transform.Position = new(50, 0, 0);
        stage.Steps();
        Assert.Equal("exit Right", visitor.Read());
    }

    [Fact]
    public void AHandlerMaySwitchVolumesOffAndFailWithoutHarm()
    {
        using var stage = new Playground(floor: false);
        var first = stage.Block(default, new(4), trigger: true);
        var second = stage.Block(default, new(4), trigger: true);
        var body = stage.Crate(default, setUp: body => body.UsesGravity = false);
        body.Entity.Add<Closer>().Victim = second.Entity;
        var late = second.Entity.Add<Diary>();
        // Both volumes surround the crate from the start. Whichever the handler hears of first, it
        // switches the second one off, whose diary must then stay empty. The single log line shows
        // that the handler was called once and that its exception did not stop the loop.
        stage.Steps(2);
        Assert.Equal("", late.Read());
        Assert.Single(stage.Lines, line => line.Message.Contains("broken handler"));
    }

    private sealed class Closer : Component, ITriggerHandler
    {
        public Entity Victim { get; set; } = null!;

        public void OnTriggerEnter(Collider other)
        {
            // Has to come before the throw, or the victim would stay active.
            Victim.SetActive(false);
            throw new InvalidOperationException("broken handler");
        }
    }

    [Fact]
    public void LayersAndSinglePairsDecideWhoTouchesWhom()
    {
        using var stage = new Playground();
        // This setting is static and outlasts the Playground. It is restored before the
        // assertions, so that a failed one can't leave it changed for other tests.
        Physics.SetTouching(0, 9, false);
        var ghost = stage.Crate(new(0, 1, 0), setUp: body => body.Entity.Layer = 9);
        var excluded = stage.Crate(new(3, 1, 0));
        // The mask holds one bit per layer; 1 << 0 excludes layer 0, where the floor is.
        excluded.Get<BoxCollider>()!.ExcludedLayers = new LayerMask(1 << 0);
        var resting = stage.Crate(new(6, 1, 0));
        stage.Steps(100);
        Physics.SetTouching(0, 9, true);
        Assert.True(ghost.Position.Y < -5 && excluded.Position.Y < -5);
        Assert.Equal(0.5f, resting.Position.Y, 0.02f);
        // The crate already rests on the floor here, so the ignored pair has to end an existing
        // contact too.
        Physics.Ignore(resting.Get<Collider>()!, stage.Floor!);
        stage.Steps(50);
        Assert.True(resting.Position.Y < -1);
    }

    [Fact]
    public void CastsReportTheNearestFirstAndNotWhatTheyStartIn()
    {
        using var stage = new Playground(floor: false);
        var blocks = new[] { 0f, 5, 10 }.Select(x => stage.Block(new(x, 0, 0), Vector3.One)).ToArray();
        var trigger = stage.Block(new(2.5f, 0, 0), Vector3.One, trigger: true);
        blocks[2].Entity.Layer = 4;

        // The ray starts inside the block at 0, which is left out, and passes the trigger at 2.5.
        // The block at 5 begins at 4.5, and the direction's length of 3 does not change that
        // distance.
        Assert.True(Physics.Ray(default, Vector3.UnitX * 3, out var hit));
        Assert.Equal((blocks[1], 4.5f, -Vector3.UnitX), (hit.Collider, hit.Distance, hit.Normal));
        Assert.True(Physics.Ray(default, Vector3.UnitX, out hit, triggers: true));
        Assert.Equal(trigger, hit.Collider);
        Assert.True(Physics.Ray(default, Vector3.UnitX, out hit, mask: new LayerMask(1 << 4)));
        Assert.Equal(blocks[2], hit.Collider);
        // The nearest solid face is 4.5 away, beyond the range of 4.
        Assert.False(Physics.Ray(default, Vector3.UnitX, out _, distance: 4));
        Assert.False(Physics.Ray(default, Vector3.UnitY, out _));
        Assert.False(Physics.Ray(default, Vector3.Zero, out _));

        Assert.True(Physics.Sphere(default, 0.25f, Vector3.UnitX, out hit));
        Assert.Equal(blocks[1], hit.Collider);
        // The sphere's centre stops one radius before the face: 4.5 - 0.25 = 4.25.
        Assert.Equal(4.25f, hit.Distance, 0.01f);
        Assert.Equal(-1, hit.Normal.X, 0.01f);

        var hits = new RayHit[2];
        // Four colliders lie on this line but the array has room for two: the nearest are kept,
        // and the count is what was stored.
        Assert.Equal(2, Physics.RayAll(new(20, 0, 0), -Vector3.UnitX, hits, triggers: true));
        Assert.Equal([blocks[2], blocks[1]], hits.Select(found => found.Collider));

        var found = new Collider[4];
        // The sphere reaches from 0.4 to 4.6 and so just touches the blocks ending at 0.5 and
        // starting at 4.5, with the trigger between them.
        Assert.Equal(3, Physics.InSphere(new(2.5f, 0, 0), 2.1f, found, triggers: true));
        // The size is given as half extents: the box reaches from 5.2 to 7.2 and overlaps the
        // block that ends at 5.5. Turned by 90 degrees it covers only 6.1 to 6.3 and misses.
        Assert.Equal(1, Physics.InBox(new(6.2f, 0, 0), new(1, 0.1f, 0.1f), Quaternion.Identity, found));
        Assert.Equal(0, Physics.InBox(new(6.2f, 0, 0), new(1, 0.1f, 0.1f), Angles.ToRotation(0, 90, 0), found));
        blocks[1].Enabled = false;
        Assert.Equal(0, Physics.InSphere(new(5, 0, 0), 1, found));
        Assert.Equal(new(0.5f, 0.2f, 0), blocks[0].ClosestPoint(new(4, 0.2f, 0)));
        Assert.Equal(Bounds.Around(default, Vector3.One), blocks[0].Bounds);
    }

    [Fact]
    public void RaysFindTheGroundAlsoExactlyBetweenTwoTriangles()
    {
        using var stage = new Playground(floor: false);
        var ground = stage.Ground(20, 1, (x, z) => x * 0.1f);
        for (var x = -9; x < 9; x++)
            for (var z = -9; z < 9; z++)
            {
                // Whole coordinates are corners of the grid, where several triangles meet; a
                // strict inside test on each triangle could let the ray slip through.
                Assert.True(Physics.Ray(new(x, 5, z), -Vector3.UnitY, out var hit));
                Assert.Equal(x * 0.1f, hit.Point.Y, 0.001f);
            }
        // From below the ray meets the backs of the triangles, which don't count.
        Assert.False(Physics.Ray(new(0, -5, 0), Vector3.UnitY, out _));
        var hits = new RayHit[5];
        // The sphere is wide enough to meet several triangles, yet one collider gives one hit.
        Assert.Equal(1, Physics.SphereAll(new(0.3f, 5, 0.2f), 0.5f, -Vector3.UnitY, hits));
        Assert.Equal(ground, hits[0].Collider);
    }
}
