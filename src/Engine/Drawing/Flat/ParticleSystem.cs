/*
 * Bears, moves and draws particles on the processor. Play, Stop and Pause only set the state that
 * OnFrame reads; OnFrame ages and moves the living ones, then pays out the births that are due,
 * then looks whether all is over. The living ones fill the first Count slots of one array, which
 * all these steps share, and their order changes when one dies. Write turns each into a square
 * that faces the camera.
 */
using System.Numerics;

namespace Vorn.Engine;

/// <summary>Many small pictures that are born, fly and fade: dust, sparks, stars, confetti.</summary>
public sealed class ParticleSystem : FlatRenderer
{
    private Particle[] _particles = new Particle[16];
    /// <summary>
    /// Seconds into the current round, and births owed but not yet made. At a Rate of 10 and 60
    /// frames a second the debt grows by 0.167 a frame, which makes a birth about every sixth
    /// frame.
    /// </summary>
    private float _time, _debt;
    /// <summary>
    /// Set by Play and cleared once the end has been handled, so that particles from Emit alone
    /// never destroy the entity.
    /// </summary>
    private bool _started;

    /// <summary>Seconds of one round of emission.</summary>
    [Authored] public float Duration { get; set; } = 1;
    [Authored] public bool Loops { get; set; }
    [Authored] public bool PlaysAtOnce { get; set; } = true;
    [Authored] public bool DestroyWhenStopped { get; set; }
    [Authored] public int MaxCount { get; set; } = 200;

    /// <summary>Births a second, and at the start of each round.</summary>
    [Authored] public float Rate { get; set; }
    [Authored] public int Burst { get; set; }
    [Authored] public bool Emitting { get; set; } = true;

    [Authored] public ParticleShape Shape { get; set; }
    [Authored] public float Radius { get; set; } = 0.1f;
    [Authored] public float Angle { get; set; } = 25;
    [Authored] public Vector3 Box { get; set; } = Vector3.One;

    /// <summary>Least and most, for each particle.</summary>
    [Authored] public Vector2 Lifetime { get; set; } = new(0.6f, 1);
    [Authored] public Vector2 Speed { get; set; } = new(2, 4);
    [Authored] public Vector2 Size { get; set; } = new(0.15f, 0.3f);
    [Authored] public Vector2 Spin { get; set; }

    [Authored] public Vector3 Force { get; set; }
    /// <summary>Share of its speed that a particle loses in a second.</summary>
    [Authored] public float Drag { get; set; }
    /// <summary>Particles stay where they are when the entity moves on.</summary>
    [Authored] public bool InWorld { get; set; } = true;

    [Authored] public ParticlePicture Picture { get; set; }
    [Authored] public Sprite? Sprite { get; set; }
    /// <summary>One of them is picked for each particle.</summary>
    [Authored] public List<Color> Colors { get; set; } = [Color.White];
    [Authored] public ColorGradient ColorOverLife { get; set; } = new((0, Color.White), (0.7f, Color.White), (1, Color.White.WithAlpha(0)));
    [Authored] public Curve SizeOverLife { get; set; } = Curve.Constant(1);
    /// <summary>Adds light instead of covering.</summary>
    [Authored] public bool Adds { get; set; }
    [Authored] public float Glow { get; set; } = 1;

    public bool IsPlaying { get; private set; }
    public bool IsPaused { get; private set; }
    public int Count { get; private set; }

    /// <summary>The living ones, to read and to change.</summary>
    public Span<Particle> Particles => _particles.AsSpan(0, Count);

    public override Bounds Bounds
    {
        get
        {
            var here = Transform.Position;
            var box = new Bounds(here, here);
            foreach (ref readonly var particle in Particles)
                box = box.Including(InWorld ? particle.Position : Vector3.Transform(particle.Position, Transform.ToWorldMatrix));
            // At a size curve of 1 a corner lies 0.71 of the size from the middle, so the most
            // size is margin enough.
            var margin = new Vector3(Size.Y);
            return new(box.Min - margin, box.Max + margin);
        }
    }

    public void Play(bool withChildren = true)
    {
        (IsPlaying, IsPaused, _started) = (true, false, true);
        // A round that was paused midway goes on without a second burst; after Stop or a finished
        // round a new one begins.
        if (_time >= Duration || _time == 0)
            BeginRound();
        if (withChildren)
            foreach (var below in GetAllInChildren<ParticleSystem>())
                if (below != this)
                    below.Play(false);
    }

    /// <summary>No further births; the living ones go on to their end.</summary>
    public void Stop(bool withChildren = true, bool clear = false)
    {
        (IsPlaying, _time) = (false, 0);
        if (clear)
            Clear();
        if (withChildren)
            foreach (var below in GetAllInChildren<ParticleSystem>())
                if (below != this)
                    below.Stop(false, clear);
    }

    public void Pause() => IsPaused = true;

    public void Clear() => Count = 0;

    public void Emit(int count)
    {
        for (var i = 0; i < count; i++)
            Bear();
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        if (PlaysAtOnce)
            Play(false);
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Stop(false, clear: true);
    }

    protected internal override void OnFrame()
    {
        if (IsPaused || Time.Delta <= 0)
            return;
        // Moving comes before bearing, so newborns are first drawn at their birthplace with their
        // whole life left.
        Advance(Time.Delta);
        if (IsPlaying)
            EmitForFrame(Time.Delta);
        // Emission has ended, by Stop or by the last round, and the last particle is gone too.
        if (_started && !IsPlaying && Count == 0)
        {
            _started = false;
            if (DestroyWhenStopped)
                Life.Destroy(Entity);
        }
    }

