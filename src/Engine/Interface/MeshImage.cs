using System.Numerics;

namespace Vorn.Engine;

/// <summary>Any flat shape out of triangles, cut off at the element's edge: a map, a chart.</summary>
public sealed class MeshImage : Graphic
{
    private Vector2[] _places = [], _uvs = [];
    private ushort[] _indices = [];

    public Texture? Texture { get; set; }

    /// <summary>Half the width makes it round.</summary>
    [Authored] public float Corner { get; set; }

    /// <summary>Places are the element's units around its own origin, up positive.</summary>
    public void SetMesh(Vector2[] places, Vector2[] uvs, ushort[] indices)
    {
        var area = Rect.Area;
        _places = [.. places.Select(place => new Vector2(place.X - area.X, area.Top - place.Y))];
        (_uvs, _indices) = (uvs, indices);
    }

    protected internal override void Draw(Pen pen, float width, float height) =>
        pen.Triangles(Texture, _places, _uvs, _indices, Color, new(0, 0, width, height), MathF.Min(Corner, MathF.Min(width, height) / 2));
}
