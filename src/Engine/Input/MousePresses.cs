using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vorn.Engine;

/// <summary>
/// Counts how often the left mouse button went down in the window. The window's library only knows whether it is down after
/// a poll, and the tap of a touchpad is over by then. So this hears the system's events on their way to the library.
/// </summary>
internal static unsafe partial class MousePresses
{
    /// <summary>For whom the events are.</summary>
    private static nint _library;

    /// <summary>Since the start. What was counted before a poll, the library has seen or missed after it.</summary>
    public static int Count { get; private set; }

    /// <summary>For a window that has just opened. Where it can't be done, very short taps stay unseen.</summary>
    public static void Listen()
    {
        const int ButtonPress = 4, WindowProcedure = -4;
        try
        {
            if (OperatingSystem.IsLinux() && GetDisplay() is not 0 and var display)
                _library = SetConverter(display, ButtonPress, &HearLinux);
            else if (OperatingSystem.IsWindows())
                _library = SetWindowLong((nint)Raylib.GetWindowHandle(), WindowProcedure, &HearWindows);
            // On a Mac it holds for all windows to come.
            else if (OperatingSystem.IsMacOS() && _library == 0 && FindMethod(FindClass("GLFWContentView"), FindSelector("mouseDown:")) is not 0 and var method)
                _library = SetMethod(method, &HearMac);
        }
        catch (Exception missing) when (missing is DllNotFoundException or EntryPointNotFoundException)
        {
            Log.Warning($"Very short taps of the mouse will be missed. {missing.Message}");
        }
    }

    /// <summary>Translates a button event from the screen's wire. Its second byte is the button; above 3 they are the wheel.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int HearLinux(nint display, nint translated, byte* sent)
    {
        if (sent[1] == 1)
            Count++;
        return ((delegate* unmanaged[Cdecl]<nint, nint, byte*, int>)_library)(display, translated, sent);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    private static nint HearWindows(nint window, uint message, nint first, nint second)
    {
        const uint LeftButtonDown = 0x201;
        if (message == LeftButtonDown)
            Count++;
        return CallProcedure(_library, window, message, first, second);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void HearMac(nint view, nint selector, nint told)
    {
        Count++;
        ((delegate* unmanaged[Cdecl]<nint, nint, nint, void>)_library)(view, selector, told);
    }

    [LibraryImport("libGL.so.1", EntryPoint = "glXGetCurrentDisplay")]
    private static partial nint GetDisplay();

    [LibraryImport("libX11.so.6", EntryPoint = "XESetWireToEvent")]
    private static partial nint SetConverter(nint display, int kind, delegate* unmanaged[Cdecl]<nint, nint, byte*, int> converter);

    [LibraryImport("user32.dll", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindowLong(nint window, int index, delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nint> value);

    [LibraryImport("user32.dll", EntryPoint = "CallWindowProcW")]
    private static partial nint CallProcedure(nint procedure, nint window, uint message, nint first, nint second);

    [LibraryImport("/usr/lib/libobjc.dylib", EntryPoint = "objc_getClass", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint FindClass(string name);

    [LibraryImport("/usr/lib/libobjc.dylib", EntryPoint = "sel_registerName", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint FindSelector(string name);

    [LibraryImport("/usr/lib/libobjc.dylib", EntryPoint = "class_getInstanceMethod")]
    private static partial nint FindMethod(nint type, nint selector);

    [LibraryImport("/usr/lib/libobjc.dylib", EntryPoint = "method_setImplementation")]
    private static partial nint SetMethod(nint method, delegate* unmanaged[Cdecl]<nint, nint, nint, void> implementation);
}
