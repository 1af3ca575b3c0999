using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>A button for every mission of allies, with its state.</summary>
public sealed class DebugAllyMissionsController : SceneController<DebugAllyMissionsModel>
{
    private readonly Dictionary<string, SceneObject> _allyMissionButtons = [];

    [Set] public required SceneObject VerticalGroup { get; init; }

    private static AllyMissionManager Missions => AllyMissionManager.Instance;

    public override IEnumerator SetupLayout()
    {
        SetupNavigationBar();
        foreach (var id in ConfigManager.Data.AllyMissions.Keys)
        {
            var button = _allyMissionButtons[id] = VerticalGroup.Make("debug/allyMission");
            button.Need<DarkenButton>().Setup(_ => Open(id));
        }
        RefreshButtons();
        yield break;
    }

    public override IEnumerator ModalDidDisappear(IModalController modal)
    {
        if (modal is AllyMissionModalController) RefreshButtons();
        yield break;
    }

    private static void Open(string id)
    {
        if (Missions.IsAllyMissionAvailable(id)) SceneManager.Instance.PushScene(new AllyMissionAllySelectionModel(id));
        else ModalManager.Instance.PushModal(new AllyMissionModalModel(id));
    }

    private void RefreshButtons()
    {
        foreach (var (id, button) in _allyMissionButtons) RefreshButton(button, id);
    }

    private static void RefreshButton(SceneObject button, string id)
    {
        var countdown = button.NeedBelow<CountdownTimerDisplay>(inactiveToo: true);
        var isAway = !Missions.IsAllyMissionAvailable(id) && !Missions.IsAllyMissionCompleted(id);
        button.NeedBelow<Label>(inactiveToo: true).Text = Missions.IsAllyMissionCompleted(id) ? $"{id} Completed" : id;
        button.Need<DarkenButton>().Disabled = Missions.IsAllyMissionInCooldown(id);
        countdown.Object.Active = isAway;
        if (isAway) countdown.SetupWithTargetDateTime(Missions.EstimatedEndTime(id));
    }
}
