/*
 * Keeps an SVG drawing as text and turns it into pixels on request. The constructor reads size and
 * border from the text with regular expressions, so a text without a size fails there. Parsing
 * waits for the first Raster, and later calls draw the same parsed picture at their own size.
 */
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
        // Without four numbers parted by single spaces nothing matches, and Border stays zero.
        if (Borders().Match(source) is { Success: true } borders)
            Border = new(Number(borders, 1), Number(borders, 2), Number(borders, 3), Number(borders, 4));
        _picture = new(() => Parse(source));
    }

    /// <summary>In the author's units; known without drawing anything.</summary>
    public Vector2 Size { get; }

    /// <summary>Left, top, right and bottom margins that are not stretched: <c>data-border="56 0 56 0"</c> in the drawing.</summary>
    public Vector4 Border { get; }

    /// <summary>Rows from top to bottom, red lowest, multiplied by alpha.</summary>
    public unsafe uint[] Raster(int width, int height)
    {
        var pixels = new uint[width * height];
        // When parsing gives null, the caller gets the untouched array: all zero, so transparent.
        if (_picture.Value is not { } picture)
            return pixels;
        fixed (uint* target = pixels)
        {
            // Skia draws straight into the array, which must stay pinned until the surface is
            // flushed and disposed.
            using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)target, width * 4);
            var bounds = picture.CullRect;
            surface.Canvas.Clear(SKColors.Transparent);
            // Each axis scales on its own, so other proportions stretch the drawing. Points are
            // translated first: with Left 10, Width 50 and 100 pixels, x = 60 lands at (60 - 10) *
            // 2 = 100.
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
        // The viewBox wins over width and height; "5 5 64 32" gives 64 by 32, its origin skipped.
        if (ViewBox().Match(source) is { Success: true } box)
            return new(Number(box, 1), Number(box, 2));
        if (Width().Match(source) is { Success: true } width && Height().Match(source) is { Success: true } height)
            return new(Number(width, 1), Number(height, 1));
        throw new FormatException("The picture has neither a viewBox nor a size.");
    }

    private static float Number(Match match, int group) => float.Parse(match.Groups[group].ValueSpan, CultureInfo.InvariantCulture);

    [GeneratedRegex("""data-border="([\d.]+) ([\d.]+) ([\d.]+) ([\d.]+)""")]
    private static partial Regex Borders();

    [GeneratedRegex("""viewBox="\s*[-\d.]+[\s,]+[-\d.]+[\s,]+([\d.]+)[\s,]+([\d.]+)""")]
    private static partial Regex ViewBox();

    /// <summary>
    /// The white space before the name keeps stroke-width from matching.
    /// </summary>
    [GeneratedRegex("""<svg[^>]*\swidth="([\d.]+)""")]
    private static partial Regex Width();

    [GeneratedRegex("""<svg[^>]*\sheight="([\d.]+)""")]
    private static partial Regex Height();
}
