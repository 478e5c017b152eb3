using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vorn.Engine;

/// <summary>The game's window: drives the loop, hands over devices, focus and closing, and shows what was drawn.</summary>
public sealed partial class Window : IDisposable
{
    /// <summary>Without a graphics card the picture of a loading screen takes longer than much of what it waits for.</summary>
    private const double SecondsBetweenWaitingPictures = 0.1;

    /// <summary>A gamepad's press that begins and ends between two looks at the devices is lost, so it looks often.</summary>
    private const double SecondsBetweenLooks = 0.003;

    /// <summary>Among the steps of drawing: before the world, after it, after what stands in it, after the interface.</summary>
    private static readonly int[] TimesToLook = [-999, 1, 451, 999];

    private readonly WindowInput _input = new();
    private readonly GameLoop _loop = GameLoop.Current;
    private readonly Raylib_cs.Color _background;
    private bool _closeAsked;
    private long _drawn = Stopwatch.GetTimestamp();
    private long _drawing;

    private Window(Raylib_cs.Color background)
    {
        _background = background;
        Painter = new Painter();
        FrameTimings.Current.CpuTimerFrequency = Stopwatch.Frequency;
        _loop.Add(Phase.Draw, Begin, order: -1000);
        _loop.Add(Phase.Draw, Painter.ShowWorld, order: 450);
        _loop.Add(Phase.Draw, End, order: 1000);
        // Where the processor draws, one picture takes longer than such a press.
        foreach (var order in TimesToLook)
            _loop.Add(Phase.Draw, ReadDevices, order);
    }

    internal static Window? Current { get; private set; }

    public static bool IsOpen => Current != null;

    /// <summary>No graphics card: the processor draws, slowly.</summary>
    public static bool IsSoftwareDrawn => Array.Exists(["llvmpipe", "softpipe", "SwiftShader"], name => Device.GraphicsName.Contains(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>Pixels for one unit of the desktop: 2 on a fine screen.</summary>
    public static float Scale { get; private set; } = 1;

    public static int RefreshRate { get; private set; } = 60;

    internal Painter Painter { get; }

    /// <summary>Opens the window for the present loop. Null, with a line in the log, where there is no screen.</summary>
    /// <param name="background">Seen at once, and until there is something to draw; black by default.</param>
    public static unsafe Window? Open(string title, int width = 1280, int height = 720, Color background = default)
    {
        if (Current != null)
            throw new InvalidOperationException("One window is open already.");
        // Without a screen the drawing library takes the whole process down, so it is asked for first.
        var display = OperatingSystem.IsLinux() ? OpenDisplay() : 0;
        if (OperatingSystem.IsLinux() && display == 0)
        {
            Log.Error("There is no screen to open a window on. On Linux the variable DISPLAY names it.");
            return null;
        }
        Raylib.SetTraceLogCallback(&HandOnLog);
        // Whoever read a sound before has asked for warnings only, but the graphics card tells its name in a lower voice.
        Raylib.SetTraceLogLevel(TraceLogLevel.Info);
        var flags = ConfigFlags.VSyncHint | ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow;
        if (HasSmoothEdges)
            flags |= ConfigFlags.Msaa4xHint;
        Raylib.SetConfigFlags(flags);
        Raylib.InitWindow(width, height, title);
        // Shaders and content take their time from here on.
        var (r, g, b, _) = background.ToBytes();
        var ground = new Raylib_cs.Color(r, g, b, (byte)255);
        Raylib.ClearBackground(ground);
        Raylib.SwapScreenBuffer();
        // Not earlier: some screens begin anew when the last one leaves.
        if (display != 0)
            _ = XCloseDisplay(display);
        Raylib.SetExitKey(KeyboardKey.Null);
        Scale = MathF.Max(1, Raylib.GetWindowScaleDPI().X);
        if (!OperatingSystem.IsMacOS() && Scale > 1)
            Enlarge(width, height);
        RefreshRate = Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor()) is > 0 and var rate ? rate : 60;
        Screen.SetSize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        Screen.DotsPerInch = MeasureDots();
        return Current = new Window(ground);
    }

    private static float MeasureDots()
    {
        var monitor = Raylib.GetCurrentMonitor();
        // A Mac counts in points, of which a fine screen has fewer than pixels.
        var fine = Raylib.GetRenderWidth() / (float)Math.Max(1, Raylib.GetScreenWidth());
        var dots = Raylib.GetMonitorWidth(monitor) * fine / (Raylib.GetMonitorPhysicalWidth(monitor) / 25.4f);
        // Beamers and far-away desktops don't know their size.
        return dots is > 50 and < 800 ? dots : 96 * Scale;
    }

    /// <summary>Windows and Linux count a window in pixels: on a fine screen it would be half as large as meant.</summary>
    private static void Enlarge(int width, int height)
    {
        var monitor = Raylib.GetCurrentMonitor();
        var (room, at) = (new Vector2(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor)), Raylib.GetMonitorPosition(monitor));
        var size = new Vector2(width, height) * MathF.Min(Scale, 0.9f * MathF.Min(room.X / width, room.Y / height));
        Raylib.SetWindowSize((int)size.X, (int)size.Y);
        Raylib.SetWindowPosition((int)(at.X + (room.X - size.X) / 2), (int)(at.Y + (room.Y - size.Y) / 2));
    }

