using System.Collections;

namespace Vorn.Project;

/// <summary>Shows what an activity is about before the child begins it: each of its lines with the nearest thing that it speaks of.</summary>
public sealed class StartActivitySequence(
    AreaLogicSystem areaLogic, ScreenViewController screenViewController, CameraFocusSequenceRunner runner, PawnController pawn)
{
    /// <summary>Whether the activity has anything to show.</summary>
    public static bool HasSteps(IActivity activity) => activity.Config.ActivityFtue.Steps.Count > 0;

    public IEnumerator Execute(IActivity activity)
    {
        areaLogic.UpdateSpawning();
        screenViewController.NavigateToNone();
        if (!HasSteps(activity))
            yield break;
        var isDone = false;
        runner.ShowSequenceFromFaded([.. activity.Config.ActivityFtue.Steps.Select(step => Create(step, activity.Config))], () => isDone = true);
        while (!isDone)
            yield return null;
    }

    private CameraFocusSequenceRunner.SequenceStep Create(FtueInGameSequenceStep step, ActivityConfig config)
    {
        var target = CameraFocusTarget.FindClosest(step.CameraFocusTargetType, pawn.WorldPosition);
        Log.Info($"ActivitySequence: Target for {step.CameraFocusTargetType?.Name} is {target}");
        return new()
        {
            Message = step.Message,
            OverrideCamera = target?.CameraOverride,
            Target = target?.Target,
            PortraitTemplate = config.MessagePortraitTemplate,
            Voice = step.VoiceAudio,
            CameraCut = step.CameraCut,
        };
    }
}
