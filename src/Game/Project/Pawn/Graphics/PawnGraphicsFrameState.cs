namespace Vorn.Project.Pawn;

public enum EjectionInfo { NoEjection, RegularEjection, SuperEjection }

/// <summary>One contact with the ground, as movement and sound need it.</summary>
public readonly record struct Ground(GroundModifierId? Id, GroundModifierConfig? Config, GroundAudioCollectionConfig.GroundAudioEntry? Audio);

/// <summary>What the motor tells the graphics after each step.</summary>
public struct PawnGraphicsFrameState
{
    public bool Grounded;
    public bool Grinding;
    public bool Ziplining;
    public bool DidRegularJumpThisFrame;
    public bool DidAirJumpThisFrame;
    public EjectionInfo EjectionInfo;
    public bool DidTimedEjection;
    public float MaxMoveSpeed;
    /// <summary>In the pawn's own axes.</summary>
    public Vector3 LocalSpaceVelocity;
    public Vector3 GrindDirection;
    public TransitMode TransitMode;
    /// <summary>The first is the main ground.</summary>
    public List<Ground>? GroundModifiers;
    public float VehicleShakeAmount;
    public Vector3 AlignmentNormal;
    public Vector3 AlignmentLocalPosition;
    public float AlignmentSpeed;

    /// <summary>Keeps the ground in a list of its own, since the motor goes on with this one.</summary>
    public readonly PawnGraphicsFrameState Copy(List<Ground> groundModifiers)
    {
        var copy = this;
        if (GroundModifiers == null)
            return copy;
        if (!ReferenceEquals(GroundModifiers, groundModifiers))
        {
            groundModifiers.Clear();
            groundModifiers.AddRange(GroundModifiers);
        }
        copy.GroundModifiers = groundModifiers;
        return copy;
    }
}
