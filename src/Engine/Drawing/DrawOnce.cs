using System.Numerics;

namespace Vorn.Engine;

/// <summary>Things drawn in this frame only, in one plain colour, after everything else the main camera sees.</summary>
public static class DrawOnce
{
    private static Stage Stage => GameLoop.Current.Get<Stage>();

    /// <param name="depthTest">Off, nothing hides it.</param>
    public static void Mesh(Mesh mesh, in Matrix4x4 place, Color color, bool depthTest = true) => Stage.Once.Add(mesh, place, color, depthTest);

    /// <summary>A line of the same thickness at any distance.</summary>
    public static void Line(Vector3 from, Vector3 to, Color color, bool depthTest = true) => Stage.Once.Add(from, to, color, depthTest);
}

/// <summary>What <see cref="DrawOnce"/> was given since the last drawing.</summary>
internal sealed class OnceList
{
    public List<(Mesh Mesh, Matrix4x4 Place, Color Color, bool DepthTest)> Meshes { get; } = [];
    private readonly List<(Vector3 From, Vector3 To, Color Color, bool DepthTest)> _lines = [];

    public void Add(Mesh mesh, in Matrix4x4 place, Color color, bool depthTest) => Meshes.Add((mesh, place, color, depthTest));
    public void Add(Vector3 from, Vector3 to, Color color, bool depthTest) => _lines.Add((from, to, color, depthTest));

    public void Clear()
    {
        Meshes.Clear();
        _lines.Clear();
    }

    public void WriteLines(FlatBatch batch, in View view)
    {
        foreach (var (from, to, color, depthTest) in _lines)
        {
            var across = Vector3.Cross(to - from, view.Eye - from);
            if (across.LengthSquared() < 1e-12f)
                continue;
            across = Vector3.Normalize(across) * 0.0015f;
            var (a, b) = (across * Vector3.Distance(from, view.Eye), across * Vector3.Distance(to, view.Eye));
            batch.Begin(Texture.White, -1, 1L << 60, onTop: !depthTest);
            batch.Quad(from - a, from + a, to + b, to - b, new(0, 0, 1, 1), color.PackedPremultiplied);
        }
    }
}
