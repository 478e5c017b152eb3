namespace Vorn.Project;

/// <summary>Says over a goon's head what it thinks, and shows its way on the ground, redder towards the end. Awake only with the debug graphics.</summary>
public sealed class GoonDebugView : Component
{
    private const float LetterHeight = 0.28f;

    private NpcBehaviourRunner _goon = null!;

    protected override void OnCreated() => _goon = GetInParents<NpcBehaviourRunner>()!;

    protected override void OnLateFrame()
    {
        DrawOnce.Text(Transform.Position, $"{GoonThoughts.Branch(_goon.Tree)}\n{GoonThoughts.Senses(_goon)}", LetterHeight, Palette.Ink);
        var up = new Vector3(0, 0.1f, 0);
        var last = _goon.Transform.Position;
        var points = _goon.Context.GoonContext.AI.RemainingPoints;
        var color = Color.Yellow;
        for (var i = 0; i < points.Length; i++)
        {
            var next = Color.Lerp(Color.Yellow, Color.Red, (i + 1f) / points.Length);
            DrawOnce.Line(last + up, points[i] + up, color, next);
            (last, color) = (points[i], next);
        }
    }
}
