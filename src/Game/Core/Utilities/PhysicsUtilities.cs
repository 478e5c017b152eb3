namespace Vorn.Core;

public static class PhysicsUtilities
{
    /// <summary>The speed at take-off that reaches a height.</summary>
    public static float JumpVelocity(float jumpHeight, float gravityY) => MathF.Sqrt(jumpHeight * -2 * gravityY);

    public static float JumpVelocityWithDefaultGravity(float jumpHeight) => JumpVelocity(jumpHeight, Physics.Gravity.Y);
}

/// <summary>Tells designers' hooks when the player comes, stays and goes. Stands beside a trigger collider.</summary>
public sealed class ColliderTrigger : Component, ITriggerHandler
{
    [Authored] public Hook? OnVolumeEnterEvent;
    [Authored] public Hook? OnVolumeStayEvent;
    [Authored] public Hook? OnVolumeExitEvent;

    public void OnTriggerEnter(Collider other) => Tell(OnVolumeEnterEvent, other);
    public void OnTriggerStay(Collider other) => Tell(OnVolumeStayEvent, other);
    public void OnTriggerExit(Collider other) => Tell(OnVolumeExitEvent, other);

    private static void Tell(Hook? hook, Collider other)
    {
        if (other.Entity.Tag == "Player")
            hook?.Raise();
    }
}
