namespace Vorn.Gallery;

/// <summary>Every piece of gear as it lies on a shelf.</summary>
internal sealed class GearShelves : Page
{
    public override string? Hint => null;

    private static readonly Vector2 Place = new(66);

    public override void Open()
    {
        var gear = Content.Current.Get<GameConfig>("GameConfig").GearConfig;
        var screen = new Entity("Shelves").Add<Canvas>().Transform;
        var wall = new Entity("Wall", screen).Add<Image>();
        (wall.Color, wall.Rect.Anchor, wall.Rect.Size) = (Palette.Gold, "stretch", default);
        var y = 12f;
        Lay(gear.Hats.Select(static item => item.IconReference));
        Lay(gear.Outfits.Select(static item => item.IconReference));
        Lay(gear.Backpacks.Select(static item => item.IconReference));
        Lay(gear.Shoes.Select(static item => item.IconReference));
        Lay(gear.Vehicles.Select(static item => item.IconReference));

        void Lay(IEnumerable<AssetRef<Sprite>> icons)
        {
            foreach (var row in icons.Chunk(16))
            {
                foreach (var (i, icon) in row.Index())
                {
                    var picture = new Entity("Piece", screen).Add<Image>();
                    picture.Sprite = Content.Current.Get<Sprite>(icon.Key!);
                    (picture.Rect.Anchor, picture.Rect.Size, picture.Rect.Inset) = ("top left", Place, new(20 + i * 77.5f, y));
                }
                y += 71;
            }
            y += 4;
        }
    }
}
