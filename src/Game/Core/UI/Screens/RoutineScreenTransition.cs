namespace Vorn.Core;

/// <summary>A show or hide animation that runs as a routine of its view.</summary>
public sealed class RoutineScreenTransition(Routine routine) : IScreenTransition
{
    public bool Completed => routine.IsDone;

    public void Kill() => routine.Stop();
}
