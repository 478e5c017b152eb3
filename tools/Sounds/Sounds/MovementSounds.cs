/*
 * Lists named recipes, each with a function that makes one clip from a Take, and holds the
 * builders those functions share. Clips are layered: a builder starts from one sound, Add puts
 * others into it at a time in seconds and a level, and steps such as Shape or LowPass then work on
 * whatever has been added so far, so the order of the chain matters. The random draws come from
 * the take's dice, which are handed down through the builders; one extra draw shifts the later
 * ones in that clip. Loops also need layers of equal length that meet at the seam.
 */
using static Vorn.Sounds.Curves;
using static Vorn.Sounds.Instruments;
using static Vorn.Sounds.InterfaceSounds;
using static Vorn.Sounds.Recipe;
using static Vorn.Sounds.Sources;

namespace Vorn.Sounds;

/// <summary>The child's own noises: feet, jumps, swings, rails and wheels.</summary>
public static class MovementSounds
{
    /// <summary>
    /// Each name goes into two recipe names and is the key for the switch in Foot, so "mud" gives
    /// step/mud and land/mud. The array has to stand above All: static initialisers run from top to
    /// bottom, and the spreads in All read it at once, when it would otherwise still be null.
    /// </summary>
    private static readonly string[] Grounds = ["concrete", "dirt", "mud", "sand", "grass", "snow", "wet", "oil"];

