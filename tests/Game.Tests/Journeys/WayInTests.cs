namespace Vorn.Journeys;

/// <summary>Families on their way into the game and in the parents' area: the real screens, the real services, and somebody who reads and presses.</summary>
public sealed class WayInTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("way-in-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    public static TheoryData<string, string> Journeys => new()
    {
        { "A new family reaches the town, and the next time goes straight there", """
            introduce Mika
            -> Mika
            start again
            -> Mika
            """ },
    };

    [Theory]
    [MemberData(nameof(Journeys))]
    public void EveryRoadEndsWell(string journey, string script)
    {
        _ = journey;
        var run = Start();
        try
        {
            foreach (var line in script.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
                if (line == "start again")
                {
                    run.Quit();
                    run.Dispose();
                    run = Start();
                }
                else if (line.StartsWith("-> ", StringComparison.Ordinal))
                {
                    run.Until(() => GameRun.IsPlaying, "play");
                    Assert.Equal(line[3..], GameRun.Game.Profile.ProfileName);
                }
                else if (line.StartsWith("introduce ", StringComparison.Ordinal))
                    run.Introduce(line[10..]);
                else
                    run.Follow(line);
        }
        finally
        {
            run.Dispose();
        }
    }

    private GameRun Start() => new(_folder, GameRun.WithSettings(_folder, "PlayTest", "type: PlayTestConfig\nEnabled: true\nSkipCharacterSelectionScreen: true\nSkipAllFtue: true\n"));
}
