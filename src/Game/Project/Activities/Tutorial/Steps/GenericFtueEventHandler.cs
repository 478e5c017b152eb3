/*
 * Picks one of three authored groups by the reported state, raises its hook and then switches its
 * entities on and off.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Switches objects and calls hooks by the state of a step, on every report anew.</summary>
public sealed class GenericFtueEventHandler : FtueFollower
{
    [Authored] public FtueStateHandlers FtueNone = new();
    [Authored] public FtueStateHandlers FtueInitiated = new();
    [Authored] public FtueStateHandlers FtueCompleted = new();

    /// <summary>
    /// Nothing from an earlier group is undone: an object enabled for Initiated stays on at
    /// Completed unless that group lists it as disabled.
    /// </summary>
    public override void SetFtueState(FtueStateType state)
    {
        var wanted = state switch
        {
            FtueStateType.None => FtueNone,
            FtueStateType.Initiated => FtueInitiated,
            FtueStateType.Completed => FtueCompleted,
            _ => null,
        };
        if (wanted == null)
            return;
        wanted.Event.Raise();
        wanted.EnabledObjects.ForEach(thing => thing.SetActive(true));
        // Runs last, so an entity in both lists ends up off.
        wanted.DisabledObjects.ForEach(thing => thing.SetActive(false));
    }

    [AuthoredRecord]
    public sealed class FtueStateHandlers
    {
        public Hook Event = new();
        public List<Entity> EnabledObjects = [];
        public List<Entity> DisabledObjects = [];
    }
}
