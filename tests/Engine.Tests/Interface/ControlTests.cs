/*
 * Plays through the controls of the interface as a user would: clicking, dragging, typing and
 * moving the focus by key or pad. Each test opens a TestLoop, builds canvases with Hand.Make and
 * acts through a Hand, which sets device state and runs the frames in which the controls react.
 * Reports are collected in counters or lists, so a test sees both that something was told and how
 * often. Positions count from the middle of the parent, which for a screen canvas of 1280 by 720
 * is (640, 360).
 */
using System.Numerics;

namespace Vorn.Engine.Tests;

public class ControlTests
{
    [Fact]
    public void ButtonsObeyOrderGroupsAndWhatCoversThem()
    {
        using var test = new TestLoop();
        var hand = new Hand(() => test.Frames());
        var below = Canvas.Create("Below");
        var above = Canvas.Create("Above", order: 2);
        var button = Hand.Make<Button>(below.Transform, "Button", default, new(200, 72));
        var clicks = 0;
        button.Clicked.Add(() => clicks++);
        hand.Press(button);
        Assert.Equal(1, clicks);

        // The veil covers the whole screen on a higher canvas, but an image lets the pointer
        // through until CatchesPointer is set.
        var veil = Hand.Make<Image>(above.Transform, "Veil", default, new(1280, 720));
        hand.Press(button);
        Assert.Equal(2, clicks);
        veil.CatchesPointer = true;
        hand.Press(button);
        Assert.Equal(2, clicks);
        // A group that does not block the pointer overrules the CatchesPointer of the image it
        // sits on. The veil stays open this way for the rest of the test.
        veil.Entity.Add<CanvasGroup>().BlocksPointer = false;
        hand.Press(button);
        Assert.Equal(3, clicks);

        // A group that is switched off between press and release takes the click away.
        var group = below.Entity.Add<CanvasGroup>();
        Input.Devices.Set(MouseButton.Left, true);
        test.Frames();
        Assert.Equal(ControlState.Pressed, button.State);
        Input.Devices.Set(MouseButton.Left, false);
        group.Interactable = false;
        test.Frames();
        Assert.Equal((3, ControlState.Off), (clicks, button.State));
        group.Interactable = true;

        // Released beside it, it is no click; two fingers that tap between two frames are two.
        Input.Devices.Set(MouseButton.Left, true);
        test.Frames();
        Input.Devices.MoveMouseTo(new(5, 5));
        Input.Devices.Set(MouseButton.Left, false);
        test.Frames();
        Assert.Equal(3, clicks);
        foreach (var finger in (int[])[1, 2])
        {
            Input.Devices.SetFinger(finger, new(640, 360), true);
            Input.Devices.SetFinger(finger, new(640, 360), false);
        }
        // Both taps began and ended before this point, each with its own finger, so they count as
        // two clicks on the button: 3 + 2 = 5.
        test.Frames(2);
        Assert.Equal(5, clicks);
    }

    [Fact]
    public void ValuesChangeByHandAndReportOnce()
    {
        using var test = new TestLoop();
        var hand = new Hand(() => test.Frames());
        var canvas = Canvas.Create("Canvas").Transform;
        var told = new List<string>();
        var toggle = Hand.Make<Toggle>(canvas, "Toggle", new(0, 200), new(96, 52));
        toggle.Changed.Add(on => told.Add($"{on}"));
        hand.Press(toggle);
        // Neither line reports: the first sets the value the toggle already has, the second
        // changes it silently. It is off again when the keys follow, so Space tells True and Enter
        // tells False.
        toggle.IsOn = true;
        toggle.SetSilently(false);
        Focus.LeadTo(toggle);
        hand.Tap(Key.Space, Key.Enter);
        Assert.Equal(["True", "True", "False"], told);
        told.Clear();

        var slider = Hand.Make<Slider>(canvas, "Slider", default, new(246, 64));
        slider.Changed.Add(value => told.Add($"{value * 100:0}"));
        // Pressing the middle already sets 50. The 50 pixels to the right add 25, so the full way
        // is 200 pixels, less than the 246 of the slider's width. Letting go reports nothing more.
        hand.Drag(new(640, 360), new(690, 360));
        Assert.Equal(["50", "75"], told);
        told.Clear();

        var dropdown = Hand.Make<Dropdown>(canvas, "Dropdown", new(0, -100), new(300, 64));
        dropdown.SetOptions(Enumerable.Range(2000, 30).Select(year => $"{year}"));
        dropdown.Changed.Add(at => told.Add($"{at}"));
        hand.Press(dropdown);
        Assert.True(dropdown.IsOpen);
        // The open list is found through its ScrollView; row 2 is the third option, 2000 + 2.
        hand.Press(Life.FindFirst<ScrollView>()!.GetAllInChildren<ListRow>()[2]);
        Assert.Equal((2, "2002", false), (dropdown.Value, dropdown.Text, dropdown.IsOpen));
        hand.Press(dropdown);
        // A press outside closes the list without choosing, which is why a single report is
        // expected below.
        hand.Press(new Vector2(10, 10));
        Assert.False(dropdown.IsOpen);
        Assert.Equal(["2"], told);
    }

