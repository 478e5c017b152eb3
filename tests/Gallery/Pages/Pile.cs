/*
 * Drops 140 balls and crates into a walled tray and lets a click push them apart. Open builds the
 * tray before the pieces and hangs Blast on the camera's entity through an EachStep, which calls
 * it again and again; Blast itself returns at once unless the button was pressed.
 */
namespace Vorn.Gallery.Pages;

/// <summary>A bouncing pile of balls and crates. A click blows it apart.</summary>
internal sealed class Pile : Page
{
    private const int Count = 140;

    public override string Hint => "A click blows it apart.";

    public override void Open()
    {
        Things.Box(new(0, -0.1f, 0), new(9, 0.2f, 9), 0xdccfb8);
        // The coordinate that is 0 tells which way a wall runs: it is 9.4 long on that axis and
        // 0.2 thick on the other. Its inner side at 4.5 meets the edge of the floor.
        foreach (var (x, z) in new[] { (4.6f, 0f), (-4.6f, 0f), (0f, 4.6f), (0f, -4.6f) })
            Things.Box(new(x, 0.5f, z), new(x == 0 ? 9.4f : 0.2f, 1.2f, z == 0 ? 9.4f : 0.2f), 0xfffaf0);
        // A fixed seed gives the same pile at each opening.
        var dice = new Random(4);
        for (var i = 0; i < Count; i++)
        {
            // Each piece starts 0.12 higher than the last, up to about 18.2, so they rain down one
            // after another.
            var at = new Vector3(dice.NextSingle() * 4 - 2, 1.5f + i * 0.12f, dice.NextSingle() * 4 - 2);
            var (size, color) = (0.25f + dice.NextSingle() * 0.35f, Things.Colors[i % Things.Colors.Length]);
            var thing = i % 2 == 0 ? Things.Ball(at, size * 0.6f, color) : Things.Box(at, new(size, size * 0.8f, size * 1.2f), color, new(0, i * 40, 20));
            thing.Get<Collider>()!.Bounce = i % 2 == 0 ? 0.75f : 0.1f;
            thing.Moving(size * 4);
        }
        var camera = Look(new(0, 0.8f, 0), distance: 9, height: 4, heading: 30);
        camera.Entity.Add<EachStep>().Do = Blast;
    }

    private static void Blast()
    {
        if (!Input.WasPressed(MouseButton.Left))
            return;
        var (from, way) = Camera.Main!.ScreenToRay(Input.MousePosition);
        if (!Physics.Ray(from, way, out var hit))
            return;
        // The push grows with the mass, so that heavy pieces fly as well as light ones.
        foreach (var body in FindAll<Body>())
            body.Blast(9 * body.Mass, hit.Point, 3, lift: 1);
    }
}
