using System.Collections.Concurrent;
using Raylib_cs;

namespace Vorn.Engine;

/// <summary>What the collector found unused. The graphics card may be spoken to on one thread only, so it is freed there.</summary>
internal static class GpuTrash
{
    internal enum Kind { Texture, Framebuffer, VertexArray, Buffer }

    internal readonly record struct Item(Kind Kind, uint Id);

    private static readonly ConcurrentQueue<Item> Items = new();

    public static void Add(Item item) => Items.Enqueue(item);

    /// <summary>Once a frame, on the drawing thread.</summary>
    public static void Empty()
    {
        while (Items.TryDequeue(out var item))
            switch (item.Kind)
            {
                case Kind.Texture: Rlgl.UnloadTexture(item.Id); break;
                case Kind.Framebuffer: Rlgl.UnloadFramebuffer(item.Id); break;
                case Kind.VertexArray: Rlgl.UnloadVertexArray(item.Id); break;
                case Kind.Buffer: Rlgl.UnloadVertexBuffer(item.Id); break;
            }
    }

    /// <summary>After the window has closed nothing is left to free.</summary>
    public static void Forget() => Items.Clear();
}
