namespace Vorn.Project.Messages;

/// <summary>A reminder that has fallen due, as long as the game is what one looks at.</summary>
public sealed class ReminderMessageView : Component
{
    [Authored] private Label _title = null!;
    [Authored] private VornButton _openButton = null!;

    /// <summary>It waits while the HUD is away.</summary>
    public static void Show(Notification reminder) => new ShowMessageEvent
    {
        MessageType = Content.Current.Get<MessageType>("Reminder"),
        MessageTemplate = Content.Current.Template("interface/ReminderMessage"),
        QueueIfNotActive = true,
        OnMessageInstantiated = message =>
        {
            message.PrepareWithText(reminder.Text);
            message.Get<ReminderMessageView>()!.Fill(reminder);
        },
    }.Raise();

    private void Fill(Notification reminder)
    {
        _title.Text = reminder.Title;
        _openButton.onClick.Add(() =>
        {
            Destroy(Entity);
            Notifications.Open(reminder);
        });
    }
}
