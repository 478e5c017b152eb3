using System.Text;

namespace Vorn.Project;

/// <summary>Lines for developers on the picture, by key. Only debug builds show them.</summary>
public sealed class DebugHudView : Component
{
    [Authored] private Label? _label;

    private readonly Dictionary<string, string> _debugMessages = [];
    private bool _isToggledOn = true;

#if DEBUG
    private const bool IsDebugBuild = true;
#else
    private const bool IsDebugBuild = false;
#endif

    private bool IsAllowedToShow => IsDebugBuild && _isToggledOn;

    protected override void OnCreated() => RefreshActiveState();

    public bool HasKey(string key) => _debugMessages.ContainsKey(key);

    public void SetDebugMessage(string key, string message)
    {
        if (string.IsNullOrEmpty(key) || string.IsNullOrEmpty(message))
        {
            Log.Warning($"DebugHudView will not add the message, because {(string.IsNullOrEmpty(key) ? "key" : "message")} was null or empty");
            return;
        }
        _debugMessages[key] = message;
        Log.Info($"Debug hud, is allowed to show? {IsAllowedToShow}, is debug build ? {IsDebugBuild}");
        Refresh();
    }

    public void RemoveDebugMessage(string key)
    {
        _debugMessages.Remove(key);
        Refresh();
    }

    public void ToggleActiveState()
    {
        _isToggledOn = !_isToggledOn;
        RefreshActiveState();
    }

    private void Refresh()
    {
        var text = new StringBuilder();
        foreach (var message in _debugMessages.Values)
            text.Append(message).Append("\n\n");
        _label!.Text = text.ToString();
        RefreshActiveState();
    }

    private void RefreshActiveState() => Entity.SetActive(IsAllowedToShow && _debugMessages.Count > 0);
}
