using System.Numerics;

namespace Vorn.Engine;

/// <summary>The picture's size in real pixels. The window sets it; without one it is what a test says.</summary>
public static class Screen
{
    public static int Width => Here.Width;
    public static int Height => Here.Height;
    public static Vector2 Size => new(Width, Height);

    /// <summary>How fine its pixels are: what a finger does counts in inches.</summary>
    public static float DotsPerInch { get => Here.DotsPerInch; set => Here.DotsPerInch = value; }

    public static event Action? Resized { add => Here.Resized += value; remove => Here.Resized -= value; }

    private static State Here => GameLoop.Current.GetLasting<State>();

    public static void SetSize(int width, int height)
    {
        (width, height) = (Math.Max(1, width), Math.Max(1, height));
        if ((width, height) == (Width, Height))
            return;
        (Here.Width, Here.Height) = (width, height);
        Here.Resized?.Invoke();
    }

    private sealed class State
    {
        public int Width = 1280, Height = 720;
        public float DotsPerInch = 96;
        public Action? Resized;
    }
}
