/*
 * Plays audio sources in a TestLoop and checks the samples that Recording collected. A test builds
 * a source, starts it, advances the loop by whole frames and then measures. A loop frame of 1/50 s
 * yields 960 audio frames, from which many of the expected numbers follow. Where a change needs a
 * moment to take hold, a few frames run before Forget clears the recording.
 */
namespace Vorn.Engine.Tests;

public sealed class SourceTests : IDisposable
{
    private readonly TestLoop _loop = new();
    private readonly Recording _heard = new();

    public void Dispose()
    {
        _heard.Dispose();
        _loop.Dispose();
    }

    private static AudioSource Source(AudioClip clip)
    {
        var source = new Entity("Source").Add<AudioSource>();
        source.Clip = clip;
        return source;
    }

    [Fact]
    public void AScheduledStartIsExactToTheSampleAndTheClipEndsOnTime()
    {
        var source = Source(Recording.Tone(seconds: 0.1f));
        // 0.0500625 × 48,000 = 2403, which lies inside the third loop frame (1920 to 2879), so a
        // start rounded to loop frames would fail.
        source.PlayScheduled(0.0500625);
        _loop.Frames(3);
        Assert.Equal(2403, _heard.FirstSound());
        Assert.True(source.IsPlaying);
        _loop.Frames(5);
        Assert.False(source.IsPlaying);
        // The clip has 0.1 × 48,000 = 4800 samples, so its last one comes 4799 after the first.
        // Eight loop frames cover 7680, past that end at 7202.
        Assert.Equal(2403 + 4799, Enumerable.Range(0, _heard.Frames).Last(i => Math.Abs(_heard.Left(i)) > 1e-4f));
        Assert.Equal(0.16, Sound.Now, 4);
    }

    [Fact]
    public void OneShotsSoundOverTheClipAndLeaveItAlone()
    {
        var source = Source(Recording.Tone(100, strength: 0.1f));
        source.Play();
        source.PlayOneShot(Recording.Tone(2000, 0.1f), 0.5f);
        _loop.Frames(2);
        // Strengths of 0.1 and 0.5 × 0.5 = 0.25 give √(0.1²/2 + 0.25²/2) ≈ 0.19. After 0.1 s only
        // the clip is left, at 0.1/√2 ≈ 0.071.
        Assert.InRange(_heard.Level(0, 0.04), 0.17f, 0.21f);
        _loop.Frames(10);
        Assert.InRange(_heard.Level(0.15, 0.2), 0.065f, 0.075f);
        Assert.Equal("Tone", source.Clip!.Name);
        Assert.InRange(source.TimeSamples, 11_000, 12_000);

        source.Pause();
        _loop.Frames(2);
        _heard.Forget();
        _loop.Frames();
        Assert.Equal(-1, _heard.FirstSound());
        Assert.False(source.IsPlaying);
        source.Play();
        _loop.Frames();
        // Twelve loop frames had played 11,520 samples before the pause; one more makes about
        // 12,480, so Play must resume and not start over.
        Assert.InRange(source.TimeSamples, 12_000, 13_500);
    }

    [Theory]
    [InlineData("free")]
    [InlineData("destroy")]
    [InlineData("other clip")]
    [InlineData("sleep")]
    public void ALostClipFallsSilent(string how)
    {
        var source = Source(Recording.Tone());
        source.Loop = true;
        source.Play();
        _loop.Frames(2);
        switch (how)
        {
            case "free":
                source.Clip!.Free();
                break;
            case "destroy":
                Life.Destroy(source.Clip);
                break;
            case "other clip":
                source.Clip = null;
                break;
            default:
                source.Entity.SetActive(false);
                break;
        }
        _loop.Frames(3);
        _heard.Forget();
        _loop.Frames(3);
        Assert.Equal(-1, _heard.FirstSound());
        Assert.False(source.IsPlaying);
        source.Play();
        // After "other clip" the argument is null, after "free" and "destroy" a clip that is gone;
        // neither may sound or log a line.
        source.PlayOneShot(source.Clip);
        _loop.Frames();
        Assert.Equal(-1, _heard.FirstSound());
        Assert.Empty(_loop.Lines);
    }

