/*
 * Checks by measuring the output how mixer groups, snapshots, ducking and playlists shape the
 * sound. Tones of known strength play through a small tree, Master above Music and Voice, while a
 * Recording listens. LevelOfNext discards what was heard, runs some frames and measures them
 * alone. Changes need a few frames to settle, so tests usually let some pass before they measure.
 */
namespace Vorn.Engine.Tests;

public sealed class MixerTests : IDisposable
{
    private readonly TestLoop _loop = new();
    private readonly Recording _heard = new();
    private readonly MixerGroup _master = new() { Name = "Master" };
    private readonly MixerGroup _music;
    private readonly MixerGroup _voice;

    /// <summary>
    /// The two groups are created here because a field initializer can't refer to another instance
    /// field such as the master.
    /// </summary>
    public MixerTests()
    {
        _music = new() { Name = "Music", Parent = _master };
        _voice = new() { Name = "Voice", Parent = _master };
    }

    public void Dispose()
    {
        // The recording ends before the loop it listens to is closed.
        _heard.Dispose();
        _loop.Dispose();
    }

    private static AudioSource Play(MixerGroup group, float hertz = 440)
    {
        var source = new Entity("Source").Add<AudioSource>();
        (source.Clip, source.Output, source.Loop) = (Recording.Tone(hertz, 1, 0.4f), group, true);
        source.Play();
        return source;
    }

    private float LevelOfNext(int frames)
    {
        _heard.Forget();
        _loop.Frames(frames);
        // 50 frames make a second, so 10 frames are measured over 0.2 seconds.
        return _heard.Level(0, frames / 50.0);
    }

    [Fact]
    public void ParametersAddUpAlongTheTreeAndSnapshotsBlend()
    {
        var muted = new MixerSnapshot { Name = "Muted", Levels = [new() { Group = _music, Volume = -80 }] };
        var dull = new MixerSnapshot { Name = "Dull", Levels = [new() { Group = _music, Cutoff = 500 }] };
        var mixer = AudioMixer.Create(
            [_master, _music],
            [new() { Name = "MasterVolume", Group = _master }, new() { Name = "MusicVolume", Group = _music }],
            [muted, dull]);
        Play(_music, 4000);
        var full = LevelOfNext(10);
        // A sine with a peak of 0.4 has a level of 0.4 / √2, about 0.283.
        Assert.InRange(full, 0.28f, 0.285f);

        Assert.True(mixer.SetFloat("MasterVolume", -6.02f) && mixer.SetFloat("MusicVolume", -6.02f));
        Assert.False(mixer.SetFloat("Nothing", 0) || mixer.TryGetFloat("Nothing", out _));
        _loop.Frames();
        // -6.02 decibels halve the level. Master and Music both apply it, which leaves a quarter.
        Assert.Equal(full / 4, LevelOfNext(10), 0.002f);
        mixer.SetFloat("MasterVolume", 0);
        mixer.SetFloat("MusicVolume", 0);

        muted.TransitionTo(1);
        _loop.Frames(10);
        // After 0.2 to 0.3 of the way to -80 decibels the volume is near -20, a tenth of the full
        // level. Blending the plain factors instead would still leave about three quarters.
        Assert.InRange(LevelOfNext(5), full / 15, full / 5);
        dull.TransitionTo(0.2f);
        _loop.Frames(15);
        // The tone of 4000 Hz lies three octaves above the cutoff, so a little of it remains. That
        // the level isn't zero also shows that the volume came back from the muted snapshot.
        Assert.InRange(LevelOfNext(10), full / 100, full / 20);
        muted.TransitionTo(0);
        _loop.Frames(3);
        Assert.Equal(0, LevelOfNext(5), 1e-4f);
    }

