/*
 * Small components that steer the music and the mix. The two zone components act when enabled:
 * they put the same song on "Active" and "Calm", fade both up and ask MusicController for the
 * world mix. SetParameterSettings and SetParameterSettingsBySpeed hand lists of mixer parameters
 * to MusicController, one on request, the other once a body's speed has stayed on one side of a
 * threshold. SetSnapshotOnAwake moves to a snapshot directly, without the controller.
 */
using System.Collections;

namespace Vorn.Core;

/// <summary>Each zone that wakes takes the next song of the list; all zones share the turn.</summary>
public sealed class ZoneMusicAlternater : Component
{
    [Authored] private List<string> _zoneMusicPlaylists = [];

    protected override void OnEnabled()
    {
        if (_zoneMusicPlaylists.Count == 0 || PlaylistPlayer.Instance is not { } playlists)
            return;
        var turn = GameLoop.Current.Get<Turn>();
        // The turn is shared but the lists are not: another zone with a longer list may have left
        // it beyond the end of this one.
        if (turn.Next >= _zoneMusicPlaylists.Count)
            turn.Next = 0;
        var song = _zoneMusicPlaylists[turn.Next++];
        // A song that is already on is not started again, though the turn has moved on all the
        // same.
        if (playlists.Find("Active", warns: false)?.CurrentSong?.Name != song)
        {
            playlists.StartPlaylist("Active", "Active", song);
            playlists.StartPlaylist("Calm", "Calm", song);
        }
        playlists.FadeToVolume("Active", 1, 2);
        playlists.FadeToVolume("Calm", 1, 2);
        MusicController.Instance?.World();
    }

    /// <summary>
    /// Fetched from GameLoop.Current and not kept in a zone, so the count does not go when a zone
    /// does.
    /// </summary>
    private sealed class Turn
    {
        public int Next { get; set; }
    }
}

/// <summary>The song of a zone, or "None" for silence.</summary>
public sealed class ZoneMusicPlayer : Component
{
    [Authored] private string _zoneMusicPlaylist = "None";

    protected override void OnEnabled()
    {
        // When the playlist is already on, neither songs nor volumes are touched. Asking "Active"
        // is enough, as "Calm" is triggered along with it below.
        if (PlaylistPlayer.Instance is not { } playlists || playlists.Find("Active", warns: false)?.CurrentPlaylist?.Name == _zoneMusicPlaylist)
            return;
        // Silence returns before the call to World, so the mix stays as it is.
        if (_zoneMusicPlaylist == "None")
        {
            playlists.StopAll();
            return;
        }
        playlists.TriggerClip("Active", _zoneMusicPlaylist);
        playlists.TriggerClip("Calm", _zoneMusicPlaylist);
        playlists.FadeToVolume("Active", 1, 2);
        playlists.FadeToVolume("Calm", 1, 2);
        MusicController.Instance?.World();
    }
}

/// <summary>Two sets of mixer parameters to change between.</summary>
public sealed class SetParameterSettings : Component
{
    [Authored] private List<ParameterSetting> _enabledSettings = [];
    [Authored] private List<ParameterSetting> _disabledSettings = [];
    [Authored] private float _enabledTransitionLength;
    [Authored] private float _disabledTransitionLength;
    [Authored] private bool _enableOnAwake;

    protected override void OnCreated()
    {
        if (_enableOnAwake)
            SetEnabled(true);
    }

    /// <summary>
    /// Without a MusicController the request is dropped and not kept for later.
    /// </summary>
    public void SetEnabled(bool enabled) => MusicController.Instance?.FadeToParameterSettings(
        enabled ? _enabledSettings : _disabledSettings, enabled ? _enabledTransitionLength : _disabledTransitionLength);
}

/// <summary>Changes the mix when a body has been fast, or slow, for a while.</summary>
public sealed class SetParameterSettingsBySpeed : Component
{
    [Authored] private MusicController? _musicController;
    [Authored] private Body _rigidbody = null!;
    [Authored] private List<ParameterSetting> _highSpeedSettings = [];
    [Authored] private List<ParameterSetting> _lowSpeedSettings = [];
    [Authored] private float _highSpeedTransitionLength;
    [Authored] private float _lowSpeedTransitionLength;
    [Authored] private float _threshold;
    [Authored] private float _timeAboveThresholdBeforeTransition;
    [Authored] private float _timeBelowThresholdBeforeTransition;
    [Authored] private float _cooldown;
    [Authored] private float _initCooldown;
    [Authored] private bool _startOnHighSpeed;
    private bool _transitioning;
    private bool _highSpeed;

    private float Speed => _rigidbody.Velocity.Length();

    protected override void OnStarted()
    {
        Start(Settle());
        _highSpeed = _startOnHighSpeed;
        _musicController ??= MusicController.Instance;
        // Stops OnFrame, so Change is not started without a controller; its use of
        // _musicController relies on this.
        if (_musicController == null)
            Enabled = false;
    }

    // Routines end with the object; a flag that stayed up would stop all later changes.
    protected override void OnDisabled()
    {
        // If only the component was switched off, the object's routines go on and lower the flag
        // themselves.
        if (!Entity.ActiveInScene)
            _transitioning = false;
    }

    protected override void OnFrame()
    {
        // One change at a time, and only away from the side held in _highSpeed. A speed exactly on
        // the threshold starts neither.
        if (Speed > _threshold && !_transitioning && !_highSpeed)
            Start(Change(toHigh: true));
        if (Speed < _threshold && !_transitioning && _highSpeed)
            Start(Change(toHigh: false));
    }

    /// <summary>
    /// Holds the flag up for _initCooldown seconds, so that speeds just after the start do not
    /// change the mix.
    /// </summary>
    private IEnumerator Settle()
    {
        _transitioning = true;
        yield return Wait.Seconds(_initCooldown);
        _transitioning = false;
    }

    private IEnumerator Change(bool toHigh)
    {
        _transitioning = true;
        var wait = toHigh ? _timeAboveThresholdBeforeTransition : _timeBelowThresholdBeforeTransition;
        // Speed is checked every frame: one moment back across the threshold drops the change, and
        // the next try waits from zero. A wait of 0 skips the loop and changes the mix at once.
        for (var t = 0f; t < wait;)
        {
            t += Time.Delta;
            if (toHigh ? Speed < _threshold : Speed > _threshold)
            {
                _transitioning = false;
                yield break;
            }
            yield return null;
        }
        _musicController!.FadeToParameterSettings(
            toHigh ? _highSpeedSettings : _lowSpeedSettings, toHigh ? _highSpeedTransitionLength : _lowSpeedTransitionLength);
        _highSpeed = toHigh;
        // The new side is already noted, but the flag stays up, so the change back cannot even
        // begin to wait until the cooldown is over.
        yield return Wait.Seconds(_cooldown);
        _transitioning = false;
    }
}

public sealed class SetSnapshotOnAwake : Component
{
    [Authored] private MixerSnapshot? _snapshot;
    [Authored] private float _transitionLength;

    protected override void OnCreated() => _snapshot?.TransitionTo(_transitionLength);
}
