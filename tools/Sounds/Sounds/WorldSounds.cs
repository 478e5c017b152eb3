/*
 * Builds each sound by layering short synthetic parts, held in one list of named recipes whose
 * functions run on a take. The functions combine the sources with the private helpers below, which
 * make one struck or splashing thing each. A Sound is changed in place by its operations, so every
 * helper returns a fresh one that the caller may go on layering. The take's dice are drawn from in
 * the order the code runs, so adding, removing or swapping a random call alters everything drawn
 * after it.
 */
using static Vorn.Sounds.Curves;
using static Vorn.Sounds.Instruments;
using static Vorn.Sounds.InterfaceSounds;
using static Vorn.Sounds.MovementSounds;
using static Vorn.Sounds.Recipe;
using static Vorn.Sounds.Sources;

namespace Vorn.Sounds;

/// <summary>What the city does by itself: pads, wind, platforms, locks, crates, bombs and water.</summary>
public static class WorldSounds
{
    /// <summary>
    /// Order matters within a chain: Times, Cut and FadeOut touch only what has been laid down so
    /// far. In bomb/fuse, Times(0.35) quiets the hiss but not the crackle added after it. That
    /// crackle spans 2 seconds plus a ring of 0.004, and Wrap(2) folds this tail onto the start.
    /// </summary>
    public static IReadOnlyList<Recipe> All { get; } =
    [
        Once("pad/launch", Role.Thing, 2, "launch pad throws the child up", take =>
            Spring(170 + 12 * take.Number).Add(Thump(80, 0.2)).Add(Sweep(take.Dice, 350, 2300, 0.6), 0.02, 0.8)),
        Once("pad/launch_super", Role.Thing, 1, "large launch pad", take =>
            Spring(130).Add(Thump(62, 0.35), 0, 1.3).Add(Sweep(take.Dice, 300, 3200, 1.1), 0.02, 0.9)
                .Add(Tone(0.9, Glide(390, 1170, 0.9)).Shape(Hump(0.9, 0.4)), 0.1, 0.15)),
        Once("pad/timed", Role.Reward, 1, "jumped off the pad at the right moment", take =>
            Run(Bells, take.Dice, 0.05, 0.7, "d5", "g5", "d6").Add(Sweep(take.Dice, 800, 3500, 0.4), 0, 0.3)),
        Once("pad/timed_super", Role.Reward, 1, "the same on a large pad", take =>
            Run(Bells, take.Dice, 0.05, 0.8, "d5", "g5", "b5", "d6", "g6").Add(Sparkle(take.Dice, 0.6), 0.2, 0.2)
                .Add(Sweep(take.Dice, 800, 4500, 0.7), 0, 0.3)),
        Loop("wind/turbine", Role.Bed, "wind turbine that lifts the child", take =>
            Steady(take.Dice, 340, 0.8, Blades).Add(Steady(take.Dice, 1100, 0.8, Blades), 0, 0.5).Add(Hum(73.5), 0, 0.35)),
        Loop("wind/rush", Role.Bed, "air in the ears when fast or falling", take =>
        {
            // One curve steers both pitch and loudness; reading it at t * 1.3 for the loudness
            // keeps the two from moving in step.
            var drift = Wander(take.Dice, 3);
            // The band moves within 403 to 837 Hz and the level within 0.6 to 1. Loop comes last
            // because it blends the final 0.8 seconds over the first, leaving about 4 seconds;
            // shaping after it would open the seam again.
            return Noise(take.Dice, 4.8).Band(t => 620 * (1 + 0.35 * drift(t)), 0.8).Shape(t => 0.8 + 0.2 * drift(t * 1.3)).Loop(0.8);
        }),

        Loop("platform/move", Role.Bed, "platform moves or turns", take =>
            Hum(73.5).Add(Hum(147), 0, 0.4).Add(Cogs(take.Dice), 0, 0.35).Add(Steady(take.Dice, 500, 1, _ => 1), 0, 0.3)),
        Once("platform/start", Role.Thing, 1, "platform sets off", take =>
            Clunk(150, take.Dice).Add(Tone(0.45, Glide(45, 73.5, 0.45), Buzz).LowPass(300).Shape(Hump(0.45, 0.6)), 0.05, 0.4)),
        Once("platform/stop", Role.Thing, 1, "platform arrives", take =>
            Tone(0.3, Glide(73.5, 40, 0.3), Buzz).LowPass(300).Shape(Hump(0.3, 0.2)).Times(0.4).Add(Clunk(120, take.Dice), 0.2)),
        Once("floor/warn", Role.Thing, 2, "loose floor trembles", take => Creak(take.Dice).Add(Clatter(take.Dice, 9, 0.45, 420), 0, 0.4)),
        Once("floor/fall", Role.Thing, 2, "loose floor drops", take =>
            Bonk(130, take.Dice).Add(Clatter(take.Dice, 12, 0.5, 330), 0.03, 0.7).Add(Sweep(take.Dice, 1300, 300, 0.5), 0, 0.4)),
        Once("floor/back", Role.Thing, 1, "loose floor comes back", take =>
            Sweep(take.Dice, 300, 900, 0.25).Times(0.4).Add(Clunk(210, take.Dice), 0.2)),
        Once("switch/plate", Role.Thing, 2, "floor plate goes down, comes up", take => Clunk(take.Number == 1 ? 180 : 240, take.Dice)),
        Once("switch/lever", Role.Thing, 1, "lever pulled", take =>
            Creak(take.Dice).Cut(0.16).FadeOut(0.03).Times(0.5).Add(Clunk(260, take.Dice), 0.15)),
        Once("door/open", Role.Thing, 1, "door or gate swings open", take =>
            Clunk(170, take.Dice).Add(Creak(take.Dice), 0.08, 0.35).Add(Sweep(take.Dice, 300, 800, 0.7), 0.1, 0.5)
                .Add(Run(Kalimba, take.Dice, 0.1, 0.6, "g4", "d5", "g5"), 0.35, 0.5)),

        // The game never picks the last clip of a shake list: name the last one twice there.
        Once("lock/shake_small", Role.Thing, 4, "padlock shivers: nearly enough stars", take => Lock(take.Dice, 2, 1.25)),
        Once("lock/shake_large", Role.Thing, 4, "padlock shakes hard: it can be opened", take => Lock(take.Dice, 5, 1)),
        Once("lock/open", Role.Reward, 1, "padlock springs open", take =>
            Lock(take.Dice, 1, 1).Add(Spring(330), 0.10, 0.4).Add(Clunk(420, take.Dice), 0.14, 0.8)
                .Add(Run(Bells, take.Dice, 0.08, 0.8, "g4", "b4", "d5", "g5", "d6"), 0.24)
                .Add(Sparkle(take.Dice, 0.8), 0.5, 0.3).InRoom(1, 0.2)),

        Once("crate/soft", Role.Step, 3, "crate touched at low speed", take => Crate(take.Dice, 0.15)),
        Once("crate/middle", Role.Move, 3, "crate hits something", take => Crate(take.Dice, 0.5)),
        Once("crate/hard", Role.Thing, 3, "crate hits at full speed", take => Crate(take.Dice, 1)),
        Once("crate/break", Role.Thing, 2, "crate bursts", take =>
            Crate(take.Dice, 1).Add(Grains(take.Dice, 0.25, 70, 600, 4500, 0.02, Fall(0.4)), 0, 0.8)
                .Add(Clatter(take.Dice, 10, 0.55, 520), 0.06, 0.6)),

        Loop("bomb/fuse", Role.Bed, "fuse burns", take =>
            Steady(take.Dice, 4600, 0.6, _ => 1).Times(0.35).Add(Grains(take.Dice, 2, 170, 1500, 7000, 0.004, _ => 1).Wrap(2))),
        Once("bomb/stick", Role.Thing, 1, "bomb sticks to a wall", take =>
            Gust(take.Dice, 0.09, Glide(1400, 400, 0.09), 2, 0.2).Add(Thump(140, 0.08), 0, 0.8)),
        Once("bomb/blast", Role.Bang, 3, "bomb goes off: a big soft boom, rubble, no sharp crack", Blast),
        Once("water/splash_small", Role.Thing, 3, "something small falls in", take => Splash(take.Dice, 0.4)),
        Once("water/splash_big", Role.Thing, 2, "the child falls in", take => Splash(take.Dice, 1)),
    ];

