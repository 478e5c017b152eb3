/*
 * Lays the children of one template out as a grid of captioned cards, three to a row, and moves
 * each child from the template onto its card before the emptied template is destroyed.
 */
namespace Vorn.Gallery;

/// <summary>Interface tools at work, on a card each, out of the template Widgets.</summary>
internal sealed class WidgetShop : Sheet
{
    public const string Name = "Widgets";

    private const int Columns = 3;
    private const float Width = 402, Height = 150, Gap = 14;

    public override string Title => Workshop.TitleOf(Name);

    public override void Open()
    {
        var exhibits = Instantiate(Content.Current.Template(Name)).Transform;
        var paper = Lay(0);
        // The loop runs over a copy, because SetParent takes each exhibit away from the children
        // being read.
        foreach (var (i, exhibit) in exhibits.Children.ToArray().Index())
        {
            // Exhibit 4 goes to column 1 of row 1: x is 14 + 416 = 430 and y is 14 + 164 = 178.
            var card = Add<Surface>(Paper, Gap + i % Columns * (Width + Gap), Gap + i / Columns * (Height + Gap), Width, Height);
            card.Corner = 18;
            var label = Add<Label>(card.Transform, 16, 8, Width - 32, 28);
            (label.Text, label.Size, label.Align, label.Font) = (exhibit.Name, "tiny", "left", Font.Bold);
            exhibit.SetParent(card.Transform, keepWorldPlacement: false);
            Put(exhibit.Entity.Get<UiRect>()!, 16, 42, Width - 32, Height - 60);
            paper.Size = paper.Size with { Y = (i / Columns + 1) * (Height + Gap) + 60 };
        }
        // Only now, so that they wake where they stand.
        Paper.Entity.SetActive(false);
        Paper.Entity.SetActive(true);
        Destroy(exhibits.Entity);
    }
}
