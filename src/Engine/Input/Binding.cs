/*
 * Turns dotted texts such as "Mouse.Delta" into records that read Input whenever they are asked.
 * Parse chooses the record by the first part and the number of parts, and Named turns the rest
 * into enum values. The records keep only which key, button or stick they watch.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Vorn.Engine;

/// <summary>One way to give an action its value.</summary>
internal abstract record Binding : IParsable<Binding>
{
    /// <summary>Sticks rest a little beside their middle.</summary>
    private const float StickRest = 0.15f;

    public virtual bool WasPressed => false;
    /// <summary>
    /// Serves records that compute Value themselves. Those that derive Value from IsHeld must
    /// override this, or the two would call each other without end.
    /// </summary>
    public virtual bool IsHeld => Value != default;
    public virtual Vector2 Value => default;

    public static Binding Parse(string text, IFormatProvider? provider = null)
    {
        var parts = text.Split('.');
        // "Mouse.Delta" has to stand before the general mouse case, which would look for a button
        // named Delta. Four keys are read in the order up, left, down, right.
        return parts switch
        {
            ["Key", var key] => new OneKey(Named<Key>(key, text)),
            ["Keys", var up, var left, var down, var right] =>
                new FourKeys(Named<Key>(up, text), Named<Key>(left, text), Named<Key>(down, text), Named<Key>(right, text)),
            ["Mouse", "Delta"] => new MouseMovement(),
            ["Mouse", var button] => new OneMouseButton(Named<MouseButton>(button, text)),
            ["Pad", var button] => new OnePadButton(Named<PadButton>(button, text)),
            ["Stick", var stick] => new OneStick(Named<PadStick>(stick, text)),
            _ => throw new FormatException($"'{text}' is no input binding."),
        };
    }

    /// <summary>
    /// Null is read as empty text, which matches no pattern and gives false. Only FormatException
    /// is caught, the one that Parse and Named throw for bad text.
    /// </summary>
    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, [MaybeNullWhen(false)] out Binding binding)
    {
        try
        {
            binding = Parse(text ?? "");
            return true;
        }
        catch (FormatException)
        {
            binding = null;
            return false;
        }
    }

    /// <summary>
    /// Upper and lower case matter. The whole text is passed along just for the message.
    /// </summary>
    private static T Named<T>(string name, string text) where T : struct, Enum =>
        Enum.TryParse<T>(name, out var value) ? value : throw new FormatException($"'{text}': there is no {typeof(T).Name} {name}{Spelling.Suggest(name, Enum.GetNames<T>())}.");

    /// <summary>
    /// A held button counts as a full push along X, so it can be read like a stick.
    /// </summary>
    private static Vector2 Full(bool held) => held ? Vector2.UnitX : default;

    private sealed record OneKey(Key Key) : Binding
    {
        public override bool WasPressed => !Input.KeyboardTaken && Input.WasPressed(Key);
        public override bool IsHeld => !Input.KeyboardTaken && Input.IsHeld(Key);
        public override Vector2 Value => Full(IsHeld);
    }

    private sealed record FourKeys(Key Up, Key Left, Key Down, Key Right) : Binding
    {
        public override bool WasPressed =>
            !Input.KeyboardTaken && (Input.WasPressed(Up) || Input.WasPressed(Left) || Input.WasPressed(Down) || Input.WasPressed(Right));

        public override Vector2 Value
        {
            get
            {
                if (Input.KeyboardTaken)
                    return default;
                // Opposite keys cancel out, which also makes IsHeld false. Up and right give (1,
                // 1), shortened to (0.71, 0.71) so that diagonals are no stronger. Zero is
                // returned as it is, because normalizing it gives NaN.
                var way = new Vector2(One(Right) - One(Left), One(Up) - One(Down));
                return way == default ? way : Vector2.Normalize(way);
            }
        }

        private static float One(Key key) => Input.IsHeld(key) ? 1 : 0;
    }

    private sealed record OneMouseButton(MouseButton Button) : Binding
    {
        public override bool WasPressed => Input.WasPressed(Button);
        public override bool IsHeld => Input.IsHeld(Button);
        public override Vector2 Value => Full(IsHeld);
    }

    private sealed record OnePadButton(PadButton Button) : Binding
    {
        public override bool WasPressed => Input.WasPressed(Button);
        public override bool IsHeld => Input.IsHeld(Button);
        public override Vector2 Value => Full(IsHeld);
    }

    private sealed record OneStick(PadStick Stick) : Binding
    {
        /// <summary>
        /// The length decides, not each axis: (0.1, 0.1) is 0.14 long and becomes zero, (0.12,
        /// 0.12) is 0.17 long and passes unscaled.
        /// </summary>
        public override Vector2 Value => Input.Stick(Stick) is var value && value.Length() > StickRest ? value : default;
    }

    private sealed record MouseMovement : Binding
    {
        /// <summary>
        /// Through the base, IsHeld is true while this is not zero; WasPressed stays false.
        /// </summary>
        public override Vector2 Value => Input.MouseDelta;
    }
}
