/*
 * Lists the recipes for word games and quiz, and builds the longer ones in methods of their own.
 * Climb is the shared scale: Syllable, the quiz lamps and Patter pick notes from it by index, so
 * its length limits their takes. take.Number chooses the note or variant, while take.Way scales
 * how rich a clip gets. The audience goes through People, which places many single voices and asks
 * a function from the caller what each one cries; Cheer adds clapping hands to that.
 */
using static Vorn.Sounds.Curves;
using static Vorn.Sounds.Instruments;
using static Vorn.Sounds.InterfaceSounds;
using static Vorn.Sounds.Recipe;
using static Vorn.Sounds.Sources;

namespace Vorn.Sounds;

/// <summary>
/// The word games and the quiz. A spoken word follows 0.3 s after most of these, so they are short and leave the middle
/// of the spectrum quickly.
/// </summary>
public static class WordSounds
{
    /// <summary>
    /// Eight notes, one for each take of word/syllable. A shorter array would make Syllable, the
    /// last lamps and Patter read past its end.
    /// </summary>
    private static readonly string[] Climb = ["d4", "e4", "g4", "a4", "b4", "d5", "e5", "g5"];

    /// <summary>
    /// Some takes are not interchangeable variants: word/slide rises on number 1 and falls on any
    /// other, and quiz/lamp reads Climb at Number + 1, so six lamps use "g4" to "g5" and a seventh
    /// would be out of range. In word/wind_up the tremolo quickens because its phase is (9 + 14t) *
    /// t, which runs from 9 up to 23 beats a second at 0.5 s.
    /// </summary>
    public static IReadOnlyList<Recipe> All { get; } =
    [
        Once("word/start", Role.Notice, 1, "a word game begins", take =>
            Sweep(take.Dice, 400, 1700, 0.35).Times(0.3).Add(Run(Marimba, take.Dice, 0.08, 0.7, "d4", "g4", "d5"), 0.12)),
        Once("word/wind_up", Role.Notice, 1, "tiles gather before they spread", take =>
            Tone(0.5, t => 180 * Math.Pow(2, t * 2.2)).Shape(Hump(0.5, 0.85)).Shape(t => 0.7 + 0.3 * Math.Sin(Math.Tau * (9 + 14 * t) * t))
                .Add(Sweep(take.Dice, 300, 1500, 0.5), 0, 0.5)),
        Once("word/spread", Role.Notice, 1, "tiles fly to their places", take =>
            Sweep(take.Dice, 2400, 700, 0.28).Add(Patter(take.Dice, 5, 0.28), 0.03, 0.8)),
        Once("word/select", Role.Touch, 3, "tile tapped", take =>
            Tock(587 * (1 + 0.03 * take.Dice.NextDouble()), take.Dice).Add(Pop(420, take.Dice), 0.004, 0.5)),
        Once("word/syllable", Role.Word, 8, "right syllable: rising; the last of a word always takes number 8", Syllable),
        Once("word/wrong", Role.Word, 3, "wrong tile: a friendly wobble, never a buzzer", take =>
            Tone(0.30, t => (250 - 22 * take.Number) * (1 - 0.22 * Ease(t / 0.25)) * (1 + 0.03 * Math.Sin(Math.Tau * 13 * t)))
                .Shape(Fall(0.36, 0.006)).Add(Run(Muted, take.Dice, 0.1, 0.7, "e4", "d4"), 0, 0.5)),
        Once("word/slide", Role.Touch, 2, "answers slide in or out", take =>
            take.Number == 1 ? Sweep(take.Dice, 700, 2000, 0.24) : Sweep(take.Dice, 1800, 600, 0.24)),
        Once("word/card", Role.Touch, 2, "definition card turned", take =>
            Gust(take.Dice, 0.16, t => 1500 + 9000 * t, 0.8, 0.7).Times(0.5).Add(Tock(520, take.Dice), 0.13, 0.7)),
        Once("word/gap", Role.Word, 1, "stands for the missing word in a spoken sentence", Gap),
        Once("word/paint", Role.Move, 3, "spray can paints a wall", take =>
            Gust(take.Dice, 0.55, t => 4200 + 900 * Math.Sin(Math.Tau * 2.4 * t), 0.6, 0.15).HighPass(1500)
                .Add(PickupSounds.Rattle(take.Dice), 0, 0.15)),
        Once("word/painted", Role.Reward, 1, "wall finished", take =>
            Run(Ukulele, take.Dice, 0.06, 0.9, "g4", "b4", "d5", "g5").Add(Run(Bells, take.Dice, 0.08, 0.6, "d6", "g6"), 0.24, 0.6)
                .Add(Sparkle(take.Dice, 0.7), 0.25, 0.2).InRoom(0.9, 0.2)),
        Once("word/star_note", Role.Word, 16, "stars fill their line: one clip for each three semitones from c3", take =>
            StarNote(Hz(48 + 3 * (take.Number - 1)), take.Dice)),

        Once("quiz/right", Role.Word, 1, "right answer", take =>
            Run(Marimba, take.Dice, 0.08, 0.9, "d5", "g5").Add(Run(Bells, take.Dice, 0.08, 0.5, "d6", "g6"), 0, 0.4)),
        Once("quiz/right_all", Role.Reward, 1, "last answer of a faultless quiz", take =>
            Run(Marimba, take.Dice, 0.07, 1, "g4", "b4", "d5", "g5", "b5")
                .Add(Chord(Bells, take.Dice, 0.015, 0.8, "g5", "d6", "g6"), 0.30).Add(Sparkle(take.Dice, 0.8), 0.3, 0.2).InRoom(1, 0.2)),
        Once("quiz/wrong", Role.Word, 1, "wrong answer", take =>
            Run(Muted, take.Dice, 0.14, 0.9, "b4", "g4").Add(Run(Tuba, take.Dice, 0.14, 0.4, "b2", "g2"), 0, 0.7)),
        Once("quiz/lamp", Role.Word, 6, "lamp lights up, higher with every right answer", take =>
            Tock(300, take.Dice).Add(Run(Vibes, take.Dice, 0, 0.7, Climb[take.Number + 1]), 0.02)
                .Add(Tone(0.3, 2 * Hz(Climb[take.Number + 1])).Shape(Hump(0.3, 0.3)), 0.02, 0.15)),
        Once("quiz/lamp_out", Role.Word, 1, "lamp stays dark", take =>
            Tock(300, take.Dice).Add(Tone(0.3, Glide(220, 150, 0.3)).Shape(Fall(0.3, 0.01)), 0.02, 0.7)),
        Once("quiz/shine", Role.Word, 6, "answer button shines, brighter with every right answer", take =>
            Sparkle(take.Dice, 0.35 + 0.06 * take.Number).Times(0.5).Add(Sweep(take.Dice, 1500, 4500 + 400 * take.Number, 0.35), 0, 0.3)),
        Once("quiz/cheer", Role.Crowd, 6, "audience, from a few hands to the whole square", Cheer),
        Once("quiz/aww", Role.Crowd, 1, "audience feels with you", take =>
            People(take.Dice, 14, 1.1, (dice, child) => ("-o", 0.95, Line((0, 300 * child), (0.25, 330 * child), (0.95, 215 * child))))
                .InRoom(0.9, 0.15)),
    ];

