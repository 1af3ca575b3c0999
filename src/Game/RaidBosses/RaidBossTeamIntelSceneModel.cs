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

    public override Scene Scene => Scene.RaidBossTeamIntel;
    public override string Title => $"{RAID_TEAM_INTEL_TITLE}";
    public override string NavigationBarContext => "RAID_BOSS_TEAM_INTEL";
}
