/*
 * Tests how a child's documents are saved, sent again after failures and shared between devices.
 * The constructor signs the child in and starts the document manager; most tests then load
 * Progress, change its Value and ask for a save. ReadStored and GoOnElsewhere sign in separately,
 * the one to see what the service holds and the other to write as a second device. Time passes
 * through Frames, Loop.Clock or ServicesClock, and outages come from Services.Switches. A shorter
 * DatabaseConnection.Patience makes a request that gets no answer fail quickly.
 */
using System.Collections;
using Vorn.Core.VornCloudStore;
using Vorn.Project.Storage;

namespace Vorn.Core.Tests.Backend;

public sealed class DocumentStorageTests : ChildTest
{
    private readonly DatabaseApp _app;
    private readonly CloudDocumentDataManager _documents;

    public DocumentStorageTests()
    {
        (_app, var auth) = SignInToDatabase(Child);
        _documents = CloudDocumentDataManager.Initialize(TimeSpan.FromSeconds(5), DatabaseLogLevel.Warning, auth, _app, validationModeEnabled: false);
    }

    private CloudDocumentClient Client
    {
        get
        {
            // Each read of this property makes another client on the same app, so two reads give
            // two clients that share no object.
            var client = new CloudDocumentClient(isPersistenceEnabled: false);
            client.Initialize(TimeSpan.FromSeconds(5), DatabaseLogLevel.Warning, _app);
            return client;
        }
    }

    private ProfileStateDocumentStorage Progress => _documents.ProfileProgression;

    public override void Dispose()
    {
        // Patience is static. A test that fails halfway would otherwise leave its 0.3 seconds to
        // the tests after it.
        DatabaseConnection.Patience = TimeSpan.FromSeconds(30);
        base.Dispose();
    }

    [Fact]
    public void WhatChangedInTheLastSecondIsStoredWhenTheWindowCloses()
    {
        Run(Progress.Load(Child, false, None));
        // A child without a document gets a new one on loading, already marked with this device
        // and the current version.
        Assert.Equal((UserIdentifier.InstallId, 8), (Progress.Value!.DeviceId, Progress.Value.Version));
        Progress.Value.Currencies["Coins"] = 12;
        // The dot belongs to the key. It has to arrive as one word and not as a path of two
        // levels.
        Progress.Value.Words["cat.noun"] = new WordState { Tier1Successes = 1 };
        Progress.SaveInBackground();
        // The save has only been asked for at this point. Closing has to carry it out and wait for
        // the service before the loop ends.
        Loop.Quit();
        // Short frames: a busy machine needs its five seconds.
        FramesUntil(() => Loop.HasEnded, seconds: 0.001f);
        var stored = ReadStored();
        Assert.Equal((12, 1), (stored.Currencies["Coins"], stored.Words["cat.noun"].Tier1Successes));
    }

    [Fact]
    public void SavesOnceWhenThePlayerPauses()
    {
        Run(Progress.Load(Child, false, None));
        var clock = new DeviceClock();
        // With a clock moved by hand, minutes go by in three frames.
        Loop.Clock = clock;
        var saves = 0;
        Progress.OnStorageSaving += () => saves++;

        Progress.Value!.Stars = 1;
        Progress.SaveInBackground();
        clock.Now += TimeSpan.FromMinutes(1);
        Frames(3);
        // A minute alone doesn't save, as the player hasn't pressed anything yet. It takes a
        // press, a release and then just over five seconds of quiet.
        Assert.Equal(0, saves);
        Input.Devices.Set(PadButton.South, true);
        Frames(2);
        Input.Devices.Set(PadButton.South, false);
        Frames(2);
        clock.Now += TimeSpan.FromSeconds(5.1);
        Frames(3);
        // Asked for again, but no press follows, so another minute brings no second save.
        Progress.SaveInBackground();
        clock.Now += TimeSpan.FromMinutes(1);
        Frames(3);
        Assert.Equal(1, saves);
        // Losing the focus saves at once, without a frame in between, since no later frame can be
        // counted on.
        Loop.SetFocus(false);
        Assert.Equal(2, saves);
        FramesUntil(() => !Progress.HasPendingWrites);
        Assert.Equal(1, ReadStored().Stars);
    }

