using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Lays the rows of coins that a town's lists name: to the next sight, and where riders pass.</summary>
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
        var taken = GameLoop.Current.Get<Stock>().Taken;
        var number = 0;
        foreach (var row in plan.Coins)
        {
            var lift = new Vector3(0, row.Name.Length == 0 ? Height : 0, 0);
            foreach (var (at, _) in MathUtilities.EvaluateLinearPath(row.Points, Spacing / 2, float.PositiveInfinity, Spacing, isZipline: false))
            {
                var key = (plan.Name, number++);
                if (!taken.TryGetValue(key, out var time) || Time.RealNow - time > AwayFor)
                    Make(at + lift, parent).Get<Spawnable>()!.OnDespawned += _ => taken[key] = Time.RealNow;
            }
        }
    }

    public static CurrencyPickup Make(Vector3 at, Transform parent)
    {
        var coin = new Entity("Coin", parent);
        coin.SetActive(false);
        coin.Transform.Position = at;
        var touch = coin.Add<SphereCollider>();
        (touch.IsTrigger, touch.Radius) = (true, 0.8f);
        var graphics = new Entity("Graphics", coin.Transform);
        var renderer = graphics.Add<MeshRenderer>();
        (renderer.Mesh, renderer.Reach, renderer.CastsShadow) = (GameLoop.Current.Get<Stock>().Mesh, Reach, false);
        graphics.Add<TownMover>().Motion = new(Spin: new(0, 140, 0));
        var pickup = coin.Add<CurrencyPickup>();
        pickup.SetUp(GameSceneController.Instance?.GameConfig.GetCurrencyConfigOrDefault("Coins"), 1, CurrencyPickupType.Coin, graphics.Transform);
        coin.SetActive(true);
        return pickup;
    }

    private static Mesh Shape()
    {
        var mesh = new MeshBuilder();
        using (mesh.At(default, pitch: 90))
        {
            mesh.Paint = new MeshPaint(Color.Hex(0xffc21f), 0.35f, ByDay: true);
            mesh.Cylinder(0.3f, -0.05f, 0.05f, 0.03f, 20);
        }
        mesh.Paint = new MeshPaint(Color.Hex(0xffe27a), 0.6f, ByDay: true);
        mesh.Star(0.19f, 0.14f);
        return mesh.Build("Coin");
    }

    /// <summary>What all coins share, for as long as the program runs.</summary>
    private sealed class Stock
    {
        public Mesh Mesh { get; } = Shape();

        /// <summary>When each was collected.</summary>
        public Dictionary<(string Town, int Number), double> Taken { get; } = [];
    }
}
