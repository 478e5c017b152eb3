using System.Numerics;

namespace Vorn.Engine;

/// <summary>A flat picture in the world, in the entity's plane of x and y.</summary>
public sealed class SpriteRenderer : FlatRenderer
{
    [Authored] public Sprite? Sprite { get; set; }
    [Authored] public Color Color { get; set; } = Color.White;

    /// <summary>Width and height in metres; nothing for 1 m for each hundred units of the picture.</summary>
    [Authored] public Vector2? Size { get; set; }
    [Authored] public bool FlipX { get; set; }

    /// <summary>Always turned to the camera.</summary>
    [Authored] public bool FacesCamera { get; set; }

    /// <summary>Share of its colours that needs no light from outside.</summary>
    [Authored] public float Glow { get; set; }

    public Vector2 WorldSize => Size ?? (Sprite?.Size ?? Vector2.Zero) / 100;

    public override Bounds Bounds
    {
        get
        {
            var reach = new Vector3(WorldSize.Length()) * Transform.WorldScale.X;
            return Bounds.Around(Transform.Position, reach * 2);
        }
    }

    internal override void Write(FlatBatch batch, in View view)
    {
        if (Sprite is not { } sprite || Color.A <= 0.002f)
            return;
        var place = Transform.ToWorldMatrix;
        var (right, up) = FacesCamera
            ? (view.Right * Transform.WorldScale.X, view.Up * Transform.WorldScale.Y)
            : (new Vector3(place.M11, place.M12, place.M13), new Vector3(place.M21, place.M22, place.M23));
        var at = place.Translation;
        var low = at - right * WorldSize.X * sprite.Pivot.X - up * WorldSize.Y * sprite.Pivot.Y;
        var area = FlipX ? sprite.Area with { X = sprite.Area.Z, Z = sprite.Area.X } : sprite.Area;
        if (sprite.Texture.StartsBelow)
            area = area with { Y = area.W, W = area.Y };

        // A group is one thing in depth; inside it the nearer layer hides the farther one whatever the angle.
        var group = GetInParents<SpriteGroup>();
        var depth = Vector3.Dot((group?.Transform.Position ?? at) - view.Eye, view.Forward);
        var layer = group == null ? 0 : (int)Math.Clamp(-group.Transform.PointToLocal(at).Z * 1000, -99_999, 99_999);
        batch.Begin(sprite.Texture, depth, (long)Order << 32 | (uint)(layer + 100_000));
        var (across, above) = (right * WorldSize.X, up * WorldSize.Y);
        batch.Quad(low, low + across, low + across + above, low + above, area, batch.Lit(Color, Glow).PackedPremultiplied);
    }
}

/// <summary>Sprites below it lie in one plane: seen from its front, towards -z, smaller z hides larger.</summary>
public sealed class SpriteGroup : Component;
