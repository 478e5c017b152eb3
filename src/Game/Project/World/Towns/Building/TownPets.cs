/*
 * Draws a sitting cat at the site's current frame, with its feet at height zero and its face
 * towards -z. The body is still geometry on the site; the tail is a moving part of its own.
 */
namespace Vorn.Project;

/// <summary>Cats that sleep and sit where children have to look for them.</summary>
internal static class TownPets
{
    private static readonly (int Fur, int Belly)[] Coats = [(0xe8935a, 0xfff0d8), (0x4a4658, 0xfffaf0), (0xf3e3c3, 0xffffff), (0x8f8a9c, 0xe8e4ea), (0xc9704a, 0xffdca8)];

    /// <summary>Sits and looks towards -z; its tail beats time.</summary>
    public static void Cat(TownSite site, int number)
    {
        // Coats repeat after five, so number 7 has the third one; the number must not be negative.
        var (fur, belly) = Coats[number % Coats.Length];
        var body = site.Body;
        body.Blob(new(0, 0.2f, 0.06f), new(0.17f, 0.22f, 0.2f), 0, fur, fur, 1, 0);
        body.Blob(new(0, 0.17f, -0.09f), new(0.1f, 0.15f, 0.08f), 0, belly, belly, 1, -1);
        body.Blob(new(0, 0.47f, -0.08f), new(0.155f, 0.135f, 0.14f), 0, fur, fur, 1, 0);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            body.Paint = fur;
            body.Leaf(new(side * 0.04f, 0.57f, -0.08f), new(side * 0.15f, 0.53f, -0.08f), new(side * 0.13f, 0.7f, -0.07f), new(0, 0.3f, -1));
            site.Detail.Paint = 0x3fae5a;
            // The head ends at z = -0.22, so eyes and nose lie just before it and are not
            // swallowed by the fur.
            site.Detail.Face(side * 0.06f, 0.49f, -0.225f, 0.045f, 0.05f);
            site.Detail.Paint = belly;
            site.Detail.Blob(new(side * 0.08f, 0.04f, -0.14f), new(0.05f, 0.04f, 0.07f), 0, belly, belly, 1, -1);
        }
        site.Detail.Paint = 0xf29fa6;
        site.Detail.Face(0, 0.445f, -0.23f, 0.035f, 0.025f);
        // The last argument sets the tail's root at the cat's back, and the beams are measured
        // from there. The second starts where the first ends, so the tail stays in one piece.
        site.AddMoving("Tail", new(Sway: 22), tail =>
        {
            tail.Beam(default, new(0, 0.22f, 0.1f), 0.07f, fur);
            tail.Beam(new(0, 0.22f, 0.1f), new(0.06f, 0.4f, 0.08f), 0.065f, belly);
        }, new(0, 0.08f, 0.24f));
    }
}
