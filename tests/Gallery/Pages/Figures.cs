namespace Vorn.Gallery.Pages;

/// <summary>Dressed figures, each in another clip of the child's animations.</summary>
internal sealed class Figures : Page
{
    private static readonly string[] Clips =
        ["idle", "walk", "run", "jump", "fall", "grind", "zipline", "attack_1", "attack_3", "carry", "zap", "cheer", "wave", "shrug", "eat", "ride", "push", "talk"];

    public override void Open()
    {
        Floor(30, 16);
        for (var i = 0; i < Clips.Length; i++)
            Puppet.Stand(new((i % 9 - 4) * 1.15f, 0, i / 9 * -2.2f), i, Clips[i]);
        Look(new(0, 0.8f, -0.8f), distance: 7.5f, height: 2.2f, heading: 180);
    }
}

/// <summary>Everybody from near by, to look at faces, hats and seams.</summary>
internal sealed class Wardrobe : Page
{
    public override void Open()
    {
        Floor(30, 16);
        for (var i = 0; i < Puppet.People.Length; i++)
            Puppet.Stand(new((i % 6 - 2.5f) * 0.9f, 0, i / 6 * -1.3f), i, "idle");
        Look(new(0, 1.05f, 0), distance: 3.4f, height: 0.9f, heading: 180);
    }
}
