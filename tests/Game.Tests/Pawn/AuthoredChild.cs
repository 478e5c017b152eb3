using Vorn.Project.Pawn;

namespace Vorn.Project.Tests;

/// <summary>The child as the game's content has it, with hands, on a wide floor.</summary>
internal static class AuthoredChild
{
    /// <param name="vehicle">What it owns to ride, if not what every child begins with.</param>
    public static PawnController Make(string? vehicle = null)
    {
        // From the first frame on, what is awaited comes back to the loop and not to the test runner, which might wait for it for ever.
        GameLoop.Current.Frame(0.02f);
        GameLayers.Define();
        Content.Open([Path.Combine(PawnStage.Root, "content")], typeof(PawnController).Assembly);
        var floor = new Entity("Floor").Add<BoxCollider>();
        (floor.Size, floor.Center) = (new(100, 1, 100), new(0, -0.5f, 0));
        var pawn = Instantiate(Content.Current.Template("Pawn")).Get<PawnController>()!;
        var game = Content.Current.Get<GameConfig>("GameConfig");
        var body = new PawnGraphicsController(game, pawn.PawnGraphicsRoot, isMenuContext: false);
        body.OnPawnGraphicsFullyLoaded += (graphics, _) => pawn.RegisterPawnGraphics(graphics);
        body.OnVehicleLoaded += pawn.SetEquippedVehicle;
        var child = game.DefaultCharacters[0];
        body.RefreshModel(child.ItemId, vehicle == null ? null : child.DefaultGearSet.CloneWithItem(game.GearConfig.GetVehicleConfigOrNull(vehicle)!));
        // Its clothes are read on other threads, however long that takes.
        for (var clock = System.Diagnostics.Stopwatch.StartNew(); pawn.Graphics == null && clock.Elapsed.TotalSeconds < 180; Thread.Sleep(1))
            GameLoop.Current.Frame(0.02f);
        Assert.NotNull(pawn.Graphics);
        return pawn;
    }
}
