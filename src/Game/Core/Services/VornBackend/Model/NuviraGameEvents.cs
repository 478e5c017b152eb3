/*
 * Describes game events and the envelope that carries them. Each kind of event derives from
 * NuviraGameEventBase, adds its own fields and states its fixed name through EventName. The
 * envelope doesn't take its Type from Data: whoever fills it sets both, and has to keep them
 * matching.
 */
using System.Text.Json.Serialization;

namespace Vorn.Core.VornBackend;

/// <summary>The envelope of one event for the parents' progress report.</summary>
public sealed class NuviraGameEventContainer
{
    [JsonPropertyName("eventId")] public string? EventId { get; set; }
    /// <summary>
    /// Not nullable, so when left unset it holds the year 1 instead of being absent; the same goes
    /// for the start and end times below.
    /// </summary>
    [JsonPropertyName("eventDt")] public DateTime EventDt { get; set; }
    [JsonPropertyName("type")] public string? Type { get; set; }
    [JsonPropertyName("data")] public NuviraGameEventBase? Data { get; set; }
}

public abstract class NuviraGameEventBase
{
    /// <summary>
    /// Abstract, so that a new kind of event can't compile without a name.
    /// </summary>
    [JsonIgnore] public abstract string EventName { get; }
}

public sealed class SessionStarted : NuviraGameEventBase
{
    public override string EventName => "sessionStarted";
    [JsonPropertyName("startDt")] public DateTime StartDt { get; set; }
}

/// <summary>
/// Gives both ends of the span, not its length: a start at 10:00 and an end at 10:25 stand for 25
/// minutes. Nothing checks that the end comes after the start.
/// </summary>
public sealed class TimePlayed : NuviraGameEventBase
{
    public override string EventName => "timePlayed";
    [JsonPropertyName("startDt")] public DateTime StartDt { get; set; }
    [JsonPropertyName("endDt")] public DateTime EndDt { get; set; }
}

public sealed class StarReceived : NuviraGameEventBase
{
    public override string EventName => "starReceived";
    [JsonPropertyName("wordId")] public string? WordId { get; set; }
    [JsonPropertyName("interactionEventId")] public string? InteractionEventId { get; set; }
}

public sealed class ItemReceived : NuviraGameEventBase
{
    public override string EventName => "itemReceived";
    [JsonPropertyName("item")] public Item? Item { get; set; }
    [JsonPropertyName("totalAmount")] public int TotalAmount { get; set; }
}

/// <summary>An item by its id and the number of its type.</summary>
public sealed class Item
{
    [JsonPropertyName("id")] public string? Id { get; set; }
    [JsonPropertyName("type")] public int Type { get; set; }
}

public sealed class Achievement : NuviraGameEventBase
{
    public override string EventName => "achievement";
    [JsonPropertyName("id")] public string? Id { get; set; }
}

/// <summary>
/// Its EventName lacks the "Event" of the class name, as with the other two mission events, so the
/// name can't be derived from the type.
/// </summary>
public sealed class MissionStartedEvent : NuviraGameEventBase
{
    public override string EventName => "missionStarted";
    [JsonPropertyName("id")] public string? Id { get; set; }
}

public sealed class MissionAbortedEvent : NuviraGameEventBase
{
    public override string EventName => "missionAborted";
    [JsonPropertyName("id")] public string? Id { get; set; }
}

public sealed class MissionFinishedEvent : NuviraGameEventBase
{
    public override string EventName => "missionFinished";
    [JsonPropertyName("id")] public string? Id { get; set; }
}
