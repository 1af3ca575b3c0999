using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a mission of a dungeon in the elements below it, and refreshes them when a phase of the dungeon's event ends.</summary>
public class DungeonQuestMissionCell : Component
{
    private const double CheckSeconds = 0.5, RetrySeconds = 5;

    private Mission? _mission;
    private Routine? _refreshRoutine;

    public void Setup(Mission mission)
    {
        _mission = mission;
        Refresh();
    }

    public void Refresh()
    {
        _refreshRoutine?.Stop();
        if (_mission is not { } mission) return;
        foreach (var element in Elements) element.Setup(mission, this);
        var info = mission.DungeonQuest?.Gate2 is { } gate ? UnlockUtils.GetEventInfo(gate, unionPhases: false) : EventInfo.NonEvent;
        if (info?.Phase == EventPhase.NonEvent) return;
        _refreshRoutine = StartRoutine(RefreshCR(info?.EndTime ?? ServerTimeManager.Instance.GetUTC().AddSeconds(RetrySeconds)));
    }

    protected List<DungeonQuestMissionElement> Elements => Object.GetAllBelow<DungeonQuestMissionElement>(inactiveToo: true);

    private IEnumerator RefreshCR(DateTime refreshDatetime)
    {
        do yield return Wait.Seconds(CheckSeconds);
        while (ServerTimeManager.Instance.GetUTC() <= refreshDatetime);
        Refresh();
    }
}
