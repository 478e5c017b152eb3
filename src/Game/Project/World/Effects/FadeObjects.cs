namespace Vorn.Project;

/// <summary>Shows that something will soon be gone: it fades or blinks over its time.</summary>
public sealed class FadeObjects : Component
{
    [Authored] private MeshRenderer[] _meshes = [];

    /// <summary>Opacity over seconds.</summary>
    [Authored] private Curve _animCurve = Curve.Constant(1);
    [Authored] private Spawnable _spawnable = null!;

    private bool _running;

    public void SetRunning(bool running) => _running = running;

    protected override void OnEnabled()
    {
        _running = false;
        if (_spawnable.GetDespawnTime > 0)
            Start(Fade(_spawnable.GetDespawnTime));
        else
            Log.Warning("FadeObject: _spawnable.GetDespawnTime is 0 for " + _spawnable.Name, this);
    }

    protected override void OnDisabled()
    {
        _running = false;
        StopAllRoutines();
    }

    private System.Collections.IEnumerator Fade(float duration)
    {
        for (var time = 0f; time < duration;)
        {
            if (_running)
            {
                var opacity = _animCurve.Evaluate(time);
                foreach (var mesh in _meshes)
                    mesh.Material.Tint = mesh.Material.Tint.WithAlpha(opacity);
                time += Time.Delta;
            }
            yield return null;
        }
    }
}
