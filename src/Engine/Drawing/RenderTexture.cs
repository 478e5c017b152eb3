using Raylib_cs;

namespace Vorn.Engine;

/// <summary>A picture that a camera draws into, for portraits, maps and mirrors.</summary>
public sealed class RenderTexture(int width, int height) : Texture(width, height)
{
    private RenderTexture2D _target;

    internal override bool StartsBelow => true;

    internal override uint GpuId => Target.Texture.Id;

    internal uint FramebufferId => Target.Id;

    private RenderTexture2D Target
    {
        get
        {
            if (_target.Id == 0)
            {
                _target = Raylib.LoadRenderTexture(Width, Height);
                Raylib.SetTextureFilter(_target.Texture, TextureFilter.Bilinear);
                // Otherwise each border shows a little of the opposite one.
                Raylib.SetTextureWrap(_target.Texture, TextureWrap.Clamp);
            }
            return _target;
        }
    }

    ~RenderTexture()
    {
        if (_target.Id == 0)
            return;
        // Freeing the framebuffer frees its depth buffer too.
        GpuTrash.Add(new(GpuTrash.Kind.Framebuffer, _target.Id));
        GpuTrash.Add(new(GpuTrash.Kind.Texture, _target.Texture.Id));
    }
}
