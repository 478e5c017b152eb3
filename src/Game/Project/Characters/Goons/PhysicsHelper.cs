namespace Vorn.Project;

public static class PhysicsHelper
{
    /// <summary>Pushes a body towards a velocity, the harder the more is missing of it.</summary>
    public static void ApplyForceToReachVelocity(Body rigidbody, Vector3 velocity, float force, ForceKind mode)
    {
        if (force == 0 || velocity.Length() == 0)
            return;
        velocity += velocity.Unit() * (0.2f * rigidbody.Drag);
        var missing = velocity - rigidbody.Velocity.AlongLine(velocity);
        // More than what is missing would make it faster in every step, without end.
        var most = mode switch { ForceKind.Acceleration => 1 / Time.StepLength, ForceKind.VelocityChange => 1, ForceKind.Force => rigidbody.Mass / Time.StepLength, _ => rigidbody.Mass };
        rigidbody.Push(missing * Math.Clamp(force, -most, most), mode);
    }
}
