/*
 * Describes how a vehicle looks, moves and sounds. VehicleModelConfig passes questions about
 * animations and the menu model on to its VehicleTypeConfig, so vehicles that refer to the same
 * one share the answers. A failed animation lookup is logged and answered with a fallback or null.
 * AudioTrack turns speed into pitch and volume through two curves.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

public sealed class VehicleModelConfig : Asset
{
    [Authored] public PawnVehicleModel? VehicleTemplate;
    [Authored] public FigureMesh? Model;
    [Authored] public List<Material> Materials = [];
    [Authored] public VehicleAudioConfig? Audio;
    [Authored] public bool ShoesVisible = true;
    [Authored] public VehicleTypeConfig? VehicleTypeConfig;

    public bool HasTemplate => VehicleTemplate != null;
    /// <summary>
    /// Null without a vehicle type, and unlike the animation lookup below this logs nothing.
    /// </summary>
    public MenuVehicleModel? MenuVehicleModelTemplate => VehicleTypeConfig?.MenuVehicleModelTemplate;

    public AnimatorController? GetVehicleInGameAnimation(string templateName)
    {
        if (VehicleTypeConfig != null)
            return VehicleTypeConfig.GetVehicleInGameAnimation(templateName);
        Log.Error($"VehicleTypeConfig is null in {Name}. Returning null animation");
        return null;
    }
}

/// <summary>What vehicles of one kind share: scooters, boards, hovering ones.</summary>
public sealed class VehicleTypeConfig : Asset
{
    [Authored] public MenuVehicleModel? MenuVehicleModelTemplate;
    [Authored] public List<PawnVehicleAnimation> VehicleAnimations = [];

    public AnimatorController? GetVehicleInGameAnimation(string templateName)
    {
        // Names are compared exactly, and the first match wins. A matching entry with no InGame
        // controller returns null without a log entry or the fallback below.
        if (VehicleAnimations.Find(animation => animation.TemplateName == templateName) is { } found)
            return found.InGame;
        Log.Error($"No animation found for {templateName} in VehicleTypeConfig {Name} . Returning {(VehicleAnimations.Count > 0 ? "first index" : "null")} animation");
        return VehicleAnimations.FirstOrDefault()?.InGame;
    }
}

[AuthoredRecord]
public sealed class PawnVehicleAnimation
{
    public string TemplateName = "";
    public AnimatorController? InGame;
}

public sealed class VehicleAudioConfig : Asset
{
    [Authored] public float SpeedAccelerationDampingFactor = 10;
    [Authored] public float SpeedDeaccelerationDampingFactor = 4;
    [Authored] public AudioTrack TrackA = new();
    [Authored] public AudioTrack TrackB = new();
    [Authored] public List<AudioGroupConfig> AudioGroups = [];
    [Authored] public GroundAudioCollectionConfig? GroundAudioOverride;

    [AuthoredRecord]
    public sealed class AudioTrack
    {
        public AudioClip? Clip;
        public Curve PitchBySpeed = new();
        public Curve VolumeBySpeed = new();

        public void ApplyTo(AudioSource source, float speed)
        {
            // Play runs only when the clip changes, because starting it on each call would restart
            // the sound. A source that already holds this clip is therefore not started here, even
            // if it has been stopped. Pitch and volume follow the speed on each call.
            if (source.Clip != Clip)
            {
                source.Clip = Clip;
                source.Play();
            }
            source.Pitch = PitchBySpeed.Evaluate(speed);
            source.Volume = VolumeBySpeed.Evaluate(speed);
        }
    }
}
