namespace Vorn.Project;

/// <summary>Lets the player hear how loud it is while a volume control is moved.</summary>
public sealed class VolumeControlAudioPlayer : Component
{
    /// <summary>Seconds after the last adjustment.</summary>
    [Authored] private float _playTime = 1;
    [Authored] private AudioFader _fader = null!;
    [Authored] private AudioSource _player = null!;
    [Authored] private List<AudioClip> _clips = [];

    private int _playIndex;
    private float _timeSinceAdjustment = float.MaxValue;
    private bool _hasGottenFirstAdjustment;

    /// <summary>The first call only tells the control's stored value.</summary>
    public void RegisterAdjustment()
    {
        if (_hasGottenFirstAdjustment)
            _timeSinceAdjustment = 0;
        _hasGottenFirstAdjustment = true;
    }

    protected override void OnFrame()
    {
        _timeSinceAdjustment += Time.Delta;
        if (_timeSinceAdjustment > _playTime)
        {
            if (!_fader.Fading && _player.IsPlaying)
                _fader.FadeOut();
        }
        else if (!_player.IsPlaying)
        {
            _playIndex = (_playIndex + 1) % _clips.Count;
            _fader.FadeIn();
            _player.Clip = _clips[_playIndex];
            _player.Play();
        }
    }
}
