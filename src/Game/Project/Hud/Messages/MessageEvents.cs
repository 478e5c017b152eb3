namespace Vorn.Project.Messages;

/// <summary>Names a category of messages, so that each finds its place on the HUD.</summary>
public sealed class MessageType : IdAsset<MessageType>;

/// <summary>Asks for a short message that leaves by itself.</summary>
public readonly record struct ShowMessageEvent : IGameEvent
{
    public MessageType? MessageType { get; init; }
    /// <summary>Has a <see cref="MessageView"/> at its root.</summary>
    public Entity MessageTemplate { get; init; }
    /// <summary>Fills the view before it shows.</summary>
    public Action<MessageView>? OnMessageInstantiated { get; init; }
    /// <summary>For who listens; the HUD itself doesn't read it.</summary>
    public AreaConfig? AreaConfigOrNull { get; init; }
    /// <summary>Keeps the message while the HUD is off the screen.</summary>
    public bool QueueIfNotActive { get; init; }
    public bool DetachFromHud { get; init; }
}

public sealed record RequestClearAllMessages : IGameEvent;
