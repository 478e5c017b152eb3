using Raylib_cs;

namespace Vorn.Engine;

/// <summary>Four-cornered pieces on the graphics card, filled anew for each drawing.</summary>
/// <param name="size">Bytes of one corner.</param>
/// <param name="values">What a corner consists of, in its order: how many numbers, and of which type. Bytes are shares of 255.</param>
internal sealed unsafe class QuadArray(int size, params (int Count, int Type)[] values)
{
    /// <summary>Quads that 16-bit numbers can tell apart.</summary>
    private const int MostQuads = 16_383;

    private readonly DynamicBuffer _buffer = new();
    private readonly uint _array = Create();

    public void Fill<T>(ReadOnlySpan<T> corners) where T : unmanaged
    {
        Rlgl.EnableVertexArray(_array);
        Rlgl.EnableVertexBuffer(_buffer.Fill(corners));
    }

    /// <summary>From one corner up to another.</summary>
    public void Draw(int first, int end)
    {
        for (; first < end; first += MostQuads * 4)
        {
            PointAt(first);
            Rlgl.DrawVertexArrayElements(0, Math.Min(end - first, MostQuads * 4) / 4 * 6, null);
        }
    }

    private void PointAt(int first)
    {
        var start = first * size;
        for (uint slot = 0; slot < values.Length; slot++)
        {
            var (count, type) = values[slot];
            var areBytes = type == Rlgl.UNSIGNED_BYTE;
            Rlgl.SetVertexAttribute(slot, count, type, areBytes, size, start);
            Rlgl.EnableVertexAttribute(slot);
            start += count * (areBytes ? 1 : 4);
        }
    }

    private static uint Create()
    {
        var array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        var indices = new ushort[MostQuads * 6];
        for (var i = 0; i < indices.Length; i++)
            indices[i] = (ushort)(i / 6 * 4 + (i % 6) switch { 0 or 3 => 0, 1 => 1, 2 or 4 => 2, _ => 3 });
        fixed (ushort* data = indices)
            Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        return array;
    }
}
