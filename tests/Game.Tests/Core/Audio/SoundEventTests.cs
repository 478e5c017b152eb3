/*
 * Plays sound events on a hand-stepped loop and checks what is heard, at what pitch and level, and
 * when a play is refused. SoundStage supplies the content, the players and the listening. Time
 * passes only through Frames and Listen, at a fiftieth of a second per frame by default, so a
 * frame count here is a length of time: 25 frames are half a second. Many checks hang on whether a
 * clip has already run out by then, so clip lengths and frame counts must be changed together.
 */
using Vorn.Engine.Tests;

namespace Vorn.Core.Tests;

public sealed class SoundEventTests : SoundStage
{
    private static AudioClipEntry Entry(AudioEvent audioEvent, params AudioClip[] clips) => new() { Event = audioEvent, Clips = [.. clips] };

    private static int Sounding(AudioClipPlayer player) => player.Entity.GetAll<AudioSource>().Count(source => source.IsPlaying);

    [Fact]
    public void EveryAuthoredEventIsHeard()
    {
        var groups = Content.GetAll<AudioGroupConfig>().ToArray();
        // An event counts as heard once one group yields a clip of some length for it. Names are
        // compared with an empty list so that a failure names the silent events.
        var silent = Content.GetAll<AudioEvent>()
            .Where(known => !groups.Any(group => group.GetClipForEvent(known) is { HasClip: true } entry && entry.GetNextClip() is { Length: > 0 }));
        Assert.Empty(silent.Select(known => known.Name));
        Assert.StartsWith("nobody hears it", new AudioEvent { Name = "TellNobody" }.FindFault());
        Event("InterfaceClick").PlayOneShot();
        Assert.InRange(Listen(0.06f), 0.02f, 0.3f);
        Assert.Empty(Lines.Select(line => line.Message));
    }

    [Fact]
    public void RepeatsAreKeptApartAndClipsTakeTurns()
    {
        var player = Player();
        var clips = new[] { Recording.Tone(seconds: 0.05f), Recording.Tone(seconds: 0.05f), Recording.Tone(seconds: 0.05f) };
        var entry = Entry(new AudioEvent { Name = "Tap" }, clips);
        player.PlayOneShot(entry);
        // The first play takes clips[1] and leaves Index at 2.
        Assert.Equal(2, entry.Index);
        Assert.Same(clips[1], player.Get<AudioSource>()!.Clip);
        // A tenth of a second outlasts the clip of 0.05 seconds, so the silence after the next
        // play means that it was refused, not that it is hidden behind the old sound.
        Frames(5);
        player.PlayOneShot(entry);
        Assert.Equal(0, Sounding(player));
        // The refused play has still used up its turn: Index went from 2 round to 0.
        Assert.Equal(0, entry.Index);
        // With these six frames 0.22 seconds have passed since the first play, and the event may
        // sound again.
        Frames(6);
        player.PlayOneShot(entry);
        Assert.Equal(1, Sounding(player));
        // The later play took the source that was already there instead of adding a second.
        Assert.Single(player.Entity.GetAll<AudioSource>());
    }

    [Fact]
    public void ACapCountsTheWholeProcessAndTwinsStartApart()
    {
        var capped = new AudioEvent { Name = "Bump", CapConcurrent = true, MaxConcurrent = 2 };
        var entry = new AudioClipEntry { Event = capped, Clip = Recording.Tone(seconds: 0.5f) };
        var players = new[] { Player(), Player(), Player() };
        Frames();
        foreach (var player in players)
            player.PlayOneShot(entry);
        // Three players share the event and its limit of 2, so the third is refused although it
        // plays nothing itself.
        Assert.Equal([1, 1, 0], players.Select(Sounding));
        // The second copy starts a hundredth of a second later: two in step sound hollow.
        Frames(2);
        var places = players.Take(2).Select(player => player.Get<AudioSource>()!.TimeSamples).ToArray();
        // 480 samples are a hundredth of a second at 48,000 a second; the first copy is ahead by
        // that much.
        Assert.Equal(480, places[0] - places[1]);
        // After 22 frames, 0.44 seconds, both tones of half a second still sound and hold their
        // places. Six frames later, at 0.56 seconds, both have ended and the third player gets in.
        Frames(20);
        players[2].PlayOneShot(entry);
        Assert.Equal(0, Sounding(players[2]));
        Frames(6);
        players[2].PlayOneShot(entry);
        Assert.Equal(1, Sounding(players[2]));
    }

