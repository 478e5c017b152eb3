namespace Vorn.Project;

/// <summary>Somebody speaks to the child; play waits until it has answered.</summary>
public readonly record struct ConversationPopupEvent : IGameEvent
{
    public string Message { get; init; }

    /// <summary>Empty for none.</summary>
    public string? Title { get; init; }
    public string AcceptButtonText { get; init; }

    /// <summary>Heard when the popup shows.</summary>
    public AudioEvent? AudioEvent { get; init; }

    /// <summary>The speaker's portrait.</summary>
    public Sprite? DialogueSprite { get; init; }

    /// <summary>Behind the portrait.</summary>
    public Color DialogueSpriteBkgColorOverride { get; init; }

    /// <summary>The child has accepted. Play goes on afterwards, unless this leads somewhere else.</summary>
    public Action? OnCompleted { get; init; }
}
