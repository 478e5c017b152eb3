using System.Numerics;

namespace Vorn.Engine;

/// <summary>The control that keyboard and gamepad act on.</summary>
public static class Focus
{
    public static Control? Current => InterfaceSystem.Current.Focus.Current;

    /// <summary>The ring appears with the first key and leaves with the first move of the pointer.</summary>
    public static bool ShowsRing => InterfaceSystem.Current.Focus.ShowsRing;

    /// <summary>The key that confirms went to the focused control in this frame, and is no answer to anything else.</summary>
    public static bool TookConfirmation => InterfaceSystem.Current.Focus.TookConfirmation;

    public static void Set(Control? control) => InterfaceSystem.Current.Focus.Set(control);

    /// <summary>As if a key had led there: the ring shows, and a list scrolls to it.</summary>
    public static void LeadTo(Control control) => InterfaceSystem.Current.Focus.Take(control);

    /// <summary>As if the first arrow key had been pressed.</summary>
    public static void LeadToFirst() => InterfaceSystem.Current.Focus.TakeFirst();

    /// <summary>The key that confirms goes to this control, and not also to what opens then.</summary>
    public static void Confirm(Control control) => InterfaceSystem.Current.Focus.Confirm(control);

    internal static void Drop(Control control)
    {
        if (Current == control)
            Set(null);
    }
}

/// <summary>Keyboard and gamepad begin with the control that shows this: news before what is worn already.</summary>
public sealed class FirstFocus : Component
{
    [Authored] public int Order { get; set; }
}

internal sealed class FocusTracker(InterfaceSystem system)
{
    /// <summary>What had the focus when a popup covered it.</summary>
    private readonly Stack<Control> _covered = [];
    private bool _wasTyping;

    public Control? Current { get; private set; }
    public bool ShowsRing { get; private set; }
    public bool TookConfirmation { get; private set; }

    public void Set(Control? control)
    {
        if (Current == control)
            return;
        var before = Current;
        Current = control;
        (before as TextField)?.EndEdit();
        (control as TextField)?.BeginEdit();
    }

    public void HideRing() => ShowsRing = false;

    public void PointerPressed(Entity? over)
    {
        ShowsRing = false;
        if (over?.GetInParents<Control>() is not TextField field)
            Set(null);
        else if (field.IsInteractable)
            Set(field);
    }

    public void Frame()
    {
        TookConfirmation = false;
        if (Current != null && !Current.IsInteractable)
            Set(null);
        var isTyping = Current is TextField;
        // The key that ends typing is not also a command to the game.
        Input.KeyboardTaken = isTyping || _wasTyping;
        _wasTyping = isTyping;
        // Below a popup nothing is typed any more.
        if (Current is TextField field && IsUncovered(field) && field.Type())
            return;
        if (Input.CursorLocked)
            return;
        FollowPopups();

        if (Input.WasTyped(Key.Tab))
            Next(Input.IsHeld(Key.LeftShift) || Input.IsHeld(Key.RightShift) ? -1 : 1);
        else if (Way() is var way && way != default)
            Go(way);
        else if (Current is { } control and not TextField && ShowsRing && (Input.WasPressed(Key.Enter) || Input.WasPressed(Key.PadEnter) || Input.WasPressed(PadButton.South)
            // Boxes are ticked with it everywhere. It doesn't press buttons: a child that jumps would answer a message that just opens.
            || control is Toggle && Input.WasPressed(Key.Space)))
            Confirm(control);
    }

    public void Confirm(Control control)
    {
        TookConfirmation = true;
        Guard.Call(control.Press);
    }

    /// <summary>A popup takes the focus and gives it back when it goes.</summary>
    private void FollowPopups()
    {
        // Who uses a pointer misses only the field in which it was typing.
        while (!ShowsRing && _covered.TryPeek(out var top) && top is not TextField)
            _covered.Pop();
        if (Current != null && (ShowsRing || Current is TextField) && !IsUncovered(Current))
        {
            _covered.Push(Current);
            Set(null);
            if (ShowsRing)
                Take(First());
        }
        else if (Current == null && _covered.TryPeek(out var before) && (!Life.Alive(before) || !before.IsInteractable || IsUncovered(before)))
        {
            _covered.Pop();
            if (!Life.Alive(before) || !before.IsInteractable)
                return;
            if (ShowsRing)
                Take(before);
            else
                Set(before);
        }
    }

