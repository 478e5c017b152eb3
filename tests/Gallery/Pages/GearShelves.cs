/*
 * Holds two pages that read the same gear from GameConfig. The first lays the icons of five kinds
 * of gear on a canvas, in rows of sixteen. The second dresses one figure per outfit by swapping
 * the mesh and materials of the outfit it already wears, and hangs the icon above its head. Both
 * look assets up by the key in a reference, so a piece of gear without a key breaks the page.
 */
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
        // Shared by the calls of Lay below: each call goes on where the last one stopped, so their
        // order is the order on the screen.
        var y = 12f;
        Lay(gear.Hats.Select(static item => item.IconReference));
        Lay(gear.Outfits.Select(static item => item.IconReference));
        Lay(gear.Backpacks.Select(static item => item.IconReference));
        Lay(gear.Shoes.Select(static item => item.IconReference));
        Lay(gear.Vehicles.Select(static item => item.IconReference));

        // A row is 71 high for pictures of 66, and a kind of gear ends with 4 more. The sixteenth
        // picture starts at 20 + 15 * 77.5 = 1182.5. A kind with no pieces only adds the 4.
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

/// <summary>Every outfit on the same child, below its picture from the shelf: a child that can't read chooses by that.</summary>
internal sealed class OutfitsWorn : Page
{
    public override string? Hint => null;

    public override void Open()
    {
        foreach (var (i, outfit) in Content.Current.Get<GameConfig>("GameConfig").GearConfig.Outfits.Index())
        {
            // Nine to a row, with x falling from 4.8 to -4.8; outfit 9 starts the second row at x
            // 4.8, y -2.1.
            var at = new Vector3((4 - i % 9) * 1.2f, i / 9 * -2.1f, 0);
            // Single throws unless the dressed figure has exactly one renderer whose name starts
            // with "outfits/".
            var worn = Puppet.Stand(at, 0, "idle").GetAllInChildren<FigureRenderer>().Single(piece => piece.Name.StartsWith("outfits/", StringComparison.Ordinal));
            // The skin is taken from slot 1 of what the figure wears and put into the slot that
            // the new model names. The right side is worked out before anything is assigned, so
            // the old materials are still there to be read.
            var model = Content.Current.Get<OutfitModelConfig>(outfit.ModelConfigReference.Key!);
            (worn.Materials, worn.Mesh) = (model.Materials.WithSkin(model.SkinMaterialIndex, worn.Materials[1]), model.Model);
            var picture = new Entity("Picture").Add<SpriteRenderer>();
            (picture.Sprite, picture.Size, picture.Glow) = (Content.Current.Get<Sprite>(outfit.IconReference.Key!), new(0.48f), 1);
            picture.Transform.Place(at + new Vector3(0, 1.83f, 0), Angles.ToRotation(0, 180, 0));
        }
        var camera = new Entity("camera") { Tag = "MainCamera" }.Add<Camera>();
        (camera.ParallelHeight, camera.Clear, camera.Background) = (6.34f, CameraClear.Color, Palette.Gold);
        camera.Transform.Place(new(0, -1.07f, 6), Angles.ToRotation(0, 180, 0));
    }
}
