using System.Numerics;
using System.Runtime.InteropServices;

namespace Vorn.Engine;

[StructLayout(LayoutKind.Sequential)]
internal struct UiVertex
{
    public Vector2 Position, Uv, Local;
    /// <summary>Half size, corner and width of the soft edge; a negative edge marks a letter stored as distances.</summary>
    public Vector4 Shape;
    public uint Color;
}

/// <summary>
/// Records what an element looks like. Measures are the element's units, from its upper left corner to the right and down.
/// Nothing touches the graphics card before the renderer sends it all at once.
/// </summary>
public sealed class Pen
{
    /// <summary>Pixels of the longer side of a picture that hangs in the world.</summary>
    private const float MostInWorld = 1024;

    private readonly Atlas _atlas;
    private readonly List<UiVertex> _vertices = [];
    private readonly List<(Texture? Texture, int First)> _runs = [];
    private Matrix3x2 _place = Matrix3x2.Identity;
    private bool _isTurned;
    private float _scale = 1;

    internal Pen(Atlas atlas) => _atlas = atlas;

    internal ReadOnlySpan<UiVertex> Vertices => CollectionsMarshal.AsSpan(_vertices);
    internal IReadOnlyList<(Texture? Texture, int First)> Runs => _runs;

    /// <summary>Pixels for one unit of the canvas, moving and scaled elements aside.</summary>
    internal float CanvasScale { get; set; } = 1;

    /// <summary>Lies in the world: letters must be sharp at any distance.</summary>
    internal bool IsInWorld { get; set; }

    internal Rect Clip { get; set; }

    /// <summary>Everything fades by this much.</summary>
    public float Alpha { get; internal set; } = 1;

    /// <summary>Stands on a switched-off control: texts turn grey, pictures fade.</summary>
    public bool IsMuted { get; internal set; }

    /// <summary>How far elements have moved down with the face they stand on, in canvas units.</summary>
    internal float Drop { get; set; }

    internal static readonly Rect Everywhere = new(-1e6f, -1e6f, 2e6f, 2e6f);

    internal void Clear()
    {
        _vertices.Clear();
        _runs.Clear();
        (Alpha, IsMuted, Clip, Drop) = (1, false, Everywhere, 0);
    }

    /// <summary>What follows is drawn by itself.</summary>
    internal void BeginPart() => _runs.Add((null, _vertices.Count));

    /// <param name="toPlane">From the element's own space, up positive, to the plane of the canvas.</param>
    internal void Enter(Rect area, in Matrix3x2 toPlane)
    {
        _place = new Matrix3x2(1, 0, 0, -1, area.X, area.Top) * toPlane;
        _place.M32 -= Drop * CanvasScale;
        _isTurned = MathF.Abs(_place.M12) > 1e-5f || MathF.Abs(_place.M21) > 1e-5f;
        _scale = MathF.Sqrt(MathF.Abs(_place.GetDeterminant()));
    }

