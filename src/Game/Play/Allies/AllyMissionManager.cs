using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>How the missions of the player's allies stand. All of it follows from the profile and the time.</summary>
public sealed class AllyMissionManager : Singleton<AllyMissionManager>
{
    public enum AllyMissionState { Available, InProgress, Completed, Cooldown }

    /// <summary>The server's clock may be a little behind.</summary>
    public const long kEndTimeAdjustmentMilliseconds = 300;

    private static Player Player => ProfileManager.Player!;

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

    /// <summary>Whether it has a place on the map. Who is on the way comes back in any case.</summary>
    public bool IsAllyMissionVisible(string id)
    {
        if (GetCurrentState(id) is AllyMissionState.InProgress or AllyMissionState.Completed) return true;
        var mission = ConfigManager.Data.AllyMissions[id];
        return mission.DisplayOrder >= 0 && Gate2Helpers.ShouldShow(mission.Gate2);
    }

    /// <summary>The mission that somebody is on, or has not been thanked for. Null for none.</summary>
    public string? AllyMissionIdWithAllyGamerId(string gamerId) =>
        Player.AllyMissions?.Values.FirstOrDefault(mission => mission.Ally?.GamerId == gamerId)?.ConfigAllyMissionId;

    /// <summary>Opens what a mission needs now: an ally, or a look at the one who is out. A closed one tells why.</summary>
    /// <param name="callback">Hears what was opened.</param>
    public void OnAllyMissionPressed(string id, Action<SceneModel>? callback = null)
    {
        var mission = ConfigManager.Data.AllyMissions[id];
        var state = GetCurrentState(id);
        var isOut = state is AllyMissionState.InProgress or AllyMissionState.Completed;
        if (!isOut && ActivityMapController.IsClosed(mission.Gate2 ?? new() { NoOp = new() }, mission.Display,
            (ActivityMapController.ACTIVITY_MAP_MISSION_LOCKED_HEADER, ActivityMapController.ACTIVITY_MAP_MISSION_LOCKED_BODY_FORMAT))) return;
        if (state == AllyMissionState.Cooldown) return;
        ActivityMapController.TellThatItComes(mission.Display);
    }
}
