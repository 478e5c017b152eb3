namespace Vorn.Core;

/// <summary>The "turn your device" overlay.</summary>
public sealed class OrientationView : Component
{
    /// <summary>How long it stays after a turn, in seconds.</summary>
    [Authored] public float WaitTime = 2;
}

public sealed class OrientationViewController(OrientationView orientationView)
{
    private OrientationView? _instance;

    public float WaitTime => orientationView.WaitTime;

    public void ShowOrientationView()
    {
        if (!Alive(_instance))
            _instance = Instantiate(orientationView);
        _instance.Entity.SetActive(true);
    }

    public void HideOrientationView()
    {
        if (Alive(_instance))
            _instance.Entity.SetActive(false);
    }
}
