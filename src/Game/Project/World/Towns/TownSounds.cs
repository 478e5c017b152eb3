using Vorn.Project.Platforms;

namespace Vorn.Project;

/// <summary>Lets the machines of a town be heard from where they are.</summary>
internal static class TownSounds
{
    /// <summary>Hums for as long as it is there.</summary>
    public static void Hum(Entity machine, string clip, float volume = 1)
    {
        if (Place(machine) is not { } player)
            return;
        var source = player.Get<AudioSource>()!;
        (source.Clip, source.Volume, source.PlayOnEnable) = (Content.Current.Get<AudioClip>(clip), volume, true);
    }

    public static void React(Entity machine, params ReadOnlySpan<(Hook Hook, string AudioEvent)> reactions)
    {
        if (Place(machine) is not { } player)
            return;
        foreach (var (hook, name) in reactions)
        {
            var audioEvent = Content.Current.Get<AudioEvent>(name);
            hook.Add(() => player.PlayOneShot(audioEvent));
        }
    }

    /// <summary>A platform that waits and moves by turns: it sets off, runs and arrives.</summary>
    public static void Ride(MovingPlatform platform)
    {
        if (Place(platform.Entity) is not { } player)
            return;
        player.Get<AudioSource>()!.Clip = Content.Current.Get<AudioClip>("platform/move");
        var events = new List<TimedAudioEvent>();
        var stretches = new List<LoopTimingPair>();
        var time = 0f;
        foreach (var phase in platform.Sequence)
        {
            var (start, end) = (time / platform.SequenceLength, (time + phase.Duration) / platform.SequenceLength);
            time += phase.Duration;
            if (!phase.MovesPositionOrRotation)
                continue;
            // A hair after the start: each phase begins exactly there, and only what is passed is heard.
            events.Add(new() { Ratio = start + 0.001f, AudioEvent = Content.Current.Get<AudioEvent>("PlatformStart") });
            // A hair before the end: the last moment of a sequence is also its first.
            events.Add(new() { Ratio = end - 0.01f, AudioEvent = Content.Current.Get<AudioEvent>("PlatformStop") });
            stretches.Add(new() { startRatio = start, endRatio = end });
        }
        platform.Entity.Add<MovingPlatformTimedAudioPlayer>().SetUp(player, player.Get<AudioFader>()!, [.. events], [.. stretches]);
    }

    /// <summary>None where a town is shown without the game's content.</summary>
    private static AudioEventPlayer? Place(Entity machine) =>
        Scenes.Source is Content ? Instantiate(Content.Current.Get<AudioEventPlayer>("sound/Placed"), machine.Transform) : null;
}
