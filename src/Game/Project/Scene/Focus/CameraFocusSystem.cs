/*
 * Collects requests for camera looks, from game events or direct calls, and turns the winning
 * category into one sequence for the runner. A request holds only a function that makes its step.
 * ConsumeRegisteredCameraFocusRequests picks the category of highest priority, sorts its requests
 * and moves their steps to _sequenceSteps. RunSequence must follow: it hands that list to the
 * runner, waits for the callback and empties it. AreaTours repeats the two until consuming returns
 * false.
 */
using System.Collections;

namespace Vorn.Project;

/// <summary>
/// Everybody who wants to show the child something asks here. The system keeps the requests by their kind and, when play has a
/// calm moment, picks the kind that matters most and plays its looks as one sequence.
/// </summary>
public sealed class CameraFocusSystem : IProfileSwitchHandler, IDisposable
{
    private const string kSystemPrefix = "CameraFocusSystem:";

    private readonly CameraFocusSequenceRunner _cameraFocusSequenceRunner;
    private readonly CameraFocusSystemConfig _config;
    private readonly PlayTestConfig _playTestConfig;
    private readonly Func<bool> _hasCompletedPopQuizToday;
    private readonly Listening _listening = new();

    /// <summary>In the order in which their first request came: of equals the first wins.</summary>
    private readonly List<(CameraFocusStepCategory Category, List<CamereFocusPriorityAction> Requests)> _categoryFocusActionDatas = [];
    /// <summary>
    /// Filled by consuming and read by the runner while it plays, so it may be emptied only after
    /// the sequence has ended or been aborted.
    /// </summary>
    private readonly List<CameraFocusSequenceRunner.SequenceStep> _sequenceSteps = [];

    /// <summary>A request keeps only the way to make its step.</summary>
    private readonly record struct CamereFocusPriorityAction(
        Func<CameraFocusSequenceRunner.SequenceStep?> StepCreator, CameraFocusStepPriorityId? Priority, bool ContextualStep);

    public CameraFocusSystem(CameraFocusSequenceRunner runner, CameraFocusSystemConfig config, PlayTestConfig playTestConfig, Func<bool> hasCompletedPopQuizToday)
    {
        (_cameraFocusSequenceRunner, _config, _playTestConfig, _hasCompletedPopQuizToday) = (runner, config, playTestConfig, hasCompletedPopQuizToday);
        _listening.To<RegisterSimpleCameraSequenceStep>(request => Register(request.Data, request.IsContextualStep));
        _listening.To<RegisterMultipleSimpleCameraSequenceSteps>(request =>
        {
            foreach (var data in request.Datas)
                Register(data, contextualStep: false);
        });
        _listening.To<RegisterAreaCameraSequenceStep>(RegisterAreaStep);
    }

    /// <summary>
    /// Consuming doesn't look at this, so a caller has to ask first, as AreaTours does.
    /// </summary>
    public bool AllowedToRun => _config.EnablingFtue is null or { IsCompleted: true };
    public bool HasAssignedSequence => _sequenceSteps.Count > 0;
    public bool IsBlockedFromEverythingButFtueCategorySequences => _config.OptionalBlockingFtuePair.IsInValidInterval;

    /// <summary>The next sequence takes over behind a covered screen.</summary>
    public bool IsFirstStepCameraCut
    {
        get
        {
            // Steps already taken decide. Before that, the top request of the category that would
            // win has its step made just to look at it.
            if (_sequenceSteps.Count > 0)
                return _sequenceSteps[0].CameraCut;
            return _categoryFocusActionDatas.Count > 0 && Sorted(FindWinner().Requests).FirstOrDefault().StepCreator?.Invoke() is { CameraCut: true };
        }
    }

    public void Dispose() => _listening.Dispose();

    public void ResetNonPersistedRuntimeState() => Clear();

    /// <summary>Forgets all requests, and ends what plays.</summary>
    public void Clear()
    {
        _cameraFocusSequenceRunner.Abort();
        _categoryFocusActionDatas.Clear();
        _sequenceSteps.Clear();
    }

