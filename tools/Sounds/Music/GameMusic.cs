/*
 * Composes the quiz, race and menu music and four short jingles, each as a Score wrapped in a
 * Recipe. A method first gives the Score its tempo, beats in a bar and a row of chords, which sets
 * the form; song.Play then adds one instrument at a time and chains tunes, chord patterns or beats
 * onto it. Tunes are placed by a bar number counted from 0, accompaniment by a range of bars whose
 * end is excluded, so every part has to agree with the form. The methods share no state and need
 * no order among themselves.
 */
using static Vorn.Sounds.Drums;
using static Vorn.Sounds.Instruments;
using static Vorn.Sounds.Recipe;

namespace Vorn.Sounds;

/// <summary>Music that belongs to a game or a screen, and the short pieces that end them.</summary>
public static class GameMusic
{
    /// <summary>
    /// The lambdas put off the work: a score is written when its recipe is made, not when this list
    /// is built. They ignore the take, since each piece is asked for once and nothing in it varies.
    /// </summary>
    public static IReadOnlyList<Recipe> All { get; } =
    [
        Play("music/quiz", Role.Music, 1, "pop quiz: thinking time in E minor, with much room for the reader", _ => Quiz()),
        Play("music/race", Role.Music, 1, "race: quick and bright in D", _ => Race()),
        Play("music/menu", Role.Music, 1, "while a family signs in: at home in G, with a C that floats", _ => Menu()),

        Play("music/quiz_start", Role.Jingle, 1, "curtain up; the quiz music may start after 2 s", _ => QuizStart()),
        Play("music/quiz_win", Role.Jingle, 1, "quiz over; the city's music comes back from second 5", _ => QuizWin()),
        Play("music/word_win", Role.Jingle, 1, "word game solved", _ => WordWin()),
        Play("music/race_end", Role.Jingle, 1, "finish line; the city's music comes back from second 5", _ => RaceEnd()),
    ];

    /// <summary>
    /// The form is think, hope, think: 24 bars or 96 beats, about 49.7 s at 116 beats a minute.
    /// Each tune block fills eight bars and enters at 0, 8 or 16, so a bar added to one would run
    /// into the next.
    /// </summary>
    private static Score Quiz()
    {
        const string think = "Em | Em | C | Bm | Em | Em | Am | Bm";
        const string hope = "G | D | Am | Em | C | G | Am | Bm";
        // Each bar must add up to four beats. In the first, -h rests for two, -e for a half, and
        // three eighths fill the remaining one and a half.
        const string hint =
            "-h -e b4e e5e g5e | f#5q. e5e b4h | -h -e c5e e5e g5e | f#5h -h |" +
            "-h -e b4e e5e g5e | a5q. g5e e5h | -h -e a4e c5e e5e | d5h -h";
        const string idea = "-q g4q b4q d5q | f#5h d5h | -q a4q c5q e5q | g5h e5h | -q c5q e5q g5q | d5h b4h | c5q e5q a5q g5q | f#5h -h";

        var song = new Score(116, 4, $"{think} | {hope} | {think}");
        song.Play(Vibes, -30, 0.15, 0.4).Tune(0, hint).Tune(8, idea).Tune(16, hint);
        song.Play(Muted, -30, -0.25, 0.25).Chords(.., "1.2.3.2. | 1.2.3.23", "e3");
        song.Play(UprightBass, -26).Bass(.., "1-..5-.. | 1-..5-a-");
        // Two blocks share the ticking: this one strikes on beats 1 and 3, the higher one below on
        // 2 and 4. Changing one pattern alone leaves a hole or a double stroke.
        song.Play(Block, -38, 0.3, 0.3).Beat(.., "x...o...", 392);
        song.Play(Block, -40, -0.3, 0.3).Beat(.., "..o...o.", 523);
        song.Play(Shaker, -42, 0.4).Beat(8.., "o.oxo.ox");
        song.Play(Kick, -34).Beat(8.., "x...x...");
        song.Play(Snap, -38, -0.1, 0.3).Beat(8.., "..x...x.");
        song.Play(Strings, -36, -0.2, 0.5).Chords(8..16, "x-------", "e3");
        return song;
    }

