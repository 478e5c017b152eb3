/*
 * Builds one sentence with its blank and answer buttons, and takes a tapped answer through to its
 * result. PrepareSentenceGame fills the view while input is forbidden. HandleAnswer closes input,
 * settles streak and mistakes at once, and leaves the rest to DoAnswerFlow, which plays the scene
 * over several frames. Remember packs what has to be recorded into an action in _unstored, which
 * StoreOpenAnswers runs if the game is broken off before the scene has done so. After a mistake
 * the flow opens input again; after a right answer HandleCorrectWordFound takes over.
 */
using System.Collections;

namespace Vorn.Project;

/// <summary>One sentence: its answers, and what happens to the one that is tapped.</summary>
public sealed partial class SentenceGameViewController
{
    /// <summary>Answers whose scene still plays. Each is stored once, at its end or when something breaks the game off.</summary>
    private readonly List<Action> _unstored = [];

    /// <summary>
    /// Holds just the wrong answers that have a definition; a tap on one without adds nothing to
    /// _told.
    /// </summary>
    private readonly Dictionary<SentenceGameAnswerWidget, DistractorDefinitionInfo> _answerWidgetDistractorInfoMap = [];
    /// <summary>What the wrong words mean that were tried so far.</summary>
    private readonly List<DistractorDefinitionInfo> _told = [];
    private List<string> _wrongIds = [];
    private int _mistakes;
    /// <summary>
    /// Counts taps and is not reset with the sentence; a running DoAnswerFlow compares its own
    /// number with it to see whether a newer answer has begun.
    /// </summary>
    private int _answers;

    /// <summary>For a game that is broken off: nothing that the child has answered is lost.</summary>
    public void StoreOpenAnswers()
    {
        while (_unstored.Count > 0)
            Store(_unstored[0]);
        // Each right answer adds one result, so equal counts mean that each sentence is solved.
        // Without the first test a game with no sentences would finish too.
        if (_data.Count > 0 && _results.Count == _data.Count)
            Finish();
    }

    private void PrepareSentenceGame(SentenceGameView view)
    {
        if (wordStreak != null)
            view.WordStreakWidget.Initialize(wordStreak);
        view.WordStreakWidget.RefreshDataAndSetActive();
        ForbidAnswers(view);
        view.DestroySentence();
        view.AnswersArea.Transform.LocalPosition = view.NpcElements.LocalPosition = view.OffScreenLocalPosition;
        var category = view.CategoryLabel.Text = Current.GetCategory();
        if (IsRegular)
            ShowGenreBackground(view, category);
        BuildSentence(view);
        BuildAnswers(view);
        // HandleAnswer switches this off at each tap, so it has to be on again before the new
        // widgets are laid out.
        view.AnswersLayoutGroup.Enabled = true;
        view.ForceRefreshLayout();
    }

    private void BuildSentence(SentenceGameView view)
    {
        var hasTopPart = false;
        SentenceGameMissingWordWidget? blank = null;
        foreach (var part in Current.BuildSentenceParts())
        {
            if (part == SentenceGameContext.Blank)
            {
                blank = view.InstantiateMissingWordWidget(_sentenceGameSource);
                blank.SpecialCasedPunctuationElements.SetActive(false);
                continue;
            }
            // In "Give me the _." the text after the blank is a full stop; if that is a listed
            // mark, nothing is left of the text and it gets no widget.
            var text = blank == null ? part : MovePunctuation(part, blank);
            // Only an empty beginning has a widget of its own.
            if (text.Length == 0 && blank != null)
                continue;
            view.InstantiateSentencePartWidget(_sentenceGameSource, hasTopPart).SetText(text);
            hasTopPart = true;
        }
    }

    /// <summary>What follows the blank at once stays with it, so that no line begins with a comma.</summary>
    private string MovePunctuation(string rest, SentenceGameMissingWordWidget blank)
    {
        // The first fitting mark in list order wins; without one the text keeps its leading space.
        if (config.PunctuationCorrections.Find(mark => rest.StartsWith(mark, StringComparison.Ordinal)) is not { } found)
            return rest;
        blank.PunctuationLabel.Text = found;
        blank.SpecialCasedPunctuationElements.SetActive(true);
        // From ", please" the comma goes to the label, and of " please" the one leading space is
        // dropped as well.
        rest = rest.TrimStart([.. found]);
        return rest.StartsWith(' ') ? rest[1..] : rest;
    }

