/*
 * Keeps lines, solids and words in three lists, each entry with the seconds it has left. The first
 * Add hooks Draw into the game loop; from then on Draw shows each entry, counts its time down and
 * drops it once that is used up. The shared meshes are built when first asked for and kept.
 */
namespace Vorn.Core;

/// <summary>What <see cref="DebugDraw"/> was told to draw, until its time is over. Game time: a paused game keeps what it shows.</summary>
internal sealed class DebugDrawings
{
    /// <summary>Metres for one unit of a text's size.</summary>
    private const float LetterHeight = 0.1f;

    private readonly List<(Line Thing, float Left)> _lines = [];
    private readonly List<(Solid Thing, float Left)> _solids = [];
    private readonly List<(Words Thing, float Left)> _words = [];
    private Mesh? _ball, _rod, _tip;
    private bool _isDrawing;

    private readonly record struct Line(Vector3 From, Vector3 To, Color Color, bool DepthTest);
    private readonly record struct Solid(Mesh Mesh, Matrix4x4 Place, Color Color, bool DepthTest);
    private readonly record struct Words(Vector3 Place, string Text, float Size, Color Color);

    /// <summary>
    /// Add does not look at this; DebugDraw checks it before calling. Switching off leaves entries
    /// already kept to run out.
    /// </summary>
    public bool Enabled { get; set; }

    /// <summary>Those that stay on show after this frame.</summary>
    public IEnumerable<string> Texts => _words.Select(static words => words.Thing.Text);

    public Mesh Ball => _ball ??= Build("debug ball", static builder => builder.Ball(default, 1, Color.White, detail: 2));

    /// <summary>One metre forwards, as its tip.</summary>
    public Mesh Rod => _rod ??= Build("debug rod", static builder => Forwards(builder, 0.5f));
    /// <summary>
    /// Narrows to almost a point, where the rod keeps its width.
    /// </summary>
    public Mesh Tip => _tip ??= Build("debug tip", static builder => Forwards(builder, 0.001f));

    public void Add(Vector3 from, Vector3 to, Color color, float duration, bool depthTest) => Add(_lines, new(from, to, color, depthTest), duration);
    public void Add(Mesh mesh, in Matrix4x4 place, Color color, float duration, bool depthTest) => Add(_solids, new(mesh, place, color, depthTest), duration);
    public void Add(Vector3 place, string text, float size, Color color, float duration) => Add(_words, new(place, text, size, color), duration);

    private static void Forwards(MeshBuilder builder, float endRadius)
    {
        // Lays the cylinder along Z, the axis that DrawWay stretches. With 0.5 at its start, the X
        // and Y scale is the full width.
        using (builder.At(default(Vector3), pitch: 90))
            builder.Cylinder(0.5f, endRadius, 0, 1, 0, sides: 8);
    }

    private static Mesh Build(string name, Action<MeshBuilder> build)
    {
        var builder = new MeshBuilder();
        build(builder);
        return builder.Build(name);
    }

    private void Add<T>(List<(T, float)> list, T thing, float duration)
    {
        // Hooked in once only; a second hook would draw and count down twice in a frame.
        if (!_isDrawing)
            GameLoop.Current.Add(Phase.Cameras, Draw, order: 100);
        _isDrawing = true;
        list.Add((thing, duration));
    }

    private void Draw()
    {
        Draw(_lines, static line => DrawOnce.Line(line.From, line.To, line.Color, line.DepthTest));
        Draw(_solids, static solid => DrawOnce.Mesh(solid.Mesh, solid.Place, solid.Color, solid.DepthTest));
        // Words are drawn opaque, whatever alpha their color has.
        Draw(_words, static words => DrawOnce.Text(words.Place, words.Text, words.Size * LetterHeight, words.Color.WithAlpha(1)));
    }

    /// <summary>A thing without a duration is there for this frame.</summary>
    private static void Draw<T>(List<(T Thing, float Left)> list, Action<T> draw)
    {
        // Survivors move to the front, and kept never passes i, so no unread entry is overwritten.
        // With 0.05 s left and frames of 0.02 s an entry is drawn three times. While Time.Delta is
        // 0, entries with time left stay and those without still go.
        var kept = 0;
        foreach (var (thing, left) in list)
            draw(thing);
        for (var i = 0; i < list.Count; i++)
            if (list[i].Left - Time.Delta is > 0 and var left)
                list[kept++] = (list[i].Thing, left);
        list.RemoveRange(kept, list.Count - kept);
    }
}
