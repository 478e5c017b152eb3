using System.Globalization;
using System.Numerics;

namespace Vorn.Engine;

public enum TextKind { Standard, Password, Email, Number, Lines }

/// <summary>A line of text that is typed, with caret, selection and clipboard.</summary>
public class TextField : Control
{
    private const float Padding = 22, BlinkSeconds = 0.5f;

    private static readonly Color Selection = Palette.Sky.Top, OffFace = Color.Parse("#eceef3"), ErrorFace = Color.Parse("#fff1ee");

    private readonly TextLayout _layout = new();
    private string _text = "";
    private string _laidOut = "";
    private int _caret, _anchor;
    private float _scroll;
    private double _stillSince;
    private Entity? _refusal;

    /// <summary>A different text raises <see cref="Changed"/>, whoever sets it.</summary>
    public string Text
    {
        get => _text;
        set
        {
            if (_text == value)
                return;
            SetSilently(value);
            Changed.Raise(_text);
        }
    }

    /// <summary>What content writes into the field.</summary>
    [Authored] public string StartText { get => _text; set => _text = value; }

    [Authored] public TextKind Kind { get; set; }
    [Authored] public string Placeholder { get; set; } = "";
    [Authored] public int MostLetters { get; set; } = 200;
    [Authored] public string Icon { get; set; } = "";

    /// <summary>Says below the field what is wrong with it; empty when all is well.</summary>
    [Authored] public string Error { get; set; } = "";

    [Authored] public Hook<string> Changed { get; private set; } = new();

    /// <summary>Enter was pressed or the focus went elsewhere.</summary>
    [Authored] public Hook<string> Ended { get; private set; } = new();

    /// <summary>Something typed was not taken, and a note at the field begins to say so.</summary>
    [Authored] public Hook Refused { get; private set; } = new();

    /// <summary>Asked for each letter with the text before it: answers the letter to take, or 0 for none. All must agree.</summary>
    public Func<string, int, char, char>? Filter { get; set; }

    private int SelectionStart => Math.Min(_caret, _anchor);
    private int SelectionEnd => Math.Max(_caret, _anchor);
    private bool IsShown => Kind != TextKind.Password;

    public void SetSilently(string text)
    {
        _text = text ?? "";
        _caret = _anchor = Math.Min(_caret, _text.Length);
    }

    public void TakeFocus() => Focus.Set(this);

    /// <summary>What was typed was refused: the next letter replaces it. On a touch screen the keyboard would hide the reason.</summary>
    public void AskAgain()
    {
        if (Input.MouseIsFinger)
            return;
        TakeFocus();
        (_anchor, _caret) = (0, _text.Length);
    }

    /// <summary>As if it had been typed, filter and length included.</summary>
    public void Insert(string typed)
    {
        var text = _text.Remove(SelectionStart, SelectionEnd - SelectionStart);
        var at = SelectionStart;
        var isRefused = false;
        foreach (var letter in typed)
        {
            var taken = letter == '\n' && Kind != TextKind.Lines ? '\0' : letter;
            if (Kind == TextKind.Number && !char.IsAsciiDigit(letter))
                taken = '\0';
            // A letter without a picture would leave a gap, and a child whose whole name is written so would have none to be seen.
            if (IsShown && !char.IsControl(letter) && !Font.Medium.File.Has(letter))
                taken = '\0';
            foreach (var filter in Delegate.EnumerateInvocationList(Filter))
                taken = taken == '\0' ? taken : filter(text, at, taken);
            // Pasted text brings signs along that nobody sees or misses.
            isRefused |= taken == '\0' && char.GetUnicodeCategory(letter) is not (UnicodeCategory.Control or UnicodeCategory.Format);
            if (taken is '\0' or '\r' || text.Length >= MostLetters)
                continue;
            text = text.Insert(at++, taken.ToString());
        }
        Change(text, at);
        ShowRefusal(isRefused && HasFocus);
    }

    public override void Press() => TakeFocus();

    internal void BeginEdit()
    {
        (_anchor, _caret) = (_text.Length, _text.Length);
        _stillSince = Time.RealNow;
    }

    internal void EndEdit()
    {
        _anchor = _caret;
        ShowRefusal(false);
        Ended.Raise(_text);
    }

