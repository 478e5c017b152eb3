/*
 * Sorts the keys by time once, on construction, so that Evaluate can blend the first neighbours
 * that enclose a time.
 */
namespace Vorn.Engine;

/// <summary>A colour over 0 to 1, blended between its keys; white without any.</summary>
public sealed class ColorGradient
{
    private readonly (float Time, Color Color)[] _keys;

    public ColorGradient() : this((0, Color.White), (1, Color.White)) { }

    public ColorGradient(params (float Time, Color Color)[] keys) => _keys = [.. keys.OrderBy(key => key.Time)];

    public IReadOnlyList<(float Time, Color Color)> Keys => _keys;

    public Color Evaluate(float time)
    {
        if (_keys.Length == 0)
            return Color.White;
        // Negated so that NaN gets the first colour too.
        if (!(time > _keys[0].Time))
            return _keys[0].Color;
        // Between keys at 0.2 and 0.6, time 0.3 blends by 0.25. Keys at equal times are never
        // divided by, since no time lies between them.
        for (var i = 1; i < _keys.Length; i++)
            if (time < _keys[i].Time)
                return Color.Lerp(_keys[i - 1].Color, _keys[i].Color, (time - _keys[i - 1].Time) / (_keys[i].Time - _keys[i - 1].Time));
        return _keys[^1].Color;
    }
}
