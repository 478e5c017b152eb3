/*
 * Builds a pawn in code and steps its game loop by hand, so that tests need no authored scene. The
 * constructor makes the loop, an optional floor and the pawn, fills in the configs while the pawn
 * is switched off, and lets it settle before it starts to count jumps and landings. Tests then add
 * blocks and ramps, hold the stick with Push and advance with Steps or Seconds. Play has to come
 * before ShowPopup, which switches the entity that Play makes. Disposing the stage disposes its
 * loop.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project.Tests;

/// <summary>A pawn on a ground of the test's making, moved step by step.</summary>
public sealed class PawnStage : IDisposable
{
    private Entity? _areaLife;

    public PawnStage(Action<PawnMotorConfig>? setUp = null, bool floor = true) : this(Plain(setUp), floor) { }

    public PawnStage(PawnMotorConfig config, bool floor)
    {
        Loop = new();
        if (floor)
            Block(new(0, -0.5f, 0), new(200, 1, 200));
        Config = config;

        var entity = new Entity("Pawn") { Tag = "Player", Layer = 3 };
        // The pawn stays off until its fields are set, so that it does not go live without a
        // config.
        entity.SetActive(false);
        var capsule = entity.Add<CapsuleCollider>();
        (capsule.Radius, capsule.Height, capsule.Center, capsule.Friction) = (0.3f, 1.8f, new(0, 0.9f, 0), 0);
        Pawn = entity.Add<PawnController>();
        // Adding the controller brings the motor along; nothing here adds it by itself.
        Motor = entity.Get<PawnMotor>()!;
        Set(Motor, "_defaultConfig", Config);
        Set(Motor, "_grindingHitCheckLayers", LayerMask.Default);
        Set(Pawn, "_parkourMotorConfig", Config);
        entity.SetActive(true);
        // The pawn settles before the handlers are attached, so a landing at the start is not
        // counted.
        Steps(10);
        Motor.OnJumped += _ => Jumps++;
        Motor.OnGrounded += () => Landings++;
    }

    private static PawnMotorConfig Plain(Action<PawnMotorConfig>? setUp)
    {
        var config = new PawnMotorConfig { Mode = PawnMotorMode.Parkour, ZiplineEnabled = true, DoubleJumpEnabled = false, MaxVelocity = 30 };
        // The caller's changes come last and win over the plain values.
        setUp?.Invoke(config);
        return config;
    }

    public GameLoop Loop { get; }
    public PawnMotorConfig Config { get; }
    public PawnController Pawn { get; }
    public PawnMotor Motor { get; }
    public int Jumps { get; private set; }
    public int Landings { get; private set; }
    public Vector3 Position => Motor.Rigidbody.Position;

    public BoxCollider Block(Vector3 center, Vector3 size, Vector3 angles = default)
    {
        var entity = new Entity("Block");
        entity.Transform.Position = center;
        entity.Transform.WorldAngles = angles;
        var box = entity.Add<BoxCollider>();
        box.Size = size;
        return box;
    }

    /// <summary>A slope that rises towards +z from a point on its lower edge.</summary>
    public void Ramp(Vector3 foot, float degrees, float length = 30)
    {
        var turn = Angles.ToRotation(-degrees, 0, 0);
        // Moving the middle down by half the thickness and out by half the length, both turned
        // with the slope, puts the lower edge of the upper face exactly at the foot.
        Block(foot + Vector3.Transform(new(0, -0.5f, length / 2), turn), new(8, 1, length), new(-degrees, 0, 0));
    }

    /// <summary>Holds the stick that way, or lets it go.</summary>
    public void Push(Vector3 direction = default) => Motor.UpdateInput(new()
    {
        HasMoveInput = direction != default,
        InputStrength01 = direction.Length(),
        WorldMoveDirection = direction,
        IsMaxThrottle = direction.Length() >= 0.9f,
        InControl = true,
    });

    /// <summary>Lets what stands in the scene live as in a played area.</summary>
    public void Play()
    {
        foreach (var handler in FindAll<IAreaLogicHandler>(includeInactive: true))
            handler.AreaEntered(default, null!);
        _areaLife = new Entity("Area logic");
        _areaLife.Add<AreaLife>();
    }

    /// <summary>The pawn and its district wait behind it.</summary>
    public void ShowPopup(bool isShown)
    {
        Motor.SetScreenActive(isShown);
        _areaLife!.SetActive(!isShown);
    }

    public void Steps(int count, Action? each = null)
    {
        for (var i = 0; i < count; i++)
        {
            Loop.Frame(Time.StepLength);
            each?.Invoke();
        }
    }

    /// <summary>
    /// Counts 50 steps to the second, rounded to the nearest: 0.36 s is 18 steps.
    /// </summary>
    public void Seconds(float seconds, Action? each = null) => Steps((int)MathF.Round(seconds * 50), each);

    public void Dispose() => Loop.Dispose();

    /// <summary>The repository's folder.</summary>
    public static string Root { get; } = FindRoot();

    private static string FindRoot()
    {
        // Climbs from the test's binaries to the folder with the solution. Above the topmost
        // folder the path is null, and Path.Combine throws.
        var folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Rovlex.slnx")))
            folder = Path.GetDirectoryName(folder)!;
        return folder;
    }

    [RunOrder(-100)]
    private sealed class AreaLife : Component
    {
        protected override void OnStep()
        {
            // Looks the handlers up anew on each step, so those added after Play are stepped too.
            foreach (var handler in FindAll<IAreaLogicHandler>())
                handler.FrameFixedUpdate();
        }
    }

    public static void Set(object owner, string field, object? value) =>
        AuthoredMember.Of(owner.GetType()).First(member => member.Name == field).Set(owner, value);
}
