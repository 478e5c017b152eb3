using System.Numerics;
using System.Runtime.InteropServices;

namespace Vorn.Engine;

/// <summary>What one camera sees in this frame, sorted for the graphics card. Its lists are used again and again.</summary>
internal sealed class DrawList
{
    /// <summary>Metres up to which ground shows its grain and the shadows of moving things; both are finer than a pixel farther away.</summary>
    private const float FineReach = 40;

    /// <summary>Metres up to which meshes take on other forms: farther away a mouth is a few pixels wide.</summary>
    private const float BlendReach = 14;

    /// <summary>Half the width and half the height of the subject with all it carries.</summary>
    private const float SubjectWidth = 0.8f, SubjectHeight = 1.5f;

    /// <summary>Metres across. A boat or a platform in the way stays whole.</summary>
    private const float WidestFigure = 2.2f;

    /// <summary>Metres beside the line of sight at which a figure has given way as far as it does, and at which it is whole.</summary>
    private const float InTheWay = 0.45f, Beside = 0.95f;
    private const float MostGone = 0.8f;

    private readonly Nearer _nearer = new();
    private readonly Comparison<Mesh> _byDistance;

    public DrawList() => _byDistance = _nearer.Compare;
    private Bounds? _lineOfSight;

    public View View { get; private set; }

    /// <summary>Ground that stands where it was built, the nearest first: what it hides costs little then.</summary>
    public List<Mesh> Ground { get; } = [];
    /// <summary>Far away or small, and drawn the short way.</summary>
    public List<Mesh> PlainGround { get; } = [];
    /// <summary>What may stand before the camera's subject.</summary>
    public List<Mesh> HidingGround { get; } = [];
    public List<Mesh> Water { get; } = [];
    public List<Mesh> Cloth { get; } = [];
    public MeshBatch Solid { get; } = new();
    public MeshBatch Outlined { get; } = new();
    public MeshBatch SeeThrough { get; } = new();
    public FlatBatch Flat { get; } = new();

    public void Fill(Stage stage, Camera camera)
    {
        View = new(camera);
        Ground.Clear();
        PlainGround.Clear();
        HidingGround.Clear();
        var subject = camera.Subject;
        _lineOfSight = subject.Radius > 0 ? Bounds.Around(subject.At, new(subject.Radius * 2)).Including(View.Eye) : null;
        Water.Clear();
        Cloth.Clear();
        Solid.Clear();
        Outlined.Clear();
        SeeThrough.Clear();
        Flat.Clear();
        Flat.Light = Color.Lerp(Color.White, new(0.42f, 0.44f, 0.66f), stage.Mood.Night);
        var frustum = View.Frustum;
        var renderers = stage.Renderers;
        for (var i = 0; i < renderers.Count; i++)
        {
            var renderer = renderers[i];
            var layer = renderer.Entity.Layer;
            if (renderer.ForcedOff || !camera.Layers.Contains(layer))
                continue;
            var bounds = renderer.Bounds;
            if (!frustum.Sees(bounds))
                continue;
            var reach = camera.LayerDistances[layer & 31];
            if (renderer is MeshRenderer { Reach: > 0 and var own } && (reach <= 0 || own * Quality.DetailBias < reach))
                reach = own * Quality.DetailBias;
            if (reach > 0 && Vector3.DistanceSquared(bounds.ClosestPoint(View.Eye), View.Eye) > reach * reach)
                continue;
            renderer.MarkSeen();
            if (renderer is MeshRenderer mesh)
                Add(stage, mesh, bounds);
            else
                ((FlatRenderer)renderer).Write(Flat, View);
        }
        _nearer.Eye = View.Eye;
        Ground.Sort(_byDistance);
        PlainGround.Sort(_byDistance);
        if (stage.Mood.Night > 0)
            AddHalos(stage);
        if (camera == stage.MainCamera)
            stage.Once.WriteLines(Flat, View);
    }

