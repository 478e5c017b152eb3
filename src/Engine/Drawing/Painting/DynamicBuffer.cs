using Raylib_cs;

namespace Vorn.Engine;

/// <summary>Room on the graphics card that is filled anew for each use and grows when it must.</summary>
internal sealed unsafe class DynamicBuffer
{
    // The card may still read what it was given last, so the uses take turns.
    private readonly (uint Id, int Size)[] _buffers = new (uint, int)[8];
    private int _next;

    public uint Fill<T>(ReadOnlySpan<T> items) where T : unmanaged
    {
        ref var buffer = ref _buffers[_next++ % _buffers.Length];
        var size = items.Length * sizeof(T);
        fixed (T* data = items)
            if (buffer.Size >= size)
                Rlgl.UpdateVertexBuffer(buffer.Id, data, size, 0);
            else
            {
                if (buffer.Id != 0)
                    Rlgl.UnloadVertexBuffer(buffer.Id);
                buffer.Size = size + size / 2;
                buffer.Id = Rlgl.LoadVertexBuffer(null, buffer.Size, true);
                Rlgl.UpdateVertexBuffer(buffer.Id, data, size, 0);
            }
        return buffer.Id;
    }
}
