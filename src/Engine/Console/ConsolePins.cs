/*
 * Keeps a strip of pinned options on the screen, independent of the panel. OnFrame compares the
 * console's Version with the one last built and lets Fill replace the children when they differ;
 * between rebuilds it only runs the delegates in _readings. Clicks go straight to the option, and
 * the new value appears with a later reading.
 */
using System.Numerics;

namespace Vorn.Engine;

/// <summary>Pinned options at the right edge of the screen, there also while the panel is closed.</summary>
internal sealed class ConsolePins : Component
{
    private const int Order = 29_000;
    private const float Width = 300, Height = 44, Gap = 8;
    private const double SecondsBetweenReadings = 0.1;

    private readonly List<Action> _readings = [];
    private DeveloperConsole _console = null!;
    /// <summary>
    /// The console's Version starts at 0, so -1 makes the first frame fill the strip.
    /// </summary>
    private int _version = -1;
    private double _read;

    public static ConsolePins Create(DeveloperConsole console)
    {
        var canvas = Canvas.Create("Pinned options", Order).Entity;
        Life.KeepAcrossScenes(canvas);
        var pins = canvas.Add<ConsolePins>();
        pins._console = console;
        return pins;
    }

    protected internal override void OnFrame()
    {
        if (_version != _console.Version)
            Fill();
        if (Time.RealNow - _read < SecondsBetweenReadings)
            return;
        _read = Time.RealNow;
        foreach (var reading in _readings)
            Guard.Call(reading);
    }

    private void Fill()
    {
        _version = _console.Version;
        // Makes a reading due at once, so new labels need not wait out the interval.
        _read = 0;
        _readings.Clear();
        // Copied first, because destroying entities may change the children during the loop.
        foreach (var old in Transform.Children.ToArray())
        {
            old.Entity.SetActive(false);
            Life.Destroy(old.Entity);
        }
        var y = 0f;
        // Pins are names, so several categories may offer a match; the first in the console's
        // order is shown, the same one that Find returns.
        foreach (var option in _console.All.Where(_console.IsPinned).DistinctBy(static option => option.Name))
        {
            Add(option, new(-12, y));
            // Places run downwards in steps of 52: 0, -52, -104.
            y -= Height + Gap;
        }
    }

    private void Add(ConsoleOption option, Vector2 place)
    {
        // Only actions and switches that can be set react to a click; other options get a plain
        // chip that lets the pointer through.
        var isPressed = option.Run != null || option.Set != null && option.Type == typeof(bool);
        Graphic ground = isPressed ? ConsoleParts.Add<Button>(Transform, "right", place, new(Width, Height)) : ConsoleParts.Add<Surface>(Transform, "right", place, new(Width, Height));
        if (ground is Surface chip)
            (chip.Look, chip.CatchesPointer) = (SurfaceLook.Chip, false);
        if (ground is Button button)
            button.Clicked.Add(option.Run ?? (() => option.Write(!(bool)option.Get!()!)));
        var color = isPressed ? Palette.Ink : Color.White;
        ConsoleParts.Word(ground, option.Title, "tiny", Font.Medium, 18, "left", color);
        // Without Get there is no value to show, as with an option that is only run.
        if (option.Get == null)
            return;
        var value = ConsoleParts.Word(ground, "", "tiny", Font.Bold, 18, "right", color);
        _readings.Add(() => value.Text = option.Get() is bool on ? on ? "on" : "off" : option.Text);
    }
}
