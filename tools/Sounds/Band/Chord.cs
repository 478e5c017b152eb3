namespace Vorn.Sounds;

/// <summary>A chord as a band reads it: "G6", "Am7", "D7sus".</summary>
public sealed record Chord(int Root, int[] Steps)
{
    private static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["6"] = [0, 4, 7, 9],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["7sus"] = [0, 5, 7, 10],
    };

    public static Chord Read(string text)
    {
        var letters = text.Length > 1 && text[1] == '#' ? 2 : 1;
        return new(Sources.Pitch(text[..letters].ToLowerInvariant() + "0") % 12, Kinds[text[letters..]]);
    }

    /// <summary>How a note sits on the chord: 0 belongs to it, 1 passes, 2 rubs because it lies just above a chord note.</summary>
    public int Friction(int pitch) =>
        Steps.Any(step => (Root + step - pitch) % 12 == 0) ? 0
        : Steps.Any(step => (Root + step + 1 - pitch) % 12 == 0) ? 2
        : 1;

    /// <summary>
    /// The chord's notes from a lowest pitch on, in the order that moves least from the chord before: so each voice sings
    /// on. Where there is a seventh, the root is left to the bass.
    /// </summary>
    public int[] Voices(int lowest, int[]? before)
    {
        var steps = Steps[^1] >= 10 ? Steps[1..] : Steps;
        var choices = steps.Select((_, first) =>
        {
            var voices = new int[steps.Length];
            var floor = lowest;
            for (var i = 0; i < voices.Length; i++)
            {
                voices[i] = AtOrAbove(floor, Root + steps[(first + i) % steps.Length]);
                floor = voices[i] + 1;
            }

            return voices;
        });
        return choices.MinBy(voices => before == null
            ? voices[0]
            : voices.Sum(voice => before.Min(old => Math.Abs(old - voice))) + 0.5 * Math.Abs(voices[^1] - before[^1]))!;
    }

    /// <summary>
    /// The bass note for a sign in a pattern, near the note before: 1 is the root, 8 the next root above, 3 5 7 are the other
    /// chord notes.
    /// </summary>
    public int BassNote(char sign, int lowest, int before)
    {
        var step = sign switch
        {
            '1' or '8' => 0,
            '3' => Steps[1],
            '5' => 7,
            '7' => Steps[^1],
            _ => throw new FormatException($"'{sign}' is no bass note."),
        };
        if (sign == '8')
        {
            return AtOrAbove(before + 1, Root);
        }

        var low = AtOrAbove(lowest, Root + step);
        return low + 12 <= lowest + 15 && Math.Abs(low + 12 - before) < Math.Abs(low - before) ? low + 12 : low;
    }

    private static int AtOrAbove(int floor, int tone) => floor + ((tone - floor) % 12 + 12) % 12;
}
