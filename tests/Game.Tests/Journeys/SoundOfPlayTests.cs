using Vorn.Engine.Tests;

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

        // Without the music, what is left is what the child does.
        mixer.SetFloat("MusicVolume", -80);
        var start = GameRun.Game.Pawn.Motor.Teleporter!.SpawnLocation;
        GameRun.Game.Pawn.Teleport(start.Position, start.Rotation);
        Listen(4);
        Assert.True(Listen(1) < -70);
        Input.Devices.Set(Key.W, true);
        Listen(1);
        Assert.InRange(Listen(2), -42, -24);
        hand.Tap(Key.Space);
        Assert.InRange(Listen(2), -42, -20);
        Input.Devices.Set(Key.W, false);

        hand.Tap(Key.Escape);
        Listen(2);
        heard.Forget();
        hand.Press(FindFirst<SettingsView>()!.CloseButton!);
        run.Frames(5);
        Assert.InRange(heard.Peak, 0.05f, 0.8f);
        Assert.InRange(peak, 0.1f, 0.95f);
    }
}
