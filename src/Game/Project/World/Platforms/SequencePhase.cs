using Vorn.Project.TriggerSystem;

namespace Vorn.Project.Platforms;

/// <summary>One part of what a platform does, as designers put them in a row.</summary>
[AuthoredRecord]
public sealed class SequencePhase : ICheckedRecord
{
    public string PhaseName = "";
    public MovingPlatform.PhaseType ThisType;

    /// <summary>Seconds. Phases with a speed find out themselves how long they take.</summary>
    public float Duration = 1;

    /// <summary>Metres or degrees a second.</summary>
    public float Speed = 1;

    /// <summary>From the share of the time that has passed to the share of the way.</summary>
    public Curve MovementCurve = new();
    public Transform? StartPosition;
    public Transform? EndPosition;
    public SplinePath? Path;
    public MovingPlatform.OrientationType Orientation;
    public MovingPlatform.OrientationSmoothing OrientationSmoothing;

    /// <summary>Degrees a second.</summary>
    public float SmoothingHarshness = 90;
    public MovingPlatform.LerpMode LerpMode;
    public TriggerBase? Trigger;
    public MovingPlatform.TriggerSignalState TriggerSignal;
    public List<TriggerBase> Triggers = [];
    public Hook Event = new();

    /// <summary>Left out once the whole sequence has played.</summary>
    public bool FirstRunOnly;

    /// <summary>Its triggers and its event have had their turn in this pass.</summary>
    internal bool HasFired;

    public bool MovesPositionOrRotation => ThisType is not (MovingPlatform.PhaseType.Wait or MovingPlatform.PhaseType.Trigger
        or MovingPlatform.PhaseType.Hold or MovingPlatform.PhaseType.ListOfTriggers or MovingPlatform.PhaseType.Event);

    public bool UsesSpeed => ThisType is MovingPlatform.PhaseType.MoveFromAToBWithSpeed or MovingPlatform.PhaseType.RotateFromAToBWithSpeed
        or MovingPlatform.PhaseType.MoveAlongPathWithSpeed;

    public string? FindFault() => !MovesPositionOrRotation ? null
        : ThisType is MovingPlatform.PhaseType.MoveAlongPathWithDuration or MovingPlatform.PhaseType.MoveAlongPathWithSpeed
            ? Path == null ? $"{ThisType} needs a Path." : null
            : StartPosition == null || EndPosition == null ? $"{ThisType} needs a StartPosition and an EndPosition." : null;

    internal void FindDuration()
    {
        const float Slowest = 0.1f;
        if (UsesSpeed)
            Duration = ThisType switch
            {
                MovingPlatform.PhaseType.MoveAlongPathWithSpeed => Path!.Length,
                MovingPlatform.PhaseType.RotateFromAToBWithSpeed => StartPosition!.Rotation.AngleTo(EndPosition!.Rotation),
                _ => Vector3.Distance(StartPosition!.Position, EndPosition!.Position),
            } / MathF.Max(Slowest, Speed);
    }

    internal void Fire()
    {
        if (HasFired)
            return;
        HasFired = true;
        if (ThisType == MovingPlatform.PhaseType.Event)
            Event.Raise();
        else if (ThisType == MovingPlatform.PhaseType.Trigger)
            Send(Trigger);
        else if (ThisType == MovingPlatform.PhaseType.ListOfTriggers)
            foreach (var trigger in Triggers)
                Send(trigger);
    }

    private void Send(TriggerBase? trigger)
    {
        if (!Alive(trigger))
            return;
        if (TriggerSignal == MovingPlatform.TriggerSignalState.Toggle)
            trigger.EmitTrigger();
        else
            trigger.EmitTriggerWithSignal(TriggerEventSignal.ByCode(TriggerSignal == MovingPlatform.TriggerSignalState.Enable));
    }
}
