/*
 * Offers helpers for numbers, points and polylines. EvaluateLinearPath places points along a path,
 * ClosestPointOnLineSegments finds the nearest spot on one, and CombinePaths builds one from loose
 * pieces. The overloads for vectors and transforms differ in how they read a position; path
 * walking and joining each share one private method, and both nearest-point searches keep their
 * best result through CheckLineSegment.
 */
namespace Vorn.Core;

/// <summary>Geometry that rails, spawners, platforms and cameras share.</summary>
public static class MathUtilities
{
    /// <summary>Points hang this far below the cable of a zipline.</summary>
    private const float ZiplineDrop = 1.5f;

    private const float SmallestSpacing = 0.1f;

    /// <summary>
    /// Linear and not clamped: 15 from the range 0 to 10 onto 0 to 100 gives 150. The source range
    /// must have a width, since it is the divisor.
    /// </summary>
    public static float Remap(float value, float valueFrom, float valueTo, float targetFrom, float targetTo) =>
        (value - valueFrom) * (targetTo - targetFrom) / (valueTo - valueFrom) + targetFrom;

    public static float PercentageOfTotal(float value, float total) => value == 0 || total == 0 ? 0 : value / total * 100;

    /// <summary>
    /// The mean of the points; the list must not be empty, because its count is the divisor.
    /// </summary>
    public static Vector3 CenterOfVectors(IReadOnlyList<Vector3> vectors) =>
        vectors.Aggregate(Vector3.Zero, (sum, vector) => sum + vector) / vectors.Count;

    public static T FindClosestElement<T>(Vector3 origin, IReadOnlyList<T> elements, Func<T, Vector3> position)
    {
        if (elements.Count == 0)
            throw new ArgumentException("Elements count must be non-zero", nameof(elements));
        // Squared distances sort like real ones and save the root. Of equally near elements the
        // first wins.
        return elements.MinBy(element => Vector3.DistanceSquared(origin, position(element)))!;
    }

    /// <summary>Points along a path at even spacing, made one by one as they are asked for.</summary>
    public static IEnumerable<(Vector3 Position, Quaternion Rotation)> EvaluateLinearPath(
        IReadOnlyList<Vector3> nodes, float offset, float maxLength, float spacing, bool isZipline) =>
        Evaluate(nodes.Count, i => nodes[i], offset, maxLength, spacing, isZipline);

    /// <summary>
    /// The node count is taken at the call, but positions are read while the caller enumerates, so
    /// nodes that move in between shift the later points.
    /// </summary>
    public static IEnumerable<(Vector3 Position, Quaternion Rotation)> EvaluateLinearPath(
        IReadOnlyList<Transform> nodes, float offset, float maxLength, float spacing, bool isZipline) =>
        Evaluate(nodes.Count, i => nodes[i].Position, offset, maxLength, spacing, isZipline);

    private static IEnumerable<(Vector3, Quaternion)> Evaluate(int count, Func<int, Vector3> node, float offset, float maxLength, float spacing, bool isZipline)
    {
        // A spacing of zero would keep the inner loop below from ever ending.
        spacing = MathF.Max(spacing, SmallestSpacing);
        var drop = isZipline ? new Vector3(0, -ZiplineDrop, 0) : Vector3.Zero;
        // Distance along the path of the next point; accumulated is the distance at the end of the
        // current segment.
        var at = offset;
        var accumulated = 0f;
        for (var i = 1; i < count; i++)
        {
            var (from, to) = (node(i - 1), node(i));
            var length = Vector3.Distance(from, to);
            accumulated += length;
            // Spacing carries over corners: two segments of 10 with offset 2 and spacing 5 give
            // points at 2, 7, 12 and 17. A point exactly at the path's end is left out.
            while (at < accumulated)
            {
                // Measured back from the segment's end: at 7 on a first segment of 10, the point
                // lies (10 - 7) / 10 = 0.3 of the way from end to start.
                yield return (Vector3.Lerp(to, from, (accumulated - at) / length) + drop, Quaternion.Identity);
                // Checked after the point is handed out, so the first one comes even if the offset
                // exceeds maxLength. The limit counts from the path's start, not from the offset.
                if ((at += spacing) > maxLength)
                    yield break;
            }
        }
    }

    /// <summary>The nearest point of a polyline with the direction of its segment.</summary>
    public static (Vector3 Point, Vector3 Tangent, float Distance) ClosestPointOnLineSegments(IReadOnlyList<Vector3> path, Vector3 position, bool loop)
    {
        if (path.Count == 0)
            return (position, Vector3.Zero, 0);
        // With no segment to follow, the tangent is the way from the node to the position, and not
        // of unit length.
        if (path.Count == 1)
            return (path[0], position - path[0], Vector3.Distance(position, path[0]));
        // Starts at infinity so that the first segment with a length always replaces it.
        var (point, squared, tangent) = (path[0], float.PositiveInfinity, Vector3.Zero);
        for (var i = 0; i + 1 < path.Count; i++)
            CheckLineSegment(ref point, ref squared, ref tangent, position, path[i], path[i + 1]);
        if (loop)
            CheckLineSegment(ref point, ref squared, ref tangent, position, path[0], path[^1]);
        return (point, tangent, MathF.Sqrt(squared));
    }

