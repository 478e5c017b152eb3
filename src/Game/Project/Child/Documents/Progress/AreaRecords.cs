using Vorn.Core.VornCloudStore;

namespace Vorn.Project.Storage;

/// <summary>The child's state in one area.</summary>
public sealed class AreaState
{
    public bool Unlocked { get; set; }
    public string? CurrentZone { get; set; }
    public bool Visited { get; set; }
    public int TimesCompleted { get; set; }
    /// <summary>The required amount of progress when it was last compared; a new one rescales <see cref="TimesCompleted"/>.</summary>
    public int LastSeenCompletionsRequiredForReclaim { get; set; }
    public Dictionary<string, TagState> Graffiti { get; set; } = [];
    public Dictionary<string, bool> UnlockedZones { get; set; } = [];
    public Dictionary<string, bool> GraffitiSecretDoors { get; set; } = [];
    public RaceTrackData RaceTrackData { get; set; } = new();

    /// <summary>Opens it with the zones that are open from the start.</summary>
    public void Unlock(AreaConfig area)
    {
        Unlocked = true;
        foreach (var zone in area.AdditionalUnlockedZones.Prepend(area.StartingZoneId))
            UnlockedZones[zone] = true;
    }
}

public sealed class VendorState
{
    public bool Unlocked { get; set; }
    public bool Visited { get; set; }
}

public enum TagStatusType { Undiscovered = 0, PnsTier1 = 1, PnsTier2 = 2, Claimed = 100 }

/// <summary>What is painted on one wall.</summary>
public sealed class TagState
{
    public TagStatusType Status { get; set; }
    public string? Word { get; set; }
    /// <summary>The option that the child chose.</summary>
    public string? Word2 { get; set; }
    /// <summary>The kind of word game, by its number.</summary>
    public int WordActivityId { get; set; }
    public int TemplateId { get; set; }
    public int Multipier { get; set; } = 1;
    public int Cost { get; set; } = 1;
    public bool Visited { get; set; }
    public bool HasCharacterGraffiti { get; set; }
    public DateTime TimerEndTime { get; set => field = value.AsUtc(); } = StoredDates.Never;
    public float TimerDuration { get; set; }

    [NotStored] public bool HasWord => !string.IsNullOrEmpty(Word);
}

/// <summary>Items with a badge, until the child has seen them.</summary>
public sealed class NotificationState
{
    public List<string> Areas { get; set; } = [];
    public List<string> Characters { get; set; } = [];
    public List<string> Hats { get; set; } = [];
    public List<string> Outfits { get; set; } = [];
    public List<string> Backpacks { get; set; } = [];
    public List<string> Shoes { get; set; } = [];
    public List<string> Vehicles { get; set; } = [];
    public List<string> Foods { get; set; } = [];
}

public enum FtueStateType { None = 0, Initiated = 1, Completed = 2 }
