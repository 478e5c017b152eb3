/*
 * Checks how the game's music and its mixer react to menus, word games, races, story scenes and
 * volume settings. Tests call Music, which steers the playlists and the parameters of GameMixer,
 * let frames pass for the fades, and then read volumes and song names or measure the loudness with
 * Listen. Mixer and playlists are shared, so a step starts from what the one before has left.
 * Where a test expects no complaint, it also demands that nothing was logged.
 */
namespace Vorn.Core.Tests;

public sealed class MusicTests : SoundStage
{
    /// <summary>
    /// Gives both controllers the square's music, so that a race has something to take over from.
    /// </summary>
    private static void PlaySquare()
    {
        Playlists.StartPlaylist("Active", "Active", "square");
        Playlists.StartPlaylist("Calm", "Calm", "square");
    }

    /// <summary>
    /// Null when the controller has no song, which is how a test sees that a race's music has
    /// ended.
    /// </summary>
    private static string? SongOf(string controller) => Playlists.Find(controller)!.CurrentSong?.Name;

    [Fact]
    public void TheWorldIsMuffledInMenusAndWordGamesAndComesBack()
    {
        var mixer = Content.Get<AudioMixer>("GameMixer");
        var waves = new Entity("Waves").Add<AudioSource>();
        (waves.Clip, waves.Loop, waves.Output) = (Content.Get<AudioClip>("wind/rush"), true, Content.Get<MixerGroup>("World"));
        // A looping sound sent through the World group gives a steady level to measure, whatever
        // the music does.
        waves.Play();
        Music.World();
        Frames(60);
        // The level with nothing muffled. Later results are divided by it, so the limits are
        // shares: 0.3 means at most 30 percent of the open world.
        var open = Listen(2);
        foreach (var (mix, leave, most) in new (Action, Action, float)[]
        {
            (Music.InMenu, Music.ExitMenu, 0.3f),
            (Music.PnS, Music.World, 0.2f),
            (Music.WorldMuted, Music.WorldUnMuted, 0.0001f),
            (Music.FocusSequence, Music.FocusSequenceEnd, 0.25f),
        })
        {
            mix();
            // The mix fades in, so listening sooner would measure the way down and not the level
            // reached.
            Frames(110);
            Assert.InRange(Listen(2) / open, 0, most);
            leave();
            Frames(60);
            // Leaving must restore the level before the next pair begins, or that pair would start
            // from a world already muffled.
            Assert.InRange(Listen(2) / open, 0.8f, 1.25f);
        }
        Assert.True(mixer.TryGetFloat("DistanceDucking", out var ducking) && ducking == 0);
        Assert.Empty(Lines.Select(line => line.Message));
    }

    [Fact]
    public void ARaceTakesTheMusicAndANewOneKeepsItsOwn()
    {
        PlaySquare();
        Frames(10);
        Assert.InRange(Listen(1), 0.01f, 0.2f);
        Music.Race();
        Frames(30);
        // Opening and closing a menu in the middle of a race must not hand the music back to the
        // calm playlist.
        Music.InMenu();
        Music.ExitMenu();
        Frames(30);
        Assert.Equal(("Race", 1f, 0f), (SongOf("Other"), Playlists.Find("Other")!.Volume, Playlists.Find("Calm")!.Volume));

        // The next race begins while the last one still fades: nothing may stop its music.
        Music.EndRace();
        Frames(5);
        Music.Race();
        // 350 frames are long enough for anything left over from the first EndRace to take effect.
        // The second race must still play at full volume.
        Frames(350);
        Assert.Equal(("Race", 1f, 0f), (SongOf("Other"), Playlists.Find("Other")!.Volume, Playlists.Find("Calm")!.Volume));
        Music.EndRace();
        Frames(500);
        Assert.Equal((null, 1f), (SongOf("Other"), Playlists.Find("Calm")!.Volume));

        // Aborting when no race is on must leave nothing behind that could silence the quiz
        // started next.
        Music.AbortRace();
        Music.Quiz();
        Frames(110);
        Assert.Equal("Quiz", Playlists.Find("Other")!.CurrentPlaylist!.Name);
    }

    [Fact]
    public void MusicStepsBackNearCertainThingsAndForgetsLostOnes()
    {
        var mixer = Content.Get<AudioMixer>("GameMixer");
        // Distance is measured from the pawn. Pawn and lock both stand at the origin, so the lock
        // is as near as can be.
        Fill(Music, ("_pawn", new Entity("Pawn")));
        var locked = new Entity("Lock");
        Music.RegisterDuckingObject(new() { MusicDuckingDistance = 10, Transform = locked.Transform });
        // The second object has a distance of 0, a reach of nothing, and must not disturb the
        // ducking by the first.
        Music.RegisterDuckingObject(new() { MusicDuckingDistance = 0, Transform = locked.Transform });
        Frames(320);
        Assert.True(mixer.TryGetFloat("DistanceDucking", out var near) && near < -59);
        // The object is destroyed without being unregistered, so the music has to notice by itself
        // and bring the ducking back to 0.
        Destroy(locked);
        Frames(320);
        Assert.True(mixer.TryGetFloat("DistanceDucking", out var gone) && gone == 0);
    }

