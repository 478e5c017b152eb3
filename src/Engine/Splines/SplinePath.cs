using System.Numerics;

namespace Vorn.Engine;

/// <summary>
/// A smooth path through its knots. Places on it are fractions of its length: 0 is the start, 1 the end, so equal
/// fractions are equal ways.
/// </summary>
public sealed class SplinePath : Component
{
    private const int SamplesAPiece = 16;

    private readonly List<Vector3> _points = [];
    private readonly List<float> _lengths = [];

    /// <summary>Relative to this entity. Call <see cref="Rebuild"/> after changing the list.</summary>
    [Authored] public List<Vector3> Knots { get; set; } = [];

    /// <summary>The end runs back into the start.</summary>
    [Authored] public bool Closed { get; set; }

    /// <summary>How far the curve swings at its knots: 0 gives straight pieces.</summary>
    [Authored] public float Roundness { get; set; } = 1;

    /// <summary>In metres of the world.</summary>
    public float Length
    {
        get
        {
            Prepare();
            var scale = Transform.WorldScale;
            return _lengths[^1] * (scale.X + scale.Y + scale.Z) / 3;
        }
    }

    public Vector3 PointAt(float fraction) => Transform.PointToWorld(LocalPointAt(fraction));

    /// <summary>As many as are asked for, the same way apart, with both ends.</summary>
    public Vector3[] Places(int count) => [.. Enumerable.Range(0, count).Select(i => PointAt(i / (count - 1f)))];

    /// <summary>Of length 1, or zero on a path without length.</summary>
    public Vector3 DirectionAt(float fraction)
    {
        Prepare();
        var piece = Find(Inside(fraction) * _lengths[^1], out _);
        var way = piece + 1 < _points.Count ? Transform.PointToWorld(_points[piece + 1]) - Transform.PointToWorld(_points[piece]) : default;
        return way.LengthSquared() > 1e-12f ? Vector3.Normalize(way) : default;
    }

    /// <summary>The fraction whose place lies nearest to a point of the world.</summary>
    public float NearestTo(Vector3 point)
    {
        Prepare();
        var local = Transform.PointToLocal(point);
        var (best, at) = (float.MaxValue, 0f);
        for (var i = 0; i + 1 < _points.Count; i++)
        {
            var way = _points[i + 1] - _points[i];
            var share = way.LengthSquared() < 1e-12f ? 0 : Math.Clamp(Vector3.Dot(local - _points[i], way) / way.LengthSquared(), 0, 1);
            var distance = Vector3.DistanceSquared(local, _points[i] + way * share);
            if (distance < best)
                (best, at) = (distance, float.Lerp(_lengths[i], _lengths[i + 1], share));
        }
        return _lengths[^1] > 0 ? at / _lengths[^1] : 0;
    }

    /// <summary>Moves both ends, as a rope between two things that move.</summary>
    public void SetEnds(Vector3 first, Vector3 last)
    {
        (Knots[0], Knots[^1]) = (first, last);
        Rebuild();
    }

    public void Rebuild() => _points.Clear();

    private Vector3 LocalPointAt(float fraction)
    {
        Prepare();
        var piece = Find(Inside(fraction) * _lengths[^1], out var share);
        return piece + 1 < _points.Count ? Vector3.Lerp(_points[piece], _points[piece + 1], share) : _points[piece];
    }

    private float Inside(float fraction) => Closed && (fraction < 0 || fraction > 1) ? fraction - MathF.Floor(fraction) : Math.Clamp(fraction, 0, 1);

    private int Find(float length, out float share)
    {
        var piece = _lengths.BinarySearch(length);
        piece = Math.Clamp(piece < 0 ? ~piece - 1 : piece, 0, Math.Max(0, _lengths.Count - 2));
        var piecesLength = piece + 1 < _lengths.Count ? _lengths[piece + 1] - _lengths[piece] : 0;
        share = piecesLength > 0 ? (length - _lengths[piece]) / piecesLength : 0;
        return piece;
    }

    private void Prepare()
    {
        if (_points.Count > 0)
            return;
        _lengths.Clear();
        var pieces = Knots.Count < 2 ? 0 : Closed ? Knots.Count : Knots.Count - 1;
        _points.Add(Knots.Count > 0 ? Knots[0] : default);
        for (var piece = 0; piece < pieces; piece++)
        {
            var (a, b) = (Knot(piece), Knot(piece + 1));
            // The way through a knot follows the line between its neighbours; long pieces swing farther than short ones.
            var swing = Vector3.Distance(a, b) * Roundness / 3;
            var leaving = Direction(b - Knot(piece - 1)) * swing;
            var arriving = Direction(Knot(piece + 2) - a) * swing;
            var samples = Roundness == 0 ? 1 : SamplesAPiece;
            for (var i = 1; i <= samples; i++)
            {
                var t = (float)i / samples;
                _points.Add(Roundness == 0 ? b : Curve(a, a + leaving, b - arriving, b, t));
            }
        }
        _lengths.Add(0);
        for (var i = 1; i < _points.Count; i++)
            _lengths.Add(_lengths[^1] + Vector3.Distance(_points[i - 1], _points[i]));

        static Vector3 Direction(Vector3 way) => way.LengthSquared() > 1e-12f ? Vector3.Normalize(way) : default;

        Vector3 Knot(int i) => Knots[Closed ? (i + Knots.Count) % Knots.Count : Math.Clamp(i, 0, Knots.Count - 1)];
    }

    private static Vector3 Curve(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t)
    {
        var rest = 1 - t;
        return a * (rest * rest * rest) + b * (3 * rest * rest * t) + c * (3 * rest * t * t) + d * (t * t * t);
    }
}