    /// <summary>
    /// Many recipes use take.Number to set the takes apart: the tone in move/jump starts at 245 Hz
    /// on take 1 and at 275 Hz on take 3. In the loops the added layers must match the two seconds
    /// that Wheels returns, which is why Grains and Bubbles are made for 2 s and wrapped at 2.
    /// Tone(2, 294) needs no such step, as 588 whole waves fit; a frequency that is not a multiple
    /// of 0.5 Hz would jump at the seam.
    /// </summary>
    public static IReadOnlyList<Recipe> All { get; } =
    [
        .. Grounds.Select(ground => Once($"step/{ground}", Role.Step, 4, $"footstep on {ground}", take =>
            Foot(ground, 0.7 + 0.3 * take.Dice.NextDouble(), take.Dice))),
        .. Grounds.Select(ground => Once($"land/{ground}", Role.Move, 2, $"landing on {ground}", take =>
            Foot(ground, 1, take.Dice).Add(Foot(ground, 0.8, take.Dice), 0.045, 0.7).Add(Thump(78, 0.2), 0, 0.9))),

        Once("move/jump", Role.Move, 3, "jump", take =>
            Gust(take.Dice, 0.20, Glide(450, 1500, 0.2), 1.1, 0.3).Times(0.6)
                .Add(Tone(0.16, Glide(230 + 15 * take.Number, 470 + 30 * take.Number, 0.16)).Shape(Hump(0.16, 0.25)), 0, 0.45)
                .Add(Puff(take.Dice, 0.04, 700), 0, 0.4).Add(Thump(120, 0.05), 0, 0.4)),
        Once("move/air_jump", Role.Move, 2, "second jump in the air", take =>
            Gust(take.Dice, 0.26, Glide(800, 2600, 0.26), 1.2, 0.3).Times(0.6)
                .Add(Tone(0.2, Glide(390, 790, 0.2)).Shape(Hump(0.2, 0.25)), 0, 0.35)
                .Add(Run(Kalimba, take.Dice, 0.045, 0.5, "d5", "g5").Shape(Fall(0.7)), 0.03, 0.4)),
        Once("move/swing", Role.Move, 3, "swing at something", take =>
            Gust(take.Dice, 0.24, t => 500 + (1900 + 200 * take.Number) * Hump(0.24, 0.55)(t), 1.6, 0.55)),
        Once("move/hit", Role.Thing, 3, "swing meets its target", take => Bonk(190 + 18 * take.Number, take.Dice)),
        Once("move/ouch", Role.Thing, 2, "the child is bumped", take =>
            Bonk(150, take.Dice).Add(
                Tone(0.28, t => 520 * (1 - 0.4 * t / 0.28) * (1 + 0.05 * Math.Sin(Math.Tau * 17 * t))).Shape(Fall(0.3, 0.01)), 0.04, 0.4)),
        Once("move/caught", Role.Notice, 2, "caught by a street cleaner", take =>
            Run(Clarinet, take.Dice, 0.12, 0.5, "e5", "d5", "b4", "e4").Add(Bonk(170, take.Dice), 0, 0.6)),
        Once("move/back_again", Role.Notice, 1, "the child returns after a fall", take =>
            Sweep(take.Dice, 300, 2200, 0.4).Times(0.4).Add(Run(Kalimba, take.Dice, 0.07, 0.6, "d4", "g4", "d5"), 0.15)),
        Once("move/take", Role.Move, 2, "crate or bomb lifted", take =>
            Cloth(take.Dice, 0.16).Times(0.6).Add(Thump(160, 0.06), 0.05, 0.8).Add(Pop(300, take.Dice), 0.09, 0.5)),
        Once("move/throw", Role.Move, 2, "crate or bomb thrown", take =>
            Gust(take.Dice, 0.3, t => 350 + 1100 * Hump(0.3, 0.4)(t), 1.1, 0.3).Add(Thump(110, 0.08), 0, 0.6)),

        Once("rail/start", Role.Move, 2, "shoes meet the rail", take =>
            Ring(Body(610, 0.22, 0.25, 1, 1.71, 2.62, 3.9, 5.3)).Times(0.7)
                .Add(Gust(take.Dice, 0.18, Glide(3200, 1900, 0.18), 1, 0.2), 0, 0.7)),
        Loop("rail/grind", Role.Bed, "sliding along a rail; the game sets pitch and level by speed", Grind),
        Loop("rail/streak", Role.Bed, "streak layer: an open chord that keeps turning", Streak),
        Once("zipline/start", Role.Move, 1, "handle clicks onto the rope", take =>
            Ring(Body(880, 0.12, 0.3, 1, 1.9, 2.7, 4.1)).Add(Tone(0.35, Glide(120, 260, 0.35), Buzz).Shape(Hump(0.35, 0.7)), 0.04, 0.2)),
        Loop("zipline/ride", Role.Bed, "handle runs along the rope", take =>
            Hum(196).Times(0.3).Add(Steady(take.Dice, 1700, 1.2, t => 0.7 + 0.3 * Math.Sin(Math.Tau * 24 * t)), 0, 0.5)),

        Loop("roll/hard", Role.Bed, "wheels on stone", take => Wheels(take.Dice, 240, 1500, 26, 0.25)),
        Loop("roll/loose", Role.Bed, "wheels on dirt or sand", take =>
            Wheels(take.Dice, 190, 900, 14, 0.5).Add(Grains(take.Dice, 2, 700, 700, 4200, 0.006, _ => 1).Wrap(2), 0, 0.6)),
        Loop("roll/soft", Role.Bed, "wheels on grass, snow or mud", take => Wheels(take.Dice, 150, 2200, 9, 0.6)),
        Loop("roll/wet", Role.Bed, "wheels on wet ground", take =>
            Wheels(take.Dice, 210, 3300, 18, 0.4).Add(Bubbles(take.Dice, 2, 60, 900, 2600, 0.03, _ => 1).Wrap(2), 0, 0.5)),
        Once("roll/onto_hard", Role.Move, 2, "wheels come back onto stone: the front ones, then the back ones", take =>
            Clack(take.Dice, 1).Add(Clack(take.Dice, 0.8), 0.07 + 0.01 * take.Number)),
        Once("roll/onto_loose", Role.Move, 2, "wheels run into dirt or sand", take =>
            Gust(take.Dice, 0.34, Glide(3000, 1100, 0.34), 0.6, 0.2).Times(0.5)
                .Add(Grains(take.Dice, 0.3, 260, 700, 5200, 0.006, Hump(0.3, 0.25)), 0, 0.6).Add(Thump(95, 0.1))),
        Once("roll/onto_soft", Role.Move, 2, "wheels run into grass, snow or mud", take =>
            Blades(take.Dice, 0.2).Times(0.5).Add(Blades(take.Dice, 0.16), 0.08, 0.4)
                .Add(Gust(take.Dice, 0.3, Glide(1500, 500, 0.3), 1, 0.2), 0, 0.4).Add(Thump(82, 0.12), 0, 0.9)),
        Loop("vehicle/wheels_a", Role.Bed, "board, scooter, bicycle: slow track", take =>
            Wheels(take.Dice, 170, 750, 11, 0.5).Add(Ticks(take.Dice), 0, 0.5)),
        Loop("vehicle/wheels_b", Role.Bed, "board, scooter, bicycle: fast track", take =>
            Wheels(take.Dice, 320, 2100, 31, 0.2).Add(Tone(2, 294), 0, 0.12)),
        Once("vehicle/on", Role.Move, 1, "vehicle taken out", take =>
            Pop(260, take.Dice).Add(Ring(Body(520, 0.1, 0.4, 1, 1.8, 2.9)), 0.06, 0.6).Add(Sweep(take.Dice, 400, 1900, 0.3), 0.04, 0.6)),
        Once("vehicle/off", Role.Move, 1, "vehicle put away", take =>
            Sweep(take.Dice, 1800, 400, 0.24).Times(0.6).Add(Pop(230, take.Dice), 0.2)),
    ];

