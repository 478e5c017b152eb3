using System.Collections;

namespace Vorn.Core;

/// <summary>Hands the values of a curve to an element, frame by frame, from the curve's start to its last key.</summary>
internal static class CurvePlayer
{
    public static IEnumerator Play(Curve curve, Func<bool> loops, Action<float> apply, Action? onRestarted = null)
    {
        var time = 0f;
        while (time <= curve.LastTime)
        {
            apply(curve.Evaluate(time));
            yield return null;
            time += Time.Delta;
            if (time <= curve.LastTime || !loops())
                continue;
            time = 0;
            onRestarted?.Invoke();
        }
    }
}
