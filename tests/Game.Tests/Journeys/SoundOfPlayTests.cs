using Vorn.Engine.Tests;
using Vorn.Project.Pawn;

namespace Vorn.Journeys;

/// <summary>A minute in the hub, as it is heard.</summary>
public sealed class SoundOfPlayTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("sound-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void MusicStepsAndButtonsAreInTheMixAndNothingClips()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "play");
        var mixer = Content.Current.Get<AudioMixer>("GameMixer");
        var hand = new Hand(() => run.Frames(1));
        using var heard = new Recording();
        var peak = 0f;
        double Listen(int seconds)
        {
            heard.Forget();
            run.Frames(seconds * 60);
            peak = Math.Max(peak, heard.Peak);
            return 20 * Math.Log10(heard.Level(0, seconds) + 1e-6);
        }

        // The town's tune for strolling, and for running the same tune in its livelier mood.
        Listen(3);
        Assert.InRange(Listen(10), -28, -18);
        Assert.Equal("square", PlaylistPlayer.Instance!.Find("Calm")!.CurrentSong?.Name);
        Input.Devices.Set(Key.W, true);
        Listen(5);
        Assert.True(mixer.TryGetFloat("ActiveVolume", out var lively) && lively == 0);
        Assert.InRange(Listen(3), -28, -16);
        Input.Devices.Set(Key.W, false);
        Listen(8);
        Assert.True(mixer.TryGetFloat("CalmVolume", out var calm) && calm > -3);

        // On the square, without the music, what is left is what the child does.
        mixer.SetFloat("MusicVolume", -80);
        GameRun.Game.Pawn.Teleport(new(0, 0.1f, -30), Quaternion.Identity);
        Listen(4);
        Assert.True(Listen(1) < -70);
        Input.Devices.Set(Key.W, true);
        Listen(1);
        Assert.InRange(Listen(2), -42, -24);
        hand.Tap(Key.Space);
        Assert.InRange(Listen(2), -42, -20);
        Input.Devices.Set(Key.W, false);

        // Out of hearing of the lift at the tower.
        GameRun.Game.Pawn.Teleport(new(0, 0.1f, -30), Quaternion.Identity);
        Listen(2);
        new OpenSettingsEvent().Raise();
        Listen(2);
        // A moved volume slider lets its own kind of sound be heard, from its first step on.
        foreach (var slider in new[] { FindFirst<SettingsView>()!.SFXVolumeSlider, FindFirst<SettingsView>()!.VoiceVolumeSlider })
        {
            Assert.True(Listen(1) < -70);
            slider.Value = 0.8f;
            Assert.InRange(Listen(1), -45, -15);
            Listen(2);
        }
        heard.Forget();
        hand.Press(FindFirst<SettingsView>()!.CloseButton!);
        run.Frames(5);
        Assert.InRange(heard.Peak, 0.05f, 0.8f);
        Assert.InRange(peak, 0.1f, 0.95f);
    }

    /// <summary>Each thing is heard where it is, and nowhere else.</summary>
    [Fact]
    public void MachinesRailsAndLawnsSoundFromWhereTheyAre()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "play");
        Content.Current.Get<AudioMixer>("GameMixer").SetFloat("MusicVolume", -80);
        var pawn = GameRun.Game.Pawn;
        using var heard = new Recording();
        float Listen(Vector3 at, int frames = 60)
        {
            pawn.Teleport(at, Quaternion.Identity);
            run.Frames(40);
            heard.Forget();
            run.Frames(frames);
            return heard.Level(0, frames / 60.0);
        }
        bool Sounds(string clip) => FindAll<AudioSource>().Any(source => source.IsPlaying && source.Clip?.Name.StartsWith(clip, StringComparison.Ordinal) == true);

        var start = pawn.Motor.Teleporter!.SpawnLocation.Position;
        var mill = FindAll<WindTurbine>().Select(static wind => wind.Transform.Position).First(static at => at.Y == 6);
        var far = Listen(start);
        var near = Listen(mill + new Vector3(3, 0.5f, 0));
        Assert.True(near > far * 3, $"At the mill {near}, on the pier {far}.");

        // The square is of stone: crates fall hard, and every step raises dust. The pier is of wood.
        foreach (var (at, isStone) in new[] { (new(0, 0.1f, -30), true), (start, false) })
        {
            pawn.Teleport(at, Quaternion.Identity);
            var box = Instantiate(Content.Current.Template("world/Crate"), at + new Vector3(2, 2, 0), Quaternion.Identity);
            run.Until(() => Sounds("hard_") || Sounds("middle_"), "a crate that falls");
            Assert.Equal(isStone, Sounds("hard_"));
            Destroy(box);
            var (dust, clouds) = (pawn.GetAllInChildren<ParticleSystem>().Find(particles => particles.Name == "StepDust")!, 0);
            Input.Devices.Set(Key.W, true);
            for (var i = 0; i < 60; i++)
            {
                var before = dust.Count;
                run.Frames(1);
                clouds += dust.Count > before ? 1 : 0;
            }
            Input.Devices.Set(Key.W, false);
            Assert.InRange(clouds, isStone ? 3 : 0, isStone ? 6 : 0);
        }

        // At full speed both feet are heard, not only every other step. The tower ends the way after a second and a half.
        pawn.Teleport(new(0, 0.1f, -30), Quaternion.Identity);
        Input.Devices.Set(Key.W, true);
        run.Frames(20);
        var steps = 0;
        for (var i = 0; i < 60; i++)
        {
            var wasHeard = Sounds("concrete_");
            run.Frames(1);
            steps += !wasHeard && Sounds("concrete_") ? 1 : 0;
        }
        Input.Devices.Set(Key.W, false);
        Assert.InRange(steps, 5, 7);

        // One of the lawns on the square.
        pawn.Teleport(new(-16.5f, 0.1f, -31), Quaternion.Identity);
        Input.Devices.Set(Key.W, true);
        run.Until(() => Sounds("grass_"), "a step on grass");
        Input.Devices.Set(Key.W, false);

        Ride(run, isRope: false);
        Assert.True(pawn.Motor.IsGrinding && Sounds("grind") && !Sounds("ride"));
        // The ride waits while the child is somewhere else, and is not heard there.
        new ChangeStateToNoneEvent().Raise();
        run.Frames(30);
        Assert.False(Sounds("grind"));
        new StartPlayEvent().Raise();
        run.Frames(3);
        Assert.True(pawn.Motor.IsGrinding && Sounds("grind"));
        Listen(start);
        Assert.False(Sounds("grind"));

        // On wheels the ground rolls by instead.
        var gear = GameRun.Game.Profile.Character.CurrentGearSet!;
        GameRun.Game.Profile.Character.OwnedVehicles.Add("Scooter");
        gear.Vehicle = "Scooter";
        GameRun.Game.Profile.Character.SelectGearSet(gear);
        run.Frames(60);
        new Hand(() => run.Frames(1)).Tap(Key.F);
        Assert.True(Sounds("on") && !Sounds("off"));
        pawn.Teleport(new(0, 0.1f, -30), Quaternion.Identity);
        Input.Devices.Set(Key.W, true);
        run.Until(() => Sounds("hard") && Sounds("wheels_a") && !Sounds("on"), "the wheels");
        heard.Forget();
        run.Frames(60);
        Assert.InRange(heard.Level(0, 1), 0.02f, 0.07f);
        Assert.All(FindAll<AudioSource>().Where(source => source.IsPlaying), source => Assert.InRange(source.Pitch, 0.7f, 1.3f));
        Assert.False(Sounds("concrete_"));
        run.Press(Key.Space);
        run.Until(() => pawn.Motor.TimeSinceGrounded > 0.5f, "a jump");
        run.Until(() => pawn.Motor.TimeSinceGrounded <= 0, "its end");
        run.Frames(2);
        Assert.True(Sounds("concrete_"));
        new Hand(() => run.Frames(1)).Tap(Key.F);
        Assert.True(Sounds("off"));

        // A rope is no rail, and takes both hands: the scooter goes.
        run.Press(Key.F);
        Ride(run, isRope: true);
        var handle = pawn.Graphics!.Entity.SelfAndDescendants().First(static part => part.Name == "ZiplineHandle");
        Assert.True(pawn.Motor.IsZiplining && Sounds("ride") && !Sounds("grind") && handle.Active);
        // Taken off it at once, it has nothing left in its hand or in its ears.
        pawn.Motor.KillVelocity();
        pawn.Motor.Teleport(start, Quaternion.Identity);
        Assert.False(Sounds("ride") || handle.Active);

        run.Until(() => Sounds("start"), "a ferry or lift that sets off");

        // What falls into the sea splashes, the child more than a crate.
        var crate = Instantiate(Content.Current.Template("world/Crate"), new(-200, 4, -200), Quaternion.Identity);
        run.Until(() => Sounds("splash_small"), "a crate in the water");
        Destroy(crate);
        Assert.False(Sounds("splash_big"));
        // And it is heard that the child is back on land.
        pawn.Teleport(new(20, 0, -80), Quaternion.Identity);
        run.Until(() => Sounds("splash_big"), "the child in the water");
        run.Until(() => Sounds("back_again"), "the way back");
        run.Frames(10);
        Assert.True(Sounds("back_again"));
    }

    /// <summary>Dropped onto a rail or a rope, the child slides.</summary>
    internal static void Ride(GameRun run, bool isRope)
    {
        var pawn = GameRun.Game.Pawn;
        foreach (var rail in FindAll<GrindObject>().Where(rail => rail.IsZipline == isRope))
        {
            pawn.Teleport(rail.Transform.Children[0].Position * 0.6f + rail.Transform.Children[1].Position * 0.4f + new Vector3(0, isRope ? -1.5f : 1.5f, 0), Quaternion.Identity);
            for (var i = 0; i < 60 && !pawn.Motor.IsGrinding; i++)
                run.Frames(1);
            if (!pawn.Motor.IsGrinding)
                continue;
            run.Frames(5);
            break;
        }
    }
}
