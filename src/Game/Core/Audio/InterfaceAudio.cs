/*
 * Ties interface parts to UIAudioManager. The button and toggle components find their control on
 * start and, if the manager is there by then, add a handler that ends in InterfaceAudio.Play;
 * ScreenAudio calls it directly when enabled and disabled. Play stays silent when there is no
 * manager or nothing to play.
 */
namespace Vorn.Core;

/// <summary>Lets a button sound when it is pressed.</summary>
public sealed class UIButtonAudio : Component
{
    [Authored] private VornButton? _button;
    [Authored] private AudioEvent? _event;
    [Authored] private AudioClipEntry? _audioClipOverride;

    /// <summary>
    /// Can be changed after the start as well, since the click handler reads the field at each
    /// press.
    /// </summary>
    public AudioEvent? Event { get => _event; set => _event = value; }

    protected override void OnStarted()
    {
        _button ??= Get<VornButton>();
        if (InterfaceAudio.IsReady(this) && _button != null)
            _button.EffectsOnClick.Add(() => InterfaceAudio.Play(_event, _audioClipOverride));
        else if (_button == null)
            Log.Warning("UIButtonAudio: Missing button reference on " + Name, this);
    }
}

/// <summary>Lets a toggle sound whenever its value changes.</summary>
public sealed class UIToggleAudio : Component
{
    [Authored] private Toggle? _toggle;
    [Authored] private AudioEvent? _event;
    /// <summary>For being turned off; without it both ways sound the same.</summary>
    [Authored] private AudioEvent? _offEvent;
    [Authored] private AudioClipEntry? _audioClipOverride;

    protected override void OnStarted()
    {
        _toggle ??= Get<Toggle>();
        // The fallback belongs to the off side alone, because ?? binds tighter than the
        // conditional: on plays _event, off plays _offEvent or, without one, _event.
        if (InterfaceAudio.IsReady(this))
            _toggle?.Changed.Add(isOn => InterfaceAudio.Play(isOn ? _event : _offEvent ?? _event, _audioClipOverride));
    }
}

/// <summary>A screen that is heard when it comes and when it goes.</summary>
public sealed class ScreenAudio : Component
{
    [Authored] private AudioEvent? _appears;
    [Authored] private AudioEvent? _leaves;

    protected override void OnEnabled() => InterfaceAudio.Play(_appears, null);
    protected override void OnDisabled() => InterfaceAudio.Play(_leaves, null);
}

internal static class InterfaceAudio
{
    /// <summary>
    /// Asked once, on start. After a false no handler is added, so the control stays silent even if
    /// a manager turns up later.
    /// </summary>
    public static bool IsReady(Component hook)
    {
        if (UIAudioManager.Instance != null)
            return true;
        Log.Error("Missing GlobalAudioClipPlayer instance", hook);
        return false;
    }

    public static void Play(AudioEvent? audioEvent, AudioClipEntry? clipOverride)
    {
        if (UIAudioManager.Instance is not { } player)
            return;
        if (audioEvent is null && clipOverride is null)
            return;
        // The clip entry is heard only when no event is set.
        if (audioEvent is null)
            player.PlayOneShot(clipOverride);
        else
            player.PlayOneShotEvent(audioEvent, interruptGroup: false);
    }
}