    /// <summary>
    /// One step of the scale, with a flourish on the final take.
    /// </summary>
    private static Sound Syllable(Take take)
    {
        var note = Hz(Climb[take.Number - 1]);
        // The bells sound an octave above the marimba and grow with take.Way, so later syllables
        // are brighter as well as higher.
        var sound = Marimba(note, 0.3, 0.8, take.Dice).Shape(Fall(0.75))
            .Add(Bells(note * 2, 0.3, 0.5, take.Dice).Shape(Fall(0.5)), 0, 0.15 + 0.2 * take.Way);
        // Just the take whose number equals the count gets the closing run and sparkle. If the
        // count in the recipe changes, the flourish moves with it, and so must the game's choice
        // of number 8.
        return take.Number < take.Count
            ? sound
            : sound.Add(Run(Bells, take.Dice, 0.06, 0.7, "b5", "d6", "g6"), 0.07, 0.5).Add(Sparkle(take.Dice, 0.4), 0.2, 0.12);
    }

    /// <summary>A kind of "mm-mm" on a muted horn: it takes the place of a word without sounding like an alarm.</summary>
    private static Sound Gap(Take take)
    {
        var gap = Sound.Silence(0);
        for (var i = 0; i < 8; i++)
        {
            // Even steps play g and odd ones b, a quarter of a second apart, so the last pair
            // starts at 1.75 s. The LowPass mutes the horn alone; the marimba an octave above
            // stays clear.
            gap.Add(Horn(Hz(i % 2 == 0 ? "g4" : "b4"), 0.2, 0.3, take.Dice).LowPass(1400), i * 0.25)
                .Add(Marimba(Hz(i % 2 == 0 ? "g5" : "b5"), 0.2, 0.5, take.Dice), i * 0.25, 0.4);
        }

        return gap;
    }

