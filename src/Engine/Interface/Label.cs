using System.Numerics;

namespace Vorn.Engine;

public enum TextOverflow
{
    /// <summary>Goes on outside the rectangle.</summary>
    Show,
    /// <summary>Takes the next smaller size until it fits, but never less than "small".</summary>
    Shrink,
    /// <summary>One line that ends in "…" where the rectangle does.</summary>
    Cut,
}

/// <param name="Zigzag">Units by which every other letter stands above the line, and those between below it.</param>
/// <param name="FadedLetter">The one that is seen less than the others.</param>
public readonly record struct LetterPlay(float Zigzag = 0, int? FadedLetter = null, float Alpha = 1);

/// <summary>A text. It knows the marks of <see cref="RichText"/>; links are underlined and can be asked for.</summary>
public sealed class Label : Graphic, IMeasured
{
    private readonly TextLayout _layout = new();
    private readonly TextLayout _probe = new();
    private (string Text, bool IsRich, Font Font, float Size, float Width, float Align, float Spacing, TextOverflow Overflow, float Height) _laidOut;
    private string _text = "";
    private string _sizeName = "body";
    private string _align = "center";
    private Vector2 _place = new(0.5f);

    public Label() => Color = Palette.Ink;

    [Authored]
    public string Text
    {
        get => _text;
        set
        {
            if (_text == value)
                return;
            _text = value ?? "";
            Play = default;
            ContentChanged();
        }
    }

    /// <summary>What is done with its letters for fun. A new text stands still.</summary>
    public LetterPlay Play { get; set; }

    /// <summary>A name such as "body" or "title", or a line height in units.</summary>
    [Authored]
    public string Size
    {
        get => _sizeName;
        set
        {
            (_sizeName, FontSize) = (value, Palette.FindSize(value));
            ContentChanged();
        }
    }

    public float FontSize { get; private set; } = Palette.FindSize("body");

    /// <summary>Bold for what counts, Medium for sentences.</summary>
    [Authored] public string Weight { get => Font.Name; set { Font = Font.Find(value); ContentChanged(); } }

    public Font Font { get; set; } = Font.Medium;

    /// <summary>"left", "center", "top right" and so on.</summary>
    [Authored] public string Align { get => _align; set => (_align, _place) = (value, AnchorNames.ParseAlign(value)); }

    [Authored] public bool Wraps { get; set; } = true;
    [Authored] public TextOverflow Overflow { get; set; }
    [Authored] public float Spacing { get; set; }

    /// <summary>Off, marks are shown as they are written.</summary>
    [Authored] public bool ReadsMarks { get; set; } = true;

    /// <summary>The label's colour holds for all of the text, whatever its colour marks say.</summary>
    [Authored] public bool OwnColorWins { get; set; }

    /// <summary>Colour towards the lower edge of the letters, if it differs.</summary>
    [Authored] public Color? LowerColor { get; set; }

    [Authored] public float Outline { get; set; }
    [Authored] public Color OutlineColor { get; set; } = Palette.Ink;

    /// <summary>Letters as they stand in the rectangle now.</summary>
    public TextLayout Laid
    {
        get
        {
            var size = Rect.ActualSize;
            LayOut(size.X, size.Y);
            return _layout;
        }
    }

    /// <summary>Width and height of the text itself.</summary>
    public Vector2 TextSize => Laid.Size;

    public Vector2 Measure(float width)
    {
        _probe.Set(Text, ReadsMarks, Font, FontSize, Wraps ? width : float.PositiveInfinity, 0, Spacing);
        return _probe.Size with { X = MathF.Ceiling(_probe.Size.X) };
    }

    /// <summary>The rectangle of a letter around the element's origin, up positive. Letters that are not seen have one too.</summary>
    public Rect LetterArea(int index)
    {
        var letter = Laid.Letters[index];
        var area = Rect.Area;
        var top = area.Top - TextTop(area.Height) - letter.Top;
        return new(area.X + letter.Left, top - letter.Size, letter.Width, letter.Size);
    }

    /// <summary>The id of the link at a place on the screen, if there is one.</summary>
    public string? LinkAt(Vector2 worldPoint)
    {
        var point = Transform.PointToLocal(new(worldPoint, 0));
        for (var i = 0; i < Laid.Letters.Count; i++)
            if (_layout.Letters[i].Style.Link is { } link && LetterArea(i).Contains(new(point.X, point.Y)))
                return link;
        return null;
    }

