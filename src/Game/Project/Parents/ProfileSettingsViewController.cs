/*
 * Edits name, language and difficulty of the child that plays, or deletes it. Each opened screen
 * has its own Changes, a working copy beside the starting values; the inputs write only to that
 * copy, and Save sends what differs after a confirmation. A completed update or deletion ends in
 * BeginSession, which leaves the parent section and raises a session start, with the child's guid
 * after an update and with null after a deletion.
 */
using Vorn.Core.VornBackend;

namespace Vorn.Project;

/// <summary>Changes the child that plays, or deletes it. What was changed holds from the next session on, which begins at once.</summary>
public sealed class ProfileSettingsViewController(GameScene scene)
{
    private static CancellationToken Quit => GlobalCancellationSources.ApplicationQuit.Token;

    private ProfileSettingsConfig Config => scene.Config.ProfileSettingsConfig;

    public void PopupProfileSettingsView() => scene.Screens.PopupTemplate(scene.Config.GameSceneConfig.ProfileSettingsView, view =>
    {
        var changes = new Changes(scene.Profile);
        var work = new PressedWork();
        view.NameInputField.Text = changes.Name;
        view.NameInputField.Changed.Add(text =>
        {
            changes.Name = text;
            // A blank name can't be saved.
            view.SaveButton.Interactable = !string.IsNullOrWhiteSpace(text);
        });
        OfferLanguages(view, changes);
        ShowDifficulty(view, changes);
        view.DecreaseDifficultyButton.onClick.Add(() => ChangeDifficulty(view, changes, -1));
        view.IncreaseDifficultyButton.onClick.Add(() => ChangeDifficulty(view, changes, 1));
        view.CancelButton.onClick.Add(scene.Screens.HideLatest);
        view.DeleteProfileButton.onClick.Add(() => work.Begin(() => OfferDeletion(view, work)));
        view.SaveButton.onClick.Add(() => Save(changes, work));
        scene.Context.ParentToChildDeeplinkHandler.Wire(view.DeeplinkSharingWidget, scene.Profile.ProfileGuid, Quit);
    });

    private void OfferLanguages(ProfileSettingsView view, Changes changes)
    {
        var locales = scene.Config.DifficultyConfigs.LocalizedSelectGradeViewConfigs;
        view.LanguageDropdown.SetOptions(locales.Select(locale => locale.LocaleData.PrettyLocale));
        view.LanguageDropdown.SetSilently(locales.FindIndex(locale => locale.LocaleData.Key.Equals(changes.Locale, StringComparison.OrdinalIgnoreCase)));
        // This list has no header, so the choice is directly the index of the locale.
        view.LanguageDropdown.Changed.Add(choice => changes.Locale = locales[choice].LocaleData.Key);
    }

    private void ChangeDifficulty(ProfileSettingsView view, Changes changes, int step)
    {
        // Looked up on each step, because the language may have changed since the last one.
        var grades = scene.Config.DifficultyConfigs.GetLocalizedDifficultyConfig(changes.Locale);
        // An age outside the locale's grades is first brought to the nearest end: with grades 1 to
        // 6, a computed grade of 9 and a step of -1 give 6 - 1 = 5. The step comes after the
        // clamp, so staying in range depends on ShowDifficulty disabling the button at each end.
        var grade = Math.Clamp(grades.GetGradeFromReadingAge(changes.ReadingAge), grades.FirstGrade, grades.LastGrade) + step;
        // The reading age is kept as a whole number; the cast drops any fraction.
        changes.ReadingAge = (int)grades.GetReadingAgeForGrade(grade);
        ShowDifficulty(view, changes);
    }

    private void ShowDifficulty(ProfileSettingsView view, Changes changes)
    {
        var grades = scene.Config.DifficultyConfigs.GetLocalizedDifficultyConfig(changes.Locale);
        var grade = grades.GetGradeFromReadingAge(changes.ReadingAge);
        // With grades 1 to 6, grade 1 allows only the increase (1 < 1 is false, 1 < 6 is true) and
        // grade 6 only the decrease.
        view.DecreaseDifficultyButton.Interactable = grades.FirstGrade < grade;
        view.IncreaseDifficultyButton.Interactable = grade < grades.LastGrade;
        view.WordExamplesLabel.Text = scene.Config.WordActivities.LexileScores!.GetLexileInfoForReadingAge(changes.ReadingAge).DifficultyExamples;
    }

