namespace Vorn.Project;

/// <summary>A board over a goon's head that says what it thinks, and its way on the ground. Awake only with the debug graphics.</summary>
public sealed class GoonDebugView : Component
{
    private static readonly Vector2 Size = new(520, 120);

    private NpcBehaviourRunner _goon = null!;
    private Label _label = null!;

    protected override void OnCreated()
    {
        _goon = GetInParents<NpcBehaviourRunner>()!;
        var canvas = Canvas.Create("Thoughts", kind: CanvasKind.World, parent: Transform);
        canvas.Rect.Size = Size;
        canvas.Transform.LocalScale = new(0.009f);
        var entity = new Entity("Text", canvas.Transform);
        (_label = entity.Add<Label>()).Weight = "Bold";
        (entity.Get<UiRect>() ?? entity.Add<UiRect>()).Size = Size;
    }

    protected override void OnLateFrame()
    {
        _label.Text = $"{GoonThoughts.Branch(_goon)}\n{GoonThoughts.Senses(_goon)}";
        var up = new Vector3(0, 0.1f, 0);
        var last = _goon.Transform.Position;
        foreach (var point in _goon.Context.GoonContext.AI.RemainingPoints)
        {
            DrawOnce.Line(last + up, point + up, Color.Yellow);
            last = point;
        }
    }
}
