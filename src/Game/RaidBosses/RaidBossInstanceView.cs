using QV.Config;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Shows the number of players who fight a raid boss. For bosses in high-score mode it shows the damage of this battle and the next goal instead.</summary>
public partial class RaidBossInstanceView : Component, IStaticLocalizer
{
    private static readonly LocalizedString RAID_BOSS_SCORE_FORMAT = LocalizedString.Create("RAID_BOSS_SCORE_FORMAT", "Your damage: {0:N0}");
    private static readonly LocalizedString RAID_BOSS_GOAL_FORMAT = LocalizedString.Create("RAID_BOSS_GOAL_FORMAT", "Next reward at {0:N0}");
    private static readonly LocalizedString RAID_BOSS_FIGHTERS_FORMAT = LocalizedString.Create("RAID_BOSS_FIGHTERS_FORMAT", "{0} of {1} players");

    /// <summary>The number on the bar. A score takes its place.</summary>
    [Set] public required Label HealthText { get; init; }

    [Set] public required Label Score { get; init; }
    [Set] public required Label NextGoal { get; init; }
    [Set] public required Label Fighters { get; init; }

    /// <summary>The number of goals that the damage of this battle has reached.</summary>
    public int CurrentObjectiveCurveIndex { get; protected set; }

    public virtual void Setup(RaidBoss raidBoss, AssetLoader loader, List<string>? templateIds)
    {
        Object.Get<TemplateAssetView>()?.Setup(loader, templateIds ?? []);
        var config = raidBoss.ConfigRaidBoss!;
        Score.Object.Active = NextGoal.Object.Active = config.IsHighScoreMode;
        HealthText.Object.Active = !config.IsHighScoreMode;
        Fighters.Object.Active = !config.IsHighScoreMode && config.MaxParticipants > 1;
        Fighters.Text = RAID_BOSS_FIGHTERS_FORMAT.Format(raidBoss.Participants, config.MaxParticipants);
        if (!config.IsHighScoreMode) return;

        var data = ConfigManager.Data;
        var damage = raidBoss.CurrentTotalDamageAsDoublePerBattleByPlayer?.GetValueOrDefault(ProfileManager.Player?.BasicInfo?.GamerId ?? "") ?? 0;
        Score.Text = RAID_BOSS_SCORE_FORMAT.Format(damage);
        if (config.ObjectiveIds.Select(id => data.RaidBossObjectives[id].ObjectiveCurveId).FirstOrDefault(static id => !string.IsNullOrEmpty(id)) is not { } curve) return;
        CurrentObjectiveCurveIndex = data.RaidBossCurves[curve].Count(row => row.LevelAsDouble > 0 && row.LevelAsDouble <= damage);
        var next = Config.RaidBoss.ObjectiveCurveIndexForDamage(data, damage + 1, curve).Upper.LevelAsDouble;
        NextGoal.Text = next > damage ? RAID_BOSS_GOAL_FORMAT.Format(next) : "";
    }
}
