/*
 * OnCreated wires the request type: Trigger asks for the talk when a pawn enters the volume, the
 * other types when the marker is used. Both ways lead to RequestDialogue, which raises a
 * ConversationPopupEvent and sets the authored steps once the conversation is completed. If the
 * marker or volume that the type needs is missing, an error is logged and the entity is switched
 * off.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Somebody who speaks to the child, when it asks or comes near; the talk sets steps.</summary>
public sealed class FtueDialogue : Component
{
    /// <summary><see cref="OnEnable"/> opens by its marker, like <see cref="Interaction"/>, but may be asked again at once.</summary>
    public enum DialogueRequestType { Interaction, Trigger, OnEnable }

    [Authored] private DialogueRequestType _dialogueRequestType;
    [Authored] private DialogueData _dialogueData = new();
    [Authored] private InteractionGraphics? _interactionGraphics;
    [Authored] private PawnTrigger? _optionalPawnTrigger;
    /// <summary>
    /// Once this step is completed the talk no longer opens; without one it can be repeated.
    /// </summary>
    [Authored] private FtueId? _optionalRepeatBlocker;

    private bool _inside;

    protected override void OnCreated()
    {
        if (_dialogueRequestType == DialogueRequestType.Trigger)
            SpeakToWhoeverComes();
        else if (_interactionGraphics == null)
            GiveUp("Interaction FtueDialogue has no Interaction graphics assigned, disabling");
        else
            _interactionGraphics.InteractionMarker.InteractHandler = () =>
            {
                RequestDialogue();
                return true;
            };
    }

    private void SpeakToWhoeverComes()
    {
        if (_optionalPawnTrigger == null)
        {
            GiveUp("Trigger FtueDialogue has no pawnTrigger assigned, disabling");
            return;
        }
        _interactionGraphics?.Entity.SetActive(false);
        _optionalPawnTrigger.OnPawnEnter += _ =>
        {
            // Set before the call below, which gets a condition that reads this field afresh each
            // time, not its value at entry.
            _inside = true;
            InPlay.Do(this, () => _inside, RequestDialogue);
        };
        _optionalPawnTrigger.OnPawnExit += _ => _inside = false;
    }

    private void GiveUp(string reason)
    {
        Log.Error(reason, this);
        Entity.SetActive(false);
    }

    private void RequestDialogue()
    {
        // Checked at each request, so a step completed by the talk itself can block the next one.
        if (_optionalRepeatBlocker is { IsCompleted: true })
            return;
        // Keeps an Interaction marker from opening a second conversation while this one is up;
        // OnCompleted switches it on again.
        SetInteractable(false);
        new ConversationPopupEvent
        {
            Message = _dialogueData.InteractMessage,
            Title = _dialogueData.InteractTitle,
            AcceptButtonText = _dialogueData.AcceptButtonText,
            AudioEvent = _dialogueData.Audio,
            OnCompleted = () =>
            {
                // The steps are set even if this component is gone by then; only the marker needs
                // it alive.
                foreach (var data in _dialogueData.FtueDatas)
                    data.DialogueFtue.Set(data.FtueStateToSet);
                if (Alive(this))
                    SetInteractable(true);
            },
        }.Raise();
    }

    private void SetInteractable(bool interactable)
    {
        // The graphics can't be missing here: for Interaction, OnCreated sets the handler that
        // leads here only if they are assigned. The other types leave the marker as it is.
        if (_dialogueRequestType == DialogueRequestType.Interaction)
            _interactionGraphics!.InteractionMarker.Interactable = interactable;
    }

    [AuthoredRecord]
    public sealed class DialogueData
    {
        public string InteractTitle = "";
        public string AcceptButtonText = "";
        public string InteractMessage = "";
        public List<FtueData> FtueDatas = [];
        public AudioEvent? Audio;
    }

    [AuthoredRecord]
    public sealed class FtueData
    {
        public FtueId DialogueFtue = null!;
        public FtueStateType FtueStateToSet;
    }
}
