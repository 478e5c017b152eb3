using System.Numerics;

namespace Vorn.Engine;

public enum ControlState { Normal, Hover, Pressed, Off }

/// <summary>Something that can be pressed, set or typed into, by pointer, keyboard or gamepad.</summary>
public abstract class Control : Graphic, IPointerHover, IPointerDown, IPointerUp
{
    /// <summary>What looks smaller than a finger is still this large to it.</summary>
    private const float SmallestTarget = 64;

    private int _over, _presses;

    protected Control() => CatchesPointer = true;

    [Authored] public virtual bool Interactable { get; set; } = true;

    /// <summary>Switched on itself, and every group above it too.</summary>
    public bool IsInteractable => Interactable && IsRunning && GroupsAllow(Transform);

    /// <summary>Keyboard and gamepad act on this one.</summary>
    public bool HasFocus => Focus.Current == this;

    public virtual ControlState State =>
        !IsInteractable ? ControlState.Off
        : _presses > 0 ? ControlState.Pressed
        : _over > 0 && !Input.MouseIsFinger ? ControlState.Hover
        : ControlState.Normal;

    /// <summary>Where a press reaches it.</summary>
    internal virtual Rect Reach
    {
        get
        {
            var area = Rect.Area;
            float x = MathF.Max(0, SmallestTarget - area.Width) / 2, y = MathF.Max(0, SmallestTarget - area.Height) / 2;
            return new(area.X - x, area.Y - y, area.Width + 2 * x, area.Height + 2 * y);
        }
    }

    /// <summary>How far down what stands on the control has moved with its face.</summary>
    internal virtual float ContentDrop => 0;

    /// <summary>What Enter or the gamepad's lower button does.</summary>
    public virtual void Press() { }

    /// <summary>Uses an arrow key itself; false lets the focus move on.</summary>
    internal virtual bool Steer(Vector2 way) => false;

    internal static bool GroupsAllow(Transform element)
    {
        for (var at = element; at != null; at = at.Parent)
            if (at.Entity.Get<CanvasGroup>() is { Interactable: false })
                return false;
        return true;
    }

    protected internal override void OnDisabled()
    {
        (_over, _presses) = (0, 0);
        Focus.Drop(this);
    }

    public virtual void OnPointerEnter(PointerEvent pointer) => _over++;
    public virtual void OnPointerExit(PointerEvent pointer) => _over = Math.Max(0, _over - 1);
    public virtual void OnPointerDown(PointerEvent pointer) => _presses++;
    public virtual void OnPointerUp(PointerEvent pointer) => _presses = Math.Max(0, _presses - 1);
}
