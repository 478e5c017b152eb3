/*
 * Awaits start-up items strictly in array order and reports each to the progress view and the log.
 * A failed result shows its message and makes ExecuteAsync return false, while an exception is
 * passed on to the caller. True means that no item failed, which also holds for an empty array.
 */
using System.Diagnostics;

namespace Vorn.Core.Bootstrapping;

/// <summary>Runs start-up steps one after the other and stops at the first that fails.</summary>
public sealed class BootstrapContext
{
    public async Task<bool> ExecuteAsync(IBoostrapProgressView view, IBootstrapItem?[] items, CancellationToken ct)
    {
        var all = Stopwatch.StartNew();
        for (var i = 0; i < items.Length; i++)
        {
            // An empty slot still counts in the total: with the second of four empty, the bar goes
            // from 1/4 to 3/4.
            if (items[i] is not { } item)
                continue;
            var name = item.Name ?? item.GetType().Name;
            var one = Stopwatch.StartNew();
            view.ReportHeader(name);
            Log.Info("Bootstrap: Executing " + name);
            view.ReportOverallProgress(i + 1, items.Length);
            BootstrapItemResult result;
            try
            {
                result = await item.ExecuteAsync(view, ct);
            }
            catch (Exception exception) when (exception is not OperationCanceledException)
            {
                // Cancellation is filtered out above, so it reaches the caller without this
                // warning.
                Log.Warning($"Bootstrap: Failed executing {name} with exception: '{exception.GetType().Name}': '{exception.Message}'");
                throw;
            }
            if (!result.Success)
            {
                view.UpdateMessage(item, result.ErrorMessage);
                Log.Error($"Bootstrap: Failed executing {name} with reason: '{result.ErrorMessage}'");
                return false;
            }
            Log.Info($"Bootstrap: Finished executing {name} in {one.ElapsedMilliseconds} ms");
        }
        Log.Info($"Bootstrap: Finished all in {all.ElapsedMilliseconds} ms");
        return true;
    }
}
