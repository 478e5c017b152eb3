/*
 * Tests the rules behind reminders: which reported facts cancel an earlier one, and what listeners
 * hear when play stops, starts again or a reminder is followed. Both tests put a DeviceClock into
 * the loop and move it by hand.
 */
using Vorn.Core.Tests;
using static Vorn.Project.MobileNotificationState;

namespace Vorn.Project.Tests;

public sealed class ReminderRuleTests : GameTest
{
    private static readonly AreaConfig Quay = new() { PrettyName = "Quay" }, Hill = new() { PrettyName = "Hill" };

    /// <summary>
    /// Each row holds reports in their order and whether the first still speaks for a reminder
    /// after the last. Unlocking Quay cancels the stars for Quay; unlocking Hill, or a level that
    /// is not named, does not.
    /// </summary>
    [Fact]
    public void AFactSpeaksForAReminderUntilItsCounterpartComes()
    {
        (MobileNotificationState[] Reports, bool SpeaksForIt)[] days =
        [
            ([new() { StateType = StateTypes.PlayerHasEnoughStarsToUnlockALevel, LevelRef = Quay }], true),
            ([new() { StateType = StateTypes.PlayerHasEnoughStarsToUnlockALevel, LevelRef = Quay }, new() { StateType = StateTypes.PlayerUnlockedALevel, LevelRef = Quay }], false),
            ([new() { StateType = StateTypes.PlayerHasEnoughStarsToUnlockALevel, LevelRef = Quay }, new() { StateType = StateTypes.PlayerUnlockedALevel, LevelRef = Hill }], true),
            ([new() { StateType = StateTypes.PlayerHasEnoughStarsToUnlockALevel, LevelRef = Quay }, new() { StateType = StateTypes.PlayerUnlockedALevel }], true),
            ([new() { StateType = StateTypes.ThePlayerHasntPlayedInXDays }, new() { StateType = StateTypes.ThePlayerComesBack }], false),
            ([new() { StateType = StateTypes.PlayerIsPlayingOnDayX }], true),
        ];
        var clock = new DeviceClock();
        Loop.Clock = clock;
        foreach (var (reports, speaksForIt) in days)
        {
            var resolver = new MobileNotificationStateResolver();
            foreach (var report in reports)
                resolver.HandleMobileNotificationState(report);
            // Only the first report is asked about; a negative state means that its counterpart
            // has come.
            Assert.Equal(speaksForIt, !resolver.HasNegativeState([reports[0]]));
            clock.Now = clock.Now.AddDays(1);
        }
    }

    [Fact]
    public void DesignersHearWhenPlayStopsAndWhoFollowsAReminder()
    {
        var clock = new DeviceClock();
        Loop.Clock = clock;
        var (brain, heard) = (new Entity("Brain").Add<MobileNotificationBrain>(), new List<string>());
        brain.OnPlayerStartedPlaying.Add(at => heard.Add($"started {at.Hour}"));
        brain.OnPlayerStoppedPlaying.Add(at => heard.Add($"stopped {at.Hour}"));
        brain.OnNotificationClicked.Add(reminder => heard.Add($"followed '{reminder.identifier}'"));
        // Lets the brain start before the focus changes; the list expected below shows that this
        // alone announces nothing.
        Frames();
        // Read before the clock moves on. The remainder below covers midnight: stopped at 23,
        // started at 0.
        var hour = clock.Now.Hour;
        Loop.SetFocus(false);
        clock.Now = clock.Now.AddHours(1);
        Loop.SetFocus(true);
        // Listeners are called even for null, and the identifier they print is then empty.
        brain.PlayerClickedOnNotification(null);
        Assert.Equal([$"stopped {hour}", $"started {(hour + 1) % 24}", "followed ''"], heard);
    }
}
