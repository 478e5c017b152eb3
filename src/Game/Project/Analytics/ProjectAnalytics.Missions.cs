/*
 * Reports the start and end of a mission, tied together by an instance id that MissionStarted
 * makes and EndMission sends and then clears. One mission is remembered at a time: a second start
 * overwrites the id and name of the first.
 */
namespace Vorn.Project;

public sealed partial class ProjectAnalytics
{
    private string? _missionInstanceId;
    private string? _missionName;

    public void MissionStarted(string missionName, string areaId)
    {
        (_missionName, _missionInstanceId) = (missionName, Guid.NewGuid().ToString());
        RecordEvent(
            new GameEvent("missionStarted")
                .AddParam("areaID", areaId).AddParamIfSet("areaInstanceID", _areaInstanceId).AddParam("missionID", _missionInstanceId).AddParam("missionName", missionName),
            addChildId: true);
    }

    public void MissionCompleted(float durationSeconds) => EndMission("missionCompleted", durationSeconds);

    public void MissionFailed(float durationSeconds) => EndMission("missionFailed", durationSeconds);

    private void EndMission(string eventName, float durationSeconds)
    {
        // The area sent here is the current one at the end, not the areaId given at the start.
        RecordEvent(
            AddArea(new(eventName)).AddParam("missionID", _missionInstanceId).AddParam("missionName", _missionName).AddParam("missionDuration", durationSeconds),
            addChildId: true);
        _missionInstanceId = null;
    }
}