    /// <summary>A soft, dull blow.</summary>
    public static Sound Thump(double hz, double seconds) =>
        Tone(seconds * 1.2, t => hz * (0.75 + 0.6 * Math.Exp(-t / 0.012))).Shape(Fall(seconds, 0.003));

    /// <summary>A padded knock with a smile: nothing here hurts.</summary>
    public static Sound Bonk(double hz, Random dice) =>
        Thump(hz * 0.6, 0.16).Add(Ring(new(hz, 0.15, 1), new(hz * 2.3, 0.08, 0.6), new(hz * 3.9, 0.04, 0.3)), 0, 0.9)
        .Add(Puff(dice, 0.025, 1300), 0, 0.4);

    /// <summary>A wave with many overtones, for ropes and motors.</summary>
    public static double Buzz(double phase) =>
        0.6 * (Math.Sin(phase) + 0.5 * Math.Sin(2 * phase) + 0.33 * Math.Sin(3 * phase) + 0.2 * Math.Sin(5 * phase));

    /// <summary>Two seconds of a motor. They loop by themselves, since every wave in them fits a whole number of times.</summary>
    public static Sound Hum(double hz) =>
        Tone(4, t => hz * (1 + 0.004 * Math.Sin(Math.Tau * 1.5 * t)), Buzz).LowPass(hz * 4).Last(2)
            .Shape(t => 0.9 + 0.1 * Math.Sin(Math.Tau * 2 * t)).Even();

    /// <summary>Two seconds of looping air or friction whose strength moves.</summary>
    public static Sound Steady(Random dice, double hz, double narrow, Func<double, double> strength) =>
        Noise(dice, 2.3).Band(hz, narrow).Band(hz, narrow * 0.6).Shape(strength).Loop(0.3).Even();

