using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Text;

namespace Vorn.Engine;

/// <summary>
/// Widths read straight from a TrueType file: no window, no native library, exact to a fraction of a pixel.
/// Sizes are line heights, from the highest to the lowest edge of the letters.
/// </summary>
public sealed class FontFile
{
    private readonly byte[] _data;
    private readonly int _widths, _widthCount, _letters, _lineHeight;
    // Several games of one process may write with the same typeface.
    private readonly ConcurrentDictionary<int, float> _advances = [];

    public FontFile(byte[] data)
    {
        _data = data;
        var tables = new Dictionary<string, int>();
        for (var i = 0; i < Word(4); i++)
            tables[Encoding.ASCII.GetString(data, 12 + i * 16, 4)] = Long(12 + i * 16 + 8);
        int ascent = (short)Word(tables["hhea"] + 4), descent = (short)Word(tables["hhea"] + 6);
        _lineHeight = ascent - descent;
        Ascent = ascent / (float)_lineHeight;
        _widthCount = Word(tables["hhea"] + 34);
        _widths = tables["hmtx"];
        _letters = FindLetterTable(tables["cmap"]);
    }

    public byte[] Data => _data;

    /// <summary>Share of the line height that lies above the base line.</summary>
    public float Ascent { get; }

    public float Advance(int letter, float size)
    {
        if (!_advances.TryGetValue(letter, out var advance))
            _advances[letter] = advance = Word(_widths + Math.Min(Glyph(letter), _widthCount - 1) * 4) / (float)_lineHeight;
        return advance * size;
    }

    public bool Has(int letter) => Glyph(letter) != 0;

    public float Width(string text, float size)
    {
        var width = 0f;
        foreach (var letter in text.EnumerateRunes())
            width += Advance(letter.Value, size);
        return width;
    }

    // Format 4: sorted segments of the first 65536 letters.
    private int FindLetterTable(int map)
    {
        for (var i = 0; i < Word(map + 2); i++)
            if (map + Long(map + 8 + i * 8) is var table && Word(table) == 4)
                return table;
        throw new InvalidDataException("The font has no usable letter table.");
    }

    private int Glyph(int letter)
    {
        var length = Word(_letters + 6);
        for (var at = 0; at < length; at += 2)
        {
            if (letter > Word(_letters + 14 + at))
                continue;
            var start = Word(_letters + 16 + length + at);
            if (letter < start)
                return 0;
            var delta = Word(_letters + 16 + length * 2 + at);
            var rangeAt = _letters + 16 + length * 3 + at;
            var range = Word(rangeAt);
            if (range == 0)
                return letter + delta & 0xffff;
            var glyph = Word(rangeAt + range + (letter - start) * 2);
            return glyph == 0 ? 0 : glyph + delta & 0xffff;
        }
        return 0;
    }

    private int Word(int at) => BinaryPrimitives.ReadUInt16BigEndian(_data.AsSpan(at));
    private int Long(int at) => BinaryPrimitives.ReadInt32BigEndian(_data.AsSpan(at));
}
