using System.Numerics;

namespace Vorn.Engine;

/// <summary>Has a size of its own: a text, a picture, a group of other elements.</summary>
public interface IMeasured
{
    /// <param name="width">The width it has, for what wraps; infinite to ask how wide it would like to be.</param>
    Vector2 Measure(float width);
}

/// <summary>Gives its element the size of its content: the group, text or picture on the same entity.</summary>
[Needs(typeof(UiRect))]
public sealed class FitContent : Component
{
    [Authored] public bool Width = true;
    [Authored] public bool Height = true;
    [Authored] public Vector2 Least;
    [Authored] public Vector2 Most = new(float.PositiveInfinity);

    protected internal override void OnEnabled() => Layout.MarkStale(Get<UiRect>()!);
}

/// <summary>How an element wants to be treated by the group it stands in.</summary>
public sealed class LayoutItem : Component
{
    /// <summary>Keeps its own place; the group acts as if it were not there.</summary>
    [Authored] public bool Ignored;
    /// <summary>Its share of the room that is left over in the direction of the group.</summary>
    [Authored] public float Grow;
}

/// <summary>
/// Places rectangles that depend on each other. Changes are gathered and done once at the end of the frame;
/// <see cref="Rebuild"/> does it at once, so that sizes can be read on the next line.
/// </summary>
public static class Layout
{
    /// <summary>The topmost group that this element's size matters to is laid out again this frame.</summary>
    public static void MarkStale(UiRect rect) => InterfaceSystem.Current.Layout.Add(rect);

    public static void Rebuild(UiRect root)
    {
        root.GetInParents<Canvas>()?.Fit();
        root.Refresh();
        for (var axis = 0; axis < 2; axis++)
        {
            Measure(root, axis);
            Arrange(root, axis);
        }
        InterfaceSystem.Current.Layout.Done(root);
    }

    // From the leaves up: widths first, since the height of a text depends on its width.
    private static void Measure(UiRect rect, int axis)
    {
        foreach (var child in rect.Transform.Children)
            if (child.Entity.Active && child.Entity.Get<UiRect>() is { } inner)
                Measure(inner, axis);
        if (rect.Get<FitContent>() is not { Enabled: true } fit || !(axis == 0 ? fit.Width : fit.Height))
            return;
        if (Content(rect) is not { } content)
            return;
        if (axis == 0)
            rect.Width = Math.Clamp(content.Measure(fit.Most.X).X, fit.Least.X, Math.Max(fit.Least.X, fit.Most.X));
        else
            rect.Height = Math.Clamp(content.Measure(rect.Width).Y, fit.Least.Y, Math.Max(fit.Least.Y, fit.Most.Y));
    }

    private static void Arrange(UiRect rect, int axis)
    {
        if (rect.Get<LayoutGroup>() is { Enabled: true } group)
            group.Arrange(rect, axis);
        foreach (var child in rect.Transform.Children)
            if (child.Entity.Active && child.Entity.Get<UiRect>() is { } inner)
                Arrange(inner, axis);
    }

    private static IMeasured? Content(UiRect rect) => (IMeasured?)rect.Get<LayoutGroup>() ?? rect.Get<IMeasured>();
}

internal sealed class LayoutQueue
{
    private readonly List<UiRect> _stale = [];

    public void Add(UiRect rect)
    {
        UiRect? top = null;
        for (var at = rect; at != null; at = at.Parent)
            if (at.Get<LayoutGroup>() != null || at.Get<FitContent>() != null)
                top = at;
            else if (at != rect)
                break;
        if (top != null && !_stale.Contains(top))
            _stale.Add(top);
    }

    public void Done(UiRect root) => _stale.Remove(root);

    public void RebuildStale()
    {
        // Rebuilding takes its element off the list and may put others on, but never for ever.
        var at = 0;
        for (var turns = 1000; at < _stale.Count && turns > 0; turns--)
            if (Life.Alive(_stale[at]) && _stale[at].Entity.ActiveInScene)
                Layout.Rebuild(_stale[at]);
            else
                at++;
        _stale.Clear();
    }
}
