namespace Vorn.Project;

/// <summary>The way out of a district: who steps into it goes back to the hub.</summary>
public sealed class GoToHubworldTeleporter : Component
{
    [Authored] private PawnTrigger? _trigger;

    protected override void OnCreated() =>
        (_trigger ?? Get<PawnTrigger>()!).OnPawnEnter += _ => new RequestGoToHubworldEvent(IgnorePromptIfActivityEnded: true, AreaEnteredAction.ExitGate).Raise();
}
