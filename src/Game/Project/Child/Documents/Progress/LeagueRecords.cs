/*
 * Stores the state of the weekly league, the result of an ended one, and the quests and invented
 * opponents that belong to it. LeagueData holds the opponents and the quest progress in
 * dictionaries with string keys. Its ToString walks through both to write a readable dump for
 * diagnosis, and so expects both to be filled.
 */
using System.Globalization;
using System.Text;

namespace Vorn.Project.Storage;

public sealed class EndedLeagueData
{
    public int PlayerPlacement { get; set; }
    public string? FakePlayerWinnerIdOrNull { get; set; }
}

/// <summary>The weekly league in progress.</summary>
public sealed class LeagueData
{
    public int LeagueDay { get; set; }
    public bool HasInteractedWithLeagueDisplay { get; set; }
    /// <summary>By the number of the quest's type.</summary>
    public Dictionary<string, LeagueQuestProgress>? QuestProgressByQuestType { get; set; }
    public int LeaguePoints { get; set; }
    /// <summary>
    /// Assigned values pass through AsUtc, while the initial one goes straight into the backing
    /// field, past the setter.
    /// </summary>
    public DateTime StartDateUtc { get; set => field = value.AsUtc(); } = StoredDates.Never;
    public DateTime EndDateUtc { get; set => field = value.AsUtc(); } = StoredDates.Never;
    public DateTime LastLeagueDayPlayedaDateUtc { get; set => field = value.AsUtc(); } = StoredDates.Never;
    public Dictionary<string, FakeLeaguePlayerData>? FakeLeaguePlayers { get; set; }

    public override string ToString()
    {
        var text = new StringBuilder()
            .AppendLine("LeagueData:")
            .AppendLine($"LeagueDay: {LeagueDay}")
            .AppendLine($"HasInteractedWithLeagueDisplay: {HasInteractedWithLeagueDisplay}")
            .AppendLine($"LeaguePoints: {LeaguePoints}")
            .AppendLine($"LastLeagueDayDateUtc: {LastLeagueDayPlayedaDateUtc}")
            .AppendLine($"StartDateUtc: {StartDateUtc}")
            .AppendLine($"EndDateUtc: {EndDateUtc}")
            .AppendLine("Players: ");
        foreach (var (id, player) in FakeLeaguePlayers!)
        {
            text.Append($"PlayerId: {id}.\nPoints: ").AppendLine($"Point entries: {player.PlayerPointsPerDay!.Count}");
            // Each entry prints as a key and value pair: day "0" with 120 points gives "[0, 120],
            // ".
            foreach (var entry in player.PlayerPointsPerDay)
                text.Append($"{entry}, ");
            text.Append('\n');
        }
        text.AppendLine("Quests: ");
        // The key is the quest type's number as text, so it has to parse as an integer. A number
        // that QuestType doesn't define prints as the number itself.
        foreach (var (type, quest) in QuestProgressByQuestType!)
            text.Append($"QuestType: {(QuestType)int.Parse(type, CultureInfo.InvariantCulture)}, Progress: {quest.CurrentQuestProgress}/{quest.TotalProgressRequired} \n");
        return text.ToString();
    }
}

public sealed class LeagueQuestProgress
{
    /// <summary>
    /// Nothing here caps CurrentQuestProgress at this amount; 3 of 5 shows as "3/5" in the dump.
    /// </summary>
    public int TotalProgressRequired { get; set; }
    public int CurrentQuestProgress { get; set; }
}

/// <summary>An opponent that no child plays.</summary>
public sealed class FakeLeaguePlayerData
{
    /// <summary>
    /// Declaring the other constructor removes the implicit one; this keeps it possible to create
    /// an empty object and fill it through the setters.
    /// </summary>
    public FakeLeaguePlayerData() { }

    public FakeLeaguePlayerData(string playerId, string playerProgressionConfigId, Dictionary<string, int> playerPointsPerDay) =>
        (PlayerId, PlayerProgressionConfigId, PlayerPointsPerDay) = (playerId, playerProgressionConfigId, playerPointsPerDay);

    public string? PlayerId { get; set; }
    public string? PlayerProgressionConfigId { get; set; }
    /// <summary>The total at the end of each day, "0" to "6".</summary>
    public Dictionary<string, int>? PlayerPointsPerDay { get; set; }
}