    private void Save(Changes changes, PressedWork work)
    {
        // Without a change the screen just closes: no question, no request and no new session.
        if (changes.AreNone)
        {
            Log.Info("No changes identified");
            scene.Screens.HideLatest();
            return;
        }
        scene.Popups.OpenQueryPopup(Config.UpdateProfilePopupMessage, () => work.Begin(() => Send(changes)), null, Config.UpdateProfilePopupTitle);
    }

    private async Task Send(Changes changes)
    {
        // Set only while the requests run; the finally clears it on success, failure and
        // cancellation alike.
        scene.Context.DeeplinkBlocker.IsSaving = true;
        try
        {
            await changes.SendAsync(Quit);
        }
        catch (DuplicateErrorException)
        {
            return;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            scene.Popups.OpenAcceptPopup("Something went wrong when trying to update your profile, please check your connection and try again.", null);
            return;
        }
        finally
        {
            scene.Context.DeeplinkBlocker.IsSaving = false;
        }
        // Reached only when all changes were sent, as the handlers above return or let the
        // exception through.
        BeginSession(scene.Profile.ProfileGuid);
    }

    private async Task OfferDeletion(ProfileSettingsView view, PressedWork work)
    {
        // Fetched afresh, since the number of children decides whether deletion is offered.
        var children = await scene.Account.GetUserList(Quit);
        // The parent may have left meanwhile, and the child would be asked.
        if (!Alive(view))
            return;
        // The last child can't be deleted: one child gives a notice, two or more give the
        // confirmation.
        if (children.Length < 2)
            scene.Popups.OpenAcceptPopup(Config.LastProfilePopupMessage, null, Config.LastProfilePopupTitle);
        else
            scene.Popups.OpenConfirmationPopup(
                Config.DeleteProfilePopupMessage, () => work.Begin(Delete), null, Config.DeleteProfilePopupConfirmationMessage, Config.DeleteProfilePopupTitle);
    }

    private async Task Delete()
    {
        // Kept before the child is put away, so that a failed deletion can start a session with it
        // again.
        var guid = scene.Profile.ProfileGuid;
        // The child's room stores what was tried on when it closes, and that takes the child.
        new ChangeStateToNoneEvent().Raise();
        try
        {
            await scene.Profile.DeleteCurrentProfileAsync(Quit);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            scene.Context.ParentSection.Exit();
            // The child was put away before it could be deleted: it plays on as if nothing had been asked.
            scene.Popups.OpenAcceptPopup(Config.DeletionFailedMessage, () => new StartNewSessionEvent(SessionActionType.AppStart, guid).Raise());
            return;
        }
        // The deleted child can't be named any more, so the session starts without a guid.
        BeginSession(null);
    }

    private void BeginSession(string? profileGuid)
    {
        scene.Context.ParentSection.Exit();
        new StartNewSessionEvent(SessionActionType.AppStart, profileGuid).Raise();
    }

    /// <summary>What the parent has set so far, beside what it was.</summary>
    private sealed class Changes(ProfileController child)
    {
        /// <summary>
        /// Uses the same fallback for a missing name as the property below, so an untouched form
        /// equals it.
        /// </summary>
        private readonly (int ReadingAge, string Name, string Locale) _before = (child.ReadingAge, child.ProfileName ?? "", child.CurrentLocale);

        public int ReadingAge { get; set; } = child.ReadingAge;
        public string Name { get; set; } = child.ProfileName ?? "";
        public string Locale { get; set; } = child.CurrentLocale;

        /// <summary>
        /// Compares values and not edits: a name changed from "Ann" to "Anna" and back counts as no
        /// change.
        /// </summary>
        public bool AreNone => (ReadingAge, Name, Locale) == _before;

        /// <summary>
        /// Sends one request for each differing value, one after another. An exception skips the
        /// rest, and because _before stays as it was, saving again sends every differing value
        /// anew, including those that had already gone through.
        /// </summary>
        public async Task SendAsync(CancellationToken ct)
        {
            if (Locale != _before.Locale)
                await child.UpdateProfileLocaleAsync(Locale, ct);
            if (ReadingAge != _before.ReadingAge)
                await child.UpdateReadingAge(ReadingAge, ct);
            if (Name != _before.Name)
                await child.UpdateProfileNameAsync(Name, ct);
        }
    }
}
