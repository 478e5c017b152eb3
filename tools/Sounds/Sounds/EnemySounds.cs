/*
 * Makes the mumbling of the goon and the hums, beeps and crackle of the street cleaner. Grumble
 * turns syllables and three pitches into a line spoken by the shared Goon voice; Beep, Zap and the
 * looping hums belong to the cleaner. Thumps, pops and gusts are layered with Add, whose second
 * argument is the start in seconds and whose third is the strength. Chance comes from the dice of
 * the take, which are passed down to the helpers.
 */
using static Vorn.Sounds.Curves;
using static Vorn.Sounds.InterfaceSounds;
using static Vorn.Sounds.MovementSounds;
using static Vorn.Sounds.Recipe;
using static Vorn.Sounds.Sources;

namespace Vorn.Sounds;

/// <summary>The goons of the streets and the street cleaner. They are clumsy and funny, never frightening.</summary>
public static class EnemySounds
{
    /// <summary>
    /// One voice speaks all his lines, so a change here is heard in each of them; the recipes vary
    /// only words, pace and pitch.
    /// </summary>
    private static readonly Voice Goon = new() { Size = 0.84, Rough = 0.45, Breath = 0.06 };

    /// <summary>
    /// Takes count from 1, so idle reads texts[Number - 1] and its five takes need five texts. For
    /// hurt, odd takes say "wo" and even ones "ha-u"; bump gives 132, 144 and 156 Hz. In gone, pop
    /// and gust start at 0.5 s, before the voice of about 0.6 s has ended. The second hum of the
    /// cleaner lies half a hertz above the octave, so the two drift against each other once in 2 s.
    /// </summary>
    public static IReadOnlyList<Recipe> All { get; } =
    [
        Once("goon/idle", Role.Enemy, 5, "mumbles to himself", take =>
        {
            string[] texts = ["mumobu", "hobomu", "mumu", "gobuma", "wumobe"];
            return Grumble(take, texts[take.Number - 1], 0.24, 105, 120, 92);
        }),
        Once("goon/alert", Role.Enemy, 3, "notices something", take => Grumble(take, "hu", 0.42, 110, 135, 210)),
        Once("goon/angry", Role.Enemy, 3, "has seen the child", take => Grumble(take, "hobaga", 0.19, 140, 200, 170)),
        Once("goon/charge", Role.Enemy, 3, "runs at the child", take => Grumble(take, "bu-a-a", 0.36, 120, 230, 250)),
        Once("goon/push", Role.Enemy, 3, "pushes", take => Grumble(take, "ha", 0.26, 190, 170, 120)),
        Once("goon/laugh", Role.Enemy, 2, "pleased with himself", take => Grumble(take, "hohohohoho", 0.15, 170, 150, 115)),
        Once("goon/puzzled", Role.Enemy, 3, "missed, or lost the child", take => Grumble(take, "mu-e", 0.34, 130, 105, 185)),
        Once("goon/hurt", Role.Enemy, 4, "was hit", take => Grumble(take, take.Number % 2 == 0 ? "ha-u" : "wo", 0.3, 250, 200, 130)),
        Once("goon/stumble", Role.Enemy, 2, "loses his feet", take => Grumble(take, "wo-o-a", 0.2, 160, 250, 180)),
        Once("goon/gone", Role.Enemy, 2, "gives up and vanishes in a puff", take =>
            Grumble(take, "ha-u", 0.3, 180, 120, 75).Add(Pop(180, take.Dice), 0.5)
                .Add(Gust(take.Dice, 0.5, Glide(1600, 500, 0.5), 0.7, 0.12), 0.5, 0.7)),
        Once("goon/toot", Role.Enemy, 3, "oops", Toot),
        Once("goon/step", Role.EnemyBack, 4, "heavy foot", take =>
            Thump(62 + 8 * take.Dice.NextDouble(), 0.16).Add(Puff(take.Dice, 0.08, 420), 0, 0.5)),
        Once("goon/bump", Role.Enemy, 3, "falls against something", take => Bonk(120 + 12 * take.Number, take.Dice)),

        Loop("cleaner/hum", Role.EnemyBack, "street cleaner on its round", take =>
            Hum(98).Add(Hum(196.5), 0, 0.3).Add(Steady(take.Dice, 850, 1, t => 0.75 + 0.25 * Math.Sin(Math.Tau * 7 * t)), 0, 0.5)),
        Loop("cleaner/hunt", Role.EnemyBack, "the same in pursuit: higher and busier", take =>
            Hum(147).Add(Hum(294.5), 0, 0.35).Add(Steady(take.Dice, 1300, 1, t => 0.6 + 0.4 * Math.Sin(Math.Tau * 12 * t)), 0, 0.6)),
        Once("cleaner/curious", Role.Enemy, 2, "looks for something", take =>
            Beep(take.Number == 1 ? [(392, 0.09), (494, 0.14)] : [(440, 0.08), (392, 0.08), (587, 0.14)])),
        Once("cleaner/spotted", Role.Enemy, 1, "has seen the child", take => Beep((587, 0.08), (784, 0.08), (587, 0.08), (784, 0.2))),
        Once("cleaner/lost", Role.Enemy, 1, "gives up the search", take => Beep((494, 0.12), (392, 0.12), (294, 0.24))),
        Once("cleaner/zap", Role.Enemy, 3, "tickles with its beam", take => Zap(take.Dice, 0.45)),
        Loop("cleaner/beam", Role.EnemyBack, "beam holds the child", take => Zap(take.Dice, 2.3).Loop(0.3)),
        Once("cleaner/topple", Role.Enemy, 1, "falls over", take =>
            Bonk(170, take.Dice).Add(Ring(Body(330, 0.35, 0.2, 1, 1.53, 2.7, 4.2)), 0, 0.7)
                .Add(Tone(0.7, t => 300 * (1 - 0.6 * t / 0.7), Buzz).LowPass(900).Shape(Fall(0.8, 0.03)), 0.1, 0.35)),
        Once("cleaner/repair", Role.Enemy, 1, "stands up again", take =>
            Tone(0.7, Glide(80, 196, 0.7), Buzz).LowPass(800).Shape(Hump(0.7, 0.7)).Times(0.4).Add(Beep((392, 0.09), (587, 0.15)), 0.6)),
    ];

