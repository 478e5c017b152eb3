namespace Vorn.Project;

/// <summary>Only what would end anybody else tips a street cleaner over.</summary>
public sealed class StreetCleanerAttackable : Component, IAttackable
{
    public bool CanBeJumpAttacked { get; set; }
    public AttackInfo.CharacterType CharacterType => AttackInfo.CharacterType.StreetCleaner;

    public void Attack(AttackInfo info)
    {
        if (info.InstantKill)
            Get<StreetCleanerController>()!.Attack();
    }
}
