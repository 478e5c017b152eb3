/*
 * Follows a league from its start to its prize, and checks that its beginning is shown to the
 * child it began for. Stars, days, points and the league's expiry are set by debug calls on the
 * profile, and loading the current area again lets the game react to them. The first test goes
 * through board, table, other players and prize; the second switches between two children and
 * counts the camera steps that announce a league. Both use ComeHome, which returns only when play
 * has resumed after the reload.
 */
using Vorn.Core.VornBackend;
using Vorn.Core.VornBackend.Generated.Model;

namespace Vorn.Journeys;

/// <summary>A week of the league: the board calls, the table shows who plays, and the end brings coins.</summary>
public sealed class LeagueDayTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("league-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Read anew at each use, because a new session can bring another child's profile.
    /// </summary>
    private static ProfileController Profile => GameRun.Game.Profile;

    [Fact]
    public void AChildLooksAtTheLeagueAndCatchesItsPrizeOnce()
    {
        using var run = new GameRun(_folder);
        var child = new PlayingChild(run.Frames, Hands.Keys);
        run.Until(() => GameRun.IsPlaying, "play");
        // Without stars and days played there is no league to look at yet, so the board's marker
        // is off.
        Assert.False(FindFirst<LeagueInWorldDisplay>()!.ArMarker.Entity.Active);
        Profile.DebugAddWordStars(6);
        Profile.DebugAddDaysPlayed(1);
        ComeHome(run);

        // Looked up after ComeHome has loaded the area again, not kept from before.
        var board = FindFirst<LeagueInWorldDisplay>()!;
        // Coming was worth the day's first point.
        Assert.Contains(board.GetAllInChildren<Label>(), static label => label is { Text: "1", Entity.ActiveInScene: true });
        // Stands 3.4 units in front of the board and turned as the board is, so that Use reaches
        // its marker.
        GameRun.Game.Pawn.Teleport(board.Transform.Position - board.Transform.Forward * 3.4f + System.Numerics.Vector3.UnitY * 0.1f, board.Transform.Rotation);
        run.Frames(30);
        run.Use();
        run.Until(() => FindFirst<LeagueView>() != null, "the table");
        run.Frames(30);
        // Rows count only below a LeagueView, which leaves out the same widgets used elsewhere.
        var rows = FindAll<LeagueLeaderboardPlayerWidget>().Where(row => row.GetInParents<LeagueView>() != null).ToList();
        Assert.Equal(10, rows.Count);
        foreach (var row in (LeagueLeaderboardPlayerWidget[])[rows[0], rows[^1]])
        {
            // The table is built anew after each visit.
            var place = rows.IndexOf(row);
            // The old row gives no more than its place, 0 and then 9; the button has to come from
            // the table as it is now.
            child.Press(FindAll<LeagueLeaderboardPlayerWidget>().Where(other => other.GetInParents<LeagueView>() != null).ElementAt(place).PlayerProfileInfoButton);
            // The spinner stops when the mastered words have arrived, so the profile is complete
            // before it is closed.
            run.Until(() => FindFirst<LeagueOtherProfileView>() is { } player && !player.ProfileInfoDisplayWidget._masteredWordsSpinner.Active, "the other player");
            run.Frames(30);
            run.Press(Key.Escape);
            run.Until(() => FindFirst<LeagueView>() != null, "the table again");
            run.Frames(30);
        }
        run.Press(Key.Escape);
        run.Until(() => GameRun.IsPlaying, "play after the league");
        Assert.False(board.LeaguePointOfInterest.Tracked);

        run.Press(Key.Escape);
        run.Until(() => FindFirst<InventoryView>() != null, "the room");
        // Any owned character but the current one will do, since the board has to take over the
        // new face.
        var other = Profile.Character.OwnedCharacters.First(id => id != Profile.Character.CurrentCharacter);
        child.Press(FindFirst<InventoryView>()!.CharacterButtons.First(button => button.Key.ItemId == other).Value.Button);
        run.Press(Key.Escape);
        run.Until(() => GameRun.IsPlaying, "play as somebody else");
        run.Frames(30);
        var face = Profile.Character.CurrentCharacterConfig!.IconReference.Load().WaitForCompletion();
        Assert.Contains(board.GetAllInChildren<Image>(), image => image.Sprite == face);

        // The first place, for a child with more points than anybody.
        Profile.LeagueModel.Debug_Set_LeaguePoints(999);
        Profile.LeagueModel.Debug_Expire_league();
        // Read before the area loads, because the prize is already booked when the view appears.
        var coins = Profile.Currency.GetBalance("Coins").Amount;
        new LoadAreaEvent { Area = GameRun.Game.AreaLogic.CurrentArea!.Config }.Raise();
        run.Until(() => FindFirst<LeagueEndedView>() != null, "the end of the league");
        run.Frames(30);
        var accept = FindFirst<LeagueEndedView>()!.AcceptButton;
        // Raised twice without a frame between, as by a double press. The prize of 500 may be paid
        // only once.
        accept.onClick.Raise();
        accept.onClick.Raise();
        // It has the prize before it has caught anything, and catching adds nothing.
        Assert.Equal(coins + 500, Profile.Currency.GetBalance("Coins").Amount);
        // Long enough for the coins to be caught; the balance must not move meanwhile.
        run.Frames(300);
        Assert.Equal(coins + 500, Profile.Currency.GetBalance("Coins").Amount);
        Assert.Null(Profile.LeagueModel.EndedLeagueOrNull);
        run.Quit();
        Assert.DoesNotContain(run.Lines, line => line.Kind is LogKind.Error or LogKind.Exception);
    }

    /// <summary>It began on the season's hill, where there is no board, and somebody else comes home first.</summary>
    [Fact]
    public void ANewLeagueIsShownToWhomItBeganFor()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        var shown = 0;
        var voice = GameRun.Game.GameConfig.LeagueConfig.NewLeagueStartedCameraStepAudioEvent;
        // Counts only steps that speak the new league's voice, as other camera sequences use the
        // same channel.
        GameEventChannel<RegisterSimpleCameraSequenceStep>.Instance.AddListener(look => shown += look.Data.SequenceStep?.Voice == voice ? 1 : 0);
        VornUser? sister = null;
        // Not awaited: the frames that run inside Until go on until the answer has set the sister.
        AddSister().Forget();
        run.Until(() => sister != null, "a sister");
        var child = Profile.ProfileGuid;
        Profile.DebugAddWordStars(10);
        Profile.DebugAddDaysPlayed(1);
        new LoadAreaEvent { Area = GameRun.Game.GameConfig.SeasonControllerConfig.ActiveSeasonOrNull!.HubArea }.Raise();
        run.Until(() => GameRun.IsPlayingIn == "LanternHill", "the hill");
        BeginSession(sister!.Guid);
        // Neither the hill nor the sister's session may show the first child's league.
        Assert.Equal(0, shown);
        // Her own begins meanwhile.
        Profile.DebugAddWordStars(10);
        Profile.DebugAddDaysPlayed(1);
        ComeHome(run);
        // The sister sees her own league, which makes 1. The first child's is still waiting and
        // makes 2 when that child returns.
        Assert.Equal(1, shown);
        BeginSession(child);
        Assert.Equal(2, shown);

        void BeginSession(string? next)
        {
            new StartNewSessionEvent(SessionActionType.AppStart, next).Raise();
            // The old session is still playing just after the request, so without this wait the
            // next one would be satisfied at once.
            run.Until(() => !GameRun.IsPlaying, "the session's end");
            run.Until(() => GameRun.IsPlaying, "the next one's play");
            Assert.Equal(next, Profile.ProfileGuid);
        }

        async Task AddSister() =>
            sister = await AppBackend.Instance!.AddUserAsync(new() { Name = "Ada", ReadingAge = 9, Locale = "US" }, RequestBehaviourVorn.GetDefault(), default);
    }

    /// <summary>
    /// Loads the area the child is in once more. As with a new session, play must first stop before
    /// its return means anything.
    /// </summary>
    private static void ComeHome(GameRun run)
    {
        new LoadAreaEvent { Area = GameRun.Game.AreaLogic.CurrentArea!.Config }.Raise();
        run.Until(() => !GameRun.IsPlaying, "the way");
        run.Until(() => GameRun.IsPlaying, "home");
        // What is new there is shown first.
        run.Frames(60);
        // Showing what is new can interrupt play again after it has begun, hence a second wait
        // after 60 frames.
        run.Until(() => GameRun.IsPlaying, "a look around");
    }
}
