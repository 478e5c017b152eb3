namespace Vorn.Core;

/// <summary>One way to sign in; onboarding screens make and fill one for each school service.</summary>
public sealed class MainButtonOnboarding : Component
{
    [Authored] public VornButton? VornButton;
    [Authored] public Label? Label;
    [Authored] public Image? Icon;
}
