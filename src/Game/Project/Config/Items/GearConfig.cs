/*
 * Lists the gear by kind, finds pieces by id, and maps ids that were renamed to the present ones.
 * The typed lookups share one search that logs a warning on a miss, while the checks across kinds
 * run over a joined list whose order also settles which piece keeps a disputed old id.
 */
using System.Text;

namespace Vorn.Project;

/// <summary>The catalogue of all gear.</summary>
public sealed class GearConfig : Asset
{
    [Authored] public List<HatConfig> Hats = [];
    [Authored] public List<OutfitConfig> Outfits = [];
    [Authored] public List<BackpackConfig> Backpacks = [];
    [Authored] public List<ShoeConfig> Shoes = [];
    [Authored] public List<VehicleConfig> Vehicles = [];
    /// <summary>
    /// Not part of the joined list, and not returned by the vehicle lookup on a miss; a caller that
    /// wants it has to reach for it.
    /// </summary>
    [Authored] public VehicleConfig? FallbackVehicle;

    /// <summary>
    /// Builds a new sequence at each read. Hats come first and vehicles last, and changing that
    /// order can change the outcome of FetchChangedGearIDs.
    /// </summary>
    private IEnumerable<ItemConfigBase> All => [.. Hats, .. Outfits, .. Backpacks, .. Shoes, .. Vehicles];

    /// <summary>
    /// Compares the items themselves, not their ids.
    /// </summary>
    public bool Contains(ItemConfigBase item) => All.Contains(item);

    public HatConfig? GetHatConfigOrNull(string? id) => Find(Hats, id);
    public OutfitConfig? GetOutfitConfigOrNull(string? id) => Find(Outfits, id);
    public BackpackConfig? GetBackpackConfigOrNull(string? id) => Find(Backpacks, id);
    public ShoeConfig? GetShoeConfigOrNull(string? id) => Find(Shoes, id);

    /// <summary>No vehicle is no mistake.</summary>
    public VehicleConfig? GetVehicleConfigOrNull(string? id) => string.IsNullOrEmpty(id) ? null : Find(Vehicles, id);

    /// <summary>Present ids by the ids of earlier versions; where two pieces claim one, the first keeps it.</summary>
    public Dictionary<string, string> FetchChangedGearIDs()
    {
        // Blank old ids and those equal to the present id are left out. If a hat "b" and a shoe
        // "c" both claim the old id "a", the result maps "a" to "b", as hats come first. The cast
        // requires that all listed gear implements IRenameableItem.
        var changed = new Dictionary<string, string>();
        foreach (var item in All)
            foreach (var legacyId in ((IRenameableItem)item).RenamedIds)
                if (!string.IsNullOrWhiteSpace(legacyId) && !CompareGearID(legacyId, item.ItemId))
                    changed.TryAdd(legacyId, item.ItemId);
        return changed;
    }

    /// <summary>
    /// Ids that differ in case alone are different ids.
    /// </summary>
    public static bool CompareGearID(string a, string b) => string.Equals(a, b, StringComparison.Ordinal);

    public override string ToString()
    {
        var text = new StringBuilder("GearConfig\n");
        Append("Hats:", Hats);
        Append("Outfits:", Outfits);
        Append("Backpacks:", Backpacks);
        Append("Shoes:", Shoes);
        Append("Vehicles:", Vehicles);
        text.AppendLine("FetchChangedGearIDs:");
        foreach (var (legacyId, id) in FetchChangedGearIDs())
            text.AppendLine($"{legacyId}: {id}");
        return text.ToString();

        void Append(string title, IEnumerable<ItemConfigBase> items)
        {
            text.AppendLine(title);
            foreach (var item in items)
                text.AppendLine(item.ToString());
        }
    }

    private static T? Find<T>(List<T> items, string? id) where T : ItemConfigBase
    {
        var found = items.Find(item => item.ItemId == id);
        // A null id usually ends here too and is logged, which is why the vehicle lookup filters
        // out empty ids beforehand.
        if (found == null)
            Log.Warning($"Unable to find {typeof(T).Name} for id: {id}, returning null.");
        return found;
    }
}
