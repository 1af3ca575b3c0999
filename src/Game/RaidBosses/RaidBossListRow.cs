using QV.Config;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>A raid boss in the list: its remaining health and time.</summary>
public sealed class RaidBossListRow : Component, IStaticLocalizer
{
    private const float OverOpacity = 0.55f;

    private static readonly LocalizedString
        RAID_BOSS_ROW_VICTORY = LocalizedString.Create("RAID_BOSS_ROW_VICTORY", "Defeated! Take your rewards"),
        RAID_BOSS_ROW_KILLED = LocalizedString.Create("RAID_BOSS_ROW_KILLED", "Defeated by others"),
        RAID_BOSS_ROW_ESCAPED = LocalizedString.Create("RAID_BOSS_ROW_ESCAPED", "Escaped"),
        RAID_BOSS_ROW_FULL = LocalizedString.Create("RAID_BOSS_ROW_FULL", "Full"),
        RAID_BOSS_ROW_NEW = LocalizedString.Create("RAID_BOSS_ROW_NEW", "Nobody has dared yet"),
        RAID_BOSS_ROW_SCORE = LocalizedString.Create("RAID_BOSS_ROW_SCORE", "Who does the most damage?"),
        RAID_BOSS_ROW_BEST_FORMAT = LocalizedString.Create("RAID_BOSS_ROW_BEST_FORMAT", "Your best battle: {0:N0}"),
        RAID_BOSS_ROW_ACTIVE_FORMAT = LocalizedString.Create("RAID_BOSS_ROW_ACTIVE_FORMAT", "{0} of {1} players fight");

    [Set] public required DarkenButton Button { get; init; }
    [Set] public required Group Look { get; init; }
    [Set] public required HeroPortrait Portrait { get; init; }
    [Set] public required Label Display { get; init; }
    [Set] public required Label Level { get; init; }
    [Set] public required Label Status { get; init; }
    [Set] public required HudBar Health { get; init; }

    /// <summary>Replaces the health for bosses that can't be defeated.</summary>
    [Set] public required Label Score { get; init; }

    [Set] public required CountdownTimerDisplay Escape { get; init; }

    public void Setup(RaidBoss boss, Action pressed)
    {
        var (config, state) = (boss.ConfigRaidBoss!, boss.GetState());
        Portrait.Show(ConfigManager.Data.HeroAssets.GetValueOrDefault(config.HeroAssetId));
        (Display.Text, Level.Text) = (boss.Display, MissionTexts.LEVEL_FORMAT.Format(boss.Level + 1));
        Status.Text = state switch
        {
            RaidBoss.State.Victory => $"{RAID_BOSS_ROW_VICTORY}",
            RaidBoss.State.Killed => $"{RAID_BOSS_ROW_KILLED}",
            RaidBoss.State.Escaped => $"{RAID_BOSS_ROW_ESCAPED}",
            RaidBoss.State.Full => $"{RAID_BOSS_ROW_FULL}",
            _ when boss.Participants == 0 => $"{RAID_BOSS_ROW_NEW}",
            _ => RAID_BOSS_ROW_ACTIVE_FORMAT.Format(boss.Participants, config.MaxParticipants),
        };
        Health.Object.Active = boss.IsOngoing && !config.IsHighScoreMode;
        Health.Show((float)(boss.CurrentHealthAsDouble / boss.MaxHealth));
        Score.Object.Active = boss.IsOngoing && config.IsHighScoreMode;
        Score.Text = boss.BestDamageAsDoubleByMe > 0 ? RAID_BOSS_ROW_BEST_FORMAT.Format(boss.BestDamageAsDoubleByMe) : $"{RAID_BOSS_ROW_SCORE}";
        Escape.Object.Active = boss.IsOngoing;
        Escape.SetupWithTargetDateTime(boss.EscapeTime.ToDateTime());
        Look.Opacity = boss.IsOngoing || state == RaidBoss.State.Victory ? 1 : OverOpacity;
        Button.Setup(_ => pressed());
    }
}