    [Fact]
    public void AWriteThatFailedIsSentAgain()
    {
        Run(Progress.Load(Child, false, None));
        var controller = Progress.DocumentController!;
        // Every ten seconds it would save while nobody is signed in.
        controller.DisableAutoSaving();
        // Fetched while still signed in, because it is needed to sign in again after each sign-out
        // below.
        var token = Run(CloudAuthVornClient.Instance!.GetCloudStoreTokenWithCustomClaim(Child, None));
        Progress.Value!.Stars = 7;
        Progress.Value.OwnedHats.Add("Cap");
        _app.Auth.SignOut();
        controller.SetDocumentDirty();
        Assert.Throws<DocumentException>(() => Run(controller.Save()));
        // A failed save has to leave the document dirty and the write pending, or the change would
        // be forgotten.
        Assert.True(controller.IsDirty && controller.HasPendingWrites);
        // The second failure is that of a whole document and the third, further down, that of a
        // single field set by its path. Neither may push out what failed before it.
        controller.SaveFullDocumentOnNextWrite();
        Assert.Throws<DocumentException>(() => Run(controller.Save()));

        Run(_app.Auth.SignInWithCustomTokenAsync(token.Token));
        Run(controller.Save());
        controller.UpdateValueAtPath("Stars", 8);
        _app.Auth.SignOut();
        Assert.Throws<DocumentException>(() => Run(controller.Save()));
        Run(_app.Auth.SignInWithCustomTokenAsync(token.Token));
        // Unloading sends what is still waiting. Stars has the 8 of the last edit, and the hat
        // from the first failed save is there too.
        Run(Progress.UnloadAsync(None));
        Assert.False(controller.IsDirty || controller.HasPendingWrites);
        Assert.Equal((8, "Cap"), (ReadStored().Stars, ReadStored().OwnedHats.Single()));
    }

    [Fact]
    public void WritesWaitForTheServiceAndKeepTheirOrder()
    {
        Run(Progress.Load(Child, false, None));
        Services.Switches.Offline = true;
        // The saves below are not waited for, so three writes queue up while the service is away.
        // The short patience makes the wait end in a popup soon.
        DatabaseConnection.Patience = TimeSpan.FromSeconds(0.3);
        for (var stars = 1; stars < 4; stars++)
        {
            Progress.Value!.Stars = stars;
            Progress.Save();
        }
        // The first popup leaves the service offline and the second brings it back. The 3 read at
        // the end shows that the writes weren't applied in the wrong order.
        Popups.BeforePress = () => Services.Switches.Offline = Popups.Shown.Count < 2;
        Run(_documents.WaitForPendingWritesAsync(RequestBehaviourCloudStore.GetDefault(true, true)));
        Assert.Equal("Timeout. Please check your connection []", Popups.Shown[0]);
        Assert.Equal(3, ReadStored().Stars);
    }

    /// <summary>Without a pause: the child keeps a key down all the time.</summary>
    [Fact]
    public void WhoNeverPausesIsSavedAllTheSame()
    {
        Run(Progress.Load(Child, false, None));
        // The key is never released, so the pause that triggers a save in the test above can't
        // come.
        Input.Devices.Set(Key.W, true);
        var saves = 0;
        Progress.OnStorageSaving += () => saves++;
        for (var second = 0; second < 25; second++)
        {
            Progress.Value!.Stars++;
            Progress.SaveInBackground();
            // Ten frames of 0.1 seconds make one second, and the loop runs for 25. One save about
            // every ten seconds gives two or three.
            Frames(10, seconds: 0.1f);
        }
        Assert.InRange(saves, 2, 3);
    }

