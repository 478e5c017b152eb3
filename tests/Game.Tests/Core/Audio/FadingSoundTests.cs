/*
 * Checks the sounds that start, fade and stop with things in the world: faders, the progress bar,
 * animator states and a lift's motor. Components are built while their entity is inactive and
 * their private fields are filled by name, then they are woken and driven by counting frames. 50
 * frames make a second, so the frame counts follow from the fade times and delays given. Some
 * parts are not driven by the frame loop here, and the tests call their updates by hand.
 */
using Vorn.Engine.Tests;
using Vorn.Project.Platforms;

namespace Vorn.Core.Tests;

public sealed class FadingSoundTests : SoundStage
{
    /// <summary>Built asleep, so that it wakes with its fields filled.</summary>
    private static T Make<T>(out AudioSource source, params (string, object?)[] fields) where T : Component, new()
    {
        var thing = new Entity("Thing");
        thing.SetActive(false);
        source = thing.Add<AudioSource>();
        (source.Clip, source.Loop) = (Recording.Tone(), true);
        // The component is added while the entity is inactive. Woken before Fill, it would start
        // without its source and its times.
        var component = thing.Add<T>();
        Fill(component, [("_audioSource", source), .. fields]);
        thing.SetActive(true);
        return component;
    }

    /// <summary>
    /// Fades of one second each, so a full way up or down takes about 50 frames.
    /// </summary>
    private static (string, object?)[] Fades => [("_fadeInTime", 1f), ("_fadeOutTime", 1f), ("_playAudioOnFadeIn", true), ("_stopAudioOnFadeOut", true)];

    [Fact]
    public void AFaderGoesUpAndDownOnceAndStopsWhatItStarted()
    {
        var fader = Make<AudioFader>(out var source, Fades);
        // The fader is already down, so this must not begin a fade.
        fader.FadeOut();
        Assert.False(fader.Fading);
        fader.FadeIn();
        Frames(26);
        // 26 frames are about half of the second, hence half the volume; rounding absorbs the odd
        // frame.
        Assert.Equal((true, 0.5f), (source.IsPlaying, MathF.Round(source.Volume, 1)));
        Frames(30);
        Assert.Equal((true, false, 1f), (fader.FadedIn, fader.Fading, source.Volume));
        // Fading in again at full volume must not start a second fade.
        fader.FadeIn();
        Assert.False(fader.Fading);
        // The argument is a delay: after 20 frames (0.4 s) the volume is still 1. After 85 frames
        // (1.7 s) both the delay of 0.5 s and the fade of 1 s are over.
        fader.FadeOut(0.5f);
        Frames(20);
        Assert.Equal(1, source.Volume);
        Frames(65);
        Assert.Equal((false, 0f), (source.IsPlaying, source.Volume));
    }

    [Fact]
    public void AFaderThatSleepsInTheMiddleCanFadeAgain()
    {
        var fader = Make<AudioFader>(out var source, Fades);
        fader.FadeIn();
        Frames(10);
        // Sleeping must end the fade that is under way; a fader that still believed it was fading
        // could ignore the next FadeIn.
        fader.Entity.SetActive(false);
        Assert.False(fader.Fading);
        fader.Entity.SetActive(true);
        fader.FadeIn();
        Frames(60);
        Assert.True(fader.FadedIn && source.IsPlaying);
    }

    [Fact]
    public void ALastingFaderOutlivesItsSceneUntilItIsSilent()
    {
        var scene = Scenes.Create("Cave");
        var fader = Make<AudioFader>(out var source, [.. Fades, ("_dontDestroyUntilFadedOut", true), ("_fadeInOnStart", true)]);
        // The entity has to belong to the scene, or unloading the scene would not touch it and the
        // test would prove nothing.
        scene.Adopt(fader.Entity);
        Frames(60);
        Scenes.Unload(scene);
        Frames(20);
        // 20 of 50 frames into the fade the volume is near 0.6; the wide bounds leave room for
        // when the fade begins.
        Assert.True(Alive(fader) && source.IsPlaying && source.Volume is > 0.3f and < 0.9f);
        Frames(50);
        Assert.False(Alive(fader));
    }

