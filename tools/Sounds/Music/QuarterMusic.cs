/*
 * Writes five pieces of city music and offers each as two recipes, one under music/calm and one
 * under music/active. Quarter makes the pair by handing false or true to the same writing method.
 * That method creates its Score before it looks at the mood, then adds the instruments for
 * strolling or for running. Because chord rows and tunes are strings used by both branches, an
 * edit to them reaches both moods; a tune moved to another bar in one branch only would break the
 * fade between them.
 */
using static Vorn.Sounds.Drums;
using static Vorn.Sounds.Instruments;

namespace Vorn.Sounds;

/// <summary>
/// The city's music, one tune for each quarter in two moods. Both moods share tempo, length, harmony and melody, start
/// together and may be faded into each other at any moment: "calm" for strolling, "active" for running.
/// </summary>
public static class QuarterMusic
{
    /// <summary>
    /// The writing methods are passed here, not called. Each Quarter yields two recipes, so the
    /// list holds ten, with calm directly before active.
    /// </summary>
    public static IReadOnlyList<Recipe> All { get; } =
    [
        .. Quarter("square", "town square: a swinging stroll in G", Square),
        .. Quarter("alley", "back alleys: a sneaking groove in E dorian", Alley),
        .. Quarter("harbour", "harbour and water: a rocking tune in D, six eighths", Harbour),
        .. Quarter("yard", "yards and workshops: clockwork on found metal in A mixolydian", Yard),
        .. Quarter("beach", "beach and parks: steel pan in C", Beach),
    ];

    /// <summary>
    /// The name becomes the last part of both paths: "square" gives music/calm/square and
    /// music/active/square. Each lambda calls write anew, so the two moods never add instruments to
    /// the same Score.
    /// </summary>
    internal static IEnumerable<Recipe> Quarter(string name, string purpose, Func<bool, Score> write) =>
    [
        Recipe.Play($"music/calm/{name}", Role.Music, 1, purpose + ", for strolling", _ => write(false)),
        Recipe.Play($"music/active/{name}", Role.Music, 1, purpose + ", for running", _ => write(true)),
    ];

    /// <summary>
    /// The form is home, away, home: 24 bars, 96 beats, about 53.3 s at 108. The tunes stroll, view
    /// and back fill eight bars each and enter at 0, 8 and 16 in both moods.
    /// </summary>
    private static Score Square(bool active)
    {
        // Two chords between the same bar lines share the bar, as Am7 and D7 do in the seventh.
        // The tune follows: d5 c5 b4 a4 over the first, f#4 and a4 over the second.
        const string home = "G6 | Em7 | Am7 | D7 | G6 | C6 | Am7 D7 | G6";
        const string away = "C6 | Bm7 | Am7 | G6 | C6 | Bm7 | Am7 | D7";
        const string stroll =
            "-e b4e d5e e5e d5q b4q | -e g4e b4e d5e b4h | -e c5e e5e g5e e5q c5q | a4q c5e a4e f#4h |" +
            "-e b4e d5e e5e d5q g5q | e5q. d5e c5q e5q | d5e c5e b4e a4e f#4q a4q | g4h -h";
        const string view =
            "e5h g5h | f#5q. d5e b4h | c5h e5h | d5q. b4e g4h |" +
            "e5q e5e f#5e g5q e5q | d5q d5e e5e f#5q d5q | c5e b4e a4e c5e e5q c5q | d5h. -q";
        // The first four bars repeat stroll. From the fifth the line climbs to b5 instead of g5
        // and comes down to a fuller close, so an edit to the opening belongs in both strings.
        const string back =
            "-e b4e d5e e5e d5q b4q | -e g4e b4e d5e b4h | -e c5e e5e g5e e5q c5q | a4q c5e a4e f#4h |" +
            "-e b4e d5e e5e d5q b5q | a5q. g5e e5q c5q | d5e c5e b4e a4e f#4q a4q | g4q d5e b4e g4q -q";

        var song = new Score(108, 4, $"{home} | {away} | {home}", swing: 0.62);
        // Each branch has to cover all three tune blocks by itself. Here the kalimba plays the
        // outer ones and the clarinet the middle one.
        if (!active)
        {
            song.Play(Kalimba, -27, -0.15, 0.3).Tune(0, stroll).Tune(16, back);
            song.Play(Clarinet, -29, 0.2, 0.35).Tune(8, view, -1);
            song.Play(Ukulele, -33, 0.35).Chords(.., "..x...x. | ..x...xo", "b3", 0.02);
            song.Play(UprightBass, -27).Bass(.., "1---5--- | 1---5-a-");
            song.Play(Brush, -37, -0.25).Beat(.., "..o...o.");
            song.Play(Shaker, -41, 0.4).Beat(8.., "o.oxo.ox");
            song.Play(Strings, -36, -0.2, 0.5).Chords(8..16, "x-------", "g3");
            return song;
        }

        // The whistle rests in bars 8 to 15, where marimba and horn carry the tune; the marimba
        // plays all three blocks and so bridges the gap.
        song.Play(Whistle, -29, 0.1, 0.3).Tune(0, stroll).Tune(16, back);
        song.Play(Marimba, -31, -0.25, 0.2).Tune(0, stroll).Tune(8, view).Tune(16, back);
        song.Play(Horn, -33, 0.3, 0.3).Tune(8, view, -1).Chords(16..24, "...x.... | ........", "b3");
        song.Play(Ukulele, -34, 0.4).Chords(.., "x.xxx.xx", "b3", 0.015);
        song.Play(UprightBass, -26).Bass(.., "1-3-5-a-");
        song.Play(Kick, -31).Beat(.., "x...x... | x...x.x.");
        song.Play(Snare, -35, -0.1).Beat(.., "..x...x. | ..x...xo");
        song.Play(Hat, -41, -0.35).Beat(.., "x.xox.xo");
        // The clap builds up: once a bar in the middle part, silent for four bars, then twice a
        // bar in the last four.
        song.Play(Clap, -38, 0.3).Beat(8..16, "......x.").Beat(20..24, "..x...x.");
        song.Play(Tambourine, -43, 0.45).Beat(16.., "..x...x.");
        return song;
    }

