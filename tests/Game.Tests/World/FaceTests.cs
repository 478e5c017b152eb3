/*
 * Checks that a face whose mesh has too few blend shapes is reported in the log once, and only
 * when the camera sees it.
 */
using Vorn.Core.Tests;

namespace Vorn.Project.Tests;

public sealed class FaceTests : GameTest
{
    [Fact]
    public void AFaceWithTooFewFormsIsToldOnceAndOnlyWhenSeen()
    {
        OpenContent();
        var figure = Instantiate(Content.Current.Get<Entity>("templates/characters/Bones"));
        Content.Current.Get<Townsperson>("Zoe").Dress(figure.Transform);
        var face = figure.GetAllInChildren<FigureRenderer>().First(part => part.Mesh!.BlendShapes.Count > 0);
        var camera = new Entity("Camera").Add<Camera>();
        camera.Transform.Position = new(0, 1, -3);
        Frames(3);
        Assert.Empty(Warnings());

        // Behind the camera, which stands at z -3, the mesh can be swapped for one without blend
        // shapes and nothing may be logged. Three frames in view afterwards must give one line,
        // not three.
        figure.Transform.Position = new(0, 0, -10);
        Frames(3);
        face.Mesh = Content.Current.Get<FigureMesh>("figures/hats/Cap");
        Frames(3);
        Assert.Empty(Warnings());
        figure.Transform.Position = default;
        Frames(3);
        Assert.Equal("Expected at least 4 blendshapes, but only got 0", Assert.Single(Warnings()));

        IEnumerable<string> Warnings() => Lines.Select(line => line.Message).Where(message => message.Contains("blendshapes"));
    }
}
