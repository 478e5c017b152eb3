namespace Vorn.Core;

/// <summary>A message with one button, or a question with two. The popup service fills it.</summary>
public class PopupView : ScreenView
{
    [Authored] private Label? _titleLabel;
    [Authored] private Entity? _titleElements;
    [Authored] private Label? _messageLabel;
    [Authored] private Label? _acceptButtonLabel;
    [Authored] private Label? _declineButtonLabel;
    [Authored] private VornButton? _acceptButton;
    [Authored] private VornButton? _declineButton;
    [Authored] public Entity? ConfirmationElements;
    [Authored] public Label? ConfirmationMessageLabel;
    /// <summary>Must be on before a confirmation can be accepted.</summary>
    [Authored] public Toggle? ConfirmationToggle;

    /// <summary>Spoken when the popup appears.</summary>
    [Authored] private AudioEvent? _voiceAudioEvent;

    public Label? TitleLabel => _titleLabel;
    public Entity? TitleElements => _titleElements;
    public Label? MessageLabel => _messageLabel;
    public Label? AcceptButtonLabel => _acceptButtonLabel;
    public Label? DeclineButtonLabel => _declineButtonLabel;
    public VornButton? AcceptButton => _acceptButton;
    public override VornButton? ConfirmButton => _acceptButton;
    public override VornButton? GoOnButton => IsTalk ? _acceptButton : null;

    /// <summary>Somebody answers whom the child has spoken to, and asks nothing.</summary>
    [Authored] public bool IsTalk { get; set; }

    public VornButton? DeclineButton => _declineButton;

    protected override void OnEnabled() => _voiceAudioEvent?.PlayOneShot();

    public void RebuildLayout() => ObjectUtilities.RebuildUiLayout(Entity);
}
