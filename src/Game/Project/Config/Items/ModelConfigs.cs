/*
 * Holds the meshes, materials and animators for a character's body and for the gear worn on it.
 * Nearly all of it is plain authored data. The one computation is WithSkin, through which
 * HatModelConfig adds the wearer's skin to its hair materials.
 */
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>How a character looks without any gear.</summary>
public sealed class CharacterModelConfig : Asset
{
    [Authored] public PawnGraphics PawnGraphics = null!;

    // Customization defaults
    [Authored] public string VehicleAnimationTemplateNameOverride = "";
    [Authored] public AnimatorController? ParkourAnimatorController;
    [Authored] public AnimatorController? MenuAnimatorController;
    [Authored] public FigureMesh? HeadModel;
    [Authored] public int EyeMaterialIndex = 1;
    [Authored] public List<Material> HeadMaterials = [];
    [Authored] public Material? SkinMaterial;
    [Authored] public FigureMesh? TailMesh;
}

public sealed class HatModelConfig : Asset
{
    [Authored] public FigureMesh? HairModel;
    [Authored] public List<CharacterMeshPair> CharacterHairModelOverrides = [];
    [Authored] public List<Material> HairMaterials = [];
    /// <summary>
    /// The default of -1 means that the hair shows no skin, and GetHairMaterials then leaves the
    /// materials as they are.
    /// </summary>
    [Authored] public int HairSkinMaterialIndex = -1;
    [Authored] public bool HideHead;
    [Authored] public FigureMesh? HeadModel;
    [Authored] public List<Material> HeadMaterials = [];
    [Authored] public int EyeMaterialIndex = 1;
    [Authored] public bool UseAlternateHeadAddon;

    /// <summary>
    /// The result can be the authored HairMaterials list itself, so a caller that changes it would
    /// change the asset for everyone.
    /// </summary>
    public List<Material> GetHairMaterials(Material? skinMaterial) => HairMaterials.WithSkin(HairSkinMaterialIndex, skinMaterial);
}

[AuthoredRecord]
public sealed class CharacterMeshPair
{
    public CharacterConfig? Character;
    public FigureMesh? Mesh;
}

public sealed class OutfitModelConfig : Asset
{
    [Authored] public FigureMesh? Model;
    [Authored] public List<Material> Materials = [];
    [Authored] public int SkinMaterialIndex = 1;
}

public sealed class BackpackModelConfig : Asset
{
    [Authored] public FigureMesh? Model;
    [Authored] public List<Material> Materials = [];
}

public sealed class ShoeModelConfig : Asset
{
    [Authored] public FigureMesh? Model;
    [Authored] public List<Material> Materials = [];
}

/// <summary>
/// The skin is inserted and replaces nothing: [A, B] with index 1 becomes [A, skin, B], and B moves
/// up to slot 2. An index beyond the end appends, so 5 gives [A, B, skin]. The authored list isn't
/// modified.
/// </summary>
public static class GearMaterials
{
    /// <summary>The materials with the character's skin put in its place; the list itself where there is nothing to put in.</summary>
    public static List<Material> WithSkin(this List<Material> materials, int index, Material? skin) =>
        index < 0 || skin == null ? materials : [.. materials.Take(index), skin, .. materials.Skip(index)];
}
