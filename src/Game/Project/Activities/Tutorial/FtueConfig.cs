using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>What the tutorial consists of and what its steps give.</summary>
public sealed class FtueConfig : Asset
{
    /// <summary>The main steps in their order: a completed one completes all before it.</summary>
    [Authored] public List<FtueId> CatchupOrder = [];

    /// <summary>Steps that a child may take before the main ones: they say nothing of those.</summary>
    [Authored] public List<FtueId> SideSteps = [];
    [Authored] public FtueId? CharacterSelectionFtueId;
    [Authored] public int MinimumProfileVersion = 1;
    [Authored] public FtueId? ProfileMigrationFtueIdCatchupTarget;
    [Authored] public FirstVehicleOfferingsFtueConfig FirstVehicleOfferingsFtueConfig = new();
    [Authored] public GoonFtueConfig GoonFtueConfig = new();
    [Authored] public FtueId? AttackFtue;
    [Authored] public List<FtueItem> FtueItems = [];
    [Authored] public List<FtueAttributionEvent> AttributionEvents = [];

    [AuthoredRecord]
    public sealed class FtueItem
    {
        public FtueId? Id;
        public FtueStateType TargetState;
        public List<ItemConfigValue> Items = [];
    }

    [AuthoredRecord]
    public sealed class FtueAttributionEvent
    {
        public FtueId? Id;
        public string AttributionEventName = "";
    }
}

/// <summary>The first vehicle that the child is offered.</summary>
public sealed class FirstVehicleOfferingsFtueConfig : Asset
{
    [Authored] public string OpeningText = "";
    [Authored] public AudioEvent? OpeningVoiceAudio;
    [Authored] public string SelectionCompletetionText = "";
    [Authored] public AudioEvent? SelectionCompletionAudio;
    [Authored] public List<VehicleConfigIdAndDisplayTextPair> ConfigIdsAndDisplayTextPairs = [];
    [Authored] public FirstVehicleFtueView FirstVehicleFtueViewTemplate = null!;
    [Authored] public int AmtOfStarsNeededForSpawningInFrontOfShop = 3;
    [Authored] public string SpawnPointObjectName = "";
    [Authored] public FtueId? FirstVehicleOfferingFtueId;
    [Authored] public FtueId? PreShopExitFtueId;
    [Authored] public FtueId? SpawnedInFrontOfShopFtueId;
    [Authored] public FtueId? VehicleTutorialFtueId;

    [AuthoredRecord]
    public sealed class VehicleConfigIdAndDisplayTextPair
    {
        public VehicleConfig? VehicleConfigRef;
        public string DisplayTextWhenSelected = "";
        public AudioEvent? VehicleSelectVoiceAudio;
    }
}

/// <summary>What the child is told at the first sight of an enemy.</summary>
public sealed class GoonFtueConfig : Asset
{
    [Authored] public FtueId? GoonEncounterFtueId;
    [Authored] public SpawnableType? goonSpawnableType;
    [Authored] public string HudMessageText = "";
    [Authored] public Entity? HudMessageIconTemplate;
    [Authored] public AudioEvent? HudMessageVoiceAudio;
    [Authored] public float TapToContinueDelayOverride = 1;
}
