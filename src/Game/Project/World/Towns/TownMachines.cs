/*
 * Turns one row of a town's table into moving or throwing entities. Build picks a builder by the
 * row's kind, and the builder reads measures such as heights or a footprint out of the row's free
 * text with Numbers. The builders follow one order: Child makes a sleeping entity, then come
 * colliders, behaviour, mesh and sound, and waking it is the last step for the entity itself.
 * Lifts, ferries, spinning and falling planks share the body that Plank makes. A platform with a
 * starter is also wired to it, by a receiver that hangs under the starter.
 */
using System.Globalization;
using Vorn.Project.Platforms;
using Vorn.Project.TriggerSystem;

namespace Vorn.Project;

/// <summary>Builds what moves and throws in a town, as its table of places names it: pads, winds, lifts, ferries, spinning and falling planks.</summary>
internal static class TownMachines
{
    /// <summary>
    /// Height of a plank. Plank and the stops of Shuttle sink by half of it, so that the height
    /// written in the row is where feet stand, not the plank's middle.
    /// </summary>
    private const float Thickness = 0.3f;

    /// <summary>Metres a second.</summary>
    private const float LiftSpeed = 4;
    /// <summary>
    /// Sets the length of a trip, as LiftSpeed does; trips that would take under two seconds are
    /// stretched and so run slower.
    /// </summary>
    private const float FerrySpeed = 7;

    /// <param name="place">The row.</param>
    /// <param name="parent">What holds it.</param>
    /// <param name="starter">What a lift, a ferry or an arm waits for.</param>
    /// <param name="sea">The height of the water that a ferry swims on.</param>
    public static void Build(TownPlace place, Transform parent, TriggerBase? starter = null, float? sea = null)
    {
        // A kind without a branch here builds nothing and raises no error, as does a lift, a ferry
        // or an arm with a single spot. TownPlay hands over all rows of the plan and relies on
        // that.
        switch (place.Kind)
        {
            case "pad":
                foreach (var spot in place.Spots)
                    Pad(place, spot.At, parent);
                break;
            case "wind":
                Wind(place, parent);
                break;
            // The first two spots are the ends of the trip; further ones have no effect.
            case "lift" or "ferry" when place.Spots.Count > 1:
                Shuttle(place, parent, starter, sea);
                break;
            case "arm" when place.Spots.Count > 1:
                TownArm.Build(place, parent, starter);
                break;
            case "spin":
                Spin(place, parent);
                break;
            // Each spot gets a plank with its own sensor and timing, so one may fall while its
            // neighbours stand.
            case "drop":
                foreach (var spot in place.Spots)
                    Drop(place, spot.At, parent);
                break;
        }
    }

    /// <summary>"15, timed 20": thrown 15 high, 20 with a jump at the right moment.</summary>
    private static void Pad(TownPlace place, Vector3 at, Transform parent)
    {
        var pad = Child(place.Name, at, parent);
        // "15, timed 20" becomes [15, 20], because "timed" is no number and drops out. The row
        // must hold at least one number.
        var heights = Numbers(place.Size);
        // The second number is the full height of a timed jump, but the config wants the surplus:
        // 20 - 15 = 5. A pad counts as super above 18, so one of exactly 18 does not, and the
        // launch sound below follows the same flag.
        var config = new EjectionConfig
        {
            IsSuperEjection = heights[0] > 18,
            JumpHeight = heights[0],
            TimedJumpEnabled = heights.Length > 1,
            BonusHeightForTimedJump = heights.Length > 1 ? heights[1] - heights[0] : 0,
        };
        var ejection = pad.Add<Ejection>();
        // The box is 0.8 high with its middle at 0.4, so it begins at the pad's foot.
        ejection.SetUp(Volume(pad, new(0, 0.4f, 0), new(2, 0.8f, 2)), config);
        TownSounds.React(pad, (ejection.OnPawnEjection, config.IsSuperEjection ? "PadLaunchSuper" : "PadLaunch"));
        Show(pad, mesh =>
        {
            mesh.Paint = 0x40568c;
            mesh.Cylinder(1.35f, 0, 0.12f, 0.05f, 24);
            mesh.Paint = new MeshPaint(Color.Hex(0xe8483f), 0.2f);
            mesh.Cylinder(1.15f, 0.1f, 0.2f, 0.05f, 24);
            mesh.Paint = new MeshPaint(Color.Hex(TownColors.Gold), 0.5f, ByDay: true);
            mesh.Cylinder(0.6f, 0.18f, 0.26f, 0.04f, 20);
        });
        pad.SetActive(true);
    }

