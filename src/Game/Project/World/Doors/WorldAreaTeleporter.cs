namespace Vorn.Project;

/// <summary>Takes the child to one area for one activity: a race on the ring road, or whatever a play test wants to try.</summary>
public sealed class WorldAreaTeleporter : Component
{
    private static readonly Vector3 SignRise = new(0, 0.5f, 0);

    [Authored] private AreaDoorTeleporter _teleporter = null!;
    [Authored] private WorldArMarkerActivityView? _arMarkerActivityView;
    [Authored] private PointOfInterest _pointOfInterest = null!;
    [Authored] private DoorSign _doorSign = null!;
    [Authored] private EaseConfig _backgroundShowEase = new();
    [Authored] private EaseConfig _backgroundHideEase = new();
    [Authored] private bool hasBonus = true;

    private Vector3 _doorSignOriginalPosition;
    private ActivityType _activityType;
    private Tween? _currentEase;

    public bool Visited { get; private set; }

    /// <param name="activityType">None leaves the choice to the day.</param>
    public void Init(AreaConfig areaConfig, ActivityType activityType)
    {
        (_activityType, _teleporter.TargetArea) = (activityType, areaConfig);
        _doorSign.DoorSignText.Text = areaConfig.PrettyName;
        _teleporter.ArMarker.InteractHandler = () =>
        {
            InteractWithDoor();
            return true;
        };
        _arMarkerActivityView?.PopulateActivityView(areaConfig);
        Visited = GetAreaState().Visited;
        _doorSignOriginalPosition = _doorSign.Transform.Position;
        _teleporter.ArMarker.OnHighlightChanged += MoveSign;
    }

    /// <summary>Where the child begins that activity of an area, none where nothing leads to it.</summary>
    public static string? FindStart(AreaConfig area, ActivityType activity) =>
        FindAll<WorldAreaTeleporter>().FirstOrDefault(way => way._activityType == activity && way._teleporter.TargetArea == area)?._teleporter.PawnSpawnLocation.Name;

    public Storage.AreaState GetAreaState() => GameSceneController.Instance!.Profile.Area.GetArea(_teleporter.TargetArea.Id);

    public void RefreshGraphics()
    {
        _pointOfInterest.Enabled = true;
        (_pointOfInterest.Tracked, _pointOfInterest.FadesOutOnEdge, _pointOfInterest.ForcePing) = (true, true, true);
        _arMarkerActivityView?.SetTracked(hasBonus);
    }

    protected override void OnRemoved() => _currentEase?.Kill();

    private void MoveSign(bool highlighted)
    {
        if (!hasBonus)
            return;
        _currentEase?.Kill();
        var ease = highlighted ? _backgroundShowEase : _backgroundHideEase;
        _currentEase = ease.ApplyTo(_doorSign.Transform.TweenPosition(_doorSignOriginalPosition + (highlighted ? SignRise : default), ease.Duration));
    }

    private void InteractWithDoor() => _teleporter.Leave(GameSceneController.Instance!.Hud, Travel);

    private void Travel()
    {
        if (_activityType == ActivityType.None)
        {
            GameSceneController.Instance!.ActivitySystem.AutoStartNextActivity(_teleporter.TargetArea, _teleporter.PawnSpawnLocation.Name, AreaEnteredAction.WorldAreaTeleporter);
            return;
        }
        new LoadAreaWithActivityEvent
        {
            Area = _teleporter.TargetArea,
            ActivityOrNone = _activityType,
            HubWorldSpawnTarget = _teleporter.PawnSpawnLocation.Name,
            AreaEnteredAction = AreaEnteredAction.WorldAreaTeleporter,
        }.Raise();
    }
}
