namespace Vorn.Project;

/// <summary>The child tried to open something that needs more word stars.</summary>
public readonly record struct NotEnoughProgressToUnlockEvent(int CurrentStars, int TargetStars) : IGameEvent;

/// <summary>"6/10": how many word stars there are, and how many something wants. Its owner says how many.</summary>
public sealed class WordStarRequirementDisplay : Component, IWordStarProfileView
{
    [Authored] public int TargetStars;
    [Authored] public string DisplayTextFmt = "{0}/{1}";
    [Authored] public Label? RequirementLabel;
    [Authored] public Color RequirementMetLabelColor = Color.White;
    [Authored] public Color RequirementNotMetLabelColor = Color.White;
    [Authored] public Entity? RequirementMetRoot;

    /// <summary>An open lock on it says that there are stars enough, a closed one that it is too early.</summary>
    [Authored] private WorldArMarker? _lockMarker;

    public bool IsRequirementMet { get; private set; }
    public int CurrentStars { get; private set; }

    public void WordStarsChanged(int stars, bool beforeAreaEnter)
    {
        (CurrentStars, IsRequirementMet) = (stars, stars >= TargetStars);
        RequirementMetRoot?.SetActive(IsRequirementMet);
        _lockMarker?.SetIcon(Sprite.FindIcon(IsRequirementMet ? "unlock" : "lock")!);
        if (RequirementLabel == null)
            return;
        RequirementLabel.Text = string.Format(DisplayTextFmt, Math.Min(stars, TargetStars), TargetStars);
        RequirementLabel.Color = IsRequirementMet ? RequirementMetLabelColor : RequirementNotMetLabelColor;
    }

    public void RaiseNotEnoughProgressEvent() => new NotEnoughProgressToUnlockEvent(CurrentStars, TargetStars).Raise();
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
