namespace Vorn.Project;

/// <summary>A word practice starts.</summary>
public readonly record struct WordActivityInteractionStartedEvent(string TargetWordId, WordActivityType Activity, PnsSource? PnsSource) : IGameEvent;

/// <summary>The child has given an answer.</summary>
/// <param name="CorrectId">None where there are no options, as for <paramref name="SelectedId"/>.</param>
/// <param name="IncorrectIds">Wrong options that were offered or chosen so far.</param>
/// <param name="SentenceId">Of a sentence practice.</param>
public readonly record struct WordActivityInteractionEvent(
    string? CorrectId, string? SelectedId, bool Success, List<string>? IncorrectIds, WordActivityType Activity, string? SentenceId) : IGameEvent;
