namespace Vorn.Project;

/// <summary>What a press begins and what takes a while. Further presses do nothing until it is done; a failure is logged, and the screen stays usable.</summary>
internal sealed class PressedWork
{
    private bool _isRunning;

    public void Begin(Func<Task> work)
    {
        if (!_isRunning)
            Run(work).Forget();
    }

    /// <summary>For a press that leads away: what is under way would end on another screen.</summary>
    public void Leave(Action leave)
    {
        if (!_isRunning)
            leave();
    }

    private async Task Run(Func<Task> work)
    {
        _isRunning = true;
        try
        {
            await work();
        }
        finally
        {
            _isRunning = false;
        }
    }
}
