/*
 * Measures a word list in repetitions, eight for each word, from the backend's completed flags and
 * the practices stored in the profile. The total is fixed on construction, while the progress may
 * be raised afterwards as the child practises.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>A teacher's list of words, and how far the child is with it.</summary>
public sealed class AssignmentInfo
{
    private const int kMaxRepsPerWord = 8;

    private readonly int _assignmentTotalMaxReps;

    public AssignmentInfo(AssignmentData assignment, List<AssignmentWordData> words, IProfileStorage<ProfileStateDocument> storage)
    {
        (AssignmentId, AssignmentName) = (assignment.AssignmentId, assignment.AssignmentName ?? "");
        (AssignmentWordListId, StartDate, EndDate) = (assignment.AssignmentWordsList.Id, assignment.StartDate, assignment.EndDate);
        foreach (var word in words)
            AssignmentWordsById[word.WordId] = new(word.WordId, word.WordText, word.Completed);
        // Taken from the map, in which a repeated word id stands once.
        _assignmentTotalMaxReps = AssignmentWordsById.Count * kMaxRepsPerWord;
        // A completed word counts 8, another its successes without a cap. With two words, one
        // completed and one practised 3 times, that is 11 of 16, or 0.6875.
        AssignmentTotalProgressReps = AssignmentWordsById.Values.Sum(word => word.Completed ? kMaxRepsPerWord : CountPractices(storage.Value!.Words.GetOrNew(word.WordId)));
    }

    public string AssignmentId { get; }
    public string AssignmentWordListId { get; }
    public string AssignmentName { get; }
    public DateTime StartDate { get; }
    public DateTime EndDate { get; }
    public int AssignmentTotalProgressReps { get; set; }
    public Dictionary<string, AssignmentWordInfo> AssignmentWordsById { get; } = [];

    /// <summary>Above 1 for a child that goes on practising.</summary>
    public float ProgressPercentage => (float)AssignmentTotalProgressReps / _assignmentTotalMaxReps;

    private static int CountPractices(WordState word) => word.Tier1Successes + word.Tier2Successes + word.SentenceGameSuccesses;
}

public sealed record AssignmentWordInfo(string WordId, string WordText, bool Completed);
