using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>What the tutorial does with a child that arrives: it stands before the first shop, and is told what a goon is.</summary>
internal sealed class ArrivalLessons(ProfileController profile, GameConfig gameConfig, AreaLogicSystem areaLogic)
{
    private FirstVehicleOfferingsFtueConfig Shop => gameConfig.Ftue.FirstVehicleOfferingsFtueConfig;

    private bool IsShopDue => Shop.SpawnedInFrontOfShopFtueId is { IsCompleted: false } && profile.CollectedStarCount >= Shop.AmtOfStarsNeededForSpawningInFrontOfShop;

    public void Prepare()
    {
        if (IsShopDue)
            Shop.SpawnedInFrontOfShopFtueId!.Initiate();
    }

    /// <summary>In the evening as well: the first day's words are done with the first mission, and the present would wait for another day.</summary>
    public Entity? FindShopFront(Area area)
    {
        if (area.Config != gameConfig.StartingArea || !IsShopDue)
            return null;
        var front = FindByName(Shop.SpawnPointObjectName);
        if (front == null)
            Log.Error($"LoadingAreaState: No object named {Shop.SpawnPointObjectName} was found, so the player can't spawn at it. This breaks the tutorial; verify the name in its configuration.");
        return front;
    }

    public void Tell()
    {
        TeachRidingAfterAll();
        // A swing that was not done here is taught where the next crates stand.
        if (gameConfig.Ftue.AttackFtue is { State: FtueStateType.Initiated } attack)
            attack.Set(FtueStateType.None);
        var goon = gameConfig.Ftue.GoonFtueConfig;
        if (goon.GoonEncounterFtueId is not { } encounter || encounter.State != FtueStateType.None || goon.goonSpawnableType is not { } kind)
            return;
        // Nobody is there before the first frame of play.
        areaLogic.UpdateSpawning();
        if (!areaLogic.IsSpawnableTypeSpawned(kind))
            return;
        var area = areaLogic.CurrentArea;
        FtueSystem.Instance.ShowHudMessage(new()
        {
            Message = goon.HudMessageText,
            IconOverride = goon.HudMessageIconTemplate,
            RequiresTapToContinue = true,
            VoiceAudioEvent = goon.HudMessageVoiceAudio,
            TapToContinueDelayOverride = goon.TapToContinueDelayOverride,
            TapToContinueCallback = () =>
            {
                // A press elsewhere may be another child's, which nobody has warned.
                if (Alive(area))
                    encounter.Complete();
            },
        });
    }

    /// <summary>The way out of the shop begins that lesson, and without it no key lets the child ride. The game may have been closed in there.</summary>
    private void TeachRidingAfterAll()
    {
        if (areaLogic.CurrentArea?.Config == gameConfig.StartingArea && Shop is { PreShopExitFtueId.IsCompleted: true, VehicleTutorialFtueId: { } ride }
            && ride.State == FtueStateType.None)
            ride.Initiate();
    }
}
