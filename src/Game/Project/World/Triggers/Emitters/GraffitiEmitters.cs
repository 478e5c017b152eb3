/*
 * Two emitters that fire a trigger when a wall is painted, both by way of
 * GraffitiEmissions.OnceCompleted. They begin to listen in OnAreaEntered, and the door emitter
 * also keeps the result in the area's state.
 */
namespace Vorn.Project.TriggerSystem.Emitters;

/// <summary>Sends a signal when its wall is painted.</summary>
public sealed class GraffitiCompletedTriggerEmitter : TriggerEmitterBase
{
    [Authored] private GraffitiObject? _graffitiObject;

    protected override void OnAreaEntered(AreaContext areaContext, TriggerBase output) => _graffitiObject?.OnceCompleted(output.EmitTrigger);
}

/// <summary>A painted wall opens a way, and it stays open at every later visit.</summary>
public sealed class GraffitiSecretDoorTriggerEmitter : TriggerEmitterBase
{
    [Authored] private GraffitiObject? _graffitiObject;

    protected override void OnAreaEntered(AreaContext areaContext, TriggerBase output)
    {
        if (_graffitiObject is not { } wall)
            return;
        var doors = areaContext.State.GraffitiSecretDoors;
        // A wall without an entry counts as closed. One entered as true fires at once and needs no
        // painting.
        if (doors.GetValueOrDefault(wall.ObjectId))
            output.EmitTrigger();
        else
            wall.OnceCompleted(() =>
            {
                output.EmitTrigger();
                doors[wall.ObjectId] = true;
            });
    }
}

internal static class GraffitiEmissions
{
    public static void OnceCompleted(this GraffitiObject wall, Action call)
    {
        wall.OnCompleted.Add(Once);

        void Once()
        {
            // Taken off before the call, so that a completion raised from within the call cannot
            // run it again.
            wall.OnCompleted.Remove(Once);
            call();
        }
    }
}
