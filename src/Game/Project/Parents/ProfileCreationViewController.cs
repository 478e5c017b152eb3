using System.Globalization;

namespace Vorn.Project;

/// <summary>Adds a child to the account; the next session is played with it.</summary>
public sealed class ProfileCreationViewController(
    ScreenViewController screenViewController, ProfileCreationView template, DifficultyConfigs difficultyConfigs, ProfileController profileController,
    PopupViewController popupViewController, ProfileCreationConfig config, ParentSection parentSection)
{
    private readonly PressedWork _work = new();
    private string? _nameInput;
    private string? _selectedLocale;
    private int _selectedGrade;
    private int _vocabularyLevelIndex;

    public void PopupProfileCreationView()
    {
        (_nameInput, _selectedLocale, _selectedGrade, _vocabularyLevelIndex) = (null, null, -1, 0);
        screenViewController.PopupTemplate(template, Wire);
    }

    public List<int> GetGradeOptionsForLocale(string locale)
    {
        var grades = difficultyConfigs.GetLocalizedDifficultyConfig(locale);
        return [.. Enumerable.Range(grades.FirstGrade, grades.LastGrade - grades.FirstGrade + 1)];
    }

    private void Wire(ProfileCreationView view)
    {
        view.FeedbackLabel.Entity.SetActive(false);
        view.SaveButton.Interactable = false;
        view.SaveButton.onClick.Add(() => Save(view));
        view.CancelButton.onClick.Add(screenViewController.HideLatest);
        view.NameInputField.Changed.Add(text =>
        {
            _nameInput = text;
            IsValidInput(view);
        });
        OfferLanguages(view);
        view.GradeDropdown.Changed.Add(choice =>
        {
            _selectedGrade = choice > 0 ? int.Parse(view.GradeDropdown.Options[choice], CultureInfo.InvariantCulture) : -1;
            IsValidInput(view);
        });
        view.VocabularyLevelDropdown.SetOptions(config.VocabularyLevelDropdownOptions);
        view.VocabularyLevelDropdown.SetSilently(0);
        view.VocabularyLevelDropdown.Changed.Add(choice =>
        {
            _vocabularyLevelIndex = choice;
            IsValidInput(view);
        });
    }

    private void OfferLanguages(ProfileCreationView view)
    {
        var locales = difficultyConfigs.LocalizedSelectGradeViewConfigs;
        view.LanguageDropdown.SetOptions([config.LanguageDropdownHeader, .. locales.Select(locale => locale.LocaleData.PrettyLocale)]);
        view.LanguageDropdown.SetSilently(0);
        view.LanguageDropdown.Changed.Add(choice =>
        {
            _selectedLocale = choice > 0 ? locales[choice - 1].LocaleData.Key : null;
            if (_selectedLocale != null)
                PopulateForLocale(view, _selectedLocale);
            IsValidInput(view);
        });
        var own = locales.FindIndex(locale => locale.LocaleData.Key == profileController.CurrentLocale);
        if (own >= 0)
        {
            view.LanguageDropdown.Value = own + 1;
            return;
        }
        Log.Warning("Unable to match current profile's locale, defaulting to uk");
        PopulateForLocale(view, "uk");
    }

    private void PopulateForLocale(ProfileCreationView view, string locale)
    {
        var grades = GetGradeOptionsForLocale(locale).Select(grade => grade.ToString(CultureInfo.InvariantCulture));
        view.GradeDropdown.SetOptions([difficultyConfigs.GetLocalizedDifficultyConfig(locale).DropDownHeaderText, .. grades]);
        view.GradeDropdown.SetSilently(0);
        _selectedGrade = -1;
    }

    /// <summary>Says above the button what is still missing.</summary>
    private bool IsValidInput(ProfileCreationView view)
    {
        var missing =
            string.IsNullOrEmpty(_nameInput) ? config.ProvideNameFeedback
            : _selectedLocale == null ? config.SelectLanguageFeedback
            : _selectedGrade < 0 ? string.Format(config.SelectGradeFormat, difficultyConfigs.GetLocalizedDifficultyConfig(_selectedLocale).HeaderText)
            : _vocabularyLevelIndex <= 0 ? config.SelectVocabularyLevelFeedback
            : null;
        view.FeedbackLabel.Text = missing ?? "";
        view.FeedbackLabel.Entity.SetActive(missing != null);
        view.SaveButton.Interactable = missing == null;
        return missing == null;
    }

    private void Save(ProfileCreationView view)
    {
        if (IsValidInput(view))
            popupViewController.OpenQueryPopup(config.CreateProfilePopupMessage, () => _work.Begin(Create), null, config.CreateProfilePopupTitle);
    }

    private async Task Create()
    {
        var grades = difficultyConfigs.GetLocalizedDifficultyConfig(_selectedLocale!);
        var former = profileController.ProfileGuid;
        new ChangeStateToNoneEvent().Raise();
        try
        {
            await profileController.CreateAndLoadProfileAsync(
                _nameInput!, grades.GetBirthYearForGrade(_selectedGrade), grades.GetReadingAgeForGrade(_selectedGrade), _selectedLocale!, GlobalCancellationSources.ApplicationQuit.Token);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            parentSection.Exit();
            // The game has left its state already, so the child that played begins anew.
            popupViewController.OpenAcceptPopup(config.FailedMessage, () => new StartNewSessionEvent(SessionActionType.AppStart, former).Raise());
            return;
        }
        parentSection.Exit();
        new StartNewSessionEvent(SessionActionType.AppStart, profileController.ProfileGuid).Raise();
    }
}
