/*
 * Waits for the end of the frame before measuring, then sets the camera's area in fractions of the
 * canvas, once per enabling.
 */
using System.Collections;

namespace Vorn.Core;

/// <summary>Lets a camera draw exactly where a rectangle of the interface lies.</summary>
public sealed class ViewPortRect : Component
{
    [Authored] private UiRect? _canvasRectTransform;
    [Authored] private Camera? _camera;
    [Authored] private UiRect? _referenceRectTransform;

    protected override void OnEnabled() => Start(Fit());

    private IEnumerator Fit()
    {
        yield return Wait.EndOfFrame;
        var whole = _canvasRectTransform!.ActualSize;
        var part = _referenceRectTransform!.ActualSize;
        var place = _canvasRectTransform.Transform.PointToLocal(_referenceRectTransform.Transform.Position);
        // Moves from centre-based to corner-based fractions: width 200 of 1000, centred 100 to the
        // right, starts at 0.1 + 0.5 - 0.1 = 0.5.
        var start = new Vector2(place.X, place.Y) / whole + new Vector2(0.5f) - part / (2 * whole);
        _camera!.Area = new(start.X, start.Y, part.X / whole.X, part.Y / whole.Y);
    }
}