    /// <summary>The graphics card takes several samples for each pixel. Without a card that costs more than everything else.</summary>
    internal static bool HasSmoothEdges => !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri");

    /// <summary>For a game that can't even open its window.</summary>
    public static void TellWhyNot(string reason)
    {
        Console.Error.WriteLine(reason);
        // Started by a double click there is nowhere else to read it.
        if (OperatingSystem.IsWindows())
            _ = MessageBox(0, reason, "The game can't start", 0x10);
    }

    /// <summary>
    /// Windows lets only the program that was started last come forward. That one passes its right on to the game that runs already.
    /// </summary>
    public static void LetOthersComeForward()
    {
        const uint Anybody = uint.MaxValue;
        if (OperatingSystem.IsWindows())
            _ = AllowSetForegroundWindow(Anybody);
    }

    /// <summary>In front of all others, as far as the desktop allows it.</summary>
    public static void ComeForward()
    {
        if (!IsOpen)
            return;
        if (Raylib.IsWindowMinimized())
            Raylib.RestoreWindow();
        Raylib.SetWindowFocused();
    }

    public static bool IsFullScreen
    {
        get => IsOpen && Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        set
        {
            if (IsOpen && value != IsFullScreen)
                Raylib.ToggleBorderlessWindowed();
        }
    }

    /// <summary>Shows the game on the desktop: beside its title and among the programs that run. A Mac takes this from the program's folder.</summary>
    public static unsafe void ShowAs(SvgPicture picture)
    {
        if (!IsOpen || OperatingSystem.IsMacOS())
            return;
        ReadOnlySpan<int> sizes = [16, 24, 32, 48, 64, 128];
        var images = stackalloc Raylib_cs.Image[sizes.Length];
        for (var i = 0; i < sizes.Length; i++)
        {
            var image = images[i] = Raylib.GenImageColor(sizes[i], sizes[i], Raylib_cs.Color.Blank);
            picture.Raster(sizes[i], sizes[i]).CopyTo(new Span<uint>(image.Data, sizes[i] * sizes[i]));
        }
        Raylib.SetWindowIcons(images, sizes.Length);
        for (var i = 0; i < sizes.Length; i++)
            Raylib.UnloadImage(images[i]);
    }