    /// <summary>One foot: the sole's thump, and what the ground answers to heel and toe.</summary>
    private static Sound Foot(string ground, double weight, Random dice)
    {
        // The sole's pitch is drawn between 95 and 115 Hz, so that repeated steps differ. Weight
        // scales the sole alone, not the ground layers below, so a step of 0.7 has relatively more
        // of the ground in it than a landing of 1.
        var sole = Thump(95 + 20 * dice.NextDouble(), 0.07).Times(weight);
        // Delay from heel to toe, 45 to 65 ms. Just concrete and grass use it, but it is drawn for
        // every ground; moving the draw into those arms would change the random sequence of the
        // others.
        var toe = 0.045 + 0.02 * dice.NextDouble();
        // Oil has no arm of its own and takes the last one. A name added to Grounds without an arm
        // here therefore sounds like oil and raises no error.
        var step = ground switch
        {
            "concrete" => sole.Add(Puff(dice, 0.05, 950 + 300 * dice.NextDouble()), 0, 0.6)
                .Add(Puff(dice, 0.04, 2600, 0.8, 0.005), toe, 0.25).Add(Grains(dice, 0.07, 8, 1800, 5000, 0.005, _ => 1), 0.01, 0.12),
            "dirt" => sole.Add(Grains(dice, 0.10, 80, 450, 2800, 0.009, Fall(0.14, 0.008)), 0, 0.5)
                .Add(Puff(dice, 0.08, 800, 0.6, 0.004), 0, 0.4),
            "sand" => sole.Times(0.5).Add(Gust(dice, 0.17, _ => 3000, 0.5, 0.2), 0, 0.4)
                .Add(Grains(dice, 0.13, 120, 1800, 7000, 0.003, Hump(0.13, 0.3)), 0, 0.25),
            "grass" => sole.Times(0.6).Add(Blades(dice, 0.13), 0, 0.45).Add(Blades(dice, 0.10), toe, 0.3),
            "snow" => sole.Times(0.5).Add(Grains(dice, 0.16, 260, 600, 3400, 0.010, Hump(0.17, 0.25)), 0, 0.6)
                .Add(Gust(dice, 0.17, Glide(900, 1700, 0.17), 1.5, 0.3), 0, 0.3),
            "mud" => sole.Add(Gust(dice, 0.13, Glide(300, 900, 0.13), 2.5, 0.2), 0, 0.7)
                .Add(Bubbles(dice, 0.12, 6, 220, 650, 0.06, _ => 1), 0.03, 0.4)
                .Add(Gust(dice, 0.07, Glide(500, 1500, 0.07), 3, 0.7), 0.12, 0.35),
            "wet" => sole.Times(0.8).Add(Puff(dice, 0.05, 1300), 0, 0.5).Add(Gust(dice, 0.18, _ => 4200, 0.6, 0.15), 0, 0.2)
                .Add(Bubbles(dice, 0.13, 12, 700, 2400, 0.035, Fall(0.25)), 0.01, 0.35),
            _ => sole.Add(Gust(dice, 0.12, Glide(1100, 350, 0.12), 3, 0.2), 0, 0.7)
                .Add(Bubbles(dice, 0.08, 3, 180, 420, 0.09, _ => 1), 0.04, 0.6),
        };
        // Even comes last, over all the layers, so the levels a caller sets, such as 0.7 for the
        // second foot in land/, apply to a finished step and not to its parts.
        return step.Even();
    }

    /// <summary>
    /// Grass blades brushed once: noise held to a band around 3900 Hz, cleared of what lies under
    /// 1300 Hz, and made to flutter. Foot plays it at heel and toe, and roll/onto_soft plays it
    /// twice.
    /// </summary>
    private static Sound Blades(Random dice, double seconds)
    {
        // Wander returns a function of time. It is made once, out here, so that the whole clip
        // follows one continuous curve; made inside the Shape function, it would start anew at
        // each call.
        var stir = Wander(dice, 70);
        // The first Shape gives the stroke its rise and fall, the second multiplies the flutter
        // onto it. The factor 1 + 0.8 * stir(t) stays above zero as long as stir stays above
        // -1.25.
        return Noise(dice, seconds).Band(3900, 0.6).HighPass(1300).Shape(Hump(seconds, 0.3)).Shape(t => 1 + 0.8 * stir(t)).Even();
    }

    /// <summary>Something that rolls: a low rumble, a brighter hiss, and the unevenness of the ground.</summary>
    private static Sound Wheels(Random dice, double lowHz, double highHz, double bumps, double depth)
    {
        // bumps is the rate handed to Wander and depth scales the result: stone uses 26 and 0.25
        // for a quick, shallow rattle, grass 9 and 0.6 for slow, deep swells.
        var bump = Wander(dice, bumps);
        // Rumble and hiss are added before the Shape, so one bump moves both together. The noise
        // lasts 2.3 s because Loop(0.3) spends 0.3 s on joining the ends, which leaves two
        // seconds; both noises must keep the same length.
        return Noise(dice, 2.3).Band(lowHz, 1.1).Even().Add(Noise(dice, 2.3).Band(highHz, 0.7).LowPass(highHz * 2).Even(), 0, 0.35)
            .Shape(t => 1 + depth * bump(t)).Loop(0.3).Even();
    }

