namespace Vorn.Engine;

/// <summary>A line in a list that can be chosen: flat, with a thin line below, golden when it is the own or present one.</summary>
public class ListRow : Button
{
    private static readonly Color ChosenFace = Color.Parse("#fff3cf");

    public ListRow() => Paint = "";

    [Authored] public bool IsChosen { get; set; }

    protected internal override void Draw(Pen pen, float width, float height)
    {
        if (HasFocus && Focus.ShowsRing)
            pen.Frame(0, 0, width, height, 18, 4, Palette.Ink, IsChosen ? ChosenFace : Color.White);
        else if (IsChosen)
            pen.Frame(0, 0, width, height, 18, 4, Palette.Gold, ChosenFace);
        else if (State is ControlState.Hover or ControlState.Pressed)
            pen.Box(0, 0, width, height, 18, Palette.Sand);
        else
            pen.Box(16, height - 1, width - 32, 2, 1, Palette.SandLine);
    }
}
