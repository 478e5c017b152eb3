using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Raylib_cs;

namespace Vorn.Engine;

/// <summary>
/// What smooth.frag does, for pictures that the processor has drawn: a shader does all its work for every pixel there, and only
/// one in ten lies on an edge.
/// </summary>
internal sealed unsafe class EdgeSmoother
{
    /// <summary>Compiled well from the start: the quick first version takes longer than the rest of a picture.</summary>
    private const MethodImplOptions AtOnce = MethodImplOptions.AggressiveOptimization;

    /// <summary>Brightness has 16 bits: the parts of red, green and blue add up to 256.</summary>
    private const int Red = 77, Green = 150, Blue = 29;

    /// <summary>A smaller step is no edge to the eye: one in 25 between black and white.</summary>
    private const ushort LeastStep = 2611;

    private uint[] _pixels = [];
    private uint* _from, _to;
    private int _width, _height;

    public void Smooth(RenderTexture picture)
    {
        var (width, height) = (picture.Width, picture.Height);
        if (_pixels.Length != width * height)
            _pixels = new uint[width * height];
        var from = Rlgl.ReadTexturePixels(picture.GpuId, width, height, PixelFormat.UncompressedR8G8B8A8);
        fixed (uint* to = _pixels)
        {
            Smooth((uint*)from, to, width, height);
            Rlgl.UpdateTexture(picture.GpuId, 0, 0, width, height, PixelFormat.UncompressedR8G8B8A8, to);
        }
        Raylib.MemFree(from);
    }

    /// <param name="width">At least 2, as the height.</param>
    [MethodImpl(AtOnce)]
    public void Smooth(uint* from, uint* to, int width, int height)
    {
        _from = from;
        _to = to;
        (_width, _height) = (width, height);
        // Two rows of each, with one more pixel at both ends and room for the last vector.
        var length = width + 2 + Vector256<ushort>.Count;
        ushort* bright = stackalloc ushort[length * 2], corners = stackalloc ushort[length * 2];
        var (here, next) = (0, length);
        Brighten(0, bright);
        Mix(bright, bright, corners);
        for (var y = 0; y < height; y++)
        {
            Brighten(y + 1, bright + next);
            Mix(bright + here, bright + next, corners + next);
            SmoothRow(y, bright + here, corners + here, corners + next);
            (here, next) = (next, here);
        }
    }

    /// <summary>How bright the pixels of a row are. The first and the last are there twice.</summary>
    [MethodImpl(AtOnce)]
    private void Brighten(int y, ushort* bright)
    {
        var row = _from + Math.Min(y, _height - 1) * _width;
        var x = 0;
        for (; x <= _width - Vector256<ushort>.Count; x += Vector256<ushort>.Count)
            Vector256.Narrow(Bright(Vector256.Load(row + x)), Bright(Vector256.Load(row + x + Vector256<uint>.Count))).Store(bright + 1 + x);
        for (; x < _width; x++)
            bright[x + 1] = (ushort)Bright(Vector256.Create(row[x]))[0];
        bright[0] = bright[1];
        bright[_width + 1] = bright[_width];

        // Products of 16 bits are done twice as fast as those of 32.
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static Vector256<uint> Bright(Vector256<uint> c)
        {
            var redAndBlue = ((c & Vector256.Create(0xff00ffu)).AsUInt16() * Vector256.Create(Red | Blue << 16).AsUInt16()).AsUInt32();
            var green = ((c >> 8 & Vector256.Create(0xffu)).AsUInt16() * Vector256.Create((ushort)Green)).AsUInt32();
            return (redAndBlue + (redAndBlue >> 16) + green) & Vector256.Create(0xffffu);
        }
    }

    /// <summary>How bright it is where four pixels meet.</summary>
    [MethodImpl(AtOnce)]
    private void Mix(ushort* a, ushort* b, ushort* corners)
    {
        for (var x = 0; x <= _width; x += Vector256<ushort>.Count)
            ((Read(a + x) >> 2) + (Read(a + x + 1) >> 2) + (Read(b + x) >> 2) + (Read(b + x + 1) >> 2)).Store(corners + x);
    }

