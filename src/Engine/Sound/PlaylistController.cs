namespace Vorn.Engine;

/// <summary>One music player among several: plays one song of a playlist at a time and blends into the next.</summary>
[AuthoredRecord]
public sealed class PlaylistController
{
    private readonly Deck[] _decks = new Deck[2];
    private int _current;
    private float _fadeFrom, _fadeTo, _fadeSeconds, _fadeTime;

    public string Name = "";
    public MixerGroup? Output;

    /// <summary>Where fades of this controller have arrived, 0 to 1.</summary>
    public float Volume = 1;

    public Playlist? CurrentPlaylist { get; private set; }
    public Song? CurrentSong { get; private set; }

    internal void SetUp(Entity host)
    {
        for (var i = 0; i < _decks.Length; i++)
        {
            var source = host.Add<AudioSource>();
            (source.Output, source.Loop) = (Output, true);
            _decks[i] = new(source);
        }
        (_fadeTo, _fadeTime, _fadeSeconds) = (Volume, 0, 0);
    }

    internal void FadeTo(float volume, float seconds)
    {
        (_fadeFrom, _fadeTo, _fadeSeconds, _fadeTime) = (Volume, volume, seconds, 0);
        if (seconds <= 0)
            Volume = volume;
    }

    /// <summary>Out of silence a song begins at once; over another one it fades in while that one fades out.</summary>
    internal void Play(Playlist playlist, Song song, double at, float crossFade)
    {
        var wasPlaying = _decks[_current].IsUp;
        _decks[_current].Turn(to: 0, crossFade);
        _current = 1 - _current;
        (CurrentPlaylist, CurrentSong) = (playlist, song);
        _decks[_current].Start(song.Clip, at, wasPlaying ? crossFade : 0);
        _decks[_current].Frame(0, Volume);
    }

    internal void Stop(float fade)
    {
        foreach (var deck in _decks)
            deck.Turn(to: 0, fade);
        (CurrentPlaylist, CurrentSong) = (null, null);
    }

    internal void Frame(float seconds)
    {
        if (Volume != _fadeTo)
        {
            _fadeTime += seconds;
            Volume = _fadeTime >= _fadeSeconds ? _fadeTo : float.Lerp(_fadeFrom, _fadeTo, _fadeTime / _fadeSeconds);
        }
        foreach (var deck in _decks)
            deck.Frame(seconds, Volume);
    }

    /// <summary>One of the two sources that take turns.</summary>
    private sealed class Deck(AudioSource source)
    {
        private float _level;
        private float _goal;
        private float _speed;

        public bool IsUp => _goal > 0 && source.IsPlaying;

        public void Start(AudioClip? clip, double at, float fade)
        {
            source.Stop();
            source.Clip = clip;
            (_level, _goal, _speed) = (fade > 0 ? 0 : 1, 1, fade > 0 ? 1 / fade : 0);
            source.PlayScheduled(at);
        }

        public void Turn(float to, float fade) => (_goal, _speed) = (to, fade > 0 ? 1 / fade : float.MaxValue);

        public void Frame(float seconds, float volume)
        {
            if (_level != _goal)
                _level += Math.Clamp(_goal - _level, -_speed * seconds, _speed * seconds);
            if (_level <= 0 && _goal <= 0 && source.IsPlaying)
                source.Stop();
            // Two songs at half the power each are as loud as one.
            source.Volume = volume * MathF.Sin(_level * MathF.PI / 2);
        }
    }
}
