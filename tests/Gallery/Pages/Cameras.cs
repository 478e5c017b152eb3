/*
 * Sets up a small scene with three virtual cameras and hands the highest priority from one to the
 * next. View gives the first camera priority 20 and the others 10, in the order in which Open
 * calls it. Turns then moves the 20 along the same list, _views, after 3.5 s or when Space is
 * pressed. Two ordinary cameras, made by Framed, show their pictures in cards on a canvas.
 */
namespace Vorn.Gallery.Pages;

/// <summary>Virtual cameras take turns with soft changes. Two more cameras draw a portrait and a map.</summary>
internal sealed class Cameras : Page
{
    private readonly List<VirtualCamera> _views = [];

    public override string Hint => "Space goes to the next camera.";

    public override void Open()
    {
        Floor(16, 12, 0xb8d8a0);
        for (var i = 0; i < 5; i++)
            Show(builder => builder.Blob(default, new(0.8f, 0.7f, 0.7f), 0.09f, 0x3d8f4e, 0x8fc46b, i), new(i * 2.6f - 5.2f, 0.6f, 3 + i % 2 * 0.8f), "bush");
        var hero = Puppet.Stand(new(0, 0, 0.4f), 3, "wave");
        hero.Rotation = Angles.ToRotation(0, 180, 0);
        Puppet.Stand(new(2.2f, 0, 1), 1, "cheer").Rotation = Angles.ToRotation(0, 200, 0);
        Puppet.Stand(new(-2.2f, 0, 1), 2, "talk").Rotation = Angles.ToRotation(0, 150, 0);

        var main = new Entity("camera") { Tag = "MainCamera" };
        main.Add<CameraRig>().DefaultTime = 1.6f;
        View("Wide", new(0, 2.6f, -7.5f), hero, 1, 45);
        View("Low", new(-3.4f, 0.4f, -2.4f), hero, 0.9f, 50);
        View("Close", new(0.9f, 1.5f, -1.7f), hero, 1.15f, 40);
        main.Add<Turns>().Page = this;

        var canvas = Canvas.Create("Pictures").Transform;
        Framed(canvas, "bottom left", new(28, 28), new(0, 1.25f, -1.5f), new(0, 1.05f, 0.4f), 40, 0);
        // The map camera looks down from a height of 20. The 0.01 in z keeps its direction off the
        // exact vertical, where an upward direction gives LookAt no way to settle the turn.
        Framed(canvas, "bottom right", new(-28, 28), new(0, 20, 1), new(0, 0, 1.01f), 0, 10);
    }

    /// <summary>
    /// Without this a second Open would append to the old list, and none of the new cameras would
    /// get the starting priority of 20.
    /// </summary>
    public override void Close() => _views.Clear();

    private void View(string name, Vector3 at, Transform hero, float height, float fieldOfView)
    {
        // A child of the hero, so the point that the camera looks at moves along with the hero.
        var target = new Entity("target", hero).Transform;
        target.LocalPosition = new(0, height, 0);
        var view = new Entity(name).Add<VirtualCamera>();
        view.Transform.Position = at;
        (view.LookAt, view.FieldOfView, view.Priority) = (target, fieldOfView, _views.Count == 0 ? 20 : 10);
        _views.Add(view);
    }

    private static void Framed(Transform canvas, string corner, Vector2 place, Vector3 from, Vector3 to, float fieldOfView, float parallelHeight)
    {
        var camera = new Entity("second camera").Add<Camera>();
        camera.Transform.Position = from;
        camera.Transform.LookAt(to);
        (camera.FieldOfView, camera.ParallelHeight, camera.Order) = (fieldOfView, parallelHeight, -1);
        var frame = new Entity("frame", canvas).Add<Surface>();
        (frame.Look, frame.Rect.Anchor, frame.Rect.Size, frame.Rect.Position) = (SurfaceLook.Card, corner, new(220, 220), place);
        var picture = new Entity("picture", frame.Transform);
        // Switched off while its parts are added, so that CameraImage has its camera before the
        // entity becomes active.
        picture.SetActive(false);
        var image = picture.Add<Image>();
        (image.Rect.Size, image.Rect.Position, image.Corner) = (new(204, 198), new(0, 3), 18);
        picture.Add<CameraImage>().Camera = camera;
        picture.SetActive(true);
    }

    private sealed class Turns : Component
    {
        private const float Seconds = 3.5f;

        public Cameras Page = null!;
        private double _since;
        private int _at;

        protected override void OnFrame()
        {
            if (!Input.WasPressed(Key.Space) && Time.Now - _since < Seconds)
                return;
            _since = Time.Now;
            // Wraps round: with three views 0, 1, 2, 0. It starts at 0, matching the view that
            // already holds priority 20.
            _at = (_at + 1) % Page._views.Count;
            for (var i = 0; i < Page._views.Count; i++)
                Page._views[i].Priority = i == _at ? 20 : 10;
        }
    }
}