    [Fact]
    public void FieldsAreTypedIntoAndKeepTheKeysToThemselves()
    {
        using var test = new TestLoop();
        var hand = new Hand(() => test.Frames());
        var canvas = Canvas.Create("Canvas").Transform;
        var field = Hand.Make<TextField>(canvas, "Field", default, new(300, 64));
        var next = Hand.Make<TextField>(canvas, "Next", new(0, -100), new(300, 64));
        var menu = InputAction.Create("Menu", "Pawn", "Key.M", "Key.Enter");
        var told = new List<string>();
        field.Changed.Add(told.Add);
        field.Ended.Add(text => told.Add("end " + text));
        // Answering '\0' drops the letter; any other answer is written in its place.
        field.Filter += (_, _, letter) => letter == 'x' ? '\0' : char.ToUpperInvariant(letter);

        hand.Press(field);
        // Nobody would see the last two.
        hand.Type("mixka李😀");
        Input.Devices.Set(Key.M, true);
        test.Frames();
        // M is bound to the menu, yet the field with the focus keeps it.
        Assert.False(menu.WasPressed);
        Input.Devices.Set(Key.M, false);
        // From the end of MIKA, Left goes before the A and Backspace takes the K: MIA. Home and
        // Delete then take the M: IA.
        hand.Tap(Key.Left, Key.Backspace, Key.Home, Key.Delete);
        Assert.Equal("IA", field.Text);
        Input.Devices.Set(Key.LeftControl, true);
        // The first paste replaces the selected IA with itself and is not reported; the second
        // appends and gives IAIA.
        hand.Tap(Key.A, Key.C, Key.V, Key.V);
        Assert.Equal("IAIA", field.Text);

        // AltGr on Windows.
        Input.Devices.Set(Key.RightAlt, true);
        hand.Type("@");
        Assert.Equal("IAIA@", field.Text);
        Input.Devices.Set(Key.RightAlt, false);
        Input.Devices.Set(Key.LeftControl, false);
        hand.Tap(Key.Backspace);

        Input.Devices.Set(Key.Enter, true);
        test.Frames();
        // Enter is bound to the menu too. The press that ends the field must not also open the
        // menu in the same frame.
        Assert.False(menu.WasPressed);
        Assert.False(field.HasFocus);
        Assert.Equal(["MIKA", "MIA", "IA", "IAIA", "IAIA@", "IAIA", "end IAIA"], told);
        Input.Devices.Set(Key.Enter, false);
        test.Frames(2);
        Input.Devices.Set(Key.M, true);
        test.Frames();
        Assert.True(menu.WasPressed);

        hand.Press(field);
        hand.Tap(Key.Tab);
        Assert.True(next.HasFocus);
        next.Kind = TextKind.Number;
        // A number field drops the letters and keeps the digits, so a1b2 leaves 12.
        hand.Type("a1b2");
        Assert.Equal("12", next.Text);
        // The pad and the arrow keys move the focus by position: the second field lies 100 below
        // the first.
        Input.Devices.Set(PadButton.Up, true);
        test.Frames();
        Assert.True(field.HasFocus);
        hand.Tap(Key.Down);
        Assert.True(next.HasFocus);
    }

