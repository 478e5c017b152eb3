using Vorn.Project.LookAtSpotLight;

namespace Vorn.Project;

[Flags]
public enum StreetCleanerTargetFlags { None = 0, Suspicious = 1, Apprehendable = 2, Zappable = 4 }

/// <summary>What a street cleaner wants to clean.</summary>
public interface IStreetCleanerTarget : IVisualTarget
{
    StreetCleanerTargetFlags StreetCleanerTargetFlags { get; }

    /// <summary>Where beam and look are aimed at.</summary>
    Transform ZapTransform { get; }
    int InstanceId { get; }

    void StartApprehending(StreetCleanerController streetCleaner);
    void FinishApprehending(StreetCleanerController streetCleaner);
    void Zap(StreetCleanerController streetCleaner);
}

/// <summary>Points the search light at a target as long as there is something to see.</summary>
public readonly record struct StreetCleanerLookTarget(IStreetCleanerTarget Target) : ISpotLookTarget
{
    public Vector3? WorldPos => Target.IsActive ? Target.WorldPosition : null;
}
