/*
 * Moves the child's league along and reports on it, while the league itself is stored through
 * LeagueProfileModel. RefreshLeague keeps the running league up to date, or closes an expired one
 * and starts the next. Between those calls, quest events arrive through the channel that the
 * constructor listens to; they add progress and collect messages, which wait until
 * QueueLeagueAnnouncements shows them. The controller remembers only those messages and the last
 * announced placement, and both must be reset when the profile changes. Dispose ends the
 * listening.
 */
using System.Globalization;
using Vorn.Project.Messages;
using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Runs the weekly league: opens and ends it, gives each day its quests, counts the points and tells the child how it stands.</summary>
public sealed class LeagueController : IProfileSwitchHandler, IDisposable
{
    private const string kSystemPrefix = "LeagueController";

    private readonly LeagueConfig _config;
    private readonly ProfileController _profile;
    private readonly LeagueProfileModel _leagueProfileModel;
    private readonly ProjectAnalytics _analytics;
    private readonly LeagueDraw _draw;
    private readonly List<ShowMessageEvent> _leagueHudAnnouncements = [];
    /// <summary>
    /// Null means that no placement has been announced yet. It equals no number, so the next
    /// QueueLeagueAnnouncements goes on to the placement message whatever the place.
    /// </summary>
    private int? _lastAnnouncedPlacementOrNull;

    public LeagueController(LeagueConfig config, ProfileController profile, ProjectAnalytics analytics)
    {
        (_config, _profile, _leagueProfileModel, _analytics, _draw) = (config, profile, profile.LeagueModel, analytics, new(config));
        GameEventChannel<QuestProgressEvent>.Instance.AddListener(OnQuestProgress);
    }

    public bool HasActiveLeague => _leagueProfileModel.IsCurrentLeagueActive && MeetsRequirementsForLeagues;
    /// <summary>
    /// Needs a stored league, as CurrentLeaguePlayerPlacement does; without one it throws.
    /// </summary>
    public int CurrentLeaguePoints => League!.LeaguePoints;
    public int DaysFromLeagueEnd => _leagueProfileModel.DaysUntilLeagueEnd;
    public bool HasLeagueThatEnded => _leagueProfileModel.EndedLeagueOrNull != null;
    /// <summary>
    /// Ask HasLeagueThatEnded first: without an ended league this throws.
    /// </summary>
    public int EndedLeaguePlacement => _leagueProfileModel.EndedLeagueOrNull!.PlayerPlacement;

    /// <summary>None when the child itself has won.</summary>
    public FakeLeaguePlayerConfig? WinningFakePlayerConfigOrNull =>
        _leagueProfileModel.EndedLeagueOrNull?.FakePlayerWinnerIdOrNull is { } id ? _config.GetFakeLeaguePlayerConfigById(id) : null;

    public bool MeetsRequirementsForLeagues
    {
        get
        {
            // Stars are checked first, so the log line about days appears only for a child that
            // has enough stars.
            if (_profile.CollectedStarCount < _config.LeagueAvailabilityStarRequirement)
                return false;
            if (_profile.DaysPlayed >= _config.LeagueAvailabilityDaysPlayedRequirement)
                return true;
            Log.Info($"{kSystemPrefix} - User has too few days played for unlocking leagues.");
            return false;
        }
    }

    /// <summary>0 is the first place. With equal points the child stands before its opponents.</summary>
    public int CurrentLeaguePlayerPlacement => League!.FakeLeaguePlayers!.Values.Count(player => GetPoints(player) > League.LeaguePoints);

    /// <summary>In the order of the catalogue.</summary>
    public List<QuestState> LeagueQuestStates =>
    [
        .. from quest in _config.LeagueQuests
           let progress = _leagueProfileModel.GetQuestProgressOfQuestTypeOrNull(quest.QuestType)
           where progress != null
           select new QuestState(
               quest.QuestType, progress.CurrentQuestProgress >= progress.TotalProgressRequired, progress.CurrentQuestProgress, progress.TotalProgressRequired,
               quest.Title, quest.Description),
    ];

    private LeagueData? League => _leagueProfileModel.CurrentLeagueOrNull;

    public void LeagueEndAccepted() => _leagueProfileModel.DeleteExpiredLeague();

    public CurrencyValueConfig RewardForPlacement(int placement) => _config.RewardForPlacement(placement);

    public void LeagueLeaderboardClicked() => _analytics.LeagueLeaderboardClicked();

    /// <summary>With its game scene: two that listen would count every quest twice.</summary>
    public void Dispose() => GameEventChannel<QuestProgressEvent>.Instance.RemoveListener(OnQuestProgress);

