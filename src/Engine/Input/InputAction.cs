using System.Numerics;

namespace Vorn.Engine;

/// <summary>A group of actions that is switched on and off as a whole.</summary>
public sealed class InputMap(string name)
{
    public string Name { get; } = name;
    public bool Enabled { get; set; } = true;
}

/// <summary>
/// Something the player can do, whatever the device. Bindings are written as <c>Key.E</c>, <c>Mouse.Left</c>, <c>Pad.South</c>,
/// and for two axes <c>Keys.W.A.S.D</c> (up, left, down, right), <c>Stick.Left</c> or <c>Mouse.Delta</c>.
/// </summary>
public sealed class InputAction : Asset
{
    [Authored] private string Map = "";
    [Authored] private List<Binding> Bindings = [];

    public static InputAction Create(string name, string map, params IEnumerable<string> bindings) =>
        new() { Name = name, Map = map, Bindings = [.. bindings.Select(static text => Binding.Parse(text))] };

    /// <summary>The action's own switch; its map has another one.</summary>
    [Authored] public bool Enabled { get; set; } = true;

    public bool IsEnabled => Enabled && Input.Map(Map).Enabled;

    /// <summary>True for one frame. An action that is switched off reads as not pressed, not held and zero.</summary>
    public bool WasPressed => IsEnabled && Bindings.Exists(static binding => binding.WasPressed);

    public bool IsHeld => IsEnabled && Bindings.Exists(static binding => binding.IsHeld);

    /// <summary>The first binding that says anything. Two keys at once give 0.71 on each axis.</summary>
    public Vector2 Value
    {
        get
        {
            if (IsEnabled)
                foreach (var binding in Bindings)
                    if (binding.Value is var value && value != default)
                        return value;
            return default;
        }
    }
}