    /// <summary>
    /// Fixed overtones over the given note, plus a Tock at 1200 Hz that does not follow it. FadeOut
    /// comes last so that the clip ends in silence even where the ring has not died away.
    /// </summary>
    private static Sound StarNote(double hz, Random dice) =>
        Ring(new(hz, 1.0, 1), new(hz * 2, 0.6, 0.45), new(hz * 3, 0.3, 0.18), new(hz * 5.4, 0.1, 0.08))
        .Add(Tock(1200, dice), 0, 0.12).Shape(Fall(1.1)).FadeOut(0.1);

    /// <summary>Tiles that land one after the other.</summary>
    private static Sound Patter(Random dice, int count, double seconds)
    {
        var sound = Sound.Silence(0);
        for (var i = 0; i < count; i++)
        {
            // Uses the top five notes of Climb, indexes 3 to 7, and starts over after five tiles.
            // With 5 tiles in 0.28 s they land 56 ms apart; the shift of at most 10 ms cannot swap
            // them. seconds stands first to keep the division from being done in whole numbers.
            sound.Add(Tock(Hz(Climb[3 + i % 5]), dice), seconds * i / count + 0.01 * dice.NextDouble(), 0.6 + 0.4 * dice.NextDouble());
        }

        return sound;
    }

    /// <summary>
    /// Voices and clapping that grow with take.Way, in number and in length.
    /// </summary>
    private static Sound Cheer(Take take)
    {
        var seconds = 1.4 + 1.2 * take.Way;
        // At a Way of 0 this is 3 voices in 1.4 s, at 1 it is 22 in 2.6 s. The cast rounds down.
        var voices = People(take.Dice, 3 + (int)(19 * take.Way), seconds, (dice, child) =>
        {
            // Between 0.5 and 1 s at a Way of 0, and between 1 and 1.5 s at 1. It has to stay
            // below seconds, because People works out the start from the difference.
            var length = 0.5 + 0.5 * dice.NextDouble() + 0.5 * take.Way;
            var top = (310 + 140 * dice.NextDouble()) * child;
            // The pitch starts at three quarters of top, peaks after 35% of the cry and sinks
            // again; the points scale with length so the curve always spans the whole cry.
            return (dice.Next(3) switch { 0 => "ye-a", 1 => "wu", _ => "he-i" }, length,
                Line((0, top * 0.75), (length * 0.35, top), (length, top * 0.7)));
        });
        var hands = Sound.Silence(seconds);
        // The bound is a fraction, so the number of people rounds up: a Way of 0.2 gives 7.2 and
        // therefore 8 pairs of hands.
        for (var person = 0; person < 4 + 16 * take.Way; person++)
        {
            // Pace and loudness are drawn once per person, so each one keeps a rhythm and a
            // distance of their own.
            var pace = 0.19 + 0.07 * take.Dice.NextDouble();
            var near = 0.3 + 0.7 * take.Dice.NextDouble();
            // Each gap varies by up to 8% around the person's pace. Stopping 0.1 s before the end
            // leaves room for a clap of 0.045 s.
            for (var at = 0.25 * take.Dice.NextDouble(); at < seconds - 0.1; at += pace * (0.92 + 0.16 * take.Dice.NextDouble()))
            {
                // Claps keep their loudness until 0.6 s before the end and then ease off.
                hands.Add(Puff(take.Dice, 0.045, 900 + 1300 * take.Dice.NextDouble(), 0.9), at, near * Ease((seconds - at) / 0.6));
            }
        }

        // The room is added before the fade, so its echo fades out too.
        return voices.Add(hands.Even(), 0, 0.9).InRoom(1.0, 0.2).FadeOut(0.5);
    }

    /// <summary>
    /// Mixes count single cries into one crowd. The cry function gets the dice and a pitch factor
    /// for the child, and returns text, length and pitch curve.
    /// </summary>
    private static Sound People(
        Random dice, int count, double seconds, Func<Random, double, (string Cry, double Seconds, Func<double, double> Hz)> cry)
    {
        var people = Sound.Silence(seconds);
        for (var i = 0; i < count; i++)
        {
            // A factor from 0.85 to 1.25 that the caller multiplies into the pitch; the same
            // number sets Size, from 1.05 to 1.15, so the two vary together.
            var child = 0.85 + 0.4 * dice.NextDouble();
            var (text, length, hz) = cry(dice, child);
            var voice = new Voice { Size = 1.05 + 0.25 * (child - 0.85), Breath = 0.25, Rough = 0.15 };
            // Voices start within the first half of the spare time. For quiz/aww that is (1.1 -
            // 0.95) * 0.5, at most 75 ms, so the crowd sighs almost as one. A cry longer than
            // seconds would give a negative start.
            people.Add(voice.Say(text, length, hz, dice), (seconds - length) * 0.5 * dice.NextDouble(), 0.5 + 0.5 * dice.NextDouble());
        }

        return people.Even();
    }
}