    [Fact]
    public void EachFieldThatChangesIsStoredTenSecondsLater()
    {
        var controller = Run(Progress.Load(Child, false, None));
        // The iterator changes one field each time it is asked for the next, so the body runs
        // between two changes and a failure names the field.
        foreach (var field in ChangeEachField(controller.Data))
        {
            // Nobody calls SaveInBackground here. The controller has to notice the change by
            // itself.
            Assert.True(controller.IsDirty, field);
            Frames(10, seconds: 1);
            FramesUntil(() => !Progress.HasPendingWrites);
            // Compares the whole document and not just the field, so a change written to the wrong
            // place is found as well.
            var differences = new DocumentDiffChanges().GetDeltaChanges(
                JsonDataToDictionary.ObjectToDictionary(ReadStored()), JsonDataToDictionary.ObjectToDictionary(controller.Data));
            Assert.False(differences.DeltaChangesDetected || differences.NeedWholeDocument || controller.IsDirty, $"{field}: {differences}");
        }
    }

    [Fact]
    public void ThereAndBackAcrossAnOutageEndsWhereItBegan()
    {
        Run(Progress.Load(Child, false, None));
        SetCoins(10);
        Run(Progress.DocumentController!.Save());
        DatabaseConnection.Patience = TimeSpan.FromSeconds(0.3);
        Services.Switches.Stalled = true;
        // The 5 gets no answer, so it is open whether it was stored. Going back to 10 equals the
        // last confirmed state, and a plain comparison with that would find nothing to send. The
        // 10 must win all the same.
        SetCoins(5);
        Assert.Throws<TimeoutException>(() => Run(Progress.DocumentController.Save()));
        Services.Switches.Stalled = false;
        DatabaseConnection.Patience = TimeSpan.FromSeconds(30);
        SetCoins(10);
        Run(Progress.UnloadAsync(None));
        Assert.Equal(10, ReadStored().Currencies["Coins"]);

        void SetCoins(int coins)
        {
            Progress.Value!.Currencies["Coins"] = coins;
            Progress.SaveInBackground();
        }
    }

    [Fact]
    public void AClockThatWasSetRightEndsNeitherSavingNorListening()
    {
        var told = false;
        Run(Progress.Load(Child, false, None));
        Progress.OnDeviceIDChangedOnRemote += () => told = true;
        // The jump comes before the outage, so that whatever connects again afterwards does so
        // under the new time. Both directions are then checked: a write from here, and news from
        // another device.
        ServicesClock.Now += TimeSpan.FromDays(40);
        Services.Switches.Offline = true;
        Services.Switches.Offline = false;
        Progress.Value!.Stars = 4;
        Progress.SaveInBackground();
        Run(Progress.DocumentController!.Save());
        Assert.Equal(4, ReadStored().Stars);
        GoOnElsewhere(stars: 9);
        FramesUntil(() => told);
        Run(Progress.UnloadAsync(None));
    }

    /// <summary>A child closes the lid while the game starts, and opens it the next day.</summary>
    [Fact]
    public void WhoIsLateToSignInGetsAnotherToken()
    {
        var auth = CloudAuthVornClient.Instance!;
        var token = Run(auth.GetCloudStoreTokenWithCustomClaim(Child, None));
        ServicesClock.Now += TimeSpan.FromDays(1);
        // The token is a day old by now. Signing in has to succeed without bothering the player.
        Run(auth.SignInWithCustomTokenWithClaim(Child, token, false, None));
        Assert.Empty(Popups.Shown);
    }

    /// <summary>The process is gone before the service has heard of the last star.</summary>
    [Theory]
    [InlineData(false, 5)]
    [InlineData(true, 1)]
    public void WhatAKilledGameCouldNotSendIsSentAtTheNextStart(bool otherDeviceHasPlayed, int stars)
    {
        // One star is confirmed, then the write of five is refused and the process ends. If the
        // child has played nowhere else, the next start sends the five. If another device has put
        // its id in the document, the old write is dropped and the one star stays.
        Run(Progress.Load(Child, false, None));
        Progress.Value!.Stars = 1;
        Progress.SaveInBackground();
        Run(Progress.DocumentController!.Save());
        Services.Switches.RefuseNextCommit();
        Progress.Value.Stars = 5;
        Progress.Save();
        // Waits until the refusal has been used up, so the write has been tried and turned down
        // before the process ends.
        FramesUntil(() => Services.Switches.CommitsToRefuse == 0);
        // No write, although it can be read.
        File.AppendAllText(DataFolder.Of("Writes.jsonl"), """{"id":5}""" + "\n");

        StartProcessAgain();
        var (app, auth) = SignInToDatabase(Child);
        if (otherDeviceHasPlayed)
            Run(app.Documents.StartBatch().Update(app.Documents.Document($"profile-progression_v1/{Child}"), [new("DeviceId", "another one")]).CommitAsync());
        // The second manager shares no objects with the first. What it knows of the unsent write
        // can come only from the data folder.
        var documents = CloudDocumentDataManager.Initialize(TimeSpan.FromSeconds(5), DatabaseLogLevel.Warning, auth, app, validationModeEnabled: false);
        Assert.Equal(stars, Run(documents.ProfileProgression.Load(Child, false, None)).Data.Stars);
    }

