using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>A piece of gear: what the child sees in menus, and the model that characters wear.</summary>
public abstract class GearItemConfigBase<TModelConfig> : ItemConfigBase, IRenameableItem, ICheckedRecord where TModelConfig : class
{
    /// <summary>Ids of earlier versions, so that stored gear finds its way here.</summary>
    [Authored] public List<string> LegacyIds = [];
    [Authored] public AssetRef<Sprite> IconReference;
    [Authored] public AssetRef<TModelConfig> ModelConfigReference;
    [Authored] public AudioEvent? EquipAudioEvent;
    [Authored] public GearRestrictions GearRestrictions = new();

    public override bool CanOwnMultiple => false;
    public virtual List<string> RenamedIds => LegacyIds;

    public void AddLegacyID(string id)
    {
        if (LegacyIds.Contains(id))
        {
            Log.Info($"Add Legacy ID: {Name} already contains Legacy ID of {id}!");
            return;
        }
        LegacyIds.Add(id);
        Log.Info($"Add Legacy ID: Added {id} as LegacyID to {Name}!");
    }

    public void ClearAllLegacyIDs() => LegacyIds.Clear();

    /// <summary>A shop may offer it and a prize may name it: only what the list holds reaches a child.</summary>
    public string? FindFault() =>
        Content.Current.Get<GearConfig>("Gear").Contains(this) ? null : "it is missing in settings/Gear.yaml, so whoever bought or won it would get nothing.";
}

public sealed class HatConfig : GearItemConfigBase<HatModelConfig>
{
    [Authored] public List<CharacterHatModelPair> CharacterToHatModelMap = [];

    public override ItemType ItemType => ItemType.Hat;
}

[AuthoredRecord]
public sealed class CharacterHatModelPair
{
    public CharacterConfig? Character;
    public AssetRef<HatModelConfig> ModelConfigReference;
}

public sealed class OutfitConfig : GearItemConfigBase<OutfitModelConfig>
{
    [Authored] public bool TailEnabled = true;

    public override ItemType ItemType => ItemType.Outfit;
}

public sealed class BackpackConfig : GearItemConfigBase<BackpackModelConfig>
{
    public override ItemType ItemType => ItemType.Backpack;
}

public sealed class ShoeConfig : GearItemConfigBase<ShoeModelConfig>
{
    public override ItemType ItemType => ItemType.Shoe;
}

public sealed class VehicleConfig : GearItemConfigBase<VehicleModelConfig>
{
    [Authored] public PawnMotorConfig? MotorConfig;

    public override ItemType ItemType => ItemType.Vehicle;
}

/// <summary>Which characters a piece fits; without a list it fits all.</summary>
[AuthoredRecord]
public sealed class GearRestrictions
{
    [Authored] private List<CharacterConfig>? _characterRestrictionList;

    public bool HasCharacterRestriction => _characterRestrictionList is { Count: > 0 };
    public IReadOnlyList<CharacterConfig>? RestrictedToCharacters => _characterRestrictionList;

    public bool DoesFitCharacter(CharacterConfig character) =>
        !HasCharacterRestriction || _characterRestrictionList!.Exists(listed => listed.ItemId == character.ItemId);
}
