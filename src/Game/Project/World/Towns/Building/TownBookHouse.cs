/*
 * Builds one house front as a bookshelf, in a local frame where the street lies towards -z and the
 * shelf's back is at z = Deep. Front lays the back wall, base, cornice and side posts, then has
 * Book fill the bays beside the door, and ends with the lintel, the sign and the door. All of it
 * goes into the site's shared Body and Detail, whose placement must already be set. Both methods
 * change Body.LargestCell and put it back to infinity for what follows.
 */
namespace Vorn.Project;

/// <summary>The House of Words: its front is a shelf, and its books are as high as the house.</summary>
internal static class TownBookHouse
{
    private const float Deep = 0.55f;
    /// <summary>
    /// Book indexes this straight with numbers 0 to 7, so fewer than eight entries would throw
    /// there.
    /// </summary>
    private static readonly int[] Covers = [0xe8483f, 0x2f8fd8, 0xf7b32b, 0x35a86b, 0x8a5bc4, 0xf2784b, 0x3f9c97, 0xe0609a];

    /// <summary>In place of a wall in the plane z = 0 that faces -z.</summary>
    public static void Front(TownSite site, float width, float height)
    {
        // Door is half the opening: it spans -2 to 2. A width of 14 leaves (7 - 0.5 - 2) / 4 =
        // 1.125 for each book; a width of 5 or less leaves nothing.
        const float Side = 0.5f, Foot = 0.5f, Door = 2;
        var body = site.Body;
        MeshPaint wood = 0xb8784a;
        body.LargestCell = 2.5f;
        body.Paint = 0x6a4238;
        body.Face(0, height / 2, Deep, width, height);
        body.LargestCell = float.PositiveInfinity;
        body.Box(0, Foot / 2, Deep / 2 - 0.06f, width + 0.1f, Foot, Deep + 0.12f, 0.06f, wood);
        body.Box(0, height - 0.3f, Deep / 2 - 0.1f, width + 0.3f, 0.6f, Deep + 0.3f, 0.08f, wood.Lighter(0.15f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            body.Box(side * (width - Side) / 2, height / 2, Deep / 2 - 0.03f, Side, height, Deep + 0.06f, 0.06f, wood.Lighter(0.08f));
            // Four books on each side of the door: together their letters name the town.
            var free = (width / 2 - Side - Door) / 4;
            for (var i = 0; i < 4; i++)
            {
                // Numbers rise with x across both sides, 0 to 3 and then 4 to 7, so the letters
                // stay in order.
                var number = side < 0 ? i : i + 4;
                var x = side < 0 ? -width / 2 + Side + free * (i + 0.5f) : Door + free * (i + 0.5f);
                // The heights cycle through 7.2, 7.65, 6.3 and 6.75 and ignore the height of the
                // front. The tallest ends at 8.15, and the cornice starts 0.6 below the top.
                Book(site, x, Foot, free - 0.06f, 6.3f + (number * 5 + 2) % 4 * 0.45f, "STARWICK"[number], number);
            }
        }
        // Books that lie over the door, the name, and the door itself.
        for (var i = 0; i < 3; i++)
        {
            var cover = (MeshPaint)Covers[(i * 3 + 1) % Covers.Length];
            // They lean out by 0.12 to alternating sides, and steps of 0.62 leave 0.06 between
            // books 0.56 thick.
            var (x, y) = (0.12f * (i % 2 * 2 - 1), 5.75f + i * 0.62f);
            body.Box(x, y, Deep / 2 - 0.05f, Door * 2 - 0.5f - i * 0.25f, 0.56f, Deep + 0.06f, 0.08f, cover);
            TownWindows.Ledge(site.Detail, x - 1, y, -0.13f, 0.12f, 0.57f, TownColors.Gold);
            TownWindows.Ledge(site.Detail, x + 1, y, -0.13f, 0.12f, 0.57f, TownColors.Gold);
        }
        body.Box(0, 4.95f, 0.1f, Door * 2 - 0.1f, 0.85f, 0.5f, 0.06f, new MeshPaint(Color.Hex(0xfff3cf), 0.7f));
        site.Write("House of Words", 0, 4.95f, -0.15f, Door * 2 - 0.4f, 0.72f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            body.Box(side * (Door - 0.18f), 2.5f, 0.15f, 0.34f, 4, 0.5f, 0.06f, TownColors.Trim);
            body.Box(side * 0.82f, 2.45f, 0.3f, 1.58f, 3.9f, 0.16f, 0.04f, 0x8a5bc4);
            TownWindows.Glass(body, side * 0.82f, 3, 1.1f, 2.2f, 0.2f, 0.9f);
            TownWindows.Ledge(site.Detail, side * 0.2f, 1.9f, 0.1f, 0.09f, 0.4f, TownColors.Gold);
        }
        // Moved out of the local frame here, because TownBuilder.Light later reads the glows
        // without any placement.
        site.Glows.Add(Vector3.Transform(new(0, 3, -1.6f), body.Place));
        site.Glows.Add(Vector3.Transform(new(-5.5f, 3, -2), body.Place));
        site.Glows.Add(Vector3.Transform(new(5.5f, 3, -2), body.Place));
    }

    private static void Book(TownSite site, float x, float foot, float width, float height, char letter, int number)
    {
        var cover = (MeshPaint)Covers[number];
        // Fronts stand at -0.02, -0.07 or -0.12, so neighbours never line up. The box below runs
        // from there to Deep, which keeps the backs even.
        var front = -0.02f - number % 3 * 0.05f;
        site.Body.LargestCell = 2.5f;
        site.Body.Box(x, foot + height / 2, (Deep + front) / 2, width, height, Deep - front, 0.16f, cover);
        site.Body.LargestCell = float.PositiveInfinity;
        foreach (var y in (ReadOnlySpan<float>)[0.5f, 0.8f, height - 0.5f, height - 0.8f])
            TownWindows.Ledge(site.Body, x, foot + y, front - 0.03f, width - 0.1f, 0.13f, TownColors.Gold);
        TownLetters.Draw(site.Body, letter, x, foot + height * 0.7f, front - 0.02f, 1.3f, new MeshPaint(Color.Hex(0xfff3cf), 0.35f, ByDay: true));
        // Somebody lives in each of them.
        TownWindows.Window(site, x, foot + height * 0.36f, MathF.Min(0.8f, width - 0.6f), 1.1f, cover, WindowStyle.Plain, front);
    }
}