    /// <summary>
    /// The middle part has only four bars, so the form is 8 + 4 + 8 = 20 bars and the return begins
    /// at bar 12, not 16. At 96 the 80 beats last 50 s.
    /// </summary>
    private static Score Alley(bool active)
    {
        const string sneak = "Em7 | Em7 | A7 | A7 | Em7 | Em7 | Am7 | Bm7";
        const string lamp = "Cmaj7 | Bm7 | Am7 | D7";
        // Over A7 the tune has c#5, over Am7 in the seventh bar c5. The bass lines make the same
        // change, so swapping one of these chords means correcting tune and bass too.
        const string question =
            "-e b4e d5e e5e -e g5e e5q | -h -e d5e b4e a4e | g4e a4e -e c#5e e5q -q | -h -e e5e c#5e a4e |" +
            "-e b4e d5e e5e -e g5e a5q | b5e a5e g5e e5e d5q -q | c5e. a4s -e c5e e5q d5q | b4h -h";
        const string light = "e5q. g5e b5h | a5q. f#5e d5h | c5q. e5e g5q a5q | f#5q. e5e d5h";
        // The bass is written out note by note instead of as a pattern. A dotted eighth and a
        // sixteenth make one beat, as in e2e. e2s, and each bar still adds up to four.
        const string riff =
            "e2e. e2s -e g2e a2e -s b2s d3e b2e | e2e. e2s -e g2e a2e g2e e2e d2e |" +
            "a2e. a2s -e c#3e e3e -s c#3s a2e g2e | a2e. a2s -e e2e g2e a2e g2e f#2e";
        const string round =
            "e2e. e2s -e g2e a2e -s b2s d3e b2e | e2e. e2s -e g2e a2e g2e e2e g2e |" +
            "a2e. a2s -e e2e a2q c3q | b2e. b2s -e f#2e b2q d3e d2e";
        const string stabs = "...x--.......... | ......x-..x-....";
        const string below = "c3e. c3s -e g2e c3q e2q | b2e. b2s -e f#2e b2q d3q | a2e. a2s -e e2e a2q c3q | d3e. d3s -e a2e d2q f#2e d2e";

        // Bass and drums move in sixteenths here, sixteen signs to a bar, which is why the swing
        // is given a unit of half a beat.
        var song = new Score(96, 4, $"{sneak} | {lamp} | {sneak}", swing: 0.57, swingUnit: 0.5);
        // The bass is added before the moods part, so both have the same riff and only its level
        // differs.
        var bass = song.Play(UprightBass, active ? -25 : -26);
        // Five lines of four bars each fill the 20 bars without a gap; below belongs to the four
        // bars of lamp.
        bass.Tune(0, riff).Tune(4, round).Tune(8, below).Tune(12, riff).Tune(16, round);
        if (!active)
        {
            song.Play(Vibes, -28, -0.1, 0.35).Tune(0, question).Tune(8, light).Tune(12, question);
            song.Play(Muted, -34, 0.3).Chords(.., "..x.....x..x.... | ..x...x...x.....", "g3");
            song.Play(Snap, -35, 0.1, 0.3).Beat(.., "....x.......x...");
            song.Play(Shaker, -42, -0.4).Beat(.., "o.xoo.xoo.xoo.xo");
            song.Play(Clarinet, -33, 0.35, 0.4).Tune(8, light, -1);
            return song;
        }

        song.Play(Clarinet, -29, 0.15, 0.3).Tune(0, question).Tune(12, question);
        song.Play(Vibes, -30, -0.15, 0.3).Tune(0, question).Tune(8, light).Tune(12, question);
        // The horn leaves its stabs in bars 8 to 11 to play the tune light, then takes them up
        // again from 12 to the end.
        song.Play(Horn, -33, 0.3, 0.3).Tune(8, light, -1).Chords(0..8, stabs, "b3").Chords(12.., stabs, "b3");
        song.Play(Keys, -35, -0.35).Chords(.., "x--...x-....x--. | x--...x-..x-..x-", "g3");
        song.Play(Kick, -30).Beat(.., "x.....x...x..... | x.....x...x..x..");
        song.Play(Snare, -34, -0.05).Beat(.., "....x..o....x... | ....x..o.o..x..o");
        song.Play(Hat, -40, -0.35).Beat(.., "x.xox.xxx.xox.xo");
        song.Play(Cowbell, -42, 0.45).Beat(8..12, "x...x...x...x...", 440);
        song.Play(Conga, -36, 0.4).Beat(.., "..x...x..xx...x.", 392);
        return song;
    }

