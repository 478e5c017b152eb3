using System.Numerics;

namespace Vorn.Engine;

/// <summary>A picture, or a part of one: what interface images and world sprites show.</summary>
public sealed class Sprite(Texture texture, string name = "") : Asset
{
    public override string Name { get; set; } = name;
    public Texture Texture { get; } = texture;

    /// <summary>Left, top, right and bottom of the part, each from 0 to 1.</summary>
    public Vector4 Area { get; init; } = new(0, 0, 1, 1);

    /// <summary>Size in the units of the picture's author.</summary>
    public Vector2 Size { get; init; } = texture.Size;

    /// <summary>The point that stands at the owner's place, from bottom left to top right.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f, 0.5f);

    /// <summary>Left, top, right and bottom margins that keep their size when the picture is stretched.</summary>
    public Vector4 Border { get; init; }
}
