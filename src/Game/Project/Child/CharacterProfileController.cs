/*
 * Reads and changes the child's choice of character and gear straight in the profile document,
 * keeping no copy, so the storage must hold a document before anything is asked of it.
 * SelectCharacter sets the character and hands its gear to SelectGearSet, which stores it and
 * calls NotifyCurrentState. That last step raises OnSelectionChanged and can also be called alone
 * to tell a new listener the present state.
 */
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Who the child plays, and what each of its characters wears.</summary>
public sealed class CharacterProfileController(GameConfigService gameConfig, IProfileStorage<ProfileStateDocument> storage)
{
    public event Action<CharacterConfig, GearSet>? OnSelectionChanged;

    private ProfileStateDocument Document => storage.Value!;

    public string? CurrentCharacter => Document.CurrentCharacter;
    public CharacterConfig? CurrentCharacterConfig => gameConfig.Value.GetCharacterConfigOrNull(CurrentCharacter);
    /// <summary>
    /// The lookup takes no null key, hence the substitute while no character is chosen.
    /// </summary>
    public GearSet? CurrentGearSet => Document.OwnedCharacters.GetValueOrDefault(CurrentCharacter ?? "");

    /// <summary>A gear set without a vehicle rides the one that everybody has.</summary>
    public VehicleConfig? CurrentVehicleConfig => gameConfig.Value.GearConfig.GetVehicleConfigOrNull(CurrentGearSet?.Vehicle) ?? gameConfig.Value.GearConfig.FallbackVehicle;
    public List<string> OwnedHats => Document.OwnedHats;
    public List<string> OwnedOutfits => Document.OwnedOutfits;
    public List<string> OwnedBackpacks => Document.OwnedBackpacks;
    public List<string> OwnedShoes => Document.OwnedShoes;
    public List<string> OwnedVehicles => Document.OwnedVehicles;
    /// <summary>
    /// A new list at every call, so adding to it makes the child own nothing.
    /// </summary>
    public List<string> OwnedCharacters => [.. Document.OwnedCharacters.Keys];

    public GearSet GetGearSetForCharacter(CharacterConfig character) => Document.OwnedCharacters.GetValueOrDefault(character.ItemId) ?? character.DefaultGearSet;

    public void SelectCharacter(CharacterConfig character)
    {
        if (character.ItemId == CurrentCharacter)
        {
            Log.Info("Attemted to select the selected character, bailing.");
            return;
        }
        // GetGearSetForCharacter would answer for an unowned character with the default gear, and
        // SelectGearSet would then store that as owned.
        if (!Document.OwnedCharacters.ContainsKey(character.ItemId))
        {
            Log.Info("Attemted to select an unowned character, bailing.");
            return;
        }
        // Must come before SelectGearSet, which writes under the current character; the other way
        // round the new gear would overwrite that of the previous character.
        Document.CurrentCharacter = character.ItemId;
        SelectGearSet(GetGearSetForCharacter(character));
    }

    public void SelectGearSet(GearSet gearSet)
    {
        if (CurrentCharacter is not { } character)
            return;
        Document.OwnedCharacters[character] = gearSet;
        NotifyCurrentState();
    }

    public void NotifyCurrentState()
    {
        // An id that the game config doesn't know raises nothing.
        if (CurrentCharacterConfig is { } character)
            OnSelectionChanged?.Invoke(character, GetGearSetForCharacter(character));
    }
}
