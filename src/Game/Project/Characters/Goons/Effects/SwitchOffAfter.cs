namespace Vorn.Project;

/// <summary>A thing that is there for a moment only.</summary>
public sealed class SwitchOffAfter : Component
{
    [Authored] private float _seconds = 1;

    private double _end;

    protected override void OnEnabled() => _end = Time.Now + _seconds;

    protected override void OnFrame()
    {
        if (Time.Now >= _end)
            Entity.SetActive(false);
    }
}
