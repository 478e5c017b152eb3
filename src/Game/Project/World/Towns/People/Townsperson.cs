namespace Vorn.Project;

/// <summary>Somebody who lives in a town: what he wears, out of the same wardrobe as the child's.</summary>
public sealed class Townsperson : Asset
{
    [Authored] public FigureMesh? Head { get; private set; }
    /// <summary>Hair or a hat; hair keeps its own colours.</summary>
    [Authored] public FigureMesh? Hat { get; private set; }
    [Authored] public FigureMesh? Outfit { get; private set; }
    [Authored] public FigureMesh? Shoes { get; private set; }
    [Authored] public FigureMesh? Backpack { get; private set; }
    [Authored] public Color Skin { get; private set; } = Color.Hex(0xf6c79c);
    [Authored] public Color Top { get; private set; } = Color.White;
    [Authored] public Color Trim { get; private set; } = Color.White;
    [Authored] public Color Trousers { get; private set; } = Color.Hex(0x3f68b5);
    [Authored] public Color ShoeColor { get; private set; } = Color.Hex(0x6b4630);

    /// <summary>1.12 is a child, grown-ups are about 1.35.</summary>
    [Authored] public float Size { get; private set; } = 1.35f;

    /// <summary>Puts the clothes on a skeleton.</summary>
    public void Dress(Transform skeleton)
    {
        var (skin, top, trim) = (Paint(Skin), Paint(Top), Paint(Trim));
        if (Wear(Head, skin, Paint(Color.White)) is { } face)
            skeleton.Entity.GetInChildren<BlendShapeAnimationPropagator>()?.Drive(face);
        Wear(Hat, Hat?.Name.StartsWith("Hair", StringComparison.Ordinal) == true ? [] : [top, trim]);
        Wear(Outfit, top, skin, trim, Paint(Trousers));
        Wear(Shoes, Paint(ShoeColor), Paint(Color.Hex(0xfff6e6)));
        Wear(Backpack, trim, Paint(ShoeColor));

        FigureRenderer? Wear(FigureMesh? mesh, params List<Material> materials)
        {
            if (mesh == null)
                return null;
            var worn = new Entity(mesh.Name, skeleton).Add<FigureRenderer>();
            (worn.Skeleton, worn.Materials, worn.Mesh) = (skeleton, materials, mesh);
            return worn;
        }

        static Material Paint(Color color) => new() { Tint = color, Edge = 0.5f };
    }
}
