/*
 * Describes a fact that holds or has ended, and serves both as the report and as the condition
 * that a reminder declares in its StateList. NegativeEventMap joins each fact to the one that ends
 * it, and Reference names the place concerned. MobileNotificationStateResolver uses both to decide
 * whether a fact still stands.
 */
namespace Vorn.Project;

/// <summary>A fact that stands until its counterpart is reported: enough stars for a level, and then the level unlocked.</summary>
[AuthoredRecord]
public sealed class MobileNotificationState : IGameEvent
{
    public StateTypes StateType;

    /// <summary>
    /// Not part of Reference, so the resolver can't tell two reports apart by their item.
    /// </summary>
    public ItemConfigBase? ItemConfig;
    public GearVendorConfig? GearVendorConfig;
    public AreaConfig? LevelRef;
    public Zone? ZoneRef;
    /// <summary>
    /// The resolver compares neither this nor the two numbers below; facts that differ only in them
    /// are the same to it.
    /// </summary>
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

    /// <summary>The shop, district or level it is about, if it names one.</summary>
    internal string? Reference => StateType switch
    {
        StateTypes.NewItemsAreInTheShopThatThePlayerHasntSeen or StateTypes.ThePlayerSeesTheNewItemsInTheShop => GearVendorConfig?.VendorName,
        StateTypes.PlayerHasEnoughStarsToUnlockADistrict or StateTypes.PlayerUnlockedADistrict => ZoneRef?.PrettyName,
        >= StateTypes.PlayerHasEnoughStarsToUnlockALevel and <= StateTypes.LevelIsReclaimed => LevelRef?.PrettyName,
        _ => null,
    };

    /// <summary>
    /// The order matters: Reference here and IsAboutAPlace in the resolver test ranges of these
    /// members. One placed between NewItemsAreInTheShopThatThePlayerHasntSeen and LevelIsReclaimed
    /// is treated as being about a place.
    /// </summary>
    public enum StateTypes
    {
        None,
        ThePlayerHasEnoughCoinsToBuyAnExpensiveItemInTheShop,
        ThePlayerPurchasesSomething,
        NewItemsAreInTheShopThatThePlayerHasntSeen,
        ThePlayerSeesTheNewItemsInTheShop,
        PlayerHasEnoughStarsToUnlockADistrict,
        PlayerUnlockedADistrict,
        /// <summary>
        /// Start of the range whose Reference is the level's name; it ends with LevelIsReclaimed.
        /// </summary>
        PlayerHasEnoughStarsToUnlockALevel,
        PlayerUnlockedALevel,
        LevelHasUncompletedMissions,
        LevelIsReclaimed,
        ThePlayerHasntPlayedInXDays,
        ThePlayerComesBack,
        ThePlayerIsMakingFewMistakesDuringWordGames,
        ThePlayerStartsMakingMoreMistakesInWordGames,
        /// <summary>
        /// Has no counterpart in NegativeEventMap, so the resolver records it as positive whenever
        /// it is reported.
        /// </summary>
        PlayerIsPlayingOnDayX,
    }
}
