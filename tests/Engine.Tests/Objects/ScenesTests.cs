/*
 * Checks how scenes are loaded, activated, unloaded and refused, with the test class itself as
 * their source. The constructor registers it in Scenes.Source; Has knows every name but one, and
 * Read hands out Build, which adopts one sleeping entity and then yields. The tests run frames
 * with _test.Until until the load is done.
 */
using System.Collections;

namespace Vorn.Engine.Tests.Objects;

public sealed class ScenesTests : IDisposable, ISceneSource
{
    private readonly TestLoop _test = new();

    public ScenesTests() => Scenes.Source = this;

    public void Dispose() => _test.Dispose();

    public bool Has(string name) => name != "missing";

    public Task<Func<Scene, IEnumerator>> Read(string name) => Task.FromResult<Func<Scene, IEnumerator>>(Build);

    private static IEnumerator Build(Scene scene)
    {
        scene.Adopt(Entity.CreateAsleep("thing of " + scene.Name));
        yield return 0.5f;
    }

    [Fact]
    public void LoadsOnceActivatesAndUnloads()
    {
        var load = Scenes.LoadAdditive("town");
        // Asking again while a load is under way returns the same load.
        Assert.Same(load, Scenes.LoadAdditive("town"));
        _test.Until(() => load.Done);
        Scenes.SetActive(load.Scene!);
        Assert.Equal("town", new Entity("new").Scene!.Name);
        Assert.NotNull(Life.FindByName("thing of town"));

        Scenes.Unload("town");
        Assert.Null(Life.FindByName("thing of town"));
        // When the active scene goes, Start becomes the active one again.
        Assert.Equal("Start", Scenes.Active.Name);
    }

    [Fact]
    public void WhatIsUnloadedOnItsWayNeverWakes()
    {
        var load = Scenes.LoadAdditive("town");
        // No frame has run yet. The load still reaches Done, so nobody waits in vain, but it
        // carries no scene.
        Scenes.Unload("town");
        _test.Until(() => load.Done);
        Assert.Null(load.Scene);
        Assert.False(Scenes.IsLoaded("town"));
    }

    [Fact]
    public void AMissingSceneFailsWithALine()
    {
        var load = Scenes.LoadAdditive("missing");
        _test.Until(() => load.Done);
        // The failure shows in Failed and in the log; LoadAdditive itself does not throw.
        Assert.True(load.Failed);
        Assert.Contains(_test.Lines, line => line.Message.Contains("There is no scene missing"));
    }
}
