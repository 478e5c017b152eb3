using System.Numerics;
using Raylib_cs;

namespace Vorn.Engine;

/// <summary>What the sun sees of a square of the world.</summary>
internal sealed class ShadowMap
{
    private const float Depth = 90;
    private readonly uint _framebuffer;

    public ShadowMap(int size, float width)
    {
        (Size, Width) = (size, width);
        _framebuffer = Rlgl.LoadFramebuffer();
        Texture = Rlgl.LoadTextureDepth(size, size, false);
        Rlgl.EnableFramebuffer(_framebuffer);
        Rlgl.FramebufferAttach(_framebuffer, Texture, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        if (!Rlgl.FramebufferComplete(_framebuffer))
            throw new InvalidOperationException("The graphics card can't draw shadows.");
        Rlgl.DisableFramebuffer();
    }

    public int Size { get; }
    public float Width { get; }
    public float Texel => Width / Size;
    public uint Texture { get; }

    /// <summary>From the world into the map.</summary>
    public Matrix4x4 Matrix { get; private set; } = Matrix4x4.Identity;

    /// <summary>Turns the map to the sun and moves it over a place, in steps of whole texels so that edges don't crawl.</summary>
    /// <param name="step">Least movement in metres; smaller ones leave the map where it is.</param>
    /// <returns>False when nothing has changed.</returns>
    public bool Aim(Vector3 sun, Vector3 at, float step)
    {
        step = MathF.Max(1, MathF.Round(step / Texel)) * Texel;
        var view = Matrix4x4.CreateLookAtLeftHanded(sun, Vector3.Zero, Vector3.UnitY);
        var center = Vector3.Transform(at, view);
        center = new(MathF.Round(center.X / step) * step, MathF.Round(center.Y / step) * step, MathF.Round(center.Z / 10) * 10);
        var matrix = view * Matrix4x4.CreateTranslation(-center) * Frustum.Parallel(Width, Width, -Depth, Depth);
        if (matrix == Matrix)
            return false;
        Matrix = matrix;
        return true;
    }

    /// <summary>Leads from places in this map to places in another one that looks the same way: times scale, plus offset.</summary>
    public (Vector3 Scale, Vector3 Offset) To(ShadowMap other)
    {
        Matrix4x4.Invert(Matrix, out var back);
        var (low, high) = (Vector3.Transform(Vector3.Transform(new(-1), back), other.Matrix), Vector3.Transform(Vector3.Transform(Vector3.One, back), other.Matrix));
        return ((high - low) / 2, low / 2 + new Vector3(0.5f));
    }

    public void Begin()
    {
        Rlgl.EnableFramebuffer(_framebuffer);
        Rlgl.Viewport(0, 0, Size, Size);
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.DisableColorBlend();
        Rlgl.ClearScreenBuffers();
    }

    public static void End() => Rlgl.DisableFramebuffer();
}
