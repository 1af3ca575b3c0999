using QV.Config;
using static QV.AllyMissionManager;

namespace QV;

/// <summary>A mission for an ally: ready to start, running, or completed.</summary>
public sealed class AllyMissionView() : ActivityView<AllyMission>("allymission")
{
    protected override LocalizedString ClosedText => ActivityMapController.ACTIVITY_MAP_MISSION_CLOSED;
    protected override string IdOf(AllyMission model) => model.AllyMissionId;
    protected override string DisplayOf(AllyMission model) => $"{model.Display}";
    protected override Gate2? GateOf(AllyMission model) => model.Gate2;

    protected override IEnumerable<ViewSymbol> OwnSymbols(AllyMission? model, ActivityState? state)
    {
        AllyMissionState? now = model is null ? null : StateOf(model);
        return
        [
            Flag("state.available", now == AllyMissionState.Available),
            Flag("state.inprogress", now == AllyMissionState.InProgress),
            Flag("state.completed", now == AllyMissionState.Completed),
            Flag("state.cooldown", now == AllyMissionState.Cooldown),
            Time("countdown.event.datetime", state?.Phase is null or EventPhase.NonEvent ? null : state.Event!.EndTime),
            Time("countdown.mission.datetime", model is null ? null : EndOf(model)),
        ];
    }

    protected override (string Format, DateTime? Until) Countdown(AllyMission model, ActivityState state)
    {
        var (format, until) = base.Countdown(model, state);
        return AnnouncedStateOf(model) switch
        {
            AllyMissionState.InProgress => ($"{ActivityMapController.ACTIVITY_MAP_QUESTING_FORMAT}", EndOf(model)),
            AllyMissionState.Completed => ($"{ActivityMapController.ACTIVITY_MAP_COLLECT_REWARDS}", until),
            AllyMissionState.Cooldown => Reopening(model),
            _ when state.Phase == EventPhase.NonEvent => ($"{ActivityMapController.ACTIVITY_MAP_AVAILABLE}", null),
            _ => (format, until),
        };
    }

    protected override bool IsTotemHidden(AllyMission model, ActivityState state) => !IsSomebodyOut(model) && base.IsTotemHidden(model, state);
    protected override bool IsTotemActive(AllyMission model, ActivityState state) => IsSomebodyOut(model) || base.IsTotemActive(model, state);

    protected override ActivityStatus? OwnStatus(AllyMission model) => AnnouncedStateOf(model) switch
    {
        AllyMissionState.InProgress => new($"{ActivityMapController.ACTIVITY_MAP_QUESTING_FORMAT}", ActivityStatus.Starts, EndOf(model)),
        AllyMissionState.Completed => new($"{ActivityMapController.ACTIVITY_MAP_COLLECT_REWARDS}", ActivityStatus.Reward, Mark: ActivityStatus.Marks.Reward),
        AllyMissionState.Cooldown when Reopening(model) is var (text, until) => new(text, ActivityStatus.Closed, until),
        _ => null,
    };

    protected override DateTime? NextChange(AllyMission model)
    {
        var (phase, mission) = (base.NextChange(model), EndOf(model));
        return phase is null || mission < phase ? mission ?? phase : phase;
    }

    private static AllyMissionState StateOf(AllyMission mission) => AllyMissionManager.Instance.GetCurrentState(mission.AllyMissionId);

    /// <summary>Ignores a cooldown before and after the mission's event.</summary>
    private static AllyMissionState AnnouncedStateOf(AllyMission mission)
    {
        var state = StateOf(mission);
        return state != AllyMissionState.Cooldown || new ActivityState(mission.Gate2).Phase is EventPhase.Main or EventPhase.NonEvent
            ? state : AllyMissionState.Available;
    }

    /// <summary>The text during a cooldown. The mission stays closed if its event ends first.</summary>
    private (string Format, DateTime? Until) Reopening(AllyMission mission) =>
        new ActivityState(mission.Gate2).Event is { Phase: EventPhase.Main } info && EndOf(mission) >= info.EndTime ? ($"{ClosedText}", null)
            : ($"{ActivityMapController.ACTIVITY_MAP_AVAILABLE_IN_FORMAT}", EndOf(mission));

    private static bool IsSomebodyOut(AllyMission mission) => StateOf(mission) is AllyMissionState.InProgress or AllyMissionState.Completed;

    /// <summary>Null unless a mission is running or on cooldown.</summary>
    private static DateTime? EndOf(AllyMission mission) =>
        StateOf(mission) is AllyMissionState.InProgress or AllyMissionState.Cooldown
            ? AllyMissionManager.Instance.EstimatedEndTime(mission.AllyMissionId)
            : null;
}
