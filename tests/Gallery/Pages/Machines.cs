/*
 * Builds five small machines side by side on one floor, to watch how moved bodies, joints and
 * spline movers carry other things. The lift and the disc are driven by code in an EachStep and
 * have loose crates on top; the door and the chain are left to their joints. The train follows a
 * closed spline, which TrackLine draws.
 */
namespace Vorn.Gallery.Pages;

/// <summary>What moves and carries: a lift, a turning disc, a swing door with its motor, a chain, a train on a spline.</summary>
internal sealed class Machines : Page
{
    public override void Open()
    {
        Things.Box(new(0, -0.1f, 0), new(18, 0.2f, 10), 0xdccfb8);
        Lift(new(-6, 0.2f, 0));
        Disc(new(-2, 0.25f, 0));
        Door(new(1.6f, 1, 0));
        Chain(new(5, 4, 0));
        Train();
        Look(new(0, 1.2f, 0), distance: 11, height: 3.6f, heading: 0);
    }

    private static void Lift(Vector3 at)
    {
        var lift = Things.Box(at, new(2.4f, 0.3f, 2.4f), 0xf7c548).Moving(0);
        var started = Time.Now;
        // Counting from the start makes the cosine begin at 1, so the lift sets off from where it
        // was built without a jump. It then swings between 0 and 2.6 above that place.
        lift.Entity.Add<EachStep>().Do = () => lift.MoveTo(at + new Vector3(0, 1.3f - 1.3f * MathF.Cos((float)(Time.Now - started) * 0.9f), 0));
        Load(at);
    }

    private static void Disc(Vector3 at)
    {
        var disc = Things.Box(at, new(2.4f, 0.3f, 2.4f), 0x63c79a).Moving(0);
        disc.Entity.Add<EachStep>().Do = () => disc.TurnTo(Angles.ToRotation(0, (float)Time.Now * 40, 0));
        Load(at);
    }

    private static void Load(Vector3 at)
    {
        // Two columns of two: crate 3 lies at x 0.4 and height 0.5 + 0.7 = 1.2 above the
        // platform's centre.
        for (var i = 0; i < 4; i++)
            Things.Box(at + new Vector3(i % 2 * 0.8f - 0.4f, 0.5f + i / 2 * 0.7f, 0), new(0.6f), Things.Colors[i]).Moving(3);
    }

    private static void Door(Vector3 at)
    {
        var post = Things.Box(at, new(0.2f, 2.2f, 0.2f), 0xfffaf0).Moving(0);
        // The centre is 0.85 from the post and the door is 1.4 wide, which leaves a gap of 0.05 to
        // the post's side. The hinge's anchor of -0.85 puts the axis back into the middle of the
        // post.
        var door = Things.Box(at + new Vector3(0.85f, 0, 0), new(1.4f, 1.9f, 0.12f), 0xf0746a);
        door.Moving(8, () =>
        {
            var hinge = door.Add<HingeJoint>();
            (hinge.ConnectedBody, hinge.Anchor, hinge.HasMotor, hinge.MotorSpeed, hinge.MotorForce) = (post, new(-0.85f, 0, 0), true, 90, 60);
        });
        Things.Ball(at + new Vector3(1, -0.6f, 1), 0.35f, 0x5aa9e6).Moving(2);
    }

    /// <summary>
    /// The links are laid out sideways, so the chain falls and swings when the page starts. They
    /// are 0.42 apart and joined at -0.21, halfway to the one before; the seventh is a heavier
    /// ball.
    /// </summary>
    private static void Chain(Vector3 at)
    {
        var above = Things.Box(at, new(0.5f), 0xfffaf0).Moving(0);
        for (var i = 1; i <= 7; i++)
        {
            var link = i == 7 ? Things.Ball(at + new Vector3(i * 0.42f, 0, 0), 0.4f, 0x40568c) : Things.Box(at + new Vector3(i * 0.42f, 0, 0), new(0.34f, 0.12f, 0.12f), Things.Colors[i % 5]);
            // A copy for this turn of the loop. The lambda would otherwise share the variable
            // above, which is set to the link's own body once Moving returns.
            var last = above;
            above = link.Moving(i == 7 ? 6 : 1, () =>
            {
                var joint = link.Add<BallJoint>();
                (joint.ConnectedBody, joint.Anchor, joint.Swing, joint.Twist) = (last, new(-0.21f, 0, 0), 80, 80);
            });
        }
    }

    private static void Train()
    {
        var rails = new Entity("rails").Add<SplinePath>();
        (rails.Knots, rails.Closed) = ([new(-7, 0.25f, 3), new(0, 0.25f, 2.2f), new(7, 0.25f, 3), new(7, 1.5f, -3), new(0, 0.25f, -2.5f), new(-7, 0.25f, -3)], true);
        // The cars share one path and one duration, so the steps of 0.032 between their starts
        // keep them in line.
        for (var i = 0; i < 6; i++)
        {
            var mover = Things.Box(default, new(0.5f, 0.4f, 0.8f), Things.Colors[i % 5]).Add<SplineMover>();
            (mover.Path, mover.Duration, mover.StartOffset) = (rails, 14, i * 0.032f);
        }
        rails.Entity.Add<TrackLine>();
    }

    private sealed class TrackLine : Component
    {
        /// <summary>
        /// Needs the path on its own entity. The curve is drawn anew as 80 straight pieces, and as
        /// the path is closed the last one ends where the first began.
        /// </summary>
        protected override void OnLateFrame()
        {
            var path = Get<SplinePath>()!;
            for (var i = 0; i < 80; i++)
                DrawOnce.Line(path.PointAt(i / 80f), path.PointAt((i + 1) / 80f), Color.Hex(0x40568c));
        }
    }
}
