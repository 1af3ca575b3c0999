using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Follows the phases of an event and notifies the elements on and below its object.</summary>
public sealed class EventInfoBanner : Component, IUpdate
{
    private List<string> _eventIds = [];
    private EventPhases _eventPhases;
    private EventInfo? _eventInfo;
    private EventAlarm _alarm;

    /// <summary>Follows the first event that a condition refers to. Hidden if there is none.</summary>
    public void Setup(Gate2 gates)
    {
        if (Data.FirstEvent(gates) is { } gate)
        {
            Setup(gate.Id, gate.Phases);
            return;
        }
        _alarm.Stop();
        foreach (var element in Elements) element.Object.Active = false;
    }

    public void Setup(List<string> eventIds, EventPhases eventPhases)
    {
        (_eventIds, _eventPhases, _eventInfo) = ([.. eventIds], eventPhases, null);
        Refresh();
    }

    /// <summary>Follows a single event, such as a match.</summary>
    public void Setup(EventInfo? e)
    {
        _eventInfo = e;
        RefreshEventInfo();
    }

    public void Update()
    {
        if (!_alarm.Rings) return;
        if (_eventInfo is null) Refresh();
        else RefreshEventInfo();
    }

    /// <summary>The phase may have changed while the object was hidden.</summary>
    protected override void OnEnabled() => Update();

    private IReadOnlyList<EventInfoElement> Elements => Object.GetAllBelow<EventInfoElement>(inactiveToo: true);

    private void Refresh()
    {
        var info = UnlockUtils.GetEventInfo(_eventIds, _eventPhases, unionPhases: false);
        foreach (var element in Elements)
        {
            element.Object.Active = true;
            element.Setup(info);
        }
        _alarm.Set(UnlockUtils.FindForwardEvent(_eventIds, _eventPhases, unionPhases: false));
    }

    private void RefreshEventInfo()
    {
        var now = ServerTimeManager.Instance.GetUTC();
        if (_eventInfo is not null) _eventInfo.Phase = _eventInfo.PhaseAt(now);
        foreach (var element in Elements) element.Setup(_eventInfo);
        if (_eventInfo is null or { Phase: EventPhase.NonEvent }) _alarm.Stop();
        else _alarm.Set(now < _eventInfo.MainStartTime ? _eventInfo.MainStartTime : _eventInfo.MainEndTime);
    }
}