    private void BuildAnswers(SentenceGameView view)
    {
        (_wrongIds, _mistakes) = ([], 0);
        _answerWidgetDistractorInfoMap.Clear();
        _told.Clear();
        var widgets = view.DistractorDefinitionWidgetController;
        foreach (var answer in Current.PrepareAnswers())
        {
            var widget = view.InstantiateAnswerWidget(_sentenceGameSource);
            widget.Populate(answer);
            widget.Button.onClick.Add(() => HandleAnswer(view, widget, answer));
            if (IsRight(answer))
                continue;
            _wrongIds.Add(answer.WordId);
            if (answer.Definition is { Text.Length: > 0 } definition)
                _answerWidgetDistractorInfoMap[widget] = new()
                {
                    Definition = widgets.GetFormattedText(answer.AnswerText, definition.Text),
                    OnButtonClicked = () => _wordsInContextAudio.PlayWordDefinition(definition.Audio ?? default, answer.AnswerText),
                };
        }
        widgets.SetupDistractorDefinitions(_answerWidgetDistractorInfoMap.Values, DistractorDefinitionWidgetController.SourceType.SentenceGame);
    }

    /// <summary>
    /// Compares texts, not ids, so a wrong word that reads like the right one is right as well, and
    /// BuildAnswers leaves it out of _wrongIds.
    /// </summary>
    private bool IsRight(SentenceGameContext.SentenceGameAnswerContent answer) => answer.AnswerText == Current.CorrectAnswerText;

    private void HandleAnswer(SentenceGameView view, SentenceGameAnswerWidget widget, SentenceGameContext.SentenceGameAnswerContent answer)
    {
        if (!_allowInput)
        {
            Log.Info("Attempted answering when input is not allowed - not registered.");
            return;
        }
        var widgets = view.DistractorDefinitionWidgetController;
        if (_answerWidgetDistractorInfoMap.TryGetValue(widget, out var meaning))
        {
            // The row may still be sliding to its place.
            meaning.PositionInCanvasView = widgets.ToView(view.AnswersArea.Transform.Parent!.PointToWorld(view.OnScreenLocalPosition + widget.Transform.LocalPosition));
            _told.Add(meaning);
        }
        widget.Button.onClick.RemoveAll();
        // Off before DoAnswerFlow takes the widget out of the row, so that the words that stay
        // keep their places.
        view.AnswersLayoutGroup.Enabled = false;
        ForbidAnswers(view);
        Log.Info("User answered " + answer.AnswerText);

        var isRight = IsRight(answer);
        // Has to come before CountMistake, which removes the tapped id: the record still lists it
        // among the words on offer. With wrong words a and b, a tap on a records both, and a right
        // answer after it records only b.
        var store = Remember(answer, isRight);
        if (isRight)
        {
            // The streak counts at the tap, not when the answer is stored, so StoreOpenAnswers
            // leaves it alone. Only a sentence without a mistake passes true.
            wordStreak?.OnWordGameCompleted(_mistakes == 0);
            view.WordStreakWidget.SetInactive();
        }
        else
            CountMistake(view, answer);
        widgets.HideAllDefinitionWidgets();
        view.Start(DoAnswerFlow(view, widget, isRight, store));
    }

    private void CountMistake(SentenceGameView view, SentenceGameContext.SentenceGameAnswerContent answer)
    {
        _mistakes++;
        _wrongIds.Remove(answer.WordId);
        wordStreak?.OnWrongWordChoice();
        view.WordStreakWidget.StreakLost();
        new MobileNotificationEvent
        {
            Type = MobileNotificationEvent.EventTypes.PlayerHasMadeMoreThanOneMistakeOnTheseWordsDuringWordGames,
            PlayerHasMadeMoreThanOneMistakeOnTheseWordsDuringWordGames = [answer.AnswerText],
        }.Raise();
    }

    /// <summary>As it was at the tap, whatever is tapped next.</summary>
    private Action Remember(SentenceGameContext.SentenceGameAnswerContent answer, bool isRight)
    {
        var (word, sentence) = Current;
        List<string> offered = [.. _wrongIds];
        // This delegate and the returned one are separate conversions, but they share the method
        // and the captured variables, so they are equal and List.Remove finds one by the other.
        _unstored.Add(Store);
        return Store;

        void Store()
        {
            new WordActivityInteractionEvent(word.Id, answer.WordId, isRight, offered, WordActivityType.MatchSentenceBlank, sentence.Id).Raise();
            if (!isRight)
                return;
            var result = new PnsResult { Activity = WordActivityType.MatchSentenceBlank, Word = word, SelectedWordOption = answer.AnswerText };
            _results.Add(result);
            // A wall books its word itself.
            if (!IsEarly)
                profile?.SubmitPnsResultRaw(result);
        }
    }