    /// <summary>A metal spring that has been let go: the tone wobbles fast and settles.</summary>
    private static Sound Spring(double hz) =>
        Tone(0.7, t => hz * (1.25 + 0.5 * Math.Exp(-t / 0.12) * Math.Sin(Math.Tau * (15 + 12 * t) * t) + 0.5 * t),
            phase => Math.Sin(phase) + 0.45 * Math.Sin(2 * phase) + 0.2 * Math.Sin(3.02 * phase))
        .Shape(Fall(0.75, 0.004)).Even();

    /// <summary>
    /// Swings between 0.3 and 1 five times a second. One beat lasts 0.2 seconds, so only a loop
    /// that is a multiple of that long holds whole beats.
    /// </summary>
    private static double Blades(double t) => 0.65 + 0.35 * Math.Sin(Math.Tau * 5 * t);

    /// <summary>
    /// At 150 Hz the body rings at 150, 315, 510 and 840 Hz, the highest for only about 0.035
    /// seconds. The thump an octave below gives weight, the puff the moment of contact.
    /// </summary>
    private static Sound Clunk(double hz, Random dice) =>
        Ring(Body(hz, 0.14, 0.35, 1, 2.1, 3.4, 5.6)).Add(Thump(hz * 0.5, 0.09), 0, 0.8)
        .Add(Puff(dice, 0.018, 1800), 0, 0.3);

