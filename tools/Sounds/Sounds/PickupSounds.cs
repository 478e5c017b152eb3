/*
 * Lists the recipes for picking up, eating and losing things, with the small metal and glass
 * sounds they are built from. The rising pickups pass their take through Step to get a frequency
 * and hand it to Coin, Glass or Marimba. Disc is the common part of everything coin-like: it gives
 * Coin its bright edge and is repeated at shrinking or random times by Hops and Burst. Rattle is
 * public because the wall painting in WordSounds uses it too.
 */
using static Vorn.Sounds.Curves;
using static Vorn.Sounds.Instruments;
using static Vorn.Sounds.InterfaceSounds;
using static Vorn.Sounds.Recipe;
using static Vorn.Sounds.Sources;

namespace Vorn.Sounds;

/// <summary>
/// What the child picks up, eats and loses. Coins, cans and season coins have five clips three semitones apart; the game
/// plays each of them at three pitches, so that a quick row climbs a whole octave.
/// </summary>
public static class PickupSounds
{
    /// <summary>
    /// The three recipes that call Step need their five takes for the full octave. In pickup/season
    /// both Glass layers go through Step, so they stay an octave apart on every take.
    /// </summary>
    public static IReadOnlyList<Recipe> All { get; } =
    [
        Once("pickup/coin", Role.Pickup, 5, "coin: rises with every quick one", take => Coin(Step("g5", take), take.Dice)),
        Once("pickup/can", Role.Pickup, 5, "spray can: rises with every quick one", take =>
            Marimba(Step("d5", take), 0.3, 0.9, take.Dice).Add(Rattle(take.Dice).Cut(0.13).FadeOut(0.04), 0, 0.2)
                .Add(Gust(take.Dice, 0.10, _ => 5200, 0.7, 0.2), 0.05, 0.15)),
        Once("pickup/season", Role.Pickup, 5, "season coin: rises with every quick one", take =>
            Glass(Step("b5", take)).Add(Glass(Step("b4", take)), 0, 0.6)),
        Once("pickup/magazine", Role.Pickup, 1, "magazine", take =>
            Gust(take.Dice, 0.2, t => 2000 + 8000 * t, 0.8, 0.5).Times(0.4).Add(Run(Kalimba, take.Dice, 0.07, 0.7, "b4", "e5"), 0.08)),
        Once("pickup/food", Role.Pickup, 3, "food eaten: crunch and a happy mouth", take =>
            Crunch(take.Dice).Add(Crunch(take.Dice), 0.16, 0.8)
                .Add(new Voice { Size = 1.2, Rough = 0.05 }.Say("mu", 0.3, Line((0, 290), (0.12, 370), (0.3, 300)), take.Dice), 0.3, 0.5)),
        Once("pickup/power_on", Role.Notice, 1, "ability begins", take =>
            Tone(0.45, Glide(196, 784, 0.45)).Shape(Hump(0.45, 0.8)).Times(0.5).Add(Chord(Bells, take.Dice, 0.01, 0.6, "g5", "d6"), 0.35)),
        Once("pickup/power_off", Role.Notice, 1, "ability ends", take => Tone(0.4, Glide(587, 196, 0.4)).Shape(Fall(0.45, 0.02))),

        Once("coins/drop", Role.Pickup, 4, "lost coin hops on the ground", take => Hops(1500 + 130 * take.Number, take.Dice)),
        Once("coins/burst", Role.Thing, 1, "coins scatter from the child", Burst),
    ];

    /// <summary>The little ball in a spray can.</summary>
    public static Sound Rattle(Random dice)
    {
        var rattle = Sound.Silence(0);
        for (var i = 0; i < 4; i++)
        {
            var hz = 1900 + 500 * dice.NextDouble();
            // Hits are 55 ms apart and shifted by 12 ms at most, so they never change order. The
            // fourth starts at 0.165 s or later, which matters to a caller that shortens the
            // sound.
            rattle.Add(Ring(new(hz, 0.05, 1), new(hz * 1.61, 0.04, 0.7), new(hz * 2.32, 0.03, 0.5)), i * 0.055 + 0.012 * dice.NextDouble());
        }

        return rattle;
    }

    /// <summary>A coin's ring: a flat disc with close, high modes.</summary>
    public static Sound Disc(double hz, double seconds) =>
        Ring(
            new(hz, seconds, 1), new(hz * 1.004, seconds * 0.8, 0.5), new(hz * 1.73, seconds * 0.6, 0.5),
            new(hz * 2.41, seconds * 0.45, 0.35), new(hz * 3.32, seconds * 0.3, 0.2));

    /// <summary>
    /// Take 1 is the named note itself; take 5 of "g5" is 3 * 4 = 12 semitones higher, "g6".
    /// </summary>
    private static double Step(string first, Take take) => Hz(Pitch(first) + 3 * (take.Number - 1));

    /// <summary>
    /// The Disc stays at 3900 Hz whatever hz is, so the metallic edge is the same on all takes
    /// while the note climbs.
    /// </summary>
    private static Sound Coin(double hz, Random dice) =>
        Ring(new(hz, 0.55, 1), new(hz * 2, 0.32, 0.5), new(hz * 3.01, 0.16, 0.22)).Add(Disc(3900, 0.09), 0, 0.12);

    /// <summary>
    /// The pair at 1 and 1.006 beats slowly: near 988 Hz they differ by about 6 Hz, heard as a
    /// shimmer. The Shape softens the first 4 ms.
    /// </summary>
    private static Sound Glass(double hz) =>
        Ring(new(hz, 0.6, 1), new(hz * 1.006, 0.6, 0.6), new(hz * 2.75, 0.25, 0.3), new(hz * 5.2, 0.1, 0.12)).Shape(t => Ease(t / 0.004));

    private static Sound Crunch(Random dice) => Grains(dice, 0.07, 60, 900, 3800, 0.01, Fall(0.09));

    /// <summary>
    /// A coin that bounces six times, each hop shorter and quieter than the one before.
    /// </summary>
    private static Sound Hops(double hz, Random dice)
    {
        var hops = Sound.Silence(0);
        var (at, gap, level) = (0.0, 0.17 + 0.03 * dice.NextDouble(), 1.0);
        for (var i = 0; i < 6; i++)
        {
            // The right side is worked out before anything is assigned, so at moves on by the old
            // gap. With a first gap of 0.17 s the hops fall at 0, 0.17, 0.28, 0.36, 0.41 and 0.44
            // s, while the level drops to about 0.13.
            hops.Add(Disc(hz * (1 + 0.03 * dice.NextDouble()), 0.16), at, level);
            (at, gap, level) = (at + gap, gap * 0.66, level * 0.66);
        }

        return hops;
    }

    private static Sound Burst(Take take)
    {
        var burst = Sweep(take.Dice, 600, 2200, 0.25).Times(0.5);
        for (var i = 0; i < 9; i++)
        {
            // Nine coins start at random within 0.35 s and ring for 0.3 s, so many overlap; the
            // low level of 0.35 keeps their sum in check.
            burst.Add(Disc(1300 + 900 * take.Dice.NextDouble(), 0.3), 0.35 * take.Dice.NextDouble(), 0.35);
        }

        return burst;
    }
}
