using System.Numerics;
using System.Runtime.InteropServices;

namespace Vorn.Engine;

[StructLayout(LayoutKind.Sequential)]
internal struct FlatVertex
{
    public Vector3 Position;
    public Vector2 Uv;
    /// <summary>Multiplied by alpha; alpha 0 adds light.</summary>
    public uint Color;
    /// <summary>Above 0 the picture holds distances to the edge instead of colours.</summary>
    public float Field;
}

/// <summary>Flat pieces in the world, each group drawn after what lies behind it.</summary>
internal sealed class FlatBatch
{
    private readonly List<FlatVertex> _vertices = [];
    private readonly List<Group> _groups = [];
    private FlatVertex[] _sorted = [];

    public readonly record struct Group(Texture Texture, float Depth, long Order, int First, int Count, bool OnTop);

    /// <summary>What is left of a colour in the light of this hour, for pictures that don't shine themselves.</summary>
    public Color Light { get; set; } = Color.White;

    public Color Lit(Color color, float glow) => glow >= 1 ? color : color * Color.Lerp(Light, Color.White, glow);

    public ReadOnlySpan<Group> Groups => CollectionsMarshal.AsSpan(_groups);

    public void Clear()
    {
        _vertices.Clear();
        _groups.Clear();
    }

    /// <summary>Begins a group; its quads follow. Equal depths go by order.</summary>
    /// <param name="depth">Distance along the view. The farthest group is drawn first.</param>
    /// <param name="onTop">Not hidden by anything solid.</param>
    public void Begin(Texture texture, float depth, long order = 0, bool onTop = false)
    {
        if (_groups.Count > 0 && _groups[^1] is { Count: 0 })
            _groups.RemoveAt(_groups.Count - 1);
        _groups.Add(new(texture, depth, order, _vertices.Count, 0, onTop));
    }

    public void Quad(in FlatVertex a, in FlatVertex b, in FlatVertex c, in FlatVertex d)
    {
        _vertices.Add(a);
        _vertices.Add(b);
        _vertices.Add(c);
        _vertices.Add(d);
        ref var group = ref CollectionsMarshal.AsSpan(_groups)[^1];
        group = group with { Count = group.Count + 4 };
    }

    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, in Vector4 area, uint color, float field = 0) => Quad(
        new FlatVertex { Position = a, Uv = new(area.X, area.W), Color = color, Field = field },
        new FlatVertex { Position = b, Uv = new(area.Z, area.W), Color = color, Field = field },
        new FlatVertex { Position = c, Uv = new(area.Z, area.Y), Color = color, Field = field },
        new FlatVertex { Position = d, Uv = new(area.X, area.Y), Color = color, Field = field });

    /// <summary>One square that looks at the camera, as a group of its own.</summary>
    public void Facing(Texture texture, in View view, Vector3 at, float radius, Color color, bool adds = false)
    {
        Begin(texture, Vector3.Dot(at - view.Eye, view.Forward));
        var (right, up) = (view.Right * radius, view.Up * radius);
        var packed = color.PackedPremultiplied;
        Quad(at - right - up, at + right - up, at + right + up, at - right + up, new(0, 0, 1, 1), adds ? packed & 0xffffff : packed);
    }

    /// <summary>All corners from back to front; the groups are put into the same order.</summary>
    public ReadOnlySpan<FlatVertex> Sort()
    {
        if (_groups.Count > 0 && _groups[^1].Count == 0)
            _groups.RemoveAt(_groups.Count - 1);
        _groups.Sort(static (a, b) =>
            a.OnTop != b.OnTop ? a.OnTop.CompareTo(b.OnTop)
            : a.Depth != b.Depth ? b.Depth.CompareTo(a.Depth)
            : a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.First.CompareTo(b.First));
        if (_sorted.Length < _vertices.Count)
            _sorted = new FlatVertex[_vertices.Capacity];
        var from = CollectionsMarshal.AsSpan(_vertices);
        var at = 0;
        foreach (ref readonly var group in CollectionsMarshal.AsSpan(_groups))
        {
            from.Slice(group.First, group.Count).CopyTo(_sorted.AsSpan(at));
            at += group.Count;
        }
        return _sorted.AsSpan(0, at);
    }
}
