/*
 * Shows messages one at a time in the order in which they came. RegisterOrOverrideMessage builds
 * the view at once and queues it switched off; the routine ShowAll takes it out, runs its
 * ShowRoutine and waits until the view has destroyed itself. The routine stops when the group is
 * disabled and starts anew when it is enabled, with the queue kept in between.
 */
using System.Collections;

namespace Vorn.Project.Messages;

/// <summary>A place on the HUD for some kinds of messages; they show there one after the other.</summary>
public sealed class MessageGroup : Component
{
    /// <summary>Empty takes every type.</summary>
    [Authored] private List<MessageType> _allowedTypes = [];

    private readonly Queue<MessageView> _queuedMessages = new();
    private Routine? _showRoutine;
    private MessageView? _currentMessage;

    public bool HasCurrentOrPendingMessage => _showRoutine is { IsDone: false } || Alive(_currentMessage) || _queuedMessages.Count > 0;

    public bool IsTypeAllowed(MessageType? type) => _allowedTypes.Count == 0 || _allowedTypes.Exists(allowed => Equals(allowed, type));

    /// <summary>
    /// Nothing is overridden: the new view goes to the end of the queue.
    /// </summary>
    public void RegisterOrOverrideMessage(ShowMessageEvent message)
    {
        var view = Instantiate(message.MessageTemplate, Transform).Get<MessageView>()!;
        message.OnMessageInstantiated?.Invoke(view);
        if (message.DetachFromHud)
        {
            // Once detached, the view is no child of the group any more; clearing reaches it only
            // through _currentMessage or the queue.
            view.Transform.SetParent(null);
            (view.Transform.LocalScale, view.Transform.Position) = (Vector3.One, Vector3.Zero);
        }
        view.Entity.SetActive(false);
        _queuedMessages.Enqueue(view);
        // A running routine finds the new view by itself, and in an inactive group OnEnabled
        // starts the routine later.
        if (_showRoutine is not { IsDone: false } && Entity.ActiveInScene)
            StartShowRoutine();
    }

    public void StartShowRoutine() => _showRoutine = Start(ShowAll());

    /// <summary>What waits and is never shown goes too.</summary>
    public void ClearAllMessages(bool clearQueue)
    {
        Log.Info($"MessageGroup, {Name}: clearing all messages");
        StopAllRoutines();
        Remove(_currentMessage);
        (_showRoutine, _currentMessage) = (null, null);
        foreach (var view in GetAllInChildren<MessageView>())
            Remove(view);
        while (clearQueue && _queuedMessages.TryDequeue(out var view))
            Remove(view);
    }

    protected override void OnEnabled() => StartShowRoutine();

    // What waits stays until the HUD returns, and so does what came at the very moment in which it left.
    protected override void OnDisabled()
    {
        if (Alive(_currentMessage) && !_currentMessage.WasSeen)
        {
            _currentMessage.Entity.SetActive(false);
            // A queue takes nothing in at its front, so it is filled anew: with A on show and B
            // and C waiting it becomes A, B, C. A message left after 0.3 seconds shows again for
            // its full time; after 0.5 it counts as seen and is removed.
            List<MessageView> waiting = [_currentMessage, .. _queuedMessages];
            _queuedMessages.Clear();
            waiting.ForEach(_queuedMessages.Enqueue);
            // Forgotten here, or ClearAllMessages would destroy the view that was just put back.
            _currentMessage = null;
        }
        ClearAllMessages(clearQueue: false);
    }

    private IEnumerator ShowAll()
    {
        while (_queuedMessages.TryDequeue(out _currentMessage))
        {
            var current = _currentMessage;
            if (!Alive(current))
                continue;
            Start(current.ShowRoutine());
            while (Alive(current))
                yield return null;
        }
        _currentMessage = null;
    }

    private static void Remove(MessageView? view)
    {
        if (!Alive(view))
            return;
        view.Entity.SetActive(false);
        Destroy(view.Entity);
    }
}
