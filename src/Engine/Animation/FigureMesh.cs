namespace Vorn.Engine;

/// <summary>A garment, a head, a tail: shapes that sit on the bones of a figure and move with them.</summary>
public sealed class FigureMesh : Asset, ICheckedRecord
{
    private Mesh?[]? _meshes;

    /// <summary>Names of the forms that its shapes know, up to eight: their places are the numbers of the weights.</summary>
    [Authored] public List<string> BlendShapes = [];

    [Authored] public List<FigurePart> Parts = [];

    public int BoneCount => Parts.Select(part => part.Bone).Distinct().Count();

    internal Mesh MeshOf(int part)
    {
        _meshes ??= new Mesh?[Parts.Count];
        return _meshes[part] ??= Build(Parts[part], $"{Name} on {Parts[part].Bone}");
    }

    string? ICheckedRecord.FindFault()
    {
        foreach (var shape in Parts.SelectMany(part => part.Shapes))
            foreach (var (name, form) in shape.Forms ?? [])
                if (!BlendShapes.Contains(name) || (form.Cord ?? shape.Cord)?.Length != shape.Cord?.Length)
                    return $"the form {name} is not among its BlendShapes, or bends a cord of other points.";
        return BlendShapes.Count > 8 ? "more than eight BlendShapes." : null;
    }

    private Mesh Build(FigurePart part, string name) => Write(part).Build(name, [.. BlendShapes.Select(form =>
        part.Shapes.Exists(shape => shape.Forms?.ContainsKey(form) == true) ? Write(part, form).Vertices.ToArray() : null)]);

    private static MeshBuilder Write(FigurePart part, string? form = null)
    {
        var mesh = new MeshBuilder { LeastOccluder = float.PositiveInfinity };
        foreach (var shape in part.Shapes)
            shape.In(form).Write(mesh);
        return mesh;
    }
}

[AuthoredRecord]
public sealed class FigurePart
{
    public string Bone = "";
    /// <summary>Which of the wearer's materials tints it.</summary>
    public int Material;
    public List<ModelShape> Shapes = [];
}