    /// <summary>Where a part of the element lies in the plane of the canvas.</summary>
    internal Rect ToPlane(Rect part)
    {
        Vector2 a = Vector2.Transform(new(part.X, part.Y), _place), b = Vector2.Transform(new(part.Right, part.Top), _place);
        return new(MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y), MathF.Abs(a.X - b.X), MathF.Abs(a.Y - b.Y));
    }

    /// <summary>Not moving and not scaled of its own: letters and pictures fit the pixels exactly.</summary>
    private bool IsSharp => !IsInWorld && !_isTurned && _place.M11 > 0 && MathF.Abs(_scale - CanvasScale) < 1e-3f * CanvasScale;

    /// <summary>A rounded box. <paramref name="soft"/> is the width of a blurred edge, for shadows.</summary>
    public void Box(float x, float y, float width, float height, float corner, Color top, Color? bottom = null, float soft = 0)
    {
        if (width <= 0 || height <= 0)
            return;
        var edge = soft > 0 ? soft * _scale : IsInWorld ? 0.6f : 1;
        var margin = (edge / 2 + 1) / _scale;
        corner = MathF.Min(corner, MathF.Min(width, height) / 2) * _scale;
        var shape = new Vector4(width * _scale / 2, height * _scale / 2, MathF.Max(corner, edge / 2), edge);
        Quad(null, new(x - margin, y - margin, width + 2 * margin, height + 2 * margin), _atlas.White, _atlas.White, top, bottom ?? top, shape);
    }

    public void Picture(Sprite sprite, float x, float y, float width, float height, Color tint, float corner = 0)
    {
        if (sprite.Vector is { } vector)
        {
            // A wall's painting takes 9 MB at its full size, and nobody sees it so large.
            var fineness = IsInWorld ? MathF.Min(RasterScale, MostInWorld / MathF.Max(width, height)) : RasterScale;
            var (across, down) = ((int)MathF.Round(width * fineness), (int)MathF.Round(height * fineness));
            if (_atlas.IsTooLarge(across, down))
            {
                Quad(_atlas.Large(vector, across, down), new(x, y, width, height), Vector2.Zero, Vector2.One, tint, tint, Rounded(width, height, corner));
                return;
            }
            var spot = _atlas.Picture(vector, across, down);
            if (IsSharp)
                (x, y, width, height) = Snap(x, y, spot.Width, spot.Height);
            Quad(null, new(x, y, width, height), Uv(spot.X, spot.Y), Uv(spot.X + spot.Width, spot.Y + spot.Height), tint, tint, Rounded(width, height, corner));
            return;
        }
        var area = sprite.Area;
        Quad(sprite.Texture, new(x, y, width, height), TextureUv(sprite, area.X, area.Y), TextureUv(sprite, area.Z, area.W), tint, tint, Rounded(width, height, corner));
    }

    /// <summary>A square picture around a point, turned counter-clockwise.</summary>
    /// <param name="heading">Cosine and sine of the turn.</param>
    public void Picture(Sprite sprite, Vector2 center, float size, Vector2 heading, Color tint)
    {
        var (place, isTurned) = (_place, _isTurned);
        if (heading != Vector2.UnitX)
        {
            _place = Matrix3x2.CreateTranslation(-center) * new Matrix3x2(heading.X, -heading.Y, heading.Y, heading.X, center.X, center.Y) * _place;
            _isTurned = true;
        }
        // Sizes that change from frame to frame share one picture.
        var scale = IsInWorld ? 1 : CanvasScale;
        var stored = sprite.Vector is { } vector ? _atlas.Picture(vector, (int)(64 * scale), (int)(64 * scale)) : default;
        if (stored.Width > 0)
            Quad(null, new(center.X - size / 2, center.Y - size / 2, size, size), Uv(stored.X, stored.Y), Uv(stored.X + stored.Width, stored.Y + stored.Height), tint, tint, default);
        else
            Picture(sprite, center.X - size / 2, center.Y - size / 2, size, size, tint);
        (_place, _isTurned) = (place, isTurned);
    }

    /// <summary>Nine parts: the borders keep their shape, the middle is stretched.</summary>
    /// <param name="borders">Left, top, right, bottom in the sprite's units.</param>
    /// <param name="unit">Element units for one unit of the sprite.</param>
    public void Sliced(Sprite sprite, float x, float y, float width, float height, Vector4 borders, float unit, Color tint)
    {
        var size = sprite.Size;
        Vector2 from, whole;
        Texture? texture = null;
        if (sprite.Vector is { } vector)
        {
            var spot = _atlas.Picture(vector, (int)MathF.Round(size.X * unit * RasterScale), (int)MathF.Round(size.Y * unit * RasterScale));
            (from, whole) = (Uv(spot.X, spot.Y), Uv(spot.Width, spot.Height));
        }
        else
        {
            texture = sprite.Texture;
            (from, whole) = (new(sprite.Area.X, sprite.Area.Y), new(sprite.Area.Z - sprite.Area.X, sprite.Area.W - sprite.Area.Y));
        }
        // Borders wider than the element share its width.
        var squeeze = MathF.Min(1, MathF.Min(width / MathF.Max(1e-3f, (borders.X + borders.Z) * unit), height / MathF.Max(1e-3f, (borders.Y + borders.W) * unit)));
        var edge = borders * unit * squeeze;
        ReadOnlySpan<float> xs = [0, edge.X, width - edge.Z, width], ys = [0, edge.Y, height - edge.W, height];
        ReadOnlySpan<float> us = [0, borders.X / size.X, 1 - borders.Z / size.X, 1], vs = [0, borders.Y / size.Y, 1 - borders.W / size.Y, 1];
        for (var row = 0; row < 3; row++)
            for (var column = 0; column < 3; column++)
                if (xs[column + 1] > xs[column] && ys[row + 1] > ys[row])
                    Quad(texture, new(x + xs[column], y + ys[row], xs[column + 1] - xs[column], ys[row + 1] - ys[row]),
                        from + whole * new Vector2(us[column], vs[row]), from + whole * new Vector2(us[column + 1], vs[row + 1]), tint, tint, default);
    }

    /// <summary>Letters up to 48 pixels come from twice their size, on half pixels: small words are evenly spaced.</summary>
    public void Letter(Font font, float size, int letter, float x, float y, Color color, Color? lower = null)
    {
        var bottom = lower ?? color;
        if (IsInWorld)
        {
            var field = _atlas.Letter(font, 0, letter, isField: true);
            var unit = size / Atlas.FieldSize;
            if (field.Width > 0)
                Quad(null, new(x + field.OffsetX * unit, y + field.OffsetY * unit, field.Width * unit, field.Height * unit),
                    Uv(field.X, field.Y), Uv(field.X + field.Width, field.Y + field.Height), color, bottom, new(0, 0, 0, -1));
            return;
        }
        var pixels = Math.Max(4, (int)MathF.Round(size * CanvasScale));
        var fine = pixels <= 48 ? 2 : 1;
        var spot = _atlas.Letter(font, pixels * fine, letter);
        if (spot.Width == 0)
            return;
        var toUnits = 1f / (fine * (IsSharp ? _scale : CanvasScale));
        if (IsSharp)
        {
            x = (MathF.Round((_place.M31 + x * _scale) * fine) / fine - _place.M31) / _scale;
            y = (_place.M32 - MathF.Round(_place.M32 - y * _scale)) / _scale;
        }
        Quad(null, new(x + spot.OffsetX * toUnits, y + spot.OffsetY * toUnits, spot.Width * toUnits, spot.Height * toUnits),
            Uv(spot.X, spot.Y), Uv(spot.X + spot.Width, spot.Y + spot.Height), color, bottom, default);
    }

    private float RasterScale => IsInWorld ? 2 : CanvasScale;

    private Vector4 Rounded(float width, float height, float corner) =>
        corner <= 0 ? default : new(width * _scale / 2, height * _scale / 2, corner * _scale, 1);

    private Vector2 Uv(float x, float y) => new(x / _atlas.Size, y / _atlas.Size);

    private static Vector2 TextureUv(Sprite sprite, float x, float y) => new(x, sprite.Texture.StartsBelow ? 1 - y : y);

    private (float, float, float, float) Snap(float x, float y, int width, int height) => (
        (MathF.Round(_place.M31 + x * _scale) - _place.M31) / _scale,
        (_place.M32 - MathF.Round(_place.M32 - y * _scale)) / _scale,
        width / _scale, height / _scale);

    private void Begin(Texture? texture)
    {
        if (_runs.Count == 0 || _runs[^1].Texture != texture)
            _runs.Add((texture, _vertices.Count));
    }

    private uint Pack(Color color)
    {
        var alpha = color.A * Alpha;
        return new Color(color.R * alpha, color.G * alpha, color.B * alpha, alpha).Packed;
    }

    private void Quad(Texture? texture, Rect box, Vector2 uvTop, Vector2 uvBottom, Color top, Color bottom, Vector4 shape)
    {
        float left = 0, right = 1, upper = 0, lower = 1;
        var start = Vector2.Transform(new(box.X, box.Y), _place);
        if (!_isTurned)
        {
            // Cut to the clip here: no extra draw call for scroll views.
            var end = Vector2.Transform(new(box.Right, box.Top), _place);
            float width = end.X - start.X, height = start.Y - end.Y;
            if (width > 0)
            {
                left = MathF.Max(0, (Clip.X - start.X) / width);
                right = MathF.Min(1, (Clip.Right - start.X) / width);
            }
            if (height > 0)
            {
                upper = MathF.Max(0, (start.Y - Clip.Top) / height);
                lower = MathF.Min(1, (start.Y - Clip.Y) / height);
            }
            if (left >= right || upper >= lower)
                return;
        }
        else if (!Clip.Contains(Vector2.Transform(new(box.X + box.Width / 2, box.Y + box.Height / 2), _place)))
            return;

        Begin(texture);
        uint above = Pack(top), below = top == bottom ? above : Pack(bottom);
        if (top != bottom && (upper > 0 || lower < 1))
            (above, below) = (Pack(Color.Lerp(top, bottom, upper)), Pack(Color.Lerp(top, bottom, lower)));
        Corner(left, upper, above);
        Corner(right, upper, above);
        Corner(right, lower, below);
        Corner(left, lower, below);

        void Corner(float across, float down, uint color) => _vertices.Add(new()
        {
            Position = Vector2.Transform(new(box.X + box.Width * across, box.Y + box.Height * down), _place),
            Uv = new(uvTop.X + (uvBottom.X - uvTop.X) * across, uvTop.Y + (uvBottom.Y - uvTop.Y) * down),
            Local = new Vector2(across - 0.5f, down - 0.5f) * box.Size * _scale,
            Shape = shape,
            Color = color,
        });
    }
}
