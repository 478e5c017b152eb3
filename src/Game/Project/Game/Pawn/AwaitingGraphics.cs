// Stands in for the figure's own files until they land. Whoever brings them deletes this file.
namespace Vorn.Project
{
    public sealed class GroundModifierId : IdAsset<GroundModifierId>;

    public sealed class GroundModifier : Component
    {
        [Authored] private GroundModifierId? _config;
        [Authored] public bool IsSafeForRespawn = true;
        /// <summary>
        /// Static, so one value serves all modifiers. Changing it takes effect at once for those
        /// without an id of their own, because ConfigOrDefault reads it on each call.
        /// </summary>
        public static GroundModifierId? DefaultConfig { get; set; }
        /// <summary>
        /// The modifier's own id wins over the shared default. The result is null when neither is
        /// set, so callers must allow for that.
        /// </summary>
        public GroundModifierId? ConfigOrDefault => _config ?? DefaultConfig;
    }

    public sealed class GroundModifierConfig : Asset
    {
        [Authored] public float GripFactor = 1;
        /// <summary>
        /// Infinity means no limit: taking the smaller of a speed and this value leaves the speed
        /// as it was.
        /// </summary>
        [Authored] public float MaxSpeed = float.PositiveInfinity;
        [Authored] public float Drag;
        [Authored] public float AirReactivenessMultiplier = 1;
        [Authored] public bool AlwaysApplies;
    }

    [AuthoredRecord]
    public sealed class GroundModifierBehaviours
    {
        public GroundModifierConfig? Fallback;
        /// <summary>
        /// The id plays no part in the choice; the answer is Fallback for any id, and null while
        /// Fallback is not set.
        /// </summary>
        public GroundModifierConfig? GetConfig(GroundModifierId? id) => Fallback;
    }

    public sealed class GroundAudioCollectionConfig : Asset
    {
        public GroundAudioEntry? GetGroundAudio(GroundModifierId? id) => null;
        public sealed class GroundAudioEntry;
    }
}

namespace Vorn.Project.Pawn
{
    /// <summary>
    /// NoEjection comes first and so has the value 0, which a default PawnGraphicsFrameState
    /// therefore carries.
    /// </summary>
    public enum EjectionInfo { NoEjection, RegularEjection, SuperEjection }

    public readonly record struct Ground(GroundModifierId? Id, GroundModifierConfig? Config, GroundAudioCollectionConfig.GroundAudioEntry? Audio);

    public struct PawnGraphicsFrameState
    {
        public bool Grounded, Grinding, Ziplining, DidRegularJumpThisFrame, DidAirJumpThisFrame, DidTimedEjection;
        public EjectionInfo EjectionInfo;
        public float MaxMoveSpeed, VehicleShakeAmount, AlignmentSpeed;
        public Vector3 LocalSpaceVelocity, GrindDirection, AlignmentNormal, AlignmentLocalPosition;
        public TransitMode TransitMode;
        /// <summary>
        /// Passing the state copies the struct but not this list: both copies refer to the same
        /// one. It is null in a default state.
        /// </summary>
        public List<Ground>? GroundModifiers;
    }

    public sealed class PawnGraphics : Component
    {
        public void UpdateFrameState(PawnGraphicsFrameState state) { }
        public void SetGroundedIdle() { }
        public void ClearGroundAudio() { }
        public void PawnReset() { }
        public void SetAnimationTrigger(string trigger) { }
    }
}
