using System.Runtime.InteropServices;

namespace Vorn.Engine;

/// <summary>
/// On Linux the C library keeps what has been given back, in a store for each thread that ever asked. Sounds and pictures are
/// read on many threads, and the process would grow with every journey.
/// </summary>
public static partial class SystemMemory
{
    private const int LargeBlocksFrom = -3, MostStores = -8;

    /// <summary>Two stores, and what is large goes back to the system at once. To be asked for before there are many threads.</summary>
    public static void KeepSmall() => Tell(static () =>
    {
        _ = SetOption(LargeBlocksFrom, 128 * 1024);
        _ = SetOption(MostStores, 2);
    });

    /// <summary>Clears up while something else goes on: for moments in which nobody plays, and much has just been left behind.</summary>
    public static Task GiveBack() => Task.Run(static () =>
    {
        GC.Collect(2, GCCollectionMode.Forced, blocking: false);
        Tell(static () => _ = Trim(0));
    });

    private static void Tell(Action tell)
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            tell();
        }
        catch (Exception missing) when (missing is DllNotFoundException or EntryPointNotFoundException)
        {
            // Another C library, which keeps less.
        }
    }

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc.so.6", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint keep);
}
