using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using SkiaSharp;
using Svg.Skia;

namespace Vorn.Engine;

/// <summary>A drawing that is turned into pixels at exactly the size it is shown.</summary>
public sealed partial class SvgPicture
{
    private readonly Lazy<SKPicture?> _picture;

    public SvgPicture(string source)
    {
        Size = ReadSize(source);
        _picture = new(() => Parse(source));
    }

    /// <summary>In the author's units; known without drawing anything.</summary>
    public Vector2 Size { get; }

    /// <summary>Rows from top to bottom, red lowest, multiplied by alpha.</summary>
    public unsafe uint[] Raster(int width, int height)
    {
        var pixels = new uint[width * height];
        if (_picture.Value is not { } picture)
            return pixels;
        fixed (uint* target = pixels)
        {
            using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)target, width * 4);
            var bounds = picture.CullRect;
            surface.Canvas.Clear(SKColors.Transparent);
            surface.Canvas.Scale(width / bounds.Width, height / bounds.Height);
            surface.Canvas.Translate(-bounds.Left, -bounds.Top);
            surface.Canvas.DrawPicture(picture);
            surface.Flush();
        }
        return pixels;
    }

    private static SKPicture? Parse(string source)
    {
        var svg = new SKSvg();
        return svg.FromSvg(source);
    }

    private static Vector2 ReadSize(string source)
    {
        if (ViewBox().Match(source) is { Success: true } box)
            return new(Number(box.Groups[1].Value), Number(box.Groups[2].Value));
        if (Width().Match(source) is { Success: true } width && Height().Match(source) is { Success: true } height)
            return new(Number(width.Groups[1].Value), Number(height.Groups[1].Value));
        throw new FormatException("The picture has neither a viewBox nor a size.");

        static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    }

    [GeneratedRegex("""viewBox="\s*[-\d.]+[\s,]+[-\d.]+[\s,]+([\d.]+)[\s,]+([\d.]+)""")]
    private static partial Regex ViewBox();

    [GeneratedRegex("""<svg[^>]*\swidth="([\d.]+)""")]
    private static partial Regex Width();

    [GeneratedRegex("""<svg[^>]*\sheight="([\d.]+)""")]
    private static partial Regex Height();
}
