namespace Vorn.Engine;

/// <summary>Something that cameras can see.</summary>
public abstract class Renderer : Component
{
    private int _seenInFrame = -1;

    /// <summary>Hides it without touching <see cref="Component.Enabled"/>, which belongs to somebody else.</summary>
    public bool ForcedOff { get; set; }

    /// <summary>A camera saw it in the last frame. True without a window too.</summary>
    public bool IsSeen => _seenInFrame >= Time.Frame - 1;

    /// <summary>The box around it in the world.</summary>
    public abstract Bounds Bounds { get; }

    internal void MarkSeen() => _seenInFrame = Time.Frame;

    protected internal override void OnEnabled() => GameLoop.Current.Get<Stage>().Add(this);
    protected internal override void OnDisabled() => GameLoop.Current.Get<Stage>().Remove(this);
}