    /// <summary>
    /// The pair dash and leap is played twice: 32 bars, 128 beats, about 55.7 s at 138. Leap closes
    /// on A, which pulls back to the D of dash. The second pass repeats the tunes and gains whistle
    /// and tambourine from bar 16.
    /// </summary>
    private static Score Race()
    {
        const string dash = "D | D | G | G | Bm | A | G | A";
        const string leap = "G | A | F#m | Bm | G | A | D | A";
        const string wheels =
            "d5e d5e -e f#5e -e a5e f#5q | a5e a5e -e b5e -e a5e f#5q | g5e g5e -e b5e -e d6e b5q | a5e g5e f#5e e5e d5q -q |" +
            "f#5q. d5e b4q d5q | e5q. c#5e a4q c#5q | d5e e5e f#5e g5e b5q g5q | a5h -h";
        const string wind =
            "b5q. a5e g5q b5q | c#6q. b5e a5h | a5q. e5e f#5q c#5q | d5q f#5q b5h |" +
            "g5e g5e b5e b5e d6q b5q | a5e a5e c#6e c#6e e6q c#6q | d6q. a5e f#5q a5q | e5e f#5e g5e a5e c#6q -q";

        var song = new Score(138, 4, $"{dash} | {leap} | {dash} | {leap}");
        song.Play(Pan, -28, -0.1, 0.2).Tune(0, wheels).Tune(8, wind).Tune(16, wheels).Tune(24, wind);
        song.Play(Whistle, -31, 0.15, 0.3).Tune(16, wheels).Tune(24, wind);
        song.Play(Horn, -33, 0.3, 0.25)
            .Chords(0..8, "x-....x- | ....x-..", "a3").Chords(8..16, "x-----x-", "a3").Chords(16.., "x-....x- | ..x-x-..", "a3");
        song.Play(Ukulele, -34, -0.4).Chords(.., "x.xxx.xx", "a3", 0.01);
        song.Play(UprightBass, -26).Bass(.., "11581158 | 1158115a");
        song.Play(Kick, -29).Beat(.., "x...x...x...x... | x...x...x...x.x.");
        song.Play(Snare, -32).Beat(.., "....x.......x... | ....x.......x.oo");
        song.Play(Hat, -40, -0.3).Beat(.., "..x...x...x...x. | ..x...x...x.x.x.");
        song.Play(Shaker, -42, 0.35).Beat(.., "xoxoxoxoxoxoxoxo");
        song.Play(Clap, -36, 0.2).Beat(8..16, "....x.......x...").Beat(24.., "....x.......x...");
        song.Play(Tambourine, -40, 0.45).Beat(16.., "..x...x.");
        return song;
    }

    /// <summary>
    /// Sixteen bars, 64 beats, last about 45.7 s at 84. Both halves end on D7sus, and only the
    /// shaker waits for the second.
    /// </summary>
    private static Score Menu()
    {
        const string rest = "Cmaj7 | Bm7 | Am7 | Gmaj7 | Cmaj7 | Bm7 | Am7 | D7sus";
        const string dream = "Em7 | Bm7 | Cmaj7 | G6 | Am7 | Bm7 | Cmaj7 | D7sus";
        const string window =
            "e5q. g5e b5h | a5q. f#5e d5h | c5q. e5e g5h | f#5q. d5e b4h | e5q g5q b5q d6q | a5h f#5h | e5q. d5e c5q e5q | d5h. -q";
        const string lamp =
            "b4q. e5e g5h | f#5q. d5e b4h | g4q. b4e e5h | d5h. -q | c5q e5q a5q g5q | f#5q a5q b5h | g5q. e5e d5q e5q | d5h -h";

        var song = new Score(84, 4, $"{rest} | {dream}", swing: 0.56);
        song.Play(Kalimba, -28, 0.15, 0.45).Tune(0, window).Tune(8, lamp);
        song.Play(Keys, -29, -0.2, 0.35).Chords(.., "1.2.3.4. | 1.3.2.4.", "g3");
        song.Play(UprightBass, -27).Bass(.., "1-----5- | 1---5-a-");
        song.Play(Strings, -33, 0, 0.5).Chords(.., "x-------", "b3");
        song.Play(Brush, -40, 0.25, 0.3).Beat(.., "....o...");
        song.Play(Shaker, -43, -0.35).Beat(8.., "o.o.o.ox");
        return song;
    }

    /// <summary>
    /// Four beats at 120 last 2 s, so the Em of the second bar begins just when the quiz music may
    /// come in. A new tempo or a longer first bar would move that point.
    /// </summary>
    private static Score QuizStart()
    {
        // It ends on the chord that the quiz begins with.
        var song = new Score(120, 4, "G | Em");
        song.Play(Horn, -21, -0.1, 0.3).Tune(0, "d4e d4e g4e b4e d5q. a4e | b4h -h");
        song.Play(Horn, -24, 0.2, 0.3).Tune(0, "b3e b3e d4e g4e b4q. f#4e | g4h -h");
        // The pan doubles the first horn an octave higher, while the second horn harmonises below
        // it, so a changed note has to be changed in all three lines.
        song.Play(Pan, -24, 0.1, 0.3).Tune(0, "d5e d5e g5e b5e d6q. a5e | b5h -h");
        song.Play(Tuba, -23).Tune(0, "g2q -q g2q d3q | e2h -h");
        song.Play(Snare, -27).Beat(0..1, "x.x.x.x.xxxxxxXX").Beat(1.., "X...............");
        song.Play(Crash, -32, 0.2).Beat(1.., "x...");
        return song;
    }

