namespace Vorn.Project;

public enum BackgroundEffectCommand { Create, Remove }

/// <summary>Something that lies over the whole screen for as long as anybody wants it.</summary>
public sealed class HudBackgroundEffectConfig : Asset
{
    [Authored] public Entity BackgroundEffect = null!;

    public void RaiseCreateEffectGameEvent() => new BackgroundEffectEvent(BackgroundEffectCommand.Create, this).Raise();

    /// <summary>Once for every <see cref="RaiseCreateEffectGameEvent"/>.</summary>
    public void RaiseRemoveEffectGameEvent() => new BackgroundEffectEvent(BackgroundEffectCommand.Remove, this).Raise();
}

public readonly record struct BackgroundEffectEvent(BackgroundEffectCommand BackgroundEffectCommand, HudBackgroundEffectConfig HudBackgroundEffectConfig) : IGameEvent;