    [Fact]
    public void AFieldSaysThatItCannotTakeALetterUntilItTakesOne()
    {
        using var test = new TestLoop();
        var hand = new Hand(() => test.Frames());
        var canvas = Canvas.Create("Canvas");
        // Small and in the lower right corner: there is room only above it and to the left.
        var field = Hand.Make<TextField>(canvas.Transform, "Page", new(590, -320), new(84, 64));
        var refusals = 0;
        field.Refused.Add(() => refusals++);

        hand.Press(field);
        hand.Type("李");
        // A second refusal in a row keeps the same note and is not counted again.
        hand.Type("علي");
        var note = canvas.Entity.GetAllInChildren<Label>().Single();
        var (place, size) = (Hand.Center(note.Rect), note.Rect.ActualSize);
        // The note must end before the right edge of the window and begin above the field, whose
        // upper edge is half its height, 32, over its center.
        Assert.True(place.X + size.X / 2 <= Screen.Width && place.Y - size.Y / 2 >= Hand.Center(field.Rect).Y + 32);
        Assert.Equal(("", 1), (field.Text, refusals));

        hand.Type("A");
        Assert.Empty(canvas.Entity.GetAllInChildren<Label>());
        // Pasted: a sign that only directs the writing is no letter that somebody misses.
        hand.Type("na\u202a");
        Assert.Empty(canvas.Entity.GetAllInChildren<Label>());
        // The b is taken and the letter after it refused in the same frame, so the note is back
        // and counts as a new refusal.
        hand.Type("b李");
        Assert.Single(canvas.Entity.GetAllInChildren<Label>());
        Assert.Equal(("Anab", 2), (field.Text, refusals));
        // Nobody is told to try letters where only numbers are taken.
        hand.Type("1");
        field.Kind = TextKind.Number;
        hand.Type("C");
        Assert.DoesNotContain("ABC", canvas.Entity.GetAllInChildren<Label>().Single().Text);
        hand.Press(new Vector2(10, 10));
        Assert.Empty(canvas.Entity.GetAllInChildren<Label>());
    }

    [Fact]
    public void APopupTakesTheFocusAndGivesItBack()
    {
        using var test = new TestLoop();
        var hand = new Hand(() => test.Frames());
        var leave = Hand.Make<Button>(Canvas.Create("Settings").Transform, "Leave", default, new(200, 72));
        var popup = Canvas.Create("Popup", 1);
        popup.Entity.SetActive(false);
        // Without a veil that catches the pointer, the buttons of the canvas below could still be
        // reached.
        Hand.Make<Image>(popup.Transform, "Veil", default, new(1280, 720)).CatchesPointer = true;
        var stay = Hand.Make<Button>(popup.Transform, "Stay", new(0, 60), new(200, 72));
        leave.Clicked.Add(() => popup.Entity.SetActive(true));
        stay.Clicked.Add(() => popup.Entity.SetActive(false));
        test.Frames(2);

        hand.Tap(Key.Down);
        Assert.True(leave.HasFocus);
        // Moving the focus is no confirmation. Enter is one in the frame in which it presses the
        // focused button, so other code can tell that the key is used up.
        Assert.False(Focus.TookConfirmation);
        Input.Devices.Set(Key.Enter, true);
        test.Frames();
        Assert.True(Focus.TookConfirmation);
        Input.Devices.Set(Key.Enter, false);
        test.Frames(2);
        // Two frames let the popup wake up and take the focus from the button that opened it.
        Assert.True(stay.HasFocus && popup.Entity.Active);
        hand.Tap(Key.Enter);
        test.Frames(2);
        Assert.True(leave.HasFocus && !popup.Entity.Active);

        // Whoever was typing goes on after the popup, not below it.
        var field = Hand.Make<TextField>(leave.Transform.Parent!, "Name", new(0, -200), new(200, 64));
        test.Frames(2);
        hand.Press(field);
        hand.Type("a");
        popup.Entity.SetActive(true);
        test.Frames(2);
        // Typed while the popup is open, the b reaches no field. After the popup has closed, the c
        // goes on behind the a without another click on the field.
        hand.Type("b");
        hand.Press(stay);
        test.Frames(2);
        hand.Type("c");
        Assert.Equal("ac", field.Text);
    }

