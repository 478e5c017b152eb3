namespace Vorn.Project;

/// <summary>Faces move with the clips of the body: a clip lifts a control, and its height is the weight of the form with the same number.</summary>
public sealed class BlendShapeAnimationPropagator : Component, IFrameUpdatable
{
    [Authored] private FigureRenderer? _skinnedMeshRenderer;
    [Authored] private List<Transform> _controls = [];

    private FigureMesh? _cachedMesh;

    /// <summary>For a face that is put on at run time.</summary>
    public void Drive(FigureRenderer face) => _skinnedMeshRenderer = face;

    public void OnUpdate()
    {
        if (_skinnedMeshRenderer is not { IsSeen: true, Mesh: { } mesh } face)
            return;
        if (_cachedMesh != mesh && mesh.BlendShapes.Count < _controls.Count)
            Log.Warning($"Expected at least {_controls.Count} blendshapes, but only got {mesh.BlendShapes.Count}", this);
        _cachedMesh = mesh;
        for (var i = 0; i < Math.Min(_controls.Count, mesh.BlendShapes.Count); i++)
            face.SetBlendShapeWeight(i, _controls[i].LocalPosition.Y);
    }

    protected override void OnEnabled() => BlendShapeAnimatorPropagatorUpdateSystem.Register(this);
    protected override void OnDisabled() => BlendShapeAnimatorPropagatorUpdateSystem.Unregister(this);
}

public sealed class BlendShapeAnimatorPropagatorUpdateSystem : UpdateSystemBase<BlendShapeAnimatorPropagatorUpdateSystem, BlendShapeAnimationPropagator>;
