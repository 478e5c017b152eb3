/*
 * Lays out two groups of figures when the page opens: a grid of four people by six looks, and in
 * front a row of one person playing six clips. A look is made by moving the descendants it names
 * to a local height of 1, so the names in Looks have to match those inside the figure. Stand
 * builds and dresses the figures for both groups. NightKey sits on the camera's entity and listens
 * for the key.
 */
namespace Vorn.Gallery.Pages;

/// <summary>Every head with every form of its face, and somebody who uses them: talks, is glad, is bumped.</summary>
internal sealed class Faces : Page
{
    private static readonly string[] Who = ["Keeper", "Zoe", "Sam", "Mia"];
    private static readonly string[][] Looks = [[], ["Blink"], ["Smile"], ["Speak"], ["Smile", "Speak"], ["Wonder"]];
    private static readonly string[] Clips = ["idle", "wave", "talk", "cheer", "eat", "bumped"];

    public override string Hint => "N  night and day";

    public override void Open()
    {
        Floor(12, 12);
        // Six looks give x from -1.875 to 1.875, and a row of people stands 0.42 higher and 0.4
        // further along -z than the one before, so the heads behind show above those in front. The
        // empty look matches no name and leaves the face as it was dressed.
        for (var row = 0; row < Who.Length; row++)
            for (var i = 0; i < Looks.Length; i++)
                foreach (var mark in Stand(Who[row], new((i - 2.5f) * 0.75f, row * 0.42f, row * -0.4f)).SelfAndDescendants().Where(one => Looks[i].Contains(one.Name)))
                    mark.Transform.LocalPosition = Vector3.UnitY;
        // Six clips share the spacing of the six looks, so the columns line up. A controller with
        // a single state has nowhere else to go.
        for (var i = 0; i < Clips.Length; i++)
            Stand("Zoe", new((i - 2.5f) * 0.75f, -0.5f, 0.4f)).Add<Animator>().Controller = new()
            {
                Layers = [new() { States = [new() { Name = "Only", Motions = [new() { Clip = Content.Current.Get<AnimationClip>($"animations/child/{Clips[i]}") }] }] }],
            };
        var look = Look(new(0, 1.5f, 0), distance: 3.2f, height: 0.5f, heading: 180);
        look.ClearView = 0;
        look.Entity.Add<NightKey>();
    }

    private static Entity Stand(string who, Vector3 at)
    {
        var figure = Instantiate(Content.Current.Template("characters/Bones"));
        figure.Transform.Position = at;
        Content.Current.Get<Townsperson>(who).Dress(figure.Transform);
        return figure;
    }

    private sealed class NightKey : Component
    {
        protected override void OnFrame()
        {
            if (Input.WasPressed(Key.N))
                Surroundings.BlendTo(Surroundings.Mood.Night > 0.5f ? Mood.Day : Mood.Dark, 0.5f);
        }
    }
}
