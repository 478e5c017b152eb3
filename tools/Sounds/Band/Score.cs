namespace Vorn.Sounds;

/// <summary>
/// A piece of music: its harmony, written bar by bar, and the parts that play over it. The length follows from the bars,
/// so two scores with the same tempo and the same number of bars can run side by side.
/// </summary>
public sealed class Score
{
    // The five notes of rewards and pickups are g a b d e. These three notes would rub against them.
    private static readonly int[] Forbidden = [3, 8, 10];

    private readonly double _tempo;
    private readonly double _swing;
    private readonly double _swingUnit;
    private readonly Chord[][] _harmony;
    private readonly List<Part> _parts = [];

    /// <param name="tempo">Quarter notes a minute.</param>
    /// <param name="beats">Quarter notes in a bar.</param>
    /// <param name="harmony">Chords; bars end with "|", and the chords of one bar share it evenly.</param>
    /// <param name="swing">Where the second half of a pair of notes falls: 0.5 is straight, 0.66 a full swing.</param>
    /// <param name="swingUnit">Length of such a pair in quarter notes.</param>
    public Score(double tempo, int beats, string harmony, double swing = 0.5, double swingUnit = 1)
    {
        (_tempo, Beats, _swing, _swingUnit) = (tempo, beats, swing, swingUnit);
        _harmony = [.. harmony.Split('|').Select(bar =>
            bar.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Chord.Read).ToArray())];
    }

    public int Beats { get; }

    public int Bars => _harmony.Length;

    public double Seconds => Bars * Beats * 60 / _tempo;

    /// <summary>Adds a player. The level is how loud the part is heard in the mix, in LUFS, whatever it plays on.</summary>
    public Part Play(Instrument instrument, double level, double pan = 0, double room = 0.2)
    {
        var part = new Part(this, instrument, level, pan, room, new Random(_parts.Count * 7919 + Bars));
        _parts.Add(part);
        return part;
    }

    public Chord ChordAt(double beat)
    {
        var bar = _harmony[(int)(beat / Beats) % Bars];
        return bar[(int)(beat % Beats / Beats * bar.Length)];
    }

    public double SecondsAt(double beat)
    {
        var pair = Math.Floor(beat / _swingUnit);
        var way = beat / _swingUnit - pair;
        way = way < 0.5 ? way * 2 * _swing : _swing + (way - 0.5) * 2 * (1 - _swing);
        return (pair + way) * _swingUnit * 60 / _tempo;
    }

    public static bool Allows(int pitch) => !Forbidden.Contains(pitch % 12);

    public static int Allow(int pitch) =>
        Allows(pitch) ? pitch : throw new FormatException($"Pitch {pitch} would rub against the notes of rewards and pickups.");

    /// <summary>Plays everything and mixes it for two ears. A loop runs from its last moment into its first.</summary>
    public Sound[] Record(bool loops)
    {
        var length = loops ? Seconds : Seconds + 2.5;
        Sound[] mix = [Sound.Silence(length), Sound.Silence(length), Sound.Silence(length)];
        foreach (var part in _parts)
        {
            var stem = part.Record(length, loops);
            var gain = Math.Pow(10, (part.Level - Measures.Loudness(stem)) / 20);
            var angle = (part.Pan + 1) * Math.PI / 4;
            mix[0].Add(stem, 0, gain * Math.Cos(angle));
            mix[1].Add(stem, 0, gain * Math.Sin(angle));
            mix[2].Add(stem, 0, gain * part.Room);
        }

        if (loops)
        {
            // A loop begins with its own end, so that echo and filters are already moving when the part that is kept starts.
            mix = [.. mix.Select(channel => new Sound(channel.Samples).Last(3).Add(channel, 3))];
        }

        var (left, right) = Room.Echo(mix[2].HighPass(220), 1.5, 3800);
        Sound[] ears = [mix[0].Add(left), mix[1].Add(right)];
        foreach (var ear in ears)
        {
            // The dip is where voices live: the music steps aside there and stays warm below and clear above.
            ear.HighPass(32).Pass(Filter.HighShelf(130, -2.5)).Pass(Filter.Bell(900, 0.4, -6)).Last(length);
        }

        return ears;
    }
}
