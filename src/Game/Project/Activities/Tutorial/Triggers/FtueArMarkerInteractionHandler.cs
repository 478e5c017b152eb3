/*
 * While enabled, listens for successful interactions with a marker and sets each listed step to
 * its authored state, in list order.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Sets steps when a marker has been used.</summary>
public sealed class FtueArMarkerInteractionHandler : Component
{
    [Authored] public WorldArMarker ArMarker = null!;
    [Authored] private List<FtueArMarkerInteractionData> _ftueArMarkerInteractionDatas = [];

    protected override void OnEnabled() => ArMarker.OnInteractionSucceeded.Add(ChangeStates);
    protected override void OnDisabled() => ArMarker.OnInteractionSucceeded.Remove(ChangeStates);

    /// <summary>
    /// Each success goes through the whole list again; the state a step already has isn't looked at
    /// here.
    /// </summary>
    private void ChangeStates() => _ftueArMarkerInteractionDatas.ForEach(static data => data.ChangeFtueState());
}

[AuthoredRecord]
public sealed class FtueArMarkerInteractionData
{
    [Authored] private FtueId _ftueId = null!;
    [Authored] private FtueStateType _stateToSet;

    public void ChangeFtueState() => _ftueId.Set(_stateToSet);
}