    [Fact]
    public void AnEventFadesKeepsItsLevelsAndAnswersMinusOneWhenUnknown()
    {
        var player = Player();
        var rolling = new AudioEvent { Name = "Rolling" };
        Assert.Equal((-1, -1), (player.GetVolumeForEvent(rolling), player.GetPitchForEvent(rolling)));
        player.PlayOneShot(new() { Event = rolling, Clip = Recording.Tone(), Looping = true, Pitch = 1.1f });
        player.SetPitchForEvent(rolling, 0.2f);
        player.SetVolumeForEvent(rolling, 0.5f);
        // The pitch set for an event is added to that of its entry: 1.1 + 0.2 = 1.3.
        Assert.Equal(1.3f, player.GetPitchForEvent(rolling), 3);
        player.FadeOutEvent(rolling, 0.2f, stopAfterFade: true);
        // Five frames are half of the fade of 0.2 seconds, so 0.5 has come down to 0.25. One frame
        // moves the level by 0.05, and the tolerance of 0.06 leaves room for one frame more or
        // less.
        Frames(5);
        Assert.Equal(0.25f, player.GetVolumeForEvent(rolling), 0.06f);
        Frames(8);
        Assert.Equal(0, Sounding(player));
        // A stopped event stays known with volume 0, unlike one never played, which answers -1.
        Assert.Equal(0, player.GetVolumeForEvent(rolling));
    }

    [Fact]
    public void AGroupInFrontRedefinesAnEventWhileItIsThere()
    {
        var own = new AudioGroupConfig { Name = "Own", Clips = [new() { Event = Event("InterfaceClick"), Clip = Recording.Tone() }] };
        var manager = UIAudioManager.Instance!;
        manager.AddAudioGroupOverride(own);
        Assert.Equal("Tone", Event("InterfaceClick").GetClip()!.Clip!.Name);
        manager.RemoveAudioGroupOverride(own);
        // The override's entry fills only Clip, so a filled Clips shows that the authored entry
        // answers again.
        Assert.NotEmpty(Event("InterfaceClick").GetClip()!.Clips);

        manager.PlayOneShotEvent(Event("InterfaceBanner"), interruptGroup: false);
        Assert.True(Listen(0.5f) > 0.01f);
        // The banner is silenced by naming the click: the whole group of the given event stops,
        // not just that event.
        manager.StopGroupOfAudioEvent(Event("InterfaceClick"));
        Frames(2);
        Assert.Equal(0, Listen(0.2f));

        // A second set of sounds comes with another scene and goes again.
        Instantiate(Content.Template("sound/Sound"));
        Frames(2);
        Assert.Same(manager, UIAudioManager.Instance);
        Assert.Single(FindAll<UIAudioManager>());
        Assert.Empty(Lines.Select(line => line.Message));
    }

