/*
 * Reads and changes the league part of the loaded child's progress document. A league is recorded
 * with its rivals and quests, gathers days, quest progress and points, and at its end is replaced
 * by a small result that stays until it is deleted. All state lives in the document, so
 * storage.Value must be there before any member is used. None of the methods asks the storage to
 * save; that is left to others.
 */
using System.Globalization;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>The child's league as its progress keeps it: one that runs, and one whose result waits to be seen.</summary>
public sealed class LeagueProfileModel(IProfileStorage<ProfileStateDocument> storage, IWallClock clock)
{
    private const string LogPrefix = "LeagueProfileModel: ";
    private const int DaysInWeek = 7;

    public readonly record struct FakePlayer(string PlayerId, string ProgressConfigId, Dictionary<string, int> PointsPerDay);

    public LeagueData? CurrentLeagueOrNull => Document.CurrentLeagueOrNull;
    public EndedLeagueData? EndedLeagueOrNull => Document.EndedLeagueOrNull;
    /// <summary>
    /// Throws without a league, so callers check CurrentLeagueOrNull first.
    /// </summary>
    public int LeagueDay => CurrentLeagueOrNull!.LeagueDay;
    /// <summary>
    /// A league past its end date stays in the document until its end state is recorded, so having
    /// a league and having an active one are different questions.
    /// </summary>
    public bool IsCurrentLeagueActive => CurrentLeagueOrNull is { } league && clock.NowUtc < league.EndDateUtc;
    public bool HasActiveLeague => IsCurrentLeagueActive;

    /// <summary>The day that has begun counts.</summary>
    public int DaysUntilLeagueEnd => CurrentLeagueOrNull is { } league ? (league.EndDateUtc - clock.NowUtc).Days + 1 : 0;
    public int DaysFromLeagueEnd => DaysUntilLeagueEnd;

    private ProfileStateDocument Document => storage.Value!;

    /// <summary>Every league ends in the night after a Sunday.</summary>
    public void RecordNewLeagueStart(IEnumerable<FakePlayer> players, IEnumerable<(QuestType Type, int Target)> quests)
    {
        var now = clock.NowUtc;
        // Sunday is 0 in DayOfWeek, so a start on Monday adds 6 days and one on Saturday adds 1,
        // while a start on Sunday adds 7 and runs to the next Sunday. ToDictionary throws on a
        // repeated player id or quest type, so both must be distinct.
        var league = Document.CurrentLeagueOrNull = new()
        {
            LastLeagueDayPlayedaDateUtc = now,
            StartDateUtc = now,
            EndDateUtc = WordActivityController.GetEndOfLocalDayInUtc(now.AddDays(DaysInWeek - (int)now.DayOfWeek)),
            FakeLeaguePlayers = players.ToDictionary(
                player => player.PlayerId, player => new FakeLeaguePlayerData(player.PlayerId, player.ProgressConfigId, player.PointsPerDay)),
            QuestProgressByQuestType = ToProgress(quests),
        };
        Log.Info($"{LogPrefix}League start recorded.\nNow: {now.Date}. End of league: {league.EndDateUtc.Date}\n{league}");
    }

    /// <summary>A league day is a day on which the child comes back.</summary>
    public void UpdateLeagueDay(out bool hasChanged)
    {
        hasChanged = false;
        if (CurrentLeagueOrNull is not { } league)
        {
            Log.Error("Tried updating current league day when league is null, shouldn't happen! Bailing.");
            return;
        }
        var today = clock.NowUtc.Date;
        // The start of the league sets this date, so its first day isn't counted again. A clock
        // that was set back changes nothing either.
        if (league.LastLeagueDayPlayedaDateUtc.Date >= today)
            return;
        league.LastLeagueDayPlayedaDateUtc = DateTime.SpecifyKind(today, DateTimeKind.Utc);
        // One step however long the child was away: played on Monday and back on Thursday, the day
        // goes up by 1, not 3.
        league.LeagueDay++;
        hasChanged = true;
    }

