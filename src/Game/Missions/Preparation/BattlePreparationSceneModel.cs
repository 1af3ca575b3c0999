using QV.Profile;

namespace QV;

/// <summary>The last stop before a battle: the team, its gear and the scrolls for it.</summary>
/// <param name="selectedHelper">Whose leader comes along, or null.</param>
public sealed class BattlePreparationSceneModel(string missionId, SocialBasicInfo? selectedHelper = null) : SceneModel
{
    public string MissionId => missionId;
    public SocialBasicInfo? SelectedHelper => selectedHelper;

    /// <summary>Made when the screen is first shown. Screens that open from there share it.</summary>
    public ScrollEquipUtil? ScrollUtil { get; set; }

    public override Scene Scene => Scene.BattlePreparation;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleOnly;
    public override string NavigationBarContext => "BATTLE_PREP";
    public override string AnalyticsDetails => missionId;
}
