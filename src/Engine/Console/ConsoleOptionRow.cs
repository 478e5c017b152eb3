namespace Vorn.Engine;

/// <summary>One option with the control that fits its value, and the pin that keeps it on the screen.</summary>
internal static class ConsoleOptionRow
{
    private const float Height = 64, Control = 210;

    public static void Add(Transform list, ConsoleOption option, DeveloperConsole console, List<Action> readings)
    {
        var row = ConsoleParts.Add<UiRect>(list, "top left", default, new(0, Height)).Transform;
        var pin = ConsoleParts.Add<Button>(row, "left", default, new(44));
        pin.Paint = console.IsPinned(option) ? "sun" : "plain";
        pin.Clicked.Add(() => TogglePin(console, option));
        ConsoleParts.Icon(pin, "pin", 26);

        var name = ConsoleParts.Add<Label>(row, "stretch", new((58 - Control - 12) / 2, 0), new(-58 - Control - 12, 0));
        (name.Text, name.Size, name.Align, name.Overflow, name.ReadsMarks) = (option.Title, "small", "left", TextOverflow.Shrink, false);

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
            AddField(row, option, readings);
    }

    private static void TogglePin(DeveloperConsole console, ConsoleOption option)
    {
        if (console.IsPinned(option))
            console.Unpin(option.Name);
        else
            console.PinByName(option.Name);
    }

    private static void AddButton(Transform row, Action run)
    {
        var button = ConsoleParts.Add<Button>(row, "right", default, new(96, 52));
        button.Paint = "go";
        button.Clicked.Add(run);
        ConsoleParts.Icon(button, "play", 30);
    }

    private static void AddSwitch(Transform row, ConsoleOption option, List<Action> readings)
    {
        var toggle = ConsoleParts.Add<Toggle>(row, "right", default, new(96, 52));
        toggle.Changed.Add(on => option.Write(on));
        readings.Add(() => toggle.SetSilently((bool)option.Get!()!));
    }

    private static void AddSlider(Transform row, ConsoleOption option, List<Action> readings)
    {
        var slider = ConsoleParts.Add<Slider>(row, "right", new(-58, 0), new(Control - 58, Height));
        (slider.Least, slider.Most) = ((float)option.Least, (float)option.Most);
        slider.IsWhole = option.Type != typeof(float) && option.Type != typeof(double);
        slider.Changed.Add(value => option.Write(value));
        readings.Add(() => slider.SetSilently(Convert.ToSingle(option.Get!(), System.Globalization.CultureInfo.InvariantCulture)));
        Follow(ConsoleParts.Add<Label>(row, "right", default, new(54, Height)), option, readings);
    }

    private static void AddStepper(Transform row, ConsoleOption option, List<Action> readings)
    {
        Follow(ConsoleParts.Add<Label>(row, "right", new(-54, 0), new(Control - 108, Height)), option, readings).Align = "center";
        foreach (var (icon, way, place) in new[] { ("minus", -1, 54 - Control), ("plus", 1, 0f) })
        {
            var button = ConsoleParts.Add<Button>(row, "right", new(place, 0), new(50));
            button.Clicked.Add(() => option.Write(Convert.ToDouble(option.Get!(), System.Globalization.CultureInfo.InvariantCulture) + way * option.Step));
            ConsoleParts.Icon(button, icon, 28);
        }
    }

    private static void AddChoice(Transform row, ConsoleOption option, List<Action> readings)
    {
        var names = Enum.GetNames(option.Type!);
        var choice = ConsoleParts.Add<Dropdown>(row, "right", default, new(Control, 56));
        choice.SetOptions(names);
        choice.Changed.Add(at => option.Write(names[at]));
        readings.Add(() => choice.SetSilently(Array.IndexOf(names, option.Text)));
    }

    private static void AddField(Transform row, ConsoleOption option, List<Action> readings)
    {
        var field = ConsoleParts.Add<TextField>(row, "right", default, new(Control, 56));
        field.Ended.Add(text => option.Write(text));
        readings.Add(() =>
        {
            if (!field.HasFocus)
                field.SetSilently(option.Get!() as string ?? "");
        });
    }

    private static Label Follow(Label label, ConsoleOption option, List<Action> readings)
    {
        (label.Size, label.Font, label.Align, label.Overflow, label.ReadsMarks) = ("small", Font.Bold, "right", TextOverflow.Cut, false);
        readings.Add(() => label.Text = option.Text);
        return label;
    }
}
