/*
 * Builds the street furniture of a town into the meshes of a TownSite: coarse shapes go to Body,
 * and the marks on rails to Detail. Lamps and trees open their own local frame with site.At and
 * close it again through using, while a car is drawn in whatever frame the caller has opened. A
 * track is drawn at the same coordinates that are handed to site.Ground for its posts, so it needs
 * a frame in which the two agree. The two private tests only keep rail posts off painted lines and
 * away from the quiz.
 */
namespace Vorn.Project;

/// <summary>What stands along the streets: lamps, trees, parked cars, rails and wires.</summary>
internal static class TownStreet
{
    /// <summary>
    /// The arm reaches along local +x, so a yaw of 180 turns it towards -x.
    /// </summary>
    public static void Lamp(TownSite site, Vector3 at, bool looksWest)
    {
        using (site.At(at, yaw: looksWest ? 180 : 0))
        {
            var body = site.Body;
            // Nobody loses sight of the child behind a post.
            var iron = (MeshPaint)TownColors.Iron with { Opens = true };
            body.Paint = iron;
            body.Lathe([new(0.26f, 0), new(0.26f, 0.12f), new(0.19f, 0.2f), new(0.17f, 0.45f), new(0.1f, 0.55f), new(0.08f, 1.2f), new(0.12f, 1.25f), new(0.12f, 1.32f), new(0.07f, 1.37f), new(0.07f, 4.05f)], 8);
            // Six beams join seven points of an arch. It starts at (0, 4.0), just inside the post
            // that ends at 4.05, and at 3 radians ends near (1.09, 4.08), where the top of the
            // lantern meets it.
            for (var i = 0; i < 6; i++)
                body.Beam(OnArch(i), OnArch(i + 1), 0.09f, iron);
            using (site.At(1.1f, 3.62f, 0))
            {
                body.Paint = iron;
                body.Lathe([new(0.34f, 0.1f), new(0.34f, 0.16f), new(0.12f, 0.36f), new(0, 0.48f)], 12);
                body.Paint = new MeshPaint(Color.Hex(0xffe7b0), 1);
                body.Lathe([new(0, -0.24f), new(0.16f, -0.18f), new(0.26f, 0.1f)], 12, hard: 0.3f);
                // Place is the lantern's frame here, so this must stay inside the inner using. The
                // light lands 3.52 above the foot of the post.
                site.Lamps.Add(Vector3.Transform(new(0, -0.1f, 0), body.Place));
            }
        }

        static Vector3 OnArch(int i) => new(0.55f - 0.55f * MathF.Cos(i * 0.5f), 4.0f + 0.55f * MathF.Sin(i * 0.5f), 0);
    }

    public static void Tree(TownSite site, Vector3 at)
    {
        var dice = site.Dice;
        // One roll decides the colours and later seeds the crowns. Of 100 values, 20 are autumn
        // trees, 40 get the first green and 40 the second. Kind, yaw and size are drawn in this
        // order, and another draw in between would shift what follows from the same dice.
        var kind = dice.Next(100);
        var isAutumn = kind % 5 == 0;
        var low = new MeshPaint(Color.Hex(isAutumn ? 0xc9622f : 0x2c7a4b), Opens: true);
        MeshPaint high = isAutumn ? 0xffc14d : kind % 2 == 0 ? 0x8fd14f : 0x6cc95f;
        using (site.At(at, yaw: dice.NextSingle() * 360))
        {
            var (body, size) = (site.Body, 0.9f + dice.NextSingle() * 0.35f);
            body.Paint = new MeshPaint(Color.Hex(TownColors.DarkWood), Opens: true);
            body.Lathe([new(0.26f * size, 0), new(0.17f * size, 0.4f * size), new(0.13f * size, 1.6f * size), new(0.16f * size, 2.3f * size)], 9);
            Crown(0, 3.3f, 0, 1.35f, 1.15f, 0.15f, 0.9f, 0);
            Crown(0.75f, 2.75f, 0.35f, 0.85f, 0.7f, 0, 0.7f, 3);
            Crown(-0.7f, 2.85f, -0.3f, 0.88f, 0.75f, 0, 0.75f, 5);
            Crown(0.1f, 4.1f, 0.1f, 0.85f, 0.75f, 0.4f, 1, 9);
            // Starts at 2.3, where the trunk ends, so the view past the trunk stays open.
            body.Occluder(new Vector3(-1, 2.3f, -1) * size, new Vector3(1, 4.3f, 1) * size);

            // Scales place and extent with the tree, so that crowns stay on the trunk. Each crown
            // adds another seed to kind, so the four differ within one tree, and the highest takes
            // the lightest mix, 0.4 to 1.
            void Crown(float x, float y, float z, float width, float height, float from, float to, int seed) =>
                body.Blob(new Vector3(x, y, z) * size, new Vector3(width, height, width) * size, 0.08f, MeshPaint.Mix(low, high, from), MeshPaint.Mix(low, high, to), kind + seed);
        }
    }