    /// <summary>
    /// The voice glides from the first pitch to top and on to the last. Text must be written two
    /// characters to a syllable, with a dash before a lone vowel: "bu-a-a" counts as three.
    /// </summary>
    private static Sound Grumble(Take take, string syllables, double pace, double from, double top, double to)
    {
        var lift = 0.94 + 0.12 * take.Dice.NextDouble();
        // Whole-number division counts the syllables, so an odd last character adds no time.
        // "hobaga" at 0.19 gives 3 * 0.19 = 0.57 s, give or take 5 percent.
        var seconds = syllables.Length / 2 * pace * (0.95 + 0.1 * take.Dice.NextDouble());
        // The peak comes after 40 percent of the time. Lift scales all three pitches alike, by
        // 0.94 to 1.06, so the tune keeps its shape from take to take.
        var melody = Line((0, from * lift), (seconds * 0.4, top * lift), (seconds, to * lift));
        return Goon.Say(syllables, seconds, melody, take.Dice).Warm(1.5).LowPass(5200);
    }

    /// <summary>Lips or a cushion that flutter: low pulses that stumble and sag.</summary>
    private static Sound Toot(Take take)
    {
        var stumble = Wander(take.Dice, 28);
        var seconds = 0.25 + 0.2 * take.Dice.NextDouble();
        // The base pitch rises with the take, 102, 116, 130 Hz, and sags by 35 percent towards the
        // end. The sixth power narrows the sine to short pulses; their mean is about 0.226, and
        // taking off 0.23 centres the wave near zero.
        return Tone(seconds, t => (88 + 14 * take.Number) * (1 + 0.25 * stumble(t) - 0.35 * t / seconds),
                phase => Math.Pow(0.5 + 0.5 * Math.Sin(phase), 6) - 0.23)
            .Add(Noise(take.Dice, seconds), 0, 0.05).Pass(Filter.Bell(520, 1.2, 10)).HighPass(110).LowPass(2600)
            .Shape(Hump(seconds, 0.12)).Even();
    }

    private static Sound Beep(params (double Hz, double Seconds)[] notes)
    {
        // Starts empty and grows with each Add, so no total length is needed; without notes it
        // stays empty.
        var beeps = Sound.Silence(0);
        var at = 0.0;
        foreach (var (hz, seconds) in notes)
        {
            beeps.Add(
                Tone(seconds, t => hz * (1 + 0.02 * Math.Sin(Math.Tau * 30 * t)), phase => Math.Sin(phase + 0.9 * Math.Sin(2 * phase)))
                    .Shape(Hump(seconds, 0.15)).LowPass(3200), at);
            // A gap of 0.02 s parts the notes. The three of cleaner/lost start at 0, 0.14 and 0.28
            // s.
            at += seconds + 0.02;
        }

        return beeps;
    }

    /// <summary>Tickling electricity: a tone shaken by noise, with little sparks.</summary>
    private static Sound Zap(Random dice, double seconds)
    {
        var shake = Wander(dice, 120);
        var flicker = Wander(dice, 45);
        // The shake works in octaves: a value of 1 would lift 294 Hz to about 512, and -1 lower it
        // to about 169. Sparks come at 160 a second, 72 for 0.45 s, and Cut trims their tails. Up
        // to 1 s the last 0.2 s fade out; a longer sound keeps its strength, so that the beam can
        // be closed into a loop.
        return Tone(seconds, t => 294 * Math.Pow(2, 0.8 * shake(t)), phase => Math.Sin(phase + 1.8 * Math.Sin(phase * 3)))
            .Shape(t => 0.7 + 0.3 * flicker(t)).LowPass(4200)
            .Add(Grains(dice, seconds, (int)(160 * seconds), 2200, 7500, 0.005, _ => 1).Cut(seconds), 0, 0.5)
            .Shape(t => Ease(t / 0.01) * (seconds > 1 ? 1 : Ease((seconds - t) / 0.2)));
    }
}
