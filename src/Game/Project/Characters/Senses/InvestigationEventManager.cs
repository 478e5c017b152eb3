namespace Vorn.Project;

/// <summary>A noise that somebody may go and look after.</summary>
public readonly record struct InvestigationEvent(Vector3 WorldPosition);

/// <summary>How loud the noises of a thing are, and for how long they are remembered.</summary>
[AuthoredRecord]
public sealed class InvestigationEventConfig
{
    public float Radius;
    public int TimeoutMS;
}

/// <summary>Something that can be heard when a designer's wire says so.</summary>
public sealed class Noise : Component
{
    [Authored] private InvestigationEventConfig _loudness = new();

    public void Make() => InvestigationEventManager.AddEvent(Transform.Position, _loudness);
}

/// <summary>The noises of the area.</summary>
public static class InvestigationEventManager
{
    private static List<InvestigationEventInternal> Events => GameLoop.Current.Get<Heard>().Events;

    public static void AddEvent(Vector3 worldPosition, InvestigationEventConfig config) => AddEvent(worldPosition, config.Radius, config.TimeoutMS);

    public static void AddEvent(Vector3 worldPosition, float radius, int expirationTimeMS) =>
        Events.Add(new(new(worldPosition), radius, new(expirationTimeMS)));

    /// <summary>Every frame of play: forgets what was long ago.</summary>
    public static void Update()
    {
        if (Events.Count == 0)
            return;
        var now = GameLoop.Current.UtcNow;
        Events.RemoveAll(noise => noise.Timeout.Evaluate(now));
    }

    public static void Clear() => Events.Clear();

    /// <summary>The nearest that can be heard in an upright cylinder and that nobody has failed to reach.</summary>
    public static bool TryGetClosesInvestigationEventWithinCylinder(
        Vector3 position, float radius, float height, out InvestigationEvent investigationEvent, UnreachableDestinations? unReachableDestinations)
    {
        investigationEvent = default;
        var nearest = float.MaxValue;
        foreach (var (noise, loudness, _) in Events)
        {
            var way = noise.WorldPosition - position;
            if (MathF.Abs(way.Y) > height / 2 || way.Flat().Length() > loudness + radius || way.LengthSquared() >= nearest
                || unReachableDestinations?.Contains(noise.WorldPosition) == true)
                continue;
            (investigationEvent, nearest) = (noise, way.LengthSquared());
        }
        return nearest < float.MaxValue;
    }

    private readonly record struct InvestigationEventInternal(InvestigationEvent InvestigationEvent, float Radius, DateTimeTimeout Timeout);

    private sealed class Heard
    {
        public List<InvestigationEventInternal> Events { get; } = [];
    }
}
