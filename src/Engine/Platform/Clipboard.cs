/*
 * Goes through Raylib while a window is ready; each set also keeps a copy in the loop's lasting
 * state, which get returns while no window is ready.
 */
using Raylib_cs;

namespace Vorn.Engine;

/// <summary>The desktop's clipboard; without a window, one of our own.</summary>
public static class Clipboard
{
    private static State Own => GameLoop.Current.GetLasting<State>();

    public static string Text
    {
        get => Raylib.IsWindowReady() ? Raylib.GetClipboardText_() : Own.Text;
        set
        {
            Own.Text = value;
            if (Raylib.IsWindowReady())
                Raylib.SetClipboardText(value);
        }
    }

    private sealed class State
    {
        public string Text = "";
    }
}