    /// <summary>
    /// Stands on y = 0 around the origin of the current frame, 4 long, with its pale front lights
    /// towards +z. The caller must open that frame first.
    /// </summary>
    public static void Car(TownSite site, MeshPaint paint)
    {
        var body = site.Body;
        body.Paint = paint;
        body.Box(new(0, 0.72f, 0), new(1.9f, 0.72f, 4), 0.3f, 3);
        body.Paint = 0xfff6e6;
        body.Box(new(0, 1.32f, -0.15f), new(1.62f, 0.85f, 2.1f), 0.32f, 3);
        body.Paint = 0x3c6c8c;
        // Two boxes of glass pass through the cabin: this one is 0.04 wider and shows at the
        // sides, the next is 0.06 longer and shows in front and behind.
        body.Box(new(0, 1.30f, -0.15f), new(1.66f, 0.48f, 1.55f), 0.1f, 1);
        body.Box(new(0, 1.28f, -0.15f), new(1.3f, 0.46f, 2.16f), 0.1f, 1);
        body.Box(0, 0.48f, 0, 1.94f, 0.14f, 3.7f, 0.05f, 0x4a4f5c);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            body.Box(side * 0.62f, 0.78f, 1.98f, 0.36f, 0.24f, 0.1f, 0.05f, new MeshPaint(Color.Hex(0xfff0c0), 0.9f));
            body.Box(side * 0.66f, 0.78f, -1.98f, 0.3f, 0.2f, 0.1f, 0.05f, new MeshPaint(Color.Hex(0xe03a30), 0.5f, ByDay: true));
            // Cylinders stand along y, so the roll of 90 lays their axis across the car.
            foreach (var end in (ReadOnlySpan<int>)[-1, 1])
                using (site.At(side * 0.86f, 0.38f, end * 1.22f, roll: 90))
                {
                    body.Paint = TownColors.Tyre;
                    body.Cylinder(0.39f, -0.15f, 0.15f, 0.07f, 18);
                    body.Paint = 0xe9e4da;
                    body.Cylinder(0.2f, -0.18f, 0.18f, 0.03f, 12);
                }
        }
        body.Occluder(new(-0.85f, 0.3f, -1.8f), new(0.85f, 1.1f, 1.8f));
    }

    /// <summary>Yellow rails carry their rider, blue ones slide down, wires are thin and dark.</summary>
    public static void Track(TownSite site, TownTrack track)
    {
        var body = site.Body;
        var leastOccluder = body.LeastOccluder;
        // Holds for the whole track and is put back on the last line. An early return would leave
        // it set for whatever is built next.
        body.LeastOccluder = float.PositiveInfinity;
        var isWire = track.Kind == "zip";
        var paint = isWire ? new MeshPaint(Color.Hex(0x3a3f55), Opens: true) : new MeshPaint(Color.Hex(track.Speed > 0 ? TownColors.Gold : 0x3aa0e8), 0.3f, ByDay: true, Opens: true);
        var thickness = isWire ? 0.07f : 0.16f;
        // Starts above the limit of 7, so the very first point may already get a post.
        var sincePost = 9f;
        for (var i = 1; i < track.Points.Count; i++)
        {
            var (start, stop) = (track.Points[i - 1], track.Points[i]);
            var length = Vector3.Distance(start, stop);
            // A wire of 20 becomes two beams of 10, and one shorter than 16 stays whole.
            var pieces = isWire ? Math.Max(1, (int)(length / 8)) : 1;
            for (var piece = 0; piece < pieces; piece++)
                body.Beam(Vector3.Lerp(start, stop, piece / (float)pieces), Vector3.Lerp(start, stop, (piece + 1f) / pieces), thickness, paint);
            if (isWire)
                continue;
            // Red marks on driven rails, so that their pull shows.
            for (var mark = 0.6f; track.Speed > 0 && mark < length; mark += 1.2f)
            {
                // The length is more than 0.6 whenever this runs, so the divisions are sound.
                // Marks start anew on each segment: one of 2.5 gets them at 0.6 and 1.8. They are
                // thicker than the rail, or they would vanish inside it.
                var at = Vector3.Lerp(start, stop, mark / length);
                site.Detail.Beam(at, at + (stop - start) / length * 0.35f, thickness * 1.35f, new MeshPaint(Color.Hex(0xe8483f), Opens: true));
            }
            sincePost += length;
            // Posts stand only at the start of a segment. With segments of 3 the sum runs 3, 6, 9,
            // and the third point after a post gets the next. Where a point is refused, because
            // there is no ground, a gap outside 0.3 to 9, paint or the quiz, the sum keeps growing
            // and the next point is tried.
            if (sincePost > 7 && site.Ground.HeightBelow(start.X, start.Z, start.Y + 0.1f) is { } ground && start.Y - ground is > 0.3f and < 9 && !IsOnPaint(site, start) && !IsBeforeTheQuiz(site, start))
            {
                body.Beam(start with { Y = ground }, start, 0.12f, new MeshPaint(Color.Hex(0xe9e1d3), Opens: true));
                sincePost = 0;
            }
        }
        // A wire gets a pole at either end instead, if ground lies less than 6 below. It needs at
        // least one point, while an empty rail simply draws nothing.
        if (isWire)
            foreach (var end in (ReadOnlySpan<Vector3>)[track.Points[0], track.Points[^1]])
                if (site.Ground.HeightBelow(end.X, end.Z, end.Y) is { } ground && end.Y - ground < 6)
                {
                    body.Beam(end with { Y = ground }, end + new Vector3(0, 0.3f, 0), 0.22f, new MeshPaint(Color.Hex(0xe8483f), Opens: true));
                    body.Ball(end + new Vector3(0, 0.4f, 0), 0.2f, new MeshPaint(Color.Hex(TownColors.Gold), Opens: true));
                }
        body.LeastOccluder = leastOccluder;
    }

    /// <summary>Three cameras look at its tent and at the day's prize beside it.</summary>
    private static bool IsBeforeTheQuiz(TownSite site, Vector3 at)
    {
        const float Room = 4.5f;
        // Measured on the map, without height, from the first spot of each quiz, which must
        // therefore have one.
        return site.Plan.Places.Exists(place => place.Kind == "quiz" && Vector2.Distance(new(place.Spots[0].At.X, place.Spots[0].At.Z), new(at.X, at.Z)) < Room);
    }

    /// <summary>Painted lines lead runners: nothing stands on them.</summary>
    private static bool IsOnPaint(TownSite site, Vector3 at)
    {
        foreach (var line in site.Plan.Paint)
            for (var i = 1; i < line.Points.Count; i++)
            {
                var (from, way) = (line.Points[i - 1], line.Points[i] - line.Points[i - 1]);
                // The share of the way at which the line comes nearest, held to its ends. From (0,
                // 0, 0) to (4, 0, 0), a post at (5, 0, 0.5) gives 1.25, held to 1. The squared
                // distance is then 1.25, which counts as on the paint.
                var share = Math.Clamp(Vector3.Dot(at - from, way) / way.LengthSquared(), 0, 1);
                var nearest = from + way * share;
                // The limit is a squared distance, about 1.22 m, and leaves height out.
                if (new Vector2(nearest.X - at.X, nearest.Z - at.Z).LengthSquared() < 1.5f)
                    return true;
            }
        return false;
    }
}
