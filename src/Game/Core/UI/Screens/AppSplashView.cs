namespace Vorn.Core;

/// <summary>The first picture, with the version of the game.</summary>
public sealed class AppSplashView : ScreenView
{
    [Authored] public Label? VersionText;

    public override void Shown()
    {
        base.Shown();
        Surroundings.AreCovered = true;
    }

    public override void Hidden()
    {
        base.Hidden();
        Surroundings.AreCovered = false;
    }
}
