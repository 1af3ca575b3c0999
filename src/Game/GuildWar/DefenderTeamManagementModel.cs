using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>The heroes and relics that defend the player in guild wars.</summary>
/// <param name="activityId">The guild war, or the screen that has opened this one.</param>
public sealed class DefenderTeamManagementModel(string activityId) : SceneModel
{
    private static readonly LocalizedString GUILD_WAR_DEFENSE_TITLE = LocalizedString.Create("GUILD_WAR_DEFENSE_TITLE", "Your Defenders");

    /// <summary>Null before the first defender is chosen.</summary>
    public DefenderTeamInfo? TeamInfo => ProfileManager.Player.GuildWarDefenderTeamInfo;

    public IPvpActivity Activity { get; } = ConfigManager.Data.GuildWarActivities.GetValueOrDefault(activityId)
        ?? ConfigManager.Data.PracticeBattleSettings.PvpActivityForGuildWar();

    public override Scene Scene => Scene.DefenderTeamManagement;
    public override string Title => $"{GUILD_WAR_DEFENSE_TITLE}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override string NavigationBarContext => $"DEFENDER_TEAM_{activityId}";
    public override string AnalyticsDetails => activityId;

    [Place("DefenderTeamGvgSetup")]
    public static SceneModel ForActivity(string id) => new DefenderTeamManagementModel(id);
}