    /// <summary>Without a word, the keys would seem broken to a child whose name is written in other letters.</summary>
    private void ShowRefusal(bool isRefused)
    {
        if (isRefused == Life.Alive(_refusal))
            return;
        if (!isRefused)
        {
            Life.Destroy(_refusal);
            _refusal = null;
            return;
        }
        _refusal = new Entity("Refusal", GetInParents<Canvas>()!.Transform);
        var ground = _refusal.Add<Surface>();
        (ground.Look, ground.Color, ground.CatchesPointer) = (SurfaceLook.Chip, Palette.Ink, false);
        var words = _refusal.Add<Label>();
        (words.Text, words.Size, words.Color) = ($"That can't be written here. Try {(Kind == TextKind.Number ? "123" : "ABC or 123")}!", "small", Color.White);
        words.Rect.Size = words.Measure(float.PositiveInfinity) + new Vector2(44, 22);
        words.Rect.HangFrom(Rect);
        Refused.Raise();
    }

    /// <summary>The key that copies and pastes: on a Mac another one. On Windows, Control and Alt together write letters, an @ for example.</summary>
    private static bool IsCommandHeld => OperatingSystem.IsMacOS()
        ? Input.IsHeld(Key.LeftSuper) || Input.IsHeld(Key.RightSuper)
        : (Input.IsHeld(Key.LeftControl) || Input.IsHeld(Key.RightControl)) && !Input.IsHeld(Key.LeftAlt) && !Input.IsHeld(Key.RightAlt);

    /// <summary>This frame's keys. True when the key that ended it is used up.</summary>
    internal bool Type()
    {
        bool control = IsCommandHeld, shift = Input.IsHeld(Key.LeftShift) || Input.IsHeld(Key.RightShift);
        if (Input.Typed != "" && !control)
            Insert(Input.Typed);
        if (Input.WasTyped(Key.Backspace))
            Delete(control ? WordEnd(-1) : Step(-1));
        if (Input.WasTyped(Key.Delete))
            Delete(control ? WordEnd(1) : Step(1));
        if (Input.WasTyped(Key.Left))
            MoveTo(!shift && SelectionStart != SelectionEnd ? SelectionStart : control ? WordEnd(-1) : Step(-1), shift);
        if (Input.WasTyped(Key.Right))
            MoveTo(!shift && SelectionStart != SelectionEnd ? SelectionEnd : control ? WordEnd(1) : Step(1), shift);
        if (Input.WasPressed(Key.Home))
            MoveTo(0, shift);
        if (Input.WasPressed(Key.End))
            MoveTo(_text.Length, shift);
        if (control)
            UseClipboard();
        if (Input.WasPressed(Key.Enter) || Input.WasPressed(Key.PadEnter))
        {
            if (Kind == TextKind.Lines)
                Insert("\n");
            else
                Focus.Set(null);
            return true;
        }
        if (Input.WasPressed(Key.Escape))
        {
            Focus.Set(null);
            return true;
        }
        return !LeadsOn;
    }

