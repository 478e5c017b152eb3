/*
 * Checks which child plays after a session changes hands: between siblings, devices, game versions
 * and visitors of a demo. Each test starts a GameRun on its own temporary folder, changes
 * something in the backend, the cloud document or the profile, and begins a new session or waits
 * for the game to end the old one. Two tests start a second run on the same folder to see what has
 * survived, so the first run must be closed before. PlayForMinutes and PlayElsewhere supply the
 * played time and the other device.
 */
using System.Text.RegularExpressions;
using Vorn.Core.VornBackend;
using Vorn.Core.VornBackend.Generated.Model;
using Vorn.Core.VornCloudStore;
using Vorn.Project.Storage;

namespace Vorn.Journeys;

/// <summary>Who plays today?</summary>
public sealed class FamilyTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("family-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void WithSeveralChildrenTheParentIsAsked()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        // Added through the backend and not through the profile, so the first child goes on
        // playing and the family has two to choose from.
        var sister = AppBackend.Instance!.AddUserAsync(new VornUser { Name = "Ada", ReadingAge = 9, Locale = "US" }, RequestBehaviourVorn.GetDefault(), default);
        run.Until(() => sister.IsCompleted, "a sister");

        new StartNewSessionEvent(SessionActionType.MultipleDevicesDetected, null).Raise();
        run.Accept(GameRun.Game.GameConfig.ProfileManagementMessagesConfig.DifferentDeviceIDDetectedOnRemoteDocMessage);
        run.Until(() => FindFirst<ProfileSelectionView>() != null, "the question who plays");
        run.Frames(20);
        var choices = FindAll<OnboardingProfileWidget>().ToList();
        // Sorted, so that the order of the widgets doesn't matter. The first child has no name of
        // its own and is listed as Anonymous.
        Assert.Equal(["Ada", "Anonymous"], choices.Select(choice => choice.ProfileNameLabel.Text).Order());
        choices.Find(choice => choice.ProfileNameLabel.Text == "Ada")!.SelectProfileButton.Press();
        run.Until(() => GameRun.IsPlaying, "the sister's play");
        Assert.Equal("Ada", GameRun.Game.Profile.ProfileName);
    }

    [Fact]
    public void ARefusedLoginOfAnAnonymousFamilyComesBack()
    {
        string? child;
        // The block disposes the first run before the second one opens the same folder.
        using (var run = new GameRun(_folder))
        {
            run.Until(() => GameRun.IsPlaying, "play");
            child = GameRun.Game.Profile.ProfileGuid;
            run.Host.Services!.Switches.RefuseNextLogin();
            // Any request would do whose login can be refused. Its outcome is of no interest, so
            // the task is dropped and the test watches for the message and the sign-out instead.
            _ = AppBackend.Instance!.GetAccountDataAsync(RequestBehaviourVorn.GetDefault(), default);
            run.Accept("Nothing is lost");
            run.Until(() => !AppBackend.Instance!.IsLoggedIn, "the sign-out");
            run.Quit();
        }
        using var again = new GameRun(_folder);
        again.Until(() => GameRun.IsPlaying, "play after the next start");
        // The same id means that the family was found again and no new child was made in its
        // place.
        Assert.Equal(child, GameRun.Game.Profile.ProfileGuid);
    }

    [Fact]
    public void AChildThatPlaysOnAnotherDeviceCanComeBack()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        PlayForMinutes(run);
        var child = GameRun.Game.Profile.ProfileGuid!;
        // A different device id in the child's document is what the game takes as a sign that it
        // is played elsewhere. The message accepted below follows from it.
        PlayElsewhere(run, new("DeviceId", "another one"));

        run.Accept(GameRun.Game.GameConfig.ProfileManagementMessagesConfig.DifferentDeviceIDDetectedOnRemoteDocMessage);
        // Play is still on when the message is accepted. Without this wait the next one would be
        // met by the old session.
        run.Until(() => !GameRun.IsPlaying, "the session's end");
        run.Until(() => GameRun.IsPlaying, "play in a new session");
        Assert.Equal(child, GameRun.Game.Profile.ProfileGuid);
        // PlayForMinutes makes 2.5 minutes, so more than 2 must arrive in the reports although
        // another device took over.
        run.Until(() => ReceivedReports.MinutesPlayed(_folder, "2026-01-14") > 2, "what it had played here");
    }

    [Fact]
    public void ASiblingThatIsAddedHasNotPlayedYet()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        PlayForMinutes(run);
        var creation = GameRun.Game.Profile.CreateAndLoadProfileAsync("Tom", new(2018, 1, 1), 8, "US", default);
        run.Until(() => creation.IsCompletedSuccessfully, "a brother");
        // Creating Tom has already loaded him, so the id handed over here is his.
        new StartNewSessionEvent(SessionActionType.AppStart, GameRun.Game.Profile.ProfileGuid).Raise();
        run.Until(() => !GameRun.IsPlaying, "the session's end");
        run.Until(() => GameRun.IsPlaying, "the brother's play");
        // Tom begins with no time from other sessions, while the 2.5 minutes played before him are
        // still reported. Had they been lost or counted twice, the range from 2 to 3 would not
        // hold.
        Assert.Equal(("Tom", 0), (GameRun.Game.Profile.ProfileName, GameRun.Game.Profile.GetCurrentDayTimedPlayedInOtherSessions));
        Assert.InRange(ReceivedReports.MinutesPlayed(_folder, "2026-01-14"), 2, 3);
    }

    /// <summary>The town around it is still there when another one is added, and when it is deleted itself.</summary>
    [Fact]
    public void AMissionEndsWithTheChildThatBeganIt()
    {
        using var run = new GameRun(_folder);
        run.Until(() => GameRun.IsPlaying, "play");
        var child = GameRun.Game.Profile.ProfileGuid;
        WallDayTests.Travel(run, "GullQuay");
        new ChangeStateToNoneEvent().Raise();
        var creation = GameRun.Game.Profile.CreateAndLoadProfileAsync("Tom", new(2018, 1, 1), 8, "US", default);
        run.Until(() => creation.IsCompletedSuccessfully, "a brother");
        BeginSession(GameRun.Game.Profile.ProfileGuid);
        // Exactly one aborted mission, under the id of the child that began it. By now Tom is the
        // current profile, so a report written with the current id would name him.
        Assert.Equal([child], Regex.Matches(ReceivedReports.Read(_folder), "missionAborted (\\S+)").Select(mission => mission.Groups[1].Value));

        WallDayTests.Travel(run, "GullQuay");
        new ChangeStateToNoneEvent().Raise();
        var deletion = GameRun.Game.Profile.DeleteCurrentProfileAsync(default);
        run.Until(() => deletion.IsCompletedSuccessfully, "the brother's end");
        // Tom is deleted, so no id is handed over, and the game has to come back to the first
        // child by itself.
        BeginSession(null);
        Assert.Equal(child, GameRun.Game.Profile.ProfileGuid);

        // Waits for the end before the beginning, since play may still be on when the event is
        // raised.
        void BeginSession(string? next)
        {
            new StartNewSessionEvent(SessionActionType.AppStart, next).Raise();
            run.Until(() => !GameRun.IsPlaying, "the session's end");
            run.Until(() => GameRun.IsPlaying, "the next one's play");
        }
    }

    [Fact]
    public void WhatANewerGameHasStoredIsNotPlayedHowOftenOneTries()
    {
        using (var run = new GameRun(_folder))
        {
            run.Until(() => GameRun.IsPlaying, "play");
            // One version above what this game knows, written into the stored document as a newer
            // game would leave it.
            PlayElsewhere(run, new("Version", ProfileStateDocument.kCurrentVersion + 1));
            run.Quit();
        }
        using var again = new GameRun(_folder);
        for (var i = 0; i < 2; i++)
        {
            // Also stops when play begins, so that a wrong start is caught by the assertion below
            // and not by a long wait for the message.
            again.Until(() => GameRun.IsPlaying || FindAll<Label>().Any(label => label.Text.Contains("newer version")), "the message");
            Assert.False(GameRun.IsPlaying);
            // A link to this child begins another session, too.
            new StartNewSessionEvent(SessionActionType.AppStart, null).Raise();
            // Lets the new session take hold before the next round looks for the message again.
            again.Frames(2);
        }
    }

    [Fact]
    public void EveryVisitorOfADemoStartsAfresh()
    {
        using var run = new GameRun(_folder, GameRun.WithSettings(_folder, "PlayTest", "type: PlayTestConfig\nEnabled: true\nDemoMode: true\nSkipCharacterSelectionScreen: true\n"));
        string? visitor = null;
        for (var i = 0; i < 2; i++)
        {
            run.Until(() => FindFirst<SelectGradeView>() != null, "the question for the grade");
            run.Frames(5);
            // Picks the grade whose label ends in 3, for which the profile below must have a
            // reading age of 9.
            FindAll<SelectGradeButtonWidget>().First(choice => choice.Label.Text.EndsWith('3')).Button.Press();
            run.Until(() => GameRun.IsPlaying, "a visitor's play");
            Assert.Equal(("CoolSkater_23", 9), (GameRun.Game.Profile.ProfileName, GameRun.Game.Profile.ReadingAge));
            // Arguments are evaluated from left to right, so the previous visitor's id is compared
            // with the new one, which is stored in the same step. In the first round the previous
            // id is null.
            Assert.NotEqual(visitor, visitor = GameRun.Game.Profile.ProfileGuid);
            // The name for friends is free again once its visitor has left.
            var claim = GameRun.Game.Profile.ClaimAnonymousProfileAndCreatePublicProfileAsync("Milo", default);
            // Waits for any completion, also a failed one, so that the assertion can show the
            // reason. Both visitors claim the same name, and the second claim succeeds only if the
            // first has been given up.
            run.Until(() => claim.IsCompleted, "a name for friends");
            Assert.True(claim.IsCompletedSuccessfully, $"{claim.Exception?.InnerException?.Message}");
            GameRun.Game.Hud.Settings.onClick.Raise();
            // Restarting the demo leads back to the question for the grade, with which the next
            // round begins.
            run.Accept(GameRun.Game.GameConfig.PlayTestConfig.RestartDemoModeQueryMessage);
        }
    }

    /// <summary>A single long step would be a laptop's sleep.</summary>
    private static void PlayForMinutes(GameRun run)
    {
        // Three steps of 50 seconds make 150 seconds, or 2.5 minutes. The frame after each step
        // lets the game count it before the clock moves on.
        for (var i = 0; i < 3; i++)
        {
            run.Clock.Now += TimeSpan.FromSeconds(50);
            run.Frames(1);
        }
    }

    /// <summary>
    /// Changes one field of the current child's progression document from a second database client,
    /// as another device would. The caller chooses the field: a device id for play elsewhere, a
    /// version for a newer game.
    /// </summary>
    private static void PlayElsewhere(GameRun run, KeyValuePair<string, object?> change)
    {
        var child = GameRun.Game.Profile.ProfileGuid!;
        var other = DatabaseApp.Configure(run.Host.Services!.Address, "other-device");
        // Started without await, because the run has to go on making frames while the write is
        // under way. Until does that and returns when the change is committed.
        var write = Write();
        run.Until(() => write.IsCompletedSuccessfully, "the other device");

        async Task Write()
        {
            // The token is issued for this child, and the second client signs in with it before it
            // touches the document.
            var token = await CloudAuthVornClient.Instance!.GetCloudStoreTokenWithCustomClaim(child, default);
            await other.Auth.SignInWithCustomTokenAsync(token.Token);
            await other.Documents.StartBatch().Update(other.Documents.Document($"profile-progression_v1/{child}"), [change]).CommitAsync();
        }
    }
}
