/*
 * Builds dressed figures from bare entities: a tree of named bones, and one renderer for each
 * garment that follows them. Stand and Go both take a figure from Make and then let Animate give
 * it an animator with a single state, so calling Make alone gives a figure at rest. Make lays the
 * bones before it dresses them, because Dress hands the skeleton's root to each garment. Clips and
 * meshes come from Content.Current, so the content must be open before a figure is asked for.
 */
namespace Vorn.Gallery;

/// <summary>
/// Head to Bag name meshes under models/figures, and a null Bag means none is worn. Skin to Shoe
/// are colours in a form that Color.Parse reads.
/// </summary>
internal sealed record Costume(string Head, string Hat, string Outfit, string Shoes, string? Bag, string Skin, string Top, string Trim, string Trousers, string Shoe);

/// <summary>Dressed figures out of the game's wardrobe, on bones of their own.</summary>
internal static class Puppet
{
    /// <summary>
    /// A person is a place in this list, so a new order changes who stands on the pages that ask by
    /// number.
    /// </summary>
    public static readonly Costume[] People =
    [
        new("HeadLeo", "HairLeo", "StripedJumper", "Sneakers", null, "#f6c79c", "#f0574a", "#f9d24a", "#3f68b5", "#f7b32b"),
        new("HeadZoe", "HairZoe", "Dungarees", "HighTops", "Shell", "#b9784f", "#49b58c", "#f29fa6", "#54507a", "#e85d4c"),
        new("HeadSam", "HairSam", "Hoodie", "Sneakers", "SchoolBag", "#8a5a3c", "#8a5bc4", "#fff6ea", "#4a5a86", "#35a86b"),
        new("HeadMia", "HairMia", "RainCoat", "Boots", "Rocket", "#f3cfae", "#f7c548", "#2f8fd8", "#6a7a9a", "#e8483f"),
        new("HeadLeo", "Cap", "SportSuit", "Sneakers", null, "#f6c79c", "#2f8fd8", "#ffffff", "#2a4a78", "#e8483f"),
        new("HeadZoe", "Beanie", "Hoodie", "Boots", "SchoolBag", "#b9784f", "#35a86b", "#fff6ea", "#4a5a86", "#8a5bc4"),
        new("HeadSam", "StrawHat", "Dungarees", "Sneakers", "Shell", "#8a5a3c", "#f7c548", "#e8483f", "#3f68b5", "#35a86b"),
        new("HeadLeo", "Helmet", "SportSuit", "HighTops", "Rocket", "#f6c79c", "#8a5bc4", "#ffffff", "#54507a", "#f7b32b"),
        new("HeadZoe", "PartyHat", "RainCoat", "Boots", null, "#b9784f", "#f29fa6", "#f7c548", "#7a4a6a", "#2f8fd8"),
        new("HeadSam", "StarBand", "StripedJumper", "Sneakers", null, "#8a5a3c", "#e8483f", "#f7c548", "#2a4a78", "#ffffff"),
        new("HeadMia", "Crown", "StripedJumper", "HighTops", null, "#f3cfae", "#8fc46b", "#8a5bc4", "#7a4a6a", "#f7c548"),
    ];

    /// <summary>One clip, over and over.</summary>
    public static Transform Stand(Vector3 at, int person, string clip)
    {
        var figure = Make(at, person);
        Animate(figure, new() { Name = "Only", Motions = [new() { Clip = Clip(clip) }] });
        return figure;
    }

    /// <summary>Stands, walks or runs by its "Speed" in metres a second.</summary>
    public static Transform Go(Vector3 at, int person)
    {
        var figure = Make(at, person);
        // Nothing here changes "Speed", which starts at 0, so the caller sets it on the animator
        // to make the figure walk. A speed of 3.25 lies midway between the walk at 1.5 and the run
        // at 5.
        Animate(figure, new AnimatorState
        {
            Name = "Go",
            BlendBy = "Speed",
            Motions = [new() { Clip = Clip("idle") }, new() { Clip = Clip("walk"), At = 1.5f }, new() { Clip = Clip("run"), At = 5 }],
        });
        return figure;
    }

