namespace Vorn.Project;

/// <summary>What characters can see.</summary>
public interface IVisualTarget
{
    /// <summary>Somebody has it already.</summary>
    bool HasBeenCaught { get; }

    /// <summary>Nobody notices it while it is not.</summary>
    bool IsActive { get; }
    Vector3 WorldPosition { get; }
}
