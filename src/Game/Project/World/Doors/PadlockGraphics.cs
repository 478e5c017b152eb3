using System.Collections;

namespace Vorn.Project;

/// <summary>The padlock on doors, gates and shops: it hangs, hops once it can be opened, and bursts.</summary>
public sealed class PadlockGraphics : Component
{
    public const string kUnlockableTrigger = "Unlockable";
    public const string kUnlockTrigger = "Unlock";

    /// <summary>Somebody rattles at it in vain.</summary>
    private const string ShakeTrigger = "Shake";

    [Authored] private Animator _animator = null!;

    /// <summary>Seconds from the press until it counts as open.</summary>
    [Authored] private float _animationTime = 2;
    [Authored] private Entity? _enableObjectOnUnlock;
    [Authored] private AudioFader? _audioFader;
    [Authored] private PadlockAudio? _audio;

    /// <summary>Near a lock that wants to be opened the music steps back.</summary>
    [Authored] private DuckingObject? _musicDuckingSettings;
    [Authored] private Entity? _collider;
    [Authored] private Entity? _staticMeshes;
    [Authored] private Entity? _animatedMeshes;

    /// <summary>The way is free.</summary>
    [Authored] private Hook _onOpened = new();

    private bool _unlocked;

    public void TriggerUnlockable()
    {
        if (_unlocked)
            return;
        ShowAnimated(true);
        _animator.SetTrigger(kUnlockableTrigger);
        if (_musicDuckingSettings != null)
            MusicController.Instance?.RegisterDuckingObject(_musicDuckingSettings);
        _audioFader?.FadeIn();
    }

    /// <summary>For designers: it opens, and that is all.</summary>
    public void Unlock() => TriggerUnlock(null);

    public void TriggerUnlock(Action? onAnimationTimePassed)
    {
        _unlocked = true;
        _audio?.UnlockSound();
        _enableObjectOnUnlock?.SetActive(true);
        StopDucking();
        ShowAnimated(true);
        Start(Open(onAnimationTimePassed));
        _audioFader?.FadeOut();
    }

    public void TriggerLocked()
    {
        ShowAnimated(false);
        StopDucking();
    }

    /// <summary>It was open before anybody came.</summary>
    public void TriggerUnlockNoFX()
    {
        _unlocked = true;
        StopDucking();
    }

    public void Shake() => _animator.SetTrigger(ShakeTrigger);

    protected override void OnDisabled()
    {
        StopDucking();
        _audioFader?.Entity.SetActive(false);
    }

    private IEnumerator Open(Action? onAnimationTimePassed)
    {
        // Or it would hop on after it has burst.
        _animator.ResetTrigger(kUnlockableTrigger);
        _animator.SetTrigger(kUnlockTrigger);
        for (var elapsed = 0f; elapsed <= _animationTime; elapsed += Time.Delta)
            yield return null;
        _collider?.SetActive(false);
        _onOpened.Raise();
        onAnimationTimePassed?.Invoke();
    }

    private void ShowAnimated(bool animated)
    {
        _staticMeshes?.SetActive(!animated);
        _animatedMeshes?.SetActive(animated);
    }

    private void StopDucking()
    {
        if (_musicDuckingSettings != null)
            MusicController.Instance?.RemoveDuckingObject(_musicDuckingSettings);
    }
}