    /// <summary>
    /// Blows at the row's first spot; the first number of its text is the height of the column.
    /// </summary>
    private static void Wind(TownPlace place, Transform parent)
    {
        var at = place.Spots[0].At;
        var height = Numbers(place.Size)[0];
        var wind = Child(place.Name, at, parent);
        // Feet may stand a little below the ground's height.
        var trigger = Volume(wind, new(0, height / 2 - 0.1f, 0), new(3.4f, height, 3.4f));
        // The collider fetched here is the one that Volume has just added, so Volume must run
        // first. For a height of 10 its box reaches from -0.1 to 9.9.
        wind.Add<WindTurbine>().SetUp(trigger, wind.Get<BoxCollider>()!, new()
        {
            VelocityCap = Curve.Linear((0, 9), (0.8f, 8), (1, 0)),
            BottomAccelerationCurve = Curve.Constant(30),
            TopAccelerationCurve = Curve.Linear((0, 22), (1, 8)),
            LinearDrag = 0.5f,
            BlockerLayerMask = LayerMask.Default,
        });
        // Five blades, 72 degrees apart, close the circle; another count needs another angle.
        Show(wind, mesh =>
        {
            mesh.Paint = TownColors.Iron;
            mesh.Cylinder(1.7f, 0, 0.1f, 0.04f, 24);
            mesh.Paint = 0x9fc4d8;
            for (var blade = 0; blade < 5; blade++)
                using (mesh.At(0, 0.14f, 0, yaw: blade * 72))
                    mesh.Box(new(0.75f, 0, 0), new(1.3f, 0.04f, 0.4f), 0.02f);
        });
        // Lifetime follows from height and speed, so that puffs end near the top of the column: at
        // a height of 14 they live 1.75 to 2 seconds and rise 7 to 8 metres in each.
        var air = wind.Add<ParticleSystem>();
        (air.Loops, air.Duration, air.Rate, air.Lifetime, air.Speed, air.Size) = (true, 10, 14, new(height / 8, height / 7), new(7, 8), new(0.25f, 0.5f));
        (air.Radius, air.Angle, air.Picture) = (1.4f, 0, ParticlePicture.Puff);
        // Clear at both ends of a puff's life, so that none pops in or out.
        air.ColorOverLife = new((0, Color.White.WithAlpha(0)), (0.2f, Color.White.WithAlpha(0.45f)), (1, Color.White.WithAlpha(0)));
        TownSounds.Hum(wind, "wind/turbine");
        wind.SetActive(true);
    }

    /// <summary>Waits, goes over, waits, comes back.</summary>
    private static void Shuttle(TownPlace place, Transform parent, TriggerBase? starter, float? sea)
    {
        // The stops hang on the parent and not on the platform; otherwise they would travel along
        // and the ends of the trip would move.
        var (from, to) = (Marker(place.Spots[0].At), Marker(place.Spots[1].At));
        var platform = Plank(place, place.Spots[0].At, parent, TownColors.Gold);
        // A lift over 12 m takes 12 / 4 = 3 seconds. A ferry over 7 m would take one and is held
        // to two.
        var duration = MathF.Max(2, Vector3.Distance(from.Position, to.Position) / (place.Kind == "ferry" ? FerrySpeed : LiftSpeed));
        var ride = platform.Add<MovingPlatform>();
        // The platform already stands at the first stop, so the cycle can open with a wait there.
        // With a starter it is told to wait for it; without one, Wire adds nothing.
        ride.SetUp(platform.Get<Body>()!,
        [
            new() { ThisType = MovingPlatform.PhaseType.Wait, Duration = 1.5f },
            new() { ThisType = MovingPlatform.PhaseType.MoveFromAToBWithDuration, Duration = duration, StartPosition = from, EndPosition = to },
            new() { ThisType = MovingPlatform.PhaseType.Wait, Duration = 1.5f },
            new() { ThisType = MovingPlatform.PhaseType.MoveFromAToBWithDuration, Duration = duration, StartPosition = to, EndPosition = from },
        ], waits: starter != null);
        TownSounds.Ride(ride);
        // A ferry gets floats if the town has a sea. The height handed on is measured from the
        // plank's middle, which is where the floats' mesh has its zero.
        if (place.Kind == "lift")
            MindWhoIsBelow(ride, Footprint(place));
        else if (sea is { } height)
            AddFloats(platform, platform.Transform.Position.Y - height, Footprint(place));
        platform.SetActive(true);
        Wire(starter, ride);

        // Flush with the ground on both sides.
        Transform Marker(Vector3 at)
        {
            var marker = new Entity(place.Name + " stop", parent).Transform;
            marker.Position = at - new Vector3(0, Thickness / 2, 0);
            return marker;
        }
    }