    /// <summary>A virus scanner looks at what has just been written.</summary>
    [Fact]
    public void AFileThatSomebodyHoldsKeepsNoWriteBack()
    {
        Run(Progress.Load(Child, false, None));
        // FileShare.None makes other attempts to open the file fail. Both saves and the wait lie
        // inside the block, so the writes have to reach the service without it.
        using (new FileStream(DataFolder.Of("Writes.jsonl"), FileMode.Open, FileAccess.Read, FileShare.None))
        {
            for (var stars = 1; stars < 3; stars++)
            {
                Progress.Value!.Stars = stars;
                Progress.Save();
            }
            Run(_documents.WaitForPendingWritesAsync(RequestBehaviourCloudStore.GetDefault(false, true)));
        }
        Assert.Equal(2, ReadStored().Stars);
    }

    [Fact]
    public void WhatIsReadBackIsWhatWasSaved()
    {
        // A storage of its own, because validation is off in the shared manager. With it on, a
        // save is followed by a comparison that writes its result to the log.
        var checking = new ProfileStateDocumentStorage("profile-progression_v1/{0}", validationEnabled: true, Client);
        var progress = Run(checking.Load(Child, false, None)).Data;
        // These values are easily changed on the way: fractions, a slash in a key, an @ in front
        // of a key or a text, times, enums and maps inside maps.
        progress.Areas["Hub"] = new AreaState { RaceTrackData = { PlayersBestTrackTimes = [61.37f, 60] }, Graffiti = { ["wall/1"] = new TagState { Word = "@cat" } } };
        progress.Currencies["@time"] = 1;
        progress.DailyStreak.LastDate = DateTime.UtcNow;
        progress.CurrentDailyPrizeTrack!.Rewards["0"] = new RewardItemValue { ItemId = "Cap", ItemType = ItemType.Hat, ClaimTime = DateTime.UtcNow };
        progress.CurrentLeagueOrNull = new LeagueData { StartDateUtc = DateTime.UtcNow, FakeLeaguePlayers = new() { ["a"] = new("a", "b", new() { ["0"] = 3 }) } };
        checking.SaveInBackground();
        // Drops what loading has logged, so that the checks below see the lines of this save
        // alone.
        Lines.Clear();
        Run(checking.DocumentController!.Save());
        Assert.Contains(Lines, line => line.Message.StartsWith("Validation OK", StringComparison.Ordinal));
        // A difference would be told here.
        Assert.DoesNotContain(Lines, line => line.Message.StartsWith("Delta changes detected", StringComparison.Ordinal));
        Run(checking.UnloadAsync(None));
    }

