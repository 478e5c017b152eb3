namespace Vorn.Project;

/// <summary>Names one wall; what is painted on it is stored under this name, so it is never changed.</summary>
public sealed class GraffitiObjectConfig : IdAsset<GraffitiObjectConfig>
{
    [Authored] public GraffitiObjectMultipliersConfig? Multipliers;
}

/// <summary>What walls cost: an entry is chosen by weight, then an amount from its range.</summary>
public sealed class GraffitiObjectMultipliersConfig : Asset
{
    [Authored] public List<MultiplierTableEntry> Multipliers = [];

    public int RollCost()
    {
        if (!Multipliers.Exists(static entry => entry.Weight > 0))
            return 0;
        var entry = RandomUtilities.RollTable(Multipliers, static entry => entry.Weight);
        return RandomUtilities.Range(entry.MinCost, entry.MaxCost);
    }

    [AuthoredRecord]
    public sealed class MultiplierTableEntry
    {
        public int Weight = 1;
        public int MinCost = 1;

        /// <summary>Not reached, unless it is the smallest as well.</summary>
        public int MaxCost = 2;
    }
}
