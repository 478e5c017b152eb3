using System.Numerics;

namespace Vorn.Engine;

/// <summary>
/// All that is heard in the running loop. With a sound device the device's clock drives the mixing; without one, and in
/// tests, every frame mixes as much sound as it lasts, so that nothing depends on whether somebody listens.
/// </summary>
public static class Sound
{
    /// <summary>Seconds of sound since the start: the clock for exact starts. It stands still within a frame.</summary>
    public static double Now => Current.Now;

    /// <summary>Told every mixed block: 48 kHz, left and right by turns. With a device this is the device's own thread.</summary>
    public static event Action<ReadOnlySpan<float>> Mixed
    {
        add => Current.Mixer.Mixed += value;
        remove => Current.Mixer.Mixed -= value;
    }

    /// <summary>Plays through the loudspeakers from now on, or from when there are some. Until then everything goes on unheard.</summary>
    public static void Open() => Current.Open();

    public static void Close() => Current.Dispose();

    /// <summary>None without an enabled listener.</summary>
    internal static ListenerPlace? Place => Current.Place;

    internal static SoundMixer Mixer => Current.Mixer;

    internal static List<AudioListener> Listeners => Current.Listeners;

    /// <summary>The source has something to play and wants to be steered in every frame.</summary>
    internal static void Steer(AudioSource source)
    {
        if (!Current.Sources.Contains(source))
            Current.Sources.Add(source);
    }

    /// <summary>Begins to read the clip. A long one is given back some time after it was last heard: music takes 10 MB a piece.</summary>
    internal static void Prepare(AudioClip clip)
    {
        clip.LastHeard = Time.RealNow;
        clip.Prepare();
        if (clip.Length > State.LongClip && !Current.LongClips.Contains(clip))
            Current.LongClips.Add(clip);
    }

    internal static Bus? BusOf(MixerGroup? group)
    {
        if (group?.Mixer is { } mixer)
            Use(mixer);
        return group?.Mixer == null ? null : group.Bus;
    }

    /// <summary>Connects a mixer's groups to the output, once.</summary>
    internal static void Use(AudioMixer mixer)
    {
        var mixers = Current.Mixers;
        if (mixers.Contains(mixer))
            return;
        mixers.Add(mixer);
        mixer.Settle();
        mixer.Update();
        Current.Mixer.SetBuses(mixers.SelectMany(known => known.Connect()));
    }

    private static State Current => GameLoop.Current.Get<State>();

    private sealed class State : IDisposable
    {
        public const float LongClip = 10;
        private const double KeepSeconds = 30;

        /// <summary>A device that asks for no sound for so long has gone away.</summary>
        private const double LongestSilence = 1;
        private const double SecondsBetweenSearches = 10;

        /// <summary>A fresh one takes its time before it asks for the first time.</summary>
        private const double SecondsToBegin = 2;

        /// <summary>A device that has gone doesn't always let go of who closes it.</summary>
        private static readonly TimeSpan LongestFarewell = TimeSpan.FromSeconds(1);

        private readonly float[] _unheard = new float[SoundMixer.Rate / 10 * 2];
        private double _debt;
        private long _lastClock;
        private double _lastMoved, _lastSearch;
        private int _lastAsked;

        /// <summary>Says at last whether there is a device again. It may never do so.</summary>
        private Task<bool>? _search;
        private Vector3 _lastEars;

        public State() => GameLoop.Current.Add(Phase.Sound, Frame);

        public SoundMixer Mixer { get; } = new();
        public List<AudioMixer> Mixers { get; } = [];
        public List<AudioSource> Sources { get; } = [];
        public List<AudioClip> LongClips { get; } = [];
        public List<AudioListener> Listeners { get; } = [];
        public bool IsAudible { get; private set; }
        public double Now { get; private set; }
        public ListenerPlace? Place => Listeners.Count == 0 ? null : Listeners[0].Place(_lastEars);

        public void Open()
        {
            (IsAudible, _lastMoved) = (SoundDevice.Open(Mixer), Time.RealNow + SecondsToBegin);
            if (!IsAudible)
                GoOnSilently("There is no sound device");
        }

        public void Dispose()
        {
            Task.Run(SoundDevice.Close).Wait(LongestFarewell);
            IsAudible = false;
        }

        private void Frame()
        {
            foreach (var mixer in Mixers)
                mixer.Update();
            var ears = Place;
            _lastEars = ears?.Position ?? default;
            for (var i = Sources.Count - 1; i >= 0; i--)
                if (!Sources[i].Steer(ears))
                    Sources.RemoveAt(i);
            if (IsAudible)
                WatchDevice();
            else
            {
                MixUnheard();
                SearchDevice();
            }
            Now = (double)Mixer.Clock / SoundMixer.Rate;
            ForgetLongClips();
        }

        /// <summary>Whoever waits for the end of a sound would wait for ever when the headphones are pulled out.</summary>
        private void WatchDevice()
        {
            if (Mixer.Clock != _lastClock)
                (_lastClock, _lastMoved) = (Mixer.Clock, Time.RealNow);
            else if (Time.RealNow - _lastMoved > LongestSilence)
                GoOnSilently("The sound device has gone");
        }

        private void GoOnSilently(string why)
        {
            Log.Warning($"{why}: the game goes on silently.");
            (IsAudible, _lastSearch, _lastAsked, _search) = (false, Time.RealNow, SoundDevice.TimesAsked, Task.FromResult(false));
        }

        private void SearchDevice()
        {
            if (_search is not { IsCompleted: true })
                return;
            // Wireless headphones pause for a moment when they are moved to another device.
            if (_search.Result || SoundDevice.TimesAsked != _lastAsked)
                (IsAudible, _lastMoved, _search) = (true, Time.RealNow + SecondsToBegin, null);
            else if (Time.RealNow - _lastSearch > SecondsBetweenSearches)
                (_lastSearch, _search) = (Time.RealNow, Task.Run(() => SoundDevice.Open(Mixer)));
        }

        private void ForgetLongClips()
        {
            for (var i = LongClips.Count - 1; i >= 0; i--)
                if (Time.RealNow - LongClips[i].LastHeard > KeepSeconds)
                {
                    LongClips[i].Forget();
                    LongClips.RemoveAt(i);
                }
        }

        private void MixUnheard()
        {
            _debt += Time.UnscaledDelta * (double)SoundMixer.Rate;
            while (_debt >= 1)
            {
                var frames = (int)Math.Min(_debt, _unheard.Length / 2);
                Mixer.Mix(_unheard.AsSpan(0, frames * 2), mayWait: true);
                _debt -= frames;
            }
        }
    }
}

/// <summary>From where the scene is heard in this frame.</summary>
/// <param name="Moved">Since the last frame.</param>
/// <param name="Cutoff">Of a low-pass at the listener.</param>
internal readonly record struct ListenerPlace(Vector3 Position, Vector3 Right, Vector3 Moved, float Cutoff);