    [Fact]
    public void AnotherDeviceTakesTheChildOver()
    {
        var told = 0;
        Run(Progress.Load(Child, false, None));
        Progress.OnDeviceIDChangedOnRemote += () => told++;
        Progress.Value!.Stars = 1;
        Progress.Value.CurrentLeagueOrNull = new LeagueData { StartDateUtc = DateTime.UtcNow };
        Progress.Save();
        FramesUntil(() => !Progress.HasPendingWrites);
        // The device's own write comes back as news too, but must not be taken for another device.
        Assert.Equal(0, told);

        GoOnElsewhere(stars: 9);
        FramesUntil(() => told > 0);
        Assert.Equal(1, told);

        // The last change from here still counts, but takes nothing back that has happened there.
        (Progress.Value.Stars, Progress.Value.DaysPlayed, Progress.Value.CurrentLeagueOrNull) = (2, 3, null);
        Progress.SaveFullDocumentOnNextWrite();
        Progress.SaveInBackground();
        // The first attempt doesn't get through.
        DatabaseConnection.Patience = TimeSpan.FromSeconds(0.3);
        Services.Switches.Stalled = true;
        // The failed attempt leaves a whole document waiting, which the unload then sends although
        // another device has taken over.
        Assert.Throws<TimeoutException>(() => Run(Progress.DocumentController!.Save()));
        Services.Switches.Stalled = false;
        DatabaseConnection.Patience = TimeSpan.FromSeconds(30);
        Run(Progress.UnloadAsync(None));
        var stored = ReadStored();
        // The 2 stars from here don't replace the 9, and the league that was cleared here stays.
        // DaysPlayed is 3 because the other device never wrote it. The document goes on belonging
        // to the other device.
        Assert.Equal(("another one", 9, 3, 9), (stored.DeviceId, stored.Stars, stored.DaysPlayed, stored.CurrentLeagueOrNull?.LeaguePoints));
    }

    /// <summary>The window is opened again before the service can be reached.</summary>
    [Fact]
    public void WhoComesBackBeforeTheServiceStillHearsOfAnotherDevice()
    {
        var told = 0;
        Run(Progress.Load(Child, false, None));
        Progress.OnDeviceIDChangedOnRemote += () => told++;
        Loop.SetPause(true);
        Services.Switches.Offline = true;
        Loop.SetPause(false);
        // The failing read proves that the connection is really down when the game comes back from
        // its pause.
        Assert.Throws<DocumentException>(() => Run(_app.Documents.Document($"profile-progression_v1/{Child}").GetSnapshotAsync()));
        Services.Switches.Offline = false;
        // Nothing is loaded again here. The news can arrive only if listening has survived the
        // pause and the outage.
        GoOnElsewhere(stars: 9);
        FramesUntil(() => told > 0);
        Run(Progress.UnloadAsync(None));
    }

    /// <summary>Nothing tells this device of the other one before it writes again.</summary>
    [Fact]
    public void WhoWasCutOffUndoesNothingThatAnotherDeviceHasEarned()
    {
        var controller = Run(Client.GetCloudDocumentController<ProfileStateDocument>(
            $"profile-progression_v1/{Child}", new(false), RequestBehaviourCloudStore.GetDefault(false, true), None)).Controller;
        // The controller is used without a storage, so the test has to enter the device id itself.
        // It is what a later write is judged by.
        controller.Data.DeviceId = UserIdentifier.InstallId;
        Change(stars: 1);
        Run(controller.Save());
        DatabaseConnection.Patience = TimeSpan.FromSeconds(0.3);
        Services.Switches.RefuseNextCommit();
        Change(stars: 2);
        // The write of 2 stars stays unconfirmed, and the other device takes over while it is
        // still waiting.
        Assert.Throws<TimeoutException>(() => Run(controller.Save()));
        DatabaseConnection.Patience = TimeSpan.FromSeconds(30);
        GoOnElsewhere(stars: 9);
        for (var stars = 3; stars < 5; stars++)
        {
            // Both saves end without an exception, but neither 3 nor 4 replaces the 9. The
            // controller must then count as clean, or it would keep sending writes that no longer
            // apply.
            Change(stars);
            Run(controller.Save());
        }
        Assert.Equal(("another one", 9), (ReadStored().DeviceId, ReadStored().Stars));
        Assert.False(controller.IsDirty || controller.HasPendingWrites);

        void Change(int stars)
        {
            controller.Data.Stars = stars;
            controller.SetDocumentDirty();
        }
    }

