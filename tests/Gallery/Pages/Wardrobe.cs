namespace Vorn.Gallery.Pages;

/// <summary>Everybody from near by, to look at faces, hats and seams.</summary>
internal sealed class Wardrobe : Figures
{
    public override void Open()
    {
        ShowGround();
        for (var i = 0; i < People.Length; i++)
            Stand(new((i % 6 - 2.5f) * 0.9f, 0, i / 6 * -1.3f), i, "idle");
        Look(new(0, 1.05f, 0), distance: 3.4f, height: 0.9f, heading: 180);
    }
}
