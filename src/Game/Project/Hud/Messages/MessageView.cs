using System.Collections;

namespace Vorn.Project.Messages;

/// <summary>One message: shows for its time, then it is gone.</summary>
public class MessageView : Component
{
    [Authored] public AudioEvent? AudioEvent;
    [Authored] private float _duration = 4;
    /// <summary>Silent while something more important than <see cref="_optionalPriority"/> is being said.</summary>
    [Authored] private bool _useOptionalPriority;
    [Authored] private VoiceOverPriority _optionalPriority;
    [Authored] private Label? _description;
    [Authored] public MessageType? DebugMessageType;

    /// <summary>In less time nobody has noticed it, let alone read it.</summary>
    private const float SecondsToSee = 0.5f;

    private float _timer;

    public bool WasSeen => _timer >= SecondsToSee;

    public void PrepareWithText(string messageText)
    {
        if (_description != null)
            _description.Text = messageText;
    }

    /// <summary>What the child has just achieved in the area, and what that brings.</summary>
    /// <param name="wasRewardUnownedPriorToCompletion">Otherwise something else takes the place of the area's own prize.</param>
    public void PrepareWithArea(GameScene scene, AreaConfig area, bool wasRewardUnownedPriorToCompletion)
    {
        var progression = area.ProgressionConfig!;
        var widget = Instantiate(progression.LevelProgressionWidget!, Transform).Get<LevelProgressionWidget>()!;
        if (area.AreaProgressionType != LevelProgressType.Standard)
        {
            widget.InitializeAsInLevelPopupNoProgress();
            return;
        }
        var (progress, required) = (scene.Profile.Area.GetAreaProgress(area), progression.AmountOfProgressRequiredToCompleteArea);
        if (scene.Words.HasCompletedAvailableWordActivities)
        {
            widget.InitializeAsInLevelPopupNighttime(progress, required);
            return;
        }
        var reward = progress <= required && !wasRewardUnownedPriorToCompletion ? scene.Config.AreaProgressRewardsConfig.FallbackReward : area.AreaCompletionReward;
        widget.InitializeAsInLevelPopup(progress, required, reward.Item!, reward.Amount, scene.Config);
    }

    public void DebugShowMessage() => new ShowMessageEvent { MessageType = DebugMessageType, MessageTemplate = Entity }.Raise();

    public virtual IEnumerator ShowRoutine()
    {
        Entity.SetActive(true);
        if (!_useOptionalPriority || VoiceOverAudioController.Instance is not { } voice || voice.CurrentClipPriority <= _optionalPriority)
            AudioEvent?.PlayOneShot();
        for (_timer = 0; _timer < MathF.Max(0.05f, _duration); _timer += Time.Delta)
            yield return null;
        Destroy(Entity);
    }
}
