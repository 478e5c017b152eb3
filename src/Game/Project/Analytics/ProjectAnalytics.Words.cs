/*
 * Reports word practice, from its start to its result, and the help shown along the way. Practice
 * lays down the word and the mode that all these events share, and AddSource adds where the
 * practice was opened. The areaID of a practice thus comes from its source, while areaInstanceID
 * comes from the visit that AreaEntered began.
 */
namespace Vorn.Project;

public sealed partial class ProjectAnalytics
{
    public void PnsStarted(string? wordId, WordActivityType activity, PnsSource? source) =>
        RecordEvent(AddSource(Practice("pnsStarted", wordId, activity).AddParamIfSet("areaInstanceID", _areaInstanceId), source), addChildId: true);

    public void PnsCompleted(
        string? wordId, WordActivityType activity, int mistakes, float durationSeconds, string? sentenceIdOrNull, List<string>? incorrectIdsOrNull, PnsSource? source)
    {
        // Mistakes and duration are sent even when zero. The incorrect ids become one text, "a,b"
        // for a and b; a null list leaves the parameter out, but an empty list still sends an
        // empty text.
        var completed = Practice("pnsCompleted", wordId, activity)
            .AddParam("pnsMistakes", mistakes)
            .AddParam("pnsDuration", durationSeconds)
            .AddParamIfSet("areaInstanceID", _areaInstanceId)
            .AddParamIfSet("pnsSentenceId", sentenceIdOrNull)
            .AddParamIfSet("pnsIncorrectIds", incorrectIdsOrNull == null ? null : string.Join(',', incorrectIdsOrNull));
        RecordEvent(AddSource(completed, source), addChildId: true);
    }

    public void VoiceOverOverlayShown(string targetWordId, WordActivityType activity) =>
        RecordEvent(Practice("voOverlayShown", targetWordId, activity), addChildId: true);

    public void VoiceOverOverlayPlayback(string playedWordId, WordActivityType activity) =>
        RecordEvent(Practice("voOverlayPlayback", playedWordId, activity), addChildId: true);

    public void DefinitionCardShownInWordGame(string targetWordId, WordActivityType activity) =>
        RecordEvent(Practice("bringUpDefinitionCardInWordGameShown", targetWordId, activity), addChildId: true);

    /// <summary>
    /// A null wordId is still sent, as a pnsWord without a value, because AddParam keeps nulls
    /// where AddParamIfSet drops them.
    /// </summary>
    private static GameEvent Practice(string name, string? wordId, WordActivityType activity) =>
        new GameEvent(name).AddParam("pnsWord", wordId).AddParam("pnsMode", activity.ToString());

    /// <summary>
    /// With a null source each value is null, so nothing is added; with a partly filled one only
    /// the known places are sent.
    /// </summary>
    private static GameEvent AddSource(GameEvent gameEvent, PnsSource? source) => gameEvent
        .AddParamIfSet("UILocation", source?.UILocation)
        .AddParamIfSet("areaID", source?.AreaID)
        .AddParamIfSet("zoneID", source?.ZoneID)
        .AddParamIfSet("objectID", source?.ObjectID)
        .AddParamIfSet("pnsPhase", source?.PnsPhase);
}
