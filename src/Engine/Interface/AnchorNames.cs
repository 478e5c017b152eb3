/*
 * Turns words into two anchors and a pivot: both axes start centered or stretched, then each side
 * word pins its own axis.
 */
using System.Numerics;

namespace Vorn.Engine;

/// <summary>Places written in words: "center", "top left", "stretch", "stretch top".</summary>
internal static class AnchorNames
{
    public static (Vector2 Min, Vector2 Max, Vector2 Pivot) Parse(string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // An axis that no word names stays in the middle; empty text is the center.
        Vector2 min = new(0.5f), max = new(0.5f);
        // Done before the sides, wherever the word stands: "top stretch" also gives (0, 1) to (1,
        // 1), pivot (0.5, 1).
        if (words.Contains("stretch"))
            (min, max) = (Vector2.Zero, Vector2.One);
        // Of two sides on one axis the later wins.
        foreach (var word in words)
            switch (word)
            {
                case "left": (min.X, max.X) = (0, 0); break;
                case "right": (min.X, max.X) = (1, 1); break;
                case "top": (min.Y, max.Y) = (1, 1); break;
                case "bottom": (min.Y, max.Y) = (0, 0); break;
                case "center" or "stretch": break;
                default: throw new FormatException($"\"{text}\" is no place; write words such as top, bottom, left, right, center, stretch.");
            }
        return (min, max, (min + max) / 2);
    }

    /// <summary>For texts and pictures inside their own rectangle: 0 to 1 on each axis.</summary>
    public static Vector2 ParseAlign(string text) => Parse(text).Pivot;
}
