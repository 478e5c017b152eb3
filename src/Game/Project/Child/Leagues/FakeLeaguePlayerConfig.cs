/*
 * Describes the league's computer opponents as authored data: name and look, the distance of their
 * statistics from the child's, and how diligently they play. LeagueConfig lists all three kinds
 * separately. A stored league points to an opponent and to its statistics by id, and
 * LeagueController looks both up there. Nothing here changes during play.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>An opponent that no child plays. Its name is its id in stored leagues.</summary>
public sealed class FakeLeaguePlayerConfig : IdAsset<FakeLeaguePlayerConfig>
{
    [Authored] private LeaguePlayerName _playerName = new();
    [Authored] public CharacterConfig CharacterConfig = null!;
    [Authored] public FakeLeaguePlayerGearsetConfig FakeLeaguePlayerGearset = new();

    public string PlayerName => _playerName.FullName;

    /// <summary>
    /// Builds a new set on each read. The authored vehicle also serves as the fallback, so an
    /// opponent without one has neither.
    /// </summary>
    public GearSetConfigs GearSetConfig => new()
    {
        Hat = FakeLeaguePlayerGearset.Hat,
        Outfit = FakeLeaguePlayerGearset.Outfit,
        Backpack = FakeLeaguePlayerGearset.Backpack,
        Shoes = FakeLeaguePlayerGearset.Shoes,
        Vehicle = FakeLeaguePlayerGearset.Vehicle,
        FallbackVehicle = FakeLeaguePlayerGearset.Vehicle,
    };

    [AuthoredRecord]
    public sealed class LeaguePlayerName
    {
        public string FirstName = "";
        public string LastName = "";

        public string FullName => $"{FirstName} {LastName}";
    }

    [AuthoredRecord]
    public sealed class FakeLeaguePlayerGearsetConfig
    {
        public HatConfig? Hat;
        public OutfitConfig? Outfit;
        public BackpackConfig? Backpack;
        public ShoeConfig? Shoes;
        public VehicleConfig? Vehicle;
    }
}

/// <summary>By how much an opponent's statistics differ from the child's own, so that nobody is out of reach.</summary>
public sealed class FakeLeaguePlayerProfileProgressConfig : IdAsset<FakeLeaguePlayerProfileProgressConfig>
{
    [Authored] public int StarOffset;
    [Authored] public int DaysCompletedOffset;
    [Authored] public int PracticedWordsOffset;
    [Authored] public int MasteredWordsOffset;
    [Authored] public int DailyStreakOffset;
    [Authored] public int WordStreakOffset;
    [Authored] public int ReclaimedLevelsOffset;
}

/// <summary>
/// A label only: it sets no numbers. Chance and effort are authored beside it in
/// FakeLeaguePlayerTypeConfig and start at 75 and 50 whatever the type.
/// </summary>
public enum LeaguePlayerType { Slacker, Normal, Grinder }

[AuthoredRecord]
public sealed class FakeLeaguePlayerTypeConfig
{
    public LeaguePlayerType LeaguePlayerType = LeaguePlayerType.Normal;

    // Both in percent
    public int ChanceOfPlayingOnGivenDay = 75;
    public int QuestEffort = 50;
}
