namespace Vorn.Project;

/// <summary>A wall was touched that holds one word.</summary>
/// <param name="OnComplete">After the word's card was put away, before play goes on.</param>
public readonly record struct StartGraffitiWallMiniGameEvent(WordActivityContext NextWordContext, WallInteractionData WallInteractionData, Action? OnComplete) : IGameEvent;

/// <summary>A wall was touched that holds all late words of the day, one after the other.</summary>
/// <param name="OnCompleted">After the last word.</param>
/// <param name="OnWordActivityCompleted">After each of them.</param>
public readonly record struct StartLateRepsMiniGameState(
    WallInteractionData WallInteractionData, IReadOnlyList<WordActivityContext> Words, Action? OnCompleted, Action? OnWordActivityCompleted) : IGameEvent;

/// <summary>Somebody was brought all magazines, and now needs help with the sentences in them.</summary>
/// <param name="OnCompleted">With a result for each word.</param>
public readonly record struct SentenceMiniGameEvent(
    Action<List<PnsResult>>? OnCompleted, IReadOnlyList<SentenceGameContext> SentenceGameContext, ActivityInteraction SentenceGameInteraction) : IGameEvent;
