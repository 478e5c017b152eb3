/*
 * Builds the signals of menus, rewards, shop and race as recipes from a few small helpers. Run
 * lays notes in a row and Chord lays them together, on whichever Instrument is passed; Tock, Pop,
 * Sweep and Sparkle supply knocks, pops, air and glitter. Add changes the sound it is called on
 * and can be chained, so a recipe reads from its first layer to its last, with InRoom at the end
 * where it is used. The helpers keep no state: all chance comes from the dice handed in.
 */
using static Vorn.Sounds.Curves;
using static Vorn.Sounds.Instruments;
using static Vorn.Sounds.Recipe;
using static Vorn.Sounds.Sources;

namespace Vorn.Sounds;

/// <summary>
/// Buttons, windows, notices, rewards, shop and race signals. Everything with a pitch uses the five notes g a b d e, which
/// belong to every key the music is in.
/// </summary>
public static class InterfaceSounds
{
    /// <summary>
    /// Start times of closing chords are worked out by hand from the run before them: number of
    /// notes times gap. The race results use 5 * 0.11 = 0.55, 4 * 0.12 = 0.48 and 3 * 0.13 = 0.39,
    /// and reward/big 6 * 0.075 = 0.45, so a new note or gap needs a new start time. The streak
    /// takes the first 2, 4 or 6 of its six notes for takes 1 to 3; a fourth strength would need
    /// two more notes to sound different.
    /// </summary>
    public static IReadOnlyList<Recipe> All { get; } =
    [
        Once("interface/click", Role.Touch, 4, "button pressed", take =>
            Tock(784 * (1 + 0.02 * take.Dice.NextDouble()), take.Dice)),
        Once("interface/back", Role.Touch, 1, "back, close, cancel", take =>
            Tock(587, take.Dice).Add(Tock(440, take.Dice), 0.055, 0.8)),
        Once("interface/toggle_on", Role.Touch, 1, "switch turned on", take =>
            Tock(587, take.Dice).Add(Tock(880, take.Dice), 0.06)),
        Once("interface/toggle_off", Role.Touch, 1, "switch turned off", take =>
            Tock(880, take.Dice).Add(Tock(587, take.Dice), 0.06)),
        Once("interface/tick", Role.Touch, 3, "slider step, number counting up", take =>
            Tock(1175 * (1 + 0.03 * take.Dice.NextDouble()), take.Dice).Cut(0.04).FadeOut(0.02)),
        Once("interface/refuse", Role.Touch, 1, "cannot be pressed or afforded now", take =>
            Run(Muted, take.Dice, 0.11, 0.8, "e4", "d4").Add(Tock(220, take.Dice), 0.11)),
        Once("interface/menu_open", Role.Notice, 1, "menu opens", take =>
            Sweep(take.Dice, 500, 1800, 0.30).Times(0.25).Add(Run(Kalimba, take.Dice, 0.06, 0.6, "g4", "d5", "b5"), 0.04)),
        Once("interface/menu_close", Role.Notice, 1, "menu closes", take =>
            Sweep(take.Dice, 1600, 450, 0.26).Times(0.25).Add(Run(Kalimba, take.Dice, 0.06, 0.5, "b5", "d5", "g4"), 0.02)),
        Once("interface/popup_open", Role.Notice, 1, "popup or speech bubble appears", take =>
            Run(Marimba, take.Dice, 0.05, 0.7, "d5", "g5").Add(Pop(420, take.Dice), 0, 0.5)),
        Once("interface/popup_close", Role.Touch, 1, "popup or speech bubble goes", take =>
            Run(Marimba, take.Dice, 0.05, 0.5, "g5", "d5").Add(Pop(300, take.Dice), 0, 0.4)),
        Once("interface/message", Role.Notice, 1, "message slides in", take =>
            Run(Kalimba, take.Dice, 0.10, 0.6, "b4", "e5")),
        Once("interface/banner", Role.Notice, 1, "large text banner", take =>
            Sweep(take.Dice, 400, 2600, 0.35).Times(0.3)
                .Add(Chord(Bells, take.Dice, 0.012, 0.6, "g5", "b5", "d6"), 0.20).InRoom(0.9, 0.25)),
        Once("interface/announce", Role.Notice, 1, "announcement above the play", take =>
            Run(Horn, take.Dice, 0.13, 0.5, "d4", "g4").Add(Run(Marimba, take.Dice, 0.13, 0.8, "d5", "g5")).InRoom(0.8, 0.2)),
        Once("interface/announce_more", Role.Notice, 1, "something is still missing (stars, cans)", take =>
            Run(Marimba, take.Dice, 0.13, 0.7, "e5", "d5", "e5").Add(Run(Muted, take.Dice, 0.13, 0.7, "e4", "d4", "e4"))),
        Once("interface/announce_spotted", Role.Notice, 1, "you were seen", take =>
            Run(Horn, take.Dice, 0.09, 0.9, "e4", "e4", "b4").Shape(Fall(1.3, 0.01))
                .Add(Run(Marimba, take.Dice, 0.09, 1, "e5", "e5", "b5")).InRoom(0.7, 0.2)),

        Once("reward/small", Role.Reward, 1, "item or coins received", take =>
            Run(Kalimba, take.Dice, 0.07, 0.8, "g4", "b4", "d5", "g5").Add(Sparkle(take.Dice, 0.4), 0.2, 0.2).InRoom(0.9, 0.2)),
        Once("reward/big", Role.Reward, 1, "prize, new gear, level reached", take =>
            Run(Kalimba, take.Dice, 0.075, 0.9, "d4", "g4", "b4", "d5", "g5", "b5")
                .Add(Chord(Bells, take.Dice, 0.02, 0.8, "g5", "b5", "d6", "g6"), 0.46, 0.8)
                .Add(Chord(Horn, take.Dice, 0, 0.5, "g3", "d4", "b4"), 0.45, 0.3)
                .Add(Sparkle(take.Dice, 0.9), 0.45, 0.3).InRoom(1.2, 0.25)),
        Once("reward/star", Role.Reward, 1, "new word star", take =>
            Run(Bells, take.Dice, 0.055, 0.7, "d5", "g5", "b5", "d6", "g6").Add(Sparkle(take.Dice, 0.7), 0.2, 0.35).InRoom(1.2, 0.25)),
        Once("reward/streak", Role.Reward, 3, "streak grows: day or word streak, three strengths", take =>
            Run(Marimba, take.Dice, 0.08, 0.8, [.. ((string[])["g4", "b4", "d5", "e5", "g5", "b5"]).Take(2 * take.Number)])
                .Add(Flame(take.Dice, 0.5), 0, 0.4).InRoom(0.8, 0.2)),
        Once("reward/streak_lost", Role.Notice, 1, "streak ends: a shrug, no blame", take =>
            Run(Clarinet, take.Dice, 0.16, 0.4, "b4", "a4", "e4").Add(Sweep(take.Dice, 900, 300, 0.4), 0, 0.15)),
        Loop("reward/bar_fill", Role.Touch, "progress bar fills; the game raises its pitch", take =>
            Roll(take.Dice, 12, 0.08, "g4", "d5")),
        Once("reward/bar_start", Role.Touch, 1, "progress bar begins to fill", take => Run(Marimba, take.Dice, 0.04, 0.5, "g4", "d5")),

        Once("shop/open", Role.Notice, 1, "shop opens: its door bell", take =>
            Run(Bells, take.Dice, 0.14, 0.6, "b5", "g5").Add(Run(Bells, take.Dice, 0.09, 0.3, "b5"), 0.32, 0.4).InRoom(0.7, 0.15)),
        Once("shop/close", Role.Notice, 1, "shop closes", take => Run(Bells, take.Dice, 0.14, 0.4, "g5", "d5").InRoom(0.7, 0.15)),
        Once("shop/select", Role.Touch, 1, "item looked at", take =>
            Run(Kalimba, take.Dice, 0, 0.6, "e5").Add(Pop(500, take.Dice), 0, 0.3)),
        Once("shop/buy", Role.Reward, 1, "bought: coins and a happy drawer", take =>
            Drawer(take.Dice).Add(Run(Bells, take.Dice, 0.07, 0.7, "d6", "g6"), 0.16, 0.7)
                .Add(Run(Kalimba, take.Dice, 0.07, 0.8, "g4", "b4", "d5"), 0.14)),
        Once("shop/poor", Role.Notice, 1, "not enough coins", take =>
            Run(Muted, take.Dice, 0.13, 0.9, "g4", "e4").Add(PickupSounds.Disc(1900, 0.25), 0.02, 0.15)),
        Once("shop/wear_cloth", Role.Touch, 3, "hat, outfit, shoes or backpack put on", take =>
            Cloth(take.Dice, 0.22).Add(Pop(380 + 60 * take.Number, take.Dice), 0.09, 0.9)),
        Once("shop/card", Role.Notice, 1, "character card chosen", take =>
            Sweep(take.Dice, 1500, 3200, 0.12).Times(0.3).Add(Run(Ukulele, take.Dice, 0.03, 0.8, "g4", "b4", "d5", "g5"), 0.05)),

        Once("race/go", Role.Reward, 1, "go", take =>
            Chord(Horn, take.Dice, 0, 0.9, "g4", "b4", "d5").Shape(Fall(1.4, 0.01))
                .Add(Chord(Bells, take.Dice, 0.01, 0.7, "g5", "d6"), 0, 0.7).Add(Sweep(take.Dice, 500, 3000, 0.5), 0, 0.3)
                .InRoom(0.9, 0.2)),
        Once("race/checkpoint", Role.Reward, 1, "checkpoint passed", take =>
            Run(Pan, take.Dice, 0.07, 0.8, "d5", "g5").Add(Sweep(take.Dice, 1200, 3600, 0.22), 0, 0.25)),
        Once("race/checkpoint_last", Role.Reward, 1, "one checkpoint left", take =>
            Run(Pan, take.Dice, 0.07, 0.9, "d5", "g5", "b5").Add(Sweep(take.Dice, 1200, 4200, 0.3), 0, 0.25)),
        Once("race/result_1", Role.Reward, 1, "first place", take =>
            Fanfare(take.Dice, 0.11, "d4", "g4", "b4", "d5", "g5").Add(Chord(Horn, take.Dice, 0, 0.8, "g3", "d4", "g4", "b4"), 0.55)
                .Add(Drums.Crash(0, 0, 0.6, take.Dice), 0.55, 0.15).Add(Sparkle(take.Dice, 1), 0.55, 0.25).InRoom(1.1, 0.2)),
        Once("race/result_2", Role.Reward, 1, "second place", take =>
            Fanfare(take.Dice, 0.12, "d4", "g4", "b4", "d5").Add(Chord(Horn, take.Dice, 0, 0.6, "g3", "d4", "b4"), 0.48).InRoom(1, 0.2)),
        Once("race/result_3", Role.Reward, 1, "third place", take =>
            Fanfare(take.Dice, 0.13, "d4", "g4", "b4").Add(Chord(Horn, take.Dice, 0, 0.5, "g3", "d4"), 0.39).InRoom(1, 0.2)),
        Once("race/result_4", Role.Notice, 1, "finished: well done", take =>
            Run(Kalimba, take.Dice, 0.13, 0.7, "g4", "a4", "b4").Add(Run(Clarinet, take.Dice, 0.13, 0.4, "g4", "a4", "b4"))
                .InRoom(0.9, 0.2)),
    ];

