using QV.Config;
using QV.Profile;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>How a team fares against a raid boss.</summary>
public sealed class RaidBossTeamIntelSceneModel : BattleTeamIntelSceneModel, IStaticLocalizer
{
    private static readonly LocalizedString RAID_TEAM_INTEL_TITLE = LocalizedString.Create("RAID_TEAM_INTEL_TITLE", "Raid Preparation");

    public RaidBossTeamIntelSceneModel(Player player, Team team, RaidBoss raidBoss) : base(player, team)
    {
        RaidBoss = raidBoss;
        (EnemySkills, SituationProvider, ShowScrollsSection) = (new BattleEnemy(ConfigManager.Data, raidBoss.ConfigRaidBoss!).IntelUiSkills, raidBoss, true);
    }

    public RaidBoss RaidBoss { get; }

    /// <summary>Shows the player's team against a random boss.</summary>
    public static RaidBossTeamIntelSceneModel Sample()
    {
        var (data, player) = (ConfigManager.Data, ProfileManager.Player);
        var config = data.RaidBosses.Values.ElementAt(Vantorial.Engine.World.Current.Random.Next(data.RaidBosses.Count));
        var boss = RaidBoss.CreateProxy(data, config, RaidBoss.ProxyBossId, level: 0, multiBossParent: null);
        var (group, team) = TeamUtil.Instance.GetTeamIndexForSituation(boss);
        return new(player, TeamUtil.Instance.GetTeam(group, team), boss) { Scrolls = new ScrollEquipUtil(player, boss).Scrolls };
    }

    public override Scene Scene => Scene.RaidBossTeamIntel;
    public override string Title => $"{RAID_TEAM_INTEL_TITLE}";
    public override string NavigationBarContext => "RAID_BOSS_TEAM_INTEL";
}
