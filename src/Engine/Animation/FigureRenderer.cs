using System.Numerics;

namespace Vorn.Engine;

/// <summary>Hangs the parts of a <see cref="FigureMesh"/> on the bones of a skeleton.</summary>
public sealed class FigureRenderer : Component
{
    private readonly List<(int Part, MeshRenderer Renderer)> _shown = [];
    private FigureMesh? _mesh;
    private List<Material> _materials = [];

    /// <summary>The skeleton; bones are found below it by name.</summary>
    [Authored] public Transform? Skeleton { get; set; }

    [Authored]
    public FigureMesh? Mesh
    {
        get => _mesh;
        set { if (_mesh != value) { _mesh = value; Rebuild(); } }
    }

    /// <summary>Shared with others; parts whose number has none keep their own colours.</summary>
    [Authored]
    public List<Material> Materials
    {
        get => _materials;
        set { _materials = value; Paint(); }
    }

    public int BoneCount => Skeleton == null ? 0 : Skeleton.Entity.SelfAndDescendants().Count();

    /// <summary>A camera saw any part of it in the last frame.</summary>
    public bool IsSeen
    {
        get
        {
            foreach (var (_, renderer) in _shown)
                if (renderer.IsSeen)
                    return true;
            return false;
        }
    }

    /// <summary>How much of one of the mesh's <see cref="FigureMesh.BlendShapes"/> is seen, 0 to 1. A new mesh begins with none.</summary>
    public void SetBlendShapeWeight(int shape, float weight)
    {
        foreach (var (_, renderer) in _shown)
            if (renderer.Mesh!.BlendShapes[shape] != null)
                renderer.SetBlendShapeWeight(shape, weight);
    }

    /// <summary>The layer of the part objects, which is their own and not that of the bones.</summary>
    public void SetLayer(int layer)
    {
        Entity.Layer = layer;
        foreach (var (_, renderer) in _shown)
            renderer.Entity.Layer = layer;
    }

    /// <summary>Gives the material a value of its own here, and moves what it is painted on: how eyes look aside.</summary>
    public void Shift(int material, string property, Vector2 offset)
    {
        foreach (var (part, renderer) in _shown)
            if (_mesh!.Parts[part].Material == material)
            {
                renderer.Material.Set(property, offset);
                renderer.Transform.LocalPosition = new(offset, 0);
            }
    }

    protected internal override void OnCreated() => Rebuild();
    protected internal override void OnEnabled() => Show(true);
    protected internal override void OnDisabled() => Show(false);
    protected internal override void OnRemoved() => Clear();

    private void Show(bool shown)
    {
        foreach (var (_, renderer) in _shown)
            if (Life.Alive(renderer))
                renderer.Enabled = shown;
    }

    private void Clear()
    {
        foreach (var (_, renderer) in _shown)
            if (Life.Alive(renderer))
            {
                renderer.Enabled = false;
                Life.Destroy(renderer.Entity);
            }
        _shown.Clear();
    }

    private void Rebuild()
    {
        Clear();
        if (_mesh == null || !Life.Alive(Skeleton) || Entity.Scene == null)
            return;
        var bones = new Dictionary<string, Transform>();
        foreach (var bone in Skeleton.Entity.SelfAndDescendants())
            bones.TryAdd(bone.Name, bone.Transform);
        for (var part = 0; part < _mesh.Parts.Count; part++)
        {
            if (!bones.TryGetValue(_mesh.Parts[part].Bone, out var bone))
            {
                Log.Warning($"{_mesh.Name} has a part for {_mesh.Parts[part].Bone}, which {Skeleton.Name} lacks.", this);
                continue;
            }
            var renderer = new Entity($"{_mesh.Name} part", bone) { Layer = Entity.Layer }.Add<MeshRenderer>();
            renderer.Mesh = _mesh.MeshOf(part);
            renderer.Enabled = IsRunning;
            _shown.Add((part, renderer));
        }
        Paint();
    }

    private void Paint()
    {
        foreach (var (part, renderer) in _shown)
            if (_mesh!.Parts[part].Material is var number && number < _materials.Count)
                renderer.SharedMaterial = _materials[number];
    }
}
