namespace Vorn.Engine;

/// <summary>A raised piece that is pressed. What it says stands on it as children; its face moves down with them.</summary>
public class Button : Control, IPointerClick
{
    /// <summary>A paint such as "go" or "plain"; empty for a button that its children draw.</summary>
    [Authored] public string Paint { get; set; } = "plain";

    /// <summary>Radius of the corners; -1 chooses it by the height.</summary>
    [Authored] public float Corner { get; set; } = -1;

    public Hook Clicked { get; } = new();

    /// <summary>A piece with a colour of its own shows how an answer went: it keeps its looks when it can't be pressed.</summary>
    public override ControlState State => base.State is var state && state == ControlState.Off && Color != Color.White ? ControlState.Normal : state;

    internal override float ContentDrop => Paint == "" ? 0 : State switch
    {
        ControlState.Pressed => Kit.EdgeOf(Rect.Height) - 2,
        // Flat on the ground.
        ControlState.Off => Kit.EdgeOf(Rect.Height),
        _ => 0,
    };

    /// <summary>A click from code or keyboard, under the same conditions as one by pointer.</summary>
    public override void Press()
    {
        if (IsInteractable)
            Click();
    }

    public void OnPointerClick(PointerEvent pointer) => Click();

    protected virtual void Click() => Clicked.Raise();

    protected internal override void Draw(Pen pen, float width, float height)
    {
        if (Paint != "")
            pen.Piece(0, 0, width, height, Corner, Color == Color.White ? Palette.FindPaint(Paint) : Palette.PaintOf(Color), State, HasFocus && Focus.ShowsRing);
    }
}
