namespace Vorn.Engine;

/// <summary>An element that can be seen.</summary>
[Needs(typeof(UiRect))]
public abstract class Graphic : Component
{
    private UiRect? _rect;

    [Authored] public virtual Color Color { get; set; } = Color.White;

    /// <summary>Stops the pointer; what lies behind gets nothing.</summary>
    [Authored] public bool CatchesPointer { get; set; }

    public UiRect Rect => _rect ??= Entity.Get<UiRect>()!;

    /// <summary>Measures are the element's units, from its upper left corner to the right and down.</summary>
    protected internal abstract void Draw(Pen pen, float width, float height);

    /// <summary>After the children, above them.</summary>
    protected internal virtual void DrawAbove(Pen pen, float width, float height) { }

    protected void ContentChanged()
    {
        if (IsRunning)
            Layout.MarkStale(Rect);
    }
}
