using System.Globalization;
using Vorn.Engine.Tests;

namespace Vorn.Journeys;

public sealed class ReminderTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("reminders-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>The parent wants the child to be reminded, and nothing for itself. Then nobody plays for nine days.</summary>
    [Fact]
    public void AChildThatStaysAwayIsAskedBackInTheAfternoon()
    {
        using var run = new GameRun(_folder, GameRun.WithSettings(_folder, "PlayTest", "type: PlayTestConfig\nEnabled: true\nSkipCharacterSelectionScreen: true\nSkipAllFtue: true\n"));
        run.IntroduceUntilReminders("Mika");
        ConfirmationView? confirmation = null;
        run.Until(() => ScreenViewController.Instance is { HasCurrentNavigation: false } && (confirmation = FindFirst<ConfirmationView>()) != null, "the question about reminders");
        run.Frames(5);
        new Hand(() => run.Frames(1)).Press(confirmation!.NotificationRemindersForChildren);
        run.Follow("Start the game");
        run.Until(() => GameRun.IsPlaying, "play");

        var shown = new List<(DateTime At, Notification Reminder)>();
        Notifications.Shown += Note;
        // Testers needn't wait for it: at a good hour each comes at the press of a button.
        DeveloperConsole.Current.Run("Notifications", nameof(NotificationsOptions.Open_Notification_Screen));
        run.Follow("Raise ComebackNextDay_7");
        run.Until(() => shown.Count > 0, "the reminder that was raised");
        shown.Clear();
        run.Host.Loop.SetFocus(false);
        for (var hour = 0; hour < 9 * 24; hour++)
        {
            run.Clock.Now = run.Clock.Now.AddHours(1);
            run.Frames(1);
        }
        // The open quiz; the day after with what else is new; the third day and the seventh.
        Assert.Equal(["Wed", "Thu", "Thu", "Sat", "Wed"], shown.Select(one => one.At.ToString("ddd", CultureInfo.InvariantCulture)));
        Assert.All(shown, one => Assert.InRange(one.At.Hour, 14, 21));
        Assert.All(shown, one => Assert.Equal("ChildReminders", one.Reminder.Channel));
        Assert.DoesNotContain(shown, one => (one.Reminder.Title + one.Reminder.Text).Contains('{'));

        // The child comes back by the last one. All others are taken back then.
        var followed = "";
        FindFirst<MobileNotificationBrain>()!.OnNotificationClicked.Add(reminder => followed = reminder.identifier);
        run.Host.Loop.SetFocus(true);
        Notifications.Open(shown[^1].Reminder);
        Assert.StartsWith("ComebackNextDay_7", followed);
        run.Host.Loop.SetFocus(false);
        Assert.NotEmpty(Notifications.Pending);
        run.Host.Loop.SetFocus(true);
        Assert.Empty(Notifications.Pending);
        Notifications.Shown -= Note;

        // What falls due before the child is in town is read there, unless it asks to save a streak that is lost by now.
        new ScheduleMobileNotificationEvent
        {
            identifier = "DailyStreakAtRisk",
            Channel = MobileNotificationBrain.NotificationChannel.ChildReminders,
            Title = "Save it!",
            DeliveryAt = run.Clock.Now.DateTime.AddHours(1),
        }.Raise();
        Assert.Single(Notifications.Pending);
        new StartNewSessionEvent(SessionActionType.AppStart, null).Raise();
        run.Until(() => GameRun.Area == null, "the next start");
        Notifications.Post("ChildReminders", "Yesterday's", "", "", run.Clock.Now.UtcDateTime);
        run.Until(() => GameRun.IsPlaying && FindAll<Label>().Any(static label => label is { Text: "Yesterday's", Entity.ActiveInScene: true }), "the reminder in town");
        Assert.DoesNotContain(Notifications.Pending, static reminder => reminder.Title == "Save it!");
        Assert.DoesNotContain(run.Lines, line => line.Kind is LogKind.Error or LogKind.Exception);

        void Note(Notification reminder) => shown.Add((run.Clock.Now.DateTime, reminder));
    }
}
