using System.Numerics;

namespace Vorn.Engine;

/// <summary>A picture, or a part of one: what interface images and world sprites show.</summary>
public sealed class Sprite : Asset, IFileAsset<Sprite>
{
    private Texture? _texture;

    public Sprite(Texture texture, string name = "")
    {
        (_texture, Size, Name) = (texture, texture.Size, name);
    }

    /// <summary>A drawing: the interface turns it into pixels at exactly the size it shows.</summary>
    public Sprite(SvgPicture vector, string name = "")
    {
        (Vector, Size, Border, Name) = (vector, vector.Size, vector.Border, name);
    }

    public static IReadOnlyList<string> Endings { get; } = [".svg"];

    public SvgPicture? Vector { get; }

    public Texture Texture => _texture ??= Draw(Vector!);

    /// <summary>Left, top, right and bottom of the part, each from 0 to 1.</summary>
    public Vector4 Area { get; init; } = new(0, 0, 1, 1);

    /// <summary>Size in the units of the picture's author.</summary>
    public Vector2 Size { get; init; }

    /// <summary>The point that stands at the owner's place, from bottom left to top right.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f, 0.5f);

    /// <summary>Left, top, right and bottom margins that keep their size when the picture is stretched.</summary>
    public Vector4 Border { get; init; }

    /// <summary>One of the icons of the interface, by its name.</summary>
    public static Sprite? FindIcon(string name)
    {
        if (Scenes.Source is not Content content)
            return null;
        if (!content.Icons.TryGetValue(name, out var icon))
            content.Icons[name] = icon = content.GetOrNull<Sprite>("icons/" + name);
        return icon;
    }

    public static Sprite ReadFile(string path) => new(new SvgPicture(File.ReadAllText(path)), Path.GetFileNameWithoutExtension(path));

    // In the world it is seen at any distance; large enough for most.
    private static Texture Draw(SvgPicture vector)
    {
        var size = vector.Size * (256 / MathF.Max(vector.Size.X, vector.Size.Y));
        var (width, height) = ((int)MathF.Ceiling(size.X), (int)MathF.Ceiling(size.Y));
        return new(width, height, vector.Raster(width, height));
    }
}