    /// <summary>Bones and clothes, and nothing that moves them.</summary>
    public static Transform Make(Vector3 at, int person)
    {
        var skeleton = new Entity("figure").Transform;
        skeleton.Position = at;
        // Each offset counts from the parent bone: the hips are 0.635 above the figure's origin,
        // the chest 0.735 and the head 1.135.
        var hips = Bone("Hips", skeleton, new(0, 0.635f, 0));
        var chest = Bone("Chest", hips, new(0, 0.10f, 0));
        Bone("Head", chest, new(0, 0.40f, 0.01f));
        // The sign of x mirrors the limbs, with left on the negative side. The inner call makes
        // the upper bone first, as the lower one hangs from it: an arm starts at 1.035 and its
        // hand at 0.835.
        foreach (var (side, x) in new[] { ("L", -1), ("R", 1) })
        {
            Bone("Hand" + side, Bone("Arm" + side, chest, new(x * 0.205f, 0.30f, 0)), new(0, -0.20f, 0));
            Bone("Shin" + side, Bone("Thigh" + side, hips, new(x * 0.095f, -0.06f, 0)), new(0, -0.24f, 0));
        }
        // Numbers past the end begin again, so 11 gives the first person and 12 the second. A
        // negative number other than a multiple of the length fails as an index.
        Dress(skeleton, People[person % People.Length]);
        return skeleton;
    }

    private static AnimationClip Clip(string name) => Content.Current.Get<AnimationClip>($"animations/child/{name}");

    /// <summary>
    /// "Speed" is declared for both kinds of figure, though only the state made by Go blends by it.
    /// </summary>
    private static void Animate(Transform figure, AnimatorState state) =>
        figure.Entity.Add<Animator>().Controller = new() { Parameters = new() { ["Speed"] = "0" }, Layers = [new() { States = [state] }] };

    private static Transform Bone(string name, Transform parent, Vector3 at)
    {
        var bone = new Entity(name, parent).Transform;
        bone.LocalPosition = at;
        return bone;
    }

    /// <summary>
    /// The order of the tints is part of each call: an outfit takes top, skin, trim and trousers, a
    /// shoe its own colour and then a fixed pale one. Head and outfit share one skin material, so a
    /// change to it shows on both.
    /// </summary>
    private static void Dress(Transform skeleton, Costume person)
    {
        var skin = Tint(person.Skin);
        Wear("heads/" + person.Head, skin, Tint("#ffffff"));
        // Hair gets no materials from here, while other headwear takes the colours of the clothes:
        // "HairLeo" has an empty list, "Cap" has top and trim.
        Wear("hats/" + person.Hat, person.Hat.StartsWith("Hair", StringComparison.Ordinal) ? [] : [Tint(person.Top), Tint(person.Trim)]);
        Wear("outfits/" + person.Outfit, Tint(person.Top), skin, Tint(person.Trim), Tint(person.Trousers));
        Wear("shoes/" + person.Shoes, Tint(person.Shoe), Tint("#fff6e6"));
        if (person.Bag != null)
            Wear("backpacks/" + person.Bag, Tint(person.Trim), Tint(person.Shoe));

        void Wear(string mesh, params Material[] materials)
        {
            // Each garment is a child of the root and uses the same skeleton, so one animator
            // moves the whole costume.
            var worn = new Entity(mesh, skeleton).Add<FigureRenderer>();
            worn.Skeleton = skeleton;
            worn.Materials = [.. materials];
            worn.Mesh = Content.Current.Get<FigureMesh>($"models/figures/{mesh}");
        }
    }

    /// <summary>
    /// A new material for each call, so tinting one figure leaves the others as they are.
    /// </summary>
    private static Material Tint(string color) => new() { Tint = Color.Parse(color), Edge = 0.5f };
}
