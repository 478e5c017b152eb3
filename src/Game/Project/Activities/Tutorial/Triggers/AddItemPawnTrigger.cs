namespace Vorn.Project;

/// <summary>A present for everybody who comes here, each time.</summary>
public sealed class AddItemPawnTrigger : Component
{
    [Authored] private PawnTrigger _pawnTrigger = null!;
    [Authored] private ItemConfigValue _itemValue;

    protected override void OnCreated() => _pawnTrigger.OnPawnEnter += _ => GameSceneController.Instance!.Profile.AddFreeItem(_itemValue.AsItemValue);
}