    /// <summary>Small hard wheels on an edge.</summary>
    private static Sound Clack(Random dice, double weight) =>
        Thump(130, 0.1).Add(Ring(new(640 + 60 * dice.NextDouble(), 0.1, 1), new(1510, 0.05, 0.5), new(2700, 0.02, 0.2)), 0, 0.4)
            .Add(Puff(dice, 0.05, 1500), 0, 0.3).Times(weight);

    /// <summary>
    /// A freewheel-like row of tiny metal clicks for vehicle/wheels_a, evenly spaced so that it
    /// runs on across the loop's seam.
    /// </summary>
    private static Sound Ticks(Random dice)
    {
        var ticks = Sound.Silence(2);
        // Fourteen clicks at seven a second fill exactly two seconds: the last starts at 13/7 =
        // 1.86 s, and the next would fall on 2.0 s, where the loop starts again. Change the count
        // and the spacing together.
        for (var i = 0; i < 14; i++)
        {
            // The divisor is 7.0 because i / 7 would be a whole-number division and pile the
            // clicks up at 0 and 1 s. Add changes ticks itself, so its result can be dropped.
            ticks.Add(Ring(new(2300, 0.012, 1), new(3900, 0.008, 0.6)), i / 7.0, 0.7 + 0.3 * dice.NextDouble());
        }

        return ticks.Wrap(2);
    }

    /// <summary>Friction that makes a long bar sing softly, over a deep rumble.</summary>
    private static Sound Grind(Take take)
    {
        // One curve for the whole clip; it is applied after all layers are in, so bar, hiss and
        // rumble roughen together.
        var rough = Wander(take.Dice, 42);
        var rail = Sound.Silence(2.3);
        // Centre and level of each singing band, weaker towards the top. The cast is needed since
        // a collection expression has no type of its own in a foreach.
        foreach (var (hz, level) in ((double, double)[])[(430, 1), (790, 0.8), (1290, 0.55), (1980, 0.35), (2900, 0.2)])
        {
            // The 14 makes these bands far narrower than the 0.6 of the hiss below, and that lets
            // noise be heard as a pitch. Each band draws fresh noise.
            rail.Add(Noise(take.Dice, 2.3).Band(hz, 14).Even(), 0, level);
        }

        // Every layer is 2.3 s long, like the silence it is added to, so that none stops before
        // Loop joins the ends. The final LowPass also dulls the hiss, which is already in the sum.
        return rail.Add(Noise(take.Dice, 2.3).Band(2100, 0.6).Even(), 0, 0.35).Add(Noise(take.Dice, 2.3).LowPass(180).Even(), 0, 0.9)
            .Shape(t => 1 + 0.3 * rough(t)).LowPass(5500).Loop(0.3);
    }

    private static Sound Streak(Take take)
    {
        // Two rows of eight, each climbing for five notes and coming back down. The closing "e5"
        // leads into the opening "g4" when the clip repeats.
        string[] notes = ["g4", "d5", "g5", "b5", "d6", "b5", "g5", "d5", "a4", "e5", "a5", "b5", "e6", "b5", "a5", "e5"];
        var streak = Sound.Silence(0);
        for (var i = 0; i < notes.Length; i++)
        {
            // Bells double each Kalimba note an octave higher, at the same moment and much more
            // quietly.
            streak.Add(Kalimba(Hz(notes[i]), 0.2, 0.4, take.Dice), i * 0.15, 0.7)
                .Add(Bells(2 * Hz(notes[i]), 0.2, 0.3, take.Dice), i * 0.15, 0.2);
        }

        // Wraps at the exact length of the row, 16 * 0.15 = 2.4 s, so the first note returns one
        // step after the last. The 0.15 must equal the step used in the loop above.
        return streak.Wrap(notes.Length * 0.15);
    }
}
