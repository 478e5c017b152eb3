namespace Vorn.Project;

/// <summary>Those who live in the town: they rest outside play, and what they do to the child reaches its progress.</summary>
internal static class CharactersPart
{
    public static void Build(GameScene scene)
    {
        var analytics = scene.Analytics;
        NpcBehaviourBrain.Instance.IsPaused = true;
        scene.Listening.To<ChangeStateEvent>(change => Rest(change.ToState is not PlayingState));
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

    private static void Rest(bool rests)
    {
        NpcBehaviourBrain.Instance.IsPaused = rests;
        StreetCleanerController.SetActiveForAllInstances(!rests);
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