    /// <summary>
    /// The Score counts three quarters to a bar, but the tunes group them as two times three
    /// eighths: d5q e5e f#5q a5e is 1 + 0.5 + 1 + 0.5 = 3. Patterns therefore have six signs to a
    /// bar. The 32 bars make 96 beats, 48 s at 120.
    /// </summary>
    private static Score Harbour(bool active)
    {
        const string sail = "D | G | D | A | D | G | A | D";
        const string turn = "D | Bm | G | A | D | G | A | D";
        const string drift = "Bm | F#m | G | D | Em | Bm | G | A";
        // This row differs from sail in its fifth bar only, Bm instead of D. The tune home matches
        // that: it repeats the first four bars of first and then takes its own way over the Bm.
        const string land = "D | G | D | A | Bm | G | A | D";
        const string first =
            "d5q e5e f#5q a5e | b5q a5e g5q e5e | f#5q d5e f#5q a5e | e5q. -q. |" +
            "d5q e5e f#5q a5e | b5q a5e g5e f#5e e5e | c#5q e5e a4q c#5e | d5q. -q.";
        const string second =
            "d5q e5e f#5q a5e | d6q b5e a5q f#5e | g5q b5e a5e g5e e5e | c#5q. e5q. |" +
            "f#5q a5e d5q f#5e | b5q a5e g5e f#5e e5e | c#5q e5e a4q c#5e | d5q. -q.";
        const string waves =
            "b4q. d5q. | c#5q. a4q. | b4q d5e g5q. | f#5q. d5q. | e5q g5e b5q. | a5e f#5e d5e b4q. | d5q e5e g5q b5e | a5q. -q.";
        const string home =
            "d5q e5e f#5q a5e | b5q a5e g5q e5e | f#5q d5e f#5q a5e | e5q. -q. |" +
            "f#5q d5e b4q d5e | g5q e5e d5e e5e g5e | a5q e5e c#5e d5e e5e | d5q. -q.";

        var song = new Score(120, 3, $"{sail} | {turn} | {drift} | {land}");
        if (!active)
        {
            // The tune is handed on: kalimba for bars 0 to 7, reeds for 8 to 23, kalimba again
            // from 24.
            song.Play(Kalimba, -28, 0.1, 0.35).Tune(0, first).Tune(24, home);
            song.Play(Reeds, -31, -0.2, 0.35).Tune(8, second, -1).Tune(16, waves, -1);
            song.Play(Ukulele, -31, 0.35).Chords(.., "123232", "a3");
            song.Play(UprightBass, -27).Bass(.., "1--5-- | 1--5-a");
            song.Play(Shaker, -42, -0.4).Beat(.., "o.xo.x");
            song.Play(Strings, -35, -0.3, 0.5).Chords(16..24, "x-----", "f#3");
            return song;
        }

        // The whistle rests in bars 16 to 23. There the reeds have waves to themselves, and the
        // marimba at the end of this method fills in with broken chords.
        song.Play(Whistle, -29, 0.1, 0.3).Tune(0, first).Tune(8, second).Tune(24, home);
        song.Play(Reeds, -32, -0.25, 0.25).Tune(0, first, -1).Tune(8, second, -1).Tune(16, waves).Tune(24, home, -1);
        song.Play(Ukulele, -34, 0.4).Chords(.., "x.xx.x", "a3", 0.015);
        song.Play(Tuba, -27, -0.05).Bass(.., "1--5-- | 1--5-a");
        song.Play(Stomp, -31).Beat(.., "x..... | x....o");
        song.Play(Clap, -37, 0.2).Beat(.., "...x..");
        song.Play(Tambourine, -42, -0.4).Beat(8.., "..xx.x");
        song.Play(Marimba, -35, 0.3).Chords(16..24, "1.23.2", "d4");
        return song;
    }

