/*
 * Sets the stage in a fixed order: content first, then the sound object made from it, then a reset
 * of the player's static values, and last the recording. Tests then step frames through Listen or
 * the base class and make bare players with Player.
 */
namespace Vorn.Core.Tests;

/// <summary>A loop with the game's content, its sound objects, and an ear on everything that is mixed.</summary>
public abstract class SoundStage : GameTest
{
    private readonly Vorn.Engine.Tests.Recording _heard;

    protected SoundStage()
    {
        Content = OpenContent();
        SoundObject = Instantiate(Content.Template("sound/Sound"));
        // Static values outlive a single test; without this, plays of an earlier one could count
        // here.
        AudioClipPlayer.ResetStaticValues();
        _heard = new();
    }

    protected Content Content { get; }
    protected Entity SoundObject { get; }

    protected static MusicController Music => MusicController.Instance!;
    protected static PlaylistPlayer Playlists => PlaylistPlayer.Instance!;

    protected AudioEvent Event(string name) => Content.Get<AudioEvent>(name);

    /// <summary>How loud the next stretch of sound is.</summary>
    protected float Listen(float seconds)
    {
        _heard.Forget();
        // Part of a frame is cut off: 0.5 seconds are 25 frames, and anything under 0.02 is none.
        Frames((int)(seconds * 50));
        return _heard.Level(0, seconds);
    }

    protected AudioClipPlayer Player(float spatialBlend = 0)
    {
        var player = new Entity("Player").Add<AudioClipPlayer>();
        player.SpatialBlend = spatialBlend;
        return player;
    }

    protected static void Fill(object owner, params (string Field, object? Value)[] fields)
    {
        // Single throws on a misspelt or ambiguous name, so a wrong field cannot pass unnoticed.
        foreach (var (field, value) in fields)
            AuthoredMember.Of(owner.GetType()).Single(member => member.Name == field).Set(owner, value);
    }

    public override void Dispose()
    {
        _heard.Dispose();
        base.Dispose();
    }
}
