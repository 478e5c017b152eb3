/*
 * Opens one card template in three ways and fills it from a WordData. The photo card adds graffiti
 * and plays sound through its caller, with the speaker held back until cached audio is loaded. The
 * two plain cards share BeginPlain, which sets up the way back, and FillPlain, which adds the
 * texts and the speaker; for an assignment the word is fetched between these two steps. Fill
 * writes the texts common to all, and LeaveWith ties closing to a button and to the back request.
 */
using System.Globalization;
using Vorn.Core.VornBackend;
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>Opens the card of a word: as a photo of the painted word in and after a game, plain from the book, and for a word that a teacher has set.</summary>
public sealed class DefinitionCardViewController(
    ScreenViewController screens, DefinitionCardView template, WordEngineAssetManager words, GameInput? gameInput, GraffitiViewCollectionConfig styles)
{
    private const string HiddenWord = "?";

    private static CancellationToken Quit => GlobalCancellationSources.ApplicationQuit.Token;

    /// <param name="style">None for any.</param>
    /// <param name="secondaryWord">The partner that the child has found.</param>
    /// <param name="onClickAudioButton">Speaks for the card.</param>
    /// <param name="choices">Relatives that a running game offers: the card doesn't give them away.</param>
    public void PopupPolaroidDefinitionCardView(
        WordData word, GraffitiViewConfig? style, string? secondaryWord, WordActivityType activity, Action? onHideDefinitionCard, Action? onClickAudioButton,
        DefinitionCardView.PolaroidMode mode, IReadOnlyList<WordFragment>? choices) => screens.PopupTemplate(template, card =>
    {
        var isAskedFor = mode == DefinitionCardView.PolaroidMode.BringUpDefinitionCardInWordGames;
        // In the sentence practice the word itself is the answer, so a card asked for during the
        // game shows a placeholder and leaves the word out of the definition. After the game it is
        // shown.
        var hidesWord = isAskedFor && activity == WordActivityType.MatchSentenceBlank;
        // Must come before Fill, which lists the related words in the order of the array.
        if (!string.IsNullOrEmpty(secondaryWord))
            PutFirst(word.PreferredRelated ?? [], secondaryWord);
        Fill(card, word, hidesWord, choices);
        LoadAudioInBackgroundAsync(card.AudioButton, word).Forget();
        card.AudioButton.onClick.Add(() => onClickAudioButton?.Invoke());
        card.InitWithPolaroidSettings(mode);
        if (hidesWord)
            card.OnPolaroidSentenceGame.Raise();
        card.Graffiti.ApplyConfig(style ?? styles.GetRandomGraffitiConfig(), hidesWord ? HiddenWord : word.FullWord.Text, secondaryWord, activity);
        // A card asked for during a game is left by its close button, any other by its continue
        // button. Only the first kind also silences a voice-over that is still playing.
        LeaveWith(card, isAskedFor ? card.CloseButton : card.ContinueButton, () =>
        {
            onHideDefinitionCard?.Invoke();
            if (isAskedFor && VoiceOverAudioController.Instance is { IsPlayingAudio: true } voice)
                voice.StopCurrentAudioAndResetPriority();
        });
    });

    public void PopupDefinitionCardView(WordData word) => screens.PopupTemplate(template, card =>
    {
        BeginPlain(card);
        FillPlain(card, word);
    });

    public void PopupAssignmentDefinitionCardView(string wordId, AssignmentsProfileController assignments) =>
        screens.PopupTemplate(template, card => ShowAssignment(card, wordId, assignments).Forget());

    private async Task ShowAssignment(DefinitionCardView card, string wordId, AssignmentsProfileController assignments)
    {
        BeginPlain(card);
        // Raised after BeginPlain, which hides the spinner that is shown here.
        card.OnLoading.Raise();
        card.LoadingSpinnerOrNull?.SetActive(true);
        try
        {
            // Linked to the quit token, so quitting ends the request too.
            using var cancellation = CancellationTokenSource.CreateLinkedTokenSource(Quit);
            var answer = await assignments.GetWordsForAssignmentAsync([wordId], RequestBehaviourVorn.GetNoRetries(), cancellation);
            // A card that is gone has left its place to another screen.
            if (!Alive(card))
                return;
            card.OnFinishedLoading.Raise();
            card.LoadingSpinnerOrNull?.SetActive(false);
            // An answer without any word makes First throw, which ends in the catch below like a
            // failed request.
            FillPlain(card, answer.Data.Values.First());
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            if (Alive(card))
                card.CloseButton.Press();
        }
    }

    /// <summary>The way back is there from the beginning, however long the rest takes.</summary>
    private void BeginPlain(DefinitionCardView card)
    {
        card.LoadingSpinnerOrNull?.SetActive(false);
        KeepMenuOpen(true);
        LeaveWith(card, card.CloseButton, () =>
        {
            KeepMenuOpen(false);
            if (gameInput != null)
                gameInput.DeclinedHudThisFrame = true;
        });
    }

    /// <summary>
    /// Meant to run once per card, since each call adds another handler to the speaker.
    /// </summary>
    private void FillPlain(DefinitionCardView card, WordData word)
    {
        Fill(card, word, hidesWord: false, choices: null);
        card.WordLabel.Text = word.FullWord.Text;
        if (card.WordOutlineLabel != null)
            card.WordOutlineLabel.Text = word.FullWord.Text;
        card.AudioButton.onClick.Add(() => PlayWordAsync(card, word.FullWord).Forget());
    }

    private static void Fill(DefinitionCardView card, WordData word, bool hidesWord, IReadOnlyList<WordFragment>? choices)
    {
        card.PartOfSpeechLabel.Text = word.PartOfSpeechLongForm;
        var (text, meaning) = (word.FullWord.Text, word.GetDefinitionText());
        // The format receives the word with a capital first letter and then the meaning, so
        // "apple" goes in as "Apple". This needs a word of at least one character; the hidden case
        // uses the meaning alone.
        card.DefinitionLabel.Text = hidesWord ? meaning : string.Format(CultureInfo.InvariantCulture, card.DefinitionDescriptionFormat, char.ToUpperInvariant(text[0]) + text[1..], meaning);
        card.RelatedWordsHeaderLabel.Text = word.PreferredWordPairSource == WordPairType.Synonyms ? card.SynonymsHeaderText : card.CollocationsHeaderText;
        // Leaves out relatives that are among the choices, whatever their case: "big" and "large"
        // with the choice "Large" gives "big". Without choices the comparison yields null, which
        // isn't true, so all of them stay.
        card.RelatedWordsLabel.Text = string.Join(", ", (word.PreferredRelated ?? []).Select(static related => related.FullWord.Text)
            .Where(related => choices?.Any(choice => choice.Text.Equals(related, StringComparison.OrdinalIgnoreCase)) != true));
    }

    /// <summary>For the way back by key too.</summary>
    private void LeaveWith(DefinitionCardView card, VornButton button, Action onLeave)
    {
        // The screen is hidden last, so onLeave still runs while the card is the latest one. The
        // back request presses the same button and therefore takes the same steps.
        button.onClick.Add(() =>
        {
            card.AudioSource.Stop();
            onLeave();
            screens.HideLatest();
        });
        card.OnGoBackRequested += button.Press;
    }

    private static void PutFirst(WordContent[] words, string text)
    {
        // Swaps and doesn't shift: a, b, c with "c" becomes c, b, a. Index 0 needs no change, and
        // -1 means that the text isn't there.
        var at = Array.FindLastIndex(words, word => word.FullWord.Text == text);
        if (at > 0)
            (words[0], words[at]) = (words[at], words[0]);
    }

    /// <summary>The speaker works as soon as there is something to say.</summary>
    private async Task LoadAudioInBackgroundAsync(VornButton speaker, WordData word)
    {
        speaker.Interactable = false;
        // Only files that are in the cache already count, for the word and its definition; nothing
        // is downloaded here. With none, the speaker is hidden.
        var files = new[] { word.FullWord, word.Definition }.Select(WordData.AudioFileNameFor).Where(words.HasAudioAssetInCache).ToList();
        speaker.Entity.SetActive(files.Count > 0);
        foreach (var file in files)
            await words.LoadAudioFromCacheAsync(file, Quit);
        // The card may have been closed during the loading.
        if (Alive(speaker))
            speaker.Interactable = true;
    }

    private async Task PlayWordAsync(DefinitionCardView card, WordFragment word)
    {
        // Unlike the photo card, this downloads a clip that isn't cached, so the sound may come
        // some time after the press.
        var (clip, _) = await words.GetAudioClipFromCacheOrDownloadAsync(word.Audio.AudioUri, Quit);
        // Whoever has pressed twice meanwhile hears it once.
        if (!Alive(card) || card.AudioSource.IsPlaying)
            return;
        if (clip == null)
            Log.Error($"No clip found for word: {word.Text}");
        else
            card.AudioSource.PlayOneShot(clip);
    }

    private void KeepMenuOpen(bool kept)
    {
        if (gameInput != null)
            gameInput.CanCloseMainMenu = !kept;
    }
}
