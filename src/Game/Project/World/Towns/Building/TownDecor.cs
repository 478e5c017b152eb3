/*
 * Puts pots, crates, bins and wall lamps before the houses of the plan. Build numbers the houses,
 * and Before turns each number and the width of the front into a choice of things and places. Try
 * drops whatever has no free ground, and otherwise builds it in a frame moved to its spot. The
 * choice uses no dice, so the same plan asks for the same things.
 */
namespace Vorn.Project;

/// <summary>
/// What people put before their houses. It follows from the houses, so that nobody has to list it, and stands
/// close to the walls, out of every runner's way.
/// </summary>
internal static class TownDecor
{
    public static void Build(TownSite site)
    {
        // Sheds take no number, so this count can differ from the one TownBuilder gives to
        // TownHouses.
        var number = 0;
        foreach (var house in site.Plan.Solids)
            if (house.Kind == "house" && !house.Has("shed"))
                Before(site, house, ++number);
    }

    private static void Before(TownSite site, TownSolid house, int number)
    {
        var alongX = house.Side is TownSide.South or TownSide.North;
        var width = alongX ? house.Size.X : house.Size.Z;
        // The middle of the front at its foot. It becomes the local origin, with x along the wall
        // and the street towards -z.
        var front = house.Side switch
        {
            TownSide.South => new Vector3(house.Center.X, house.Min.Y, house.Min.Z),
            TownSide.North => new(house.Center.X, house.Min.Y, house.Max.Z),
            TownSide.West => new(house.Min.X, house.Min.Y, house.Center.Z),
            _ => new(house.Max.X, house.Min.Y, house.Center.Z),
        };
        using (site.Facing(house.Side, front))
        {
            if (house.Has("shop"))
            {
                // Numbers 2, 5, 8 and so on go without crates.
                if (number % 3 != 2)
                    Try(site, -width / 2 + 0.9f, 0.45f, () => Crates(site, number));
                Try(site, width / 2 - 0.45f, 0.45f, () => TownPlants.Pot(site, number));
                return;
            }
            // The door stands in the middle of the front; see TownHouses.
            var count = Math.Max(1, (int)((width - 0.7f) / 2.5f));
            // The front is cut into bays and the door takes bay count / 2, rounded down. A width
            // of 9 gives 3 bays and a door at 0; a width of 6 gives 2 bays and a door at 1.5, past
            // the middle.
            var door = -width / 2 + width / count * (count / 2 + 0.5f);
            Try(site, door - 1.05f, 0.42f, () => TownPlants.Pot(site, number));
            if (number % 2 == 0)
                Try(site, door + 1.05f, 0.42f, () => TownPlants.Pot(site, number));
            else if (number % 5 == 0)
                Try(site, door + 1.5f, 0.45f, () => Bin(site));
            if (TownHouses.IsOpen(site, door + 0.95f, 2))
                WallLamp(site, door + 0.95f, number);
        }
    }

    /// <summary>Builds where there is ground and nothing else.</summary>
    private static void Try(TownSite site, float x, float before, Action build)
    {
        var at = Vector3.Transform(new(x, 0, -before), site.Body.Place);
        // Needs free space 0.4 up and ground no more than 0.15 below the foot. The comparison is
        // negated so that a missing height, which compares as false, also turns the spot down.
        if (site.Ground.IsSolid(at + new Vector3(0, 0.4f, 0)) || !(site.Ground.HeightBelow(at.X, at.Z, at.Y + 0.2f) > at.Y - 0.15f) || site.IsTaken(at))
            return;
        site.Decor.Add(at);
        using (site.At(x, 0, -before))
            build();
    }

    private static void Crates(TownSite site, int number)
    {
        for (var i = 0; i < 2; i++)
            using (site.At(i * 0.62f, 0, 0, yaw: i * 8 - 4))
            {
                site.Body.Box(0, 0.2f, 0, 0.56f, 0.4f, 0.46f, 0.02f, TownColors.Wood);
                site.Detail.Box(0, 0.3f, -0.235f, 0.57f, 0.06f, 0.02f, 0, TownColors.DarkWood);
                site.Detail.Box(0, 0.12f, -0.235f, 0.57f, 0.06f, 0.02f, 0, TownColors.DarkWood);
                // Two rows of three: fruit % 3 picks the place in the row, and the whole-number
                // fruit / 3 picks the row.
                for (var fruit = 0; fruit < 6; fruit++)
                    site.Detail.Ball(new(-0.17f + fruit % 3 * 0.17f, 0.43f, -0.1f + fruit / 3 * 0.2f), 0.1f, TownColors.Pick(TownColors.Accents, number + i), 0);
            }
    }

    private static void Bin(TownSite site)
    {
        site.Body.Paint = 0x35a86b;
        site.Body.Cylinder(0.24f, 0.28f, 0, 0.8f, 0.04f, 14);
        site.Body.Paint = TownColors.Iron;
        site.Body.Cylinder(0.3f, 0.8f, 0.88f, 0.03f, 14);
    }

    private static void WallLamp(TownSite site, float x, int number)
    {
        site.Detail.Beam(new(x, 2.35f, 0), new(x, 2.35f, -0.22f), 0.05f, TownColors.Iron);
        // Houses 3, 6, 9 and so on get 0 here, the others 1.
        site.Detail.Ball(new(x, 2.25f, -0.26f), 0.11f, new MeshPaint(Color.Hex(0xffe7b0), number % 3 == 0 ? 0 : 1), 0);
    }
}
