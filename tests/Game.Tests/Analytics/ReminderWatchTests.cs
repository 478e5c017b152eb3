/*
 * Checks when ReminderWatch hands a posted notification to its callback. The device clock is moved
 * by hand, and the callback stands for the desktop: it answers whether it could show the reminder.
 * Pending reminders are held by the static Notifications, with DataFolder pointed at a temporary
 * folder for each test.
 */
using Vorn.Core.Tests;

namespace Vorn.Project.Tests;

/// <summary>The small process that shows reminders while nobody plays.</summary>
public sealed class ReminderWatchTests : GameTest
{
    private readonly string _folder = Directory.CreateTempSubdirectory("reminders-").FullName;
    private readonly DeviceClock _clock = new();

    public ReminderWatchTests() => DataFolder.Use(_folder);

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public async Task AWeekWithoutPlayBringsEachReminderOnceAndAtItsTime()
    {
        var start = _clock.GetUtcNow().UtcDateTime;
        foreach (var day in (int[])[1, 3, 7])
            Notifications.Post("ChildReminders", $"{day}", "", "", start.AddDays(day));
        var shown = new List<(string Title, DateTime At)>();
        var canShow = false;
        var watch = new ReminderWatch(_clock, reminder =>
        {
            if (canShow)
                shown.Add((reminder.Title, _clock.GetUtcNow().UtcDateTime));
            return Task.FromResult(canShow);
        });
        // The desktop comes up after the first was due.
        for (var hour = 1; hour <= 8 * 24; hour++)
        {
            _clock.Now += TimeSpan.FromHours(1);
            // The first reminder is due at hour 24 and is refused at 24, 25 and 26, so it has to
            // stay pending until hour 27. The others are due at hours 72 and 168 and appear on
            // time.
            canShow = hour > 26;
            // The answer stays true in hours with nothing due or a refused reminder.
            Assert.True(await watch.ShowWhatIsDue());
        }
        Assert.Equal([("1", start.AddHours(27)), ("3", start.AddDays(3)), ("7", start.AddDays(7))], shown);
        Assert.Empty(Notifications.Pending);
    }

    [Fact]
    public async Task AGameThatRunsShowsThemItselfAndHearsWhatWasPressedBefore()
    {
        Notifications.Post("ChildReminders", "now", "", "", _clock.GetUtcNow().UtcDateTime);
        var watch = new ReminderWatch(_clock, _ => throw new InvalidOperationException("It is the game's now."));
        using (UserIdentifier.Claim())
            Assert.False(await watch.ShowWhatIsDue());

        Notifications.OpenAtNextStart(Notifications.Pending[0]);
        StartProcessAgain();
        DataFolder.Use(_folder);
        var opened = new List<string>();
        Notifications.Opened += Note;
        // The first press delivers the remembered reminder and uses it up, so the second adds
        // nothing.
        Notifications.OpenPressed();
        Notifications.OpenPressed();
        Notifications.Opened -= Note;
        Assert.Equal(["now"], opened);

        void Note(Notification reminder) => opened.Add(reminder.Title);
    }
}
