using System.Numerics;
using Raylib_cs;

namespace Vorn.Engine;

/// <summary>A place in the atlas in pixels, and how far its picture stands from the pen.</summary>
internal readonly record struct AtlasSpot(int X, int Y, int Width, int Height, float OffsetX = 0, float OffsetY = 0);

/// <summary>
/// One picture that holds all letters and icons at the sizes they are shown, so that a whole screen is one draw call.
/// It is filled without a graphics card; the renderer carries over what is new.
/// </summary>
internal sealed unsafe class Atlas
{
    /// <summary>Letters for the world are stored once, as distances to their outline, and drawn at any size.</summary>
    public const int FieldSize = 64;

    /// <summary>More than the largest screen shows at once, and within reach of every graphics card.</summary>
    private const int Largest = 4096;
    private const int Gap = 2;

    private readonly Dictionary<(FontFile Font, int Size, int Letter, bool IsField), AtlasSpot> _letters = [];
    private readonly Dictionary<(SvgPicture Picture, int Width, int Height), AtlasSpot> _pictures = [];
    private readonly Dictionary<SvgPicture, Texture> _large = [];
    private readonly List<(AtlasSpot Spot, uint[] Pixels)> _new = [];
    private readonly int _largestPicture;
    private int _x, _y, _row;
    private bool _beganAnew;

    public Atlas(int size)
    {
        (Size, _largestPicture) = (size, size / 3);
        Empty();
    }

    public int Size { get; private set; }

    /// <summary>The middle of a white patch.</summary>
    public Vector2 White => new(2f / Size);

    /// <summary>Records what is seen at one time, again if need be, until all of it has its place.</summary>
    public void Record<T>(T state, Action<T> record)
    {
        _beganAnew = false;
        record(state);
        // It was full and began anew in the middle. Once more is enough, unless a very fine screen shows more than fits.
        for (var isSecond = true; _beganAnew && (isSecond || Size < Largest); isSecond = false)
        {
            if (!isSecond)
            {
                Size *= 2;
                Empty();
            }
            _beganAnew = false;
            record(state);
        }
    }

    public AtlasSpot Letter(Font font, int size, int letter, bool isField = false)
    {
        var key = (font.File, isField ? FieldSize : size, letter, isField);
        if (_letters.TryGetValue(key, out var spot))
            return spot;
        fixed (byte* data = font.File.Data)
        {
            var glyph = Raylib.LoadFontData(data, font.File.Data.Length, key.Item2, &letter, 1, isField ? FontType.Sdf : FontType.Default);
            var image = glyph->Image;
            if (image.Width > 0 && image.Data != null && letter != ' ')
            {
                var pixels = new uint[image.Width * image.Height];
                for (var i = 0; i < pixels.Length; i++)
                    pixels[i] = ((byte*)image.Data)[i] * 0x01010101u;
                spot = Add(image.Width, image.Height, pixels) with { OffsetX = glyph->OffsetX, OffsetY = glyph->OffsetY };
            }
            Raylib.UnloadFontData(glyph, 1);
        }
        return _letters[key] = spot;
    }

    /// <summary>Backgrounds and the like would crowd everything else out.</summary>
    public bool IsTooLarge(int width, int height) => width > _largestPicture || height > _largestPicture;

    /// <summary>A picture of its own for something large, kept at the size it was last shown.</summary>
    public Texture Large(SvgPicture picture, int width, int height)
    {
        if (!_large.TryGetValue(picture, out var texture) || texture.Width != width || texture.Height != height)
            _large[picture] = texture = new(width, height, picture.Raster(width, height));
        return texture;
    }

    public AtlasSpot Picture(SvgPicture picture, int width, int height)
    {
        (width, height) = (Math.Max(1, width), Math.Max(1, height));
        if (!_pictures.TryGetValue((picture, width, height), out var spot))
            _pictures[(picture, width, height)] = spot = Add(width, height, picture.Raster(width, height));
        return spot;
    }

    /// <summary>Hands over what came in since the last call.</summary>
    public void TakeNew(Action<AtlasSpot, uint[]> upload)
    {
        foreach (var (spot, pixels) in _new)
            upload(spot, pixels);
        _new.Clear();
    }

    private AtlasSpot Add(int width, int height, uint[] pixels)
    {
        if (_x + width > Size)
            (_x, _y, _row) = (0, _y + _row + Gap, 0);
        if (_y + height > Size)
        {
            _beganAnew = true;
            Empty();
        }
        var spot = new AtlasSpot(_x, _y, width, height);
        _x += width + Gap;
        _row = Math.Max(_row, height);
        _new.Add((spot, pixels));
        return spot;
    }

    private void Empty()
    {
        _letters.Clear();
        _pictures.Clear();
        _new.Clear();
        // What stood there before would show at the edges of what comes.
        _new.Add((new(0, 0, Size, Size), new uint[Size * Size]));
        var white = new uint[16];
        Array.Fill(white, uint.MaxValue);
        _new.Add((new(0, 0, 4, 4), white));
        (_x, _y, _row) = (4 + Gap, 0, 4);
    }
}
