/*
 * Holds the authored parts of the settings screen and the two tweens that open and close it. What
 * the controls do comes from SettingsViewController and SettingsAccountActions, which attach their
 * handlers to the buttons and sliders here.
 */
namespace Vorn.Project;

/// <summary>The one settings screen: volumes, the mouse, and what can be done with the account.</summary>
public sealed class SettingsView : ScreenView
{
    [Authored] private Transform? _popupRoot;
    /// <summary>
    /// OutBack runs a little past full size before it settles. Authored values take the place of
    /// these defaults.
    /// </summary>
    [Authored] private EaseConfig _showEase = new() { Ease = Ease.OutBack, Duration = 0.22f };
    [Authored] private EaseConfig _hideEase = new() { Ease = Ease.InQuad, Duration = 0.12f };
    [Authored] public VornButton? CloseButton;
    [Authored] public VornButton? ParentAreaButton;
    [Authored] public VornButton? RegisterButton;
    [Authored] public VornButton? AbandonAccountButton;
    [Authored] public VornButton? ChangeAccountButton;
    [Authored] public VornButton? LogOutButton;
    [Authored] public VornButton? SupportLinkButton;
    [Authored] public Entity? MouseSensitivityElementsParent;
    [Authored] public Entity? UnregisteredElements;
    [Authored] public Entity? SupportLinkParent;
    [Authored] public Label? ProfileNameLabel;
    [Authored] public Label? VersionLabel;
    [Authored] public TermsAndConditionsWidget? TermsAndConditionsWidget;
    [Authored] private Slider? _voiceVolumeSlider;
    [Authored] private Slider? _masterVolumeSlider;
    [Authored] private Slider? _sfxVolumeSlider;
    [Authored] private Slider? _musicVolumeSlider;
    [Authored] private Slider? _mouseSensitivitySlider;

    /// <summary>
    /// The exclamation mark only quiets the compiler: a slider that was not authored comes back as
    /// null and fails where it is first used.
    /// </summary>
    public Slider VoiceVolumeSlider => _voiceVolumeSlider!;
    public Slider MasterVolumeSlider => _masterVolumeSlider!;
    public Slider SFXVolumeSlider => _sfxVolumeSlider!;
    public Slider MusicVolumeSlider => _musicVolumeSlider!;
    public Slider MouseSensitivitySlider => _mouseSensitivitySlider!;

    public override IScreenTransition GetShowingTransition()
    {
        Entity.SetActive(true);
        // Scaling starts from zero, or a popup already at full size would have nothing to grow
        // through.
        _popupRoot!.LocalScale = Vector3.Zero;
        return new TweenScreenTransition(_showEase.ApplyTo(_popupRoot.TweenScale(1, _showEase.Duration)).InRealTime());
    }

    /// <summary>
    /// Shrinks the popup root alone; by default this takes 0.12 seconds, against 0.22 for opening.
    /// </summary>
    public override IScreenTransition GetHidingTransition() =>
        new TweenScreenTransition(_hideEase.ApplyTo(_popupRoot!.TweenScale(0, _hideEase.Duration)).InRealTime());

    public void RebuildUI() => ObjectUtilities.RebuildUiLayout(Entity);
}
