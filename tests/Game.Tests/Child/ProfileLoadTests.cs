/*
 * Takes a child's profile through loading, unloading, renaming, claiming, migration and school
 * assignments, and checks what the documents hold afterwards. A test first calls WakeUp, or
 * ComeFromSchool for a pupil, so that a profile is loaded before Document is read. It then changes
 * state through the Profile controllers, at the Backend, or by writing straight into Document, and
 * loads or asks again to see what became of it. The device and the services have a clock of their
 * own, so tests that travel in time set Device.Now and ServicesClock.Now to the same moment.
 */
using System.Text.RegularExpressions;
using Vorn.Core.VornBackend;
using Vorn.Project.Storage;

namespace Vorn.Project.Tests;

public sealed class ProfileLoadTests : ChildhoodTest
{
    /// <summary>
    /// Read anew at each use, so after a reload it gives the document that the storage holds then.
    /// One kept in a local across LoadAgain could be the earlier one.
    /// </summary>
    private ProfileStateDocument Document => Documents.ProfileProgression.Value!;

    /// <summary>
    /// Unloads first, so that the load starts from what was stored and not from a profile still in
    /// use. The result is handed back because a refused load is an outcome to check, not an
    /// exception.
    /// </summary>
    private ProfileLoadResult LoadAgain()
    {
        Run(Profile.UnloadAsync(default));
        return Run(Profile.LoadAsync(Child, default, quickLoad: false));
    }

    [Fact]
    public void ASecondChildOfTheSameNameIsAnotherOneAndTakesNothingFromTheFirst()
    {
        WakeUp(Child);
        var coins = Profile.Currency.GetBalance("Coins").Amount;
        // The 7 coins mark the first child: a new child must show 50 without them, and the first
        // must show them again at the end.
        Profile.AddFreeItem(new(Config.Currencies[0], 7));
        var children = new List<string>();
        for (var i = 0; i < 2; i++)
        {
            Run(Profile.CreateAndLoadProfileAsync("Anonymous", new(2018, 5, 1), 8.5, "us", default));
            children.Add(Profile.ProfileGuid!);
            // The arguments come back normalised: a reading age of 8.5 is read as 8 and "us" as
            // "US".
            Assert.Equal((8, "US", 50), (Profile.ReadingAge, Document.Locale, Profile.Currency.GetBalance("Coins").Amount));
            Assert.Equal("Leo", Profile.GetUserFacingPlayerTag(10));
        }
        Assert.Equal(2, children.Distinct().Count());
        Run(Profile.LoadAsync(Child, default, quickLoad: false));
        Assert.Equal(coins + 7, Profile.Currency.GetBalance("Coins").Amount);
        Assert.DoesNotContain(Lines, line => line.Kind is LogKind.Error or LogKind.Exception);
    }

    [Fact]
    public void AStarAndALevelThatGotLostComeBack()
    {
        WakeUp(Child);
        var practice = Words.GetWordsForActivity(ActivityType.DailyWords).AllWordsForActivity[0];
        // The events are raised directly and not through Play, so the one star expected below
        // rests on these two alone.
        new WordActivityInteractionStartedEvent(practice.Word.Id, practice.Activity, null).Raise();
        new WordActivityInteractionEvent("", "", true, null, practice.Activity, null).Raise();
        // The new reading age goes to the backend and not through Profile, so only the reload can
        // bring the 11 into the profile.
        Run(Backend.UpdateUserAsync(new() { ReadingAge = 11 }, Child, RequestBehaviourVorn.GetDefault(), default));
        LoadAgain();
        Assert.Equal((1, 11), (Document.Stars, Profile.ReadingAge));
    }

    [Fact]
    public void AChildThatIsGoneAlreadyCanBeDeletedAllTheSame()
    {
        WakeUp(Child);
        // The user is removed at the backend while the profile is still loaded, so the deletion
        // meets a child who no longer exists there. It must still finish and forget the latest
        // profile's id.
        Run(Backend.RemoveUserAsync(Child, RequestBehaviourVorn.GetDefault(), default));
        Run(Profile.DeleteCurrentProfileAsync(default));
        Assert.Null(ProfileLoadHelper.GetLatestLoadedProfileGuidOrNull());
    }

