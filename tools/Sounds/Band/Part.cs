namespace Vorn.Sounds;

/// <summary>One player of a score and the notes it has been given.</summary>
public sealed class Part(Score score, Instrument instrument, double level, double pan, double room, Random dice)
{
    private static readonly Dictionary<char, double> Lengths = new() { ['w'] = 4, ['h'] = 2, ['q'] = 1, ['e'] = 0.5, ['s'] = 0.25 };

    private readonly List<(double Beat, double Length, double Pitch, double Force)> _notes = [];

    public double Level { get; } = level;

    public double Pan { get; } = pan;

    public double Room { get; } = room;

    /// <summary>
    /// A melody from a bar on: notes such as "f#5q" with a length (w h q e s, "." for half as long again), "-" for a rest,
    /// "!" for an accent. Bars end with "|" and must be full.
    /// </summary>
    public Part Tune(int bar, string melody, int octaves = 0, double hold = 0.92)
    {
        foreach (var line in melody.Split('|'))
        {
            var beat = (double)bar * score.Beats;
            foreach (var word in line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                var note = word.TrimEnd('!', '.');
                var length = Lengths[note[^1]] * (word.Contains('.') ? 1.5 : 1);
                if (note[0] != '-')
                {
                    var pitch = Score.Allow(Sources.Pitch(note[..^1])) + 12 * octaves;
                    _notes.Add((beat, length * hold, pitch, word.EndsWith('!') ? 0.95 : beat % 1 == 0 ? 0.78 : 0.70));
                }

                beat += length;
            }

            if (Math.Abs(beat - (bar + 1) * score.Beats) > 0.01)
            {
                throw new FormatException($"This bar does not last {score.Beats} beats: {line}");
            }

            bar++;
        }

        return this;
    }

    /// <summary>
    /// Chords in a rhythm: X x o are strong, normal and soft strokes, "-" holds on. Digits are the chord's single notes,
    /// counted from below and on into the next octave.
    /// </summary>
    public Part Chords(Range bars, string rhythm, string lowest, double strum = 0)
    {
        int[]? before = null;
        Chord? last = null;
        foreach (var (beat, length, sign) in Strokes(bars, rhythm))
        {
            var chord = score.ChordAt(beat);
            if (chord != last)
            {
                (before, last) = (chord.Voices(Sources.Pitch(lowest), before), chord);
            }

            if (char.IsDigit(sign))
            {
                var (octave, voice) = Math.DivRem(sign - '1', before!.Length);
                _notes.Add((beat, length, Score.Allow(before[voice] + 12 * octave), Force(sign)));
                continue;
            }

            for (var voice = 0; voice < before!.Length; voice++)
            {
                _notes.Add((beat + strum * voice, length, Score.Allow(before[voice]), Force(sign)));
            }
        }

        return this;
    }

    /// <summary>A bass line made of chord steps (see <see cref="Chord.BassNote"/>); "a" leads to the next bar's root.</summary>
    public Part Bass(Range bars, string rhythm, string lowest = "a1")
    {
        var floor = Sources.Pitch(lowest);
        var last = floor + 5;
        foreach (var (beat, length, sign) in Strokes(bars, rhythm))
        {
            var chord = score.ChordAt(beat);
            if (sign == 'a')
            {
                var goal = score.ChordAt((Math.Floor(beat / score.Beats) + 1) * score.Beats).BassNote('1', floor, last);
                last = ((int[])[goal - 1, goal + 2, goal - 2, goal - 5]).Where(Score.Allows).MinBy(chord.Friction);
            }
            else
            {
                last = chord.BassNote(sign, floor, last);
            }

            _notes.Add((beat, length * 0.95, Score.Allow(last), sign == 'a' ? 0.7 : 0.8));
        }

        return this;
    }

    public Part Beat(Range bars, string rhythm, double hz = 440)
    {
        foreach (var (beat, length, sign) in Strokes(bars, rhythm))
        {
            _notes.Add((beat, length, 69 + 12 * Math.Log2(hz / 440), Force(sign)));
        }

        return this;
    }

    /// <summary>
    /// The part alone, with the small unevenness of hands and breath. Like notes are played three times in earnest, and
    /// these takes are used in turn.
    /// </summary>
    public Sound Record(double seconds, bool loops)
    {
        var stem = Sound.Silence(seconds + 5);
        var takes = new Dictionary<(double Pitch, double Held, double Strength, int Turn), Sound>();
        var turn = 0;
        foreach (var (beat, length, pitch, force) in _notes)
        {
            var at = score.SecondsAt(beat) + 0.004 * dice.NextDouble();
            var held = score.SecondsAt(beat + length) - score.SecondsAt(beat);
            var phrase = 0.92 + 0.08 * Math.Sin(Math.PI * (beat / score.Beats % 4) / 4);
            var strength = Math.Clamp(force * phrase * (0.94 + 0.12 * dice.NextDouble()), 0, 1);
            var like = (pitch, Math.Round(held, 2), Math.Round(strength, 1), turn++ % 3);
            if (!takes.TryGetValue(like, out var take))
            {
                takes[like] = take = instrument(Sources.Hz(pitch), held, like.Item3, dice);
            }

            stem.Add(take, at, Math.Pow(strength, 1.4));
        }

        return loops ? stem.Wrap(seconds) : stem.Cut(seconds);
    }

    private static double Force(char sign) => sign switch { 'X' => 0.95, 'o' => 0.45, _ => 0.72 };

    /// <summary>Each sign of a rhythm is an equal share of its bar; a rhythm of several bars takes turns.</summary>
    private IEnumerable<(double Beat, double Length, char Sign)> Strokes(Range bars, string rhythm)
    {
        var patterns = rhythm.Split('|');
        var (first, count) = bars.GetOffsetAndLength(score.Bars);
        for (var bar = 0; bar < count; bar++)
        {
            var pattern = patterns[bar % patterns.Length].Trim();
            var step = (double)score.Beats / pattern.Length;
            for (var i = 0; i < pattern.Length; i++)
            {
                if (pattern[i] is not ('.' or '-'))
                {
                    var length = 1 + pattern[(i + 1)..].TakeWhile(sign => sign == '-').Count();
                    yield return ((first + bar) * score.Beats + i * step, length * step, pattern[i]);
                }
            }
        }
    }
}
