using System.Collections;

namespace Vorn.Project.Messages;

/// <summary>One message: shows for its time, then it is gone.</summary>
public class MessageView : Component
{
    [Authored] public AudioEvent? AudioEvent;
    [Authored] private float _duration = 4;
    [Authored] private Label? _description;
    [Authored] public MessageType? DebugMessageType;

    private float _timer;

    public void PrepareWithText(string messageText)
    {
        if (_description != null)
            _description.Text = messageText;
    }

    public void DebugShowMessage() => new ShowMessageEvent { MessageType = DebugMessageType, MessageTemplate = Entity }.Raise();

    public virtual IEnumerator ShowRoutine()
    {
        Entity.SetActive(true);
        AudioEvent?.PlayOneShot();
        for (_timer = 0; _timer < MathF.Max(0.05f, _duration); _timer += Time.Delta)
            yield return null;
        Destroy(Entity);
    }
}