    /// <summary>
    /// The form is works, crane, works: 24 bars, 96 beats, about 51.4 s at 112.
    /// </summary>
    private static Score Yard(bool active)
    {
        const string works = "A | G | D | A | A | G | D | A";
        const string crane = "Bm | G | D | A | Bm | G | Em | A";
        const string gears =
            "a4e -e c#5e e5e -e e5e c#5q | b4e -e d5e g5e -e d5e b4q | a4e -e d5e f#5e -e a5e f#5q | e5q c#5e e5e a4h |" +
            "a4e -e c#5e e5e -e g5e e5q | d5e -e b4e d5e -e g5e d5q | f#5e e5e d5e a4e b4e d5e f#5q | e5h -h";
        const string lift =
            "d5q. f#5e b5q a5q | g5q. d5e b4h | f#5q. a5e d6q a5q | e5q. c#5e a4h |" +
            "d5e d5e f#5e f#5e b5q f#5q | g5e f#5e e5e d5e b4h | e5q g5q b5q g5q | a5h -h";

        var song = new Score(112, 4, $"{works} | {crane} | {works}");
        // Marimba and cans are the clockwork that both moods share, so they are added before the
        // branch. Only their levels change: when active, the marimba steps back a little and the
        // cans come forward.
        song.Play(Marimba, active ? -31 : -30, -0.25, 0.2).Chords(.., "1..3..2.1..3..2. | 1..3..2.3..2.1..", "a3");
        song.Play(Can, active ? -36 : -38, 0.4, 0.3).Beat(.., "..x...x...x..x.. | ..x...x.x...x...", 440);
        // This can is tuned a fifth above the other, 660 to 440. The two meet on the seventh
        // sixteenth of each bar and otherwise fall into each other's gaps.
        song.Play(Can, active ? -38 : -40, -0.45, 0.3).Beat(.., "......o.......o. | ......o....o..o.", 660);
        if (!active)
        {
            song.Play(Clarinet, -29, 0.15, 0.3).Tune(0, gears, -1, 0.6).Tune(16, gears, -1, 0.6);
            song.Play(Kalimba, -29, 0.1, 0.35).Tune(8, lift);
            song.Play(UprightBass, -27).Bass(.., "1---..5-1---..5- | 1---..5-1---5-a-");
            song.Play(Rim, -40, 0.1, 0.3).Beat(.., "....o.......o...");
            return song;
        }

        song.Play(Clarinet, -31, 0.15, 0.25).Tune(0, gears, 0, 0.6).Tune(16, gears, 0, 0.6);
        song.Play(Pan, -30, 0.25, 0.25).Tune(0, gears).Tune(8, lift).Tune(16, gears);
        // The horn doubles the tune lift in the middle part and turns to short chords only from
        // bar 16, so it never has both at once.
        song.Play(Horn, -33, -0.3, 0.3).Tune(8, lift, -1).Chords(16.., "......x-......x- | ......x-..x-....", "a3");
        song.Play(Tuba, -26).Bass(.., "1-..1-5-8-..5-1- | 1-..1-5-8-..5-a-");
        song.Play(Stomp, -30).Beat(.., "x.....x.x....... | x.....x.x.....x.");
        song.Play(Snare, -35).Beat(.., "....x.......x... | ....x.......x..o");
        song.Play(Hat, -41, -0.3).Beat(.., "x.o.x.o.x.o.x.oo");
        song.Play(Cowbell, -40, 0.35).Beat(8..16, "x...x...x...x...", 440);
        return song;
    }

