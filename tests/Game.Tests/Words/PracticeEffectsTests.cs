/*
 * Checks the small effects around a practice: the filling bar, the prize and its rays, and the
 * stars of a word. Parts are built by hand, with their fields set through Author, or instantiated
 * from the game's content. Frames then lets time pass and the tests compare what is shown at
 * chosen moments, so the expected values hang on the speed of the effects.
 */
using Vorn.Core.Tests;

namespace Vorn.Project.Tests;

public sealed class PracticeEffectsTests : GameTest
{
    /// <summary>
    /// An inactive entity can be given its components and fields first; they wake with
    /// SetActive(true), when all is in place.
    /// </summary>
    private static Entity Asleep(string name)
    {
        var entity = new Entity(name);
        entity.SetActive(false);
        return entity;
    }

    [Fact]
    public void ABarFillsFromWhereItStartsAndTellsWhatIsWon()
    {
        var entity = Asleep("Bar");
        var (fill, percent, points) = (new Entity("Fill").Add<Image>(), new Entity("Percent").Add<Label>(), new Entity("Points").Add<Label>());
        var bar = entity.Add<PercentBarView>().Author(("_barFillImage", fill), ("_percentLabel", percent), ("_pointsLabel", points));
        bar.PercentageStart = 40;
        entity.SetActive(true);
        Frames(51);
        // The points are the whole way from 40 to 100, not what is left from the 50 shown.
        Assert.Equal(("50%", "+60"), (percent.Text, points.Text));
        Frames(260);
        Assert.Equal(("100%", 1f), (percent.Text, fill.FillAmount));
    }

    /// <summary>The same bar serves the next day, and the next child.</summary>
    [Fact]
    public void RaysStandBehindThePrizeOnlyOnceItIsWon()
    {
        OpenContent();
        var bar = Instantiate(Content.Current.Get<CompleteWordActivityOverlay>("words/StarProgress"));
        // Full comes first: rays left over from it would be found in the second round, when the
        // bar is at a fifth.
        foreach (var share in (float[])[1, 0.2f])
        {
            bar.StartShowRoutine(true, true, "{0} more to go", new(0, share, 1, 2), static () => { });
            Frames(90);
            Assert.Equal(share == 1, bar.GetInChildren<Spinner>() != null);
        }
    }

    [Fact]
    public void TheBarTellsHowMuchThePrizeIs()
    {
        OpenContent();
        var bar = Instantiate(Content.Current.Get<CompleteWordActivityOverlay>("words/StarProgress"));
        var prize = Content.Current.Get<DayCycleRewardConfig>("DailyPrizes").TrackLayout[2].Prizes[0].Item;
        bar.RewardItemDisplayWidget.SetItem(prize, Content.Current.Get<GameConfig>("GameConfig"));
        Assert.Equal("100", bar.RewardItemDisplayWidget.GetInChildren<Label>()?.Text);
    }

    /// <summary>Each change starts again from the first speed.</summary>
    [Fact]
    public void RaysSpeedUpWhileSomethingIsAwake()
    {
        var rays = Asleep("Rays");
        var animator = rays.Add<Animator>();
        animator.Controller = new() { Parameters = { ["spinning_speed"] = "0" } };
        rays.Add<ChangeSpeedTween>();
        rays.SetActive(true);
        Frames(2);
        var faster = Asleep("Faster");
        faster.Add<SpeedUpGodRays>().Author(("godray_obj", rays));
        faster.SetActive(true);
        // Waking the second object takes the speed to 3. Putting it to sleep must bring it back to
        // 1, not to the 0 the animator began with.
        Frames(7);
        Assert.Equal(3, animator.GetFloat("spinning_speed"), 3);
        faster.SetActive(false);
        Frames(30);
        Assert.Equal(1, animator.GetFloat("spinning_speed"), 3);
    }

    [Fact]
    public void TheNewestStarLightsUpLast()
    {
        var (bright, dull) = (new Sprite(new Texture(1, 1, [0])), new Sprite(new Texture(1, 1, [0])));
        var stars = Enumerable.Range(0, 3).Select(_ => new Entity("Star").Add<Image>()).ToList();
        var row = new Entity("Row").Add<WordStarsWidget>().Author(("_activeStar", bright), ("_inactiveStar", dull), ("_stars", stars));
        // Two is a number of stars, not an index. The first is lit at once, the second within 20
        // frames, and the third stays dull.
        row.HighlightLastStar(2);
        Assert.Equal([bright, dull, dull], stars.Select(star => star.Sprite));
        Frames(20);
        Assert.Equal([bright, bright, dull], stars.Select(star => star.Sprite));
    }
}