    /// <summary>
    /// Replaces the whole set: progress on the former quests is gone, while points already earned
    /// stay. Needs a current league.
    /// </summary>
    public void StartNewLeagueQuests(IEnumerable<(QuestType Type, int Target)> quests) => CurrentLeagueOrNull!.QuestProgressByQuestType = ToProgress(quests);

    /// <summary>
    /// Clears the current league, so whatever is still needed of its points or players has to be
    /// read before this call. A former result that is still waiting is overwritten.
    /// </summary>
    public void RecordLeagueEndState(int placement, string? winningFakePlayerIdOrNull)
    {
        Log.Info($"{LogPrefix}League end recorded.");
        Document.EndedLeagueOrNull = new() { PlayerPlacement = placement, FakePlayerWinnerIdOrNull = winningFakePlayerIdOrNull };
        Document.CurrentLeagueOrNull = null;
    }

    /// <summary>
    /// Removes the result that waits to be seen; a current league isn't touched.
    /// </summary>
    public void DeleteExpiredLeague() => Document.EndedLeagueOrNull = null;

    /// <summary>Reaching the target earns a point. Whoever calls leaves completed quests alone.</summary>
    public void AddToQuestProgress(QuestType type, int amount)
    {
        if (FindQuest(type) is not { } quest)
            return;
        // Compares before adding: with target 3 and progress 2, an amount of 1 earns the point. At
        // 3 of 3 a further call would earn another, which is why completed quests must not come
        // here. Progress isn't capped, so 2 + 5 is stored as 7.
        if (quest.CurrentQuestProgress + amount >= quest.TotalProgressRequired)
            CurrentLeagueOrNull!.LeaguePoints++;
        quest.CurrentQuestProgress += amount;
    }

    public void ResetQuestProgressOfUnfinishedQuest(QuestType type)
    {
        // A finished quest keeps its progress, since starting it again from 0 would let its point
        // be earned twice.
        if (FindQuest(type) is not { } quest || quest.CurrentQuestProgress >= quest.TotalProgressRequired)
            return;
        quest.CurrentQuestProgress = 0;
    }

    /// <summary>
    /// Hands out a new object, so a screen that changes it doesn't change the stored progress.
    /// </summary>
    public LeagueQuestProgress? GetQuestProgressOfQuestTypeOrNull(QuestType type) => FindQuest(type) is { } quest
        ? new() { TotalProgressRequired = quest.TotalProgressRequired, CurrentQuestProgress = quest.CurrentQuestProgress }
        : null;

    public void OnInteractedWithLeagueDisplay() => CurrentLeagueOrNull!.HasInteractedWithLeagueDisplay = true;

    public void Debug_Wipe_Current_League() => Document.CurrentLeagueOrNull = null;

    public void Debug_Set_LeaguePoints(int points)
    {
        if (CurrentLeagueOrNull is not { } league)
            return;
        league.LeaguePoints = points;
    }

    public void Debug_Expire_league()
    {
        if (CurrentLeagueOrNull is not { } league)
        {
            Log.Error("No League to expire. Ensure that a League has been started before attempting to expire one, bailing.");
            return;
        }
        // Only moves the end date to yesterday. The league stays current but is no longer active,
        // so its end can be played through as usual.
        league.EndDateUtc = clock.NowUtc.AddDays(-1);
    }

    /// <summary>
    /// Null without a league, without stored quests, or when the type isn't among today's.
    /// </summary>
    private LeagueQuestProgress? FindQuest(QuestType type) => CurrentLeagueOrNull?.QuestProgressByQuestType?.GetValueOrDefault(Key(type));

    private static Dictionary<string, LeagueQuestProgress> ToProgress(IEnumerable<(QuestType Type, int Target)> quests) =>
        quests.ToDictionary(quest => Key(quest.Type), quest => new LeagueQuestProgress { TotalProgressRequired = quest.Target });

    /// <summary>
    /// The enum's number is the stored key, CompleteAMission being "4": members can be renamed, but
    /// a changed number would lose or mix up stored progress.
    /// </summary>
    private static string Key(QuestType type) => ((int)type).ToString(CultureInfo.InvariantCulture);
}
