using System.Numerics;

namespace Vorn.Engine;

/// <summary>News on the corner of something: a number, or a dot when there is only "new". Dark, it counts what one has.</summary>
public sealed class Badge : Graphic
{
    [Authored] public string Text { get; set; } = "";
    [Authored] public bool IsCount { get; set; }

    protected internal override void Draw(Pen pen, float width, float height)
    {
        var size = IsCount ? 34 : 30;
        var breadth = MathF.Max(size, Font.Bold.File.Width(Text, 22) + 16);
        var (left, top) = ((width - breadth) / 2, (height - size) / 2);
        pen.Box(left - 3, top - 3, breadth + 6, size + 6, size / 2 + 3, Color.White);
        pen.Box(left, top, breadth, size, size / 2, IsCount ? Palette.Ink : Palette.Badge);
        if (Text == "")
            pen.Box(width / 2 - 5, height / 2 - 5, 10, 10, 5, Color.White);
        else
            pen.Line(Text, Font.Bold, 22, width / 2, height / 2, Color.White, 0.5f);
    }
}

/// <summary>The key that presses the piece it stands on, or the button while the gamepad is in hand. Fingers need neither.</summary>
public sealed class KeyCap : Graphic
{
    [Authored] public string Text { get; set; } = "";
    [Authored] public Sprite? PadButton { get; set; }

    protected internal override void Draw(Pen pen, float width, float height)
    {
        if (Input.MouseIsFinger)
            return;
        if (PadButton != null && Input.PadIsInHand)
        {
            pen.Picture(PadButton, new(width / 2, height / 2), height + 8, Vector2.UnitX, Color.White);
            return;
        }
        var size = height * 0.62f;
        var cap = MathF.Max(height, Font.Bold.File.Width(Text, size) + 18);
        var left = (width - cap) / 2;
        pen.Box(left - 2, -2, cap + 4, height + 4, 10, Palette.Ink);
        pen.Box(left, 0, cap, height, 8, Palette.Plain.Edge);
        pen.Box(left, 0, cap, height - 5, 8, Color.White);
        pen.Line(Text, Font.Bold, size, width / 2, height / 2 - 2, Palette.Ink, 0.5f);
    }
}

/// <summary>Shows the one thing while a gamepad is in hand, and the other for keys and mouse.</summary>
public sealed class PadOrKeys : Component
{
    [Authored] private Entity _pad = null!;
    [Authored] private Entity _keys = null!;

    protected internal override void OnEnabled() => Choose();
    protected internal override void OnFrame() => Choose();

    private void Choose()
    {
        _pad.SetActive(Input.PadIsInHand);
        _keys.SetActive(!Input.PadIsInHand);
    }
}

/// <summary>Right or wrong, told without colour.</summary>
public sealed class Sign : Graphic
{
    [Authored] public bool IsRight { get; set; } = true;

    protected internal override void Draw(Pen pen, float width, float height) => pen.Mark(width / 2, height / 2, IsRight);
}

/// <summary>Turns its element as long as something runs.</summary>
public sealed class Spinner : Component
{
    [Authored] public float DegreesPerSecond { get; set; } = -300;

    protected internal override void OnFrame() =>
        Transform.LocalRotation = Angles.ToRotation(0, 0, (float)(Time.RealNow * DegreesPerSecond % 360));
}
