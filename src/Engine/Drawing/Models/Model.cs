namespace Vorn.Engine;

/// <summary>A thing built out of plain shapes that a designer writes down; a file in content/models.</summary>
public sealed class Model : Asset
{
    private Mesh? _mesh;

    [Authored] public List<ModelShape> Shapes { get; set; } = [];

    public Mesh Mesh => _mesh ??= Build();

    private Mesh Build()
    {
        var mesh = new MeshBuilder { LeastOccluder = float.PositiveInfinity };
        foreach (var shape in Shapes)
            shape.Write(mesh);
        return mesh.Build(Name);
    }
}
