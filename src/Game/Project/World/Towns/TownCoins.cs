/*
 * Turns the coin rows, light rows and can places of a town's plan into pickups when Build runs.
 * Each point goes through Lay, which numbers it and looks in Stock.Taken for when it was last
 * collected. If it may lie there, Make builds the entity, and its despawn writes the time back.
 * Stock comes from the game loop and holds the shared meshes too, so a town that is built again
 * finds the earlier times.
 */
using Vorn.Project.Pawn;
using Vorn.Project.Spawning;

namespace Vorn.Project;

/// <summary>Lays out what a town's lists let the child collect: rows of coins to the next sight and where riders pass, and spray cans.</summary>
internal static class TownCoins
{
    private const float Spacing = 2.4f;

    /// <summary>Coins on the ground float at the height of a child's chest.</summary>
    private const float Height = 0.8f;
    private const float Reach = 70;

    /// <summary>Seconds until a collected coin lies there again for who comes back.</summary>
    private const double AwayFor = 600;

    public static void Build(TownPlan plan, Transform parent)
    {
        // Runs on through coins, lights and cans, so the order of the three loops is part of each
        // thing's key.
        var number = 0;
        foreach (var row in plan.Coins)
        {
            // A row without a name is taken to lie on the ground and is raised by Height: a point
            // at 2 gives a coin at 2.8. A named row keeps its listed heights.
            var lift = new Vector3(0, row.Name.Length == 0 ? Height : 0, 0);
            foreach (var (at, _) in MathUtilities.EvaluateLinearPath(row.Points, Spacing / 2, float.PositiveInfinity, Spacing, isZipline: false))
                Lay(at + lift, CurrencyPickupType.Coin);
        }
        foreach (var row in plan.Lights)
        {
            var lift = new Vector3(0, row.Name.Length == 0 ? Height : 0, 0);
            // Lights get twice the spacing of coins, 4.8 instead of 2.4.
            foreach (var (at, _) in MathUtilities.EvaluateLinearPath(row.Points, Spacing, float.PositiveInfinity, Spacing * 2, isZipline: false))
                Lay(at + lift, CurrencyPickupType.Season);
        }
        foreach (var place in plan.Places.Where(static place => place.Kind == "can"))
            foreach (var spot in place.Spots)
                Lay(spot.At + new Vector3(0, Height, 0), CurrencyPickupType.Spraycan);

        void Lay(Vector3 at, CurrencyPickupType type)
        {
            // Looked up only while the town is built, so nothing reappears in a town that stands.
            // A coin or can taken 300 seconds ago is left out, one taken 601 seconds ago is made
            // again; a season's thing with an entry is left out whatever its age.
            var taken = GameLoop.Current.Get<Stock>().Taken;
            // Counts up even when nothing is made. Otherwise a collected coin would shift the keys
            // of all behind it at the next build.
            var key = (plan.Name, number++);
            // What a season collects lies there once a day.
            if (!taken.TryGetValue(key, out var time) || type != CurrencyPickupType.Season && Time.RealNow - time > AwayFor)
                Make(at, parent, type).Get<Spawnable>()!.OnDespawned += _ => taken[key] = Time.RealNow;
        }
    }

    public static CurrencyPickup Make(Vector3 at, Transform parent, CurrencyPickupType type = CurrencyPickupType.Coin)
    {
        var stock = GameLoop.Current.Get<Stock>();
        // Stays null without a scene controller or a running season; the name and the item then
        // both fall back to "Lanterns".
        var season = type == CurrencyPickupType.Season ? GameSceneController.Instance?.Season?.SeasonCurrencyConfig : null;
        var (mesh, currency) = type switch
        {
            CurrencyPickupType.Coin => (stock.Coin, "Coins"),
            CurrencyPickupType.Season => (stock.Light(season?.Name ?? "Lanterns"), season?.ItemId ?? "Lanterns"),
            _ => (stock.Can, "Spraycans"),
        };
        var thing = new Entity(mesh.Name, parent);
        // Stays inactive until collider, graphics and pickup are set up; Spawn comes after it is
        // switched on.
        thing.SetActive(false);
        thing.Transform.Position = at;
        var touch = thing.Add<SphereCollider>();
        (touch.IsTrigger, touch.Radius) = (true, 0.8f);
        // The picture is a child of its own, so its spin does not turn the entity that carries the
        // trigger.
        var graphics = new Entity("Graphics", thing.Transform);
        var renderer = graphics.Add<MeshRenderer>();
        (renderer.Mesh, renderer.Reach, renderer.CastsShadow) = (mesh, Reach, type != CurrencyPickupType.Coin);
        graphics.Add<TownMover>().Motion = new(Spin: new(0, 140, 0));
        var pickup = thing.Add<CurrencyPickup>();
        pickup.SetUp(GameSceneController.Instance?.GameConfig.GetCurrencyConfigOrDefault(currency), 1, type, graphics.Transform);
        thing.SetActive(true);
        // No Spawnable is added by name, so CurrencyPickup has to be one or bring one along. Lay
        // relies on the same when it hooks OnDespawned.
        thing.Get<Spawnable>()!.Spawn(new(new()), SpawnPointStatePhase.Spawned);
        return pickup;
    }

    private static Mesh CoinShape()
    {
        var mesh = new MeshBuilder();
        // Only the disc is tipped, to stand on its edge; the star is drawn after this frame has
        // ended.
        using (mesh.At(default, pitch: 90))
        {
            mesh.Paint = new MeshPaint(Color.Hex(0xffc21f), 0.35f, ByDay: true);
            mesh.Cylinder(0.3f, -0.05f, 0.05f, 0.03f, 16);
        }
        mesh.Paint = new MeshPaint(Color.Hex(0xffe27a), 0.6f, ByDay: true);
        mesh.FlatStar(0.19f, 0.056f);
        return mesh.Build("Coin");
    }

    private static Mesh CanShape()
    {
        var mesh = new MeshBuilder();
        using (mesh.At(default, roll: 15))
        {
            mesh.Paint = new MeshPaint(Color.Hex(0xe8483f), 0.15f, ByDay: true);
            mesh.Cylinder(0.2f, -0.38f, 0.2f, 0.04f, 18);
            mesh.Paint = 0xfffaf0;
            // The label's radius is 0.005 more than the can's, so it lies just outside the body
            // and is not hidden in it.
            mesh.Cylinder(0.205f, -0.18f, 0.02f, 0.01f, 18);
            mesh.Paint = 0xc9ced8;
            // The shoulder starts at 0.19, a little below the body's top at 0.2, so no gap shows;
            // the nozzle starts where it ends, at 0.28.
            mesh.Cylinder(0.19f, 0.1f, 0.19f, 0.28f, 0.03f, 18);
            mesh.Paint = 0x40568c;
            mesh.Cylinder(0.07f, 0.28f, 0.38f, 0.02f, 12);
        }
        return mesh.Build("Can");
    }

    /// <summary>What all of them share, for as long as the program runs.</summary>
    private sealed class Stock
    {
        public Mesh Coin { get; } = CoinShape();
        public Mesh Can { get; } = CanShape();

        /// <summary>A season's thing looks like the model that is named after its currency.</summary>
        public Mesh Light(string currency) => (Scenes.Source is Content ? Content.Current.GetOrNull<Model>("models/season/" + currency)?.Mesh : null) ?? Coin;

        /// <summary>When each was collected.</summary>
        public Dictionary<(string Town, int Number), double> Taken { get; } = [];
    }
}
