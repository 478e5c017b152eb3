/*
 * Counts how many steps of each kind a mission still needs. ChooseNext names a phase that is not
 * complete, its CurrentlyCompletedCount is raised through the indexer, and when nothing is left
 * ChooseNext gives None.
 */
namespace Vorn.Project;

/// <summary>The steps of a mission, by what their walls are painted with.</summary>
public sealed class GraffitiPhases
{
    private readonly GraffitiGameConfig _config;
    private readonly Dictionary<WordGamePhase, PhaseData> _phases;

    /// <summary>
    /// Late words count as one step however many they are: 2 padding walls, 3 early words and some
    /// late ones make a Target of 6.
    /// </summary>
    public GraffitiPhases(GraffitiGameConfig config, int paddingWalls, int earlyWords, bool hasLateWords)
    {
        _config = config;
        _phases = new()
        {
            [WordGamePhase.Padding] = new() { TargetCountToComplete = paddingWalls },
            [WordGamePhase.EarlyRepetitions] = new() { TargetCountToComplete = earlyWords },
            [WordGamePhase.LateRepetitions] = new() { TargetCountToComplete = hasLateWords ? 1 : 0 },
        };
    }

    public int Target => _phases.Values.Sum(static phase => phase.TargetCountToComplete);
    public int Completed => _phases.Values.Sum(static phase => phase.CurrentlyCompletedCount);

    /// <summary>
    /// Only the three phases set up in the constructor have data; another, such as None, throws.
    /// </summary>
    public PhaseData this[WordGamePhase phase] => _phases[phase];

    /// <summary>None when all is done.</summary>
    public WordGamePhase ChooseNext()
    {
        // A target of 0 is complete from the start and never offered. Without random order, the
        // first unfinished phase comes back until its target is reached.
        var left = _config.WordGamePhaseOrder.FindAll(phase => _phases.TryGetValue(phase, out var data) && !data.IsCompleted);
        return left.Count == 0 ? WordGamePhase.None : _config.RandomizePhaseOrder ? RandomUtilities.RandomElement(left) : left[0];
    }

    public void CompleteAll()
    {
        foreach (var phase in _phases.Values)
            phase.CurrentlyCompletedCount = phase.TargetCountToComplete;
    }

    public sealed class PhaseData
    {
        public int TargetCountToComplete { get; init; }
        public int CurrentlyCompletedCount { get; set; }
        public bool IsCompleted => CurrentlyCompletedCount >= TargetCountToComplete;
    }
}
