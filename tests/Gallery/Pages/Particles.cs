/*
 * Shows five particle effects on a row of stands, with three comets circling above. Stand makes
 * the box and the particle system and leaves the rest to the lambda it is given, so an effect is
 * described wholly where it is called. Comet makes a glowing ball with a trail, and its Circling
 * component moves it every frame, which is what draws the trail out.
 */
namespace Vorn.Gallery.Pages;

/// <summary>Sparks, smoke, drops and confetti; trails behind what moves, lines, and pictures that face the visitor.</summary>
internal sealed class Particles : Page
{
    public override void Open()
    {
        Surroundings.Mood = Mood.Dusk;
        Floor(18, 10, 0x8f84a8);
        // At 160 a second and at most 1.2 seconds of life about 192 drops are in the air, which
        // stays under the limit of 250.
        Stand(-5, "Fountain", effect =>
        {
            (effect.Rate, effect.Lifetime, effect.Speed, effect.Size, effect.Angle, effect.MaxCount) = (160, new(1, 1.2f), new(4.6f, 5.2f), new(0.08f, 0.16f), 14, 250);
            (effect.Force, effect.Glow, effect.Colors) = (new(0, -9.81f, 0), 0.5f, [Color.Hex(0xd8f6ff), Color.Hex(0x7fd0f4), Color.White]);
        });
        Stand(-2.5f, "Fire", effect =>
        {
            (effect.Rate, effect.Lifetime, effect.Speed, effect.Size, effect.Angle, effect.Radius) = (36, new(0.5f, 0.9f), new(1.2f, 2.2f), new(0.3f, 0.55f), 8, 0.22f);
            (effect.Picture, effect.Adds) = (ParticlePicture.Glow, true);
            // The alpha ends at 0, so a flame fades out while it shrinks and doesn't vanish at a
            // stroke.
            effect.ColorOverLife = new((0, Color.Hex(0xffb44a).WithAlpha(0.7f)), (0.4f, Color.Hex(0xf0661a).WithAlpha(0.6f)), (1, Color.Hex(0xa01a0a).WithAlpha(0)));
            effect.SizeOverLife = Curve.Linear((0, 1), (1, 0.2f));
        });
        Stand(0, "Confetti", effect =>
        {
            (effect.Rate, effect.Lifetime, effect.Speed, effect.Size, effect.Angle) = (70, new(1.8f, 2.6f), new(4, 6), new(0.1f, 0.18f), 28);
            (effect.Force, effect.Drag, effect.Spin, effect.Picture) = (new(0, -4, 0), 1.2f, new(-300, 300), ParticlePicture.Square);
            effect.Colors = [Palette.Badge, Palette.Gold, Palette.Go.Bottom, Palette.Sky.Bottom, Palette.Grape.Bottom];
        });
        // Few but large puffs: they grow from 0.4 to 1.8 of their size, fade in during the first
        // fifth of their life, and thin out to nothing by its end.
        Stand(2.5f, "Steam", effect =>
        {
            (effect.Rate, effect.Lifetime, effect.Speed, effect.Size, effect.Angle) = (6, new(2.4f, 3), new(0.8f, 1.1f), new(0.6f, 1), 10);
            (effect.Picture, effect.Glow, effect.SizeOverLife) = (ParticlePicture.Puff, 0.2f, Curve.Linear((0, 0.4f), (1, 1.8f)));
            effect.ColorOverLife = new((0, Color.White.WithAlpha(0)), (0.2f, Color.White.WithAlpha(0.8f)), (1, Color.White.WithAlpha(0)));
        });
        // The ball of radius 0.9 is raised to 1.2, so its lowest point is at 0.3, just on top of
        // the stand. The size starts and ends at 0, which makes the stars twinkle.
        Stand(5, "Stars", effect =>
        {
            (effect.Rate, effect.Lifetime, effect.Speed, effect.Size, effect.Radius) = (24, new(0.8f, 1.5f), new(0.3f, 0.8f), new(0.2f, 0.45f), 0.9f);
            (effect.Shape, effect.Picture, effect.Spin, effect.Colors) = (ParticleShape.Ball, ParticlePicture.Star, new(-90, 90), [Palette.Gold, Color.White]);
            effect.SizeOverLife = Curve.Linear((0, 0), (0.3f, 1), (1, 0));
        }, height: 1.2f);
        for (var i = 0; i < 3; i++)
            Comet(i);
        Look(new(0, 1.4f, 0), distance: 9.5f, height: 2.2f, heading: 0);
    }

    private static void Stand(float x, string name, Action<ParticleSystem> set, float height = 0.35f)
    {
        Things.Box(new(x, 0.15f, 0), new(1, 0.3f, 1), 0x6f6690);
        var entity = new Entity(name);
        // Off while it is being set up, so that the effect doesn't begin with half of its
        // settings; it is switched on once set has run.
        entity.SetActive(false);
        entity.Transform.Position = new(x, height, 0);
        // Loops and Duration come before set, so a caller can still change them.
        var effect = entity.Add<ParticleSystem>();
        (effect.Loops, effect.Duration) = (true, 10);
        set(effect);
        entity.SetActive(true);
    }

    /// <summary>
    /// The number picks one of three colours and the place on the round, so it has to be 0, 1 or 2.
    /// </summary>
    private static void Comet(int number)
    {
        var color = new[] { Palette.Gold, Palette.Sky.Bottom, Palette.Berry.Bottom }[number];
        var comet = Show(builder => builder.Ball(default, 0.12f, Color.White), name: "comet");
        comet.SharedMaterial = new() { Tint = color, Glow = 1 };
        var trail = comet.Entity.Add<TrailRenderer>();
        (trail.Length, trail.Color) = (0.9f, new((0, color), (1, color.WithAlpha(0))));
        comet.Entity.Add<Circling>().Number = number;
    }

    private sealed class Circling : Component
    {
        public int Number;

        protected override void OnFrame()
        {
            // A third of a turn lies between the comets, and a round takes about 3.5 seconds.
            var angle = (float)Time.Now * 1.8f + Number * MathF.Tau / 3;
            // The doubled angle makes a comet rise and sink twice a round, between 2.8 and 3.8,
            // while z runs from -0.5 to 2.5.
            Transform.Position = new(MathF.Cos(angle) * 6, 3.3f + MathF.Sin(angle * 2) * 0.5f, 1 + MathF.Sin(angle) * 1.5f);
        }
    }
}
