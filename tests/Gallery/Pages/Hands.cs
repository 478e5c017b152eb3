namespace Vorn.Gallery.Pages;

/// <summary>All that the child's hands and feet can do to things: hit, land on, lift, carry, throw; and what a bath does to the child.</summary>
internal sealed class Hands : Page
{
    public override string Hint => "Played as the game is: E hits, lifts and throws.";

    public override float Ripens => 3;

    public override void Open()
    {
        Things.Box(new(0, -0.1f, 0), new(30, 0.2f, 30), 0xdccfb8);
        Things.Box(new(0, 1, 8), new(12, 2, 0.6f), 0xfffaf0);
        for (var i = 0; i < 3; i++)
            Instantiate(Content.Current.Get<Entity>("world/BeachBall"), new((i - 1) * 2.5f, 0.5f, 3), Quaternion.Identity);
        Instantiate(Content.Current.Get<Entity>("templates/characters/goons/Bump"), new(5, 0, 5), Quaternion.Identity);
        Sea();
        RealPlayer.Add(new(0, 0.1f, 0));
    }

    private static void Sea()
    {
        Show(builder => builder.Box(new(0, -1.3f, 0), new(200, 0.2f, 200)), name: "sea").Material.Tint = Color.Hex(0x3cc4ee);
        Instantiate(Content.Current.Template("Sea"));
    }
}
