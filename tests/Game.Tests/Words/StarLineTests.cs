/*
 * Spawns a given number of stars along the path of the quiz corner and checks that as many are
 * active with a mesh, and that no two stand closer than 0.35 to each other.
 */
using Vorn.Core.Tests;

namespace Vorn.Project.Tests;

public class StarLineTests : GameTest
{
    /// <summary>From a day with two words to the fullest there is.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(4)]
    [InlineData(9)]
    [InlineData(24)]
    public void EachStarOfTheDayIsSeen(int amount)
    {
        OpenContent();
        var line = Instantiate(Content.Current.Template("words/QuizCorner")).GetInChildren<ObjectPathSpawner>()!;
        line.Construct(amount);
        line.InstantiateObjects();
        line.SetSpawnedCount(amount, amount);
        Frames();
        var stars = line.Transform.Children.Where(static thing => thing.Entity.Active && thing.Entity.Get<MeshRenderer>() != null).Select(static star => star.Position).ToList();
        Assert.Equal(amount, stars.Count);
        // Looks back at the earlier stars, so a pair is compared once.
        for (var i = 0; i < amount; i++)
            Assert.DoesNotContain(stars[..i], other => Vector3.Distance(other, stars[i]) < 0.35f);
    }
}
