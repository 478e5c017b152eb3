namespace Vorn.Core;

/// <summary>On popups in which somebody speaks: the speaker's picture and the colour behind it. Whoever opens the popup fills them.</summary>
public sealed class AmbientNpcConversationPopupViewModule : Component
{
    [Authored] public Image? Sprite;
    [Authored] public Image? SpriteImageColorOverride;
}
