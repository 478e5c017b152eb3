using Raylib_cs;

namespace Vorn.Engine;

/// <summary>The desktop's clipboard; without a window, one of our own.</summary>
public static class Clipboard
{
    private static string _text = "";

    public static string Text
    {
        get => Raylib.IsWindowReady() ? Raylib.GetClipboardText_() : _text;
        set
        {
            _text = value;
            if (Raylib.IsWindowReady())
                Raylib.SetClipboardText(value);
        }
    }
}
