/*
 * Keeps the child's assignments in a cache that is filled from the backend and raised locally with
 * each practice. RefreshAssignmentsCacheAsync fetches the assignments and their word lists, builds
 * an AssignmentInfo for each and picks the current one. NotifyWordExposure then advances the
 * cached counts and marks the cache as outdated, so that the next GetAssignmentInfoAsync fetches
 * again. Claimed rewards are kept in the profile's document instead and outlast a reset. Listeners
 * learn of changes through OnAssignmentsUpdated.
 */
using Vorn.Core.ErrorHandling;
using Vorn.Core.VornBackend;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>What the child's teacher has set: fetched from the backend, kept up to date while the child practises.</summary>
public sealed class AssignmentsProfileController(
    ProfileDataController profileData, IProfileStorage<ProfileStateDocument> storage, ItemProfileHelper itemHelper, AppBackend appBackend, IWallClock clock)
    : IProfileSwitchHandler
{
    private const string kLogPrefix = "AssignmentProfileController: ";

    /// <summary>
    /// Assignments practised since the last refresh; NotifyWordExposure reports to listeners only
    /// once the current one is among them.
    /// </summary>
    private readonly HashSet<string> _assignmentIdsThatNeedProgressUpdate = [];
    private Dictionary<string, AssignmentInfo> _assignmentsByIdCache = [];
    /// <summary>
    /// False means only that a fetch is due: the cached entries still serve for progress and
    /// claims.
    /// </summary>
    private bool _cacheIsValid;
    private string? _currentAssignmentIdOrNull;

    /// <summary>The current assignment, and whether any reward waits.</summary>
    public event Action<AssignmentInfo?, bool>? OnAssignmentsUpdated;

    public string CurrentLocale => profileData.Locale;
    public bool HasClaimableAssignmentInCache => _assignmentsByIdCache.Values.Any(IsClaimable);

    private List<string> ClaimedIds => storage.Value!.ClaimedAssignmentRewardIds;

    /// <summary>That there is nothing to do now is never said from memory: the teacher may have set something since.</summary>
    public async Task<List<AssignmentInfo>> GetAssignmentInfoAsync(CancellationTokenSource cancellation)
    {
        if (!_cacheIsValid || FindCurrent(_assignmentsByIdCache.Values) == null)
            await RefreshAssignmentsCacheAsync(cancellation);
        return [.. _assignmentsByIdCache.Values];
    }

    public async Task RefreshAssignmentsCacheAsync(CancellationTokenSource cancellation)
    {
        var requestBehaviour = RequestBehaviourVorn.GetNoErrorHandlingNoUI().AddExceptionConfig<UnauthorizedErrorException>(new(ExceptionConfigFlags.None));
        var (locale, token) = (CurrentLocale.ToUpperInvariant(), cancellation.Token);
        (_assignmentsByIdCache, _currentAssignmentIdOrNull, _cacheIsValid) = ([], null, false);

        // The cache has been emptied before this first await. If a request fails, it stays empty
        // and invalid, and the next GetAssignmentInfoAsync tries again.
        var assignments = (await appBackend.GetAssignmentsAsync<AssignmentData>(locale, requestBehaviour, token)).Assignments ?? [];
        // Assignments that share a word list fetch it once. ToList starts the requests here, so
        // that they run side by side; without it they would start only when WhenAll goes through
        // them.
        var fetches = assignments.Select(assignment => assignment.AssignmentWordsList.Id).Distinct()
            .Select(id => appBackend.GetWordListAsync<AssignmentWordData>(id, locale, requestBehaviour, token)).ToList();
        // Listeners drop the former assignment while the word lists are still on their way.
        OnAssignmentsUpdated?.Invoke(null, false);
        var wordLists = await Task.WhenAll(fetches);

        // Another refresh may run at the same time; each fills a map of its own.
        var found = new Dictionary<string, AssignmentInfo>();
        foreach (var assignment in assignments)
        {
            if (Array.Find(wordLists, list => list.Id == assignment.AssignmentWordsList.Id) is not { } wordList)
                continue;
            // Empty lists are kept out, which also spares AssignmentInfo a total of zero to divide
            // by.
            if (wordList.Words is { Count: > 0 } words)
                found[assignment.AssignmentId] = new(assignment, words, storage);
            else
                Log.Error("Empty or null assignment wordlist, skipping.");
        }
        Log.Info($"{kLogPrefix}Fetched {found.Count} assignments with ids: {string.Join(", ", found.Keys)}");
        (_assignmentsByIdCache, _currentAssignmentIdOrNull, _cacheIsValid) = (found, FindCurrent(found.Values)?.AssignmentId, true);
        // The new entries have counted the stored practices themselves, so the marks have served
        // their purpose.
        _assignmentIdsThatNeedProgressUpdate.Clear();
        RaiseUpdated();
    }

    public AssignmentInfo? GetCurrentAssignmentOrNull()
    {
        if (_currentAssignmentIdOrNull is not { } id)
            return null;
        if (!_assignmentsByIdCache.TryGetValue(id, out var current))
            Log.Warning($"No current assignment found for non-null assignmentId: {id}");
        return current;
    }

    public bool HasClaimedRewardForAssignment(string assignmentId) => ClaimedIds.Contains(assignmentId);

    /// <summary>Every practice of one of the words counts, whatever its kind.</summary>
    public void NotifyWordExposure(string wordId, WordActivityType wordActivityType)
    {
        // A word may be in several assignments, and one practice advances each of them.
        foreach (var assignment in _assignmentsByIdCache.Values)
        {
            if (!assignment.AssignmentWordsById.TryGetValue(wordId, out var word))
                continue;
            _cacheIsValid = false;
            Log.Info($"Assignments cache invalid due to new exposure to word: {word.WordText}, id: {wordId}");
            // Changes only the cached number, so that listeners see progress at once; the next
            // refresh works it out anew from the stored word states.
            assignment.AssignmentTotalProgressReps++;
            _assignmentIdsThatNeedProgressUpdate.Add(assignment.AssignmentId);
        }
        if (_currentAssignmentIdOrNull is { } current && _assignmentIdsThatNeedProgressUpdate.Contains(current))
            RaiseUpdated();
    }

    /// <summary>
    /// Adds the item first and notes the claim after it, so a refused item leaves the reward
    /// claimable. Neither the progress nor an earlier claim is tested here; that is up to the
    /// caller, who also calls OnAssignmentRewardClaimed when listeners should hear of it.
    /// </summary>
    public bool TryClaimRewardForAssignmentCompletion(ItemValue reward, string assignmentId)
    {
        if (!itemHelper.CanAddItem(reward.Item))
        {
            Log.Error($"Unable to grant AssignmentReward, ItemId: {reward.Item?.ItemId}");
            return false;
        }
        itemHelper.AddItem(reward, addBadge: true);
        ClaimedIds.Add(assignmentId);
        return true;
    }

    public void OnAssignmentRewardClaimed() => RaiseUpdated();

    public Task<AppBackend.WordsResponse<WordData>> GetWordsForAssignmentAsync(
        IReadOnlyList<string> wordIds, RequestBehaviourVorn requestBehaviour, CancellationTokenSource cancellation) =>
        appBackend.GetWordsAsync<WordData>(CurrentLocale.ToUpperInvariant(), wordIds, requestBehaviour, cancellation.Token);

    /// <summary>
    /// The cached progress belongs to one child and must not be shown for the next.
    /// </summary>
    public void ResetNonPersistedRuntimeState()
    {
        _assignmentIdsThatNeedProgressUpdate.Clear();
        (_assignmentsByIdCache, _cacheIsValid) = ([], false);
    }

    /// <summary>Of several the one that ends first; of those that end together the last.</summary>
    private AssignmentInfo? FindCurrent(IEnumerable<AssignmentInfo> assignments)
    {
        AssignmentInfo? current = null;
        foreach (var assignment in assignments)
        {
            // Both ends are exclusive: an assignment that starts or ends at this very moment is
            // not current.
            if (assignment.StartDate >= clock.NowUtc || assignment.EndDate <= clock.NowUtc)
                continue;
            if (current != null)
                Log.Warning("Two assignments were within the same date-range, shouldn't happen. Treating the one with the earliest end-date as the current one.");
            // With end dates on the 10th, the 5th and again the 5th, the second replaces the first
            // and the third the second.
            if (current == null || assignment.EndDate <= current.EndDate)
                current = assignment;
        }
        return current;
    }

    /// <summary>
    /// Reaching the total is enough, so 16 of 16 repetitions can be claimed, as can 20 of 16, until
    /// the id is among the claimed ones.
    /// </summary>
    private bool IsClaimable(AssignmentInfo assignment) => assignment.ProgressPercentage >= 1 && !HasClaimedRewardForAssignment(assignment.AssignmentId);

    private void RaiseUpdated() => OnAssignmentsUpdated?.Invoke(GetCurrentAssignmentOrNull(), HasClaimableAssignmentInCache);
}
