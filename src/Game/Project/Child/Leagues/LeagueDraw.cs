/*
 * Rolls the random parts of a league from LeagueConfig: a day's quests with their targets, and the
 * made-up rivals with their points for seven days. RollQuests draws without repeating a quest
 * type; RollPlayers gives each drawn player a type, whose habits then decide the points. Nothing
 * is kept between calls. Too few quests or players, or missing habits, are logged and answered
 * with a shorter or default result.
 */
using System.Globalization;

namespace Vorn.Project;

/// <summary>What chance decides in a league: the day's quests, who plays along, and how well.</summary>
internal sealed class LeagueDraw(LeagueConfig config)
{
    private const int DaysInLeague = 7;

    /// <summary>No two of a day ask for the same.</summary>
    public List<(QuestType Type, int Target)> RollQuests()
    {
        var chosen = new List<Quest>();
        Choose(QuestDifficulty.Free, config.FreeQuestsPerDay);
        Choose(QuestDifficulty.Easy, config.EasyQuestsPerDay);
        Choose(QuestDifficulty.Hard, config.HardQuestsPerDay);
        // Max + 1 because Range leaves out its upper bound: Min 2 and Max 4 roll 2, 3 or 4.
        return [.. chosen.Select(quest => (quest.QuestType, quest.ShouldRollARange ? RandomUtilities.Range(quest.Min, quest.Max + 1) : 1))];

        void Choose(QuestDifficulty difficulty, int count)
        {
            for (var i = 0; i < count; i++)
            {
                // Filtered anew for each pick against the picks of all difficulties, so a type
                // taken as Free can't return as Hard. The order of the calls above decides which
                // difficulty chooses first.
                var left = config.LeagueQuests.FindAll(quest => quest.Difficulty == difficulty && !chosen.Exists(other => other.QuestType == quest.QuestType));
                if (left.Count == 0)
                {
                    Log.Error($"The league has only {i} different quests that are {difficulty}, but {count} are wanted each day.");
                    return;
                }
                chosen.Add(RandomUtilities.RandomElement(left));
            }
        }
    }

    public List<LeagueProfileModel.FakePlayer> RollPlayers(int wanted)
    {
        var available = config.FakeLeaguePlayerConfigs;
        if (available.Count < wanted)
            Log.Error($"Unable to assign {wanted} league players, as there are only {available.Count} fake players available in config.\nUsing all available fake players instead.");
        // The place after the shuffle, not the player's id, picks the type, so the same player can
        // have other habits in another league. Progress configs are drawn independently and may
        // repeat.
        return
        [
            .. RandomUtilities.Shuffle(available).Take(wanted).Select((player, i) => new LeagueProfileModel.FakePlayer(
                player.Id, RandomUtilities.RandomElement(config.FakeLeaguePlayerProfileProgressConfigs).Id, RollPointsPerDay(TypeOf(i)))),
        ];
    }

    /// <summary>One of each kind, then whoever comes.</summary>
    private static LeaguePlayerType TypeOf(int index)
    {
        var types = Enum.GetValues<LeaguePlayerType>();
        // With three types, players 0 to 2 get one each and player 3 a random one.
        return index < types.Length ? types[index] : RandomUtilities.RandomElement(types);
    }

    /// <summary>Running totals, so that they compare with the child's points.</summary>
    private Dictionary<string, int> RollPointsPerDay(LeaguePlayerType type)
    {
        // The last entry wins when a type is configured twice.
        var habits = config.FakeLeaguePlayerTypeConfigs.FindLast(candidate => candidate.LeaguePlayerType == type);
        if (habits == null)
        {
            Log.Error("No matching playertype in LeagueConfig. Check LeagueConfig setup. Shouldn't happen. Defaulting to Normal");
            habits = new();
        }
        var (total, points) = (0, new Dictionary<string, int>());
        for (var day = 0; day < DaysInLeague; day++)
        {
            if (Succeeds(habits.ChanceOfPlayingOnGivenDay))
                for (var quest = 0; quest < config.QuestsPerDayInLeagueForFakePlayers; quest++)
                    total += Succeeds(habits.QuestEffort) ? 1 : 0;
            // A missed day still gets its entry: 2 points on day 0 and absence on day 1 store 2
            // under both "0" and "1".
            points[day.ToString(CultureInfo.InvariantCulture)] = total;
        }
        return points;

        // Draws 0 to 99, so 30 succeeds on 0 to 29, 0 never does and 100 always.
        static bool Succeeds(int percent) => RandomUtilities.Range(0, 100) < percent;
    }
}
