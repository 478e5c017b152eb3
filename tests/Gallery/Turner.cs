namespace Vorn.Gallery;

/// <summary>Turns the pages with the arrow keys, or takes a picture of one and ends.</summary>
internal sealed class Turner
{
    private readonly List<Page> _pages;
    private readonly string? _picture;
    private readonly double _after;
    private int _at;
    private double _opened;

    public Turner(List<Page> pages, int first, string? picture, double after)
    {
        (_pages, _at, _picture, _after) = (pages, first, picture, after);
        GameLoop.Current.Add(Phase.Input, Turn, order: 100);
        GameLoop.Current.Add(Phase.Draw, TakePicture, order: 900);
        Open();
    }

    private void Turn()
    {
        var way = Input.WasPressed(Key.PageDown) ? 1 : Input.WasPressed(Key.PageUp) ? -1 : 0;
        if (way == 0)
            return;
        _pages[_at].Close();
        foreach (var root in Scenes.Active.Roots.ToArray())
            Destroy(root);
        _at = (_at + way + _pages.Count) % _pages.Count;
        Open();
    }

    private void Open()
    {
        Log.Info($"Page {_pages[_at].Title}. Page up and page down turn the pages, the right mouse button looks around.");
        _opened = Time.RealNow;
        _pages[_at].Open();
    }

    private void TakePicture()
    {
        if (_picture == null || Time.RealNow - _opened < _after || GameLoop.Current.IsQuitting)
            return;
        Window.SavePicture(_picture);
        GameLoop.Current.Quit();
    }
}

/// <summary>The right mouse button turns the camera, the wheel comes closer.</summary>
internal sealed class MouseLook : Component
{
    protected override void OnFrame()
    {
        var look = Get<FreeLookCamera>()!;
        var moved = Input.IsHeld(MouseButton.Right) ? Input.MouseDelta : Vector2.Zero;
        look.Heading.Input = moved.X * 0.002f;
        look.Height.Input = -moved.Y * 0.002f;
        var closer = MathF.Pow(0.9f, Input.Wheel.Y);
        look.Orbits = [.. look.Orbits.Select(orbit => new CameraOrbit { Height = orbit.Height, Radius = orbit.Radius * closer })];
    }
}
