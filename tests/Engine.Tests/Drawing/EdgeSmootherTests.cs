namespace Vorn.Engine.Tests;

public unsafe class EdgeSmootherTests
{
    private const int Width = 37, Height = 23;
    private const uint Black = 0xff000000, White = 0xffffffff;

    /// <summary>A wrong turn of the blur shows in one of the two: it would go across the edge.</summary>
    [Theory, InlineData(1), InlineData(-1)]
    public void SlantedEdgesBecomeSoftAndNothingElseChanges(int side)
    {
        var (jagged, smooth) = (new uint[Width * Height], new uint[Width * Height]);
        for (var i = 0; i < jagged.Length; i++)
            jagged[i] = Below(i) > 0 ? White : Black;

        fixed (uint* from = jagged, to = smooth)
            new EdgeSmoother().Smooth(from, to, Width, Height);

        var greys = Enumerable.Range(0, smooth.Length).Where(i => smooth[i] != jagged[i]).ToArray();
        Assert.All(greys, i => Assert.InRange(Below(i), -1, 1));
        Assert.InRange(greys.Length, Width, Width * 2);
        // Each step of the edge is three pixels long: it rises in even shares instead.
        Assert.All(greys, i => Assert.InRange((smooth[i] & 0xff) / 255f, 0.5f + Below(i) / 2 - 0.25f, 0.5f + Below(i) / 2 + 0.25f));

        // Pixels from the edge, upwards.
        float Below(int i) => i / Width - Height / 2 - side * (i % Width - Width / 2) / 3f + 0.01f;
    }
}
