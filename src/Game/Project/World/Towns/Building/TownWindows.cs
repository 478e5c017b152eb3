/*
 * Builds windows, doors and shop fronts on a wall in the current frame of a TownSite, where a
 * smaller z is nearer to the street. Window and ShopFront put them together from shared pieces
 * such as Ledge, Frame and Glass, which draw into the mesh they are given. Flat plates, glass and
 * other large shapes go to site.Body, finer parts to site.Detail. The pieces keep apart by small
 * steps in z, so moving one may bury it behind another. Lights and stands are held in the
 * coordinates of the town, so ShopFront and Stand convert through body.Place.
 */
namespace Vorn.Project;

/// <summary>
/// Shutters take the accent colour of the house. Flowers have colours of their own and draw once
/// more from the dice.
/// </summary>
internal enum WindowStyle { Plain, Shutters, Flowers }

/// <summary>Openings in walls. The wall lies in the plane z = 0 and faces -z.</summary>
internal static class TownWindows
{
    /// <summary>
    /// A shop takes the name at number * 7 modulo the length. The length must share no factor with
    /// 7, or some names would never come up.
    /// </summary>
    private static readonly string[] Trades =
        ["Bakery", "Books", "Toys", "Flowers", "Tea", "Hats", "Bikes", "Kites", "Paint", "Shoes", "Sweets", "Maps", "Clocks", "Music", "Soup", "Buttons"];

    /// <summary>
    /// One colour for each row of corners in Glass, from the bottom up, so there must be four.
    /// </summary>
    private static readonly int[] Sky = [0x33658a, 0x4a8cb5, 0x84c6e6, 0xa8def5];

    /// <param name="wall">Where the wall lies, when it is not in the plane z = 0.</param>
    public static void Window(TownSite site, float x, float y, float width, float height, MeshPaint accent, WindowStyle style, float wall)
    {
        using (site.At(0, 0, wall))
            Window(site, x, y, width, height, accent, style);
    }

    /// <summary>
    /// x and y are the middle of the opening. The dice are rolled once whether or not the room is
    /// lit: 0.2 gives a glow of 0.45 + 0.2 = 0.65, and 0.7 gives none.
    /// </summary>
    public static void Window(TownSite site, float x, float y, float width, float height, MeshPaint accent, WindowStyle style)
    {
        MeshPaint trim = TownColors.Trim;
        // About half of the rooms are lit in the evening.
        var glow = site.Dice.NextSingle() is < 0.5f and var dice ? 0.45f + dice : 0;
        // From the wall outwards come the plate at -0.028, the glass at -0.045, the bars at -0.075
        // and the raised frame at -0.10. The plate shows as a rim 0.11 wide around the glass, as
        // wide as the raised frame that covers it.
        FlatFrame(site.Body, x, y, width, height, trim);
        Glass(site.Body, x, y, width, height, -0.045f, glow);

        var near = site.Detail;
        // The back lies 0.03 inside the wall, so no slit opens between them.
        Frame(near, x, y, width, height, 0.11f, -0.10f, 0.03f, trim);
        Bar(near, x, y, 0.07f, height, -0.075f, trim);
        Bar(near, x, y + height * 0.12f, width, 0.07f, -0.075f, trim);
        // The top of the sill ends 0.11 below the opening, just where the frame ends.
        Ledge(near, x, y - height / 2 - 0.17f, -0.27f, width + 0.42f, 0.12f, trim.Darker(0.05f));
        if (style == WindowStyle.Shutters)
            Shutters(site, x, y, width, height, accent);
        else if (style == WindowStyle.Flowers)
            Flowers(near, x, y - height / 2, width, site.Dice.Next(5));
    }

