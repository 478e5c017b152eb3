/*
 * Presses random keys, moves the mouse, throws the child about and changes areas for 900 turns,
 * then demands that play goes on and the log holds no error. Press changes the input for one turn
 * and Release lets go of all the keys. Both share the dice and the static input devices with the
 * test.
 */
namespace Vorn.Journeys;

/// <summary>A child that presses everything at once, and a world that throws it about.</summary>
public sealed class WildPlayTests : IDisposable
{
    /// <summary>
    /// Repeats are weights: of 13 entries W has three and Space two.
    /// </summary>
    private static readonly Key[] Keys =
        [Key.W, Key.W, Key.W, Key.A, Key.S, Key.D, Key.Space, Key.Space, Key.E, Key.F, Key.H, Key.Escape, Key.Enter];

    private readonly string _folder = Directory.CreateTempSubdirectory("wild-").FullName;
    /// <summary>
    /// The fixed seed repeats the same row of throws on every run.
    /// </summary>
    private readonly Random _dice = new(3);

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void NothingBreaksWhateverIsPressed()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        for (var turn = 0; turn < 900; turn++)
        {
            Press();
            if (GameRun.IsPlaying && _dice.Next(12) == 0)
                GameRun.Game.Pawn.Teleport(GameRun.Game.Pawn.WorldPosition + new Vector3(_dice.Next(-30, 30), 12, _dice.Next(-30, 30)), Quaternion.Identity);
            // Falls on turns 149, 299 and so on to 899, giving areas 0, 1, 2, 3, 0, 1, unless no
            // play is going on then.
            if (GameRun.IsPlaying && turn % 150 == 149)
                new LoadAreaEvent { Area = GameRun.Game.GameConfig.Areas[turn / 150 % 4], AreaEnteredAction = AreaEnteredAction.Debug }.Raise();
            run.Frames(_dice.Next(3, 40));
        }
        Release();
        run.Until(() =>
        {
            // Whatever popup is open is closed, so that play goes on.
            Input.Devices.Set(Key.Escape, _dice.Next(2) == 0);
            return GameRun.IsPlaying;
        }, "play to go on");
        Assert.DoesNotContain(run.Lines, line => line.Kind is LogKind.Error or LogKind.Exception);
        run.Quit();
    }

    private void Press()
    {
        if (_dice.Next(6) == 0)
            Release();
        Input.Devices.Set(Keys[_dice.Next(Keys.Length)], _dice.Next(3) > 0);
        if (_dice.Next(3) == 0)
            Input.Devices.MoveMouseBy(new(_dice.Next(-400, 400), _dice.Next(-60, 60)));
    }

    private static void Release()
    {
        foreach (var key in Keys)
            Input.Devices.Set(key, false);
    }
}
