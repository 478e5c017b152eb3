/*
 * Plays a tiny film from a temporary file and checks the events and the time played, then tries a
 * file that is no film. The handlers of all players add to one list, so its final content proves
 * both the order of events and that a player closed early stayed silent.
 */
namespace Vorn.Engine.Tests;

public sealed class VideoPlayerTests : IDisposable
{
    /// <summary>Three pictures of 4 x 2, a tenth of a second each.</summary>
    private const string Film = "R0lGODlhBAACAPAAAP8AAAAAACH5BAAKAAAALAAAAAAEAAIAAAIDhG8FACH5BAAKAAAALAAAAAAEAAIAgAD/AAAAAAIDhG8FACH5BAAKAAAALAAAAAAEAAIAgAAA/wAAAAIDhG8FADs=";

    private readonly TestLoop _test = new();
    private readonly string _file = Path.GetTempFileName();

    public void Dispose()
    {
        _test.Dispose();
        File.Delete(_file);
    }

    [Fact]
    public void AFilmPlaysToItsEndAndWhatIsNoneSaysSo()
    {
        File.WriteAllBytes(_file, Convert.FromBase64String(Film));
        var heard = new List<string>();
        using var player = Prepare();
        _test.Until(() => heard.Count > 0);
        Assert.Equal(new(4, 2), player.Picture!.Size);
        player.Play();
        // 14 frames of 0.02 seconds make 0.28. Two more would make 0.32, but the time stops at the
        // film's length of 0.3.
        _test.Frames(14);
        Assert.Equal((true, 0.28f), (player.IsPlaying, MathF.Round(player.SecondsPlayed, 3)));
        _test.Frames(2);
        Assert.Equal((false, 0.3f), (player.IsPlaying, MathF.Round(player.SecondsPlayed, 3)));

        // Nobody waits any more for one that is closed before it has come.
        Prepare().Dispose();
        File.WriteAllText(_file, "<html>404</html>");
        using var broken = Prepare();
        // "prepared" and "ended" are already in the list, so the third entry is the failure.
        _test.Until(() => heard.Count > 2);
        Assert.Equal(["prepared", "ended", "Cannot play video on this device."], heard);
        Assert.Empty(_test.Lines);

        VideoPlayer Prepare()
        {
            var player = new VideoPlayer { Address = new Uri(_file).AbsoluteUri };
            // The handlers are attached before Prepare is called, so that no event can be missed.
            player.Prepared += () => heard.Add("prepared");
            player.Ended += () => heard.Add("ended");
            player.Failed += heard.Add;
            player.Prepare();
            return player;
        }
    }
}
