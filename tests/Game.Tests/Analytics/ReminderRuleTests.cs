using Vorn.Core.Tests;
using static Vorn.Project.MobileNotificationState;

namespace Vorn.Project.Tests;

public sealed class ReminderRuleTests : GameTest
{
    private static readonly AreaConfig Quay = new() { PrettyName = "Quay" }, Hill = new() { PrettyName = "Hill" };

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
            Assert.Equal(speaksForIt, !resolver.HasNegativeState([reports[0]]));
            clock.Now = clock.Now.AddDays(1);
        }
    }
}
