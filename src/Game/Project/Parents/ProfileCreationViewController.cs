/*
 * Collects name, language, grade and vocabulary level, then creates a profile from them. The
 * Changed handlers store each entry in a field and call IsValidInput, which shows the first thing
 * missing and enables or disables the save button. After Save is confirmed, Create puts the game
 * into its none state, creates and loads the profile, leaves the parent section and raises a new
 * session. If creation fails, the session is raised for the former child once the parent has
 * accepted the message.
 */
using System.Globalization;

namespace Vorn.Project;

/// <summary>Adds a child to the account; the next session is played with it.</summary>
public sealed class ProfileCreationViewController(GameScene scene)
{
    private readonly PressedWork _work = new();
    private string? _nameInput;
    private string? _selectedLocale;
    /// <summary>
    /// -1 stands for no grade chosen, which leaves 0 free as a real grade.
    /// </summary>
    private int _selectedGrade;
    /// <summary>
    /// Index in the dropdown; entry 0 counts as nothing chosen.
    /// </summary>
    private int _vocabularyLevelIndex;

    private ProfileCreationConfig Config => scene.Config.ProfileCreationConfig;
    private DifficultyConfigs Difficulty => scene.Config.DifficultyConfigs;

    /// <summary>
    /// The entries are fields of the controller and outlive the screen, so each opening resets them
    /// before the view is wired.
    /// </summary>
    public void PopupProfileCreationView()
    {
        (_nameInput, _selectedLocale, _selectedGrade, _vocabularyLevelIndex) = (null, null, -1, 0);
        scene.Screens.PopupTemplate(scene.Config.GameSceneConfig.ProfileCreationView, Wire);
    }

    public List<int> GetGradeOptionsForLocale(string locale)
    {
        var grades = Difficulty.GetLocalizedDifficultyConfig(locale);
        // Both ends are included: first grade 1 and last grade 6 give a count of 6 - 1 + 1 = 6.
        return [.. Enumerable.Range(grades.FirstGrade, grades.LastGrade - grades.FirstGrade + 1)];
    }

    private void Wire(ProfileCreationView view)
    {
        view.FeedbackLabel.Entity.SetActive(false);
        view.SaveButton.Interactable = false;
        view.SaveButton.onClick.Add(() => Save(view));
        view.CancelButton.onClick.Add(scene.Screens.HideLatest);
        view.NameInputField.Changed.Add(text =>
        {
            _nameInput = text;
            IsValidInput(view);
        });
        OfferLanguages(view);
        view.GradeDropdown.Changed.Add(choice =>
        {
            // Entry 0 is the header. The others are numbers written with the same culture in
            // PopulateForLocale, so with the options header, 1, 2, 3 a choice of 2 reads "2" and
            // gives grade 2.
            _selectedGrade = choice > 0 ? int.Parse(view.GradeDropdown.Options[choice], CultureInfo.InvariantCulture) : -1;
            IsValidInput(view);
        });
        view.VocabularyLevelDropdown.SetOptions(Config.VocabularyLevelDropdownOptions);
        view.VocabularyLevelDropdown.SetSilently(0);
        view.VocabularyLevelDropdown.Changed.Add(choice =>
        {
            _vocabularyLevelIndex = choice;
            IsValidInput(view);
        });
    }

    private void OfferLanguages(ProfileCreationView view)
    {
        var locales = Difficulty.LocalizedSelectGradeViewConfigs;
        view.LanguageDropdown.SetOptions([Config.LanguageDropdownHeader, .. locales.Select(locale => locale.LocaleData.PrettyLocale)]);
        view.LanguageDropdown.SetSilently(0);
        view.LanguageDropdown.Changed.Add(choice =>
        {
            // The header shifts the locales by one: choice 3 is locales[2], and choice 0 clears
            // the selection.
            _selectedLocale = choice > 0 ? locales[choice - 1].LocaleData.Key : null;
            if (_selectedLocale != null)
                PopulateForLocale(view, _selectedLocale);
            IsValidInput(view);
        });
        var own = locales.FindIndex(locale => locale.LocaleData.Key == scene.Profile.CurrentLocale);
        if (own >= 0)
        {
            // Set through Value and not silently, after the handler was added, so that the handler
            // selects the locale and fills its grades.
            view.LanguageDropdown.Value = own + 1;
            return;
        }
        Log.Warning("Unable to match current profile's locale, defaulting to uk");
        // This fills only the grades; _selectedLocale stays null, so a language must still be
        // picked before saving.
        PopulateForLocale(view, "uk");
    }

    private void PopulateForLocale(ProfileCreationView view, string locale)
    {
        var grades = GetGradeOptionsForLocale(locale).Select(grade => grade.ToString(CultureInfo.InvariantCulture));
        view.GradeDropdown.SetOptions([Difficulty.GetLocalizedDifficultyConfig(locale).DropDownHeaderText, .. grades]);
        view.GradeDropdown.SetSilently(0);
        // The new locale may have other grades, so the old choice is dropped. The dropdown was
        // reset silently, without its handler, hence the field is reset by hand.
        _selectedGrade = -1;
    }

    /// <summary>Says above the button what is still missing.</summary>
    private bool IsValidInput(ProfileCreationView view)
    {
        // The first missing entry wins: with a name and a language but grade -1, the text asks for
        // the grade. The language must be checked before the grade, because the grade text is
        // looked up by locale.
        var missing =
            string.IsNullOrWhiteSpace(_nameInput) ? Config.ProvideNameFeedback
            : _selectedLocale == null ? Config.SelectLanguageFeedback
            : _selectedGrade < 0 ? string.Format(Config.SelectGradeFormat, Difficulty.GetLocalizedDifficultyConfig(_selectedLocale).HeaderText)
            : _vocabularyLevelIndex <= 0 ? Config.SelectVocabularyLevelFeedback
            : null;
        view.FeedbackLabel.Text = missing ?? "";
        view.FeedbackLabel.Entity.SetActive(missing != null);
        view.SaveButton.Interactable = missing == null;
        return missing == null;
    }

    private void Save(ProfileCreationView view)
    {
        if (IsValidInput(view))
            scene.Popups.OpenQueryPopup(Config.CreateProfilePopupMessage, () => _work.Begin(Create), null, Config.CreateProfilePopupTitle);
    }

    /// <summary>
    /// Success and ordinary failure both leave the parent section and lead to a new session.
    /// Cancellation on quitting passes through and does neither.
    /// </summary>
    private async Task Create()
    {
        var grades = Difficulty.GetLocalizedDifficultyConfig(_selectedLocale!);
        // Read before the call below changes the current profile; the failure path needs it to
        // bring this child back.
        var former = scene.Profile.ProfileGuid;
        new ChangeStateToNoneEvent().Raise();
        try
        {
            await scene.Profile.CreateAndLoadProfileAsync(
                _nameInput!, grades.GetBirthYearForGrade(_selectedGrade), grades.GetReadingAgeForGrade(_selectedGrade), _selectedLocale!, GlobalCancellationSources.ApplicationQuit.Token);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            scene.Context.ParentSection.Exit();
            // The game has left its state already, so the child that played begins anew.
            scene.Popups.OpenAcceptPopup(Config.FailedMessage, () => new StartNewSessionEvent(SessionActionType.AppStart, former).Raise());
            return;
        }
        scene.Context.ParentSection.Exit();
        // Read after loading, so the guid is that of the new child.
        new StartNewSessionEvent(SessionActionType.AppStart, scene.Profile.ProfileGuid).Raise();
    }
}
