using System.Collections;
using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>What the states of all word games share: the child's figure waits out of sight, no answer is lost, and a game that breaks lets the child play on.</summary>
public abstract class WordGameState(GameScene scene) : IGameControllerState
{
    protected GameScene Scene => scene;

    /// <summary>What follows a game that is done. It follows once.</summary>
    protected Action? OnDone { get; set; }

    /// <summary>Only the last card or star is left. Whoever is called away from it has done the mission all the same, and its words don't come back for it.</summary>
    protected virtual bool IsAllAnswered => false;

    /// <summary>The HUD goes too: while it is up the mouse is the camera's, and nobody reaches a tile.</summary>
    public virtual void Enter(IGameControllerState? previous)
    {
        scene.Screens.NavigateToNone();
        SetPawnVisible(false);
        WorldArMarkerManager.HideAllMarkers();
        scene.Input.SetActionMapEnabledState(GameInput.ActionMaps.PawnActions, false);
        scene.Pawn.Motor.KillVelocity();
    }

    public IEnumerator Execute(GameStateMachine stateMachine) => GameStateMachine.Guard(Play(), static () => new StartPlayEvent().Raise());

    public void ExecuteFixed(GameStateMachine stateMachine) { }

    public void Quit()
    {
        StoreAnswers();
        if (IsAllAnswered)
            SignalDone();
    }

    public virtual void Exit(IGameControllerState? next)
    {
        StoreAnswers();
        CloseGames();
        scene.Pawn.StopWordMinigame();
        SetPawnVisible(true);
        WorldArMarkerManager.ShowMarkersAgain();
        if (IsAllAnswered)
            SignalDone();
    }

    /// <summary>From the touch to <see cref="StartPlayEvent"/>.</summary>
    protected abstract IEnumerator Play();

    /// <summary>Books what has been answered and not been booked yet: the session or the program may end in the middle of a game.</summary>
    protected abstract void StoreAnswers();

    /// <summary>Whatever is open. Nothing is after a game that went to its end.</summary>
    protected abstract void CloseGames();

    protected void SignalDone()
    {
        var onDone = OnDone;
        OnDone = null;
        onDone?.Invoke();
    }

    protected void SetPawnVisible(bool visible)
    {
        if (Alive(scene.Pawn.Graphics))
            scene.Pawn.Graphics!.SetRenderersEnabledState(visible);
    }

    /// <summary>The sentence whose turn it is, or none for a word without any.</summary>
    internal static SentenceGameContext? NextSentence(WordData word)
    {
        if (word.Sentences is { Length: > 0 } sentences)
            return new(word, sentences[word.CompletedSentenceActivitesCount % sentences.Length]);
        Log.Error($"Word {word.FullWord.Text} ({word.Id}) has no sentences.");
        return null;
    }

    protected static IEnumerator WaitForOutro()
    {
        for (var left = InGamePnsController.WaitSecondsBeforeContinuingToOutro - Time.Delta; left > 0; left -= Time.Delta)
            yield return null;
    }
}
