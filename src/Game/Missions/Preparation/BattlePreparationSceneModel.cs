using QV.Profile;

namespace QV;

/// <summary>The preparation of a battle: the team, its gear and its scrolls.</summary>
/// <param name="selectedHelper">The player whose leader joins the team, or null.</param>
public sealed class BattlePreparationSceneModel(string missionId, SocialBasicInfo? selectedHelper = null) : SceneModel
{
    public string MissionId => missionId;
    public SocialBasicInfo? SelectedHelper => selectedHelper;

    /// <summary>Created when the screen is first shown, and shared with the screens that it opens.</summary>
    public ScrollEquipUtil? ScrollUtil { get; set; }

    public override Scene Scene => Scene.BattlePreparation;
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Play;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "BATTLE_PREP";
    public override string AnalyticsDetails => missionId;

    public override bool IsOver => !MissionFlow.IsOpen(missionId);
}