    [Fact]
    public void NoReminderCallsAChildByItsFormerName()
    {
        WakeUp(Child);
        // One title holds the name and the other does not. Both are due a day ahead, so the rename
        // and not the passing of time must be what removes the first.
        foreach (var text in new[] { $"What did {Profile.ProfileName} learn?", "A word at dinner?" })
            Notifications.Post("ParentInsights", text, "", "", Device.Now.UtcDateTime.AddDays(1));
        Run(Profile.UpdateProfileNameAsync("Lina", default));
        Assert.Equal(["A word at dinner?"], Notifications.Pending.Select(planned => planned.Title));
    }

    [Fact]
    public void WhoTakesANameIsShownToFriendsAsItIs()
    {
        WakeUp(Child);
        // One practice gives the public profile something to show: the 1 star and 1 word expected
        // at the end.
        Play(Words.GetWordsForActivity(ActivityType.DailyWords).AllWordsForActivity[0]);
        var zoe = Config.Characters.Find(character => character.ItemId == "Zoe")!;
        Profile.AddFreeItem(new(zoe, 1));
        Profile.Character.SelectCharacter(zoe);
        Profile.PlayerTag!.SetTagState(3, 1);
        Run(Profile.ClaimAnonymousProfileAndCreatePublicProfileAsync("BusyBeaver", default));

        var (tag, shown) = (Documents.PublicProfileStorage.Value!.PlayerTag, Documents.PublicProfileStorage.Value.PlayerStats);
        Assert.Equal(("BusyBeaver", 3, 1), (tag.Text, tag.BackgroundId, tag.FontId));
        // No hat is put on here; ZoeHair comes with choosing the character.
        Assert.Equal(("Zoe", "ZoeHair", 1, 1), (shown.CurrentCharacter, shown.EquippedGear?.Hat, shown.Stars, shown.Words));
    }

    [Fact]
    public void ProgressOfAnEarlierVersionIsBroughtUpToDate()
    {
        WakeUp(Child);
        var (first, second) = (new FtueId { Name = "first" }, new FtueId { Name = "second" });
        // A document of version 5 lies below the minimum of 6, so the load catches up along this
        // order towards the target. As "first" stands before the target "second", it must come out
        // as completed.
        Config.Ftue.CatchupOrder = [first, second];
        (Config.Ftue.MinimumProfileVersion, Config.Ftue.ProfileMigrationFtueIdCatchupTarget) = (6, second);
        // The old id leads to RedCap from here on. Without it the OldCap entries written below
        // would name no hat that the config knows.
        Config.GearConfig.Hats.Find(hat => hat.ItemId == "RedCap")!.AddLegacyID("OldCap");

        (Document.Version, Document.CurrentCharacter) = (5, "Robot");
        // The old id is planted in three places, worn, owned and notified, because the load has to
        // replace it in each of them.
        Document.OwnedCharacters["Leo"].Hat = "OldCap";
        // A character that is owned but has no gear recorded; the load must fill in the
        // character's own hat instead of failing on the null.
        Document.OwnedCharacters["Zoe"] = null!;
        Document.OwnedHats.Add("OldCap");
        Document.Notification.Hats.Add("OldCap");
        Assert.Equal(ProfileLoadResult.Success, LoadAgain());

        // Version 5 has become 8, and the character "Robot" has given way to "Leo", whose OldCap
        // is now RedCap.
        Assert.Equal((8, "Leo", "RedCap"), (Document.Version, Document.CurrentCharacter, Profile.Character.CurrentGearSet!.Hat));
        Assert.Equal("ZoeHair", Document.OwnedCharacters["Zoe"].Hat);
        Assert.Contains("RedCap", Document.OwnedHats);
        Assert.Equal(["RedCap"], Profile.Notification.HatNotificationIds);
        Assert.Equal(FtueStateType.Completed, Profile.Ftue.GetFtueState(first));
    }

    [Fact]
    public void ProgressOfALaterVersionIsLeftAlone()
    {
        WakeUp(Child);
        // 9 is above the 8 that a migrated document reaches, so the load must refuse it and not
        // migrate it.
        Document.Version = 9;
        Assert.Equal(ProfileLoadResult.UpdateRequired, LoadAgain());
        // Coins are added and the focus is lost and regained after the refused load. None of this
        // may reach the stored document: the last load still finds version 9, and a balance of 50
        // and not 1050.
        Profile.AddFreeItem(new(Config.Currencies[0], 1000));
        Loop.SetFocus(false);
        Loop.SetFocus(true);
        LoadAgain();
        // A new child's present, and nothing of the 1000.
        Assert.Equal((9, 50), (Document.Version, Profile.Currency.GetBalance("Coins").Amount));
    }

