/*
 * Builds the band one quad at a time: the constructor begins the piece in the batch, and each Add
 * joins its point to the last one kept, so points must come in order. The fields carry that last
 * point along, so a helper has to take the ribbon by ref.
 */
using System.Numerics;

namespace Vorn.Engine;

/// <summary>Strings points together to a band that faces the camera.</summary>
internal ref struct Ribbon
{
    private static readonly Vector4 WholePicture = new(0, 0, 1, 1);
    private readonly FlatBatch _batch;
    private readonly Vector3 _eye;
    private Vector3 _last, _lastSide;
    private float _lastWidth;
    private uint _lastColor;
    private int _count;

    public Ribbon(FlatBatch batch, in View view, Vector3 center, int order)
    {
        (_batch, _eye) = (batch, view.Eye);
        batch.Begin(Texture.White, Vector3.Dot(center - view.Eye, view.Forward), (long)order << 32);
    }

    public void Add(Vector3 point, float width, uint color)
    {
        var side = _lastSide;
        if (_count > 0)
        {
            // At right angles to both the way and the line to the eye, which turns the broad side
            // to the camera.
            var across = Vector3.Cross(point - _last, _eye - point);
            // The point hardly moved or lies straight along the line of sight, so there is no side
            // to normalize. It is skipped, and the next one joins to the last kept.
            if (across.LengthSquared() < 1e-10f)
                return;
            side = Vector3.Normalize(across);
            // The first point has no way behind it and takes the side of the second.
            var before = _count == 1 ? side : _lastSide;
            // Half the width to each side. Reusing the last side lets neighbouring quads share an
            // edge without a gap.
            var (a, b) = (before * _lastWidth / 2, side * width / 2);
            _batch.Quad(
                new FlatVertex { Position = _last - a, Uv = new(WholePicture.X, WholePicture.W), Color = _lastColor },
                new FlatVertex { Position = _last + a, Uv = new(WholePicture.Z, WholePicture.W), Color = _lastColor },
                new FlatVertex { Position = point + b, Uv = new(WholePicture.Z, WholePicture.Y), Color = color },
                new FlatVertex { Position = point - b, Uv = new(WholePicture.X, WholePicture.Y), Color = color });
        }
        (_last, _lastSide, _lastWidth, _lastColor) = (point, side, width, color);
        _count++;
    }
}
