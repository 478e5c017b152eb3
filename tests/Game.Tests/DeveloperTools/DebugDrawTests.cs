/*
 * Checks that debug texts appear only while DebugDraw is enabled and vanish when their duration is
 * over.
 */
namespace Vorn.Core.Tests;

public sealed class DebugDrawTests : GameTest
{
    [Fact]
    public void ThingsAreThereForTheirTimeAndOnlyForDevelopers()
    {
        DebugDraw.DrawText(default, "nobody asked");
        Frames();
        Assert.Empty(Shown);

        DebugDraw.Enabled = true;
        DebugDraw.DrawText(default, "this frame");
        DebugDraw.DrawText(default, "half a second", duration: 0.5f);
        Assert.Equal(["this frame", "half a second"], Shown);
        Frames(20);
        Assert.Equal(["half a second"], Shown);
        // A game that stands still keeps what it shows.
        Time.Scale = 0;
        // These 50 frames run at scale 0 and use up none of the half second, which ends between
        // the 20th and the 30th running frame.
        Frames(50);
        Assert.Single(Shown);
        Time.Scale = 1;
        Frames(10);
        Assert.Empty(Shown);
    }

    private static IEnumerable<string> Shown => GameLoop.Current.Get<DebugDrawings>().Texts;
}
