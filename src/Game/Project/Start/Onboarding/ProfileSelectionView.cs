namespace Vorn.Project;

/// <summary>Lets the parent pick one of the account's children.</summary>
public sealed class ProfileSelectionView : ScreenView
{
    /// <summary>As many children as there are widgets can be picked.</summary>
    [Authored] public OnboardingProfileWidget[] profileButtonWidgets = [];
}

public sealed class OnboardingProfileWidget : Component
{
    [Authored] public VornButton SelectProfileButton = null!;
    [Authored] public Label ProfileNameLabel = null!;
}
