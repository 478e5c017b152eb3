/*
 * Offers help with a sentence through two overlay buttons. PrepareHelp wires them, and ShowHelp
 * shows or hides both together as answers are allowed or forbidden. One opens an overlay with
 * speakers, which WhatCanBeHeard gathers anew at each tap; the other pops up the definition card
 * of the current word.
 */
namespace Vorn.Project;

/// <summary>Everything can be heard, and the meaning of the missing word can be read.</summary>
public sealed partial class SentenceGameViewController
{
    private static void ShowHelp(SentenceGameView view, bool shown)
    {
        view.VoiceOverOverlayButton.Entity.SetActive(shown);
        view.ShowDefinitionCardOverlayButton.Entity.SetActive(shown);
    }

    /// <summary>
    /// Meant for one call per view, since each call adds handlers. They read Current at the tap, so
    /// they fit whichever sentence is on then.
    /// </summary>
    private void PrepareHelp(SentenceGameView view)
    {
        ShowHelp(view, false);
        view.VoiceOverOverlayButton.onClick.Add(() =>
        {
            // Who asks for a word shan't hear it over the task.
            MusicController.Instance?.StopAllVoice();
            analytics?.VoiceOverOverlayShown(Current.Word.Id, WordActivityType.MatchSentenceBlank);
            voiceOverOverlay.ShowVoiceoverOverlay(WhatCanBeHeard(view));
        });
        view.ShowDefinitionCardOverlayButton.onClick.Add(() =>
        {
            MusicController.Instance?.StopAllVoice();
            // Kept in a local, so that the card's play callback speaks the same word even if
            // Current changes meanwhile.
            var word = Current.Word;
            definitionCard.PopupPolaroidDefinitionCardView(
                word, null, null, WordActivityType.MatchSentenceBlank, null, () => _wordsInContextAudio.PlayWord(word.Definition),
                DefinitionCardView.PolaroidMode.BringUpDefinitionCardInWordGames, null);
            analytics?.DefinitionCardShownInWordGame(word.Id, WordActivityType.MatchSentenceBlank);
        });
    }

    /// <summary>The task, the sentence without its word, and every answer that is left.</summary>
    private List<VoiceOverButtonInfo> WhatCanBeHeard(SentenceGameView view)
    {
        List<VoiceOverButtonInfo> speakers = [Speaker(view.VoiceOverInstructionsButtonArea.WorldCenter, () => _wordsInContextAudio.PlayDescriptionAudio(_sentenceGameSource))];
        var blank = view.MissingWordDisplay!;
        // Without loaded audio the sentence gets no speaker. Its x is half the width less half the
        // height: a blank of 200 by 60 gives 100 - 30 = 70, towards the right end.
        if (_wordsInContextAudio.HasLoadedSentenceAudio)
            speakers.Add(Speaker(blank.Transform.PointToWorld(new(blank.BackgroundWidth / 2 - blank.BackgroundHeight / 2, 0, 0)), _wordsInContextAudio.PlaySentenceAudioWithMutedTargetWord));
        foreach (var answer in view.AnswerWidgets)
        {
            // Tapped ones lie in the blank or are gone.
            if (answer.Transform.Parent != view.AnswersLayoutGroup.Transform)
                continue;
            if (!_wordsInContextAudio.HasAudioCachedForFragment(answer.WordFragment))
            {
                Log.Warning($"No audio loaded for word: '{answer.AnswerText}', no button will spawn for it on VoiceOverOverlay");
                continue;
            }
            // Above the letters.
            speakers.Add(Speaker(answer.Transform.PointToWorld(new(0, answer.BackgroundHeight * 0.6f, 0)), () =>
            {
                _wordsInContextAudio.PlayWord(answer.WordFragment);
                // Reported under the id of the answer that is played, while the opening of the
                // overlay goes under that of the missing word.
                analytics?.VoiceOverOverlayPlayback(answer.WordId, WordActivityType.MatchSentenceBlank);
            }));
        }
        return speakers;

        static VoiceOverButtonInfo Speaker(Vector3 place, Action speak) => new(new(place.X, place.Y), speak);
    }
}
