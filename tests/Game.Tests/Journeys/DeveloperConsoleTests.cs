/*
 * Drives the developer console through one long session and checks what its commands do to the
 * real game. The steps build on each other: two days are finished in the hub, a league is started
 * and completed, the areas are unlocked, a district is visited with a mission in it, and finally
 * the child is signed out. Commands are run by group and name, and their effects are awaited
 * through GameRun. The run is disposed at the end of the test, before Dispose deletes its folder.
 */
namespace Vorn.Journeys;

/// <summary>A developer skips ahead in the real game.</summary>
public sealed class DeveloperConsoleTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("console-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void TwoDaysAreFinishedFromTheConsole()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "play");
        var console = DeveloperConsole.Current;
        var (profile, clock) = (GameRun.Game.Profile, WallClock.Instance);
        var (words, offset) = (profile.CollectedStarCount, clock.DebugOffset);
        // Copied with ToList before the first write, because opening a group may change the
        // options, and a collection must not change while it is enumerated.
        foreach (var show in console.Options.Where(option => option.Name == "SHOW").ToList())
            show.Write(true);
        // Reads the text of each option that has a getter, so one that throws or gives null is
        // found here. Options without a getter count as an empty text and pass.
        Assert.All(console.Options, option => Assert.NotNull(option.Get == null ? "" : option.Text));

        console.Run("Profile - Inventory", nameof(ProfileInventoryOptions.Consume_All_Food));
        Assert.DoesNotContain(GameRun.Game.Hud.FoodDesktop.GetAllInChildren<FoodDesktopHotkey>(includeInactive: true), static key => key.Entity.Active);

        // The hub has no walls: a mission there would never end.
        console.Run("Activities", "Start_DailyWords");
        run.Frames(30);
        Assert.True(GameRun.IsPlaying && !GameRun.Game.ActivitySystem.IsAnyActivityActive);

        console.ShowPanel();
        console.Run("Activities", nameof(ActivitiesOptions.Finish_2_Days));
        run.Until(() => !console.IsOpen, "the end of two days");
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "the hub, loaded again");
        // Compared with the offset from before, so only the jump itself counts. Finishing two days
        // moves the clock by at least one whole day, and the spare minute allows for a little more
        // than two.
        Assert.InRange(clock.DebugOffset - offset, TimeSpan.FromDays(1), TimeSpan.FromDays(2) + TimeSpan.FromMinutes(1));
        Assert.True(profile.CollectedStarCount > words);

        console.Run("LeagueOptions", nameof(LeagueOptions.Start_New_League));
        run.Until(() => GameRun.IsPlayingIn == "Starwick" && profile.LeagueModel.IsCurrentLeagueActive, "a league");
        console.Run("LeagueOptions", nameof(LeagueOptions.Complete_All_Quests));
        Assert.True((int)console.Find(nameof(LeagueOptions.Set_LeaguePoints))!.Get!()! > 0);

        console.Run("0 Common", nameof(CommonOptions.Unlock_All_Areas));
        // Waits for play to stop first. The child is already in Starwick, so the next wait alone
        // would be met by the old town before the new one is loaded.
        run.Until(() => !GameRun.IsPlaying, "the way to the open city");
        run.Until(() => GameRun.IsPlayingIn == "Starwick", "the open city");
        Assert.All(FindAll<AreaDoor>(), door => Assert.True(door.Unlocked));
        // Whoever builds a district begins where he builds, and sees what its machines will do.
        var building = new Entity("Building site", FindFirst<Zone>()!.Transform);
        building.Transform.Position = new(10, 0, -25);
        building.Add<DebugPawnSpawnLocation>();
        console.Find(nameof(AreaOptions.Draw_Debugs))!.Write(true);
        console.Find(nameof(PawnOptions.Display_Motor_Data))!.Write(true);
        console.Run("Area", "Go_To_ClatterYard");
        run.Until(() => GameRun.IsPlayingIn == "ClatterYard", "a district");
        Assert.NotNull(FindByName("Speeds of the pawn"));
        // The spawn location stands at (10, 0, -25), and the child must be within one unit of it.
        // The motor data asked for before the journey must be there as well.
        Assert.True(Vector3.Distance(GameRun.Game.Pawn.WorldPosition, new(10, 0, -25)) < 1, $"{GameRun.Game.Pawn.WorldPosition}");
        console.Run("Activities", "Start_DailyWords");
        run.Until(() => GameRun.IsPlaying && GameRun.Game.ActivitySystem.IsAnyActivityActive, "a mission");
        console.Run("Activities", nameof(ActivitiesOptions.Finish_Current_Activity));
        run.Until(() => !GameRun.Game.ActivitySystem.IsAnyActivityActive, "its end");

        // What is pinned stays on show, also when there is no child any more that it could tell about.
        console.Run("X Authentication", nameof(InitialProjectDebugOptions.SignOut));
        run.Until(() => !profile.IsLoaded, "the end of the login");
        // The same reading as at the beginning, now without a loaded profile. A getter that relies
        // on one would throw here.
        Assert.All(console.Options, option => Assert.NotNull(option.Get == null ? "" : option.Text));
        run.Quit();
        Assert.DoesNotContain(run.Lines, line => line.Kind == LogKind.Exception);
    }
}