    /// <summary>For a state that somebody else ends: its sequence must not run on over the next screen. What only waits keeps waiting.</summary>
    public void BreakOff()
    {
        // Steps that were taken but haven't started count too. Clear then also drops the requests
        // that still wait; they are left alone only when nothing is taken or playing.
        if (HasAssignedSequence || _cameraFocusSequenceRunner.IsPlaying)
            Clear();
    }

    public int GetStepPriority(CameraFocusStepPriorityId? priority) => _config.GetStepPriority(priority);

    public void RegisterCameraFocusStep(
        Func<CameraFocusSequenceRunner.SequenceStep?> stepCreator, CameraFocusStepPriorityId? priority, CameraFocusStepCategory? category, bool contextualStep)
    {
        // Must come before the search, so that requests without a category share one list with
        // those that name the default.
        category ??= _config.DefaultCategory;
        var requests = _categoryFocusActionDatas.Find(known => known.Category == category).Requests;
        if (requests == null)
            _categoryFocusActionDatas.Add((category, requests = []));
        requests.Add(new(stepCreator, priority, contextualStep));
    }

    /// <summary>Takes the steps of the kind that wins. False when there is nothing to show, or not now.</summary>
    public bool ConsumeRegisteredCameraFocusRequests()
    {
        if (_playTestConfig is { Enabled: true, SkipCameraFocusSequences: true } || _categoryFocusActionDatas.Count == 0)
            return false;
        var winner = FindWinner();
        // Only the winner is checked, and nothing has been removed yet, so the requests wait for a
        // later call.
        if (IsBlockedFromEverythingButFtueCategorySequences && winner.Category != _config.FtueCategory)
            return false;
        var hasSettings = _config.TryGetCategorySettingsData(winner.Category, out var settings);
        var most = hasSettings && settings.HasMaxSteps ? settings.MaxStepsForCategory : winner.Requests.Count;
        Log.Info($"{kSystemPrefix} running sequence for category {winner.Category.Id}with step count {winner.Requests.Count} and override max count {most}");
        var taken = 0;
        foreach (var request in Sorted(winner.Requests))
        {
            if (Create(request) is not { } step)
            {
                Log.Warning($"{kSystemPrefix} Null step - ignoring");
                continue;
            }
            _sequenceSteps.Add(step);
            // Contextual and null steps don't use up the cap. With a cap of 2 and the order A,
            // contextual B, C, D, the loop takes A, B and C and then stops. A contextual request
            // sorted behind C would be left out as well.
            if (!request.ContextualStep && ++taken >= most)
                break;
        }
        // The whole category goes, with the requests beyond the cap, so that the next call turns
        // to another one. A category without a mapping has default settings and clears nothing
        // else.
        if (settings.ClearsOtherCategories)
            _categoryFocusActionDatas.Clear();
        else
            _categoryFocusActionDatas.Remove(winner);
        // False also when no creator gave a step, though the category is gone by then.
        return _sequenceSteps.Count > 0;
    }

    public IEnumerator RunSequence()
    {
        var isDone = false;
        if (IsFirstStepCameraCut)
            _cameraFocusSequenceRunner.ShowSequenceFromFaded(_sequenceSteps, () => isDone = true);
        else
            _cameraFocusSequenceRunner.ShowSequence(_sequenceSteps, () => isDone = true, _config.CameraSequenceTapToContinueDelay);
        // An aborted runner doesn't call back, so after Clear this waits on until the owner of the
        // routine stops it.
        while (!isDone)
            yield return null;
        _sequenceSteps.Clear();
    }

    /// <summary>None for a look that can't be made, say because its text has a gap that nobody fills. Play and the other looks go on.</summary>
    private static CameraFocusSequenceRunner.SequenceStep? Create(CamereFocusPriorityAction request)
    {
        CameraFocusSequenceRunner.SequenceStep? step = null;
        Guard.Call(() => step = request.StepCreator());
        return step;
    }

    /// <summary>
    /// Callers make sure that a category waits: on an empty list of tuples MaxBy throws.
    /// </summary>
    private (CameraFocusStepCategory Category, List<CamereFocusPriorityAction> Requests) FindWinner() =>
        _categoryFocusActionDatas.MaxBy(known => _config.GetPriorityForStepCategory(known.Category));

