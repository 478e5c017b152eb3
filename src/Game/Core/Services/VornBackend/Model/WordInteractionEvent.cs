/*
 * Records one answer in a word practice: what was asked, what was chosen, and when.
 */
using System.Text.Json.Serialization;

namespace Vorn.Core.VornBackend.Generated.Model;

/// <summary>One answer of the child, right or wrong. All answers of one practice have the same start.</summary>
public sealed class WordInteractionEvent : BackendRecord
{
    [JsonPropertyName("context")] public object? Context { get; set; }
    [JsonPropertyName("correctId")] public string? CorrectId { get; set; }
    [JsonPropertyName("selectedId")] public string? SelectedId { get; set; }
    [JsonPropertyName("incorrectIds")] public List<string>? IncorrectIds { get; set; }
    [JsonPropertyName("targetId")] public string? TargetId { get; set; }
    [JsonPropertyName("sentenceId")] public string? SentenceId { get; set; }
    /// <summary>
    /// Set by whoever builds the event; it isn't derived from comparing SelectedId with CorrectId.
    /// </summary>
    [JsonPropertyName("success")] public bool? Success { get; set; }
    [JsonPropertyName("endDt")] public DateTime? EndDt { get; set; }
    /// <summary>
    /// Shared by the whole practice, so EndDt minus StartDt isn't the time for one answer: with a
    /// start at 10:00:00, answers at 10:00:05 and 10:00:12 give 5 and 12 seconds.
    /// </summary>
    [JsonPropertyName("startDt")] public DateTime? StartDt { get; set; }
    [JsonPropertyName("activity")] public string? Activity { get; set; }
    [JsonPropertyName("userId")] public string? UserId { get; set; }
    [JsonPropertyName("eventId")] public string? EventId { get; set; }

    protected override string[] Unlisted => [nameof(SentenceId), nameof(EventId)];
}
