using System.Numerics;
using Raylib_cs;

namespace Vorn.Engine;

/// <summary>
/// Holds the world's picture before it goes to the screen, where it is drawn smaller than the window or where the
/// graphics card does not smooth edges by itself.
/// </summary>
internal sealed class WorldPicture
{
    private readonly ShaderProgram _smooth = new(["smooth.vert"], ["smooth.frag"]);
    private RenderTexture? _texture;

    public static bool IsWanted => Quality.RenderScale < 1 || !Window.HasSmoothEdges;

    public uint FramebufferId => _texture!.FramebufferId;

    /// <summary>Once a frame; afterwards everything meant for the screen lands here.</summary>
    public void Begin()
    {
        var (width, height) = (Math.Max(1, (int)(Screen.Width * Quality.RenderScale)), Math.Max(1, (int)(Screen.Height * Quality.RenderScale)));
        if (_texture?.Width != width || _texture.Height != height)
            _texture = new(width, height);
        Rlgl.EnableFramebuffer(FramebufferId);
        Rlgl.Viewport(0, 0, width, height);
        Rlgl.ClearColor(0, 0, 0, 255);
        Rlgl.ClearScreenBuffers();
    }

    public Vector2 Size => _texture!.Size;

    public void Show(GpuMesh everywhere)
    {
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, Screen.Width, Screen.Height);
        Rlgl.DisableDepthTest();
        Rlgl.DisableColorBlend();
        _smooth.Use();
        _smooth.Set("pixel", Vector2.One / Size);
        _smooth.SetTexture("picture", 0, _texture!.GpuId);
        everywhere.Draw();
        Rlgl.DisableTexture();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.EnableColorBlend();
    }
}