    private static Sound Cogs(Random dice)
    {
        var cogs = Sound.Silence(2);
        for (var i = 0; i < 16; i++)
        {
            // Eight knocks a second, with pitches repeating 620, 660, 700, 740 Hz; sixteen knocks
            // hold four whole rounds, so the pattern continues across the seam.
            cogs.Add(Ring(Body(620 + 40 * (i % 4), 0.05, 0.5, 1, 2.3, 3.7)), i / 8.0, 0.8 + 0.2 * dice.NextDouble());
        }

        // The last knock starts at 1.875 seconds and ends at 1.925. Wrapping would carry a longer
        // ring over to the start instead of lengthening the loop.
        return cogs.Wrap(2);
    }

    /// <summary>Dry wood that sticks and slips.</summary>
    private static Sound Creak(Random dice)
    {
        var creak = Sound.Silence(0);
        var (at, gap) = (0.0, 0.022);
        // Time ends the loop, not a count, so the dice decide the exact number of knocks, around
        // twenty.
        for (var i = 0; at < 0.4; i++)
        {
            // Hump is 0 at both ends. The shift of 0.01 and the width of 0.42 keep the first and
            // last knocks faintly audible.
            creak.Add(Ring(new(410, 0.02, 1), new(930, 0.02, 0.7), new(1480, 0.012, 0.5)), at, Hump(0.42, 0.4)(at + 0.01));
            // The gap is scaled by 0.985 to 1.005 before it is added, so it mostly shrinks and the
            // creak rises in pitch.
            at += gap *= 0.985 + 0.02 * dice.NextDouble();
        }

        return creak;
    }

    private static Sound Clatter(Random dice, int count, double seconds, double hz)
    {
        var clatter = Sound.Silence(0);
        for (var i = 0; i < count; i++)
        {
            // The root pushes knocks towards the end: a draw of 0.25 lands at 0.5, so about three
            // quarters fall in the second half. They also grow weaker, down to a fifth.
            var way = Math.Sqrt(dice.NextDouble());
            clatter.Add(
                Ring(Body(hz * (0.7 + 0.8 * dice.NextDouble()), 0.06, 0.4, 1, 2.4, 4.1)), way * seconds,
                (1 - 0.8 * way) * (0.4 + 0.6 * dice.NextDouble()));
        }

        // Overlapping knocks add up by chance; evening the peak lets callers set the level by gain
        // alone.
        return clatter.Even();
    }