    [Fact]
    public void PitchChangesSpeedAndALoopHasNoGap()
    {
        var source = Source(Recording.Tone(100, 0.5f, rate: 44_100));
        (source.Pitch, source.Loop) = (2, true);
        source.Play();
        _loop.Frames(50);
        var rises = Enumerable.Range(1, _heard.Frames - 1).Count(i => _heard.Left(i - 1) < 0 && _heard.Left(i) >= 0);
        // 100 Hz at pitch 2 is heard as 200 Hz, so one second has about 200 rises through zero.
        Assert.InRange(rises, 199, 201);
        // Such a wave of strength 0.5 moves at most 0.5 × 2π × 200 / 48,000 ≈ 0.013 between
        // samples, so a larger step betrays a gap. The clip holds 50 whole periods, so its ends
        // meet.
        Assert.True(Enumerable.Range(1, _heard.Frames - 1).Max(i => Math.Abs(_heard.Left(i) - _heard.Left(i - 1))) < 0.02f);
    }

    [Fact]
    public void AChorusAddsTrailingCopiesAndALowPassTakesTheEdgeOff()
    {
        var click = new AudioClip("Click", 4800, 1, 48_000);
        click.Write([0.5f, 0.5f, 0.5f, 0.5f]);
        var entity = new Entity("Source");
        var chorus = entity.Add<ChorusFilter>();
        var source = entity.Add<AudioSource>();
        source.PlayOneShot(click);
        _loop.Frames(5);
        // Starts at 10 to leave out the click itself, then groups loud samples into windows of 240
        // (5 ms), so that neighbouring samples of one copy count once.
        var echoes = Enumerable.Range(10, 4000).Where(i => Math.Abs(_heard.Left(i)) > 0.2f).Select(i => i / 240).Distinct().ToArray();
        Assert.Equal(3, echoes.Length);

        chorus.Enabled = false;
        entity.Add<LowPassFilter>().CutoffFrequency = 300;
        source.Enabled = false;
        source.Enabled = true;
        _heard.Forget();
        source.PlayOneShot(click);
        _loop.Frames(2);
        Assert.InRange(_heard.Peak, 0.001f, 0.1f);
    }

    [Fact]
    public void PlacedSoundsComeFromTheirSideAndFadeWithDistance()
    {
        new Entity("Ears").Add<AudioListener>();
        var source = Source(Recording.Tone(seconds: 10));
        (source.SpatialBlend, source.Rolloff, source.MaxDistance, source.DopplerLevel) = (1, RolloffMode.Linear, 101, 0);
        source.Transform.Position = new(51, 0, 0);
        source.Play();
        _loop.Frames(5);
        var (left, right) = (_heard.Level(0.02, 0.1), _heard.Level(0.02, 0.1, right: true));
        // The tone's own level is 0.5/√2 ≈ 0.354; at distance 51 the right ear is to get half of
        // it.
        Assert.InRange(right, 0.17f, 0.18f);
        Assert.InRange(left, 0.02f, 0.05f);

        source.Transform.Position = new(0, 0, 200);
        _loop.Frames(2);
        _heard.Forget();
        _loop.Frames(2);
        Assert.Equal(-1, _heard.FirstSound());
        Assert.True(source.IsPlaying);
    }

    [Fact]
    public void MixingAllocatesNothing()
    {
        for (var i = 0; i < 32; i++)
        {
            var source = Source(Recording.Tone(200 + i * 20, 5, 0.02f));
            source.Loop = true;
            source.Play();
        }
        // The recording's growing list would count as allocation, so it stops listening first. The
        // 100 frames that follow let one-time allocations pass before the count begins.
        _heard.Dispose();
        _loop.Frames(100);
        var before = GC.GetAllocatedBytesForCurrentThread();
        _loop.Frames(50);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1000);
    }
}