    [MethodImpl(AtOnce)]
    private void SmoothRow(int y, ushort* bright, ushort* below, ushort* above)
    {
        var to = _to + y * _width;
        Unsafe.CopyBlockUnaligned(to, _from + y * _width, (uint)_width * sizeof(uint));
        for (var x = 0; x < _width; x += Vector256<ushort>.Count)
        {
            var (m, sw, se, nw, ne) = (Read(bright + x + 1), Read(below + x), Read(below + x + 1), Read(above + x), Read(above + x + 1));
            var low = Vector256.Min(m, Vector256.Min(Vector256.Min(sw, se), Vector256.Min(nw, ne)));
            var high = Vector256.Max(m, Vector256.Max(Vector256.Max(sw, se), Vector256.Max(nw, ne)));
            // In bright places it takes more: about a tenth.
            var least = Vector256.Max(Vector256.Create(LeastStep), (high >> 4) + (high >> 5) + (high >> 8) + (high >> 9));
            for (var edges = Vector256.GreaterThanOrEqual(high - low, least).ExtractMostSignificantBits(); edges != 0; edges &= edges - 1)
            {
                var at = x + BitOperations.TrailingZeroCount(edges);
                if (at < _width)
                    to[at] = Blur(at, y, bright[at + 1], below[at], below[at + 1], above[at], above[at + 1]);
            }
        }
    }

    /// <summary>Along the edge, first near by and then farther; what is farther counts while it belongs to the same edge.</summary>
    [MethodImpl(AtOnce)]
    private uint Blur(int x, int y, int m, int sw, int se, int nw, int ne)
    {
        var along = new Vector2(nw + ne - sw - se, nw + sw - ne - se);
        var least = MathF.Max((sw + se + nw + ne) * 0.03f, 510);
        along = Vector2.Clamp(along / (MathF.Min(MathF.Abs(along.X), MathF.Abs(along.Y)) + least), new(-6), new(6));
        var at = new Vector2(x, y);
        var near = (Sample(at - along * 0.1667f) >> 1) + (Sample(at + along * 0.1667f) >> 1);
        var far = (near >> 1) + (Sample(at - along * 0.5f) >> 2) + (Sample(at + along * 0.5f) >> 2);
        var bright = (far[0] * Red + far[1] * Green + far[2] * Blue) >> 8;
        var isBeyond = bright < Math.Min(m, Math.Min(Math.Min(sw, se), Math.Min(nw, ne))) || bright > Math.Max(m, Math.Max(Math.Max(sw, se), Math.Max(nw, ne)));
        var c = isBeyond ? near : far;
        return (uint)(c[0] + 128 >> 8) | (uint)(c[1] + 128 >> 8) << 8 | (uint)(c[2] + 128 >> 8) << 16 | 0xff000000;
    }

    /// <summary>The colour between four pixels, each part with 16 bits.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private Vector128<int> Sample(Vector2 at)
    {
        at = Vector2.Clamp(at, Vector2.Zero, new(_width - 1.004f, _height - 1.004f));
        var (x, y) = ((int)at.X, (int)at.Y);
        var (right, up) = ((int)((at.X - x) * 256), (int)((at.Y - y) * 256));
        var corner = _from + y * _width + x;
        var low = Vector128.WidenLower(Vector128.CreateScalar(*(ulong*)corner).AsByte());
        var high = Vector128.WidenLower(Vector128.CreateScalar(*(ulong*)(corner + _width)).AsByte());
        var column = low * (ushort)(256 - up) + high * (ushort)up;
        var (a, b) = Vector128.Widen(column);
        return ((a * (uint)(256 - right) + b * (uint)right) >> 8).AsInt32();
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<ushort> Read(ushort* at) => Vector256.Load(at);
}
