namespace Vorn.Gallery;

/// <summary>One small scene that shows one facility of the engine, steerable by hand.</summary>
public abstract class Page
{
    public virtual string Title => GetType().Name;

    /// <summary>What the visitor can do here; null for a page that wants the whole window.</summary>
    public virtual string? Hint => "";

    /// <summary>Seconds until there is something to see on a picture.</summary>
    public virtual float Ripens => 1.5f;

    /// <summary>A page may bring others along.</summary>
    public virtual IEnumerable<Page> Pages => [this];

    /// <summary>Opens another page by its title.</summary>
    public Action<string> TurnTo { get; set; } = static _ => { };

    /// <summary>Builds the scene; everything lands in the active one and goes with it.</summary>
    public abstract void Open();

    public virtual void Close() { }

    /// <summary>A camera that circles a place; the mouse turns it.</summary>
    protected static FreeLookCamera Look(Vector3 at, float distance = 5, float height = 2, float heading = 0)
    {
        var target = new Entity("target").Transform;
        target.Position = at;
        var camera = new Entity("camera") { Tag = "MainCamera" };
        camera.Add<Camera>();
        camera.Add<CameraRig>();
        var look = new Entity("look").Add<FreeLookCamera>();
        look.Follow = target;
        look.LookHeight = 0;
        look.WallLayers = default;
        look.Orbits = [new() { Height = 0.2f, Radius = distance }, new() { Height = height, Radius = distance }, new() { Height = distance, Radius = distance * 0.6f }];
        look.Heading.Value = heading;
        look.Entity.Add<MouseLook>();
        return look;
    }

    /// <summary>Ground to stand and fall on, with its surface at height 0.</summary>
    protected static void Floor(float width, float depth, int color = 0xdccfb8) => Things.Box(new(0, -0.1f, 0), new(width, 0.2f, depth), color);

    protected static MeshRenderer Show(Action<MeshBuilder> build, Vector3 at = default, string name = "thing")
    {
        var builder = new MeshBuilder();
        build(builder);
        var renderer = new Entity(name).Add<MeshRenderer>();
        renderer.Mesh = builder.Build(name);
        renderer.Transform.Position = at;
        return renderer;
    }
}

internal static class GalleryFolders
{
    private static readonly string Root = FindRoot();

    public static string Game => Path.Combine(Root, "content");
    public static string Own => Path.Combine(Root, "tests", "Gallery", "content");
    public static string Sources => Path.Combine(Root, "src");

    private static string FindRoot()
    {
        var folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Rovlex.slnx")))
            folder = Path.GetDirectoryName(folder) ?? throw new DirectoryNotFoundException("The gallery runs inside its repository.");
        return folder;
    }
}
