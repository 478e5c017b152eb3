/*
 * Builds one list row for a ConsoleOption: a pin, the title and a control picked by what the
 * option can do. Add picks the control, and its helper wires both directions: the control's event
 * writes through option.Write, and a delegate put into readings copies the current value back. The
 * caller owns readings and must run it to keep the row up to date. Nothing is kept here between
 * calls.
 */
using System.Globalization;
using System.Numerics;

namespace Vorn.Engine;

/// <summary>One option with the control that fits its value, and the pin that keeps it on the screen.</summary>
internal static class ConsoleOptionRow
{
    private const float Height = 52, Control = 210, Small = 88;

    public static void Add(Transform list, ConsoleOption option, DeveloperConsole console, List<Action> readings)
    {
        var row = ConsoleParts.Add<UiRect>(list, "top left", default, new(0, Height)).Transform;
        var pin = ConsoleParts.Add<Button>(row, "left", default, new(40));
        pin.Paint = console.IsPinned(option) ? "sun" : "plain";
        pin.Clicked.Add(() => TogglePin(console, option));
        ConsoleParts.Icon(pin, "pin", 24);

        var control = option.Run != null || option.Type == typeof(bool) ? Small : Control;
        // Leaves 54 on the left for the pin and the control's width plus 12 on the right. For a
        // control of 210 the size is -276 and the shift -84, so 138 - 84 = 54 and 138 + 84 = 222
        // stay free.
        var name = ConsoleParts.Add<Label>(row, "stretch", new((54 - control - 12) / 2, 0), new(-54 - control - 12, 0));
        (name.Text, name.Size, name.Align, name.Overflow, name.ReadsMarks) = (option.Title, "small", "left", TextOverflow.Shrink, false);

        // The order matters: options without Set must leave before the branches that write. A
        // slider needs two finite ends, so a number with an open end gets the stepper.
        if (option.Run != null)
            AddButton(row, option.Run);
        else if (option.Set == null)
            Follow(ConsoleParts.Add<Label>(row, "right", default, new(Control, Height)), option, readings);
        else if (option.Type == typeof(bool))
            AddSwitch(row, option, readings);
        else if (option.IsNumber && double.IsFinite(option.Least) && double.IsFinite(option.Most))
            AddSlider(row, option, readings);
        else if (option.IsNumber)
            AddStepper(row, option, readings);
        else if (option.Type!.IsEnum)
            AddChoice(row, option, readings);
        else
            AddField(row, option, readings, default, new(Control, 48));
    }

    /// <summary>
    /// Pins go by name, so options of the same name in other categories change too. This raises the
    /// console's Version, upon which the panel rebuilds the row with its new paint.
    /// </summary>
    private static void TogglePin(DeveloperConsole console, ConsoleOption option)
    {
        if (console.IsPinned(option))
            console.Unpin(option.Name);
        else
            console.PinByName(option.Name);
    }

    private static void AddButton(Transform row, Action run)
    {
        var button = ConsoleParts.Add<Button>(row, "right", default, new(Small, 46));
        button.Paint = "go";
        button.Clicked.Add(run);
        ConsoleParts.Icon(button, "play", 26);
    }

    private static void AddSwitch(Transform row, ConsoleOption option, List<Action> readings)
    {
        var toggle = ConsoleParts.Add<Toggle>(row, "right", default, new(Small, 46));
        toggle.Changed.Add(on => option.Write(on));
        readings.Add(() => toggle.SetSilently((bool)option.Get!()!));
    }

    private static void AddSlider(Transform row, ConsoleOption option, List<Action> readings)
    {
        var slider = ConsoleParts.Add<Slider>(row, "right", new(-58, 0), new(Control - 58, Height));
        (slider.Least, slider.Most) = ((float)option.Least, (float)option.Most);
        slider.IsWhole = option.Type != typeof(float) && option.Type != typeof(double);
        slider.Changed.Add(value => option.Write(value));
        // Get returns a box of the option's own type, and unboxing an int as a float would throw,
        // hence the conversion.
        readings.Add(() => slider.SetSilently(Convert.ToSingle(option.Get!(), CultureInfo.InvariantCulture)));
        Follow(ConsoleParts.Add<Label>(row, "right", default, new(54, Height)), option, readings);
    }

    /// <summary>Typed, or a step up or down.</summary>
    private static void AddStepper(Transform row, ConsoleOption option, List<Action> readings)
    {
        // The field keeps 210 - 92 = 118 between the buttons; minus is shifted by 42 - 210 = -168,
        // so that its left edge lies at 210.
        const float button = 42, gap = 4;
        AddField(row, option, readings, new(-button - gap, 0), new(Control - 2 * (button + gap), 46));
        foreach (var (icon, way, place) in new[] { ("minus", -1, button - Control), ("plus", 1, 0f) })
        {
            var step = ConsoleParts.Add<Button>(row, "right", new(place, 0), new(button, 46));
            // Starts from the present value, not from the text in the field; Write keeps the sum
            // between the ends.
            step.Clicked.Add(() => option.Write(Convert.ToDouble(option.Get!(), CultureInfo.InvariantCulture) + way * option.Step));
            ConsoleParts.Icon(step, icon, 26);
        }
    }

    private static void AddChoice(Transform row, ConsoleOption option, List<Action> readings)
    {
        var names = Enum.GetNames(option.Type!);
        var choice = ConsoleParts.Add<Dropdown>(row, "right", default, new(Control, 48));
        choice.SetOptions(names);
        choice.Changed.Add(at => option.Write(names[at]));
        // An enum value without a name of its own is not found and gives -1.
        readings.Add(() => choice.SetSilently(Array.IndexOf(names, option.Text)));
    }

    private static void AddField(Transform row, ConsoleOption option, List<Action> readings, Vector2 place, Vector2 size)
    {
        var field = ConsoleParts.Add<TextField>(row, "right", place, size);
        field.Ended.Add(text =>
        {
            // Unchanged text is not written because it may be rounded: 0.12345 shows as 0.123, and
            // merely leaving the field would store that. Text that is no number is dropped.
            if (text != Shown() && (!option.IsNumber || double.TryParse(text, CultureInfo.InvariantCulture, out _)))
                option.Write(text);
        });
        // A reading must not overwrite what is being typed.
        readings.Add(() =>
        {
            if (!field.HasFocus)
                field.SetSilently(Shown());
        });

        string Shown() => option.IsNumber ? option.Text : option.Get!() as string ?? "";
    }

    private static Label Follow(Label label, ConsoleOption option, List<Action> readings)
    {
        (label.Size, label.Font, label.Align, label.Overflow, label.ReadsMarks) = ("small", Font.Bold, "right", TextOverflow.Cut, false);
        readings.Add(() => label.Text = option.Text);
        return label;
    }
}
