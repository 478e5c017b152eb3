/*
 * Drives tweens and sequences with a TestLoop and checks values, lifetimes and callbacks. To makes
 * linear tweens of the field _value, and callbacks write words into _calls, so that one list shows
 * what fired, how often and in which order. With frames of 0.1 s the expected values follow from
 * counting: five frames take a one-second tween from 0 to 10 as far as 5.
 */
using System.Numerics;

namespace Vorn.Engine.Tests;

public sealed class TweenTests : IDisposable
{
    private readonly TestLoop _test = new();
    private readonly List<string> _calls = [];
    private float _value;

    public void Dispose() => _test.Dispose();

    private ValueTween To(float to, float seconds, object? target = null) => Tweens.Value(target, "value", () => _value, value => _value = value, to, seconds).Eased(Ease.Linear);

    [Fact]
    public void RunsPausesRepeatsAndReports()
    {
        var tween = To(10, 1).OnComplete(() => _calls.Add("done")).OnKill(() => _calls.Add("killed")).Repeat(2).Pause();
        _test.Frames(5);
        Assert.Equal((0, false, true), (_value, tween.IsPlaying, tween.IsAlive));
        tween.Play();
        _test.Frames(5, 0.1f);
        Assert.Equal(5, _value, 0.001f);
        _test.Frames(14, 0.1f);
        // Repeat(2) makes two runs of one second, 20 frames in all. After 5 + 14 the tween stands
        // at 1.9 s, just short of its end.
        Assert.Empty(_calls);
        _test.Frames(1, 0.1f);
        Assert.Equal((10, false, "done"), (_value, tween.IsAlive, Assert.Single(_calls)));
        // The tween has already ended, so this must not add "killed" after "done".
        tween.Kill();
        Assert.Single(_calls);
    }

    [Fact]
    public void KillKeepsValuesAndIsSilentCompleteJumpsToTheEnd()
    {
        var killed = To(10, 1).OnComplete(() => _calls.Add("done")).OnKill(() => _calls.Add("killed"));
        _test.Frames(5, 0.1f);
        killed.Kill();
        _test.Frames(20, 0.1f);
        Assert.Equal(5, _value, 0.001f);
        // Starts from the 5 that the killed tween left and reaches 10 without a frame being run.
        To(10, 1).OnComplete(() => _calls.Add("done")).Complete();
        Assert.Equal(10, _value);
        Assert.Equal(["killed", "done"], _calls);
    }

    [Fact]
    public void ASequenceKeepsItsOrderHoweverLongTheFrame()
    {
        // The sequence lasts 3 s. Frames of 0.1 s step through it, one of 2.05 s leaps over the
        // first tween and the wait together, and one of 10 s covers everything. "waited 1" proves
        // that the last tween has not moved the value before the callback reads it.
        foreach (var frame in new[] { 0.1f, 2.05f, 10 })
        {
            _value = 0;
            _calls.Clear();
            var sequence = new Sequence().Append(() => _calls.Add($"start {_value}")).Append(To(1, 1).OnComplete(() => _calls.Add("one"))).Wait(1)
                .Append(() => _calls.Add($"waited {_value}")).Append(To(3, 1)).OnComplete(() => _calls.Add($"end {_value}"));
            for (var i = 0; i < 100 && sequence.IsAlive; i++)
                _test.Frames(1, frame);
            Assert.Equal(["start 0", "one", "waited 1", "end 3"], _calls);
        }
    }

    [Fact]
    public void TheNewerTweenOfAPropertyWinsAndTargetsTakeTheirTweensAlong()
    {
        var thing = new Entity("thing").Transform;
        var older = thing.TweenLocalPosition(new Vector3(10, 0, 0), 2).OnComplete(() => _calls.Add("older"));
        var scale = thing.TweenScale(2, 0.5f);
        _test.Frames(2, 0.1f);
        thing.TweenLocalPosition(Vector3.Zero, 0.5f);
        _test.Frames(30, 0.1f);
        Assert.Equal((Vector3.Zero, new Vector3(2), false), (thing.LocalPosition, thing.LocalScale, older.IsAlive));

        thing.TweenScale(1, 1).OnComplete(() => _calls.Add("scaled"));
        new Sequence().Append(thing.TweenLocalPosition(Vector3.One, 0.4f)).Append(() => _calls.Add("moved"));
        Tweens.After(0.5f, () => _calls.Add("after"), thing);
        _test.Frames(1, 0.1f);
        // After 0.1 s none of the three is due (1, 0.4 and 0.5 s), so an entry in _calls could
        // only come from a callback that outlived its target.
        Life.Destroy(thing.Entity);
        _test.Frames(30, 0.1f);
        Assert.Empty(_calls);
        Assert.Empty(_test.Lines);
    }

    [Fact]
    public void EveryEaseGoesFromStartToEndWithoutAJump()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            // The range goes by the numeric values of the enum, so it depends on the order of its
            // members.
            if (ease is >= Ease.Flash and <= Ease.InOutFlash)
                continue;
            var before = 0f;
            for (var share = 0f; share <= 1; share += 0.001f)
            {
                var now = Eases.Evaluate(ease, share);
                Assert.True(MathF.Abs(now - before) < 0.07f, $"{ease} jumps at {share}");
                before = now;
            }
            // Adding up 0.001 in floats may miss exactly 1, so the end is checked by itself.
            Assert.Equal(1, Eases.Evaluate(ease, 1), 0.001f);
        }
        Assert.True(Eases.Evaluate(Ease.OutBack, 0.7f) > 1.05f);
        Assert.Equal(0.25f, Eases.Evaluate(Ease.InQuad, 0.5f), 0.001f);
    }
}
