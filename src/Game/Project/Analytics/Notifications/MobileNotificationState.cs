namespace Vorn.Project;

/// <summary>A fact that stands until its counterpart is reported: enough stars for a level, and then the level unlocked.</summary>
public sealed class MobileNotificationState : IGameEvent
{
    public StateTypes StateType;

    /// <summary>Whoever receives the state fills in this and the next.</summary>
    public string ProfileGuid = "";
    public bool IsPositiveForTheDay;

    public ItemConfigBase? ItemConfig;
    public GearVendorConfig? GearVendorConfig;
    public AreaConfig? LevelRef;
    public Zone? ZoneRef;
    public uint DaysNotPlayed;
    public uint MaxMistakesMadeInWordGames = 4;
    public int PlayerIsPlayingOnDayX;

    /// <summary>Each fact with the one that ends it.</summary>
    public static readonly IReadOnlyList<(StateTypes Positive, StateTypes Negative)> NegativeEventMap =
    [
        (StateTypes.ThePlayerHasEnoughCoinsToBuyAnExpensiveItemInTheShop, StateTypes.ThePlayerPurchasesSomething),
        (StateTypes.NewItemsAreInTheShopThatThePlayerHasntSeen, StateTypes.ThePlayerSeesTheNewItemsInTheShop),
        (StateTypes.PlayerHasEnoughStarsToUnlockADistrict, StateTypes.PlayerUnlockedADistrict),
        (StateTypes.PlayerHasEnoughStarsToUnlockALevel, StateTypes.PlayerUnlockedALevel),
        (StateTypes.LevelHasUncompletedMissions, StateTypes.LevelIsReclaimed),
        (StateTypes.ThePlayerHasntPlayedInXDays, StateTypes.ThePlayerComesBack),
        (StateTypes.ThePlayerIsMakingFewMistakesDuringWordGames, StateTypes.ThePlayerStartsMakingMoreMistakesInWordGames),
    ];

    public enum StateTypes
    {
        None,
        ThePlayerHasEnoughCoinsToBuyAnExpensiveItemInTheShop,
        ThePlayerPurchasesSomething,
        NewItemsAreInTheShopThatThePlayerHasntSeen,
        ThePlayerSeesTheNewItemsInTheShop,
        PlayerHasEnoughStarsToUnlockADistrict,
        PlayerUnlockedADistrict,
        PlayerHasEnoughStarsToUnlockALevel,
        PlayerUnlockedALevel,
        LevelHasUncompletedMissions,
        LevelIsReclaimed,
        ThePlayerHasntPlayedInXDays,
        ThePlayerComesBack,
        ThePlayerIsMakingFewMistakesDuringWordGames,
        ThePlayerStartsMakingMoreMistakesInWordGames,
        PlayerIsPlayingOnDayX,
    }
}
