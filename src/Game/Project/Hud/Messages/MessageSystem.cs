/*
 * Listens for message events from its creation to its removal and hands them to the groups below
 * it. A message with a type goes to the first group that allows it, and to the default group only
 * when no other does; one without a type goes straight to the default group. Showing and queueing
 * is left to MessageGroup.
 */
namespace Vorn.Project.Messages;

/// <summary>Brings each message to the group of the HUD that takes its type.</summary>
public sealed class MessageSystem : Component
{
    [Authored] private MessageGroup? _defaultHudMessageGroup;

    private List<MessageGroup> _hudMessageGroups = [];

    public bool HasCurrentOrPendingMessage =>
        _defaultHudMessageGroup is { HasCurrentOrPendingMessage: true } || _hudMessageGroups.Exists(group => group.HasCurrentOrPendingMessage);

    protected override void OnCreated()
    {
        _hudMessageGroups = GetAllInChildren<MessageGroup>();
        // Kept apart so that the default group, which takes every type if its list is empty, can't
        // win the search before a more fitting one, and isn't cleared twice.
        if (_defaultHudMessageGroup != null)
            _hudMessageGroups.Remove(_defaultHudMessageGroup);
        GameEventChannel<ShowMessageEvent>.Instance.AddListener(OnShowMessage);
        GameEventChannel<RequestClearAllMessages>.Instance.AddListener(OnClear);
    }

    protected override void OnRemoved()
    {
        GameEventChannel<ShowMessageEvent>.Instance.RemoveListener(OnShowMessage);
        GameEventChannel<RequestClearAllMessages>.Instance.RemoveListener(OnClear);
    }

    private void OnShowMessage(ShowMessageEvent message)
    {
        // With QueueIfNotActive the message goes on to an inactive group, which holds it until it
        // is enabled.
        if (!message.QueueIfNotActive && !Entity.ActiveInScene)
            Log.Warning("MessageSystem: Tried to request message while not active - ignoring");
        else if (message.MessageType == null)
        {
            Log.Warning($"MessageSystem: Type wasnt specified for message - {(_defaultHudMessageGroup == null ? "there is no defaultgroup, ignoring" : "adding to defaultgroup")}");
            _defaultHudMessageGroup?.RegisterOrOverrideMessage(message);
        }
        else if (_hudMessageGroups.Find(group => group.IsTypeAllowed(message.MessageType)) is { } fitting)
            fitting.RegisterOrOverrideMessage(message);
        else
        {
            Log.Warning($"MessageSystem: Couldnt find category:{message.MessageType}for message, trying to add to defaultGroup");
            // Unlike a message without a type, this one must be allowed by the default group too,
            // or it is dropped.
            if (_defaultHudMessageGroup is { } others && others.IsTypeAllowed(message.MessageType))
                others.RegisterOrOverrideMessage(message);
        }
    }

    private void OnClear(RequestClearAllMessages request)
    {
        Log.Info("MessageSystem: Clearing all messages in all groups.");
        // Waiting messages go as well, whereas a group that is merely disabled keeps them.
        _defaultHudMessageGroup?.ClearAllMessages(clearQueue: true);
        foreach (var group in _hudMessageGroups)
            group.ClearAllMessages(clearQueue: true);
    }
}