    [Fact]
    public void MusicStepsBackWhileAVoiceIsHeardThroughTheSend()
    {
        (_music.DuckedBy, _music.DuckingDepth) = (_voice, 12);
        var mixer = AudioMixer.Create(
            [_master, _music, _voice],
            [new() { Name = "Send", Group = _music, Property = MixerProperty.DuckingSend, Value = -80 }, new() { Name = "VoiceVolume", Group = _voice }]);
        var music = Play(_music);
        var voice = Play(_voice);
        _loop.Frames(30);
        // Both tones are equal and in step, so their peaks add up: twice 0.283. With the send at
        // -80 the voice doesn't press the music down.
        Assert.Equal(0.566f, LevelOfNext(10), 0.01f);
        mixer.SetFloat("Send", 0);
        _loop.Frames(30);
        // A depth of 12 decibels leaves about a quarter of the music beside the whole voice, hence
        // 1.25 times one tone.
        Assert.Equal(0.283f * 1.25f, LevelOfNext(10), 0.01f);
        voice.Stop();
        // The music gets three seconds to rise again after the voice has ended.
        _loop.Frames(150);
        Assert.Equal(0.283f, LevelOfNext(10), 0.01f);
        Assert.True(music.IsPlaying);
    }

    [Fact]
    public void PlaylistsBlendFromSongToSongAndKeepControllersInStep()
    {
        var player = new Entity("Music").Add<PlaylistPlayer>();
        player.CrossFadeTime = 0.5f;
        Playlist List(string name) => new()
        {
            Name = name,
            Songs = [new() { Name = "square", Clip = Recording.Tone(500) }, new() { Name = "beach", Clip = Recording.Tone(700) }],
        };
        player.SetUp([new() { Name = "Active" }, new() { Name = "Calm" }], [List("Active"), List("Calm")]);

        player.StartPlaylist("Active", "Active", "beach");
        player.StartPlaylist("Calm", "Calm", "beach");
        _loop.Frames(10);
        var start = _heard.FirstSound();
        // One song peaks at 0.5. A sum of 1 at the very first sound means that both controllers
        // began together; had one come later, only 0.5 would be heard there.
        Assert.Equal(1, _heard.Left(start), 0.1f);
        Assert.Equal("beach", player.Find("Calm")!.CurrentSong!.Name);

        player.FadeToVolume("Calm", 0, 0.2f);
        player.TriggerClip("Active", "square");
        // 0.8 seconds outlast both the fade of 0.2 and the cross-fade of 0.5, so one song is left
        // at 0.5 / √2 = 0.354.
        _loop.Frames(40);
        Assert.Equal(0.354f, LevelOfNext(10), 0.01f);
        Assert.Equal(("Active", "square"), (player.Find("Active")!.CurrentPlaylist!.Name, player.Find("Active")!.CurrentSong!.Name));

        player.StopAll();
        _loop.Frames(10);
        Assert.Equal(0, LevelOfNext(5), 0.01f);
        Assert.Null(player.Find("Active")!.CurrentSong);
        // Asked without warnings, as the log has to be empty in the next line.
        Assert.Null(player.Find("Other", warns: false));
        Assert.Empty(_loop.Lines);
    }

    [Theory]
    [InlineData("volume")]
    [InlineData("place")]
    [InlineData("pitch")]
    public void ASourceWithoutANumberSilencesOnlyItself(string what)
    {
        // The cutoff puts a filter into the group. A filter carries earlier values on, so a single
        // NaN that got into it could silence later sources as well.
        _ = AudioMixer.Create([_master, _music], [new() { Name = "Cutoff", Group = _music, Property = MixerProperty.Cutoff, Value = 500 }]);
        new Entity("Ears").Add<AudioListener>();
        var source = Play(_music);
        var level = LevelOfNext(10);
        if (what == "volume")
            source.Volume = float.NaN;
        else if (what == "pitch")
            source.Pitch = float.NaN;
        else
            (source.SpatialBlend, source.Transform.Position) = (1, new(float.NaN));
        Assert.Equal(0, LevelOfNext(5), 0.01f);
        // A new source in the same group must reach the former level, which shows that nothing of
        // the NaN stayed behind.
        Play(_music);
        _loop.Frames(5);
        Assert.Equal(level, LevelOfNext(10), 0.01f);
    }
}