    /// <summary>Runs the loop until it has ended. Closing the window asks the game to quit and lets it finish.</summary>
    public void Run()
    {
        var last = Stopwatch.GetTimestamp();
        var next = last;
        while (!_loop.HasEnded)
        {
            var now = Stopwatch.GetTimestamp();
            var seconds = Math.Min(0.25, Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
            if (_closeAsked)
                _loop.Quit("its window was closed");
            _loop.SetFocus(Raylib.IsWindowFocused());
            _loop.SetPause(Raylib.IsWindowMinimized());
            // Devices are read more than once a frame, and the library tells of a new size only until the next time.
            if (!Raylib.IsWindowMinimized())
                Screen.SetSize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
            _loop.IsDrawing = !Raylib.IsWindowMinimized() && (!IsSoftwareDrawn || !Surroundings.AreCovered || Stopwatch.GetElapsedTime(_drawn).TotalSeconds > SecondsBetweenWaitingPictures);
            _loop.Frame((float)seconds);
            SpeakForGamepad();

            // The screen's own pace holds where it works; this one holds everywhere. It is a little faster, since a screen of
            // 59.94 pictures a second calls itself 59: with that pace one picture in each second would come too late.
            next = Math.Max(next + Stopwatch.Frequency / Pace, Stopwatch.GetTimestamp() - Stopwatch.Frequency / 10);
            do
            {
                var wait = (next - Stopwatch.GetTimestamp()) / (double)Stopwatch.Frequency;
                if (wait > 0.002)
                    Raylib.WaitTime(Math.Min(wait, SecondsBetweenLooks));
                ReadDevices();
            }
            while (next - Stopwatch.GetTimestamp() > SecondsBetweenLooks * Stopwatch.Frequency);
        }
    }

    private static int Pace => Quality.MostPicturesASecond is > 0 and var most ? Math.Min(most, RefreshRate + 1) : RefreshRate + 1;

    /// <summary>The picture as it stands, rows from top to bottom. Ask at the end of a frame, before it is shown.</summary>
    public static unsafe void SavePicture(string file)
    {
        Rlgl.DrawRenderBatchActive();
        var image = Raylib.LoadImageFromScreen();
        var size = 0;
        var type = stackalloc sbyte[5] { (sbyte)'.', (sbyte)'p', (sbyte)'n', (sbyte)'g', 0 };
        var data = Raylib.ExportImageToMemory(image, type, &size);
        File.WriteAllBytes(file, new Span<byte>(data, size).ToArray());
        Raylib.MemFree(data);
        Raylib.UnloadImage(image);
    }

    public void Dispose()
    {
        if (Current != this)
            return;
        _loop.Remove(Phase.Draw, Begin);
        _loop.Remove(Phase.Draw, Painter.ShowWorld);
        _loop.Remove(Phase.Draw, End);
        _loop.Remove(Phase.Draw, ReadDevices);
        Current = null;
        Raylib.CloseWindow();
        GpuTrash.Forget();
    }

    private void Begin()
    {
        _drawing = Stopwatch.GetTimestamp();
        GpuTrash.Empty();
        Raylib.BeginDrawing();
        Raylib.ClearBackground(_background);
        Painter.BeginFrame();
    }

    private void End()
    {
        // What the library's own end of a frame does, without the picture that it saves at F12.
        Rlgl.DrawRenderBatchActive();
        TellTimes();
        Raylib.SwapScreenBuffer();
        ReadDevices();
    }

    /// <summary>From one picture to the next; what was neither play nor drawing went by in waiting for the screen.</summary>
    private void TellTimes()
    {
        var whole = (float)Stopwatch.GetElapsedTime(_drawn).TotalMilliseconds;
        var busy = (float)(_loop.WorkMilliseconds + Stopwatch.GetElapsedTime(_drawing).TotalMilliseconds);
        FrameTimings.Current.Latest = new(whole, busy, MathF.Max(0, whole - busy), 0, 0);
        _drawn = Stopwatch.GetTimestamp();
    }

    private void ReadDevices()
    {
        _input.Read();
        // Known only until the devices are read again.
        _closeAsked |= Raylib.WindowShouldClose();
    }

    private static nint OpenDisplay()
    {
        try
        {
            return XOpenDisplay(0);
        }
        catch (DllNotFoundException)
        {
            return 0;
        }
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string title, uint kind);

    [LibraryImport("user32.dll")]
    private static partial int AllowSetForegroundWindow(uint process);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static unsafe void HandOnLog(int level, sbyte* format, sbyte* arguments)
    {
        try
        {
            var text = Logging.GetLogMessage((nint)format, (nint)arguments);
            // API or version unavailable: the library would go on without a window and crash.
            if (text.Contains("Error: 65542") || text.Contains("Error: 65543"))
            {
                TellWhyNot($"The screen can't show 3D pictures: its driver has no OpenGL 3.3. A newer driver for the graphics card helps. {text}");
                Environment.Exit(1);
            }
            if (After("Vendor:") is { } vendor)
                Device.GraphicsVendor = vendor;
            else if (After("Renderer:") is { } renderer)
                Device.GraphicsName = renderer;
            else if (After("> Version:") is { } version)
                Device.GraphicsVersion = version;
            if (level == (int)TraceLogLevel.Warning)
                Log.Warning(text);
            else if (level > (int)TraceLogLevel.Warning)
                Log.Error(text);

            string? After(string mark) => text.IndexOf(mark, StringComparison.Ordinal) is >= 0 and var at ? text[(at + mark.Length)..].Trim() : null;
        }
        catch
        {
            // An exception out of here would end the process.
        }
    }
}
