namespace Vorn.Project.Platforms;

/// <summary>Something that moves and that the pawn can ride.</summary>
public interface IMovable
{
    Transform Transform { get; }
    Vector3 Position { get; }
    Vector3 Velocity { get; }
    Vector3 AngularVelocity { get; }
    Quaternion Rotation { get; }

    /// <summary>Of the platform where it carries this point of the world.</summary>
    Vector3 GetPointVelocity(Vector3 point);
    Vector3 GetVelocity();
}
