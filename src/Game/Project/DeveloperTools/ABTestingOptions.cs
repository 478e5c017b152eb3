/*
 * Shows the A/B test group and id from the remote config in an overlay that a developer option
 * switches on and off. Create builds the canvas, hides it and keeps it across scenes; the option
 * then toggles that same entity.
 */
namespace Vorn.Project;

public sealed class ABTestingOptions(ABTestingDebugView view)
{
    [Option(Category = "X A/B-Test settings")] public void Toggle_AB_Overlay() => view.ToggleAbTestingDebugOverlay();
}

/// <summary>Says on every screen which test group this device is in.</summary>
public sealed class ABTestingDebugView : Component
{
    private const int Order = 28_000;

    private GameContext _context = null!;
    private Label _label = null!;

    /// <summary>Hidden until it is asked for.</summary>
    public static ABTestingDebugView Create(GameContext context)
    {
        var canvas = Canvas.Create(nameof(ABTestingDebugView), Order).Entity;
        canvas.SetActive(false);
        KeepAcrossScenes(canvas);
        var view = canvas.Add<ABTestingDebugView>();
        view._context = context;
        view._label = AddPart<Label>(AddPart<Surface>(canvas, "left", new(20, 0), new(300, 130)).Entity, "stretch", default, new(-36, -24));
        (view._label.Size, view._label.Align, view._label.Color, view._label.ReadsMarks) = ("tiny", "left", Color.White, false);
        // The canvas is already inactive here, so the search has to include inactive parts to find
        // the surface.
        view.GetInChildren<Surface>(includeInactive: true)!.Look = SurfaceLook.Chip;
        return view;
    }

    public void ToggleAbTestingDebugOverlay() => Entity.SetActive(!Entity.Active);

    /// <summary>
    /// The text is rebuilt on each frame, so changed remote config values show up without reopening
    /// the overlay.
    /// </summary>
    protected override void OnFrame() =>
        _label.Text = $"AB Testing debug\nRemoteConfig:\n AB_TEST_GROUP : {_context.RemoteConfigSystem.ABGroupName}\n AB_TEST_ID : {_context.RemoteConfigSystem.ABTestId}";

    private static T AddPart<T>(Entity parent, string anchor, Vector2 position, Vector2 size) where T : Component, new()
    {
        var entity = new Entity(typeof(T).Name, parent.Transform);
        // The part goes on before the UiRect is fetched, since the next line counts on the entity
        // having one.
        var part = entity.Add<T>();
        var rect = entity.Get<UiRect>()!;
        (rect.Anchor, rect.Size, rect.Position) = (anchor, size, position);
        return part;
    }
}