    /// <summary>Notes one after the other.</summary>
    public static Sound Run(Instrument instrument, Random dice, double gap, double force, params string[] notes)
    {
        // Add lengthens the sound as notes come in, so it may start with no length at all. Without
        // notes the loop is skipped and this empty sound is the result.
        var sound = Sound.Silence(0);
        // Note i starts at i * gap and grows a little stronger than the one before: four notes get
        // 0.8, 0.85, 0.9 and 0.95. A single note counts as the last, so it is held for 0.35 s at
        // 0.8.
        for (var i = 0; i < notes.Length; i++)
        {
            // The last note of a run is held; the others make way for it.
            sound.Add(instrument(Hz(notes[i]), i == notes.Length - 1 ? 0.35 : gap, force, dice), i * gap, 0.8 + 0.2 * i / notes.Length);
        }

        return sound;
    }

    /// <summary>Notes together, a little strummed.</summary>
    public static Sound Chord(Instrument instrument, Random dice, double strum, double force, params string[] notes)
    {
        var sound = Sound.Silence(0);
        // Note i starts i * strum late: 0 strikes all at once, 0.02 spreads four notes over 0.06
        // s.
        for (var i = 0; i < notes.Length; i++)
        {
            // Dividing by the root of the count keeps the power of the chord about the same
            // however many notes it has: four notes get 0.5 each, and 4 * 0.5 * 0.5 = 1.
            sound.Add(instrument(Hz(notes[i]), 0.5, force, dice), i * strum, 1 / Math.Sqrt(notes.Length));
        }

        return sound;
    }

