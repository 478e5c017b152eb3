/*
 * Drives the whole game through one simulated day: it finishes the words, sees the hub turn to
 * night, lets the clock run on and wakes on the next morning. GameRun advances the frames while
 * the test moves its clock by hand, so hours pass in a few calls. The folder outlives the run, and
 * the play time report and the analytics are read from it only after the run has been disposed.
 */
using Vorn.Project.Messages;

namespace Vorn.Journeys;

/// <summary>A child's day in the game, from its words to the next morning.</summary>
public sealed class PlayDayTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("day-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void NightFallsWhenTheWordsAreDoneAndTheNextDayBeginsAnew()
    {
        using (var run = new GameRun(_folder))
        {
            run.Until(() => GameRun.IsPlayingIn == "Starwick", "play");
            var (profile, words) = (GameRun.Game.Profile, GameRun.Game.WordActivityController);
            Assert.Equal(SceneTimeOfDay.Day, GameRun.Game.AreaLogic.CurrentArea!.TimeOfDay);
            var (child, day) = (profile.ProfileGuid, profile.DaysPlayed);

            for (var round = 0; !words.HasCompletedAvailableWordActivities; round++)
            {
                Assert.True(round < 20, "The day's words never end.");
                profile.DebugAddWordsToCollection(words.GetTodaysWords());
                var refresh = words.RefreshAvailableWordActivitiesAsync(forceUpdate: true, default);
                // The refresh is polled while frames run, since the loop condition must see its
                // result before the next round.
                run.Until(() => refresh.IsCompleted, "the words that are left");
            }
            new GoToHubworldEvent(AreaEnteredAction.Debug).Raise();
            run.Until(() => GameRun.IsPlayingIn == "Starwick", "the hub at night");
            Assert.Equal(SceneTimeOfDay.Night, GameRun.Game.AreaLogic.CurrentArea!.TimeOfDay);

            // It plays for five minutes more and leaves the game open; the computer falls asleep after three hours.
            for (var i = 0; i < 220; i++)
            {
                Input.Devices.Set(Key.W, i < 6);
                // 220 steps of 50 seconds make 11,000 seconds, a little over three hours; W is
                // down for the first six, which is 300 seconds of play.
                run.Clock.Now += TimeSpan.FromSeconds(50);
                run.Frames(1);
            }
            run.Clock.Now = new(2026, 1, 15, 7, 30, 0, TimeSpan.FromHours(1));
            run.Accept(GameRun.Game.GameConfig.DailyActivities.NewDayPopupMesssage);
            // The hub must be gone first, or the next wait would be met by last night's hub, which
            // has the same name.
            run.Until(() => !GameRun.IsPlaying && GameRun.Area == null, "the end of the day");
            run.Until(() => GameRun.IsPlayingIn == "Starwick", "the next morning");
            Assert.Equal((child, day + 1, SceneTimeOfDay.Day), (profile.ProfileGuid, profile.DaysPlayed, GameRun.Game.AreaLogic.CurrentArea!.TimeOfDay));
            // One after the other.
            Assert.Equal(["Quest done!", "League", "Welcome back!"], FindAll<MessageView>(includeInactive: true).Select(message => message.GetInChildren<Label>(includeInactive: true)!.Text));
            run.Frames(30);
            Assert.True(GameRun.IsPlaying);
            run.Quit();
            Assert.DoesNotContain(run.Lines, line => line.Kind == LogKind.Exception);
        }
        // The upper bound of 60 shows that the idle hours with the game left open don't count as
        // play.
        Assert.InRange(ReceivedReports.MinutesPlayed(_folder, "2026-01-14"), 5, 60);
        var visits = File.ReadLines(Path.Combine(_folder, "analytics.jsonl")).Where(line => line.Contains("\"areaEntered\"") || line.Contains("\"areaSummary\"")).ToList();
        // Three stays in the hub, by day, at night and the next morning, with an entry and a
        // summary apiece: 3 × 2 = 6.
        Assert.Equal(6, visits.Count);
        Assert.Contains("\"AppQuit\"", visits[^1]);
    }
}
