namespace Vorn.Project;

public sealed class BuildingAnimationViewController(ScreenViewController screenViewController, BuildingAnimationView template, OnboardingInputData data)
{
    /// <summary>In seconds.</summary>
#if DEBUG
    public float WaitTime => template.WaitTimeInSecondsEditor;
#else
    public float WaitTime => template.WaitTimeInSeconds;
#endif

    public void OpenBuildingAnimationView() =>
        screenViewController.NavigateToTemplate(template, view => view.HeaderLabel.Text = string.Format(view.HeaderFormat, RichText.Escape(data.Name)));
}
