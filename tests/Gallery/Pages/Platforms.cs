/*
 * Tries out bodies that move under whoever stands on them. Open builds the scene once: three
 * bodies from Carry, a Seesaw, loose crates and a walker that the camera follows. After that the
 * closures which Carry hangs on EachStep do the moving, each with its own start time.
 */
namespace Vorn.Gallery.Pages;

/// <summary>Floors that move carry whoever stands on them, the visitor too.</summary>
internal sealed class Platforms : Page
{
    public override string Hint => "W, A, S, D walk, Shift runs, Space jumps.";

    public override void Open()
    {
        Floor(24, 16);
        // The cosine starts at 1, so the way begins at 0, rises to 2.6 and comes back: the body
        // goes from 0.6 up to 3.2 and never below its first place.
        Carry(new(-4, 0.6f, 1), new(2.4f, 0.3f, 2.4f), 0x5aa9e6, seconds => new(0, 1.3f - 1.3f * MathF.Cos(seconds * 0.9f), 0));
        Carry(new(0, 1.5f, 3.5f), new(2.4f, 0.3f, 2.4f), 0x63c79a, seconds => new(3.2f * MathF.Sin(seconds * 0.7f), 0, 0));
        Carry(new(4, 0.35f, 0.5f), new(3.4f, 0.3f, 3.4f), 0xf7c548, null, turn: 40);
        Seesaw(new(0, 0.55f, -1.2f));
        Things.Box(new(-6.6f, 1.4f, 3.5f), new(2.4f, 2.8f, 2.4f), 0xc9b48c);
        Vector3[] crates = [new(-4.5f, 1.1f, 1.2f), new(-3.9f, 1.1f, 1.2f), new(-4.2f, 1.7f, 1.2f), new(3.6f, 0.8f, 1.2f), new(0.3f, 2, 3.6f), new(1.5f, 1.4f, -1.2f)];
        foreach (var place in crates)
            Things.Box(place, new(0.45f), 0xe6b78a).Moving(6);
        var walker = Walker.Add(new(-1.6f, 0, -3.2f));
        var look = Look(default, distance: 8.5f, height: 4.5f, heading: 12);
        (look.Follow, look.LookHeight) = (walker.Transform, 1);
    }

    private static void Carry(Vector3 at, Vector3 size, int color, Func<float, Vector3>? way, float turn = 0)
    {
        var body = Things.Box(at, size, color).Moving(0);
        var started = Time.Now;
        body.Entity.Add<EachStep>().Do = () =>
        {
            // Place and turn come from the whole time since the start, not from the last step, so
            // small errors don't add up.
            var seconds = (float)(Time.Now - started);
            if (way != null)
                body.MoveTo(at + way(seconds));
            if (turn != 0)
                body.TurnTo(Angles.ToRotation(0, turn * seconds, 0));
        };
    }

    private static void Seesaw(Vector3 at)
    {
        Things.Box(at with { Y = 0.25f }, new(0.3f, 0.5f, 1), 0xc9b48c);
        var plank = Things.Box(at, new(4.4f, 0.14f, 0.9f), 0xf0746a);
        plank.Moving(12, () =>
        {
            var hinge = plank.Add<HingeJoint>();
            (hinge.Axis, hinge.Lowest, hinge.Highest) = (Vector3.UnitZ, -14, 14);
        });
    }
}
