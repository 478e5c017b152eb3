/*
 * Checks the weekly league: when it ends, how its days and quests count, what is drawn from a
 * small config and how the leaderboard ranks. The model tests move the device clock and read the
 * stored league, while the draw and the leaderboard are tested without storage. The config for the
 * draw leaves as little to chance as it can, so its results can be compared exactly.
 */
namespace Vorn.Project.Tests;

public sealed class LeagueTests : ProgressTest
{
    private LeagueProfileModel Model => field ??= new(Storage, Clock);

    /// <summary>Start and end in UTC; the device is one hour ahead.</summary>
    [Theory]
    [InlineData("2026-01-14T23:30:00", "2026-01-19T03:00:00")]
    [InlineData("2026-01-17T12:00:00", "2026-01-19T03:00:00")]
    [InlineData("2026-01-18T12:00:00", "2026-01-26T03:00:00")]
    [InlineData("2026-01-19T12:00:00", "2026-01-26T03:00:00")]
    public void EveryLeagueEndsInTheNightAfterASunday(string start, string end)
    {
        // The end is 04:00 on a Monday by the device's clock. A league begun on Saturday the 17th
        // still ends on the 19th, but one begun on Sunday the 18th would last only hours and runs
        // on to the 26th.
        Device.Now = DateTimeOffset.Parse(start + "Z", System.Globalization.CultureInfo.InvariantCulture);
        Model.RecordNewLeagueStart([], []);
        Assert.Equal(end, Model.CurrentLeagueOrNull!.EndDateUtc.ToString("s"));
    }

    [Fact]
    public void DaysCountWhenTheChildComesAndQuestsPayOnce()
    {
        Model.RecordNewLeagueStart([], [(QuestType.ObtainXWordStars, 3)]);
        // The gaps add up to 7 days, but a visit on a new day counts as one however long the child
        // was away: 0, 5, 1 and 1 give league day 3.
        foreach (var days in (int[])[0, 5, 1, 1])
        {
            Device.Now += TimeSpan.FromDays(days);
            Model.UpdateLeagueDay(out var hasChanged);
            Assert.Equal(days > 0, hasChanged);
        }
        Assert.Equal(3, Model.LeagueDay);

        // The goal is 3. Progress goes 2, then 7, and is not cut off at the goal; the one point is
        // paid once. The reset leaves a finished quest alone, and progress on a quest that was not
        // drawn changes nothing.
        Model.AddToQuestProgress(QuestType.ObtainXWordStars, 2);
        Model.AddToQuestProgress(QuestType.ObtainXWordStars, 5);
        Model.ResetQuestProgressOfUnfinishedQuest(QuestType.ObtainXWordStars);
        Model.AddToQuestProgress(QuestType.LogIn, 1);
        Assert.Equal((1, 7), (Model.CurrentLeagueOrNull!.LeaguePoints, Model.GetQuestProgressOfQuestTypeOrNull(QuestType.ObtainXWordStars)!.CurrentQuestProgress));
    }

    [Fact]
    public void ASmallCatalogueMakesAShortDayAndNoEndlessOne()
    {
        var config = new LeagueConfig
        {
            LeagueQuests =
            [
                new() { QuestType = QuestType.LogIn, Difficulty = QuestDifficulty.Free },
                new() { QuestType = QuestType.LogIn, Difficulty = QuestDifficulty.Easy },
                new() { QuestType = QuestType.CompletePopQuiz, Difficulty = QuestDifficulty.Hard, ShouldRollARange = true, Min = 4, Max = 4 },
            ],
            FakeLeaguePlayerConfigs = [new() { Name = "Ruby" }, new() { Name = "Max" }],
            FakeLeaguePlayerProfileProgressConfigs = [new() { Name = "Same" }],
            FakeLeaguePlayerTypeConfigs = [new() { LeaguePlayerType = LeaguePlayerType.Normal, ChanceOfPlayingOnGivenDay = 100, QuestEffort = 100 }],
        };
        var draw = new LeagueDraw(config);
        // LogIn is listed twice but drawn once, so the day has two quests. Min and Max are both 4,
        // which fixes the rolled goal.
        Assert.Equal([(QuestType.LogIn, 1), (QuestType.CompletePopQuiz, 4)], draw.RollQuests());
        // Nine players are asked for, but there are two names and none is used twice.
        var players = draw.RollPlayers(9);
        Assert.Equal(["Max", "Ruby"], players.Select(player => player.PlayerId).Order());
        // The values are running totals: with full chance and effort a player earns 8 a day, which
        // makes 56 after seven days.
        Assert.Equal([8, 16, 24, 32, 40, 48, 56], players[1].PointsPerDay.Values);
    }

    [Fact]
    public void EqualScoresShareARank()
    {
        var board = new LeaderboardCache();
        board.AddPlayer(new() { PlayerId = "me", IsLocalPlayer = true });
        foreach (var (id, score) in (ValueTuple<string, int>[])[("a", 10), ("b", 10), ("me", 7), ("c", 0)])
            board.UpdatePlayer(id, score);
        // The two with 10 share rank 1 and the next score gets 2, not 3. A score of 0 has no rank,
        // shown as -1.
        Assert.Equal([1, 1, 2, -1], board.ConsumeRankingChanges().Rankings.Select(row => row.Rank));
        // The same score again is no change, so the board does not become dirty after its changes
        // were consumed.
        board.UpdatePlayer("a", 10);
        Assert.Equal((2, false), (board.PlayerRank, board.IsDirty));
    }
}
