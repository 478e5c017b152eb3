/*
 * Hangs one lit picture on a dark board, in the space the caller has opened, with its front
 * towards -z. Build takes the next number from the site, which fixes both colour and picture, and
 * sets light shapes in front of the board. Shapes in the board's own colour lie nearer still and
 * look like holes.
 */
namespace Vorn.Project;

/// <summary>Lit pictures at the ends of lanes: moon, cat, cup, boot, fish, key, star, hat, in the order of the list.</summary>
internal static class TownSigns
{
    private const int Board = 0x3a2f52;
    /// <summary>
    /// The length sets how many signs come before they repeat. The default case takes any number
    /// from 7 up, so a ninth colour needs a case of its own.
    /// </summary>
    private static readonly int[] Colors = [0xffd23c, 0xff7ab8, 0x6ce0c0, 0xff9a4a, 0x8ad0ff, 0xc9a0ff, 0xfff0a0, 0xff6a5a];

    public static void Build(TownSite site)
    {
        // The first sign gets 0 and the ninth 0 again, so the order of the calls decides who gets
        // which picture.
        var number = site.Signs++ % Colors.Length;
        var body = site.Body;
        var light = new MeshPaint(Color.Hex(Colors[number]), 0.75f, ByDay: true);
        body.Box(0, 0, -0.12f, 3.6f, 3.6f, 0.2f, 0.08f, Board);
        switch (number)
        {
            case 0:
                Disc(0, 0, 1.35f, light, -0.3f);
                // It lies 0.12 nearer than the light disc and hides it from about x -0.5 on, which
                // leaves a crescent.
                Disc(0.55f, 0.25f, 1.05f, Board, -0.42f);
                break;
            case 1:
                Disc(0, -0.2f, 1.1f, light, -0.3f);
                foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                    using (body.At(side * 0.75f, 0.95f, -0.35f, roll: -side * 20))
                        Plate([new(-0.4f, -0.3f), new(0.4f, -0.3f), new(0, 0.6f)]);
                break;
            case 2:
                body.Box(-0.2f, 0.1f, -0.35f, 1.5f, 1.5f, 0.2f, 0.08f, light);
                Disc(0.85f, 0.1f, 0.5f, light, -0.35f);
                Disc(0.85f, 0.1f, 0.25f, Board, -0.45f);
                break;
            case 3:
                body.Box(-0.4f, 0.4f, -0.35f, 0.9f, 1.8f, 0.2f, 0.08f, light);
                body.Box(0.2f, -0.7f, -0.35f, 2.1f, 0.7f, 0.2f, 0.08f, light);
                break;
            case 4:
                body.Blob(new(-0.2f, 0, -0.3f), new(1.1f, 0.6f, 0.15f), 0, light, light);
                // The tail's tip is at 0.8, inside the body, which ends at 0.9.
                using (body.At(1.1f, 0, -0.3f))
                    Plate([new(-0.3f, 0), new(0.4f, -0.6f), new(0.4f, 0.6f)]);
                break;
            case 5:
                Disc(-0.7f, 0.2f, 0.65f, light, -0.3f);
                Disc(-0.7f, 0.2f, 0.3f, Board, -0.42f);
                body.Box(0.5f, 0.2f, -0.35f, 1.7f, 0.3f, 0.2f, 0.05f, light);
                body.Box(1, -0.15f, -0.35f, 0.25f, 0.5f, 0.2f, 0.05f, light);
                break;
            case 6:
                body.Paint = light;
                using (body.At(0, 0, -0.4f))
                    body.Star(1.5f, 0.3f);
                break;
            default:
                body.Box(0, -0.7f, -0.35f, 2.6f, 0.35f, 0.2f, 0.08f, light);
                body.Box(0, 0.3f, -0.35f, 1.4f, 1.7f, 0.2f, 0.08f, light);
                break;
        }

        void Disc(float x, float y, float radius, MeshPaint paint, float z)
        {
            // The pitch lays the cylinder over, so its round end faces the viewer.
            using (body.At(x, y, z, pitch: 90))
            {
                body.Paint = paint;
                body.Cylinder(radius, 0, 0.25f, 0.05f, 22);
            }
        }

        void Plate(ReadOnlySpan<Vector2> outline)
        {
            body.Paint = light;
            body.Extrude(outline, -0.1f, 0.1f, 0.02f);
        }
    }
}
