using System.Numerics;

namespace Vorn.Engine;

/// <summary>Things drawn in this frame only, in plain colours, after everything else the main camera sees.</summary>
public static class DrawOnce
{
    private static Stage Stage => GameLoop.Current.Get<Stage>();

    /// <param name="depthTest">Off, nothing hides it.</param>
    public static void Mesh(Mesh mesh, in Matrix4x4 place, Color color, bool depthTest = true) => Stage.Once.Meshes.Add((mesh, place, color, depthTest));

    /// <summary>A line of the same thickness at any distance.</summary>
    public static void Line(Vector3 from, Vector3 to, Color color, bool depthTest = true) => Line(from, to, color, color, depthTest);

    /// <summary>One colour flows into the other.</summary>
    public static void Line(Vector3 from, Vector3 to, Color fromColor, Color toColor, bool depthTest = true) => Stage.Once.Lines.Add((from, to, fromColor, toColor, depthTest));

    /// <summary>Centred on its place and turned to whoever looks. What is solid hides it.</summary>
    /// <param name="height">Of a line, in metres.</param>
    public static void Text(Vector3 at, string text, float height, Color color) => Stage.Once.Texts.Add((at, text, height, color));
}

/// <summary>What <see cref="DrawOnce"/> was given since the last drawing.</summary>
internal sealed class OnceList
{
    public List<(Mesh Mesh, Matrix4x4 Place, Color Color, bool DepthTest)> Meshes { get; } = [];
    public List<(Vector3 From, Vector3 To, Color FromColor, Color ToColor, bool DepthTest)> Lines { get; } = [];
    public List<(Vector3 At, string Text, float Height, Color Color)> Texts { get; } = [];

    public void Clear()
    {
        Meshes.Clear();
        Lines.Clear();
        Texts.Clear();
    }

    public void WriteLines(FlatBatch batch, in View view)
    {
        foreach (var (from, to, fromColor, toColor, depthTest) in Lines)
        {
            var across = Vector3.Cross(to - from, view.Eye - from);
            if (across.LengthSquared() < 1e-12f)
                continue;
            across = Vector3.Normalize(across) * 0.0015f;
            var (a, b) = (across * Vector3.Distance(from, view.Eye), across * Vector3.Distance(to, view.Eye));
            batch.Begin(Texture.White, -1, 1L << 60, onTop: !depthTest);
            var (near, far) = (fromColor.PackedPremultiplied, toColor.PackedPremultiplied);
            batch.Quad(new() { Position = from - a, Color = near }, new() { Position = from + a, Color = near }, new() { Position = to + b, Color = far }, new() { Position = to - b, Color = far });
        }
    }
}
