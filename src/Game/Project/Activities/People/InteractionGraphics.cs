namespace Vorn.Project;

/// <summary>All that can be seen of somebody who has something to offer.</summary>
public sealed class InteractionGraphics : Component
{
    [Authored] public WorldArMarker InteractionMarker = null!;
    [Authored] public PointOfInterest PointOfInterest = null!;
    [Authored] public Entity NotificationRoot = null!;
    [Authored] public SpriteRenderer NotificationSpriteRenderer = null!;
    [Authored] public Sprite? StartableSprite;
    [Authored] public Sprite? FinishedSprite;
    [Authored] public Sprite? InProgressSprite;
    [Authored] public Entity ObjectiveBeam = null!;
}
