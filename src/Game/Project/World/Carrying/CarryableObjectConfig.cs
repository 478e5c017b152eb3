namespace Vorn.Project;

/// <summary>How a thing is carried and how it flies. Forces are impulses, angles degrees above the horizon.</summary>
public sealed class CarryableObjectConfig : Asset
{
    public enum ThrowAnimationType { Throw, Place }

    /// <summary>Whose forwards a throw follows.</summary>
    public enum ThrowableAimStyle { PawnForward, CameraForward }

    [Authored] public float Mass = 2;
    [Authored] public float Drag = 0.05f;
    [Authored] public float AngularDrag = 0.05f;

    /// <summary>One layer each.</summary>
    [Authored] private LayerMask IdleLayer = LayerMask.Default;
    [Authored] private LayerMask CarriedLayer = new(1 << GameLayers.Carried);

    /// <summary>What leans on it or lies on top wakes when it is lifted.</summary>
    [Authored] public float WakeUpNeighboursRange = 3;
    [Authored] public LayerMask WakeUpNeighboursLayers = LayerMask.All;

    /// <summary>How far the arms go apart.</summary>
    [Authored] public float CarryObjectAnimationSize;

    [Authored] public float DropThrowForce = 4;
    [Authored] public float DropThrowAngle = 20;
    [Authored] public float ForwardThrowForce = 14;
    [Authored] public float ForwardThrowAngle = 25;
    [Authored] public float JumpThrowForce = 10;
    [Authored] public float JumpThrowAngle = 35;
    [Authored] public float ForwardJumpThrowForce = 18;
    [Authored] public float ForwardJumpThrowAngle = 35;

    /// <summary>From this push of the stick on a throw goes forwards.</summary>
    [Authored] public float ForwardThrowInputRatioThreshold = 0.1f;

    /// <summary>Seconds between aiming with the camera and letting go.</summary>
    [Authored] public float AnimationThrowDelay = 0.2f;
    [Authored] public ThrowAnimationType ThrowAnimation;
    [Authored] public ThrowableAimStyle AimStyle;

    /// <summary>Nothing is put or thrown into these.</summary>
    [Authored] public LayerMask ThrowObstacleLayers = LayerMask.Default;

    /// <summary>Breaks where it hits.</summary>
    [Authored] public bool Destructable;

    /// <summary>Off, no arc shows how it would fly.</summary>
    [Authored] public bool DrawDebugs = true;
    [Authored] public Color DebugColor = new(1, 0.4f, 0.9f);
    [Authored] public float DebugThrowThickness = 0.05f;

    /// <summary>Steps of the physics.</summary>
    [Authored] public int DebugArcSteps = 60;

    public int IdleLayerInt => LayerOf(IdleLayer);
    public int CarriedLayerInt => LayerOf(CarriedLayer);

    private static int LayerOf(LayerMask mask) => mask.Bits == 0 ? 0 : BitOperations.Log2((uint)mask.Bits);
}
