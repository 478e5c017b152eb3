namespace Vorn.Core;

/// <summary>Hands the application's notices to plain classes.</summary>
public sealed class ApplicationStateChangeListener : Component
{
    private static ApplicationStateChangeListener? _instance;

    public event Action<bool>? ApplicationFocused;
    public event Action<bool>? ApplicationPaused;
    public event Action? ApplicationQuit;

    public static ApplicationStateChangeListener Instance => SystemHost.GetOrMake(ref _instance);

    protected override void OnCreated()
    {
        if (!Alive(_instance))
            return;
        Log.Info("Instance already found - destroying self");
        Destroy(this);
    }

    protected override void OnFocus(bool focused) => ApplicationFocused?.Invoke(focused);
    protected override void OnPause(bool paused) => ApplicationPaused?.Invoke(paused);
    protected override void OnQuit() => ApplicationQuit?.Invoke();
}
