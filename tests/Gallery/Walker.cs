/*
 * Moves a puppet as a physics body: each step probes for ground, turns the held keys into a wish
 * relative to the camera and blends the velocity towards it, while height changes only by physics
 * or a jump. Walkers are to be made with Add, which sets the body that OnStep relies on.
 */
namespace Vorn.Gallery;

/// <summary>A figure in the visitor's hand: W, A, S, D walk, Shift runs, Space jumps. Seen from behind.</summary>
internal sealed class Walker : Component
{
    private const float WalkSpeed = 2, RunSpeed = 6, JumpSpeed = 5.5f, Radius = 0.28f, Height = 1.3f;

    /// <summary>
    /// Leaves out the pawn layer, on which Add puts the figure, so that the probe does not find the
    /// walker itself.
    /// </summary>
    private static readonly LayerMask Ground = new(~(1 << GameLayers.Pawn));

    private Body _body = null!;

    public static Walker Add(Vector3 at, int person = 0)
    {
        var figure = Puppet.Go(at, person);
        var capsule = figure.Entity.Add<CapsuleCollider>();
        (capsule.Radius, capsule.Height, capsule.Center, capsule.Friction) = (Radius, Height, new(0, Height / 2, 0), 0);
        var body = figure.Entity.Add<Body>();
        (body.Mass, body.Frozen, body.CanSleep, body.Interpolates) = (40, BodyAxes.Rotation, false, true);
        figure.Entity.Layer = GameLayers.Pawn;
        var walker = figure.Entity.Add<Walker>();
        walker._body = body;
        return walker;
    }

    protected override void OnStep()
    {
        var stands = Physics.Sphere(Transform.Position + new Vector3(0, Radius + 0.1f, 0), Radius * 0.9f, -Vector3.UnitY, out var ground, 0.2f, Ground);
        var wish = Wish() * (Input.IsHeld(Key.LeftShift) ? RunSpeed : WalkSpeed);
        var carried = stands && ground.Collider.Body is { } floor ? floor.Velocity : Vector3.Zero;
        // From rest, a walk of 2 gains 0.6 in the first step on the ground but 0.12 in the air, so
        // a jump keeps most of its direction.
        var flat = Vector3.Lerp(_body.Velocity, wish + carried, stands ? 0.3f : 0.06f);
        _body.Velocity = new(flat.X, stands && Input.IsHeld(Key.Space) ? JumpSpeed : _body.Velocity.Y, flat.Z);
        if (wish.LengthSquared() > 0.1f)
            _body.Rotation = Quaternion.Slerp(_body.Rotation, Angles.Facing(wish, Vector3.UnitY), 0.2f);
        // The floor's own speed is taken off, so that a figure standing on a moving platform does
        // not walk on the spot.
        Get<Animator>()!.SetFloat("Speed", (_body.Velocity - carried).Flat().Length());
    }

    public static Vector3 Wish()
    {
        var right = (Input.IsHeld(Key.D) ? 1 : 0) - (Input.IsHeld(Key.A) ? 1 : 0);
        var ahead = (Input.IsHeld(Key.W) ? 1 : 0) - (Input.IsHeld(Key.S) ? 1 : 0);
        // Opposite keys cancel out, and the early return keeps a zero vector from Normalize, which
        // would make NaN of it.
        if (right == 0 && ahead == 0 || Camera.Main is not { } camera)
            return default;
        return Vector3.Normalize((camera.Transform.Right * right + camera.Transform.Forward * ahead) with { Y = 0 });
    }
}