    [Fact]
    public void TheAccountsSettingsAndTheVersionAreThere()
    {
        // No status has been set for this version, and the answer is live.
        Assert.Equal(VersionStatus.live, Run(_documents.VersionManifests.GetRemoteManifestAsync("1.2.3", None)).Status);
        Run(Services.SetVersionStatus("1.0.0", "updateRequired"));
        Assert.Equal(VersionStatus.updateRequired, Run(_documents.VersionManifests.GetRemoteManifestAsync("1.0.0", None)).Status);

        var created = 0;
        var storage = _documents.AccountStorage;
        // Counts how often an account document is made. The second load must find the first one,
        // even though its write was refused once.
        storage.OnNewStorageCreated += () => created++;
        Run(storage.Load(CloudAuthVornClient.Instance!.AccountId)).TermsAndConditionsVersionAccepted = "1.0";
        // The account is loaded anew before the service has taken it.
        Services.Switches.RefuseNextCommit();
        // Nobody waits for this save. The unload and the new load follow at once, and the accepted
        // version must still be there.
        storage.Save();
        storage.Unload();
        Assert.Equal("1.0", Run(storage.Load(CloudAuthVornClient.Instance!.AccountId)).TermsAndConditionsVersionAccepted);
        Assert.Equal(1, created);
    }

    [Fact]
    public void TwoWindowsOfAFamilyKeepEachOthersSettings()
    {
        var (here, there) = (_documents.AccountStorage, new AccountStorage("accounts_v1/{0}", Client));
        var family = CloudAuthVornClient.Instance!.AccountId;
        // Both load before either saves, so neither copy knows of the other's change. The test
        // passes only if a save leaves alone the fields that weren't changed in its own window.
        Run(here.Load(family));
        Run(there.Load(family));
        here.Account!.MobileNotificationRemindersForChildrenEnabled = true;
        Run(here.SaveAsync());
        there.Account!.LastAppVersionRated = "1.2.3";
        Run(there.SaveAsync());
        var stored = Run(here.Load(family));
        Assert.Equal((true, "1.2.3"), (stored.MobileNotificationRemindersForChildrenEnabled, stored.LastAppVersionRated));
    }

    [Fact]
    public void AFriendRequestArrivesWhileTheGameRuns()
    {
        Run(Backend.UpdateGamerTagAsync("Iris", Child, Default, None));
        // Ben's search below looks through the public profiles, so this one has to be stored
        // first. The tag is kept in lower case, and a search for "IRIS" finds it.
        Run(_documents.PublicProfileStorage.Load(Child, None)).Data.GamerTagLowerCase = "iris";
        _documents.PublicProfileStorage.Save();
        var mine = _documents.FriendListStorage;
        Run(mine.Load(RequestBehaviourCloudStore.GetDefault(true, true), None));
        Assert.False(mine.FriendNotificationUIWrapper.HasFriendViewNotification);

        UseDevice("second");
        // From here on Backend belongs to Ben's family, while "mine" keeps working with the first
        // child's connection.
        Backend = StartBackend();
        Run(Backend.RegisterAnonymousAsync(null, Default, None));
        var ben = AddChild("Ben");
        Run(Backend.UpdateGamerTagAsync("Ben", ben, Default, None));
        var (app, auth) = SignInToDatabase(ben);
        var client = new CloudDocumentClient(false);
        client.Initialize(TimeSpan.Zero, DatabaseLogLevel.Error, app);
        var bens = new FriendListStorage("profile-friend-list_v1/{0}", "public-profile-identity_v1", client, auth, app.Functions);
        Run(bens.Load(RequestBehaviourCloudStore.GetDefault(true, true), None));
        var found = Run(bens.QueryPublicProfileCollection("IRIS", RequestBehaviourCloudStore.GetDefault(false, true), None));
        Assert.Equal(Child, found.ProfileId);
        Assert.Equal(ResponseState.Ok, Run(bens.SendFriendRequest(Child, RequestBehaviourCloudStore.GetDefault(false, true), None)).ResponseState);
        // An unknown child is answered with a failed state and not with an exception, so callers
        // have to look at ResponseState.
        Assert.Equal(ResponseState.Failed, Run(bens.SendFriendRequest("nobody", RequestBehaviourCloudStore.GetDefault(false, true), None)).ResponseState);

        // The first child's list isn't loaded again; the request has to arrive by listening.
        FramesUntil(() => mine.FriendNotificationUIWrapper.HasFriendViewNotification);
        Assert.Equal(("Ben", FriendState.FriendRequestReceived), (mine.FriendListDocument!.Friends[ben].GamerTag, mine.FriendListDocument.Friends[ben].FriendState));
        // The mark goes out at once, before the service has answered.
        mine.AckNotificationFireAndForget(ben);
        Assert.False(mine.FriendNotificationUIWrapper.HasFriendViewNotification);
        Run(mine.AcceptFriendRequest(ben, RequestBehaviourCloudStore.GetDefault(false, true), None));
        // Ben's side learns of the acceptance in the same way, without a load of its own.
        FramesUntil(() => bens.FriendListDocument!.Friends[Child].FriendState == FriendState.Friends);
        Assert.Equal(["iris"], Run(bens.GetPublicProfilesOfFriends(RequestBehaviourCloudStore.GetDefault(false, true), None)).Select(profile => profile.GamerTagLowerCase));
        Assert.Equal(new UserState(SignInState.SignedInWithCustomClaim, ben), Run(auth.GetUserState(None)));
        // The next child sees none of these news.
        Assert.True(bens.FriendNotificationUIWrapper.HasFriendViewNotification);
        bens.Unload();
        Assert.False(bens.FriendNotificationUIWrapper.HasFriendViewNotification);
        mine.Unload();
    }

