namespace Vorn.Project;

/// <summary>Those who live in the town: they rest outside play, and what they do to the child reaches its progress.</summary>
internal static class CharactersPart
{
    public static void Build(GameScene scene)
    {
        var analytics = scene.Analytics;
        // Who reads a question can't run, so it isn't caught either.
        NpcBehaviourBrain.Instance.OnPausedEvent += static rests => StreetCleanerController.SetActiveForAllInstances(!rests);
        NpcBehaviourBrain.Instance.IsPaused = true;
        StreetCleanerController.OnPawnDetected += _ => analytics.AreaSummaryTracker.NumStreetCleanerDetected++;
        StreetCleanerController.OnPawnZapped += cleaner =>
        {
            analytics.AreaSummaryTracker.NumStreetCleanerZapped++;
            LoseCoins(scene.Profile.Currency, cleaner.Config);
        };
        scene.Pawn.OnCaughtByStreetCleanerStarted += (_, cleaner) =>
        {
            analytics.AreaSummaryTracker.NumStreetCleanerFails++;
            scene.Profile.Currency.DepleteCurrencies(cleaner.Config.CurrenciesToConfiscate);
        };
        scene.Options.AddRange([new NpcOptions(), new StreetCleanerOptions()]);
    }

    private static void LoseCoins(CurrencyProfileController currencies, StreetCleanerControllerConfig config)
    {
        if (config.ZapCurrencyToDrop is not { } currency)
            return;
        var lost = Math.Min(config.ZapCurencyToDropAmount, currencies.GetBalance(currency.ItemId).Amount);
        if (lost > 0)
            currencies.SpendCurrency(new(currency.ItemId, lost));
    }
}