    /// <summary>
    /// The sort is stable: requests with priorities 5, 10, 5 come out as 10, then the first 5, then
    /// the second.
    /// </summary>
    private IEnumerable<CamereFocusPriorityAction> Sorted(List<CamereFocusPriorityAction> requests) =>
        requests.OrderByDescending(request => _config.GetStepPriority(request.Priority));

    private void Register(SimpleFocusStepData data, bool contextualStep) =>
        RegisterCameraFocusStep(() => CreateSimpleFocusStep(data), data.PriorityId, data.CategoryOrNull, contextualStep);

    /// <summary>On the evening of a day nobody is sent to doors any more.</summary>
    private void RegisterAreaStep(RegisterAreaCameraSequenceStep request)
    {
        var data = request.Data;
        // The two types form one pattern, so the quiz is asked about for both, and vendors pass at
        // any hour. It is judged on registering: a door that already waits is still shown.
        if (data.HubworldFocusType is HubworldFocusType.Door or HubworldFocusType.Gate && _hasCompletedPopQuizToday())
            return;
        // A gate that is still locked is contextual, so it doesn't take a place from the other
        // looks under the cap.
        RegisterCameraFocusStep(
            () => CreateAreaRelatedSequenceStep(data), data.SimpleFocusStepData.PriorityId, data.SimpleFocusStepData.CategoryOrNull,
            contextualStep: data is { HubworldFocusType: HubworldFocusType.Gate, IsUnlocked: false });
    }

    private static CameraFocusSequenceRunner.SequenceStep? CreateSimpleFocusStep(SimpleFocusStepData data)
    {
        if (data.SequenceStep is not { } step)
        {
            Log.Warning($"{kSystemPrefix} Tried adding a null sequencestep - bailing");
            return null;
        }
        // Added to the caller's own step, behind any callback it has. A look that is broken off
        // before it concludes leaves the tutorial step open.
        if (data.FtueId is { } seen)
            step.OnStepConcluded += seen.Complete;
        return step;
    }

    private CameraFocusSequenceRunner.SequenceStep? CreateAreaRelatedSequenceStep(HubworldFocusStepData data)
    {
        if (CreateSimpleFocusStep(data.SimpleFocusStepData) is not { } step)
            return null;
        // The caller's step keeps its target and cut; text, portrait, music, voice and camera name
        // are replaced. A type without texts throws, which Create turns into a skipped look.
        var texts = _config.HubworldFocusStepConfig;
        (var format, step.Music, step.Voice) = data.HubworldFocusType switch
        {
            HubworldFocusType.Door => (texts.DoorUnlockableMessageFormat, texts.DoorUnlockableAudio, texts.DoorUnlockableVoiceAudio),
            HubworldFocusType.Vendor => (texts.VendorUnlockMessageFormat, texts.VendorUnlockAudio, texts.VendorUnlockVoiceAudio),
            HubworldFocusType.Gate when data.IsUnlocked =>
                (texts.DoorBehindGateUnlockableMessageFormat, texts.DoorBehindGateUnlockableAudio, texts.DoorBehindGateUnlockableVoiceAudio),
            HubworldFocusType.Gate => (texts.GateUnlockableMessageFormat, texts.GateUnlockableAudio, texts.GateUnlockableVoiceAudio),
            _ => throw new ArgumentOutOfRangeException(nameof(data), $"Hubworldfocus type {data.HubworldFocusType} not specified!"),
        };
        (step.Message, step.PortraitTemplate, step.MuteMusic) = (string.Format(format, data.Name), texts.PortraitTemplate, texts.MuteMusic);
        // A name given with the request wins. Otherwise a door takes UnlockCamName, and a vendor
        // or gate UnlockCutCamName.
        step.OverrideCameraName = !string.IsNullOrEmpty(data.OptionalOverrideCameraName) ? data.OptionalOverrideCameraName
            : data.HubworldFocusType == HubworldFocusType.Door ? texts.UnlockCamName : texts.UnlockCutCamName;
        return step;
    }
}
