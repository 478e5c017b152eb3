namespace Vorn.Engine;

/// <summary>Shows a mesh at the entity's place: one built in code, or a model out of the content.</summary>
public sealed class MeshRenderer : Renderer
{
    private static readonly Material Plain = new() { Name = "Plain" };

    private Mesh? _mesh;
    private Material? _material;
    private bool _ownsMaterial;
    private Mesh? _boundsOf;
    private int _boundsVersion = -1;
    private Bounds _bounds;

    [Authored] public Model? Model { get; set; }
    [Authored] public bool CastsShadow { get; set; } = true;

    /// <summary>Metres from the camera up to which it is drawn; 0 for everywhere.</summary>
    [Authored] public float Reach { get; set; }

    public Mesh? Mesh
    {
        get => _mesh ?? Model?.Mesh;
        set => _mesh = value;
    }

    /// <summary>Shared with others that use it. Change <see cref="Material"/> to change this one alone.</summary>
    [Authored]
    public Material SharedMaterial
    {
        get => _material ?? Plain;
        set => (_material, _ownsMaterial) = (value, false);
    }

    /// <summary>This renderer's own copy, made when first asked for.</summary>
    public Material Material
    {
        get
        {
            if (!_ownsMaterial)
                (_material, _ownsMaterial) = (SharedMaterial.Copy(), true);
            return _material!;
        }
    }

    /// <summary>A rim that says "you can use this"; clear for none.</summary>
    public Color Outline { get; set; } = Color.Clear;

    internal BlendWeights BlendWeights { get; private set; }

    /// <summary>How much of one of the mesh's <see cref="Mesh.BlendShapes"/> is seen, 0 to 1.</summary>
    public void SetBlendShapeWeight(int shape, float weight) => BlendWeights = BlendWeights.With(shape, weight);

    public override Bounds Bounds
    {
        get
        {
            var (mesh, version) = (Mesh, Transform.Version);
            if (mesh == null)
                return new(Transform.Position, Transform.Position);
            if (mesh != _boundsOf || version != _boundsVersion)
                (_boundsOf, _boundsVersion, _bounds) = (mesh, version, mesh.Bounds.Moved(Transform.ToWorldMatrix));
            return _bounds;
        }
    }

    /// <summary>Baked ground stands where it was built and is drawn the short way.</summary>
    internal bool IsGround => Entity.IsStatic && _material == null && Transform.ToWorldMatrix.IsIdentity;
}
