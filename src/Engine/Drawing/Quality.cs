namespace Vorn.Engine;

/// <summary>What the picture may cost.</summary>
public static class Quality
{
    public static bool Shadows { get => Here.Shadows; set => Here.Shadows = value; }

    /// <summary>Share of the window's width and height at which the world is drawn.</summary>
    public static float RenderScale { get => Here.RenderScale; set => Here.RenderScale = value; }

    /// <summary>Above 1 finer versions of things are kept farther away.</summary>
    public static float DetailBias { get => Here.DetailBias; set => Here.DetailBias = value; }

    /// <summary>Fewer pictures spare a laptop's battery; 0 for as many as the screen shows.</summary>
    public static int MostPicturesASecond { get => Here.MostPicturesASecond; set => Here.MostPicturesASecond = value; }

    private static State Here => GameLoop.Current.GetLasting<State>();

    private sealed class State
    {
        public bool Shadows = true;
        public float RenderScale = 1, DetailBias = 1;
        public int MostPicturesASecond;
    }
}
