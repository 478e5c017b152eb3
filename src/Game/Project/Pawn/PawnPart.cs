namespace Vorn.Project.Pawn;

/// <summary>What blows cost and count: a child that is hit loses a few coins, which lie there to be picked up again.</summary>
internal static class PawnPart
{
    private const string Coins = "Coins";

    public static void Build(GameScene scene)
    {
        var analytics = scene.Analytics;
        scene.Pawn.PawnAttack.OnAttackedOther += hits => analytics.AreaSummaryTracker.NumGoonsAttacked += hits;
        scene.Pawn.Motor.OnAttackedByOther += coins =>
        {
            analytics.AreaSummaryTracker.NumAttacksFromGoons++;
            DropCoins(scene, coins);
        };
    }

    private static void DropCoins(GameScene scene, int wanted)
    {
        var purse = scene.Profile.Currency;
        var lost = Math.Min(wanted, purse.GetBalance(Coins).Amount);
        if (lost <= 0)
            return;
        purse.SpendCurrency(new(Coins, lost));
        scene.Pawn.AttackedSpawnOnDemand?.Trigger(lost);
    }
}