    [Theory]
    [InlineData(2026)]
    // A computer whose clock has never been set.
    [InlineData(2019)]
    public void AStudentSeesTheTeachersWordsAndIsRewardedOnce(int year)
    {
        // Both clocks are set before the child exists, so that profile and assignment are made in
        // the same year.
        Device.Now = ServicesClock.Now = new(year, 1, 14, 15, 0, 0, default);
        ComeFromSchool();
        var assignments = Profile.AssignmentsProfileController;
        var current = Run(assignments.GetAssignmentInfoAsync(new())).Single();
        Assert.Equal((current, 8, 0f), (assignments.GetCurrentAssignmentOrNull(), current.AssignmentWordsById.Count, current.ProgressPercentage));

        // Eight exposures for each of the 8 words take the assignment from a progress of 0 to a
        // reward that can be claimed.
        foreach (var word in current.AssignmentWordsById.Keys)
            for (var i = 0; i < 8; i++)
                assignments.NotifyWordExposure(word, WordActivityType.AssembleSyllables);
        Assert.True(assignments.HasClaimableAssignmentInCache);
        Assert.True(assignments.TryClaimRewardForAssignmentCompletion(Config.AssignmentForSchoolsConfig.AssignmentCompletionReward.AsItemValue, current.AssignmentId));
        // The claim must pay and clear the flag in one go; a flag left standing would offer the
        // reward again.
        Assert.Equal((false, 200), (assignments.HasClaimableAssignmentInCache, Profile.Currency.GetBalance("Coins").Amount));
    }

    [Fact]
    public void LastWeeksRewardIsAnnouncedWhileThisWeeksWordsArePractised()
    {
        ComeFromSchool();
        var assignments = Profile.AssignmentsProfileController;
        // Met now, it is not among the new words of next week.
        Play(Words.GetWordsForActivity(ActivityType.DailyWords).AllWordsForActivity[0]);
        // Successes are written into the document without raising exposures, so last week's
        // assignment is complete while nothing has announced its reward yet.
        foreach (var word in Run(assignments.GetAssignmentInfoAsync(new())).Single().AssignmentWordsById.Keys)
            Document.Words.GetOrNew(word).Tier1Successes = 8;
        Device.Now = ServicesClock.Now += TimeSpan.FromDays(7);
        // The current assignment is answered from a cache, which has to be refreshed after the
        // week has passed and before this week's words are read from it.
        Run(assignments.RefreshAssignmentsCacheAsync(new()));

        var isAnnounced = false;
        // Subscribed only after the refresh, so the flag can come only from the exposure that
        // follows. That word belongs to the new week, hence the reward reported is last week's.
        assignments.OnAssignmentsUpdated += (_, hasReward) => isAnnounced = hasReward;
        assignments.NotifyWordExposure(assignments.GetCurrentAssignmentOrNull()!.AssignmentWordsById.Keys.Last(), WordActivityType.AssembleSyllables);
        Assert.True(isAnnounced);
    }

    [Fact]
    public void WhatATeacherSetsWhileTheChildPlaysIsListed()
    {
        ComeFromSchool();
        var assignments = Profile.AssignmentsProfileController;
        // The first request lists the week before the clocks move. The second, made without a
        // refresh of the cache, must still contain an assignment that ends after the new date.
        Run(assignments.GetAssignmentInfoAsync(new()));
        Device.Now = ServicesClock.Now += TimeSpan.FromDays(7);
        Assert.Contains(Run(assignments.GetAssignmentInfoAsync(new())), assignment => assignment.EndDate > Device.Now);
    }

    /// <summary>
    /// Leaves the first child, signs in by way of the school's page, and loads a new child under
    /// that sign-in. The order matters: Mia is added only once the school account is the one signed
    /// in.
    /// </summary>
    private void ComeFromSchool()
    {
        const string Redirect = "rovlexgame://login?deep_link_value=login_with_clever";
        WakeUp(Child);
        Run(Profile.UnloadAsync(default));
        // The redirect has a query of its own, so it is escaped to stay one parameter. The same
        // text goes into the exchange below, as the OAuth code flow demands.
        var page = Run(new HttpClient().GetStringAsync($"{Services.Address}/authorise/clever?response_type=code&redirect_uri={Uri.EscapeDataString(Redirect)}"));
        // The code is cut out of the page's link up to the closing quote: code=abc" gives abc.
        Run(Backend.SignInWithCleverAsync(Regex.Match(page, "code=([^\"]+)").Groups[1].Value, Redirect, null, default));
        LoadChild(AddChild("Mia"));
    }
}
