namespace Vorn.Project;

/// <summary>Big letters out of plain strokes, as painters put them on walls, spines and blocks. They lie in a plane and face -z.</summary>
internal static class TownLetters
{
    /// <summary>Points of the strokes: across 0 to 2, upwards 0 to 4. A gap in the line begins another stroke.</summary>
    private static readonly Dictionary<char, string> Strokes = new()
    {
        ['A'] = "00 14 20 / 01 21",
        ['B'] = "00 04 14 23 12 21 10 00 / 02 12",
        ['C'] = "23 14 03 01 10 21",
        ['I'] = "10 14",
        ['K'] = "00 04 / 24 02 20",
        ['R'] = "00 04 14 23 12 02 / 12 20",
        ['S'] = "23 14 03 21 10 01",
        ['T'] = "10 14 / 04 24",
        ['W'] = "04 00 12 20 24",
    };

    /// <param name="x">The letter's middle.</param>
    public static void Draw(MeshBuilder mesh, char letter, float x, float y, float front, float height, MeshPaint paint)
    {
        var unit = height / 4;
        var half = height * 0.075f;
        mesh.Paint = paint;
        foreach (var stroke in Strokes[letter].Split(" / "))
        {
            var points = stroke.Split(' ');
            for (var i = 1; i < points.Length; i++)
            {
                var (from, to) = (Point(points[i - 1]), Point(points[i]));
                var along = Vector3.Normalize(to - from) * half;
                var side = new Vector3(-along.Y, along.X, 0);
                // Each stroke runs on a little, so that corners close.
                mesh.Quad(from - along - side, to + along - side, to + along + side, from - along + side, -Vector3.UnitZ);
            }
        }

        Vector3 Point(string at) => new(x + (at[0] - '1') * unit * 1.15f, y + (at[1] - '2') * unit, front);
    }
}
