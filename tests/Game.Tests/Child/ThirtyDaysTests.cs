/*
 * Plays whole months day by day and compares what was played with what is stored at the end. Each
 * day wakes the child, plays the words offered and normally ends with GoToSleep; the local
 * counters are the test's own record, against which the collected words are checked. The first
 * test is an undisturbed month that also watches pace, prizes and streaks. The second puts an
 * outage, a sudden stop, a changed clock and a sibling in the way.
 */
using Xunit.Abstractions;

namespace Vorn.Project.Tests;

public sealed class ThirtyDaysTests(ITestOutputHelper output) : ChildhoodTest
{
    [Fact]
    public void EveryDayOfAMonthBringsSomethingNewAndEveryAnswerArrivesOnce()
    {
        var (played, met, seen) = (0, 0, new HashSet<string>());
        output.WriteLine("day  practices  new words  longest pause  stars  coins  day streak  league  prize, bought");
        var lastPlayed = new Dictionary<string, int>();
        for (var day = 1; day <= 30; day++)
        {
            WakeUp(Child);
            var todays = PlayAllWords();
            // Must run before the next line overwrites the days. A word last played on day 3 and
            // again on day 7 gives 4; one never played before defaults to today and gives 0.
            var pause = todays.Max(practice => day - lastPlayed.GetValueOrDefault(practice.Word.Id, day));
            todays.ForEach(practice => lastPlayed[practice.Word.Id] = day);
            played += todays.Count;
            // New means that the practice's word lists no completed activity. A word practised
            // twice on its first day is counted once, by its id.
            var newWords = todays.Select(practice => practice.Word).Where(word => word.CompletedActivities is not { Length: > 0 }).DistinctBy(word => word.Id).Count();
            var prize = PlayQuiz();
            var bought = GoShopping();
            var league = Profile.LeagueModel.CurrentLeagueOrNull is { } current ? $"{LeagueController.PlacementText(League.CurrentLeaguePlayerPlacement)}, {current.LeaguePoints}" : "";
            output.WriteLine(
                $"{day,3} {todays.Count,10} {newWords,10} {pause,14} {Profile.CollectedStarCount,6} {Profile.Currency.GetBalance("Coins").Amount,6} " +
                $"{Profile.DailyStreak.CurrentStreakCount,11} {league,7}  {prize.Item.PrettyName}{(bought == null ? "" : ", " + bought.ItemId)}");

            Assert.InRange(todays.Count, 6, Config.WordActivities.MaxWordExposuresPerDay);
            // No quest asks for more stars than there are on its day.
            Assert.True(Profile.LeagueModel.CurrentLeagueOrNull == null || todays.Count >= Config.LeagueConfig.GetQuestForQuestTypeOrNull(QuestType.ObtainXWordStars)!.Max);
            // The streak runs one behind the days played: on day 5 the pair is 5 and 4.
            Assert.Equal((day, day - 1), (Profile.DaysPlayed, Profile.DailyStreak.CurrentStreakCount));
            // A day with much to repeat brings no new words.
            Assert.True(newWords == Config.WordActivities.MaxNewWordsPerDay || newWords == 0 && todays.Count > 15);
            met += newWords;
            // Add returns false for an id that is already in the set, so a prize repeated on a
            // later day fails here.
            Assert.True(seen.Add(prize.Item.ItemId), $"The prize of day {day} is nothing new.");
            GoToSleep();
        }
        WakeUp(Child);
        var known = CollectedWords(Child);
        // A lost answer would make the sum smaller than what was played, and one that arrived
        // twice would make it larger. The count does the same for new words.
        Assert.Equal((played, met), (known.Sum(word => word.CompletedActivities!.Length), known.Count));
        Assert.InRange(met, 60, 90);
        // Twice on its first day, then after 1, 2, 4 and 8 days; each mistake asks once more.
        Assert.InRange(known.Max(word => word.CompletedActivities!.Length), 6, 10);
    }

    [Fact]
    public void ATroubledMonthLosesNoAnswerAndCreditsNoSibling()
    {
        var sibling = AddChild("Ben");
        var (played, playedBySibling) = (0, 0);
        for (var day = 1; day <= 12; day++)
        {
            WakeUp(Child);
            var daysPlayed = Profile.DaysPlayed;
            // Set after WakeUp, so on day 3 the profile is loaded before the services disappear
            // and only the play falls into the outage.
            Services.Switches.Offline = day == 3;
            played += PlayAllWords().Count;
            switch (day)
            {
                // The services are gone for the day, and the child switches the computer off.
                case 3:
                // The process is killed in the middle of play.
                case 5:
                    // Days 3 and 5 share this ending: the services are back, the night passes, and
                    // "continue" skips GoToSleep, so the day has no orderly end.
                    Services.Switches.Offline = false;
                    SleepUntilMorning();
                    continue;
                // The clock is set three days ahead, and back.
                case 7:
                    // The profile is unloaded before the clock moves, in both directions, so no
                    // loaded profile sees the jump. What is played in the false future still
                    // counts towards the total.
                    Run(Profile.UnloadAsync(default));
                    Device.Now += TimeSpan.FromDays(3);
                    WakeUp(Child);
                    played += PlayAllWords().Count;
                    Run(Profile.UnloadAsync(default));
                    Device.Now -= TimeSpan.FromDays(3);
                    continue;
                case 9:
                    Run(Profile.UnloadAsync(default));
                    LoadChild(sibling);
                    playedBySibling += PlayAllWords().Count;
                    // The sibling has played one day and has just the stars of these practices;
                    // any more would have come from the other child.
                    Assert.Equal((1, playedBySibling), (Profile.DaysPlayed, Profile.CollectedStarCount));
                    Run(Profile.UnloadAsync(default));
                    LoadChild(Child);
                    // Back with the first child, the day spent on the sibling must not have
                    // changed the days played.
                    Assert.Equal(daysPlayed, Profile.DaysPlayed);
                    break;
            }
            GoToSleep();
        }
        WakeUp(Child);
        // Both children are compared at once, so an answer credited to the wrong one fails on
        // either side.
        Assert.Equal((played, playedBySibling), (Count(Child), Count(sibling)));

        int Count(string child) => CollectedWords(child).Sum(word => word.CompletedActivities!.Length);
    }
}
