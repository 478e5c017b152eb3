namespace Vorn.Engine;

public enum SurfaceLook
{
    /// <summary>Raised: something to press, drawn for a component that reacts itself.</summary>
    Piece,
    Panel,
    Card,
    /// <summary>Flat and dark: it only tells.</summary>
    Chip,
    /// <summary>Sunk into a panel.</summary>
    Well,
    /// <summary>An outline: something can be put here.</summary>
    Empty,
}

/// <summary>The ground that other elements stand on.</summary>
public sealed class Surface : Graphic
{
    private static readonly float[] Corners = [-1, 32, 24, 999, 20, 18];

    public Surface() => CatchesPointer = true;

    [Authored] public SurfaceLook Look { get; set; } = SurfaceLook.Panel;

    /// <summary>Paint of a piece.</summary>
    [Authored] public string Paint { get; set; } = "plain";

    /// <summary>-1 for the usual corner of this look.</summary>
    [Authored] public float Corner { get; set; } = -1;

    /// <summary>Chosen among several.</summary>
    [Authored] public bool IsChosen { get; set; }

    protected internal override void Draw(Pen pen, float width, float height)
    {
        var corner = MathF.Min(Corner >= 0 ? Corner : Corners[(int)Look], MathF.Min(width, height) / 2);
        switch (Look)
        {
            case SurfaceLook.Piece:
                pen.Piece(0, 0, width, height, Corner, Palette.FindPaint(Paint), pen.IsMuted ? ControlState.Off : ControlState.Normal);
                break;
            case SurfaceLook.Panel:
                pen.Panel(width, height, corner, Color == Color.White ? Palette.Paper : Color);
                break;
            case SurfaceLook.Card:
                pen.Card(width, height, corner, Color, IsChosen);
                break;
            case SurfaceLook.Chip:
                pen.Box(0, 0, width, height, corner, Color == Color.White ? Palette.Chip : Color);
                break;
            case SurfaceLook.Well:
                pen.Well(width, height, corner);
                break;
            case SurfaceLook.Empty:
                pen.Frame(0, 0, width, height, corner, 3, Palette.Field, Color == Color.White ? Palette.Sand : Color);
                break;
        }
    }
}