    /// <summary>
    /// The form is sand, shade, sand: 24 bars, 96 beats, about 54.3 s at 106. Shade ends on G,
    /// which leads back to the C of the return.
    /// </summary>
    private static Score Beach(bool active)
    {
        const string sand = "C | F | G | C | C | F | G7 | C";
        const string shade = "Am | Em | F | C | Dm | Am | F | G";
        const string sun =
            "g4e c5e -e e5e -e g5e e5q | a5e -e f5e a5e -e f5e c5q | b4e d5e -e g5e -e f5e d5q | e5q c5e e5e g4h |" +
            "g4e c5e -e e5e -e g5e c6q | a5e -e f5e a5e -e c6e a5q | g5e f5e e5e d5e b4q d5q | c5h -h";
        const string palms =
            "c5q e5e a5e -e e5e c5q | b4q e5e g5e -e e5e b4q | a4q c5e f5e -e c5e a4q | g4q c5e e5e g5h |" +
            "f5q. d5e a5h | e5q. c5e a4h | a4e c5e f5e a5e c6q a5q | b5q g5q d5h";

        var song = new Score(106, 4, $"{sand} | {shade} | {sand}");
        if (!active)
        {
            song.Play(Pan, -28, -0.1, 0.3).Tune(0, sun).Tune(16, sun);
            song.Play(Clarinet, -30, 0.2, 0.35).Tune(8, palms, -1);
            song.Play(Ukulele, -31, 0.35).Chords(.., "x..x..x. | x..x..xo", "g3", 0.02);
            // Bass and ukulele stress the first, fourth and seventh eighth, a grouping of 3 + 3 +
            // 2. Moving the stress in one of them blurs the sway.
            song.Play(UprightBass, -27).Bass(.., "1--5--8- | 1--5--a-");
            song.Play(Shaker, -41, -0.4).Beat(.., "o.xoo.xoo.xoo.xo");
            song.Play(Conga, -37, 0.15, 0.25).Beat(.., "......o.......oo", 330);
            return song;
        }

        song.Play(Pan, -28, -0.1, 0.25).Tune(0, sun).Tune(8, palms).Tune(16, sun);
        // The tune grows by layers: the pan plays all of it, the whistle joins at bar 8, and the
        // horn keeps its chords out of the middle part.
        song.Play(Whistle, -31, 0.2, 0.3).Tune(8, palms).Tune(16, sun);
        song.Play(Horn, -33, 0.3, 0.3).Chords(0..8, "...x--x- | ........", "g3").Chords(16.., "...x--x- | ...x--..", "g3");
        song.Play(Ukulele, -34, 0.4).Chords(.., "x.xxx.xx", "g3", 0.015);
        song.Play(UprightBass, -26).Bass(.., "1--5--8- | 1--5-5a-");
        song.Play(Kick, -31).Beat(.., "x...x...");
        song.Play(Rim, -37, -0.15, 0.25).Beat(.., "x..x..x. | ..x.x...");
        song.Play(Conga, -34, 0.25).Beat(.., "..x...xx..x.x.x. | ..x...xx..x...xx", 330);
        song.Play(Shaker, -41, -0.4).Beat(.., "xoxoxoxoxoxoxoxo");
        song.Play(Tambourine, -43, 0.45).Beat(8.., "..x...x.");
        return song;
    }
}
