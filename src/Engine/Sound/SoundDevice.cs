using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vorn.Engine;

/// <summary>The one stream to the loudspeakers. Its own thread asks for more sound whenever it runs short.</summary>
internal static unsafe class SoundDevice
{
    // Who ends the game may do so while another thread still looks for a device.
    private static readonly Lock Gate = new();
    private static volatile SoundMixer? _mixer;
    private static volatile int _timesAsked;
    private static AudioStream _stream;

    /// <summary>Grows while there is somebody to hear something.</summary>
    public static int TimesAsked => _timesAsked;

    public static bool Open(SoundMixer mixer)
    {
        using var turn = Gate.EnterScope();
        Close();
        HushDriver();
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
            return false;
        _mixer = mixer;
        _stream = Raylib.LoadAudioStream(SoundMixer.Rate, 32, 2);
        Raylib.SetAudioStreamCallback(_stream, &Fill);
        Raylib.PlayAudioStream(_stream);
        return true;
    }

    public static void Close()
    {
        using var turn = Gate.EnterScope();
        if (_mixer == null)
            return;
        _mixer = null;
        Raylib.StopAudioStream(_stream);
        Raylib.UnloadAudioStream(_stream);
        Raylib.CloseAudioDevice();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(void* buffer, uint frames)
    {
        var output = new Span<float>(buffer, (int)frames * 2);
        _timesAsked++;
        try
        {
            if (_mixer is { } mixer)
                mixer.Mix(output, mayWait: false);
            else
                output.Clear();
        }
        catch (Exception problem)
        {
            // An exception that left this method would end the process.
            output.Clear();
            Log.Exception(problem);
        }
    }

    /// <summary>On a machine without a sound card the Linux driver prints 35 lines of its own.</summary>
    private static void HushDriver()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            SetDriverLog(&Ignore);
        }
        catch (Exception missing) when (missing is DllNotFoundException or EntryPointNotFoundException)
        {
            // No driver, nothing to hush.
        }
    }

    [DllImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    private static extern int SetDriverLog(delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void> handler);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore(byte* file, int line, byte* function, int code, byte* format) { }
}
