namespace Vorn.Gallery.Pages;

/// <summary>Children frozen in the middle of something, as scenes are dressed with them.</summary>
internal sealed class Poses : Page
{
    public override void Open()
    {
        Floor(12, 6);
        Instantiate(Content.Current.Template("Poses"));
        Look(new(0, 0.9f, 0), distance: 6, height: 1.4f).ClearView = 0;
    }
}
