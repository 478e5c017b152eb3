/*
 * Carries a teacher's assignment to and from JSON: its dates, the children it is for, the word
 * list it refers to and the progress made. AssignmentData holds an AssignmentHistory, which sets
 * the expected counts beside the counts that each child has reached. The values sit in public
 * fields, which System.Text.Json skips by default, so the serializer options in use must include
 * fields.
 */
using System.Text.Json.Serialization;

namespace Vorn.Project;

/// <summary>What a teacher has set for some children.</summary>
public sealed class AssignmentData
{
    [JsonPropertyName("history")] public AssignmentHistory? AssignmentHistory;
    [JsonPropertyName("wordList")] public AssignmentWords AssignmentWordsList;
    [JsonPropertyName("mode")] public string? Mode;
    [JsonPropertyName("userIds")] public string[]? UserIds;
    [JsonPropertyName("endDt")] public DateTime EndDate;
    [JsonPropertyName("startDt")] public DateTime StartDate;
    [JsonPropertyName("name")] public string? AssignmentName;
    [JsonPropertyName("teacherId")] public string? TeacherId;
    [JsonPropertyName("id")] public string AssignmentId = "";

    /// <summary>
    /// The word list is a struct and so is never null here; if the message leaves it out, name and
    /// id print as nothing: "(,)".
    /// </summary>
    public override string ToString() =>
        $"Assignment, AssignmentName: {AssignmentName}, WordList (name,id): ({AssignmentWordsList.Name},{AssignmentWordsList.Id}), StartDate: {StartDate}";
}

public struct AssignmentWords
{
    [JsonPropertyName("name")] public string Name;
    [JsonPropertyName("id")] public string Id;
}

public sealed class AssignmentHistory
{
    /// <summary>
    /// These four are the targets for the assignment; the counts reached are kept per child in
    /// UserHistoryById.
    /// </summary>
    [JsonPropertyName("minimumExpectedGamesPlayedCount")] public int MinimumExpectedGamesPlayed;
    [JsonPropertyName("minimumExpectedPlayTimePerDay")] public int MinimumExpectedPlayTimePerDay;
    [JsonPropertyName("expectedSuccessOnFirstAttemptCount")] public int ExpectedSuccessOnFirstAttempt;
    [JsonPropertyName("expectedWordCompletionCount")] public int ExpectedWordCompletionCount;
    /// <summary>By profile id.</summary>
    [JsonPropertyName("users")] public Dictionary<string, UserAssignmentHistory>? UserHistoryById;
}

/// <summary>
/// As a struct it is copied when read from UserHistoryById, so a changed copy has to be written
/// back under its id.
/// </summary>
public struct UserAssignmentHistory
{
    [JsonPropertyName("gamesPlayedCount")] public int GamesPlayedCount;
    [JsonPropertyName("successOnFirstAttemptCount")] public int SuccessOnFirstAttemptCount;
    [JsonPropertyName("averageTimePlayedPerDay")] public float AverageTimePlayedPerDay;
    [JsonPropertyName("wordCompletionCount")] public int WordCompletionCount;
    [JsonPropertyName("assignmentCompletion")] public float AssignmentCompletion;
}

/// <summary>A word of an assignment's list.</summary>
public struct AssignmentWordData
{
    [JsonPropertyName("word")] public string WordText;
    [JsonPropertyName("partOfSpeech")] public string PartOfSpeech;
    [JsonPropertyName("id")] public string WordId;
    [JsonPropertyName("completed")] public bool Completed;

    public override readonly string ToString() => $"Completed: {Completed}, PartOfSpeech: {PartOfSpeech}, WordText: {WordText}, Id: {WordId}";
}