    /// <summary>
    /// Skips each segment that touches a dead node, without bridging the gap. A dead first node
    /// counts as an empty path.
    /// </summary>
    public static (Vector3 Point, Vector3 Tangent, float Distance) ClosestPointOnLineSegments(IReadOnlyList<Transform?> path, Vector3 position, bool loop)
    {
        if (path.Count == 0 || !Alive(path[0]))
            return (position, Vector3.Zero, 0);
        var first = path[0]!.Position;
        if (path.Count == 1)
            return (first, position - first, Vector3.Distance(position, first));
        var (point, squared, tangent) = (first, float.PositiveInfinity, Vector3.Zero);
        for (var i = 0; i + 1 < path.Count; i++)
            if (Alive(path[i]) && Alive(path[i + 1]))
                CheckLineSegment(ref point, ref squared, ref tangent, position, path[i]!.Position, path[i + 1]!.Position);
        if (loop && Alive(path[^1]))
            CheckLineSegment(ref point, ref squared, ref tangent, position, first, path[^1]!.Position);
        return (point, tangent, MathF.Sqrt(squared));
    }

    /// <summary>
    /// Projects the position onto the segment and keeps the result if it beats the best so far.
    /// From (0,0,0) to (10,0,0), the position (4,3,0) gives the point (4,0,0) and 9 squared; at x =
    /// -5 the clamp gives the start. On a tie the earlier segment stays.
    /// </summary>
    public static void CheckLineSegment(ref Vector3 bestPoint, ref float bestSquared, ref Vector3 bestTangent, Vector3 position, Vector3 a, Vector3 b)
    {
        var way = b - a;
        var length = way.Length();
        var direction = way / length;
        var point = a + direction * Math.Clamp(Vector3.Dot(position - a, direction), 0, length);
        var squared = Vector3.DistanceSquared(position, point);
        // A segment without length gives no number, and no comparison with one is true.
        if (squared < bestSquared)
            (bestPoint, bestSquared, bestTangent) = (point, squared, direction);
    }

    /// <summary>Joins loose pieces into one path, always the nearest ends next. Consumes the list.</summary>
    public static List<Vector3> CombinePaths(List<List<Vector3>> pieces) => CombinePaths(pieces, static node => node);

    public static List<Transform> CombinePaths(List<List<Transform>> pieces) => CombinePaths(pieces, static node => node.Position);

    private static List<T> CombinePaths<T>(List<List<T>> pieces, Func<T, Vector3> place)
    {
        // The search below reads the first and last node of each piece, which an empty one lacks.
        pieces.RemoveAll(piece => piece.Count == 0);
        if (pieces.Count == 0)
            return [];
        // A copy, so the first piece itself stays as it was; later pieces may be reversed in
        // place.
        var result = new List<T>(pieces[0]);
        pieces.RemoveAt(0);
        while (pieces.Count > 0)
        {
            // Should no distance compare as smaller, the first piece is still taken, so each round
            // shortens the list and the loop ends.
            var (chosen, join, best) = (pieces[0], Join.EndStart, float.PositiveInfinity);
            foreach (var piece in pieces)
                foreach (var way in Enum.GetValues<Join>())
                {
                    var end = way is Join.StartStart or Join.StartEnd ? result[0] : result[^1];
                    var other = way is Join.StartStart or Join.EndStart ? piece[0] : piece[^1];
                    var squared = Vector3.DistanceSquared(place(end), place(other));
                    if (squared < best)
                        (chosen, join, best) = (piece, way, squared);
                }
            pieces.Remove(chosen);
            // Equal ends meet only if the piece is turned. By x alone, 0, 5 and 9, 6 are nearest
            // end to end; turned to 6, 9 and appended, they give 0, 5, 6, 9.
            if (join is Join.StartStart or Join.EndEnd)
                chosen.Reverse();
            result.InsertRange(join is Join.StartStart or Join.StartEnd ? 0 : result.Count, chosen);
        }
        return result;
    }

    /// <summary>
    /// The first word is the end of the path built so far, the second that of the piece.
    /// </summary>
    private enum Join { StartStart, StartEnd, EndStart, EndEnd }
}

public readonly record struct ClosestPointResult(Vector3 point, Vector3 tangent, float distance, float extrapolationDelta)
{
    public static implicit operator (Vector3, Vector3, float, float)(ClosestPointResult result) =>
        (result.point, result.tangent, result.distance, result.extrapolationDelta);

    /// <summary>
    /// Goes by position: distance comes before extrapolationDelta, and as both are floats the
    /// compiler won't notice a swap.
    /// </summary>
    public static implicit operator ClosestPointResult((Vector3, Vector3, float, float) values) =>
        new(values.Item1, values.Item2, values.Item3, values.Item4);
}
