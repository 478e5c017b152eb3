using System.Collections;

namespace Vorn.Project;

/// <summary>
/// The speech bubble of tutorials and camera sequences. A message may wait for any press before the game goes on;
/// a newer message takes the place of one that waits, and its callback with it.
/// </summary>
public sealed class FtueMessageHudView : Component
{
    [Authored] private Label? _label;
    [Authored] private Entity? _root;
    [Authored] private LayoutGroup? _panelLayout;
    [Authored] private Transform? _iconParent;
    [Authored] private Transform? _backGroundParent;
    [Authored] private Entity? _messageBubble;
    [Authored] private CanvasGroup? _canvasGroup;
    [Authored] private Entity? _tapToContinueRoot;
    [Authored] private CanvasGroup? _tapToContinueCanvasGroup;
    [Authored] private float _fadeDuration = 1;
    [Authored] private Hook _onFadeStarted = new();
    [Authored] private float _tapToContinueDelay = 1;
    [Authored] private Hook _onTapToContinueShown = new();
    [Authored] private Hook _onTapToContinue = new();

    private Entity? _imageInstance, _iconInstance;
    private Routine? _fadeout, _promptFade, _tapToContinueRoutine, _rebuildRoutine;

    /// <summary>The player must stand still now.</summary>
    public event Action? OnStartedShowingWithTapRequirement;

    public bool IsShowing => _root is { Active: true };

    public void Construct() => HideMessageImmediately();

    /// <param name="tapToContinueDelayOverride">Seconds; 0 or less for the bubble's own delay.</param>
    public void ShowMessage(string message, Entity? imageTemplate, Entity? iconOverrideTemplate, bool requireTapToContinue, AudioEvent? voiceAudioEvent, Action? onStepFinished,
        float tapToContinueDelayOverride = -1, bool reverseAlignment = false)
    {
        _fadeout?.Stop();
        _panelLayout!.Reversed = reverseAlignment;
        _messageBubble?.SetActive(iconOverrideTemplate == null);
        _canvasGroup!.BlocksPointer = true;
        _tapToContinueRoot!.SetActive(requireTapToContinue);
        _promptFade?.Stop();
        _tapToContinueCanvasGroup!.Entity.SetActive(requireTapToContinue);
        _tapToContinueCanvasGroup.Alpha = 0;
        _root!.SetActive(true);
        _panelLayout.Entity.SetActive(message != "");
        _label!.Text = message;
        _canvasGroup.Alpha = 1;
        // Two voices at once are none: who arrives may be spoken to by several, or still hear what its last word means.
        if (voiceAudioEvent != null)
            VoiceOverAudioController.SilenceEverybody();
        voiceAudioEvent?.PlayOneShot();
        Remove(_iconInstance);
        Remove(_imageInstance);
        _imageInstance = imageTemplate == null ? null : Instantiate(imageTemplate, _backGroundParent);
        _iconInstance = iconOverrideTemplate == null ? null : Instantiate(iconOverrideTemplate, _iconParent);
        _rebuildRoutine?.Stop();
        _rebuildRoutine = Routine.Run(Rebuild());
        _tapToContinueRoutine?.Stop();
        if (!requireTapToContinue)
        {
            onStepFinished?.Invoke();
            return;
        }
        _tapToContinueRoutine = Routine.Run(WaitForTap(tapToContinueDelayOverride > 0 ? tapToContinueDelayOverride : _tapToContinueDelay, onStepFinished));
        OnStartedShowingWithTapRequirement?.Invoke();
    }

    /// <summary>A press afterwards still ends a step that waits for one.</summary>
    public void HideMessage()
    {
        if (!IsShowing)
            return;
        _fadeout?.Stop();
        _onFadeStarted.Raise();
        _canvasGroup!.BlocksPointer = false;
        _fadeout = Routine.Run(FadeOut());
    }

    public void HideMessageImmediately()
    {
        _fadeout?.Stop();
        _root?.SetActive(false);
    }

    protected override void OnRemoved()
    {
        _fadeout?.Stop();
        _promptFade?.Stop();
        _rebuildRoutine?.Stop();
        _tapToContinueRoutine?.Stop();
    }

    /// <summary>Out of sight at once: the next picture is not to stand beside it for a frame.</summary>
    private static void Remove(Entity? picture)
    {
        picture?.SetActive(false);
        Destroy(picture);
    }

    private IEnumerator Rebuild()
    {
        yield return Wait.EndOfFrame;
        ObjectUtilities.RebuildUiLayout(_root!);
    }

    private IEnumerator FadeOut()
    {
        yield return Fade(_canvasGroup!, 0);
        _root!.SetActive(false);
    }

    // The routine is nobody's but its own: the bubble may be switched off with the HUD and come back.
    private IEnumerator WaitForTap(float delay, Action? onStepFinished)
    {
        while (!Entity.ActiveInScene)
            yield return null;
        yield return Wait.Seconds(delay);
        _onTapToContinueShown.Raise();
        _promptFade = Routine.Run(Fade(_tapToContinueCanvasGroup!, 1));
        // The press that closes a popup above it has answered that one only.
        var isCovered = true;
        while (isCovered || !Entity.ActiveInScene || !Input.AnyPressed)
        {
            isCovered = ScreenViewController.Instance.ActivePopupsCount > 0;
            yield return null;
        }
        _promptFade.Stop();
        _promptFade = Routine.Run(Fade(_tapToContinueCanvasGroup!, 0));
        _onTapToContinue.Raise();
        MusicController.Instance?.StopAllVoice();
        HideMessage();
        onStepFinished?.Invoke();
    }

    private IEnumerator Fade(CanvasGroup group, float alpha)
    {
        var start = group.Alpha;
        for (var time = 0f; time < _fadeDuration && Alive(group); time += Time.Delta)
        {
            group.Alpha = float.Lerp(start, alpha, time / _fadeDuration);
            yield return null;
        }
        group.Alpha = alpha;
    }
}