    /// <summary>Two fingers on a small wooden box.</summary>
    public static Sound Tock(double hz, Random dice) =>
        Ring(new(hz, 0.075, 1), new(hz * 2.52, 0.035, 0.30), new(hz * 4.4, 0.016, 0.18), new(240, 0.04, 0.35))
        .Add(Puff(dice, 0.005, 3200), 0, 0.1);

    /// <summary>Lips that open: a round little pop.</summary>
    public static Sound Pop(double hz, Random dice) =>
        Tone(0.06, t => hz * (1 + 1.4 * t / 0.06)).Shape(Fall(0.055, 0.002)).Add(Puff(dice, 0.005, 1500), 0, 0.1);

    /// <summary>A hand sweeps through the air, upwards or downwards.</summary>
    public static Sound Sweep(Random dice, double fromHz, double toHz, double seconds) =>
        Gust(dice, seconds, Glide(fromHz, toHz, seconds), 1.4, 0.55);

    /// <summary>Glitter: tiny bells of the five notes, thinning out.</summary>
    public static Sound Sparkle(Random dice, double seconds)
    {
        // With g at both ends, a draw lands on a g two times in five, which keeps the glitter
        // close to the key note of the rewards.
        string[] notes = ["g6", "b6", "d7", "e7", "g7"];
        var sound = Sound.Silence(seconds);
        // About 26 bells a second, rounded up: 0.4 s gives 10.4 and so 11 bells. They are not made
        // in order of time, as each draws its own moment.
        for (var i = 0; i < seconds * 26; i++)
        {
            // The power above 1 pulls the moments towards the start: a draw of 0.5 lands at 0.38
            // of the length. This makes the bells thin out.
            var way = Math.Pow(dice.NextDouble(), 1.4);
            var hz = Hz(notes[dice.Next(notes.Length)]);
            // Late bells are also weaker, since 1 - way falls towards 0; the second factor varies
            // each between 0.3 and 1. Every bell starts within the given seconds, but its ringing
            // may run past them.
            sound.Add(Ring(new(hz, 0.25, 1), new(hz * 2.7, 0.08, 0.2)), way * seconds, (1 - way) * (0.3 + 0.7 * dice.NextDouble()));
        }

        return sound.Even();
    }