    [Fact]
    public void ParametersFadeEvenlyToTheEyeOrToTheEar()
    {
        var mixer = Content.Get<AudioMixer>("GameMixer");
        mixer.SetFloat("MusicVolume", -80);
        Music.FadeToParameterSetting(new("MusicVolume", 0, logScale: true), 1);
        // Straight after the call the value must still be far down: the fade starts from -80 and
        // does not jump.
        Assert.True(mixer.TryGetFloat("MusicVolume", out var first) && first < -50);
        Frames(25);
        mixer.TryGetFloat("MusicVolume", out var half);
        // Halfway the amplitude is 0.5, which is 20 * log10(0.5), about -6 dB. A fade even in
        // decibels would stand at -40.
        Assert.InRange(half, -7, -5);
        Frames(26);
        mixer.TryGetFloat("MusicVolume", out var end);
        Assert.Equal(0, end);
        Music.FadeExposedParameter("Nothing", 0, 1, false);
        Assert.Equal("Tried to set Nothing but parameter wasn't found", Lines.Single().Message);
    }

    [Fact]
    public void AMisspeltParameterIsNamedWithTheOneThatIsMeant()
    {
        Assert.Null(new ParameterSetting("CalmVolume", 0, logScale: true).FindFault());
        Assert.Equal("GameMixer has no parameter ClamVolume; there is CalmVolume.", new ParameterSetting("ClamVolume", 0, logScale: true).FindFault());
        var settings = Content.Get<AudioSettingsConfig>("AudioSettings");
        Assert.Null(settings.FindFault());
        // Here the mixer's own parameter is renamed, so a setting that was right a moment ago
        // becomes the one at fault.
        Content.Get<AudioMixer>("GameMixer").Parameters.Single(parameter => parameter.Name == "MusicVolume").Name = "MusicVolum";
        Assert.Equal("GameMixer has no parameter MusicVolume; there is MusicVolum.", settings.FindFault());
    }

    [Fact]
    public void MusicOfAStoryGoesOnToItsNextStageOnTheBeat()
    {
        var (first, second, turn) = (Stage("Stage1"), Stage("Stage2"), Stage("Turn"));
        var story = new Entity("Story");
        // The player stays asleep until its sources, faders and items are filled in.
        story.SetActive(false);
        var player = story.Add<HorizontalRemixPlayer>();
        Fill(player, ("_playOnStart", false), ("_stingerSource", turn),
            ("_source1", first), ("_fader1", first.Get<AudioFader>()), ("_source2", second), ("_fader2", second.Get<AudioFader>()),
            ("_items", new List<HorizontalRemixItem>
            {
                new() { music = Content.Get<AudioClip>("music/menu"), lengthInBeats = 80, loop = true },
                new() { music = Content.Get<AudioClip>("music/quiz"), lengthInBeats = 80, loop = true, stinger = new() { music = Content.Get<AudioClip>("music/word_win"), preroll = 2 } },
            }));
        story.SetActive(true);
        Fill(Music, ("_cutscenes", new HorizontalRemixMapping[] { new() { key = "Story", player = player } }));
        Frames();
        Music.StartFTUEMusic("Story");
        var start = Sound.Now;
        Frames(100);
        Music.AdvanceFTUEMusic("Story");
        // A key without a mapping must be passed over: nothing may be logged, and the story
        // already running goes on.
        Music.AdvanceFTUEMusic("Nobody");
        // The next clip is already in the second source while the first still plays.
        Assert.Equal("quiz", second.Clip!.Name);
        // 100 beats a minute, a change every four of them; the two beats that lead in no longer fit before the first.
        FramesUntil(() => second.TimeSamples > 0, 300);
        // Now minus the time already played gives the moment the clip began. A beat lasts 0.6 s,
        // so changes fall at 2.4 s and 4.8 s. The lead-in of two beats (1.2 s) would have had to
        // start at 1.2 s for the first, but the call came after 2 s.
        Assert.Equal(4.8, Sound.Now - start - second.PlayTime, 0.001);
        Frames(50);
        // The first stage needs 0.6 s, or 30 frames, to fade out, so 50 are enough.
        Assert.False(first.Get<AudioFader>()!.FadedIn);
        Assert.Empty(Lines.Select(line => line.Message));

        static AudioSource Stage(string name)
        {
            var stage = new Entity(name);
            stage.SetActive(false);
            var source = stage.Add<AudioSource>();
            Fill(stage.Add<AudioFader>(), ("_audioSource", source), ("_fadeInTime", 0.1f), ("_fadeOutTime", 0.6f));
            stage.SetActive(true);
            return source;
        }
    }

    [Fact]
    public void VolumeSettingsSurviveARestart()
    {
        // From the first frame on, what is awaited comes back to this loop.
        Frames();
        var folder = Directory.CreateTempSubdirectory();
        DataFolder.Use(folder.FullName);
        var config = Content.Get<AudioSettingsConfig>("AudioSettings");
        var mixer = Content.Get<AudioMixer>("GameMixer");
        var settings = new AudioSettingsController(config, new("AudioSettings"));
        Assert.Equal(1, settings.GetMixerVolume(MixerType.Music));
        // Merely creating the controller must already store the volumes, before any of them is
        // set.
        Assert.True(Preferences.Has("audioSettingVoiceVolume"));
        settings.SetVolume(MixerType.Music, 0);
        settings.SetVolume(MixerType.Voice, 1.5f);
        // Volume 0 has no finite value in decibels, so the mixer gets its floor of about -80
        // instead.
        Assert.True(mixer.TryGetFloat("MusicVolume", out var silent) && silent <= -79.9f);

        // The mixer is opened again by hand, so the silence checked at the end can come only from
        // the new controller applying the stored volume.
        mixer.SetFloat("MusicVolume", 0);
        DataFolder.Use(folder.FullName);
        Assert.Equal((0, 1.5f), (new AudioSettingsController(config, new("AudioSettings")).GetMixerVolume(MixerType.Music), settings.GetMixerVolume(MixerType.Voice)));
        Assert.True(mixer.TryGetFloat("MusicVolume", out silent) && silent <= -79.9f);
        folder.Delete(recursive: true);
    }
}