    private static Vector2 Way()
    {
        if (Input.WasTyped(Key.Left) || Input.WasPressed(PadButton.Left)) return -Vector2.UnitX;
        if (Input.WasTyped(Key.Right) || Input.WasPressed(PadButton.Right)) return Vector2.UnitX;
        if (Input.WasTyped(Key.Up) || Input.WasPressed(PadButton.Up)) return Vector2.UnitY;
        if (Input.WasTyped(Key.Down) || Input.WasPressed(PadButton.Down)) return -Vector2.UnitY;
        return default;
    }

    private void Go(Vector2 way)
    {
        if (Current != null && ShowsRing)
        {
            if (!Current.Steer(way))
                Take(Nearest(Current, way));
        }
        else
            Take(Current ?? First());
    }

    private void Next(int step)
    {
        var all = Reachable();
        if (all.Count > 0)
            Take(Current == null ? First() : all[(all.IndexOf(Current) + step + all.Count) % all.Count]);
    }

    public void Take(Control? control)
    {
        if (control == null)
            return;
        ShowsRing = true;
        Set(control);
        control.GetInParents<ScrollView>()?.Show(control.Rect);
    }

    public void TakeFirst() => Take(First());

    // In a list what is chosen, in a form the first empty field, then the way on, otherwise what stands first.
    private Control? First()
    {
        var all = Reachable();
        // A shelf can show its newest first: of equals the one that is first for the eye.
        if (all.Where(static control => control.GetInChildren<FirstFocus>() != null).OrderBy(static control => control.GetInChildren<FirstFocus>()!.Order)
            .ThenByDescending(static control => Center(control).Y).ThenBy(static control => Center(control).X).FirstOrDefault() is { } marked)
            return marked;
        return all.Find(static control => control is ListRow { IsChosen: true }) ?? all.Find(static control => control is TextField { Text: "" }) ?? all.Find(static control => control is Button { Paint: "go" }) ?? all.FirstOrDefault();
    }

    private Control? Nearest(Control from, Vector2 way)
    {
        Control? best = null;
        var least = float.MaxValue;
        var start = Center(from);
        foreach (var control in Reachable())
        {
            var path = Center(control) - start;
            var along = Vector2.Dot(path, way);
            if (control == from || along <= 1)
                continue;
            // Inside 45 degrees wins over everything else in that half.
            var aside = (path - way * along).Length();
            var cost = path.Length() + (aside > along ? 100_000 : 0);
            if (cost < least)
                (least, best) = (cost, control);
        }
        return best;
    }

    private static Vector2 Center(Graphic control) => new(control.Rect.WorldCenter.X, control.Rect.WorldCenter.Y);

    // What a pointer could press, in the order of the tree. A popup's veil keeps everything below it out.
    private List<Control> Reachable()
    {
        var found = new List<Control>();
        foreach (var canvas in system.Canvases)
            if (canvas.Kind == CanvasKind.Screen)
                foreach (var control in canvas.Entity.GetAllInChildren<Control>())
                    if (control.IsInteractable && control is not Slider { ShowsOnly: true } && TakesFocus(control) && IsUncovered(control))
                        found.Add(control);
        return found;
    }

    private static bool TakesFocus(Control control)
    {
        for (var at = control.Transform; at != null; at = at.Parent)
            if (at.Entity.Get<CanvasGroup>() is { TakesFocus: false })
                return false;
        return true;
    }

    // Entries of a list that are scrolled out of sight can be reached as well.
    private static bool IsUncovered(Control control)
    {
        var place = control.GetInParents<ScrollView>() is { } list ? Center(list) : Center(control);
        for (var at = Pointers.Hit(place)?.Transform; at != null; at = at.Parent)
            if (at == control.Transform || at.Entity.Get<ScrollView>() is { } hit && hit == control.GetInParents<ScrollView>())
                return true;
        return false;
    }
}