    /// <summary>Stands out from the wall up to its front; nobody sees its back.</summary>
    public static void Ledge(MeshBuilder mesh, float x, float y, float front, float width, float height, MeshPaint paint)
    {
        // x and y are the middle of the front, and front is negative. The sides run back to z = 0,
        // so the piece must sit on the wall or its open back would show.
        mesh.Paint = paint;
        var (w, h) = (width / 2, height / 2);
        mesh.Face(x, y, front, width, height);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            mesh.Quad(new(x - w, y + side * h, front), new(x + w, y + side * h, front), new(x + w, y + side * h, 0), new(x - w, y + side * h, 0), Vector3.UnitY * side);
            mesh.Quad(new(x + side * w, y - h, front), new(x + side * w, y + h, front), new(x + side * w, y + h, 0), new(x + side * w, y - h, 0), Vector3.UnitX * side);
        }
    }

    /// <summary>A thin bar on a face: only its front and its two long sides are ever seen.</summary>
    private static void Bar(MeshBuilder mesh, float x, float y, float width, float height, float front, MeshPaint paint)
    {
        const float Thickness = 0.05f;
        var (w, h) = (width / 2, height / 2);
        mesh.Paint = paint;
        mesh.Face(x, y, front, width, height);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The longer side decides which two edges are closed: those above and below a lying
            // bar, those left and right of an upright one. The short ends stay open, since they
            // meet the frame.
            var (start, end, outwards) = width > height
                ? (new Vector3(x - w, y + side * h, front), new Vector3(x + w, y + side * h, front), Vector3.UnitY * side)
                : (new Vector3(x + side * w, y - h, front), new Vector3(x + side * w, y + h, front), Vector3.UnitX * side);
            mesh.Quad(start, end, end with { Z = front + Thickness }, start with { Z = front + Thickness }, outwards);
        }
    }

    private static void Shutters(TownSite site, float x, float y, float width, float height, MeshPaint paint)
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Each shutter is 0.36 wide and covers 0.15 to 0.51 beside the opening, clear of the
            // frame's 0.11.
            var at = x + side * (width / 2 + 0.33f);
            site.Body.Paint = paint;
            site.Body.Face(at, y, -0.028f, 0.36f, height);
            Ledge(site.Detail, at, y, -0.09f, 0.36f, height + 0.16f, paint);
            site.Detail.Paint = paint.Darker(0.2f);
            // From -0.38 to 0.38 of the height in steps of 0.19, so the five slats sit evenly
            // about the middle.
            for (var slat = 0; slat < 5; slat++)
                site.Detail.Face(at, y - height * 0.38f + slat * height * 0.19f, -0.1f, 0.25f, 0.08f);
        }
    }

    private static void Flowers(MeshBuilder near, float x, float sill, float width, int seed)
    {
        // sill is the lower edge of the opening. The box comes out to -0.39, past the window sill
        // at -0.27, and so hides its middle.
        Ledge(near, x, sill + 0.02f, -0.39f, width + 0.1f, 0.24f, 0x9c5a3c);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            near.Blob(new(x + side * width * 0.26f, sill + 0.2f, -0.26f), new(width * 0.3f, 0.17f, 0.17f), 0.12f, 0x2f7d46, 0x7ccf5e, seed + side, 0);
        // Remainders of two and three vary height and depth, so the six do not stand in a line.
        // Two neighbouring accents alternate.
        for (var i = 0; i < 6; i++)
            near.Ball(new(x + (i - 2.5f) * width * 0.19f, sill + 0.3f + i % 2 * 0.06f, -0.33f - i % 3 * 0.04f), 0.075f, TownColors.Pick(TownColors.Accents, seed + i % 2), -1);
    }

    /// <summary>Bands of blue that imitate a reflected sky; warm light at night.</summary>
    public static void Glass(MeshBuilder mesh, float x, float y, float width, float height, float z, float glow)
    {
        // Four rows of corners bound three bands, and the colours blend between the rows.
        ReadOnlySpan<float> heights = [-height / 2, -height * 0.08f, height * 0.12f, height / 2];
        Span<int> corners = stackalloc int[8];
        for (var i = 0; i < 4; i++)
        {
            // The two lower rows get a little less light than the upper ones.
            mesh.Paint = ((MeshPaint)Sky[i]).Lit(glow * (i < 2 ? 0.9f : 1));
            // Only the inner rows tilt, down on the left and up on the right. The outer ones stay
            // level to fit the frame.
            var slant = i is 1 or 2 ? height * 0.05f : 0;
            corners[i * 2] = mesh.Corner(new(x - width / 2, y + heights[i] - slant, z), -Vector3.UnitZ);
            corners[i * 2 + 1] = mesh.Corner(new(x + width / 2, y + heights[i] + slant, z), -Vector3.UnitZ);
        }
        // The caller's limit is lifted for these three quads and then put back, because the same
        // mesh goes on to other shapes.
        var cell = mesh.LargestCell;
        mesh.LargestCell = float.PositiveInfinity;
        // Row i has its left corner at i * 2 and its right one after it. Left and right swap in
        // the last two arguments so that the quad goes round its edge.
        for (var i = 0; i < 6; i += 2)
            mesh.Quad(corners[i], corners[i + 1], corners[i + 3], corners[i + 2]);
        mesh.LargestCell = cell;
    }

    // What is left of a frame from far away.
    private static void FlatFrame(MeshBuilder mesh, float x, float y, float width, float height, MeshPaint paint)
    {
        var cell = mesh.LargestCell;
        mesh.LargestCell = float.PositiveInfinity;
        mesh.Paint = paint;
        mesh.Face(x, y, -0.028f, width + 0.22f, height + 0.22f);
        mesh.LargestCell = cell;
    }

    /// <summary>A raised frame around an opening.</summary>
    public static void Frame(MeshBuilder mesh, float x, float y, float width, float height, float thickness, float front, float back, MeshPaint paint)
    {
        mesh.Paint = paint;
        var (w, h) = (width / 2, height / 2);
        var (outerW, outerH) = (w + thickness, h + thickness);
        // The three lists keep one order: side i runs from corner i to the next and faces
        // outwards[i], beginning with the bottom. Changing one list alone would turn the sides the
        // wrong way.
        ReadOnlySpan<Vector2> inner = [new(-w, -h), new(w, -h), new(w, h), new(-w, h)];
        ReadOnlySpan<Vector2> outer = [new(-outerW, -outerH), new(outerW, -outerH), new(outerW, outerH), new(-outerW, outerH)];
        ReadOnlySpan<Vector3> outwards = [-Vector3.UnitY, Vector3.UnitX, Vector3.UnitY, -Vector3.UnitX];
        for (var i = 0; i < 4; i++)
        {
            var next = (i + 1) % 4;
            // Each front piece runs from outer to inner corners, so neighbours meet in a slanted
            // seam and do not overlap.
            mesh.Quad(At(outer[i], front), At(outer[next], front), At(inner[next], front), At(inner[i], front), -Vector3.UnitZ);
            mesh.Quad(At(outer[i], front), At(outer[next], front), At(outer[next], back), At(outer[i], back), outwards[i]);
            // These walls look into the opening, so their direction is reversed.
            mesh.Quad(At(inner[i], front), At(inner[next], front), At(inner[next], back), At(inner[i], back), -outwards[i]);
        }

        Vector3 At(Vector2 corner, float z) => new(x + corner.X, y + corner.Y, z);
    }

    /// <summary>
    /// x is the middle of the door, and y = 0 must be the ground before it, where the step lies.
    /// With its frame the door takes 0.7 to either side. Glass or panels lie in front of the leaf
    /// at -0.04, or they would be hidden.
    /// </summary>
    public static void Door(TownSite site, float x, MeshPaint paint, bool hasGlass)
    {
        var near = site.Detail;
        Ledge(site.Body, x, 1.35f, -0.04f, 1.1f, 2.3f, paint);
        Frame(site.Body, x, 1.42f, 1.1f, 2.45f, 0.15f, -0.12f, 0.02f, TownColors.Trim);
        if (hasGlass)
            Glass(site.Body, x, 1.75f, 0.74f, 1.25f, -0.08f, 0.8f);
        else
        {
            Ledge(near, x, 0.85f, -0.07f, 0.74f, 0.62f, paint.Lighter(0.14f));
            Ledge(near, x, 1.8f, -0.07f, 0.74f, 0.95f, paint.Lighter(0.14f));
        }
        Ledge(near, x + 0.42f, 1.28f, -0.14f, 0.07f, 0.2f, 0xffd979);
        Ledge(near, x, 0.05f, -0.7f, 1.6f, 0.1f, 0xcfc6bb);
    }

    /// <summary>Where a stand of the game hides the middle of this front, seen from the street; the sign moves to the other side.</summary>
    private static float? Stand(TownSite site)
    {
        // Brings the spots of the town into the frame of this front. A stand counts if it is less
        // than 6 before the wall, 5 to either side and 1 up or down. The first one found decides,
        // and its place along the wall is returned.
        Matrix4x4.Invert(site.Body.Place, out var back);
        foreach (var place in site.Plan.Places)
            if (place.Kind is "gear" or "food" && Vector3.Transform(place.Spots[0].At, back) is { Z: > -6 and < 0, Y: > -1 and < 1, X: > -5 and < 5 } at)
                return at.X;
        return null;
    }

    /// <summary>A wide window with goods, a glass door, a striped awning and a sign above.</summary>
    public static void ShopFront(TownSite site, float width, MeshPaint accent, int number)
    {
        var (body, near) = (site.Body, site.Detail);
        // The window is moved 1 to the left to leave room for the door. On a front of 8 it is 5.4
        // wide, from -3.7 to 1.7, and the door with its frame begins at 2.3. The width must be
        // well above 2.6.
        var windowWidth = width - 2.6f;
        const float Middle = -1;
        Frame(body, Middle, 1.6f, windowWidth, 1.7f, 0.14f, -0.14f, 0.02f, accent);
        Glass(body, Middle, 1.6f, windowWidth, 1.7f, -0.045f, 0.95f);
        for (var i = 1; i < 3; i++)
            near.Box(Middle - windowWidth / 2 + windowWidth * i / 3, 1.6f, -0.06f, 0.08f, 1.7f, 0.06f, 0, accent);
        // Goods stand 1 / 2.4 = 0.42 apart. A window of 5.4 holds (int)12.96 = 12, the last one
        // 4.83 from its left edge.
        for (var i = 0; i < (int)(windowWidth * 2.4f); i++)
        {
            var at = Middle - windowWidth / 2 + 0.25f + i / 2.4f;
            var paint = (MeshPaint)TownColors.Pick(TownColors.Accents, i * 3 + number);
            if ((i + number) % 3 == 0)
                near.Blob(new(at, 1, -0.07f), new(0.15f, 0.17f, 0.05f), 0, paint, paint.Lighter(0.3f), i, 0);
            else
                Ledge(near, at, 0.95f + i % 4 * 0.05f, -0.11f, 0.24f, 0.34f + i % 4 * 0.12f, paint);
        }
        near.Box(Middle, 0.62f, -0.12f, windowWidth + 0.3f, 0.2f, 0.24f, 0.05f, accent.Darker(0.2f));
        Door(site, width / 2 - 1, accent, hasGlass: true);

        // Between the awning and the sills above it.
        var board = MathF.Min(3.4f, width * 0.55f);
        // Without a stand the sign hangs in the middle. On a front of 8 the board is 3.4 wide, and
        // a stand at x = 1.5 moves it to -(4 - 1.7 - 0.3) = -2.
        var beside = Stand(site) is { } stand ? -MathF.Sign(stand) * (width / 2 - board / 2 - 0.3f) : 0;
        body.Box(beside, 3.46f, -0.08f, board, 0.52f, 0.12f, 0.03f, new MeshPaint(Color.Hex(0xfff3cf), 0.55f));
        // Steps of 7 through 16 names keep neighbours apart: numbers 0, 1 and 2 give Bakery, Kites
        // and Soup, and the names repeat only after 16 shops.
        site.Write(Trades[number * 7 % Trades.Length], beside, 3.46f, -0.14f, board - 0.2f, 0.46f);
        site.Glows.Add(Vector3.Transform(new(Middle, 1.9f, -1.1f), body.Place));
        // A front of 8 gets 9 stripes of 0.82, leaving 0.3 free at either end. An odd count begins
        // and ends with the trim colour.
        var stripes = (int)(width * 1.2f);
        var stripe = (width - 0.6f) / stripes;
        for (var i = 0; i < stripes; i++)
        {
            var paint = (i % 2 == 0 ? TownColors.Trim : accent) with { Opens = true };
            var at = -width / 2 + 0.3f + stripe * (i + 0.5f);
            body.Box(at, 2.93f, -1, stripe, 0.12f, 2, 0.03f, paint);
            body.Box(at, 2.75f, -1.98f, stripe * 0.96f, 0.3f, 0.05f, 0, paint);
        }
        // The struts rise from the wall to 2.85, just under the awning, whose lower face is at
        // 2.87.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            near.Beam(new(side * (width / 2 - 0.5f), 2.1f, 0), new(side * (width / 2 - 0.5f), 2.85f, -1.7f), 0.07f, new MeshPaint(Color.Hex(0x3a4a5a), Opens: true));
        // Covers the awning alone, so that the window below it stays in view.
        body.Occluder(new(-width / 2 + 0.3f, 2.85f, -2), new(width / 2 - 0.3f, 3, 0));
    }
}
