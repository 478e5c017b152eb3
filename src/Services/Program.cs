/*
 * Starts the services and keeps the process alive until SIGTERM or SIGINT, also when another
 * process serves and this one only stands by.
 */
using System.Runtime.InteropServices;
using Vorn.Services;

// Runs the services alone: dotnet run --project src/Services [data folder]
var options = args is [var folder] ? new ServiceOptions { DataFolder = Path.GetFullPath(folder) } : new ServiceOptions();
using var ended = new ManualResetEventSlim();
using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);

using var services = LocalServices.Start(options);
Console.WriteLine(services.RunsHere
    ? $"The services answer at {services.Address}. Their data is in {options.DataFolder}."
    : $"The services already run at {services.Address}.");
ended.Wait();

void End(PosixSignalContext signal)
{
    // Without this the system's default would end the process before the wait returns and the
    // services are disposed.
    signal.Cancel = true;
    ended.Set();
}
