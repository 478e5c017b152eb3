/*
 * Runs enumerators step by step across frames. Begin plays the first stretch at once and hands the
 * routine to the loop's list only if it is still unfinished. From then on Frame resumes it once
 * its wait is over, while RoutineList.Reach resumes those that wait for a fixed moment. Both go
 * through Advance, which keeps nested enumerators on a stack, and an ending routine passes through
 * Stop.
 */
using System.Collections;

namespace Vorn.Engine;

/// <summary>A running sequence of steps, hosted by a component. A nested one that ends at once costs no frame.</summary>
public sealed class Routine
{
    /// <summary>
    /// Done from the start, so Stop returns at once and a routine that yields this one goes on
    /// without losing a frame.
    /// </summary>
    internal static readonly Routine Ended = new(null, Array.Empty<object>().GetEnumerator()) { IsDone = true };

    private readonly Component? _host;
    private readonly Stack<IEnumerator> _steps = new();
    /// <summary>
    /// Null means that nothing holds the routine back and the next Frame goes on.
    /// </summary>
    private Wait? _wait;

    internal Routine(Component? host, IEnumerator steps)
    {
        _host = host;
        _steps.Push(steps);
    }

    public bool IsDone { get; private set; }

    /// <summary>A routine that no entity hosts: it lives until its end or <see cref="Stop"/>.</summary>
    public static Routine Run(IEnumerator steps)
    {
        var routine = new Routine(null, steps);
        routine.Begin();
        return routine;
    }

    public void Stop()
    {
        if (IsDone)
            return;
        // Set before the disposals, whose finally blocks may call Stop again.
        IsDone = true;
        _host?.Forget(this);
        // Innermost first, so a nested sequence cleans up before the one that yielded it.
        while (_steps.TryPop(out var steps))
            (steps as IDisposable)?.Dispose();
    }

    internal void Begin()
    {
        Advance();
        if (!IsDone)
            GameLoop.Current.Routines.Add(this);
    }

    /// <summary>
    /// Stop leaves the wait in place and the list sweeps only in its Frame, hence the check of
    /// IsDone.
    /// </summary>
    internal bool WaitsFor(Wait moment) => !IsDone && ReferenceEquals(_wait, moment);

    /// <summary>The frame's turn of the routine.</summary>
    internal void Frame()
    {
        if (IsDone || _wait == Wait.AfterStep || _wait == Wait.EndOfFrame)
            return;
        try
        {
            if (_wait is { IsOver: false })
                return;
        }
        catch (Exception exception)
        {
            // A condition that throws ends this routine alone; the list goes on with the others.
            Log.Exception(exception, _host);
            Stop();
            return;
        }
        Advance();
    }

    internal void Advance()
    {
        _wait = null;
        try
        {
            while (!IsDone && _steps.TryPeek(out var steps))
            {
                if (!steps.MoveNext())
                {
                    // Stopped from inside its own step: the stack is empty already.
                    if (IsDone)
                        return;
                    _steps.Pop();
                    continue;
                }
                switch (steps.Current)
                {
                    case IEnumerator nested:
                        _steps.Push(nested);
                        continue;
                    case Routine { IsDone: true }:
                        continue;
                    case Routine other:
                        _wait = Wait.For(() => other.IsDone);
                        return;
                    case Task task:
                        task.Forget();
                        // Failed and cancelled tasks count as completed too, so the routine goes
                        // on after them.
                        if (task.IsCompleted)
                            continue;
                        _wait = Wait.For(() => task.IsCompleted);
                        return;
                    case Wait wait:
                        _wait = wait;
                        return;
                    default:
                        // Null and unknown values leave no wait behind, which costs one frame.
                        return;
                }
            }
        }
        catch (Exception exception)
        {
            Log.Exception(exception, _host);
        }
        Stop();
    }
}