    protected internal override void Draw(Pen pen, float width, float height)
    {
        LayOut(width, height);
        var top = TextTop(height);
        if (Outline > 0)
            for (var i = 0; i < 12; i++)
            {
                var (sine, cosine) = MathF.SinCos(i * MathF.Tau / 12);
                DrawLetters(pen, cosine * Outline, top + sine * Outline, OutlineColor);
            }
        DrawLetters(pen, 0, top, null);
    }

    private void DrawLetters(Pen pen, float left, float top, Color? only)
    {
        for (var i = 0; i < _layout.Letters.Count; i++)
        {
            var letter = _layout.Letters[i];
            var color = only ?? ColorOf(letter.Style, pen.IsMuted);
            if (Play.FadedLetter == i)
                color = color.WithAlpha(Play.Alpha);
            var y = top + letter.Top + (i % 2 == 0 ? Play.Zigzag : -Play.Zigzag);
            if (letter.Style.Icon is { } icon)
            {
                if (only == null && Sprite.FindIcon(icon) is { } sprite)
                    pen.Picture(sprite, left + letter.Left, y - letter.Size * 0.05f, letter.Size * 1.1f, letter.Size * 1.1f, Color.White.WithAlpha(color.A));
                continue;
            }
            if (letter.IsVisible)
                pen.Letter(letter.Font, letter.Size, letter.Rune.Value, left + letter.Left, y, color, only == null && letter.Style.Color == null ? LowerColor : null);
            if (only == null && (letter.Style.Underlined || letter.Style.Link != null) && letter.Width > 0)
                pen.Box(left + letter.Left - 0.5f, top + letter.Top + letter.Size * 0.88f, letter.Width + 1, MathF.Max(1, letter.Size / 14), 0, color);
        }
    }

    private Color ColorOf(TextStyle style, bool isMuted)
    {
        var color = isMuted ? Palette.OffText
            : OwnColorWins ? Color
            : style.Color ?? (style.Link != null ? Palette.Link : Color);
        return style.Alpha is { } alpha ? color.WithAlpha(alpha) : color;
    }

    // The eye sees the middle of a line a little below the middle of its letters' box.
    private float TextTop(float height) => (height - _layout.Size.Y) * (1 - _place.Y) - 0.015f * FontSize;

    private void LayOut(float width, float height)
    {
        var wanted = (Text, ReadsMarks, Font, FontSize, width, _place.X, Spacing, Overflow, height);
        if (_laidOut == wanted)
            return;
        _laidOut = wanted;
        var size = FontSize;
        Set(Text, size);
        if (Overflow == TextOverflow.Shrink)
            while ((_layout.Size.Y > height + 0.5f || _layout.Size.X > width + 0.5f) && Palette.SmallerSize(size) is var smaller && smaller < size)
                Set(Text, size = smaller);
        else if (Overflow == TextOverflow.Cut)
            for (var length = Text.Length; _layout.Size.X > width + 0.5f && length > 1;)
                Set(Text[..--length].TrimEnd() + "…", size);

        void Set(string text, float fontSize)
        {
            var wraps = Wraps && Overflow != TextOverflow.Cut;
            _layout.Set(text, ReadsMarks, Font, fontSize, wraps ? width : float.PositiveInfinity, wraps ? _place.X : 0, Spacing);
            if (!wraps && _place.X > 0)
                _layout.Shift((width - _layout.Size.X) * _place.X);
            else if (_layout.LineCount is > 1 and < 5 && _place.X == 0.5f)
                Balance(text, fontSize, width);
        }
    }

    // Centred lines are about equally long: no word stands alone in the last one.
    private void Balance(string text, float fontSize, float width)
    {
        var lines = _layout.LineCount;
        var (tooNarrow, enough) = (width / 2, width);
        while (enough - tooNarrow > width / 64)
        {
            var middle = (tooNarrow + enough) / 2;
            _probe.Set(text, ReadsMarks, Font, fontSize, middle, 0, Spacing);
            if (_probe.LineCount > lines)
                tooNarrow = middle;
            else
                enough = middle;
        }
        _layout.Set(text, ReadsMarks, Font, fontSize, enough, 0.5f, Spacing);
        _layout.Shift((width - enough) / 2);
    }
}
