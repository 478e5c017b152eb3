/*
 * Hands a Dials object to the developer console, so that its options steer a block in the scene.
 * The setters of Dials act on the block or the engine at once, while Turning reads the spin
 * options each frame. Open fills in Dials.Block before anything uses it and then registers the
 * object; Close removes that same object and hides the panel.
 */
namespace Vorn.Gallery.Pages;

/// <summary>The developer console over a scene that it steers. F12 closes and opens it.</summary>
internal sealed class Developer : Page
{
    private readonly Dials _dials = new();

    public override void Open()
    {
        // The block stands beside the panel.
        Look(new(-2.4f, 0.7f, 0), distance: 7);
        Floor(12, 12);
        _dials.Block = Show(builder => builder.Box(new(0, 0.6f, 0), new(1), 0.12f), name: "block");
        _dials.Block.Entity.Add<Turning>().Dials = _dials;
        // Must come after Block is set, because the setter also tints the block's material.
        _dials.Colour = Shade.Coral;
        var console = DeveloperConsole.Current;
        console.Initialise();
        console.AddObject(_dials);
        console.AddInfo("Device", "Graphics", () => Device.GraphicsName);
        console.AddInfo("Device", "Picture", () => $"{Screen.Width} × {Screen.Height}");
        console.AddInfo("Session", "Running for", () => $"{Time.RealNow:0} s");
        console.PinByName(nameof(Dials.FrameMilliseconds));
        console.PinByName(nameof(Dials.Spins));
        console.PinByName(nameof(Dials.Jump_back));
        Log.Warning("A warning looks like this.");
        console.ShowPanel();
    }

    public override void Close()
    {
        DeveloperConsole.Current.RemoveObject(_dials);
        DeveloperConsole.Current.HidePanel();
    }

    private enum Shade { Coral, Mint, Honey }

    private sealed class Dials
    {
        /// <summary>
        /// Indexed by the value of Shade, so both must keep the same order and length: Mint is 1
        /// and gives "#63c79a".
        /// </summary>
        private static readonly string[] Shades = ["#f0746a", "#63c79a", "#f7c548"];
        private Shade _shade;

        [Option(Hidden = true)] public MeshRenderer Block { get; set; } = null!;

        [Option(Category = "Block")] public bool Spins { get; set; } = true;
        [Option(Category = "Block", Least = 0, Most = 360)] public float DegreesPerSecond { get; set; } = 60;
        [Option(Category = "Block")] public int Turns { get; set; }
        [Option(Category = "Block")]
        public Shade Colour
        {
            get => _shade;
            // The right side is worked out before either assignment, so a value without an entry
            // in Shades throws and leaves _shade as it was.
            set => (_shade, Block.Material.Tint) = (value, Color.Parse(Shades[(int)value]));
        }
        [Option(Category = "Block")] public string Name { get; set; } = "Block";
        [Option(Category = "Block")] public void Jump_back() => Block.Transform.LocalAngles = default;

        [Option(Category = "Engine", Least = 0, Most = 3)] public float TimeScale { get => Time.Scale; set => Time.Scale = value; }
        [Option(Category = "Engine")] public double FrameMilliseconds => GameLoop.Current.WorkMilliseconds;
    }

    private sealed class Turning : Component
    {
        public Dials Dials = null!;

        protected override void OnFrame()
        {
            // The step is scaled by Time.Delta, so the speed does not hang on the frame rate: 60
            // degrees a second over 0.02 s is 1.2 degrees.
            if (Dials.Spins)
                Transform.LocalRotation *= Angles.ToRotation(0, Dials.DegreesPerSecond * Time.Delta, 0);
        }
    }
}
