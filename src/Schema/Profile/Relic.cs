using QV.Config;

namespace QV.Profile;

/// <summary>A relic or gambit in a player's collection. Call <see cref="Setup"/> before using members that depend on the configuration.</summary>
public partial class Relic
{
    private Data? _data;
    private Player? _profile;

    public Config.Relic ConfigRelic { get; set; } = null!;

    public EquipType EquipType => ConfigRelic.EquipType;

    /// <summary>The power used by the relic's skills.</summary>
    public long SkillPower => ConfigRelic.PowerAtLevel(Level);

    /// <summary>The power shown on cards.</summary>
    public int DisplayPower => (int)MathF.Round(SkillPower * (float)ConfigRelic.PowerDisplayMultiplier);

    public int FeedXp => ConfigRelic.FeedXpAtLevel(Level);
    public int Sell => ConfigRelic.SellAtLevel(Level);
    public int XpToNextLevel => GetXpToLevel(Level + 1);
    public string LevelDisplay => GetLevelDisplay(Level);
    public string AnalyticsRelicButtonDetails => $"{ConfigRelicId}_{RelicId}";

    public bool IsEquippedOnTeam =>
        Live?.TeamGroups?.Exists(group => group.Teams.Exists(team => team.GetEquippedPositionForRelic(this) >= 0)) ?? false;

    public bool IsEquippedOnDefenderTeam => Live?.GuildWarDefenderTeamInfo?.IsRelicEquipped(this) ?? false;

    private Player? Live => _data?.Context.Player ?? _profile;

    /// <summary>Creates a relic without an owner, for display.</summary>
    public static Relic TempRelic(Data data, string configRelicId, int xp, int level)
    {
        var relic = new Relic(Guid.NewGuid().ToString(), configRelicId, xp, level, DateTimeUTC.Epoc);
        relic.Setup(data);
        return relic;
    }

    /// <summary>Links the relic with the configuration. <see cref="ConfigRelic"/> stays empty if the type doesn't exist.</summary>
    /// <param name="profile">The profile that contains the relic.</param>
    public void Setup(Data data, Player? profile = null)
    {
        (_data, _profile) = (data, profile);
        ConfigRelic = data.Relics.GetValueOrDefault(ConfigRelicId)!;
    }

    public Relic Clone() => new(RelicId, ConfigRelicId, Xp, Level, Acquired) { _data = _data, _profile = _profile, ConfigRelic = ConfigRelic };

    /// <summary>Whether one of the skills affects that hero.</summary>
    /// <param name="hideInUi">Whether to ignore skills that are hidden from players.</param>
    public bool CanApplyToHero(Hero hero, bool hideInUi) =>
        Array.Exists(ConfigRelic.Skills,
            skill => !(hideInUi && skill.HideInUi) && skill.CanApplyToHero(hero.ConfigHero, targetSelf: true, ConfigRelic.GearTarget));

    /// <summary>Whether one of the defender skills affects that enemy.</summary>
    public bool CanApplyToDefender(Enemy enemy, bool hideInUi) => CanDefend(hideInUi, (skill, target) => skill.CanApplyToDefender(enemy, target));

    /// <inheritdoc cref="CanApplyToDefender"/>
    public bool CanApplyToDefenderConfigHero(Config.Hero configHero, bool hideInUi) =>
        CanDefend(hideInUi, (skill, target) => skill.CanApplyToDefenderConfigHero(configHero, target));

    public int GetXpToLevel(int level) => ConfigRelic.XpRequired(level);

    public string GetLevelDisplay(int level) => ConfigRelic.LevelCurveAt(level).Display;

    public (int Xp, int Level) CalculateNextLevelAndXp(int xpDelta) => HeroLevelCurve.Climb(ConfigRelic.LevelCurve, Level, Xp + xpDelta);

    private bool CanDefend(bool hideInUi, Func<EnemySkill, GearTarget, bool> applies) =>
        Array.Exists(ConfigRelic.DefenderSkills,
            skill => !(hideInUi && skill.HideInUi) && (ConfigRelic.GearTarget is not { } target || applies(skill, target)));
}