    /// <summary>
    /// The air keeps one centre of 1700 Hz, so the rustle comes from the uneven loudness alone and
    /// not from a sweep.
    /// </summary>
    public static Sound Cloth(Random dice, double seconds) =>
        Gust(dice, seconds, _ => 1700, 0.7, 0.35).LowPass(5000).Shape(Busy(Wander(dice, 38), 0.7)).Even();

    /// <summary>
    /// Turns a wandering curve into a loudness around 1. With depth 0.7, a value of -1 gives 0.3
    /// and 1 gives 1.7. The curve is made once by the caller and only read here, so the whole sound
    /// follows a single course; a depth above 1 could turn the factor negative.
    /// </summary>
    private static Func<double, double> Busy(Func<double, double> wander, double depth) => t => 1 + depth * wander(t);

    /// <summary>
    /// The centre climbs two octaves, from 350 to 1400 Hz, while a slower and shallower flicker
    /// than that of Cloth moves the loudness.
    /// </summary>
    private static Sound Flame(Random dice, double seconds) =>
        Gust(dice, seconds, Glide(350, 1400, seconds), 0.9, 0.3).Shape(Busy(Wander(dice, 24), 0.5));

    /// <summary>
    /// Two wooden knocks with a short slide of air between them. The second is lower and comes at
    /// 0.12 s; shop/buy starts its notes at 0.14 and 0.16 s to stay behind it, so the times belong
    /// together.
    /// </summary>
    private static Sound Drawer(Random dice) =>
        Ring(Body(310, 0.07, 0.4, 1, 1.9, 3.3, 5.2)).Times(0.7).Add(Gust(dice, 0.10, _ => 2400, 1, 0.6), 0.02, 0.3)
        .Add(Ring(Body(240, 0.09, 0.3, 1, 2.2, 3.9)), 0.12, 0.8);

    /// <summary>
    /// Horn and pan play the same notes with the same gap, so they stay in step. The closing chord
    /// is not part of it; the caller adds that one gap after the last note.
    /// </summary>
    private static Sound Fanfare(Random dice, double gap, params string[] notes) =>
        Run(Horn, dice, gap, 0.8, notes).Add(Run(Pan, dice, gap, 0.8, notes), 0, 0.8);

    /// <summary>A mallet roll on two notes that closes into a loop.</summary>
    private static Sound Roll(Random dice, int strokes, double gap, string low, string high)
    {
        var roll = Sound.Silence(strokes * gap);
        // Even strokes take the low note, odd ones the high. The count has to be even, or the seam
        // of the loop would put two low notes side by side.
        for (var i = 0; i < strokes; i++)
        {
            // Strength varies by a tenth either way, so that the roll does not sound like a
            // machine.
            roll.Add(Marimba(Hz(i % 2 == 0 ? low : high), 0.2, 0.4, dice), i * gap, 0.9 + 0.2 * dice.NextDouble());
        }

        // Twelve strokes 0.08 s apart make a loop of 0.96 s. The last stroke starts at 0.88 s and
        // lasts 0.2 s, past that end, so the sound is wrapped to the exact length of the strokes;
        // another length would break the even beat at the seam.
        return roll.Wrap(strokes * gap);
    }
}
