namespace Vorn.Project;

/// <summary>The child's stars, tutorial and days.</summary>
public sealed class ProfileOptions(ProfileController profile, DailyWelcomeMessageSystem welcome, AreaLogicSystem areaLogic) : IDebugCategory
{
    private const int ProfileLocaleSort = 1;
    private const int StarsOfTheTutorial = 3;

    public string CategoryName => "Profile";

    [Option(Sort = ProfileLocaleSort)] public void SetUKLocale() => SetLocale("UK");
    [Option(Sort = ProfileLocaleSort)] public void SetUSLocale() => SetLocale("US");
    /// <summary>
    /// Shown in the menu at any time, so the profile's locale is read only once it is loaded.
    /// </summary>
    [Option(Sort = ProfileLocaleSort)] public string CurrentLocale => profile.IsLoaded ? profile.CurrentLocale : "Locale not set yet";

    public void Add_1_Star() => profile.DebugAddWordStars(1);
    public void Add_10_Stars() => profile.DebugAddWordStars(10);
    public void Add_100_Stars() => profile.DebugAddWordStars(100);
    public void Reset_FTUE() => profile.Ftue.DebugClearFtueState();
    public void StepThrough_FTUE() => profile.Ftue.DebugStepThroughFtue();

    public void Finish_FTUE()
    {
        // The stars come first, so the profile already has them when the tutorial is finished.
        profile.DebugAddWordStars(StarsOfTheTutorial);
        profile.Ftue.DebugFinishFtue();
    }

    public void DebugStateOf_FTUE() => profile.Ftue.DebugLogCompletedCatchupFtues();
    public int Days_Played => profile.IsValid ? profile.DaysPlayed : 0;

    /// <summary>The child is welcomed as on a new day.</summary>
    public void MoveLastLoadTimeBack1Day()
    {
        // No date is moved. The mark that today's messages were seen is cleared before the reload,
        // so that entering the area again finds it cleared.
        welcome.DebugResetHasSeenDailyWelcomeMessagesToday();
        areaLogic.DebugReloadCurrentArea();
    }

    /// <summary>
    /// Not awaited: the command returns at once, and CurrentLocale may show the former locale until
    /// the update is through. Quitting the application cancels it.
    /// </summary>
    private void SetLocale(string locale) => profile.UpdateProfileLocaleAsync(locale, GlobalCancellationSources.ApplicationQuit.Token).Forget();
}

/// <summary>What the child owns.</summary>
public sealed class ProfileInventoryOptions(ProfileController profile, MagazineCollection magazines) : IDebugCategory
{
    private const string kCoins = "Coins";

    public string CategoryName => "Profile - Inventory";

    public void Add_All_Characters() => profile.DebugAddAllCharacters();
    public void Add_All_Gear() => profile.DebugAddAllGear();
    public void Remove_All_Gear() => profile.DebugRemoveAllGear();
    public void Pickup_Magazine() => magazines.AddCollectedMagazine(1);
    public void Add_100_To_All_Currencies() => profile.Currency.AddDebugCurrency(100);
    public void Add_10_To_All_Currencies() => profile.Currency.AddDebugCurrency(10);
    public void Add_100_Coins() => profile.Currency.AddCurrency(kCoins, 100);
    public void Add_10000_Coins() => profile.Currency.AddCurrency(kCoins, 10_000);
    public void Spend_All_Currencies() => profile.Currency.SpendAllCurrencyDebug();
    public void Add_10_Of_All_Foods() => profile.Food.DebugAddFood(10);

    public void Consume_All_Food()
    {
        profile.Food.DebugConsumeAllFood();
        // Told after the food is gone, so that listeners get the emptied state.
        profile.Food.NotifyCurrentState();
    }
}
