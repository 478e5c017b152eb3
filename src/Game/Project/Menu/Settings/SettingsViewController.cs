/*
 * Opens the settings popup from its template and ties its controls to the audio and mouse
 * settings. OnStartedShowing is raised first, which is where SettingsAccountActions adds its
 * buttons. Going back presses the close button, so both ways out share one handler, and the
 * caller's callback takes the view away.
 */
namespace Vorn.Project;

/// <summary>Opens the settings over whatever is on the screen, and wires them anew each time.</summary>
public sealed class SettingsViewController(SettingsView template, ScreenViewController screenViewController, AudioSettingsController audioSettingsController, string versionText)
{
    public event Action<SettingsView>? OnStartedShowing;
    public event Action<SettingsView>? OnStartedClosing;
    public event Action? OnViewFinishedClosing;

    /// <param name="onCloseSettings">The player wants to close; the caller takes the view away.</param>
    public void PopupSettingsView(Action? onCloseSettings) => screenViewController.PopupTemplate(template, view =>
    {
        OnStartedShowing?.Invoke(view);
        view.OnGoBackRequested += () => view.CloseButton!.Press();
        // Keeps the handlers as they are at opening: one added later does not hear this closing,
        // and one removed meanwhile still does.
        var finished = OnViewFinishedClosing;
        view.OnHidden += () => finished?.Invoke();
        // The button works only once the view stands.
        view.OnShown += () => view.CloseButton!.onClick.Add(() =>
        {
            OnStartedClosing?.Invoke(view);
            view.RebuildUI();
            MusicController.Instance?.ExitMenu();
            onCloseSettings?.Invoke();
        });
        view.VersionLabel!.Text = versionText;
        // An anonymous profile leaves the label's authored text as it is.
        if (view.ProfileNameLabel != null && GameSceneController.Instance?.Profile is { IsProfileNameAnonymous: false } profile)
            view.ProfileNameLabel.Text = profile.ProfileName ?? "";
        view.TermsAndConditionsWidget!.Construct();
        MusicController.Instance?.InMenu();
        WireVolume(view.MasterVolumeSlider, MixerType.Master);
        WireVolume(view.SFXVolumeSlider, MixerType.SFX);
        WireVolume(view.MusicVolumeSlider, MixerType.Music);
        WireVolume(view.VoiceVolumeSlider, MixerType.Voice);
        WireMouse(view);
    });

    private void WireVolume(Slider slider, MixerType type)
    {
        // The stored value is set silently and announced before the saving handler is added, so
        // opening the settings saves nothing.
        slider.SetSilently(audioSettingsController.GetMixerVolume(type));
        // What lets the volume be heard takes the first value for the stored one.
        slider.Changed.Raise(slider.Value);
        slider.Changed.Add(value => audioSettingsController.SetVolume(type, value));
    }

    private static void WireMouse(SettingsView view)
    {
        view.MouseSensitivityElementsParent!.SetActive(Pawn.GameInput.DesktopModeEnabled && Pawn.GameInput.Instance != null);
        if (!Pawn.GameInput.DesktopModeEnabled || Pawn.GameInput.Instance is not { } input)
            return;
        // Maps the sensitivity range onto a slider from 0 to 1. With limits of 0.5 and 2.5, a
        // setting of 1 would stand at (1 - 0.5) / 2 = 0.25.
        const float Least = Pawn.GameInput.MinimumMouseSensitivityFactor, Range = Pawn.GameInput.MaximumMouseSensitivityFactor - Least;
        view.MouseSensitivitySlider.SetSilently((input.DesktopMouseSensitivitySetting - Least) / Range);
        // The same sum backwards; the clamp keeps the setting within the limits.
        view.MouseSensitivitySlider.Changed.Add(value => input.DesktopMouseSensitivitySetting = Least + Math.Clamp(value, 0, 1) * Range);
    }
}
