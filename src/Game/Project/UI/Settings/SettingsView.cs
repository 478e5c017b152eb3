/*
 * Hands the authored buttons, labels and sliders of the settings popup to other code, and animates
 * the popup itself. Showing and hiding both run Scale, which sizes _popupRoot over time by the
 * curve it is given.
 */
using System.Collections;

namespace Vorn.Project;

/// <summary>The one settings screen: volumes, the mouse, and what can be done with the account.</summary>
public sealed class SettingsView : ScreenView
{
    [Authored] private Transform? _popupRoot;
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
    [Authored] private Slider? _voiceVolumeSlider;
    [Authored] private Slider? _masterVolumeSlider;
    [Authored] private Slider? _sfxVolumeSlider;
    [Authored] private Slider? _musicVolumeSlider;
    [Authored] private Slider? _mouseSensitivitySlider;

    /// <summary>
    /// These accessors promise a slider without checking for null, so each one has to be assigned
    /// in the authored screen before it is used.
    /// </summary>
    public Slider VoiceVolumeSlider => _voiceVolumeSlider!;
    public Slider MasterVolumeSlider => _masterVolumeSlider!;
    public Slider SFXVolumeSlider => _sfxVolumeSlider!;
    public Slider MusicVolumeSlider => _musicVolumeSlider!;
    public Slider MouseSensitivitySlider => _mouseSensitivitySlider!;

    public override IScreenTransition GetShowingTransition()
    {
        // Comes first, so that the routine is started on an active entity.
        Entity.SetActive(true);
        return new RoutineScreenTransition(Start(Scale(0.22f, PopIn.OutBack)));
    }

    /// <summary>
    /// The share runs from 0 to 1, so the size falls from 1 to 0.
    /// </summary>
    public override IScreenTransition GetHidingTransition() => new RoutineScreenTransition(Start(Scale(0.12f, static share => 1 - share)));

    private IEnumerator Scale(float seconds, Func<float, float> size)
    {
        for (var time = 0f; time < seconds; time += Time.UnscaledDelta)
        {
            _popupRoot!.LocalScale = new(size(time / seconds));
            yield return null;
        }
        // The loop ends before the share reaches 1: at 0.1 seconds a frame and 0.22 in all it sets
        // the sizes for 0, 0.45 and 0.91. This step sets the exact end size.
        _popupRoot!.LocalScale = new(size(1));
    }

    public void RebuildUI() => ObjectUtilities.RebuildUiLayout(Entity);
}
