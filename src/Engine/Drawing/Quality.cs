namespace Vorn.Engine;

/// <summary>What the picture may cost.</summary>
public static class Quality
{
    public static bool Shadows { get; set; } = true;

    /// <summary>Share of the window's width and height at which the world is drawn.</summary>
    public static float RenderScale { get; set; } = 1;

    /// <summary>Above 1 finer versions of things are kept farther away.</summary>
    public static float DetailBias { get; set; } = 1;

    /// <summary>Fewer pictures spare a laptop's battery; 0 for as many as the screen shows.</summary>
    public static int MostPicturesASecond { get; set; }
}