    private void Add(Stage stage, MeshRenderer renderer, in Bounds bounds)
    {
        if (renderer.Mesh is not { } mesh)
            return;
        if (renderer.IsGround)
        {
            var isPlain = mesh.IsFine || Vector3.DistanceSquared(bounds.ClosestPoint(View.Eye), View.Eye) > FineReach * FineReach;
            (mesh.IsWater ? Water : mesh.IsCloth ? Cloth : MayHide(mesh.Bounds) ? HidingGround : isPlain ? PlainGround : Ground).Add(mesh);
            return;
        }
        if (!renderer.BlendWeights.IsNone && Vector3.DistanceSquared(bounds.Center, View.Eye) < BlendReach * BlendReach)
            mesh = mesh.Blended(renderer.BlendWeights);
        var material = renderer.SharedMaterial;
        var copy = new MeshCopy
        {
            Place = renderer.Transform.ToWorldMatrix,
            Tint = material.Tint,
            Lamp = stage.Mood.Night > 0 ? NearestLamp(stage, bounds.Center) : default,
            Shine = new(material.Edge, material.Glow, 1, GoneShare(bounds)),
        };
        if (renderer.Outline.A > 0)
            Outlined.Add(mesh, copy, renderer.Outline);
        else if (material.Tint.A < 1)
            SeeThrough.Add(mesh, copy, default, Vector3.DistanceSquared(bounds.Center, View.Eye));
        else
            Solid.Add(mesh, copy);
    }

    private bool MayHide(in Bounds ground)
    {
        if (_lineOfSight is { } line && line.Overlaps(ground))
            return true;
        var walls = View.Camera.LooksThrough;
        for (var i = 0; i < walls.Count; i++)
            if (walls[i].Overlaps(ground))
                return true;
        return false;
    }

    /// <summary>How much of a thing is left out where it hides the subject.</summary>
    private float GoneShare(in Bounds bounds)
    {
        if (_lineOfSight is not { } sight || !sight.Overlaps(bounds))
            return 0;
        var subject = View.Camera.Subject.At;
        var (center, size) = (bounds.Center, bounds.Size);
        var away = center - subject;
        if (MathF.Abs(away.X) < SubjectWidth && MathF.Abs(away.Z) < SubjectWidth && MathF.Abs(away.Y) < SubjectHeight)
            return 0;
        // Seen from above, so that hat and shoes give way alike.
        var (line, here) = ((subject - View.Eye).Flat(), (center - View.Eye).Flat());
        var share = Vector3.Dot(here, line) / MathF.Max(line.LengthSquared(), 0.01f);
        if (share is < 0 or > 1 || size.X > WidestFigure || size.Z > WidestFigure)
            return 0;
        return MostGone * Math.Clamp((Beside - Vector3.Distance(here, line * share)) / (Beside - InTheWay), 0, 1);
    }

    private static Vector4 NearestLamp(Stage stage, Vector3 at)
    {
        var nearest = float.MaxValue;
        var way = Vector3.UnitY;
        foreach (var light in CollectionsMarshal.AsSpan(stage.Lights))
        {
            if (light.Kind != LightKind.Baked)
                continue;
            var towards = light.Position - at;
            if (towards.LengthSquared() is var distance && distance < nearest)
                (nearest, way) = (distance, towards);
        }
        return nearest > 400 ? default : new(Vector3.Normalize(way), 1.5f / (1 + nearest * 0.12f));
    }

    private void AddHalos(Stage stage)
    {
        var (strength, shine) = (stage.Mood.Night, ParticlePictures.Of(ParticlePicture.Puff));
        foreach (var light in CollectionsMarshal.AsSpan(stage.Lights))
        {
            if (light.Halo <= 0 || Vector3.DistanceSquared(light.Position, View.Eye) > 200 * 200)
                continue;
            var at = light.Position - Vector3.Normalize(light.Position - View.Eye) * 0.5f;
            Flat.Facing(shine, View, at, light.Halo, new Color(1, 0.65f, 0.31f, 0.31f * strength), adds: true);
            Flat.Facing(shine, View, at, light.Halo * 0.27f, new Color(1, 0.84f, 0.59f, 0.59f * strength), adds: true);
        }
    }

    private sealed class Nearer
    {
        public Vector3 Eye;

        public int Compare(Mesh a, Mesh b) => Distance(a).CompareTo(Distance(b));

        private float Distance(Mesh mesh) => Vector3.DistanceSquared(mesh.Bounds.ClosestPoint(Eye), Eye);
    }
}
