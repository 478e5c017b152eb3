namespace Vorn.Project;

public enum CarryableState
{
    Idle,
    PickUp,
    Carried,
    PrepThrow,
    Throw,

    /// <summary>Let go, but still inside the pawn, which passes through it.</summary>
    GracePeriod,
    Hidden,
}
