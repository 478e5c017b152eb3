/*
 * Runs a list of pages inside the game loop, one open at a time: a turn closes the page, destroys
 * the scene's roots and opens the next. Turns by key and by title are both settled in the input
 * phase, pictures in the draw phase. Photograph and PhotographAll only set what TakePicture reads
 * later, while Film drives the loop itself, frame by frame. MouseLook stands apart and hands the
 * mouse to the camera on its own entity.
 */
namespace Vorn.Gallery;

/// <summary>Turns the pages by key, or takes their pictures and ends.</summary>
internal sealed class Turner
{
    private readonly List<Page> _pages;
    private int _at;
    /// <summary>
    /// NaN from the opening of a page until TakePicture first looks at it, then the moment from
    /// which its life is counted.
    /// </summary>
    private double _opened;
    private Func<string>? _picture;
    private double? _after;
    private bool _takesAll;
    /// <summary>
    /// A page asks by title through TurnTo; the index waits here for the next Turn, so that no page
    /// is closed in the middle of its own call.
    /// </summary>
    private int? _wanted;

    public Turner(List<Page> pages, int first)
    {
        (_pages, _at) = (pages, first);
        foreach (var page in pages)
            page.TurnTo = title => _wanted = _pages.FindIndex(other => other.Title == title);
        GameLoop.Current.Add(Phase.Input, Turn, order: 100);
        GameLoop.Current.Add(Phase.Draw, TakePicture, order: 900);
        // Subscribed before Open, so that errors logged while the first page opens are counted
        // too.
        Log.Written += line => Failures += line.Kind is LogKind.Error or LogKind.Exception ? 1 : 0;
        Open();
    }

    /// <summary>Errors that pages logged.</summary>
    public int Failures { get; private set; }

    public void Photograph(string file, double? after) => (_picture, _after) = (() => file, after);

    /// <summary>
    /// The path is put together anew for each picture, so the file name follows _at from page to
    /// page.
    /// </summary>
    public void PhotographAll(string folder) =>
        (_picture, _takesAll) = (() => Path.Combine(folder, _pages[_at].Title + ".png"), true);

    /// <summary>Pictures of a page at these seconds of its life, frame by frame at 60 a second whatever the machine manages.</summary>
    /// <param name="keys">"W:1:2.5 E:3" holds W from second 1 to 2.5 and taps E at 3.</param>
    public void Film(string folder, double[] times, bool drawsAll, string keys)
    {
        foreach (var hint in Scenes.Active.Roots.Where(root => root.Name == "Hint").ToArray())
            Destroy(hint);
        var loop = GameLoop.Current;
        string? file = null;
        var frame = 0;
        // Seconds become frame numbers: "W:1:2.5" is held from frame 60 to 150, and "E:3" has no
        // end, so it goes from 180 to 181.
        var presses = keys.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static press => press.Split(':'))
            .Select(static press => (Key: Enum.Parse<Key>(press[0]), From: FrameAt(press[1]), To: press.Length > 2 ? FrameAt(press[2]) : FrameAt(press[1]) + 1)).ToArray();
        // The window reports its own keyboard in every frame, on which nobody presses anything.
        loop.Add(Phase.Input, () =>
        {
            // Frame To is included because it sends the release: E goes down in frame 180 and up
            // in 181.
            foreach (var press in presses)
                if (frame >= press.From && frame <= press.To)
                    Input.Devices.Set(press.Key, frame < press.To);
        }, order: -101);
        loop.Add(Phase.Draw, () => { if (file != null) Window.SavePicture(file); }, order: 901);
        // The frame advances in each pass but next only after a picture, so the times have to be
        // in ascending order.
        for (var next = 0; next < times.Length; frame++)
        {
            // The small tolerance keeps a rounding error in the division from putting a picture
            // off by a frame.
            var isDue = frame / 60.0 >= times[next] - 1e-6;
            file = isDue ? Path.Combine(folder, $"{_pages[_at].Title}-{times[next]:00.00}.png") : null;
            loop.IsDrawing = isDue || drawsAll;
            loop.Frame(1 / 60f);
            if (isDue)
                next++;
        }
    }

    private static int FrameAt(string seconds) => (int)Math.Round(double.Parse(seconds, System.Globalization.CultureInfo.InvariantCulture) * 60);

    private void Turn()
    {
        if (Input.WasPressed(Key.PageDown))
            Go(1);
        else if (Input.WasPressed(Key.PageUp))
            Go(-1);
        else if (_wanted is { } wanted)
            Go(wanted - _at);
    }

    private void Go(int way)
    {
        // Cleared before the new page opens, so that a page asked for during its Open is still
        // remembered at the next Turn.
        _wanted = null;
        _pages[_at].Close();
        foreach (var root in Scenes.Active.Roots.ToArray())
            Destroy(root);
        (Surroundings.Mood, Time.Scale) = (Mood.Day, 1);
        // Adding the count keeps a step back from going below zero: from page 0 of 5, (0 - 1 + 5)
        // % 5 is 4, the last one.
        _at = (_at + way + _pages.Count) % _pages.Count;
        Open();
    }

    private void Open()
    {
        Log.Info($"Page {_pages[_at].Title}");
        _pages[_at].Open();
        ShowHint();
        _opened = double.NaN;
    }

    private void ShowHint()
    {
        if (_pages[_at].Hint is null)
            return;
        var canvas = Canvas.Create("Hint", order: 100).Transform;
        var chip = new Entity("Chip", canvas).Add<Surface>();
        (chip.Look, chip.Rect.Anchor, chip.Rect.Position, chip.CatchesPointer) = (SurfaceLook.Chip, "bottom", new(0, 12), false);
        var text = $"<b>{_pages[_at].Title}</b>  {_pages[_at].Hint}  Page up and down turn the pages.";
        var label = new Entity("Text", chip.Transform).Add<Label>();
        (label.Text, label.Size, label.Color, label.Wraps) = (text, "tiny", Color.White, false);
        chip.Rect.Size = label.Rect.Size = label.Measure(1200) + new Vector2(36, 12);
    }

    private void TakePicture()
    {
        if (_picture == null || GameLoop.Current.IsQuitting)
            return;
        // The first frame of a page takes long; its life is counted from the next one on.
        if (double.IsNaN(_opened))
            _opened = Time.RealNow + Time.UnscaledDelta;
        if (Time.RealNow - _opened < (_after ?? _pages[_at].Ripens))
            return;
        Window.SavePicture(_picture());
        // The round begins at the page that is open and ends at the last one; it does not wrap to
        // those before it.
        if (_takesAll && _at < _pages.Count - 1)
            Go(1);
        else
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
        // One notch of the wheel multiplies each radius by 0.9 and two by 0.81; without a turn the
        // factor is 1 and the orbits keep their size.
        var closer = MathF.Pow(0.9f, Input.Wheel.Y);
        look.Orbits = [.. look.Orbits.Select(orbit => new CameraOrbit { Height = orbit.Height, Radius = orbit.Radius * closer })];
    }
}
