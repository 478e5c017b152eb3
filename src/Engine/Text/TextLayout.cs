using System.Numerics;
using System.Text;

namespace Vorn.Engine;

/// <summary>A letter in its place. <paramref name="Top"/> counts downwards from the top of the text.</summary>
public readonly record struct PlacedLetter(Rune Rune, TextStyle Style, Font Font, float Size, float Left, float Top, float Width, int Line)
{
    public bool IsVisible => Rune.Value > ' ';
}

/// <summary>Letters in lines. Measured without a window, so that layout is the same in every test.</summary>
public sealed class TextLayout
{
    /// <summary>From one line to the next, in line heights.</summary>
    public const float LineStep = 1.12f;

    private readonly List<RichText.Letter> _text = [];
    private readonly List<PlacedLetter> _letters = [];
    private readonly List<Line> _lines = [];

    private readonly record struct Line(int First, int End, float Width);

    public IReadOnlyList<PlacedLetter> Letters => _letters;
    public int LineCount => _lines.Count;
    public Vector2 Size { get; private set; }

    /// <param name="width">Lines are broken at this width; infinite for none.</param>
    /// <param name="align">0 left, 0.5 centred, 1 right, within the widest line or the given width.</param>
    public void Set(string text, bool isRich, Font font, float size, float width, float align, float spacing = 0)
    {
        _text.Clear();
        _letters.Clear();
        _lines.Clear();
        var style = new TextStyle { Size = size };
        if (isRich)
            RichText.Parse(text, style, _text);
        else
            RichText.Plain(text, style, _text);

        var top = 0f;
        var widest = 0f;
        for (var at = 0; at <= _text.Count;)
        {
            var end = EndOfLine(at, font, width, spacing, out var lineWidth);
            var height = 0f;
            for (var i = at; i < end; i++)
                height = Math.Max(height, _text[i].Style.Size);
            if (height == 0)
                height = size;
            if (_lines.Count > 0)
                top += height * (LineStep - 1);
            Place(at, end, font, top, height, spacing);
            _lines.Add(new(at, end, lineWidth));
            widest = Math.Max(widest, lineWidth);
            top += height;
            // The letter that ended the line, a space or a break, is kept in the list so that indices stay those of the text.
            if (end >= _text.Count)
                break;
            at = end;
            if (_text[at].Rune.Value is '\n' or ' ')
            {
                var last = _text[at];
                _letters.Add(new(last.Rune, last.Style, font, last.Style.Size, lineWidth, top - height, 0, _lines.Count - 1));
                at++;
            }
        }
        Size = new(widest, top);
        AlignLines(float.IsFinite(width) ? width : widest, align);
    }

    /// <summary>The index of the letter before which a caret stands that was put at this place.</summary>
    public int IndexAt(Vector2 place)
    {
        var best = 0;
        var nearest = float.MaxValue;
        for (var i = 0; i <= _letters.Count; i++)
        {
            var caret = CaretAt(i);
            var distance = Math.Abs(caret.X - place.X) + (place.Y >= caret.Y && place.Y < caret.Y + caret.Z ? 0 : 10_000);
            if (distance < nearest)
                (nearest, best) = (distance, i);
        }
        return best;
    }

    /// <summary>Left, top and height of a caret before that letter.</summary>
    public Vector3 CaretAt(int index)
    {
        if (index < _letters.Count)
            return new(_letters[index].Left, _letters[index].Top, _letters[index].Size);
        if (_letters.Count == 0)
            return new(0, 0, Size.Y);
        var last = _letters[^1];
        return last.Rune.Value == '\n' ? new(0, last.Top + last.Size * LineStep, last.Size) : new(last.Left + last.Width, last.Top, last.Size);
    }

    /// <summary>Moves all letters sideways.</summary>
    internal void Shift(float by)
    {
        for (var i = 0; i < _letters.Count; i++)
            _letters[i] = _letters[i] with { Left = _letters[i].Left + by };
    }

    // Breaks at the last space that fits; a single word that is too long is cut where it must be.
    private int EndOfLine(int start, Font font, float most, float spacing, out float width)
    {
        width = 0;
        var (space, widthAtSpace) = (-1, 0f);
        for (var i = start; i < _text.Count; i++)
        {
            var letter = _text[i];
            if (letter.Rune.Value == '\n')
                return i;
            if (letter.Rune.Value == ' ')
                (space, widthAtSpace) = (i, width);
            var advance = Advance(letter, font) + spacing;
            if (width + advance > most + 0.01f && letter.Rune.Value != ' ')
            {
                if (space >= 0)
                {
                    width = widthAtSpace;
                    return space;
                }
                if (i > start)
                    return i;
            }
            width += advance;
        }
        return _text.Count;
    }

    private void Place(int from, int to, Font font, float top, float height, float spacing)
    {
        var left = 0f;
        for (var i = from; i < to; i++)
        {
            var letter = _text[i];
            var used = FontOf(letter, font);
            var size = letter.Style.Size;
            var width = Advance(letter, font) + spacing;
            // All letters stand on one base line, whatever their size.
            var letterTop = top + (height - size) * used.File.Ascent - letter.Style.Lift;
            _letters.Add(new(letter.Rune, letter.Style, used, size, left, letterTop, width, _lines.Count));
            left += width;
        }
    }

    private void AlignLines(float width, float align)
    {
        if (align == 0)
            return;
        for (var i = 0; i < _letters.Count; i++)
            _letters[i] = _letters[i] with { Left = _letters[i].Left + (width - _lines[_letters[i].Line].Width) * align };
    }

    private static float Advance(RichText.Letter letter, Font font) =>
        letter.Style.Icon != null ? letter.Style.Size * 1.1f : FontOf(letter, font).File.Advance(letter.Rune.Value, letter.Style.Size);

    private static Font FontOf(RichText.Letter letter, Font font) => (letter.Style.Font ?? (letter.Style.Bold ? Font.Bold : font)).For(letter.Rune.Value);
}