    public void ResetNonPersistedRuntimeState()
    {
        // Both belong to the child who was playing. Left in place, they would tell the next one
        // about another child's quests, or hold back its first placement message.
        _leagueHudAnnouncements.Clear();
        _lastAnnouncedPlacementOrNull = null;
    }

    /// <summary>Whenever the child comes to the hub.</summary>
    public void RefreshLeague(out bool hasStartedNewLeague)
    {
        hasStartedNewLeague = false;
        if (!MeetsRequirementsForLeagues)
            return;
        if (_leagueProfileModel.IsCurrentLeagueActive)
        {
            // A running league keeps its opponents. Only a change of day brings new quests, which
            // are rolled here and handed to the model.
            _leagueProfileModel.UpdateLeagueDay(out var hasDayChanged);
            if (hasDayChanged)
                _leagueProfileModel.StartNewLeagueQuests(RollLeagueQuests());
            return;
        }
        // A league that is stored but no longer active has run out. Its result must be recorded
        // before the new one starts, because the placement and the winner are read from the
        // current league.
        if (League != null)
        {
            Log.Info($"{kSystemPrefix}: Ongoing league has ended.");
            var placement = CurrentLeaguePlayerPlacement;
            // Placement 0 means that no opponent has more points than the child, so no winner is
            // looked up. A tie for first place therefore goes to the child.
            _leagueProfileModel.RecordLeagueEndState(placement, placement == 0 ? null : FindWinner());
        }
        // The opponents are drawn for the whole league, the quests only for its first day.
        _leagueProfileModel.RecordNewLeagueStart(RollFakeLeaguePlayers(_config.LeagueFakePlayerAmount), RollLeagueQuests());
        // The old placement says nothing about the new league, so the first one there is announced
        // even if the number is the same.
        _lastAnnouncedPlacementOrNull = null;
        hasStartedNewLeague = true;
    }

    public void RegisterNewLeagueStartedCamTour(Area area)
    {
        // The camera belongs to the league board in the world, so without an active board there is
        // no tour.
        if (FindFirst<LeagueInWorldDisplay>() is not { } board)
        {
            Log.Error($"Found no active LeagueInWorldDisplay in area {area.AreaId}");
            return;
        }
        // The message takes its amount from the reward for placement 0. If that is 500, the
        // default text reads "A new League has begun! 500 coins for 1st place!".
        var look = new CameraFocusSequenceRunner.SequenceStep
        {
            OverrideCamera = board.NewLeagueStartedCamStepCamera,
            Message = string.Format(CultureInfo.InvariantCulture, _config.NewLeagueStartedCameraTourMessageFormat, RewardForPlacement(0).Amount),
            Voice = _config.NewLeagueStartedCameraStepAudioEvent,
            PortraitTemplate = _config.NewLeagueStartedCameraStepPortraitTemplate,
        };
        new RegisterSimpleCameraSequenceStep(
            new(look, PriorityId: _config.NewLeagueStartedCameraFocusStepPriorityId, CategoryOrNull: _config.NewLeagueStartedCameraFocusStepCategory)).Raise();
    }

    public List<(QuestType Type, int Target)> RollLeagueQuests() => _draw.RollQuests();

    public List<LeagueProfileModel.FakePlayer> RollFakeLeaguePlayers(int amount) => _draw.RollPlayers(amount);

    public void OnQuestProgress(QuestProgressEvent progress)
    {
        var type = progress.QuestType;
        // Progress is dropped while no profile is loaded, when the quest isn't one of the child's
        // current ones, or when it is complete. The last check also keeps a completed quest from
        // being announced twice.
        if (!_profile.IsLoaded || _leagueProfileModel.GetQuestProgressOfQuestTypeOrNull(type) is not { } state || state.CurrentQuestProgress >= state.TotalProgressRequired)
            return;
        // The stored quest can outlive its entry in the config. Without the entry there is no
        // description to announce, so no progress is added either.
        if (_config.GetQuestForQuestTypeOrNull(type) is not { } quest)
        {
            Log.Error($"No quest for type {type} was found in config, despite it being present in player document, bailing");
            return;
        }
        var target = state.TotalProgressRequired;
        // With 7 of 10 done, 2 more are simply added. With 3 more the sum is 10, which is no
        // longer below the target, so the quest is completed below. ShouldCompleteAllProgress goes
        // there whatever the amount.
        if (!progress.ShouldCompleteAllProgress && state.CurrentQuestProgress + progress.AmountOfProgress < target)
        {
            _leagueProfileModel.AddToQuestProgress(type, progress.AmountOfProgress);
            return;
        }
        // Passes the whole target and not just the rest, which is enough to complete the quest
        // from any progress so far.
        _leagueProfileModel.AddToQuestProgress(type, target);
        // Kept for later and not raised at once. Without a template there is no message, but the
        // progress has been added by then.
        if (Message(_config.QuestCompletedMessageTemplate, _config.QuestCompleteMessageFormat, quest.DescriptionFor(target)) is { } message)
            _leagueHudAnnouncements.Add(message);
    }

