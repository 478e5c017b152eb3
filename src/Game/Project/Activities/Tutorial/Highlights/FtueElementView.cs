/*
 * Connects requests for a highlight with the view that shows it, through a state kept per element
 * id. SetHighlighted writes the wanted value there and passes it on if a live view is registered.
 * A view registers in OnEnabled and takes over the stored value, so request and view may come in
 * either order. Disabling removes the view from the state but keeps the wanted value.
 */
namespace Vorn.Project;

/// <summary>Makes its element shine when a lesson asks for it. Lessons needn't know whether the element is there: it shines once it comes.</summary>
public sealed class FtueElementView : Component
{
    [Authored] private FtueElementId _elementId = null!;
    [Authored] private Entity? _highlightObject;
    [Authored] private FtueElementHighlightHandler? _highlightHandler;
    [Authored] private Hook _onHighlight = new();
    [Authored] private Hook _onUnhighlight = new();

    private bool _isHighlighted;

    public static void SetHighlighted(FtueElementId id, bool highlighted)
    {
        var state = ActiveElements.Of(id);
        // This only limits the log below: a caller may repeat the same value every frame while no
        // view is there.
        var isNews = state.Highlighted != highlighted;
        state.Highlighted = highlighted;
        if (!Alive(state.ViewOrNull))
        {
            if (isNews)
                Log.Info($"FTUE: No registered element for id '{id.Id}'. Setting cached highlight state '{highlighted}'");
        }
        else if (state.ViewOrNull._isHighlighted != highlighted)
        {
            // Reached only when the view shows something else, so repeated requests don't raise
            // the hooks again.
            Log.Info($"FTUE: Setting highlight state '{highlighted}' for {state.ViewOrNull.Name}");
            state.ViewOrNull.Show(highlighted);
        }
    }

    protected override void OnCreated() => Show(false);

    protected override void OnEnabled()
    {
        var state = ActiveElements.Of(_elementId);
        state.ViewOrNull = this;
        Show(state.Highlighted);
    }

    protected override void OnDisabled() => ActiveElements.Of(_elementId).ViewOrNull = null;

    private void Show(bool highlighted)
    {
        _isHighlighted = highlighted;
        _highlightObject?.SetActive(highlighted);
        (highlighted ? _onHighlight : _onUnhighlight).Raise();
        _highlightHandler?.SetHighlighted(highlighted);
    }

    private sealed class ElementState
    {
        public FtueElementView? ViewOrNull;
        public bool Highlighted;
    }

    private sealed class ActiveElements
    {
        private readonly Dictionary<string, ElementState> _states = [];

        public static ElementState Of(FtueElementId id)
        {
            var states = GameLoop.Current.Get<ActiveElements>()._states;
            // The first request for an id creates its state, so callers and view share one
            // instance.
            return states.TryGetValue(id.Id, out var state) ? state : states[id.Id] = new();
        }
    }
}
