/*
 * Shows the collected words page by page and keeps each downloaded page in a cache keyed by
 * zero-based index. The arrows, the number input and the retry button lead to SetActivePage, which
 * shows a cached page or starts a download. A finished download fills the cache and calls
 * SetActivePage again, for whichever page is active by then. The totals, the active page and the
 * waiting flag are kept here and not in the view, so a newly prepared view picks up where the last
 * one stood.
 */
using System.Globalization;

namespace Vorn.Project;

/// <summary>The book of all words that the child has collected. Pages come from the backend one at a time and stay as long as the menu is open.</summary>
public sealed class WordCollectionViewController(
    ScreenViewController screens, WordCollectionView template, DefinitionCardViewController definitionCard, ProfileController profile, ProjectAnalytics analytics)
{
    private const string LogPrefix = "WordCollectionViewController: ";

    private readonly Dictionary<int, List<WordData>> _pageIndexWordDataCache = [];
    private WordCollectionView? _view;
    private int? _totalWordsCollected;
    /// <summary>
    /// Stays -1 until a page has been chosen; Prepare then begins with index 0.
    /// </summary>
    private int _activePageIndex = -1;
    /// <summary>
    /// Stays -1 until the first answer, which hides the page group and makes Turn refuse each step.
    /// </summary>
    private int _totalPages = -1;
    /// <summary>
    /// Keeps downloads to one at a time. A page chosen meanwhile is only noted in _activePageIndex
    /// and is taken up when the running download ends.
    /// </summary>
    private bool _isAwaitingServerResponse;

    /// <summary>
    /// Gives null once the view is gone, so code that goes on after an await has to ask again.
    /// </summary>
    private WordCollectionView? View => Alive(_view) ? _view : null;

    public void OpenWordCollectionView()
    {
        analytics.Onboarding("word_collection_opened");
        screens.NavigateToTemplate(template, Prepare);
    }

    /// <param name="allowActive">Show it again although it is open.</param>
    public void SetActivePage(int index, bool allowActive)
    {
        // Compared before the index is overwritten, or each page would seem to be open already.
        var isOpen = index == _activePageIndex;
        _activePageIndex = index;
        View?.PageNumberInput.SetSilently($"{index + 1}");
        if (isOpen && !allowActive)
            return;
        if (_pageIndexWordDataCache.TryGetValue(index, out var words))
            DisplayWordData(words);
        else if (!_isAwaitingServerResponse)
            DownloadWordsForPageAsync(index).Forget();
    }

    private void Prepare(WordCollectionView view)
    {
        _view = view;
        view.CollectedStarsLabel.Text = $"{profile.CollectedStarCount}";
        view.LoadingSpinner.SetActive(_isAwaitingServerResponse);
        view.RetryGroup.SetActive(false);
        view.NoWordsFeedback.SetActive(false);
        view.RetryButton.onClick.Add(() => SetActivePage(_activePageIndex, allowActive: true));
        view.PageLeftButton.onClick.Add(() => Turn(-1));
        view.PageRightButton.onClick.Add(() => Turn(1));
        view.PageNumberInput.Ended.Add(GoToNumber);
        ShowTotals(view);
        SetPagesInteractableState(view, !_isAwaitingServerResponse);
        // Comes last because a download started here runs up to its first await at once and
        // switches the page controls off; the line above would switch them on again.
        SetActivePage(Math.Max(0, _activePageIndex), allowActive: true);
    }

    private void Turn(int step)
    {
        // With 3 pages the indices are 0 to 2, so a step from 2 to 3 does nothing.
        if (_activePageIndex + step is var index && index >= 0 && index < _totalPages)
            SetActivePage(index, allowActive: true);
    }

    private void GoToNumber(string text)
    {
        // With 3 pages, "9" becomes index 2. If that page is open already, only the input text is
        // put right, while "3" shows it again. The inner Max keeps the upper bound at 1 or more
        // before the first answer, since Clamp throws when it lies below the lower one.
        if (int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number))
            SetActivePage(Math.Clamp(number, 1, Math.Max(1, _totalPages)) - 1, allowActive: number >= 1 && number <= _totalPages);
        else
            View?.PageNumberInput.SetSilently($"{_activePageIndex + 1}");
    }

    private async Task DownloadWordsForPageAsync(int index)
    {
        _isAwaitingServerResponse = true;
        // Remembered before ShowLoading switches off the arrow that may hold the focus.
        var focused = Focus.Current;
        ShowLoading(View);
        try
        {
            // The request counts pages from 1, the cache from 0.
            var answer = await profile.GetWordCollectionAsync(index + 1, template.WordsPerPage, GlobalCancellationSources.ApplicationQuit.Token);
            (_totalPages, _totalWordsCollected) = (answer.Paging?.TotalPages ?? 0, answer.Paging?.TotalWords ?? 0);
            // An answer without data is cached as an empty page, so it isn't asked for again.
            _pageIndexWordDataCache[index] = answer.Data ?? [];
            // Has to be cleared before SetActivePage, which otherwise couldn't start the download
            // of a page chosen meanwhile.
            _isAwaitingServerResponse = false;
            // The child may have turned on meanwhile.
            if (View != null)
                SetActivePage(_activePageIndex, allowActive: true);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Warning($"{LogPrefix}Page {index + 1} did not come: {failure.Message}");
            _isAwaitingServerResponse = false;
            View?.LoadingSpinner.SetActive(false);
            View?.RetryGroup.SetActive(true);
        }
        if (View is not { } view)
            return;
        // Reads the flag again because SetActivePage may have started another download, during
        // which the controls stay off.
        SetPagesInteractableState(view, !_isAwaitingServerResponse);
        // Keys and gamepad turn on from the arrow that they have just pressed.
        if (Focus.Current == null && (focused == view.PageLeftButton || focused == view.PageRightButton))
            Focus.Set(focused);
    }

    private static void ShowLoading(WordCollectionView? view)
    {
        if (view == null)
            return;
        view.CollectionElements.SetActive(true);
        view.NoWordsFeedback.SetActive(false);
        view.RetryGroup.SetActive(false);
        view.LoadingSpinner.SetActive(true);
        SetPagesInteractableState(view, false);
        view.HideWordButtons();
    }

    private void DisplayWordData(List<WordData> words)
    {
        if (View is not { } view)
            return;
        for (var i = 0; i < words.Count; i++)
            GetButtonWidgetFromPool(view, i).Show(words[i]);
        // Only these: any other may have just got the focus.
        foreach (var unused in view.WordButtons.Skip(words.Count))
            unused.Entity.SetActive(false);
        view.LoadingSpinner.SetActive(false);
        view.RetryGroup.SetActive(false);
        // Goes by the total and not by this page: an empty page of a collection that has words
        // shows no such message.
        view.NoWordsFeedback.SetActive(_totalWordsCollected is null or <= 0);
        ShowTotals(view);
    }

    private WordButtonWidget GetButtonWidgetFromPool(WordCollectionView view, int index)
    {
        if (index < view.WordButtons.Count)
            return view.WordButtons[index];
        var button = view.InstantiateWordButtonWidget();
        button.ResetStateElements();
        // Reads the word when pressed, so a reused button opens the word that it shows now.
        button.Button.onClick.Add(() => definitionCard.PopupDefinitionCardView(button.Word));
        return button;
    }

    private void ShowTotals(WordCollectionView view)
    {
        view.CollectedWordsLabel.Text = _totalWordsCollected is { } total ? $"{total}" : "...";
        view.PageGroup.SetActive(_totalPages > 1);
        view.TotalPagesLabel.Text = string.Format(CultureInfo.InvariantCulture, view.TotalPagesFormat, _totalPages);
    }

    private static void SetPagesInteractableState(WordCollectionView view, bool interactable) =>
        (view.PageLeftButton.Interactable, view.PageRightButton.Interactable, view.PageNumberInput.Interactable) = (interactable, interactable, interactable);
}
