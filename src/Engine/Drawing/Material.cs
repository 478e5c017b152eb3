using System.Numerics;

namespace Vorn.Engine;

/// <summary>How the light treats a mesh, and further values by name for whoever wants to keep them with it.</summary>
public sealed class Material : Asset
{
    private readonly Dictionary<string, Vector4> _values = [];

    /// <summary>Multiplies the mesh's own colours; opacity fades the whole thing.</summary>
    [Authored] public Color Tint { get; set; } = Color.White;

    /// <summary>Light of its own, 0 to 1.</summary>
    [Authored] public float Glow { get; set; }

    /// <summary>Sky on the edges: figures stand out from the ground with about half.</summary>
    [Authored] public float Edge { get; set; }

    public Material Copy()
    {
        var copy = new Material { Name = Name, Tint = Tint, Glow = Glow, Edge = Edge };
        foreach (var (name, value) in _values)
            copy._values[name] = value;
        return copy;
    }

    public bool Has(string name) => _values.ContainsKey(name);
    public float GetNumber(string name) => _values.GetValueOrDefault(name).X;
    public void Set(string name, float value) => _values[name] = new(value, 0, 0, 0);
    public Vector2 GetOffset(string name) => new(_values.GetValueOrDefault(name).X, _values.GetValueOrDefault(name).Y);
    public void Set(string name, Vector2 offset) => _values[name] = new(offset, 0, 0);

    public Color GetColor(string name)
    {
        var value = _values.GetValueOrDefault(name);
        return new(value.X, value.Y, value.Z, value.W);
    }

    public void Set(string name, Color color) => _values[name] = new(color.R, color.G, color.B, color.A);
}