    private void Store(Action answer)
    {
        // Whichever comes first, the scene or StoreOpenAnswers, removes the action and runs it; a
        // second call finds nothing and does nothing.
        if (_unstored.Remove(answer))
            answer();
    }

    private IEnumerator DoAnswerFlow(SentenceGameView view, SentenceGameAnswerWidget widget, bool isRight, Action store)
    {
        var number = ++_answers;
        Play(config.SelectWordAudioEvent);
        // Started on its own, so the row slides out while the answer slides into the blank; only
        // the latter is waited for.
        view.Start(Slide(view.AnswersArea.Transform, view.OffScreenLocalPosition, config.BottomBarSlideOutTime));
        // As a child of the blank the widget can simply slide to zero. The new parent also tells
        // WhatCanBeHeard that this word is used up.
        widget.Transform.SetParent(view.MissingWordDisplay!.Transform);
        yield return Slide(widget.Transform, Vector3.Zero, config.AnswerToCenterSlideTime);
        view.MissingWordDisplay.OnAnswerArrived.Raise();
        yield return Wait.Seconds(config.AnswerSuspenseTime);

        if (IsRegular)
            SayAnswerMessage(view, isRight);
        widget.SetAnimatorTrigger(isRight);
        Play(isRight ? config.RightAnswerAudioEvent : config.WrongAnswerAudioEvent);
        yield return Wait.Seconds(config.AnswerWaitInCenterBeforeDisappearTime);
        if (isRight)
        {
            // The action goes along, since nothing after this line would store a right answer.
            yield return HandleCorrectWordFound(view, store);
            yield break;
        }

        widget.Entity.SetActive(false);
        if (IsRegular)
            Say(view, config.NpcWrongAnswerMessageB, config.NpcWrongAnswerMessageBAudio);
        yield return Wait.Seconds(config.TryAgainWaitTime);
        Play(config.MoveWordsInAudioEvent);
        if (IsRegular)
            yield return Slide(view.NpcElements, view.OffScreenLocalPosition, config.BottomBarSlideOutTime);
        // Not before: keys and gamepad reach words that nobody sees.
        _allowInput = true;
        yield return Slide(view.AnswersArea.Transform, view.OnScreenLocalPosition, config.BottomBarSlideInTime);
        // Stands ahead of the check below, so that a flow that is overtaken still records its
        // answer.
        Store(store);
        // The next answer was tapped before the row stood still: the screen is its own now.
        if (number != _answers)
            yield break;
        ShowHelp(view, true);
        // Shows the meanings of all wrong words in _told, but speaks only the last one.
        view.DistractorDefinitionWidgetController.ShowDistractorDefinitionWidgets(_told);
        _told.LastOrDefault()?.OnButtonClicked?.Invoke();
    }

    /// <summary>
    /// For a right answer without a message the method returns early, and the NPC stays off screen.
    /// </summary>
    private void SayAnswerMessage(SentenceGameView view, bool isRight)
    {
        if (!isRight)
            Say(view, config.NpcWrongAnswerMessageA, config.NpcWrongAnswerMessageAAudio);
        else if (config.CorrectAnswerMessages.Count > 0 && config.GetNextCorrectMessage() is { } message)
            Say(view, message.Text, message.Audio);
        else
            return;
        view.Start(Slide(view.NpcElements, view.OnScreenLocalPosition, config.BottomBarSlideInTime));
    }

    private static void Say(SentenceGameView view, string text, AudioEvent? voice)
    {
        view.NpcMessageLabel.Text = text;
        // Who is quick to answer still hears what was said of the last one.
        VoiceOverAudioController.SilenceEverybody();
        Play(voice);
    }

    /// <summary>
    /// Opens input and help together. DoAnswerFlow does the two apart, since after a mistake input
    /// comes before the slide of the row and help after it.
    /// </summary>
    private void AllowAnswers(SentenceGameView view)
    {
        _allowInput = true;
        ShowHelp(view, true);
    }

    private void ForbidAnswers(SentenceGameView view)
    {
        _allowInput = false;
        ShowHelp(view, false);
    }

    private void ShowGenreBackground(SentenceGameView view, string category)
    {
        var mapping = config.GenreBackgroundMappings.Find(mapping => mapping.String == category && mapping.Sprites is { FirstSprite: not null, SecondSprite: not null });
        if ((mapping?.Sprites ?? config.DefaultGenreBackground) is { } sprites)
            view.UpdateGenreBackground(sprites, useVariationA: RandomUtilities.Range(0, 2) == 0);
    }
}
