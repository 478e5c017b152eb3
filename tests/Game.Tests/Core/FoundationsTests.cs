/*
 * Checks the small building blocks of the core one by one: assets, states, random rolls, lists,
 * versions, paths, texts, deferred calls and the quad tree. The tests do not build on each other.
 * Two of them change static state, the random seed and the application version, and only the
 * version is put back.
 */
namespace Vorn.Core.Tests;

public sealed class FoundationsTests : GameTest
{
    private sealed class Fruit : IdAsset<Fruit>;

    /// <summary>
    /// Writes its comings and goings into the owner's list. OnEnter runs inside Enter, which lets a
    /// test ask for the next state while this one is still being entered.
    /// </summary>
    private sealed class Walker : SimpleState<List<string>>
    {
        public Action? OnEnter { get; set; }
        public override void Enter(List<string> owner, ISimpleState<List<string>>? previous)
        {
            owner.Add($"enter walker from {previous?.StateName}");
            OnEnter?.Invoke();
        }
        public override void Execute(List<string> owner) { }
        public override void Exit(List<string> owner, ISimpleState<List<string>>? next) => owner.Add($"exit walker to {next?.StateName}");
    }

    private sealed class Sleeper : SimpleState<List<string>>
    {
        public override void Enter(List<string> owner, ISimpleState<List<string>>? previous) => owner.Add($"enter sleeper from {previous?.StateName}");
        public override void Execute(List<string> owner) => owner.Add("sleep");
    }

    [Fact]
    public void IdAssetsAreEqualByTheirNames()
    {
        // The third differs only in its small first letter, which is enough to make it another
        // asset.
        var (pear, other, plum) = (new Fruit { Name = "Pear" }, new Fruit { Name = "Pear" }, new Fruit { Name = "pear" });
        Assert.True(pear == other);
        Assert.True(pear != plum);
        Assert.Single(new HashSet<Fruit> { pear, other });
        pear.Name = "Renamed";
        Assert.Equal("Pear", pear.Id);
    }

    [Fact]
    public void AChangeAskedForWhileEnteringFollowsTheRunningOne()
    {
        var heard = new List<string>();
        var machine = new SimpleStateMachine<List<string>>(heard);
        // The change to Sleeper waits until Walker has been entered, so the exit comes after the
        // enter. The first line ends in "from " because there is no previous state.
        machine.ChangeState(new Walker { OnEnter = () => machine.ChangeState(new Sleeper()) });
        machine.ExecuteCurrentState();
        Assert.Equal(["enter walker from ", "exit walker to Sleeper", "enter sleeper from Walker", "sleep"], heard);
    }

    [Fact]
    public void WeightsDecideTheRoll()
    {
        // The seed makes the rolls the same in each run. Item 1 has 3 of 4 parts of the weight, so
        // about 3000 of 4000 rolls; items without weight must not come up.
        RandomUtilities.Seed(7);
        var counts = new int[4];
        for (var i = 0; i < 4000; i++)
            counts[RandomUtilities.RollTable(new[] { 0, 1, 2, 3 }, item => new[] { 0, 3, 0, 1 }[item])]++;
        Assert.Equal((0, 0), (counts[0], counts[2]));
        Assert.InRange(counts[1], 2800, 3200);
        // A list with a single item gives it back even without weight, while an array with a
        // single weightless item is refused.
        Assert.Equal(9, RandomUtilities.RollTable(new List<int> { 9 }, _ => 0));
        Assert.Throws<ArgumentException>(() => RandomUtilities.RollTable(new[] { 9 }, _ => 0));

        int[] deck = [.. Enumerable.Range(0, 20)];
        RandomUtilities.ShuffleInPlaceNoRepeats(deck);
        // Only the content is checked, not the order: nothing may be lost or doubled by shuffling.
        Assert.Equal(Enumerable.Range(0, 20), deck.Order());
    }

    [Fact]
    public void AFullRingForgetsTheOldest()
    {
        // The second argument is the limit: of five numbers the last three stay, and positions
        // count from the oldest.
        var ring = new RingBufferList<int>(2, 3);
        foreach (var number in Enumerable.Range(1, 5))
            ring.Add(number);
        Assert.Equal([3, 4, 5], ring);
        Assert.Equal(2, ring.IndexOf(5));
        // Removing the oldest makes room, so adding 6 pushes nothing out.
        ring.RemoveAt(0);
        ring.Add(6);
        Assert.Equal([4, 5, 6], ring);
        Assert.Throws<IndexOutOfRangeException>(() => ring[3]);
    }

