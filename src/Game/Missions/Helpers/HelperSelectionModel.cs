using QV.Config;
using QV.Protocol;

namespace QV;

/// <summary>The selection of an ally before a mission. The constructor requests other players from the server.</summary>
public sealed class HelperSelectionModel(string newMissionId) : AllySelectionModel
{
    public static readonly LocalizedString HELPER_SELECTION_SELECT_ALLY = LocalizedString.Create("HELPER_SELECTION_SELECT_ALLY", "SELECT YOUR ALLY");

    public string MissionId => newMissionId;
    public Mission Mission => ConfigManager.Data.Missions[newMissionId];
    public ThriftServer.Response<FetchStrangersResponse> Strangers { get; } = ThriftServer.Instance.Send(new FetchStrangersRequest(newMissionId));

    public override Scene Scene => Scene.HelperSelection;
    public override string Title => $"{HELPER_SELECTION_SELECT_ALLY}";
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Play;
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "HELPER_SELECT";
    public override string AnalyticsDetails => MissionId;

    public override bool IsOver => !MissionFlow.IsOpen(newMissionId);
}
