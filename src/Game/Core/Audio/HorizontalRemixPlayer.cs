/*
 * Chains sections of music over two sources, so that the next can be scheduled while the current
 * one still sounds. Play starts the first section, OnFrame keeps a clock and moves a sync point on
 * in steps of SyncSeconds, and Advance swaps the sources, fades the old one out and schedules the
 * new one against that point. Sections that do not loop advance by themselves near their end;
 * looping ones wait for a call to Advance. OnCreated has to come first, as it sets the beat length
 * and the first source.
 */
namespace Vorn.Core;

/// <summary>One section of a piece of music.</summary>
[AuthoredRecord]
public sealed class HorizontalRemixItem
{
    public AudioClip? music;
    public int lengthInBeats;
    /// <summary>Beats before its first strong one.</summary>
    public int preroll;
    public bool loop;
    /// <summary>Going on from here by request leaves out the next section.</summary>
    public bool interruptNext;
    public Stinger stinger = new();
}

/// <summary>A short piece that leads into a section.</summary>
[AuthoredRecord]
public sealed class Stinger
{
    public AudioClip? music;
    public int preroll;
}

/// <summary>Plays sections of music one after the other on two sources in turn, and changes only on the beat.</summary>
public sealed class HorizontalRemixPlayer : Component
{
    [Authored] private int _bpm = 100;
    [Authored] private int _syncInterval = 4;
    [Authored] private List<HorizontalRemixItem> _items = [];
    [Authored] private bool _playOnStart = true;
    [Authored] private AudioSource _source1 = null!;
    [Authored] private AudioFader _fader1 = null!;
    [Authored] private AudioSource _source2 = null!;
    [Authored] private AudioFader _fader2 = null!;
    [Authored] private AudioSource _stingerSource = null!;

    private int _currentIndex = -1;
    private AudioSource _currentSource = null!;
    private AudioFader _currentFader = null!;
    private double _nextSyncPoint;
    /// <summary>
    /// The point from which OnFrame measures how far the current section has run.
    /// </summary>
    private double _previousSyncPoint;
    private double _time;
    private bool _playing;
    private float _secondsPerBeat;

    /// <summary>
    /// At least one beat, because with a step of 0 the loop in Advance that moves the sync point
    /// would not end.
    /// </summary>
    private int Interval => Math.Max(1, _syncInterval);
    private double SyncSeconds => _secondsPerBeat * Interval;

    protected override void OnCreated()
    {
        _secondsPerBeat = 60f / Math.Max(1, _bpm);
        (_currentSource, _currentFader) = (_source1, _fader1);
    }

    protected override void OnStarted()
    {
        if (_playOnStart)
            Play();
    }

    public void Play()
    {
        if (_items.Count == 0)
            return;
        (_currentIndex, _playing) = (0, true);
        var first = _items[0];
        _currentSource.Clip = first.music;
        _currentSource.Loop = first.loop;
        _time = Sound.Now;
        // At 100 beats a minute a beat is 0.6 seconds, so an interval of 4 and a preroll of 1 put
        // the first point 3 seconds after the start.
        _nextSyncPoint = _previousSyncPoint = _time + SyncSeconds + _secondsPerBeat * first.preroll;
        _currentSource.Play();
        _currentFader.FadeIn();
    }

    public void Stop()
    {
        _playing = false;
        _fader1.FadeOut();
        _fader2.FadeOut();
        _stingerSource.Stop();
    }

    /// <param name="skip">Obeys the section's wish to leave out the next one.</param>
    public void Advance(bool skip)
    {
        if (_currentIndex < 0 || _currentIndex >= _items.Count)
            return;
        // The index may pass the end of the list; that is the finished state, in which both
        // OnFrame and further calls return early.
        _currentIndex += skip && _items[_currentIndex].interruptNext ? 2 : 1;
        var left = _currentFader;
        // Turned off even if no section follows: the old source is then not faded and plays its
        // clip to the end.
        _currentSource.Loop = false;
        (_currentSource, _currentFader) = _currentSource == _source1 ? (_source2, _fader2) : (_source1, _fader1);
        _currentFader.FadeIn();
        if (_currentIndex >= _items.Count)
            return;

        var item = _items[_currentIndex];
        // Moves the point out until the longer lead-in fits. At 100 beats a minute a preroll of 3
        // needs 1.8 seconds, so with an interval of 4 a point 1 second away moves to 3.4.
        while (_nextSyncPoint < _time + _secondsPerBeat * Math.Max(item.preroll, item.stinger.preroll))
            _nextSyncPoint += SyncSeconds;
        left.FadeOut((float)(_nextSyncPoint - _time));
        if (item.preroll < Interval && item.stinger.preroll < Interval)
        {
            _currentSource.Clip = item.music;
            // Starts early by the preroll, so that the first strong beat and not the first sample
            // falls on the sync point. The stinger is placed the same way.
            _currentSource.PlayScheduled(_nextSyncPoint - _secondsPerBeat * item.preroll);
            if (item.stinger.music != null)
            {
                _stingerSource.Clip = item.stinger.music;
                _stingerSource.PlayScheduled(_nextSyncPoint - _secondsPerBeat * item.stinger.preroll);
            }
        }
        _previousSyncPoint = _nextSyncPoint;
        _currentSource.Loop = item.loop;
    }

    protected override void OnFrame()
    {
        if (!_playing || _currentIndex < 0 || _currentIndex >= _items.Count)
            return;
        // Takes the audio clock when it is ahead and adds frame time otherwise, so the time keeps
        // moving when Sound.Now gives the same value twice.
        _time = _time < Sound.Now ? Sound.Now : _time + Time.UnscaledDelta;
        if (_time > _nextSyncPoint)
            _nextSyncPoint += SyncSeconds;
        var item = _items[_currentIndex];
        // With 32 beats, an interval of 4 and no preroll the limit is 27 beats. The distance grows
        // by 4 at a time, so it is first passed at 28.
        if (!item.loop && _nextSyncPoint - _previousSyncPoint > _secondsPerBeat * (item.lengthInBeats - Interval - item.preroll - 1))
        {
            Advance(skip: false);
            _previousSyncPoint = _nextSyncPoint;
        }
    }
}
