using System.Numerics;

namespace Vorn.Engine;

/// <summary>What a pointer did. The same object tells the whole story from press to release.</summary>
public sealed class PointerEvent
{
    /// <summary>The finger, or -1 for the mouse.</summary>
    public int Id { get; internal init; }
    /// <summary>Pixels from the lower left corner.</summary>
    public Vector2 Position { get; internal set; }
    public Vector2 Delta { get; internal set; }
    public Vector2 PressPosition { get; internal set; }
    public bool IsHeld { get; internal set; }
    /// <summary>Has moved so far that it is no click any more.</summary>
    public bool IsDragging { get; internal set; }
    /// <summary>The topmost element under the pointer.</summary>
    public Entity? Over { get; internal set; }
    /// <summary>The element that was pressed.</summary>
    public Entity? Pressed { get; internal set; }

    /// <summary>Where the pointer is on an element, up positive from the element's own origin.</summary>
    public Vector2 On(UiRect rect) => Pointers.ToLocal(rect.Transform, Position) ?? default;
}

/// <summary>A component that wants the pointer stops it over its whole rectangle.</summary>
public interface IPointerTarget;

public interface IPointerDown : IPointerTarget { void OnPointerDown(PointerEvent pointer); }
/// <summary>Told to whom the press was told, wherever the pointer is by then.</summary>
public interface IPointerUp : IPointerTarget { void OnPointerUp(PointerEvent pointer); }
/// <summary>Pressed and released on the same element.</summary>
public interface IPointerClick : IPointerTarget { void OnPointerClick(PointerEvent pointer); }
public interface IPointerDrag : IPointerTarget { void OnPointerDrag(PointerEvent pointer); }
public interface IPointerHover : IPointerTarget { void OnPointerEnter(PointerEvent pointer); void OnPointerExit(PointerEvent pointer); }
public interface IPointerScroll : IPointerTarget { void OnPointerScroll(Vector2 notches); }

/// <summary>What lies under a pointer.</summary>
public static class Pointers
{
    /// <summary>The topmost element that stops the pointer there.</summary>
    public static Entity? Hit(Vector2 screen) => Search(screen, null);

    /// <summary>All elements that would stop the pointer, the topmost first.</summary>
    public static List<Entity> HitAll(Vector2 screen)
    {
        var all = new List<Entity>();
        Search(screen, all);
        return all;
    }

    /// <summary>The pointer with this number (-1 for the mouse) is over some part of the interface.</summary>
    public static bool IsOverInterface(int id) => InterfaceSystem.Current.Pointers.Find(id)?.Over != null;

    internal static Vector2? ToLocal(Transform element, Vector2 screen) =>
        ToLocal(element, screen, element.Entity.GetInParents<Canvas>()?.Kind ?? CanvasKind.Screen);

    private static Entity? Search(Vector2 screen, List<Entity>? all)
    {
        var canvases = InterfaceSystem.Current.Canvases;
        for (var i = canvases.Count - 1; i >= 0; i--)
            if (Search(canvases[i].Transform, screen, canvases[i].Kind, all) is { } found)
                return found;
        return null;
    }

    // Children lie above their parents, later ones above earlier ones. Whoever collects all never has enough.
    private static Entity? Search(Transform at, Vector2 screen, CanvasKind kind, List<Entity>? all)
    {
        var entity = at.Entity;
        if (!entity.ActiveInScene || entity.Get<CanvasGroup>() is { BlocksPointer: false, Enabled: true })
            return null;
        var rect = entity.Get<UiRect>();
        if (entity.Get<ScrollView>() != null && (ToLocal(at, screen, kind) is not { } inside || !rect!.Area.Contains(inside)))
            return null;
        for (var i = at.Children.Count - 1; i >= 0; i--)
            if (Search(at.Children[i], screen, kind, all) is { } found)
                return found;
        if (rect == null || !Stops(entity) || ToLocal(at, screen, kind) is not { } local || !Reach(entity, rect).Contains(local))
            return null;
        all?.Add(entity);
        return all == null ? entity : null;
    }

    private static bool Stops(Entity entity)
    {
        for (var i = 0; i < entity.Components.Count; i++)
            if (entity.Components[i] is { IsRunning: true } and (IPointerTarget or Graphic { CatchesPointer: true }))
                return true;
        return false;
    }

    private static Rect Reach(Entity entity, UiRect rect) => entity.Get<Control>()?.Reach ?? rect.Area;

    private static Vector2? ToLocal(Transform element, Vector2 screen, CanvasKind kind)
    {
        var (from, direction) = (new Vector3(screen, -1000), Vector3.UnitZ);
        if (kind == CanvasKind.World)
        {
            if (Camera.Main is not { } camera)
                return null;
            (from, direction) = camera.ScreenToRay(screen);
        }
        var toLocal = element.ToLocalMatrix;
        from = Vector3.Transform(from, toLocal);
        direction = Vector3.TransformNormal(direction, toLocal);
        var way = -from.Z / direction.Z;
        if (!float.IsFinite(way) || way < 0)
            return null;
        var hit = from + direction * way;
        return new(hit.X, hit.Y);
    }
}
