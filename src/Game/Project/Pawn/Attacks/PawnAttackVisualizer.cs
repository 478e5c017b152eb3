namespace Vorn.Project.Pawn;

/// <summary>The stroke of paint that a swing leaves in the air, as wide as it reaches, and its sound.</summary>
public sealed class PawnAttackVisualizer : Component
{
    private const int Parts = 24;

    /// <summary>How wide the brush is, as a share of the reach.</summary>
    private const float Width = 0.35f;

    /// <summary>How strongly the stroke is seen, from the beginning of the swing to its end.</summary>
    [Authored] private Curve _curve = Curve.Constant(1);
    [Authored] private bool _useVisual = true;
    [Authored] private bool _useAudio = true;
    [Authored] private AudioSource? _audioSource;
    [Authored] private MeshRenderer? _stroke;

    private readonly Dictionary<PawnAttackAction, Mesh> _meshes = [];
    private PawnAttackAction? _activeAction;
    private double _startTime;

    public void Trigger(PawnAttackAction action)
    {
        if (_useVisual && _stroke != null)
        {
            (_activeAction, _startTime) = (action, Time.Now);
            if (!_meshes.TryGetValue(action, out var mesh))
                _meshes[action] = mesh = Stroke(action.Range, action.Angle);
            (_stroke.Mesh, _stroke.Enabled) = (mesh, true);
            Fade(0);
        }
        if (!_useAudio || _audioSource == null)
            return;
        _audioSource.Pitch = action.SfxPitchModifier;
        _audioSource.Play();
    }

    protected override void OnCreated() => _stroke?.Enabled = false;

    protected override void OnFrame()
    {
        if (_activeAction is not { } action)
            return;
        var passed = (float)(Time.Now - _startTime);
        if (passed <= action.Backswing)
        {
            Fade(passed / action.Backswing);
            return;
        }
        (_activeAction, _stroke!.Enabled) = (null, false);
    }

    private void Fade(float progress) =>
        _stroke!.Material.Tint = _activeAction!.VisualizerColor with { A = _activeAction.VisualizerColor.A * Math.Clamp(_curve.Evaluate(progress), 0, 1) };

    /// <summary>A level arc from one side to the other, thin at both ends.</summary>
    private static Mesh Stroke(float range, float angle)
    {
        var builder = new MeshBuilder();
        var (outer, inner) = (-1, -1);
        for (var i = 0; i <= Parts; i++)
        {
            var way = Vector3.Transform(Vector3.UnitZ, Angles.ToRotation(0, angle * (2f * i / Parts - 1), 0));
            var width = range * Width * MathF.Sin(MathF.PI * (0.04f + 0.92f * i / Parts));
            var (nextOuter, nextInner) = (builder.Corner(way * range, Vector3.UnitY), builder.Corner(way * (range - width), Vector3.UnitY));
            if (i > 0)
            {
                builder.Triangle(outer, inner, nextOuter);
                builder.Triangle(inner, nextInner, nextOuter);
            }
            (outer, inner) = (nextOuter, nextInner);
        }
        return builder.Build("Stroke");
    }
}
