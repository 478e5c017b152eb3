/*
 * Once per frame, Frame reads mouse and touches, and each pointer goes through Move, then Press or
 * Lift if its state changed. Move finds the element below and reports hovering and dragging; Press
 * remembers that element, and Lift turns the memory into an up call and perhaps a click. Owner
 * picks who is told by climbing from the element to the nearest listening parent, and Tell makes
 * the calls. All steps share one PointerEvent per pointer, so their order decides what listeners
 * see in it.
 */
using System.Numerics;

namespace Vorn.Engine;

/// <summary>Turns what mouse and fingers do into calls to the elements below them.</summary>
internal sealed class PointerTracker(InterfaceSystem system)
{
    private const int Mouse = -1;

    /// <summary>A press that moves further, in canvas units of the stage, is no click any more where something can be dragged.</summary>
    private const float DragStart = 12;

    /// <summary>
    /// Fingers only, each from the frame it is first seen until its touch ends; the mouse lives in
    /// its own field and stays.
    /// </summary>
    private readonly List<PointerEvent> _pointers = [];
    private readonly PointerEvent _mouse = new() { Id = Mouse };

    public PointerEvent? Find(int id)
    {
        if (id == Mouse)
            return _mouse;
        foreach (var pointer in _pointers)
            if (pointer.Id == id)
                return pointer;
        return null;
    }

    public void Frame()
    {
        // A locked cursor points at nothing: a held press ends with an up call but no click.
        // Repeating this each frame tells nobody anything new.
        if (Input.CursorLocked)
            Release(_mouse);
        else
            TrackMouse();
        for (var i = 0; i < Input.Touches.Count; i++)
        {
            var touch = Input.Touches[i];
            var pointer = Find(touch.Finger);
            if (pointer == null)
                _pointers.Add(pointer = new() { Id = touch.Finger });
            Move(pointer, touch.Position);
            if (touch.Phase == TouchPhase.Began)
                Press(pointer);
            else if (touch.Phase == TouchPhase.Ended)
            {
                // Lift comes before the hover is cleared, because a click needs Over to be still
                // set.
                Lift(pointer);
                Hover(pointer, null);
                _pointers.Remove(pointer);
            }
        }
    }

    private void TrackMouse()
    {
        Move(_mouse, Input.MousePosition);
        if (Input.MouseDelta != default)
            system.Focus.HideRing();
        if (Input.WasPressed(MouseButton.Left))
        {
            // Let go and pressed again within one frame: two clicks, none is lost.
            if (_mouse.IsHeld)
                Lift(_mouse);
            Press(_mouse);
        }
        // Follows the press, so a button pressed and let go within one frame still gives down, up
        // and click.
        if (_mouse.IsHeld && !Input.IsDown(MouseButton.Left))
            Lift(_mouse);
        if (Input.Wheel != default)
            Tell<IPointerScroll>(Owner<IPointerScroll>(_mouse.Over), _mouse, static (target, _) => target.OnPointerScroll(Input.Wheel));
    }

    private static void Move(PointerEvent pointer, Vector2 position)
    {
        pointer.Delta = position - pointer.Position;
        pointer.Position = position;
        Hover(pointer, Pointers.Hit(position));
        if (!pointer.IsHeld || Owner<IPointerDrag>(pointer.Pressed) is not { } dragged)
            return;
        // The limit grows with the screen: on a stage 1080 high shown on 2160 pixels it is 24
        // pixels. Once set, IsDragging stays until the pointer is lifted, even if it returns to
        // where it started.
        if (Vector2.Distance(position, pointer.PressPosition) > DragStart * Screen.Height / Canvas.Stage.Y)
            pointer.IsDragging = true;
        // Also told below the limit, so a listener that wants real drags only must check
        // IsDragging itself.
        if (pointer.Delta != default)
            Tell<IPointerDrag>(dragged, pointer, static (target, pointer) => target.OnPointerDrag(pointer));
    }

    private void Press(PointerEvent pointer)
    {
        // A new finger starts at position zero, so Move has just measured a jump from the corner
        // that is no movement.
        pointer.Delta = default;
        (pointer.PressPosition, pointer.IsHeld, pointer.IsDragging, pointer.Pressed) = (pointer.Position, true, false, pointer.Over);
        system.Focus.PointerPressed(pointer.Over);
        Tell<IPointerDown>(Owner<IPointerDown>(pointer.Over), pointer, static (target, pointer) =>
        {
            if (MayReact(target))
                target.OnPointerDown(pointer);
        });
    }

    private static void Lift(PointerEvent pointer)
    {
        pointer.IsHeld = false;
        Tell<IPointerUp>(Owner<IPointerUp>(pointer.Pressed), pointer, static (target, pointer) => target.OnPointerUp(pointer));
        // Owners are compared, not elements: pressed on a button's label and released on its icon
        // is still a click on the button.
        var clicked = Owner<IPointerClick>(pointer.Pressed);
        if (clicked != null && clicked == Owner<IPointerClick>(pointer.Over) && !pointer.IsDragging)
            Tell<IPointerClick>(clicked, pointer, static (target, pointer) =>
            {
                // Asked only now: another finger may have begun to hide the screen in this same frame.
                if (MayReact(target))
                    target.OnPointerClick(pointer);
            });
        (pointer.Pressed, pointer.IsDragging) = (null, false);
    }

    private static void Release(PointerEvent pointer)
    {
        if (pointer.IsHeld)
            Tell<IPointerUp>(Owner<IPointerUp>(pointer.Pressed), pointer, static (target, pointer) => target.OnPointerUp(pointer));
        (pointer.IsHeld, pointer.IsDragging, pointer.Pressed) = (false, false, null);
        Hover(pointer, null);
    }

    private static void Hover(PointerEvent pointer, Entity? over)
    {
        if (pointer.Over == over)
            return;
        var (before, now) = (Owner<IPointerHover>(pointer.Over), Owner<IPointerHover>(over));
        // Set before the calls, so OnPointerExit already sees the new element in Over.
        pointer.Over = over;
        // Passing between children of one listening parent is neither exit nor enter.
        if (before == now)
            return;
        Tell<IPointerHover>(before, pointer, static (target, pointer) => target.OnPointerExit(pointer));
        Tell<IPointerHover>(now, pointer, static (target, pointer) => target.OnPointerEnter(pointer));
    }

    /// <summary>The element itself or the nearest one above it with something that wants to know.</summary>
    private static Entity? Owner<T>(Entity? entity) where T : class, IPointerTarget
    {
        // A pressed element may be destroyed or switched off before the release; then nobody is
        // told.
        for (var at = Life.Alive(entity) && entity.ActiveInScene ? entity.Transform : null; at != null; at = at.Parent)
            for (var i = 0; i < at.Entity.Components.Count; i++)
                if (at.Entity.Components[i] is T && at.Entity.Components[i].IsRunning)
                    return at.Entity;
        return null;
    }

    /// <summary>Several parts of one element may listen.</summary>
    private static void Tell<T>(Entity? owner, PointerEvent pointer, Action<T, PointerEvent> call) where T : class, IPointerTarget
    {
        // The count is read again each round, since a call may change the components.
        for (var i = 0; owner != null && i < owner.Components.Count; i++)
            if (owner.Components[i] is T target && owner.Components[i].IsRunning)
                Guard.Call((call, target, pointer), static told => told.call(told.target, told.pointer));
    }

    /// <summary>
    /// Asked for down and click only; up, drag, hover and scroll reach switched-off controls too.
    /// </summary>
    private static bool MayReact(IPointerTarget target) => target is Control control ? control.IsInteractable : Control.GroupsAllow(((Component)target).Transform);
}
