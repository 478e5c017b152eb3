namespace Vorn.Project;

/// <summary>A gate of a race track.</summary>
public sealed class RaceTrackCheckPoint : Component
{
    [Authored] public Hook OnCheckPointEntered = new();
    [Authored] public Hook OnCheckPointBecameNextTarget = new();
    [Authored] public Entity CheckpointModel = null!;
    [Authored] public PawnTrigger PawnTrigger = null!;

    /// <summary>Seen while this gate is the one to run through.</summary>
    [Authored] private List<Entity> _currentTargetFeedbackElements = [];

    /// <summary>Seen while it is the one after that.</summary>
    [Authored] private List<Entity> _nextTargetFeedbackElements = [];

    public void SetFeedback(bool isCurrentTarget, bool isNextTarget, bool modelEnabled)
    {
        _currentTargetFeedbackElements.ForEach(element => element.SetActive(isCurrentTarget));
        _nextTargetFeedbackElements.ForEach(element => element.SetActive(isNextTarget));
        if (isNextTarget)
            OnCheckPointBecameNextTarget.Raise();
        CheckpointModel.SetActive(modelEnabled);
    }

    public void SetTriggerActiveState(bool active) => PawnTrigger.Entity.SetActive(active);

    /// <summary>Shows the way to this gate.</summary>
    public void AddGuide(Entity guide)
    {
        guide.SetActive(false);
        _currentTargetFeedbackElements.Add(guide);
    }

    protected override void OnCreated() => PawnTrigger.OnPawnEnter += PawnEntered;

    protected override void OnRemoved() => PawnTrigger.OnPawnEnter -= PawnEntered;

    private void PawnEntered(PawnController pawn) => OnCheckPointEntered.Raise();
}
