namespace Vorn.Core;

/// <summary>The player wants to leave; the question to ask first comes along.</summary>
public sealed record RequestApplicationQuitEvent(PopupConfig PopupConfig) : IGameEvent;

public sealed class ApplicationExitWidget : Component
{
    [Authored] private PopupConfig _popupConfig = new();
    [Authored] private VornButton? _button;

    protected override void OnCreated() => _button!.onClick.Add(() => new RequestApplicationQuitEvent(_popupConfig).Raise());
}
