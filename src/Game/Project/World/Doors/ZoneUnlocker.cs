using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Opens zones of its area for good, once the child has the word stars.</summary>
public sealed class ZoneUnlocker : Component, IAreaLogicHandler, IWordStarProfileView
{
    public enum StarRequirementType { Undetermined, Met, NotMet }

    [Authored] private ZoneUnlockerConfig _config = null!;
    [Authored] private WorldArMarker _marker = null!;
    [Authored] private WordStarRequirementDisplay? _wordStarRequirementDisplay;
    [Authored] private FtueId? _unlockingFtueId;
    [Authored] public Hook OnUnlocked = new();
    [Authored] public Hook OnLocked = new();
    [Authored] public Hook OnNotEnoughWordStars = new();

    /// <summary>During play, in front of the child.</summary>
    [Authored] public Hook OnBecameUnlocked = new();
    [Authored] public Hook OnStarRequirementMet = new();
    [Authored] public Hook OnStarRequirementNotMet = new();

    private Zone _zone = null!;
    private AreaState _areaState = null!;
    private StarRequirementType _starRequirementStatus;
    private int _currentStars;

    public bool Unlocked { get; private set; }
    public bool ActiveWhileZoneIsLocked => true;

    /// <summary>For one that is built and not authored, before it wakes.</summary>
    internal void SetUp(ZoneUnlockerConfig config) => _config = config;

    public bool IsUnlocked(AreaState state) => _config.TargetZoneIds.TrueForAll(state.UnlockedZones.ContainsKey);

    public void AreaEntered(AreaContext areaContext, Area area)
    {
        _areaState = areaContext.State;
        Unlocked = IsUnlocked(_areaState);
        _marker.SetActive(!Unlocked);
        Log.Info($"{Name} {Unlocked}");
        (Unlocked ? OnUnlocked : OnLocked).Raise();
        CheckFtue();
    }

    public void ZoneUnlocked(Zone zone)
    {
        if (Unlocked || !IsUnlocked(_areaState))
            return;
        Log.Info($"Zone Unlocked! {zone.Id}", zone);
        Unlocked = true;
        _marker.SetActive(false);
        OnBecameUnlocked.Raise();
        CheckFtue();
    }

    public void WordStarsChanged(int stars, bool beforeAreaEnter)
    {
        _currentStars = stars;
        var status = stars < _config.MinWordStars ? StarRequirementType.NotMet : StarRequirementType.Met;
        if (status == _starRequirementStatus)
            return;
        _starRequirementStatus = status;
        (status == StarRequirementType.Met ? OnStarRequirementMet : OnStarRequirementNotMet).Raise();
    }

    protected override void OnCreated()
    {
        _zone = GetInParents<Zone>()!;
        if (_wordStarRequirementDisplay != null)
            if (_config.MinWordStars == 0)
                _wordStarRequirementDisplay.Entity.SetActive(false);
            else
                _wordStarRequirementDisplay.TargetStars = _config.MinWordStars;
        _marker.InteractHandler = static () => true;
        _marker.OnInteractionSucceeded.Add(Try);
    }

    protected override void OnEnabled() => _starRequirementStatus = StarRequirementType.Undetermined;

    private void Try()
    {
        if (_currentStars >= _config.MinWordStars)
        {
            new RequestZoneUnlockEvent(_zone.Area.AreaId, _config).Raise();
            return;
        }
        OnNotEnoughWordStars.Raise();
        new NotEnoughProgressToUnlockEvent(_currentStars, _config.MinWordStars).Raise();
    }

    private void CheckFtue()
    {
        if (Unlocked && _unlockingFtueId is { IsCompleted: false } step)
            step.Complete();
    }
}