    /// <summary>Level with the quay it is high above the water, and stands on two floats.</summary>
    private static void AddFloats(Entity ferry, float height, Vector3 size)
    {
        // A child of the ferry at the same place, so it rides along and its mesh can be given
        // relative to the plank's middle.
        var floats = Child("Floats", ferry.Transform.Position, ferry.Transform);
        Show(floats, mesh =>
        {
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                // The middle of a float lies at the water's height. With the plank's middle 1.85
                // above the sea it is drawn at -1.85, half of its 0.6 under water.
                mesh.Box(0, -height, side * (size.Z / 2 - 0.4f), size.X + 0.3f, 0.6f, 0.6f, 0.2f, 0xe8483f);
                // Posts are as long as the gap and centred halfway down, so they join plank and
                // float at any height.
                foreach (var end in (ReadOnlySpan<int>)[-1, 1])
                    mesh.Box(end * (size.X / 2 - 0.3f), -height / 2, side * (size.Z / 2 - 0.4f), 0.18f, height, 0.18f, 0.03f, TownColors.Wood);
            }
        });
        floats.SetActive(true);
    }

    /// <summary>
    /// Tells the lift whether a pawn is under it, through a trigger that hangs on the lift and
    /// moves with it.
    /// </summary>
    private static void MindWhoIsBelow(MovingPlatform lift, Vector3 size)
    {
        // Depth of the watched space. Its box is centred at -(0.3 + 0.6) / 2 = -0.45 and so spans
        // -0.15 to -0.75: it starts right at the plank's underside and leaves out whoever rides on
        // top.
        const float Room = 0.6f;
        var below = new Entity("Below", lift.Transform);
        var volume = below.Add<BoxCollider>();
        (volume.IsTrigger, volume.Center, volume.Size) = (true, new(0, -(Thickness + Room) / 2, 0), size with { Y = Room });
        var trigger = below.Add<PawnTrigger>();
        trigger.OnPawnEnter += _ => lift.IsSomebodyBelow = true;
        trigger.OnPawnExit += _ => lift.IsSomebodyBelow = false;
    }

    /// <summary>Beside what starts it: the platform itself may sleep while somebody pulls a lever.</summary>
    internal static void Wire(TriggerBase? starter, MovingPlatform ride)
    {
        // Without a starter the ride was set up not to wait, so there is nothing to connect.
        if (starter == null)
            return;
        var wire = Child(ride.Name + " wire", starter.Transform.Position, starter.Transform);
        wire.Add<MovingPlatformTriggerReceiver>().SetUp(starter, ride);
        wire.SetActive(true);
    }

    private static void Spin(TownPlace place, Transform parent)
    {
        var plank = Plank(place, place.Spots[0].At, parent, 0x35a86b);
        // Turns the kinematic body that Plank added, so Plank has to come first.
        plank.Add<RotatingPlatform>().SetUp(plank.Get<Body>()!, 30);
        TownSounds.Hum(plank, "platform/move", 0.7f);
        plank.SetActive(true);
    }

    private static void Drop(TownPlace place, Vector3 at, Transform parent)
    {
        var plank = Plank(place, at, parent, 0xe8703a);
        // Needs no sleep of its own, since the plank above it still sleeps until the end of this
        // method.
        var sensor = new Entity("Step", plank.Transform);
        // Centred 0.4 above the plank's middle and 0.5 high, it spans 0.15 to 0.65: it starts
        // exactly at the top face, where feet are.
        var trigger = Volume(sensor, new(0, 0.4f, 0), Footprint(place) with { Y = 0.5f });
        // Whoever falls into the water later would be brought back to where the plank may be gone.
        sensor.Add<DisableRespawnRecordingTrigger>();
        var floor = plank.Add<CollapsiblePlatform>();
        // The plank warns for 0.9 seconds before it falls and is back 3 seconds later.
        floor.SetUp(trigger, new() { TimeFromTellToCollapsed = 0.9f, TimeFromCollapsedToReset = 3 });
        var material = plank.Get<MeshRenderer>()!.Material;
        // The warning tint multiplies the colours of the mesh; white on reset brings them back
        // unchanged.
        floor.TellEvents.Add(() => material.Tint = Color.Hex(0xff8a7a));
        floor.ResetEvents.Add(() => material.Tint = Color.White);
        TownSounds.React(plank, (floor.TellEvents, "FloorWarn"), (floor.CollapsedEvents, "FloorFall"), (floor.ResetEvents, "FloorBack"));
        plank.SetActive(true);
    }

    /// <summary>
    /// Returns the plank still asleep: the caller adds what moves it and then wakes it. The body is
    /// kinematic, so neither gravity nor a rider's weight shifts it.
    /// </summary>
    private static Entity Plank(TownPlace place, Vector3 at, Transform parent, MeshPaint paint)
    {
        // With fewer than two numbers in the row the plank is 3 by 3.
        var size = Footprint(place);
        var plank = Child(place.Name, at - new Vector3(0, Thickness / 2, 0), parent);
        plank.Add<Body>().IsKinematic = true;
        plank.Add<BoxCollider>().Size = size;
        Show(plank, mesh =>
        {
            mesh.Paint = TownColors.Wood;
            // A little smaller than the collider, so that the painted edges stand out from the
            // wood and the surfaces do not flicker into each other.
            mesh.Box(default, size - new Vector3(0.1f, 0.06f, 0.1f), 0.06f);
            mesh.Paint = paint;
            // Edges are 0.24 wide and centred 0.12 inside, so their outer face ends with the
            // collider: on a plank 5 long from 2.26 to 2.5.
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                mesh.Box(new(side * (size.X / 2 - 0.12f), 0.01f, 0), new(0.24f, Thickness, size.Z), 0.05f);
        });
        return plank;
    }

    /// <summary>Asleep, so that it wakes with everything in its place.</summary>
    internal static Entity Child(string name, Vector3 at, Transform parent)
    {
        // Put to sleep before anything is added, because components on an active entity would
        // start before their SetUp. The position is given in the world, whatever the parent;
        // callers must wake the entity themselves.
        var entity = new Entity(name, parent);
        entity.SetActive(false);
        entity.Transform.Position = at;
        return entity;
    }

    /// <summary>
    /// Adds the box before the trigger that reports on it. Center and size are relative to the
    /// entity.
    /// </summary>
    internal static Trigger Volume(Entity entity, Vector3 center, Vector3 size)
    {
        var volume = entity.Add<BoxCollider>();
        (volume.IsTrigger, volume.Center, volume.Size) = (true, center, size);
        return entity.Add<Trigger>();
    }

    /// <summary>
    /// Runs the drawing at once and adds the renderer, so a caller that wants the material, as Drop
    /// does, must ask after this.
    /// </summary>
    internal static void Show(Entity entity, Action<MeshBuilder> build)
    {
        var mesh = new MeshBuilder();
        build(mesh);
        entity.Add<MeshRenderer>().Mesh = mesh.Build(entity.Name);
    }

    /// <summary>"5 x 1.8": along x and along z.</summary>
    private static Vector3 Footprint(TownPlace place) => Numbers(place.Size) is [var x, var z, ..] ? new(x, Thickness, z) : new(3, Thickness, 3);

    /// <summary>
    /// Splits at blanks, commas and each letter x, then keeps what parses as a finite number: "5 x
    /// 1.8" and "5x1.8" both give [5, 1.8]. Words vanish silently and an empty text gives an empty
    /// array. The point is the decimal sign on all machines.
    /// </summary>
    internal static float[] Numbers(string text) =>
        [.. text.Split([' ', ',', 'x'], StringSplitOptions.RemoveEmptyEntries)
            .Select(word => float.TryParse(word, CultureInfo.InvariantCulture, out var number) ? number : float.NaN).Where(float.IsFinite)];
}
