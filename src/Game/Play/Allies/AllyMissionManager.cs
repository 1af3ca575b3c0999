using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Computes the state of the allies' missions from the profile and the time.</summary>
public sealed class AllyMissionManager : Singleton<AllyMissionManager>
{
    public enum AllyMissionState { Available, InProgress, Completed, Cooldown }

    /// <summary>A tolerance, since the server's clock may be slightly behind.</summary>
    public const long kEndTimeAdjustmentMilliseconds = 300;

    private static Player Player => ProfileManager.Player;

    /// <summary>Only for a mission that the profile has.</summary>
    public DateTime EstimatedEndTime(string id) => Player.AllyMissions![id].EndTime.ToDateTime().AddMilliseconds(kEndTimeAdjustmentMilliseconds);

    /// <inheritdoc cref="EstimatedEndTime"/>
    /// <returns>Negative once it is over.</returns>
    public TimeSpan TimeTillEnd(string id) => EstimatedEndTime(id) - ServerTimeManager.Instance.GetUTC();

    public AllyMissionState GetCurrentState(string id)
    {
        if (Player.AllyMissions?.GetValueOrDefault(id) is not { } mission) return AllyMissionState.Available;
        return (mission.Ally is not null, TimeTillEnd(id) > TimeSpan.Zero) switch
        {
            (true, true) => AllyMissionState.InProgress,
            (true, false) => AllyMissionState.Completed,
            (false, true) => AllyMissionState.Cooldown,
            _ => AllyMissionState.Available,
        };
    }

    public bool IsAllyMissionAvailable(string id) => GetCurrentState(id) == AllyMissionState.Available;
    public bool IsAllyMissionInCooldown(string id) => GetCurrentState(id) == AllyMissionState.Cooldown;
    public bool IsAllyMissionCompleted(string id) => GetCurrentState(id) == AllyMissionState.Completed;

    /// <summary>Whether the mission is shown on the map. Allies who are already on it return in any case.</summary>
    public bool IsAllyMissionVisible(string id)
    {
        if (GetCurrentState(id) is AllyMissionState.InProgress or AllyMissionState.Completed) return true;
        var mission = ConfigManager.Data.AllyMissions[id];
        return mission.DisplayOrder >= 0 && Gate2Helpers.ShouldShow(mission.Gate2);
    }

    /// <summary>Returns the id of the ally's mission that is running or not claimed yet, or null.</summary>
    public string? AllyMissionIdWithAllyGamerId(string gamerId) =>
        Player.AllyMissions?.Values.FirstOrDefault(mission => mission.Ally?.GamerId == gamerId)?.ConfigAllyMissionId;

    /// <summary>
    /// Opens the screen for a mission's state: the selection of an ally, or the progress of a running mission. Players who can't start it
    /// are told why.
    /// </summary>
    /// <param name="callback">Gets the model of the screen or modal that was opened.</param>
    public void OnAllyMissionPressed(string id, Action<SceneModel>? callback = null)
    {
        var (mission, state) = (ConfigManager.Data.AllyMissions[id], GetCurrentState(id));
        var gate = mission.Gate2 ?? new() { NoOp = new() };
        if (state is AllyMissionState.InProgress or AllyMissionState.Completed) OpenModal(new AllyMissionModalModel(id));
        else if (UnlockUtils.IsVipExclusive(gate) && Player.VipInfo is not { IsStatusActive: true })
            OpenModal(VipInfoModalModel.CreateExclusiveModel(ActivityMapController.ACTIVITY_MAP_VIP_EXCLUSIVE_DISPLAY_FORMAT.Format(mission.Display)));
        else if (UnlockUtils.GetRankUnlockInfo(gate) is { RankUnlock: RankUnlock.Locked, Unlock: var rank })
            ErrorPopup.ShowAlertOne($"{ActivityMapController.ACTIVITY_MAP_MISSION_LOCKED_HEADER}",
                ActivityMapController.ACTIVITY_MAP_MISSION_LOCKED_BODY_FORMAT.Format(mission.Display, rank), $"{ActivityMapController.ACTIVITY_MAP_OK}");
        else if (state != AllyMissionState.Available) return;
        else if (!ConfigManager.Data.IsOpen(gate, Player)) ShowWhenItOpens(mission, gate);
        else
        {
            var model = new AllyMissionAllySelectionModel(id);
            SceneManager.Instance.PushScene(model);
            callback?.Invoke(model);
        }

        void OpenModal(SceneModel model)
        {
            ModalManager.Instance.PushModal(model);
            callback?.Invoke(model);
        }
    }

    /// <summary>Explains a press on a mission outside of the main phase of its event.</summary>
    private static void ShowWhenItOpens(AllyMission mission, Gate2 gate)
    {
        var info = UnlockUtils.GetEventInfo(gate, unionPhases: false);
        var text = info?.Phase switch
        {
            EventPhase.Preview => ActivityMapController.ACTIVITY_MAP_STARTS_FORMAT.Format(
                TimerDisplayUtil.FormatTimeSpan(info.EndTime - ServerTimeManager.Instance.GetUTC(), shortForm: true, separator: " ")),
            EventPhase.Recap => $"{ActivityMapController.ACTIVITY_MAP_MISSION_CLOSED}",
            _ => null,
        };
        if (text is not null) ErrorPopup.ShowAlertOne($"{mission.Display}", text, $"{ActivityMapController.ACTIVITY_MAP_OK}");
    }
}
