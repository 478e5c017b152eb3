namespace Vorn.Engine;

/// <param name="In">Slope with which the curve arrives.</param>
/// <param name="Out">Slope with which it leaves.</param>
public readonly record struct CurveKey(float Time, float Value, float In = 0, float Out = 0);

/// <summary>A value over time through keys. Before the first key and after the last it stays level; without keys it is 0.</summary>
public sealed class Curve
{
    private readonly CurveKey[] _keys;

    /// <summary>Eases from (0, 0) to (1, 1).</summary>
    public Curve() : this(new CurveKey(0, 0), new CurveKey(1, 1)) { }

    public Curve(params CurveKey[] keys) => _keys = [.. keys.OrderBy(key => key.Time)];

    public IReadOnlyList<CurveKey> Keys => _keys;
    public int Length => _keys.Length;
    public float LastTime => _keys.Length == 0 ? 0 : _keys[^1].Time;

    public static Curve Constant(float value) => new(new CurveKey(0, value));

    /// <summary>Straight lines from point to point.</summary>
    public static Curve Linear(params (float Time, float Value)[] points)
    {
        var sorted = points.OrderBy(point => point.Time).ToArray();
        return new([.. sorted.Select((point, i) => new CurveKey(point.Time, point.Value, Slope(i - 1), Slope(i)))]);

        float Slope(int i) => i < 0 || i >= sorted.Length - 1 || sorted[i + 1].Time <= sorted[i].Time
            ? 0 : (sorted[i + 1].Value - sorted[i].Value) / (sorted[i + 1].Time - sorted[i].Time);
    }

    /// <summary>A soft line through the points that never swings beyond them; level at both ends and at every turning point.</summary>
    public static Curve Smooth(params (float Time, float Value)[] points)
    {
        var sorted = points.OrderBy(point => point.Time).ToArray();
        return new([.. sorted.Select((point, i) => new CurveKey(point.Time, point.Value, Slope(i), Slope(i)))]);

        float Slope(int i)
        {
            if (i == 0 || i == sorted.Length - 1)
                return 0;
            var before = (sorted[i].Value - sorted[i - 1].Value) / Math.Max(1e-6f, sorted[i].Time - sorted[i - 1].Time);
            var after = (sorted[i + 1].Value - sorted[i].Value) / Math.Max(1e-6f, sorted[i + 1].Time - sorted[i].Time);
            return before * after <= 0 ? 0 : 2 * before * after / (before + after);
        }
    }

    public float Evaluate(float time)
    {
        if (_keys.Length == 0)
            return 0;
        if (!(time > _keys[0].Time))
            return _keys[0].Value;
        if (time >= _keys[^1].Time)
            return _keys[^1].Value;
        var next = 1;
        while (_keys[next].Time < time)
            next++;
        var (a, b) = (_keys[next - 1], _keys[next]);
        var length = b.Time - a.Time;
        var t = (time - a.Time) / length;
        var (t2, t3) = (t * t, t * t * t);
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * length * a.Out
            + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * length * b.In;
    }
}