    [Fact]
    public void SwitchesClickBothWaysAnEmptyBagRefusesAndABarHumsWhileItFills()
    {
        string[] Heard() => [.. FindAll<AudioSource>().Where(source => source.IsPlaying).Select(source => source.Clip!.Name)];
        var button = Instantiate(Content.Template("interface/Button")).Get<VornButton>()!;
        Frames(2);
        // As before every other game or race that it serves.
        button.onClick.RemoveAll();
        button.Press();
        Assert.Single(Heard());
        // The 0.6 seconds between steps let the last sound run out, since Heard lists all that
        // plays at that moment.
        Frames(30);
        var toggle = Instantiate(Content.Template("family/SwitchRow")).GetInChildren<Toggle>()!;
        Frames(2);
        toggle.IsOn = true;
        Assert.Equal(["toggle_on"], Heard());
        Frames(30);
        toggle.IsOn = false;
        Assert.Equal(["toggle_off"], Heard());
        Frames(30);
        Instantiate(Content.Get<FoodDesktopHotkey>("interface/FoodHotkey")).FlashNotEnoughFood();
        Assert.Equal(["refuse"], Heard());
        Frames(30);

        Instantiate(Content.Get<CompleteWordActivityOverlay>("words/StarProgress")).StartShowRoutine(true, true, "{0} more to go", new(0.2f, 0.6f, 1, 2), static () => { });
        Frames(45);
        Assert.Contains("bar_fill", Heard());
        Frames(20);
        Assert.DoesNotContain("bar_fill", Heard());
    }

    [Fact]
    public void QuickPickupsClimb()
    {
        var thing = new Entity("Cans");
        // The entity sleeps while it is put together, so the fields are filled before its
        // components wake.
        thing.SetActive(false);
        var source = thing.Add<AudioSource>();
        var cans = thing.Add<SpraycanPickupAudio>();
        Fill(cans, ("_audioSource", source), ("_spraycanClips", Enumerable.Range(0, 5).Select(_ => Recording.Tone()).ToArray()));
        thing.SetActive(true);
        var pitches = new List<float>();
        for (var i = 0; i < 14; i++)
        {
            cans.PlayAudio();
            pitches.Add(source.Pitch);
            Frames(25);
        }
        // Each quick pickup is a semitone higher, a factor of 2^(1/12): 1, 1.0595, 1.1225. The
        // fourth starts from 1 again.
        Assert.Equal([1, 1.0595f, 1.1225f, 1], pitches.Take(4).Select(pitch => MathF.Round(pitch, 4)));
        Assert.Equal(1.01f, pitches[13], 3);
        // Together with the last 25 frames of the loop this is a pause of 1.5 seconds, after which
        // the pitch is back at 1.
        Frames(50);
        cans.PlayAudio();
        Assert.Equal(1, source.Pitch);
    }

    [Fact]
    public void AScratchRunsForthAndBackOverTheSpokenStart()
    {
        var thing = new Entity("Deck").Add<DJAudioPlayer>();
        Fill(thing, ("_scratchTime", 0.5f), ("_scratchAmplitude", 1000f), ("_scratchCurves", new[] { Curve.Linear((0, 0), (0.5f, 1), (1, 0)) }));
        var word = new AudioClip("Word", 44_100, 1, 44_100);
        // Speech begins at sample 500 and then rises steadily, so a value tells which sample it
        // was read from.
        word.Write([.. Enumerable.Range(0, 44_100).Select(i => i < 500 ? 0 : 0.2f + (i - 500) / 44_100f * 0.5f)]);
        Assert.True(thing.TryCalculateScratchClip(word, out var scratch));
        Assert.Equal(("Scratch", 22_050), (scratch.Name, scratch.SampleCount));
        var values = new float[22_050];
        scratch.Read(values);
        // Half a second at 44,100 gives 22,050 samples. The curve peaks in the middle, at 11,025,
        // where the scratch has moved the full 1000 samples past the spoken start.
        Assert.Equal(0.2f + 1000 / 44_100f * 0.5f, values[11_025], 3);
        // Both places lie 6025 samples from the middle, one on the way forth and one on the way
        // back, so they read the same spot.
        Assert.Equal(values[5000], values[17_050], 3);
        Assert.False(thing.TryCalculateScratchClip(new AudioClip("Silence", 100, 1, 44_100), out _));
    }
}