    /// <summary>No way out would be left to who plays by gamepad; only the keys to the left and right move the caret.</summary>
    private bool LeadsOn => Input.WasTyped(Key.Tab) || Kind != TextKind.Lines && (Input.WasTyped(Key.Up) || Input.WasTyped(Key.Down))
        || Input.WasPressed(PadButton.Up) || Input.WasPressed(PadButton.Down) || Input.WasPressed(PadButton.Left) || Input.WasPressed(PadButton.Right);

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        LayOut(Rect.Width);
        var area = Rect.Area;
        var at = pointer.On(Rect);
        MoveTo(Math.Min(_text.Length, _layout.IndexAt(new(at.X - area.X - TextLeft + _scroll, area.Top - at.Y - TextTop(area.Height)))), select: false);
    }

    private void UseClipboard()
    {
        var selected = _text[SelectionStart..SelectionEnd];
        if (Input.WasPressed(Key.A))
            (_anchor, _caret) = (0, _text.Length);
        // A password never leaves its field.
        if (selected != "" && IsShown && (Input.WasPressed(Key.C) || Input.WasPressed(Key.X)))
            Clipboard.Text = selected;
        if (Input.WasPressed(Key.X) && IsShown)
            Insert("");
        if (Input.WasTyped(Key.V))
            Insert(Clipboard.Text);
    }

    private void Delete(int until)
    {
        if (SelectionStart == SelectionEnd)
            _anchor = until;
        Change(_text.Remove(SelectionStart, SelectionEnd - SelectionStart), SelectionStart);
    }

    private void Change(string text, int caret)
    {
        _caret = _anchor = caret;
        _stillSince = Time.RealNow;
        if (_text == text)
            return;
        _text = text;
        Changed.Raise(_text);
    }

    private void MoveTo(int place, bool select)
    {
        _caret = place;
        if (!select)
            _anchor = place;
        _stillSince = Time.RealNow;
    }

    // A letter beyond the first 65536 takes two places; the caret never stands between them.
    private int Step(int way)
    {
        var next = Math.Clamp(_caret + way, 0, _text.Length);
        return next > 0 && next < _text.Length && char.IsLowSurrogate(_text[next]) ? next + way : next;
    }

    private int WordEnd(int way)
    {
        var at = _caret;
        while (way > 0 ? at < _text.Length && !char.IsLetterOrDigit(_text[at]) : at > 0 && !char.IsLetterOrDigit(_text[at - 1]))
            at += way;
        while (way > 0 ? at < _text.Length && char.IsLetterOrDigit(_text[at]) : at > 0 && char.IsLetterOrDigit(_text[at - 1]))
            at += way;
        return at;
    }

    private float TextLeft => Icon != "" ? 70 : Padding;

    private float TextTop(float height) => Kind == TextKind.Lines ? 16 : (height - 26) / 2 - 0.4f;

    private void LayOut(float width)
    {
        var shown = IsShown ? _text : _text.Length == _laidOut.Length && _laidOut.StartsWith('•') ? _laidOut : new string('•', _text.Length);
        if (_laidOut == shown && shown != "")
            return;
        _laidOut = shown;
        _layout.Set(shown, isRich: false, Font.Medium, 26, Kind == TextKind.Lines ? width - TextLeft - Padding : float.PositiveInfinity, 0);
    }

    protected internal override void Draw(Pen pen, float width, float height)
    {
        var (isOff, hasError) = (!IsInteractable, Error != "");
        if (HasFocus)
        {
            pen.Box(-6, -6, width + 12, height + 12, 22, Palette.Ink);
            pen.Box(-4, -4, width + 8, height + 8, 20, Palette.Focus);
        }
        pen.Frame(0, 0, width, height, 16, hasError ? 4 : 3, hasError ? Palette.Wrong : HasFocus ? Palette.Ink : Palette.Field,
            isOff ? OffFace : hasError ? ErrorFace : Color.White);
        if (Icon != "")
            pen.Icon(Icon, 20, height / 2 - 18, 36, isOff ? 0.5f : 1);
        if (hasError)
        {
            pen.Icon("warning", width - 54, height / 2 - 18, 36);
            pen.Line(Error, Font.Medium, 22, 4, height + 20, Palette.Wrong);
        }
        DrawText(pen, width, height, isOff);
    }

    private void DrawText(Pen pen, float width, float height, bool isOff)
    {
        LayOut(width);
        var (left, top, room) = (TextLeft, TextTop(height), width - TextLeft - Padding - (Error != "" ? 40 : 0));
        var caret = _layout.CaretAt(_caret);
        _scroll = !HasFocus || Kind == TextKind.Lines ? 0 : Math.Clamp(_scroll, MathF.Max(0, caret.X - room), caret.X);
        var clip = pen.Clip;
        pen.Clip = clip.Overlap(pen.ToPlane(new(left - 3, 4, room + 6, height - 8)));
        left -= _scroll;
        if (HasFocus && SelectionStart != SelectionEnd)
            for (var i = SelectionStart; i < Math.Min(SelectionEnd, _layout.Letters.Count); i++)
                pen.Box(left + _layout.Letters[i].Left - 0.5f, top + _layout.Letters[i].Top - 2, _layout.Letters[i].Width + 1, 30, 0, Selection);
        for (var i = 0; i < _layout.Letters.Count; i++)
            if (_layout.Letters[i] is { IsVisible: true } letter)
                pen.Letter(letter.Font, letter.Size, letter.Rune.Value, left + letter.Left, top + letter.Top, isOff ? Palette.OffText : Palette.Ink);
        if (_text == "" && Placeholder != "")
            pen.Line(Placeholder, Font.Medium, 26, left, top + 13.4f, Palette.Hint);
        if (HasFocus && (Time.RealNow - _stillSince) % (2 * BlinkSeconds) < BlinkSeconds)
            pen.Box(left + caret.X - 1, top + caret.Y - 4, 3, 34, 1.5f, Palette.Ink);
        pen.Clip = clip;
    }
}
