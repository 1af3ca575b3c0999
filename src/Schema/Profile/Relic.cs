using QV.Config;

namespace QV.Profile;

/// <summary>Somebody's relic or gambit. What depends on its kind needs <see cref="Setup"/>.</summary>
public partial class Relic
{
    private Data? _data;
    private Player? _profile;

    public Config.Relic ConfigRelic { get; set; } = null!;

    public EquipType EquipType => ConfigRelic.EquipType;

    /// <summary>What its skills work with.</summary>
    public long SkillPower => ConfigRelic.PowerAtLevel(Level);

    /// <summary>What cards show.</summary>
    public int DisplayPower => (int)MathF.Round(SkillPower * (float)ConfigRelic.PowerDisplayMultiplier);

    public int FeedXp => ConfigRelic.FeedXpAtLevel(Level);
    public int Sell => ConfigRelic.SellAtLevel(Level);
    public int XpToNextLevel => GetXpToLevel(Level + 1);
    public string LevelDisplay => GetLevelDisplay(Level);

    public string AnalyticsRelicButtonDetails => $"{ConfigRelicId}_{RelicId}";

    public bool IsEquippedOnTeam =>
        Live?.TeamGroups?.Exists(group => group.Teams.Exists(team => team.GetEquippedPositionForRelic(this) >= 0)) ?? false;

    public bool IsEquippedOnDefenderTeam => Live?.GuildWarDefenderTeamInfo?.IsRelicEquipped(this) ?? false;

    private Player? Live => _data?.Circumstances.Player ?? _profile;

    /// <summary>A relic that nobody owns, to be shown.</summary>
    public static Relic TempRelic(Data data, string configRelicId, int xp, int level)
    {
        var relic = new Relic(Guid.NewGuid().ToString(), configRelicId, xp, level, DateTimeUTC.Epoc);
        relic.Setup(data);
        return relic;
    }

    /// <summary>A kind that the configuration doesn't know leaves <see cref="ConfigRelic"/> empty.</summary>
    /// <param name="profile">The profile that holds it.</param>
    public void Setup(Data data, Player? profile = null)
    {
        (_data, _profile) = (data, profile);
        ConfigRelic = data.Relics.GetValueOrDefault(ConfigRelicId)!;
    }

    public Relic Clone() => new(RelicId, ConfigRelicId, Xp, Level, Acquired) { _data = _data, _profile = _profile, ConfigRelic = ConfigRelic };

    /// <summary>Whether one of its skills does anything for that hero.</summary>
    /// <param name="hideInUi">Skills that players are not told of don't count.</param>
    public bool CanApplyToHero(Hero hero, bool hideInUi) =>
        Array.Exists(ConfigRelic.Skills, skill => !(hideInUi && skill.HideInUi) && skill.CanApplyToHero(hero.ConfigHero, targetSelf: true, ConfigRelic.GearTarget));

    /// <summary>The same for the skills with which it helps to defend.</summary>
    public bool CanApplyToDefender(Enemy enemy, bool hideInUi) => CanDefend(hideInUi, (skill, target) => skill.CanApplyToDefender(enemy, target));

    /// <inheritdoc cref="CanApplyToDefender"/>
    public bool CanApplyToDefenderConfigHero(Config.Hero configHero, bool hideInUi) =>
        CanDefend(hideInUi, (skill, target) => skill.CanApplyToDefenderConfigHero(configHero, target));

    public int GetXpToLevel(int level) => ConfigRelic.XpRequired(level);

    public string GetLevelDisplay(int level) => ConfigRelic.LevelCurveAt(level).Display;

    public (int Xp, int Level) CalculateNextLevelAndXp(int xpDelta) => HeroLevelCurve.Climb(ConfigRelic.LevelCurve, Level, Xp + xpDelta);

    private bool CanDefend(bool hideInUi, Func<EnemySkill, GearTarget, bool> applies) =>
        Array.Exists(ConfigRelic.DefenderSkills, skill => !(hideInUi && skill.HideInUi) && (ConfigRelic.GearTarget is not { } target || applies(skill, target)));
}
