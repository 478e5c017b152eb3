namespace Vorn.Engine;

/// <summary>Light and air around everything: one mood for all cameras, and blends from one to the next.</summary>
public static class Surroundings
{
    private static Stage Stage => GameLoop.Current.Get<Stage>();

    /// <summary>As it is drawn now. Setting it ends a blend.</summary>
    public static Mood Mood
    {
        get => Stage.Mood;
        set => Stage.BlendTo(value, 0);
    }

    public static void BlendTo(Mood mood, float seconds) => Stage.BlendTo(mood, seconds);

    /// <summary>Set by a screen that hides all of the world while something loads. The world is not drawn then, so that loading is over sooner.</summary>
    public static bool AreCovered { get => Stage.IsCovered; set => Stage.IsCovered = value; }

    /// <summary>Tints the light from sky and ground: white is what the mood says.</summary>
    public static Color Ambience { get => Stage.Ambience; set => Stage.Ambience = value; }

    /// <summary>Named values that scenes leave for whoever draws, such as "Raining".</summary>
    public static float GetNumber(string name) => Stage.Values.GetValueOrDefault(name).X;
    public static void Set(string name, float value) => Stage.Values[name] = new(value, 0, 0, 0);
    public static Color GetColor(string name)
    {
        var value = Stage.Values.GetValueOrDefault(name);
        return new(value.X, value.Y, value.Z, value.W);
    }

    public static void Set(string name, Color color) => Stage.Values[name] = new(color.R, color.G, color.B, color.A);
}
