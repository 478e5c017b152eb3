using System.Runtime.InteropServices;

namespace Vorn.Engine;

/// <summary>Copies of meshes, brought into an order in which equal meshes are drawn with one call.</summary>
internal sealed class MeshBatch
{
    private readonly List<Mesh> _meshes = [];
    private readonly List<MeshCopy> _copies = [];
    private readonly List<Color> _outlines = [];
    private long[] _keys = [];
    private int[] _order = [];
    private MeshCopy[] _sorted = [];

    public int Count => _meshes.Count;

    /// <param name="distance">Squared; with one, the farthest copies come first instead of equal ones together.</param>
    public void Add(Mesh mesh, in MeshCopy copy, Color outline = default, float distance = -1)
    {
        var at = _meshes.Count;
        if (at == _keys.Length)
        {
            Array.Resize(ref _keys, Math.Max(64, at * 2));
            Array.Resize(ref _order, _keys.Length);
        }
        _keys[at] = distance >= 0 ? -(long)(distance * 100) : mesh.InstanceId;
        _order[at] = at;
        _meshes.Add(mesh);
        _copies.Add(copy);
        _outlines.Add(outline);
    }

    public void Clear()
    {
        _meshes.Clear();
        _copies.Clear();
        _outlines.Clear();
    }

    /// <summary>The copies in drawing order; <see cref="MeshAt"/> tells whose they are.</summary>
    public ReadOnlySpan<MeshCopy> Sort()
    {
        Array.Sort(_keys, _order, 0, Count);
        if (_sorted.Length < Count)
            _sorted = new MeshCopy[_keys.Length];
        var copies = CollectionsMarshal.AsSpan(_copies);
        for (var i = 0; i < Count; i++)
            _sorted[i] = copies[_order[i]];
        return _sorted.AsSpan(0, Count);
    }

    /// <summary>The same, in the colours of the outlines.</summary>
    public ReadOnlySpan<MeshCopy> OutlineCopies()
    {
        for (var i = 0; i < Count; i++)
            _sorted[i].Tint = _outlines[_order[i]];
        return _sorted.AsSpan(0, Count);
    }

    public Mesh MeshAt(int place) => _meshes[_order[place]];
}
