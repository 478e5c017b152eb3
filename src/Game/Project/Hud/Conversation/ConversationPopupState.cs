/*
 * Keeps the game in a state of its own while a popup waits for an answer. EnterWithEvent has to
 * come before Enter, since it stores the talk that Enter opens the popup with. The accept callback
 * sets _isCompleted, which Execute checks on each step, and Execute then raises StartPlayEvent.
 */
using System.Collections;

namespace Vorn.Project;

/// <summary>Play waits while somebody speaks to the child.</summary>
public sealed class ConversationPopupState(HudView hud, PopupView? popupTemplate) : IGameControllerState, IGameControllerStateEnterEvent<ConversationPopupEvent>
{
    private bool _isCompleted;
    private ConversationPopupEvent? _enterEvent;

    public void EnterWithEvent(ConversationPopupEvent value) => (_enterEvent, _isCompleted) = (value, false);

    public void Enter(IGameControllerState? previous)
    {
        // Copies the event into a local, so the callback keeps its own talk even if EnterWithEvent
        // has stored another by then.
        if (_enterEvent is not { } talk)
            return;
        hud.OpenAcceptPopup(popupTemplate, talk.Message,
            () =>
            {
                // First, because the answer may lead to the next line, which enters this state anew.
                _isCompleted = true;
                talk.OnCompleted?.Invoke();
            },
            talk.Title, talk.AcceptButtonText, talk.AudioEvent, popup => ShowPortrait(popup, talk));
    }

    public IEnumerator Execute(GameStateMachine stateMachine)
    {
        while (!_isCompleted)
            yield return null;
        new StartPlayEvent().Raise();
    }

    public void ExecuteFixed(GameStateMachine stateMachine) { }
    public void Exit(IGameControllerState? next) { }

    private static void ShowPortrait(PopupView popup, ConversationPopupEvent talk)
    {
        // A popup without this module, or whose module has no portrait image, is left as it is.
        if (popup.Get<AmbientNpcConversationPopupViewModule>() is not { Sprite: { } portrait } module)
            return;
        portrait.Transform.Parent?.Entity.SetActive(talk.DialogueSprite != null);
        if (talk.DialogueSprite == null)
            return;
        portrait.Sprite = talk.DialogueSprite;
        if (module.SpriteImageColorOverride is { } ground)
            ground.Color = talk.DialogueSpriteBkgColorOverride;
    }
}
