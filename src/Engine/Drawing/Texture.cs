using System.Numerics;
using Raylib_cs;

namespace Vorn.Engine;

/// <summary>A picture for the graphics card. It can be made on any thread and travels there when it is first drawn.</summary>
public class Texture : EngineObject
{
    private uint[]? _pixels;
    private uint _id;

    /// <param name="pixels">Rows from top to bottom, one packed colour each, multiplied by alpha.</param>
    public Texture(int width, int height, uint[] pixels)
    {
        if (pixels.Length != width * height)
            throw new ArgumentException($"{width} x {height} pixels are not {pixels.Length}.", nameof(pixels));
        (Width, Height, _pixels) = (width, height, pixels);
    }

    private protected Texture(int width, int height) => (Width, Height) = (width, height);

    public int Width { get; private protected set; }
    public int Height { get; private protected set; }
    public Vector2 Size => new(Width, Height);

    /// <summary>Its first row lies at the bottom, as the graphics card draws.</summary>
    internal virtual bool StartsBelow => false;

    /// <summary>One white pixel, for shapes without a picture.</summary>
    internal static Texture White { get; } = new(1, 1, [uint.MaxValue]);

    /// <summary>The name on the graphics card. Only while drawing.</summary>
    internal virtual unsafe uint GpuId
    {
        get
        {
            if (_id != 0 && _pixels == null)
                return _id;
            fixed (uint* pixels = _pixels)
            {
                if (_id == 0)
                {
                    _id = Rlgl.LoadTexture(pixels, Width, Height, PixelFormat.UncompressedR8G8B8A8, 1);
                    Rlgl.TextureParameters(_id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
                    Rlgl.TextureParameters(_id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
                    Rlgl.TextureParameters(_id, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
                    Rlgl.TextureParameters(_id, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
                }
                else
                    Rlgl.UpdateTexture(_id, 0, 0, Width, Height, PixelFormat.UncompressedR8G8B8A8, pixels);
            }
            _pixels = null;
            return _id;
        }
    }

    /// <summary>Puts other pixels in the place of all.</summary>
    public void Replace(uint[] pixels) => _pixels = pixels.Length == Width * Height ? pixels : throw new ArgumentException("Another size.", nameof(pixels));

    ~Texture()
    {
        if (_id != 0)
            GpuTrash.Add(new(GpuTrash.Kind.Texture, _id));
    }
}
