namespace Vorn.Project;

/// <summary>The piece on which a child says that it is done. What follows is wired where it stands.</summary>
public sealed class PnsCompleteButton : Button
{
    [Authored] public Hook OnClickDelegateEvent = new();

    public new bool IsInteractable { get => Interactable; set => Interactable = value; }

    protected override void Click()
    {
        base.Click();
        OnClickDelegateEvent.Raise();
    }
}

/// <summary>Tells how a practice went.</summary>
public sealed class PnsViewScore : Component
{
    [Authored] private Label _wordDescriptionLabel = null!;

    public void SetDescription(string description) => _wordDescriptionLabel.Text = description;
}
