/*
 * Stores the state of each tutorial step in the profile document and sets off what follows from
 * it. SetFtueState is the central path: it writes the state, gives the gifts tied to it, raises
 * OnFtueStateChanged and reports a first completion to analytics. Catching up and most debug
 * methods go through it, so they have the same effects; DebugClearFtueState writes to the document
 * directly. The order of steps, the gifts and the attribution events come from the FTUE config.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>How far the child is with each step of the tutorial, and what the steps give.</summary>
public sealed class FtueProfileController(
    GameConfigService gameConfig, IProfileStorage<ProfileStateDocument> storage, ProjectAnalytics analytics, ItemProfileHelper itemHelper)
{
    private const string LogPrefix = "FtueProfileController:";

    public event Action<string, FtueStateType>? OnFtueStateChanged;

    private FtueConfig Config => gameConfig.Value.Ftue;
    /// <summary>
    /// Built anew on each read: the catchup steps in their order, then the side steps.
    /// DebugStepThroughFtue relies on that order.
    /// </summary>
    private List<FtueId> AllSteps => [.. Config.CatchupOrder, .. Config.SideSteps];

    public bool HasCompletedCharacterSelectFtue => GetFtueState(Config.CharacterSelectionFtueId) == FtueStateType.Completed;

    /// <summary>
    /// A null id or a profile that isn't loaded gives None, so this can be asked before loading.
    /// </summary>
    public FtueStateType GetFtueState(FtueId? id) => id is null ? FtueStateType.None : storage.Value?.FtueStates.GetValueOrDefault(id.Id) ?? FtueStateType.None;

    /// <param name="context">How it came about, for analytics.</param>
    public void SetFtueState(FtueId? id, FtueStateType state, string? context)
    {
        if (id is null)
        {
            Log.Error("FtueProfileController::SetFtueState FtueId is null. Can't set state");
            return;
        }
        if (storage.Value is not { } document)
        {
            Log.Info("FtueProfileController::SetFtueState Profile storage|FtueStates is null. Can't set state. This shouldn't happen, profile flow investigation required.");
            return;
        }
        // Has to be read before the new state is written, or a first completion couldn't be told
        // from a repeated one.
        var before = GetFtueState(id);
        Log.Info(before == state
            ? $"{LogPrefix}:SetFtueState '{state}' has already been set for '{id.Id}'"
            : $"{LogPrefix}:SetFtueState Setting '{id.Id}' to '{state}' with context '{context}'");
        // Setting the same state again still writes it, goes through the gifts and raises the
        // event. Gifts come before the event, so listeners find them in the profile. Only the
        // report depends on the change: Initiated to Completed reports, Completed to Completed
        // doesn't.
        document.FtueStates[id.Id] = state;
        GiveItems(id, state);
        OnFtueStateChanged?.Invoke(id.Id, state);
        if (state == FtueStateType.Completed && before != FtueStateType.Completed)
            Report(id, context);
    }

    public void NotifyAllFtueChanged()
    {
        // Works on a copy, because a listener may set a further step, and adding to the dictionary
        // during the loop would throw.
        foreach (var (id, state) in storage.Value!.FtueStates.ToArray())
            OnFtueStateChanged?.Invoke(id, state);
    }

    /// <summary>Whoever has completed a later step needs none of those before it.</summary>
    public void CompleteCatchupFtues()
    {
        var order = Config.CatchupOrder;
        // With steps A, B, C, D and only C completed, last is 2, so A and B are caught up. C is
        // done already and D stays as it is. Without any completed step the result is -1 and there
        // is nothing to do.
        var last = order.FindLastIndex(step => GetFtueState(step) == FtueStateType.Completed);
        if (last < 0)
            return;
        Log.Info($"{LogPrefix} Checking FTUE catchup to {order[last].Id} ({last})");
        foreach (var step in order.Take(last))
        {
            if (GetFtueState(step) == FtueStateType.Completed)
                continue;
            Log.Info($"{LogPrefix} Catching up with ftue {step.Id}");
            // A step that was never begun passes through Initiated first, so gifts and listeners
            // tied to that state aren't skipped. One that is already under way goes straight to
            // Completed.
            if (GetFtueState(step) == FtueStateType.None)
                SetFtueState(step, FtueStateType.Initiated, null);
            SetFtueState(step, FtueStateType.Completed, null);
        }
    }

    public void DebugClearFtueState()
    {
        // The ids are copied before the clearing, since afterwards nothing would be left to tell
        // the listeners about.
        var ids = storage.Value!.FtueStates.Keys.ToArray();
        storage.Value.FtueStates.Clear();
        foreach (var id in ids)
            OnFtueStateChanged?.Invoke(id, FtueStateType.None);
    }

    public void DebugStepThroughFtue()
    {
        var order = AllSteps;
        // With nothing completed, -1 + 1 starts at the first step. After the last step is
        // completed, next equals the count and the method returns.
        var next = order.FindLastIndex(step => GetFtueState(step) == FtueStateType.Completed) + 1;
        if (next >= order.Count)
            return;
        var step = order[next];
        var place = $"FTUE Step: {step.Id} (Step {next} out of {order.Count})";
        // A step takes two calls: the first moves it from None to Initiated, the second to
        // Completed, and only then does the next call reach the following step.
        var (verb, state) = GetFtueState(step) == FtueStateType.None ? ("Initiating", FtueStateType.Initiated) : ("Completing", FtueStateType.Completed);
        Log.Info($"{LogPrefix} Stepping through {place}");
        Log.Info($"{LogPrefix} {verb} {place}");
        SetFtueState(step, state, null);
    }

    public void DebugFinishFtue()
    {
        // The added steps are named singly in the config and may be null. Each step goes directly
        // to Completed, so gifts meant for Initiated are not given on this path.
        foreach (var step in AllSteps.Concat([Config.CharacterSelectionFtueId, Config.AttackFtue, Config.GoonFtueConfig.GoonEncounterFtueId]))
            if (step is not null)
                SetFtueState(step, FtueStateType.Completed, null);
    }

    public void DebugLogCompletedCatchupFtues()
    {
        var order = Config.CatchupOrder;
        var last = order.FindLastIndex(step => GetFtueState(step) == FtueStateType.Completed);
        if (last < 0)
        {
            Log.Info($"{LogPrefix} No Ftues in catchup order completed");
            return;
        }
        Log.Info($"{LogPrefix} Checking FTUE completed in catchup, up to {order[last].Id} ({last})");
        // Take(last) leaves out the last completed step itself, which the line before has already
        // named. The steps listed may be in any state.
        Log.Info($"{LogPrefix} FTUEs completed: \n{string.Concat(order.Take(last).Select(step => $"{step.Id} has state: {GetFtueState(step)} \n"))}");
    }

    /// <summary>On every call; what the child can have once it doesn't get twice.</summary>
    private void GiveItems(FtueId id, FtueStateType state)
    {
        foreach (var gift in Config.FtueItems)
            if (gift.Id == id && gift.TargetState == state)
                foreach (var item in gift.Items)
                    itemHelper.AddItem(item.AsItemValue, addBadge: true);
    }

    private void Report(FtueId id, string? context)
    {
        // Called once the state is stored and only on the change to Completed. One step can have
        // several attribution events, and each match is sent.
        analytics.IngameOnboarding(id.Id, context);
        foreach (var attribution in Config.AttributionEvents)
            if (attribution.Id == id)
                analytics.AttributionCustomEvent(attribution.AttributionEventName);
    }
}
