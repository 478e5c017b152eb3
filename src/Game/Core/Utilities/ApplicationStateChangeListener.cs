/*
 * Turns a component's focus, pause and quit callbacks into events. Instance makes the host on
 * first use, on an entity kept across scenes, so subscribers stay attached until they remove
 * themselves.
 */
namespace Vorn.Core;

/// <summary>Hands the application's notices to plain classes.</summary>
public sealed class ApplicationStateChangeListener : Component
{
    public event Action<bool>? ApplicationFocused;
    public event Action<bool>? ApplicationPaused;
    public event Action? ApplicationQuit;

    public static ApplicationStateChangeListener Instance => SystemHost.GetOrMake<ApplicationStateChangeListener>();

    protected override void OnCreated()
    {
        if (GameLoop.Current.Find<ApplicationStateChangeListener>() == null)
            return;
        Log.Info("Instance already found - destroying self");
        // Removes this component only, not the entity it sits on.
        Destroy(this);
    }

    protected override void OnFocus(bool focused) => ApplicationFocused?.Invoke(focused);
    protected override void OnPause(bool paused) => ApplicationPaused?.Invoke(paused);
    protected override void OnQuit() => ApplicationQuit?.Invoke();
}