    private void BeginRound()
    {
        (_time, _debt) = (0, 0);
        if (Emitting)
            Emit(Burst);
    }

    private void EmitForFrame(float seconds)
    {
        _time += seconds;
        _debt += Emitting ? Rate * seconds : 0;
        // A debt of 1.5 makes one birth and keeps 0.5 for the next frame. Bear does nothing when
        // full, yet the debt is paid, so no backlog bursts out later.
        for (; _debt >= 1; _debt--)
            Bear();
        if (_time < Duration)
            return;
        if (Loops)
            BeginRound();
        else
            IsPlaying = false;
    }

    private void Advance(float seconds)
    {
        // A Drag of 0.5 over 0.02 s keeps 0.99 of the speed; the floor of 0 stops a long frame
        // from turning the flight around.
        var keep = MathF.Max(0, 1 - Drag * seconds);
        for (var i = 0; i < Count;)
        {
            ref var particle = ref _particles[i];
            particle.Remaining -= seconds;
            if (particle.Remaining <= 0)
            {
                // The last living particle fills the gap. The index stays, because the one moved
                // here has not been aged yet in this frame.
                particle = _particles[--Count];
                continue;
            }
            particle.Velocity = (particle.Velocity + Force * seconds) * keep;
            particle.Position += particle.Velocity * seconds;
            particle.Turn += particle.Spin * seconds;
            i++;
        }
    }

    private void Bear()
    {
        if (Count >= MaxCount)
            return;
        // Doubles from 16 up to MaxCount: 32, 64, 128, 200 by default. The array is replaced, so a
        // span taken from Particles before a birth may show the old one.
        if (Count == _particles.Length)
            Array.Resize(ref _particles, Math.Min(MaxCount, Count * 2));
        // Starting place and direction in the entity's space. A ball uses one direction for both,
        // so particles start on its surface and fly straight outwards.
        var (at, way) = Shape switch
        {
            ParticleShape.Ball => Anywhere() is var out1 ? (out1 * Radius, out1) : default,
            ParticleShape.Box => ((new Vector3(Share(), Share(), Share()) - new Vector3(0.5f)) * Box, Vector3.UnitY),
            _ => OutOfCone(),
        };
        var speed = Between(Speed);
        // Moved into the world once, at birth, so later moves of the entity no longer reach the
        // particle.
        if (InWorld)
            (at, way) = (Transform.PointToWorld(at), Transform.DirectionToWorld(way));
        var lifetime = Between(Lifetime);
        _particles[Count++] = new()
        {
            Position = at,
            Velocity = way * speed,
            Lifetime = lifetime,
            Remaining = lifetime,
            Size = Between(Size),
            Turn = Spin == default ? 0 : Share() * 360,
            Spin = Between(Spin),
            Color = Colors.Count == 0 ? Color.White : Colors[Random.Shared.Next(Colors.Count)],
        };

        static float Share() => Random.Shared.NextSingle();
        static float Between(Vector2 range) => float.Lerp(range.X, range.Y, Share());

        static Vector3 Anywhere()
        {
            var (sine, cosine) = MathF.SinCos(Share() * MathF.Tau);
            // An even height together with an even angle spreads the directions evenly over the
            // ball; two even angles would crowd them at the poles. A height of 0.6 gives a width
            // of 0.8.
            var height = Share() * 2 - 1;
            var width = MathF.Sqrt(1 - height * height);
            return new(width * cosine, height, width * sine);
        }

        (Vector3, Vector3) OutOfCone()
        {
            var (sine, cosine) = MathF.SinCos(Share() * MathF.Tau);
            // The root spreads births evenly over the disc: a share of 0.25 gives half the radius,
            // and that inner disc holds a quarter of the area.
            var out2 = MathF.Sqrt(Share());
            // Straight up in the middle and leaning by Angle at the rim: at 45 degrees and half
            // the radius the lean is 0.5, about 27 degrees. The clamp keeps the tangent finite.
            var lean = MathF.Tan(Math.Clamp(Angle, 0, 89) * MathF.PI / 180) * out2;
            return (new Vector3(cosine, 0, sine) * Radius * out2, Vector3.Normalize(new(cosine * lean, 1, sine * lean)));
        }
    }

    internal override void Write(FlatBatch batch, in View view)
    {
        if (Count == 0)
            return;
        var texture = Sprite?.Texture ?? ParticlePictures.Of(Picture);
        var area = Sprite?.Area ?? new(0, 0, 1, 1);
        var place = InWorld ? Matrix4x4.Identity : Transform.ToWorldMatrix;
        // The whole system has a single depth, that of its middle. Order takes the upper 32 bits,
        // above those where sprites keep their layer.
        batch.Begin(texture, Vector3.Dot(Bounds.Center - view.Eye, view.Forward), (long)Order << 32);
        foreach (ref readonly var particle in Particles)
        {
            var age = particle.Age;
            var at = Vector3.Transform(particle.Position, place);
            var radius = particle.Size * SizeOverLife.Evaluate(age) / 2;
            var (sine, cosine) = MathF.SinCos(particle.Turn * MathF.PI / 180);
            // Turns the camera's axes within the picture plane; at 90 degrees right becomes the
            // camera's up, and up its left.
            var right = (view.Right * cosine + view.Up * sine) * radius;
            var up = (view.Up * cosine - view.Right * sine) * radius;
            var color = batch.Lit(particle.Color * ColorOverLife.Evaluate(age), Glow).PackedPremultiplied;
            // Without the top byte, the alpha, a premultiplied colour is added to what lies behind
            // and covers none of it.
            batch.Quad(at - right - up, at + right - up, at + right + up, at - right + up, area, Adds ? color & 0xffffff : color);
        }
    }
}