    /// <summary>Another device takes the child over and plays.</summary>
    private void GoOnElsewhere(int stars)
    {
        var (other, _) = SignInToDatabase(Child);
        var document = other.Documents.Document($"profile-progression_v1/{Child}");
        // One batch, so the new device id and the new stars arrive together. The dotted name
        // reaches a single field within the league and leaves its neighbours as they are.
        Run(other.Documents.StartBatch().Update(document, [new("DeviceId", "another one"), new("Stars", stars), new("CurrentLeagueOrNull.LeaguePoints", stars)]).CommitAsync());
    }

    /// <summary>One after the other, down to the records in its maps.</summary>
    private static IEnumerable<string> ChangeEachField(object record)
    {
        foreach (var field in record.GetType().GetProperties())
        {
            // Members that can't be set are passed over. So are the device id, which decides whose
            // writes count, and the serialized twin of FtueStates.
            if (!field.CanWrite || field.Name is nameof(ProfileStateDocument.DeviceId) or nameof(ProfileStateDocument.FtueStatesSerialized))
                continue;
            var (value, type) = (field.GetValue(record), field.PropertyType);
            var inner = value;
            if (value is IDictionary map)
                map["a.b"] = inner = Another(null, type.GenericTypeArguments[1]);
            else if (value is IList list)
                list.Add(Another(null, type.GenericTypeArguments[0]));
            else if (value == null || type.IsValueType || value is string)
                field.SetValue(record, inner = Another(value, type));
            // Compares references, and a boxed number is a new object, so a replaced value always
            // counts. A list is changed in place and needs the second test. A record that was
            // already there is not reported itself, only its members below.
            if (value != inner || value is IList)
                yield return field.Name;
            // Only the storage's own records are entered. This keeps the recursion out of texts,
            // lists and maps.
            if (inner?.GetType() is { IsClass: true, Namespace: "Vorn.Project.Storage" })
                foreach (var name in ChangeEachField(inner))
                    yield return $"{field.Name}.{name}";
        }
    }

    /// <summary>
    /// Gives a value that differs from the old one: 3 becomes 4, null text becomes "a", an enum
    /// moves to the next number even if that has no name. For a null that isn't text a new object
    /// is made, so an int added to a map is 0. Types without a parameterless constructor would
    /// throw here.
    /// </summary>
    private static object Another(object? value, Type type) => value switch
    {
        int number => number + 1,
        float number => number + 0.1f,
        bool isSo => !isSo,
        DateTime time => time.AddDays(1),
        Enum => Enum.ToObject(type, (int)value + 1),
        _ when type == typeof(string) => value + "a",
        _ => Activator.CreateInstance(type)!,
    };

    private ProfileStateDocument ReadStored()
    {
        // Signs in anew, so the answer comes from the service and not from the objects under test.
        // Writes that are still on their way are not waited for; a test has to do that first.
        var (app, _) = SignInToDatabase(Child);
        return Run(app.Documents.Document($"profile-progression_v1/{Child}").GetSnapshotAsync()).ConvertTo<ProfileStateDocument>();
    }
}
