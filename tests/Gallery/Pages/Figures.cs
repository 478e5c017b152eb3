namespace Vorn.Gallery.Pages;

/// <summary>Dressed figures, each in another clip of the child's animations.</summary>
internal class Figures : Page
{
    private static readonly string[] Clips =
        ["idle", "walk", "run", "jump", "fall", "grind", "zipline", "attack_1", "attack_3", "carry", "zap", "cheer", "wave", "shrug", "eat", "ride", "push", "talk"];

    protected static readonly (string Head, string Hat, string Outfit, string Shoes, string? Bag, string Skin, string Top, string Trim, string Trousers, string Shoe)[] People =
    [
        ("HeadLeo", "HairLeo", "StripedJumper", "Sneakers", null, "#f6c79c", "#f0574a", "#f9d24a", "#3f68b5", "#f7b32b"),
        ("HeadZoe", "HairZoe", "Dungarees", "HighTops", "Shell", "#b9784f", "#49b58c", "#f29fa6", "#54507a", "#e85d4c"),
        ("HeadSam", "HairSam", "Hoodie", "Sneakers", "SchoolBag", "#8a5a3c", "#8a5bc4", "#fff6ea", "#4a5a86", "#35a86b"),
        ("HeadMia", "HairMia", "RainCoat", "Boots", "Rocket", "#f3cfae", "#f7c548", "#2f8fd8", "#6a7a9a", "#e8483f"),
        ("HeadLeo", "Cap", "SportSuit", "Sneakers", null, "#f6c79c", "#2f8fd8", "#ffffff", "#2a4a78", "#e8483f"),
        ("HeadZoe", "Beanie", "Hoodie", "Boots", "SchoolBag", "#b9784f", "#35a86b", "#fff6ea", "#4a5a86", "#8a5bc4"),
        ("HeadSam", "StrawHat", "Dungarees", "Sneakers", "Shell", "#8a5a3c", "#f7c548", "#e8483f", "#3f68b5", "#35a86b"),
        ("HeadLeo", "Helmet", "SportSuit", "HighTops", "Rocket", "#f6c79c", "#8a5bc4", "#ffffff", "#54507a", "#f7b32b"),
        ("HeadZoe", "PartyHat", "RainCoat", "Boots", null, "#b9784f", "#f29fa6", "#f7c548", "#7a4a6a", "#2f8fd8"),
        ("HeadSam", "StarBand", "StripedJumper", "Sneakers", null, "#8a5a3c", "#e8483f", "#f7c548", "#2a4a78", "#ffffff"),
        ("HeadMia", "Crown", "StripedJumper", "HighTops", null, "#f3cfae", "#8fc46b", "#8a5bc4", "#7a4a6a", "#f7c548"),
    ];

    public override void Open()
    {
        ShowGround();
        for (var i = 0; i < Clips.Length; i++)
            Stand(new((i % 9 - 4) * 1.15f, 0, i / 9 * -2.2f), i % People.Length, Clips[i]);
        Look(new(0, 0.8f, -0.8f), distance: 7.5f, height: 2.2f, heading: 180);
    }

    protected static void ShowGround() => Show(ground => ground.Box(0, -0.1f, 0, 30, 0.2f, 16, 0.05f, 0xdccfb8), name: "ground");

    protected static void Stand(Vector3 at, int person, string clip)
    {
        var skeleton = Skeleton(at);
        Dress(skeleton, People[person]);
        skeleton.Entity.Add<Animator>().Controller = new()
        {
            Layers = [new() { States = [new() { Name = "Only", Motions = [new() { Clip = Content.Current.Get<AnimationClip>($"animations/child/{clip}") }] }] }],
        };
    }

    protected static Transform Skeleton(Vector3 at)
    {
        var root = new Entity("figure").Transform;
        root.Position = at;
        var hips = Bone("Hips", root, new(0, 0.635f, 0));
        var chest = Bone("Chest", hips, new(0, 0.10f, 0));
        Bone("Head", chest, new(0, 0.40f, 0.01f));
        foreach (var (side, x) in new[] { ("L", -1), ("R", 1) })
        {
            Bone("Hand" + side, Bone("Arm" + side, chest, new(x * 0.205f, 0.30f, 0)), new(0, -0.20f, 0));
            Bone("Shin" + side, Bone("Thigh" + side, hips, new(x * 0.095f, -0.06f, 0)), new(0, -0.24f, 0));
        }
        return root;
    }

    private static Transform Bone(string name, Transform parent, Vector3 at)
    {
        var bone = new Entity(name, parent).Transform;
        bone.LocalPosition = at;
        return bone;
    }

    protected static void Dress(Transform skeleton, (string Head, string Hat, string Outfit, string Shoes, string? Bag, string Skin, string Top, string Trim, string Trousers, string Shoe) person)
    {
        var skin = Tint(person.Skin);
        Wear("heads/" + person.Head, skin, Tint("#ffffff"));
        Wear("hats/" + person.Hat, person.Hat.StartsWith("Hair", StringComparison.Ordinal) ? [] : [Tint(person.Top), Tint(person.Trim)]);
        Wear("outfits/" + person.Outfit, Tint(person.Top), skin, Tint(person.Trim), Tint(person.Trousers));
        Wear("shoes/" + person.Shoes, Tint(person.Shoe), Tint("#fff6e6"));
        if (person.Bag != null)
            Wear("backpacks/" + person.Bag, Tint(person.Trim), Tint(person.Shoe));

        void Wear(string mesh, params Material[] materials)
        {
            var worn = new Entity(mesh, skeleton).Add<FigureRenderer>();
            worn.Skeleton = skeleton;
            worn.Materials = [.. materials];
            worn.Mesh = Content.Current.Get<FigureMesh>($"models/figures/{mesh}");
        }
    }

    private static Material Tint(string color) => new() { Tint = Color.Parse(color), Edge = 0.5f };
}