    /// <summary>
    /// The expected text is either the long version or the message of the refusal. The long version
    /// joins version, build number, the first eight characters of the revision, configuration and
    /// environment. "1..2" does have three parts, so it fails only at its empty middle one.
    /// </summary>
    [Theory]
    [InlineData("1.4.2", "1.4.2-37-01234567-release-Production")]
    [InlineData("1.4", "Invalid version. 1.4 needs 3 parts: [major].[minor].[patch]. Check version in Player Settings.")]
    [InlineData("1..2", "Invalid version. Minor part '' of 1..2 is not an integer. Check version in Player Settings.")]
    public void TheVersionTellsWhereTheBuildComesFrom(string version, string expected)
    {
        var before = SemanticVersion.ApplicationVersion;
        SemanticVersion.ApplicationVersion = version;
        try
        {
            var data = new BuildEnvironmentData { EnvironmentId = "Production", RevisionId = "0123456789abcdef", BuildConfigId = "release", BuildNumber = 37 };
            Assert.Equal(expected, new RuntimeBuildInformation(data, SemanticVersion.FromApplicationVersion()).AsLongVersion);
        }
        catch (ArgumentException refused)
        {
            // If a bad version were accepted, the comparison above would fail with an exception of
            // another type, which is not caught here.
            Assert.Equal(expected, refused.Message);
        }
        finally
        {
            // The version is static and would otherwise leak into other tests.
            SemanticVersion.ApplicationVersion = before;
        }
    }

    [Fact]
    public void PathsAreWalkedAndJoined()
    {
        Vector3[] line = [Vector3.Zero, new(10, 0, 0)];
        // Steps of 4 on a path of length 10 give 0, 4 and 8; the range up to 100 does not go on
        // past the end, and the end itself is no step.
        Assert.Equal([0, 4, 8], MathUtilities.EvaluateLinearPath(line, 0, 100, 4, false).Select(at => MathF.Round(at.Position.X, 3)));
        Assert.Equal(-1.5f, MathUtilities.EvaluateLinearPath(line, 0, 100, 4, true).First().Position.Y);

        // The point lies 2 beyond the end, so the answer is held at the end, with the direction of
        // the last segment.
        var (point, tangent, distance) = MathUtilities.ClosestPointOnLineSegments(line, new Vector3(12, 0, 0), loop: false);
        Assert.Equal((new Vector3(10, 0, 0), Vector3.UnitX, 2f), (point, tangent, distance));

        Vector3 a = new(0, 0, 0), b = new(5, 0, 0), c = new(9, 0, 0);
        // The empty path is skipped and [c, b] is turned round to join at b, which then stands
        // there twice.
        Assert.Equal([a, b, b, c], MathUtilities.CombinePaths([[], [a, b], [c, b]]));
    }

    /// <summary>
    /// Letters beyond ASCII are fine in the host, but it needs a dot; spaces, a second @ and empty
    /// text are refused.
    /// </summary>
    [Theory]
    [InlineData("ann@example.com", true)]
    [InlineData("ann@bücher.example", true)]
    [InlineData("ann@example", false)]
    [InlineData("an n@example.com", false)]
    [InlineData("a@b@example.com", false)]
    [InlineData("", false)]
    public void MailAddressesAreChecked(string address, bool isValid) => Assert.Equal(isValid, RegexUtilities.IsValidEmail(address));

    [Fact]
    public void AddressesKeepTheirOwnQueryFirst()
    {
        // The address's own parameter stays in front, with its space written as a plus. Text that
        // is no address comes back unchanged.
        var address = URLQueryHelper.GenerateDefaultUTMForUrl("https://example.com/a?b=c d", "page");
        Assert.Equal("https://example.com/a?b=c+d&utm_source=rovlex-game&utm_medium=user-click&utm_campaign=game-click-through&utm_content=page", address);
        Assert.Equal("no address", URLQueryHelper.GenerateDefaultUTMForUrl("no address", "page"));
    }

    /// <summary>
    /// A value that is null is written as (null), while a name that the object lacks keeps its
    /// braces.
    /// </summary>
    [Fact]
    public void LettersSayWhatIsMissing() =>
        Assert.Equal("Ann (null) {City}", StringUtilities.Format("{Name} {Age} {City}", new { Name = "Ann", Age = (int?)null }));

    [Fact]
    public void DeferredCallsKeepTheirTimes()
    {
        var host = new Entity("host").Add<EventExposer>();
        var calls = new List<string>();
        host.Defer(0, () => calls.Add("deferred"));
        host.ExecuteEvery(0.1f, 2, () => calls.Add("every"));
        // ExecuteEvery makes its first call at once, whereas a delay of 0 still waits for a frame.
        // The 30 frames would have room for more calls than two, so the count is what ends them.
        Assert.Equal(["every"], calls);
        Frames(30);
        Assert.Equal(["every", "deferred", "every"], calls);
    }

    private sealed record Place(float X, float Y) : IQuadTreeObject
    {
        public Vector2 GetPositionVector2() => new(X, Y);
    }

    [Fact]
    public void TheQuadTreeFindsWhatStandsInARectangle()
    {
        var tree = new QuadTree<Place>(10, new(-100, -100, 200, 200));
        // Thirty objects on one spot cannot be parted by splitting, so inserting must come to an
        // end regardless and all must be found.
        for (var i = 0; i < 30; i++)
            tree.Insert(new(0, 0));
        tree.Insert(new(50, 50));
        Assert.Equal(30, tree.RetrieveObjectsInArea(new(-1, -1, 2, 2)).Count);
        // The far edge of an area is outside and the near edge inside: 40 to 50 misses the object
        // at 50, and 50 to 51 finds it.
        Assert.Empty(tree.RetrieveObjectsInArea(new(40, 40, 10, 10)));
        Assert.Single(tree.RetrieveObjectsInArea(new(50, 50, 1, 1)));
    }
}