    [Fact]
    public void AProgressSoundPausesWithItsBar()
    {
        var bar = Make<PercentBarAudio>(out var source, ("_timeWithoutUpdateBeforeMute", 0.2f), ("_pitchCurve", Curve.Linear((0, 1), (1, 2))), ("_fadeTime", 0.1f));
        Frames(5);
        bar.SetPercentage(0.5f);
        // The curve runs from pitch 1 at empty to 2 at full, so half a bar gives 1.5.
        Assert.Equal((true, 1.5f), (source.IsPlaying, source.Pitch));
        // 0.2 s without an update and a fade of 0.1 s make 0.3 s, which is 15 frames.
        Frames(15);
        Assert.False(source.IsPlaying);
        bar.SetPercentage(0.6f);
        Frames();
        Assert.True(source.IsPlaying);
        bar.Stop();
        Frames(8);
        Assert.False(source.IsPlaying);
    }

    /// <summary>The delay is in the state's own time: a state at double speed reaches it in half of ours.</summary>
    [Fact]
    public void AnAnimatorStatePlaysAfterItsDelayAndStopsOnlyWhatItStarted()
    {
        var figure = new Entity("Figure");
        figure.SetActive(false);
        var player = figure.Add<AudioClipPlayer>();
        var handler = figure.Add<AnimatorAudioEventsHandler>();
        Fill(handler, ("_player", player), ("_audioGroups", new List<AudioGroupConfig> { Content.Get<AudioGroupConfig>("WorldSounds") }));
        figure.SetActive(true);
        var animator = figure.Get<Animator>()!;
        var behaviour = new PlayAudioStateBehaviour();
        Fill(behaviour, ("_audioEvent", Event("RailGrind")), ("_delay", 0.5f), ("_stopOnExit", true));

        behaviour.OnEnter(animator, 2);
        // At speed 2 the delay of 0.5 takes 0.25 s, or 12.5 frames: silent after 11, heard after
        // 13.
        Advance(11);
        Assert.False(Sounds());
        Advance(2);
        Assert.True(Sounds());
        behaviour.OnExit(animator, 2);
        Assert.False(Sounds());

        // Another set of sounds silences everything, also what it has itself.
        Frames(20);
        handler.PlayOneShotEvent(Event("RailGrind"));
        Assert.True(Sounds());
        // The same group is set again on purpose: even a sound that the new set contains must
        // stop.
        handler.SetAudioGroupOverride([Content.Get<AudioGroupConfig>("WorldSounds")]);
        Assert.False(Sounds());
        // This event is not among the world's sounds, so it must be reported and not pass in
        // silence. Single also fails if anything else logged an error.
        handler.PlayOneShotEvent(Event("MusicQuizWin"));
        Assert.Equal("No audio clips available for MusicQuizWin at Figure", Lines.Single(line => line.Kind == LogKind.Error).Message);

        bool Sounds() => figure.GetAll<AudioSource>().Any(source => source.IsPlaying);
        // The behaviour was made by hand and not by the animator, so its update is called here
        // once per frame.
        void Advance(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                Frames();
                behaviour.OnUpdate(animator, 2);
            }
        }
    }

    [Fact]
    public void ALiftIsHeardOnlyWhileItMoves()
    {
        // A lift with two stops, the second 12 above the first.
        TownMachines.Build(new("lift", "lift", [new(default, TownSide.North), new(new(0, 12, 0), TownSide.North)], "3 x 3", ""), new Entity("Town").Transform);
        var lift = FindFirst<MovingPlatform>()!;
        var motor = lift.Entity.GetInChildren<AudioFader>()!.AudioSource;
        lift.AreaEntered(default, null!);
        // After boarding the lift waits: it is still silent after 1 s and on its way 1.5 s later.
        Assert.False(HumsAfter(1));
        Assert.True(HumsAfter(1.5f));
        // Somebody flips its lever back.
        lift.SetSequenceState(false);
        Assert.False(HumsAfter(1));
        lift.SetSequenceState(true);
        Assert.True(HumsAfter(0.5f));
        Assert.False(HumsAfter(2));
        Assert.True(HumsAfter(1.5f));
        // Somebody underneath must stop the lift, and its motor with it.
        lift.IsSomebodyBelow = true;
        Assert.False(HumsAfter(1));

        // Steps the lift by hand, 50 steps a second, so 1.5 s are 75. It tells only whether the
        // motor sounds at the end of the span, not whether it did in between.
        bool HumsAfter(float seconds)
        {
            for (var i = 0; i < seconds * 50; i++)
            {
                lift.FrameFixedUpdate();
                Frames();
            }
            return motor.IsPlaying;
        }
    }
}