    /// <summary>Now the child has time to read: the quests that it has completed, and its new place.</summary>
    public void QueueLeagueAnnouncements()
    {
        // Completed quests come first and the new place after them. Clearing the list afterwards
        // keeps them from being shown again at the next call.
        foreach (var message in _leagueHudAnnouncements)
            message.Raise();
        _leagueHudAnnouncements.Clear();

        // Needs a stored league, so call this only after RefreshLeague has started or kept one.
        var placement = CurrentLeaguePlayerPlacement;
        if (placement == _lastAnnouncedPlacementOrNull)
            return;
        Message(_config.LeagueRankChangedMessageTemplate, _config.LeagueRankChangedMessageFormat, PlacementText(placement))?.Raise();
        // Remembered even when there is no template and so nothing was shown.
        _lastAnnouncedPlacementOrNull = placement;
    }

    /// <summary>
    /// Takes a placement counted from 0, so 0 is "1st" and 9 is "10th". The endings fit placements
    /// 0 to 19; nine opponents lead to 9 at most.
    /// </summary>
    public static string PlacementText(int placement) => placement switch
    {
        0 => "1st",
        1 => "2nd",
        2 => "3rd",
        _ => $"{placement + 1}th",
    };

    public FakeLeaguePlayerProfileProgressConfig? GetFakeLeaguePlayerStatsOrNull(string playerId)
    {
        if (League == null)
        {
            Log.Error("League is null when trying to get fake player stats. Shouldn't happen. Verify LeagueConfig");
            return null;
        }
        var configId = League.FakeLeaguePlayers!.GetValueOrDefault(playerId)?.PlayerProgressionConfigId ?? "";
        // An unknown player, or one whose statistics have left the config, gets the first entry of
        // the list. The result is null without a league or when that list is empty, so callers
        // have to check it.
        if (_config.FakeLeaguePlayerProfileProgressConfigs.Find(stats => stats.Id == configId) is { } found)
            return found;
        Log.Error($"Failed to get progress for league player id: {playerId}, returning fallback");
        return _config.FakeLeaguePlayerProfileProgressConfigs.FirstOrDefault();
    }

    /// <summary>An opponent's points today. A league that saw more days than a week keeps those of the last one.</summary>
    public int GetPoints(FakeLeaguePlayerData player)
    {
        var points = player.PlayerPointsPerDay!;
        // Days count from 0 and are stored as text keys. With 7 entries, day 3 reads "3", and day
        // 9 is held to 6 and reads "6". A day without an entry gives 0 points.
        var day = Math.Min(League!.LeagueDay, points.Count - 1);
        return points.GetValueOrDefault(day.ToString(CultureInfo.InvariantCulture));
    }

    private string? FindWinner()
    {
        // Starting from 0 with a strict comparison means that a winner needs at least one point,
        // and that the first one found keeps a tie. RefreshLeague asks only when some opponent has
        // more points than the child.
        var (winner, most) = ((string?)null, 0);
        foreach (var (id, player) in League!.FakeLeaguePlayers!)
        {
            // Only logs: GetPoints holds the day to the last entry by itself, so the search goes
            // on with those points.
            var lastDay = player.PlayerPointsPerDay!.Count - 1;
            if (League.LeagueDay > lastDay)
                Log.Error(
                    $"Trying to get player points for LeagueDay '{League.LeagueDay}', but the fake league player only has points up to {lastDay}." +
                    "Shouldn't happen! Falling back to the last days' league points.");
            if (GetPoints(player) > most)
                (winner, most) = (id, GetPoints(player));
        }
        return winner;
    }

    /// <summary>
    /// Returns null without a template, so callers must check before raising. The text is put into
    /// the format only when the message's view is created, which may be well after this call.
    /// </summary>
    private ShowMessageEvent? Message(Entity? template, string format, string text) => template == null ? null : new ShowMessageEvent
    {
        MessageType = _config.LeagueMessageType,
        MessageTemplate = template,
        OnMessageInstantiated = view => view.PrepareWithText(string.Format(CultureInfo.InvariantCulture, format, text)),
        QueueIfNotActive = true,
    };
}
