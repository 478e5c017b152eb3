/*
 * Builds percussion by layering short tones, filtered noise and ringing modes. Each public method
 * has the shape of the Instrument delegate, so a Part can play it; Part.Record keeps the results
 * and reuses them for like notes. The held length is ignored, so a stroke lasts as long as its own
 * numbers say. Force shifts the balance between layers, while Part.Record sets the overall
 * loudness of each stroke. The dice are shared with the Part's timing, so drawing more or fewer
 * numbers here also moves later notes.
 */
using static Vorn.Sounds.Curves;
using static Vorn.Sounds.Sources;

namespace Vorn.Sounds;

/// <summary>Everything that is hit, shaken or clapped. Only the drums that can be tuned heed the pitch they are given.</summary>
public static class Drums
{
    /// <summary>
    /// The pitch drops from 125 Hz at the start to about 78 Hz after 0.028 s and settles towards
    /// 50; force changes only the click on top.
    /// </summary>
    public static Sound Kick(double hz, double seconds, double force, Random dice) =>
        Tone(0.32, t => 50 + 75 * Math.Exp(-t / 0.028)).Shape(Fall(0.30, 0.002)).Add(Puff(dice, 0.015, 1400), 0, 0.15 * force);

    public static Sound Stomp(double hz, double seconds, double force, Random dice) =>
        Tone(0.35, t => 62 + 40 * Math.Exp(-t / 0.03)).Shape(Fall(0.28, 0.004)).Add(Puff(dice, 0.10, 300, 0.7, 0.003), 0, 0.6);

    /// <summary>
    /// The ring enters 4 ms after the noise, and only the ring follows force.
    /// </summary>
    public static Sound Brush(double hz, double seconds, double force, Random dice) =>
        Noise(dice, 0.22).Band(2600, 0.5).HighPass(900).Shape(Fall(0.20, 0.012)).Even()
        .Add(Ring(new(185, 0.10, 0.6), new(330, 0.07, 0.4)), 0.004, 0.5 * force);

    public static Sound Snare(double hz, double seconds, double force, Random dice) =>
        Noise(dice, 0.22).HighPass(1400).LowPass(7500).Shape(Fall(0.19)).Even()
        .Add(Ring(new(192, 0.14, 1.1), new(287, 0.10, 0.7), new(410, 0.06, 0.4)), 0, 0.8);

    /// <summary>
    /// Uses neither dice nor force, so its takes are all alike.
    /// </summary>
    public static Sound Rim(double hz, double seconds, double force, Random dice) =>
        Ring(new(540, 0.05, 0.8), new(1680, 0.035, 1), new(2650, 0.02, 0.6));

    public static Sound Hat(double hz, double seconds, double force, Random dice) =>
        Noise(dice, 0.07).HighPass(6800).HighPass(5200).Shape(Fall(0.055)).Even();

    /// <summary>
    /// Part.Record only adds takes together, so a closed hat that follows does not cut this one
    /// short.
    /// </summary>
    public static Sound OpenHat(double hz, double seconds, double force, Random dice) =>
        Noise(dice, 0.35).HighPass(6500).HighPass(5200).Shape(Fall(0.32)).Even();

    /// <summary>
    /// Far outlasts a short note; the five spare seconds of Part.Record's stem hold the tail.
    /// </summary>
    public static Sound Crash(double hz, double seconds, double force, Random dice) =>
        Noise(dice, 1.8).HighPass(3500).Shape(Fall(1.7, 0.004)).Add(Grains(dice, 0.01, 60, 2500, 9000, 1.6, _ => 1), 0, 0.5);

    public static Sound Shaker(double hz, double seconds, double force, Random dice) =>
        Noise(dice, 0.09).Band(6800, 0.9).HighPass(3500).Shape(Hump(0.09, 0.35)).Even();

    public static Sound Tambourine(double hz, double seconds, double force, Random dice) =>
        Grains(dice, 0.03, 60, 4800, 11000, 0.16, Fall(0.04)).Add(Noise(dice, 0.08).HighPass(6000).Shape(Fall(0.07, 0.004)), 0, 0.4);

    /// <summary>Two hands never meet at once: three bursts make one clap.</summary>
    public static Sound Clap(double hz, double seconds, double force, Random dice) =>
        Puff(dice, 0.02, 1250, 1.1).Add(Puff(dice, 0.02, 1150, 1.1), 0.009 + 0.003 * dice.NextDouble(), 0.9)
        .Add(Puff(dice, 0.14, 1300, 1.1), 0.021 + 0.004 * dice.NextDouble()).HighPass(500).Even();

    public static Sound Snap(double hz, double seconds, double force, Random dice) =>
        Puff(dice, 0.05, 2300, 3).Add(Puff(dice, 0.02, 3600, 2), 0, 0.5).Add(Ring(new Mode(1900, 0.03, 1)), 0, 0.3).Even();

    public static Sound Block(double hz, double seconds, double force, Random dice) =>
        Ring(new(hz * 2, 0.07, 1), new(hz * 3.1, 0.04, 0.4), new(hz * 5.3, 0.02, 0.2));

    /// <summary>
    /// The body glides from 0.56 to 0.5 of the given pitch: at 440 Hz, from about 246 down to 220.
    /// </summary>
    public static Sound Conga(double hz, double seconds, double force, Random dice) =>
        Tone(0.3, t => hz * (0.5 + 0.06 * Math.Exp(-t / 0.02))).Shape(Fall(0.26))
        .Add(Ring(new(hz * 0.80, 0.10, 1), new(hz * 1.08, 0.07, 0.8)), 0, 0.4 * force).Add(Puff(dice, 0.015, 1500), 0, 0.35 * force);

    /// <summary>
    /// The second mode is the strongest, so 440 Hz is heard mainly near 845 Hz. Above roughly 1320
    /// Hz the top mode passes the 4500 Hz cutoff and fades.
    /// </summary>
    public static Sound Cowbell(double hz, double seconds, double force, Random dice) =>
        Ring(new(hz * 1.27, 0.16, 0.8), new(hz * 1.92, 0.13, 1), new(hz * 3.4, 0.06, 0.3)).LowPass(4500);

    /// <summary>An empty can or a piece of pipe: the yard's band plays on what lies about.</summary>
    public static Sound Can(double hz, double seconds, double force, Random dice) =>
        Ring(
            new(hz * 1.5, 0.11, 0.8), new(hz * 2.44, 0.16, 0.7), new(hz * 4.13, 0.10, 0.5 * force),
            new(hz * 6.7, 0.07, 0.35 * force), new(hz * 9.1, 0.05, 0.2 * force))
        .Add(Puff(dice, 0.012, 3000), 0, 0.3);
}
