namespace Vorn.Project;

/// <summary>The child tried to open something that needs more word stars.</summary>
public readonly record struct NotEnoughProgressToUnlockEvent(int CurrentStars, int TargetStars) : IGameEvent;

/// <summary>A way from the hub into a district, for whoever has the stars that the area order asks for.</summary>
public sealed class AreaDoor : Component, IWordStarProfileView
{
    [Authored] public AreaConfig? TargetArea;
    [Authored] private PawnTrigger _trigger = null!;

    /// <summary>Who comes back through this door stands here.</summary>
    [Authored] private Transform? _returnPlace;
    [Authored] private Entity? _openElements;
    [Authored] private Entity? _lockedElements;

    private int _stars;

    public int RequiredStars { get; set; }
    public bool IsRequirementMet => _stars >= RequiredStars;

    public void WordStarsChanged(int stars, bool beforeAreaEnter)
    {
        _stars = stars;
        _openElements?.SetActive(IsRequirementMet);
        _lockedElements?.SetActive(!IsRequirementMet);
    }

    protected override void OnCreated() => _trigger.OnPawnEnter += _ => InteractWithDoor();

    private void InteractWithDoor()
    {
        if (!IsRequirementMet)
            new NotEnoughProgressToUnlockEvent(_stars, RequiredStars).Raise();
        else if (TargetArea != null)
            GameSceneController.Instance!.ActivitySystem.AutoStartNextActivity(TargetArea, _returnPlace?.Name, AreaEnteredAction.Door);
    }
}

/// <summary>Switches things by the number of collected word stars.</summary>
public sealed class WordStarRequirementEnabler : Component, IWordStarProfileView
{
    [Authored] public int TargetStars;
    [Authored] public Entity? RequirementMetRoot;
    [Authored] public Hook OnRequirementMet = new();
    [Authored] public Hook OnRequirementNotMet = new();

    private int _currentStars = -1;

    public void WordStarsChanged(int stars, bool beforeAreaEnter)
    {
        if (stars == _currentStars)
            return;
        _currentStars = stars;
        RequirementMetRoot?.SetActive(stars >= TargetStars);
        (stars >= TargetStars ? OnRequirementMet : OnRequirementNotMet).Raise();
    }
}
