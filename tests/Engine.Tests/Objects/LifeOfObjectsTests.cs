/*
 * Pins when component hooks run, how copies are made, and how faults, routines and tasks behave. A
 * Teller writes the name of its entity and the hook into the static list Heard, which the tests
 * compare line by line. Time passes only when a test calls _test.Frames, so what happens at once,
 * such as creation, can be told from what waits for a frame, such as removal. The constructor
 * empties Heard, because the list outlives the instance that xUnit makes for each test.
 */
using System.Collections;
using System.Numerics;

namespace Vorn.Engine.Tests.Objects;

public sealed class LifeOfObjectsTests : IDisposable
{
    private readonly TestLoop _test = new();
    private static readonly List<string> Heard = [];

    public LifeOfObjectsTests() => Heard.Clear();

    public void Dispose() => _test.Dispose();

    private class Teller : Component
    {
        /// <summary>
        /// Both fields matter for copies: a reference into the copied tree is redirected, and a
        /// list is duplicated.
        /// </summary>
        [Authored] public Entity? Friend;
        [Authored] public List<Vector3> Points = [];

        protected internal override void OnCreated() => Tell("created");
        protected internal override void OnEnabled() => Tell("enabled");
        protected internal override void OnStarted() => Tell("started");
        protected internal override void OnStep() => Tell("step");
        protected internal override void OnFrame() => Tell("frame");
        protected internal override void OnLateFrame() => Tell("late");
        protected internal override void OnDisabled() => Tell("disabled");
        protected internal override void OnRemoved() => Tell("removed");
        private void Tell(string what) => Heard.Add($"{Name} {what}");
    }

    private sealed class Thrower : Component
    {
        protected internal override void OnFrame() => throw new InvalidOperationException("broken");
    }

    [Fact]
    public void HooksRunInOrderFromCreationToRemoval()
    {
        var parent = new Entity("a");
        parent.SetActive(false);
        parent.Add<Teller>();
        new Entity("b", parent.Transform).Add<Teller>();
        // On an inactive entity not even OnCreated runs.
        Assert.Empty(Heard);

        parent.SetActive(true);
        // Everything below the entity is created before anything is enabled, parents first.
        Assert.Equal(["a created", "b created", "a enabled", "b enabled"], Heard);

        Heard.Clear();
        _test.Frames();
        // Each phase passes through all components before the next begins, and starting comes
        // before the first step.
        Assert.Equal(["a started", "b started", "a step", "b step", "a frame", "b frame", "a late", "b late"], Heard);

        Heard.Clear();
        Life.Destroy(parent);
        // Destroy only marks the entity; it stays alive until the next frame.
        Assert.True(Life.Alive(parent));
        _test.Frames();
        Assert.False(Life.Alive(parent));
        // Looks at the last four lines only, whatever else the frame may have told before them.
        Assert.Equal(["a disabled", "b disabled", "a removed", "b removed"], Heard[^4..]);
    }

    [Fact]
    public void ACopyPointsIntoItselfAndWakesInItsPlace()
    {
        // Asleep, the template tells nothing, so every line in Heard comes from the copy.
        var template = Entity.CreateAsleep("lamp");
        var bulb = Entity.CreateAsleep("bulb", template.Transform);
        var teller = (Teller)template.Add(typeof(Teller));
        teller.Friend = bulb;
        teller.Points.Add(Vector3.One);

        // Given a component, this copies its whole entity with the children and returns the
        // matching component of the copy.
        var copy = Life.Instantiate(teller, new Vector3(1, 2, 3), Quaternion.Identity);

        Assert.Equal("bulb", copy.Friend!.Name);
        Assert.NotSame(bulb, copy.Friend);
        Assert.Same(copy.Transform, copy.Friend.Transform.Parent);
        // The bulb has no offset of its own, so it stands where its parent was placed.
        Assert.Equal(new Vector3(1, 2, 3), copy.Friend.Transform.Position);
        Assert.NotSame(teller.Points, copy.Points);
        Assert.Equal(teller.Points, copy.Points);
        Assert.Equal(["lamp created", "lamp enabled"], Heard);
    }

    [Fact]
    public void AFaultyComponentStopsNobodyElse()
    {
        new Entity("bad").Add<Thrower>();
        new Entity("good").Add<Teller>();
        var waiting = Routine.Run(WaitForNothing());
        _test.Frames();
        Assert.Contains("good frame", Heard);
        Assert.Contains(_test.Lines, line => line.Kind == LogKind.Exception && line.Message == "InvalidOperationException: broken");
        // An exception in the condition ends the routine; it does not wait forever.
        Assert.True(waiting.IsDone);

        static IEnumerator WaitForNothing()
        {
            yield return Wait.For(() => throw new InvalidOperationException("nothing comes"));
        }
    }

    [Fact]
    public void RoutinesStepFrameByFrameAndEndWithTheirEntity()
    {
        var host = new Entity("host").Add<Teller>();
        var said = new List<string>();
        host.Start(Outer());
        // Start runs the routine at once up to the first real wait. The nested routine ends
        // without waiting, so it costs no frame.
        Assert.Equal(["begin", "inner"], said);
        _test.Frames();
        Assert.Equal("second", said[^1]);
        // Three frames are too short for the wait of 0.1 s, and two more complete it.
        _test.Frames(3);
        Assert.Equal("second", said[^1]);
        _test.Frames(2);
        Assert.Equal("after 0.1 s", said[^1]);
        // Switching the entity off ends its routines for good, and switching it on again does not
        // resume them. The finally block still runs, so "ended" is said and "never" is not.
        host.Entity.SetActive(false);
        host.Entity.SetActive(true);
        _test.Frames(3);
        Assert.Equal("ended", said[^1]);

        IEnumerator Outer()
        {
            try
            {
                said.Add("begin");
                yield return Inner();
                yield return null;
                said.Add("second");
                yield return Wait.Seconds(0.1f);
                said.Add("after 0.1 s");
                yield return null;
                said.Add("never");
            }
            finally
            {
                said.Add("ended");
            }
        }

        IEnumerator Inner()
        {
            said.Add("inner");
            yield break;
        }
    }

    [Fact]
    public async Task TasksComeBackToTheMainThreadOnTheLoopsClock()
    {
        var waited = Wait();
        _test.Frames(3);
        Assert.False(waited.IsCompleted);
        // One frame of 10 s carries the loop's clock past the delay without waiting in real time.
        // The frame after it gives the continuation its turn on the main thread.
        _test.Frames(1, seconds: 10);
        _test.Frames();
        // The 30 s are only a guard against hanging; the value says whether the task went on on
        // the main thread.
        Assert.True(await waited.WaitAsync(TimeSpan.FromSeconds(30)));

        static async Task<bool> Wait()
        {
            await Frames.Delay(10_000);
            return MainThread.IsCurrent;
        }
    }

    /// <summary>
    /// The angles are compared as plain numbers, so 330 must not come back as -30. At a pitch of 90
    /// yaw and roll turn about the same axis, and the whole turn has to be read as yaw.
    /// </summary>
    [Theory]
    [InlineData(30, 200, 10)]
    [InlineData(330, 0, 350)]
    [InlineData(90, 45, 0)]
    public void AnglesReadBackAsWritten(float pitch, float yaw, float roll)
    {
        var read = Angles.FromRotation(Angles.ToRotation(pitch, yaw, roll));
        Assert.True(Vector3.Distance(new(pitch, yaw, roll), read) < 0.05f, $"{read}");
    }
}