    /// <summary>
    /// Twelve beats at 126 last about 5.7 s. The closing chord enters after eight beats, at 3.8 s,
    /// and is held for three, to 5.2 s, so it still sounds when the city's music returns at second
    /// 5.
    /// </summary>
    private static Score QuizWin()
    {
        var song = new Score(126, 4, "G | C D | G", swing: 0.6);
        song.Play(Horn, -21, -0.1, 0.3).Tune(0, "d4e g4e b4e d5e! -e b4e d5q | e5q c5e e5e f#5q a4e d5e | g5h. -q", 0, 0.8);
        song.Play(Horn, -24, 0.2, 0.3).Tune(0, "b3e d4e g4e b4e! -e g4e b4q | c5q g4e c5e d5q f#4e a4e | b4h. -q", 0, 0.8);
        song.Play(Pan, -24, 0.15, 0.3).Tune(0, "d5e g5e b5e d6e! -e b5e d6q | e6q c6e e6e f#6q a5e d6e | g6h. -q");
        song.Play(Tuba, -23).Tune(0, "g2q d2q g2q b2q | c3q g2q d3q d2q | g2h. -q");
        song.Play(Snare, -29).Beat(0..2, "..x...xo").Beat(2.., "X.......");
        song.Play(Kick, -28).Beat(0..2, "x...x...").Beat(2.., "x.......");
        song.Play(Crash, -31, -0.2).Beat(0..1, "x...").Beat(2.., "x...");
        song.Play(Clap, -31, 0.3).Beat(0..2, "..x...x.");
        return song;
    }

    /// <summary>
    /// Two bars at 120 make 4 s. C and D share the first bar with two beats each, and the kalimba
    /// breaks each chord in four eighths.
    /// </summary>
    private static Score WordWin()
    {
        var song = new Score(120, 4, "C D | G");
        song.Play(Kalimba, -21, -0.1, 0.35).Tune(0, "e5e g5e c6e g5e f#5e a5e d6e a5e | b5q d6e g6q. -q");
        song.Play(Ukulele, -25, 0.3, 0.3).Chords(.., "x..x..x. | x.......", "b3", 0.03);
        song.Play(UprightBass, -24).Tune(0, "c3q g2q d3q d2q | g2h -h");
        song.Play(Clap, -31, 0.2).Beat(0..1, "..x...x.");
        song.Play(Strings, -29, 0, 0.5).Chords(.., "x---x--- | x-----..", "b3");
        return song;
    }

    /// <summary>
    /// Twelve beats at 138 last about 5.2 s. The closing D enters after eight beats, at 3.5 s, and
    /// its two written beats are over at 4.3 s, before the city's music returns.
    /// </summary>
    private static Score RaceEnd()
    {
        var song = new Score(138, 4, "G A | D | D");
        song.Play(Horn, -21, -0.1, 0.3).Tune(0, "b4q d5e b4e c#5q e5e c#5e | d5e -e a4e d5e f#5q a5q | d5h -h", 0, 0.8);
        song.Play(Horn, -24, 0.2, 0.3).Tune(0, "g4q b4e g4e a4q c#5e a4e | a4e -e f#4e a4e d5q f#5q | a4h -h", 0, 0.8);
        song.Play(Pan, -24, 0.15, 0.3).Tune(0, "b5q d6e b5e c#6q e6e c#6e | d6e -e a5e d6e f#6q a6q | d6h -h");
        song.Play(Tuba, -23).Tune(0, "g2q g2q a2q a2q | d3q a2q d3q a2q | d2h -h");
        song.Play(Kick, -27).Beat(0..2, "x...x...x...x...").Beat(2.., "x...............");
        // The roll in the middle bar tightens from eighths to sixteenths and lands on the first
        // beat of the closing D.
        song.Play(Snare, -28).Beat(0..1, "....x.......x.xx").Beat(1..2, "x.x.x.x.xxxxxxXX").Beat(2.., "X...............");
        song.Play(Crash, -30, 0.2).Beat(0..1, "x...").Beat(2.., "x...");
        return song;
    }
}