    [Fact]
    public void KeysReachWhatThePointerCouldAndScrollToIt()
    {
        using var test = new TestLoop();
        var hand = new Hand(() => test.Frames());
        var canvas = Canvas.Create("Canvas").Transform;
        var view = Hand.Make<ScrollView>(canvas, "List", new(-300, 0), new(300, 200));
        // Eight rows of 100 in a view of 200 leave 600 to scroll; a VerticalPosition of 0 is the
        // top and 1 the bottom.
        var column = Hand.Make<LayoutGroup>(view.Transform, "Rows", default, new(300, 800));
        column.Flow = LayoutFlow.Column;
        view.Content = column.Get<UiRect>();
        var rows = Enumerable.Range(0, 8).Select(i => Hand.Make<Button>(column.Transform, $"Row{i}", default, new(300, 100))).ToList();
        var go = Hand.Make<Button>(canvas, "Go", new(300, 0), new(200, 72));
        go.Paint = "go";
        var pressed = 0;
        go.Clicked.Add(() => pressed++);
        // This slider lies between the list and the button but only shows a value, so the focus
        // has to pass over it.
        Hand.Make<Slider>(canvas, "Progress", default, new(100, 24)).ShowsOnly = true;
        test.Frames(2);

        hand.Tap(Key.Right);
        Assert.True(go.HasFocus && Focus.ShowsRing);
        // Two keys in neighbouring frames are expected to make one click on this button.
        hand.Tap(Key.Space, Key.Enter);
        Assert.Equal(1, pressed);
        hand.Tap(Key.Left);
        Assert.Contains(Focus.Current, rows);
        // Eight steps are more than any row needs to reach the last one; the surplus must not
        // carry the focus out of the list.
        for (var i = 0; i < 8; i++)
            hand.Tap(Key.Down);
        Assert.True(rows[7].HasFocus);
        Assert.Equal(1, view.VerticalPosition, 0.001f);

        // Dragging scrolls and presses nothing; the wheel scrolls too.
        var clicks = 0;
        foreach (var row in rows)
            row.Clicked.Add(() => clicks++);
        // Dragging 60 down moves the content along: 60 of 600 is a tenth, from 1 to about 0.9. The
        // range leaves room for movement after the release.
        hand.Drag(new(340, 300), new(340, 240));
        Assert.Equal(0, clicks);
        Assert.InRange(view.VerticalPosition, 0.5f, 0.95f);
        var before = view.VerticalPosition;
        Input.Devices.Scroll(new(0, 1));
        test.Frames();
        Assert.True(view.VerticalPosition < before);

        // What a popup covers is out of reach.
        var popup = Canvas.Create("Popup", order: 5).Transform;
        Hand.Make<Image>(popup, "Veil", default, new(1280, 720)).CatchesPointer = true;
        var answer = Hand.Make<Button>(popup, "Answer", default, new(200, 72));
        // However often Tab is pressed, the focus can only land on the one button that the veil
        // does not cover.
        hand.Tap(Key.Tab, Key.Tab, Key.Tab);
        Assert.True(answer.HasFocus);
    }

    [Fact]
    public void ButtonsInTheWorldArePressedWhereTheCameraSeesThem()
    {
        using var test = new TestLoop();
        var hand = new Hand(() => test.Frames());
        var camera = new Entity("Camera").Add<Camera>();
        camera.Transform.Place(new(0, 0, -5), Angles.ToRotation(0, 20, 0));
        var sign = Canvas.Create("Sign", kind: CanvasKind.World);
        // One canvas unit becomes a hundredth of a world unit, so the button is 1 wide and 0.5
        // high.
        sign.Transform.LocalScale = new(0.01f);
        sign.Transform.Place(new(3, 1, 1), Angles.ToRotation(0, 30, 0));
        var button = Hand.Make<Button>(sign.Transform, "Button", new(40, 0), new(100, 50));
        var clicks = 0;
        button.Clicked.Add(() => clicks++);
        // Camera and sign are turned by different angles, so a mistake in either projection would
        // make the click miss. The second press, 100 pixels to the left, has to miss.
        var seen = camera.WorldToScreen(button.Rect.WorldCenter);
        hand.Press(new Vector2(seen.X, seen.Y));
        hand.Press(new Vector2(seen.X - 100, seen.Y));
        Assert.Equal(1, clicks);
    }
}
