/*
 * Reads and writes the live layout of the joystick, jump button and food button, so a change is
 * seen at once and nothing here saves it. Each setter changes one value and keeps the rest, and
 * the getters read back from the same rects. The joystick is moved by its anchors, the two buttons
 * by their transform position. The widgets must be assigned, since the rects are looked up through
 * them on each call.
 */
namespace Vorn.Project;

/// <summary>Lets developers try other sizes and places for what thumbs press, in units of the HUD's canvas.</summary>
public sealed partial class HudView
{
    private const float ShownInputArea = 0.4f;

    /// <summary>A developer wants to see nothing but the town.</summary>
    public bool DebugHudDisabled { get; set; }

    /// <summary>
    /// The joystick's own rect is the area that takes input; the background below is the part whose
    /// size and anchors are changed.
    /// </summary>
    private UiRect JoystickArea => JoyStick.Get<UiRect>()!;
    private UiRect JoystickRect => JoyStick.Background!.Rect;
    private UiRect JumpRect => JumpButton.Get<UiRect>()!;
    private UiRect FoodRect => Food.Get<UiRect>()!;

    public void DebugSetJoystickInputAreaWidth(float width) => JoystickArea.Width = width;
    public void DebugSetJoystickInputAreaHeight(float height) => JoystickArea.Height = height;
    public Vector2 DebugGetJoystickInputAreaSize() => JoystickArea.ActualSize;

    public void DebugSetJoystickSize(float size) => JoystickRect.Size = new(size);
    /// <summary>
    /// The width speaks for both sides, as the setter makes the rect square.
    /// </summary>
    public float DebugGetJoystickSize() => JoystickRect.Width;

    /// <summary>
    /// Y is taken from the lower anchor: from (0.2, 0.3), an x of 0.5 puts both anchors at (0.5,
    /// 0.3).
    /// </summary>
    public void DebugSetJoystickAnchorPositionX(float x) => Anchor(JoystickRect, JoystickRect.AnchorMin with { X = x });
    public void DebugSetJoystickAnchorPositionY(float y) => Anchor(JoystickRect, JoystickRect.AnchorMin with { Y = y });
    public float DebugGetJoystickAnchorPositionX() => JoystickRect.AnchorMin.X;
    public float DebugGetJoystickAnchorPositionY() => JoystickRect.AnchorMin.Y;

    public void DebugRenderJoystickInputAreaToggle()
    {
        var image = JoyStick.Get<Image>()!;
        // Any visible alpha goes to 0 first, so an area at 1 turns invisible, then comes back at
        // 0.4.
        image.Color = image.Color with { A = image.Color.A > 0 ? 0 : ShownInputArea };
    }

    public void DebugSetJumpButtonSize(float size) => JumpRect.Size = new(size);
    public float DebugGetJumpButtonSize() => JumpRect.Width;
    /// <summary>
    /// The position is replaced as a whole, with the other coordinates carried over.
    /// </summary>
    public void DebugSetJumpButtonPositionX(float x) => JumpRect.Transform.Position = JumpRect.Transform.Position with { X = x };
    public void DebugSetJumpButtonPositionY(float y) => JumpRect.Transform.Position = JumpRect.Transform.Position with { Y = y };
    public float DebugGetJumpButtonPositionX() => JumpRect.Transform.Position.X;
    public float DebugGetJumpButtonPositionY() => JumpRect.Transform.Position.Y;

    public void DebugSetFoodButtonSize(float size) => FoodRect.Size = new(size);
    public float DebugGetFoodButtonSize() => FoodRect.Width;
    public void DebugSetFoodButtonPositionX(float x) => FoodRect.Transform.Position = FoodRect.Transform.Position with { X = x };
    public void DebugSetFoodButtonPositionY(float y) => FoodRect.Transform.Position = FoodRect.Transform.Position with { Y = y };
    public float DebugGetFoodButtonPositionX() => FoodRect.Transform.Position.X;
    public float DebugGetFoodButtonPositionY() => FoodRect.Transform.Position.Y;

    /// <summary>
    /// Both anchors get the same point, so the rect doesn't stretch with its parent and AnchorMin
    /// alone tells where it is anchored.
    /// </summary>
    private static void Anchor(UiRect rect, Vector2 at) => (rect.AnchorMin, rect.AnchorMax) = (at, at);
}