    /// <summary>A heavy padlock that knocks against its gate.</summary>
    private static Sound Lock(Random dice, int knocks, double size)
    {
        var shake = Sound.Silence(0);
        var at = 0.0;
        for (var i = 0; i < knocks; i++)
        {
            // A larger size means a higher pitch, hence a lighter lock: 1.25 gives 641 to 709 Hz,
            // 1 gives 513 to 567 Hz.
            var hz = 540 * size * (0.95 + 0.1 * dice.NextDouble());
            shake.Add(Ring(Body(hz, 0.20, 0.22, 1, 1.58, 2.41, 3.3, 4.7, 6.2)), at, 0.6 + 0.4 * dice.NextDouble())
                .Add(Thump(180 * size, 0.06), at, 0.5)
                .Add(Grains(dice, 0.04, 5, 2600, 6500, 0.03, _ => 1), at + 0.01, 0.3);
            // Knocks follow after 75 to 105 ms while each rings for 200 ms, so they overlap into
            // one rattle.
            at += 0.075 + 0.03 * dice.NextDouble();
        }

        return shake;
    }

    /// <summary>
    /// Force runs from 0 to 1. Ring evens its peak, so force changes only the brightness of the
    /// wood there; the added loudness comes from the thump and puff gains.
    /// </summary>
    private static Sound Crate(Random dice, double force)
    {
        var hz = 185 * (0.94 + 0.12 * dice.NextDouble());
        var crate = Ring(
                new(hz, 0.13, 1), new(hz * 1.62, 0.10, 0.7), new(hz * 2.35, 0.08, 0.3 + 0.4 * force),
                new(hz * 3.8, 0.05, 0.1 + 0.5 * force), new(hz * 6.1, 0.03, 0.45 * force))
            .Add(Thump(85, 0.06 + 0.12 * force), 0, 0.3 + force)
            .Add(Puff(dice, 0.02 + 0.03 * force, 900 + 1600 * force), 0, 0.15 + 0.45 * force);
        // Below 0.3 nothing rattles. The cast drops the fraction: force 0.5 gives 2 knocks, 1
        // gives 5, pitched from the crate's own drawn frequency.
        return force < 0.3 ? crate : crate.Add(Clatter(dice, (int)(5 * force), 0.16, hz * 2), 0.05, 0.35 * force);
    }

    private static Sound Blast(Take take)
    {
        var dice = take.Dice;
        // The pitch drops from 116 Hz towards 36 Hz, most of it within the first 0.2 seconds.
        var deep = Tone(1.1, t => 36 + 80 * Math.Exp(-t / 0.09)).Shape(Fall(1.1, 0.004));
        // The moving cutoff replaces the 3000 at the first sample; only the 0.9 lasts.
        var body = Noise(dice, 1.3).Pass(Filter.LowPass(3000, 0.9), Glide(4200, 240, 0.7)).Shape(Fall(1.0, 0.003)).Even();
        var rubble = Grains(dice, 1.2, 130, 250, 2600, 0.03, Hump(1.25, 0.25));
        // Warm bends the boom alone and holds it under 1 / 1.6 = 0.625. Rubble comes after it to
        // stay crisp, and the room last so that it answers everything.
        return deep.Add(body, 0, 1.2).Warm(1.6).Add(rubble, 0.12, 0.3).InRoom(1.2, 0.15);
    }

    private static Sound Splash(Random dice, double size)
    {
        var seconds = 0.35 + 0.6 * size;
        // A bigger splash is deeper, longer and fuller: size 0.4 gives 94 Hz, 0.59 seconds and 40
        // drops, size 1 gives 70 Hz, 0.95 seconds and 70. Four low bubbles follow at 45% of the
        // length.
        return Thump(110 - 40 * size, 0.12 + 0.1 * size).Times(0.5 + 0.6 * size)
            .Add(Gust(dice, seconds, Glide(900, 3400, seconds), 0.5, 0.12), 0, 0.7)
            .Add(Bubbles(dice, seconds, (int)(20 + 50 * size), 320, 2200, 0.05, Fall(seconds * 1.6, 0.03)), 0.03, 0.45)
            .Add(Bubbles(dice, 0.3, 4, 160, 400, 0.12, _ => 1), seconds * 0.45, 0.35 * size);
    }
}
