using QV.Config;

namespace QV.Profile;

/// <summary>Somebody's hero. What depends on its kind needs <see cref="Setup"/>.</summary>
public partial class Hero
{
    private Data? _data;
    private Player? _profile;
    private WeakReference<SocialBasicInfo>? _owner;

    public Config.Hero ConfigHero { get; set; } = null!;

    /// <summary>Of heroes that belong to other players. It keeps no card alive.</summary>
    public SocialBasicInfo? Owner
    {
        get => _owner is not null && _owner.TryGetTarget(out var owner) ? owner : null;
        set => _owner = value is null ? null : new(value);
    }

    /// <summary>Cards don't tell who it is.</summary>
    public bool IsDisplayUnknown { get; set; }

    public bool HasSkin => Skin is not (null or ProfileConstants.NoSkin);

    public string AnalyticsHeroButtonDetails => $"{ConfigHeroId}_{HeroId}";

    public long Attack => ConfigHero.AttackAtLevel(Level, AwakeningLevel);
    public long Health => ConfigHero.HealthAtLevel(Level, AwakeningLevel);
    public long Recovery => ConfigHero.RecoveryAtLevel(Level, AwakeningLevel);
    public long AttackMax => ConfigHero.AttackAtLevel(ConfigHero.LevelMax, AwakeningLevel);
    public long HealthMax => ConfigHero.HealthAtLevel(ConfigHero.LevelMax, AwakeningLevel);
    public long RecoveryMax => ConfigHero.RecoveryAtLevel(ConfigHero.LevelMax, AwakeningLevel);

    /// <summary>One number for all that it can do, always a whole one.</summary>
    public double Power => ConfigHero.HeroPvpType is not { } type ? 0 : Math.Round(
        (Attack / type.AttackCost + Recovery / type.RecoveryCost + Health / type.HealthCost) * type.UiScale);

    /// <summary>What it gives to a hero who is fed with it; the other number is for one of the same affinity.</summary>
    public int FeedXp => ConfigHero.FeedXpAtLevel(Level);
    public int AffinityXp => ConfigHero.AffinityXpAtLevel(Level);

    public int Sell => ConfigHero.SellAtLevel(Level);
    public int XpToNextLevel => GetXpToLevel(Level + 1);
    public string LevelDisplay => GetLevelDisplay(Level);

    /// <summary>None when there is no further awakening.</summary>
    public AwakeningCurve? NextAwakeningCurve =>
        AwakeningLevel < Math.Min(ConfigHero.AwakeningMaxLevel, ConfigHero.AwakeningCurves.Count) ? ConfigHero.AwakeningCurves[AwakeningLevel] : null;

    public bool HaveCurrencyToAwaken =>
        NextAwakeningCurve is { } next && Live?.Currencies?.GetValueOrDefault(next.CurrencyId) is { } purse
        && purse.GetEstimatedAmountNow(purse.Max) >= next.CurrencyCost;

    /// <summary>The one who plays could make another hero of it now.</summary>
    public bool IsEvolvable
    {
        get
        {
            if (Live is not { } player || _data!.HeroEvolutionRecipes.GetValueOrDefault(ConfigHeroId) is not { } recipes) return false;
            return recipes.Exists(evolution => !evolution.HideInEvolvableFilter && evolution.CraftingRecipeId is { } id
                && _data.CraftingRecipes.TryGetValue(id, out var recipe) && recipe.GetSatisfaction(_data, player).Craftable);
        }
    }

    public bool IsEquippedOnTeam =>
        Live?.TeamGroups?.Exists(group => group.Teams.Exists(team => team.GetEquippedPositionForHero(this) >= 0)) ?? false;

    public bool IsEquippedOnDefenderTeam => Live?.GuildWarDefenderTeamInfo?.IsHeroEquipped(this) ?? false;

    /// <summary>The one who plays, whoever this hero belongs to. On the server, where nobody does, the owner.</summary>
    internal Player? Live => _data?.Circumstances.Player ?? _profile;

    /// <summary>A hero whom nobody owns, to be shown.</summary>
    public static Hero TempHero(Data data, string configHeroId, int xp, int level, int awakeningLevel, string? skin)
    {
        var hero = new Hero(Guid.NewGuid().ToString(), configHeroId, xp, level, DateTimeUTC.Epoc, awakeningLevel);
        if (skin is not (null or ProfileConstants.NoSkin)) hero.Skin = skin;
        hero.Setup(data);
        return hero;
    }

    /// <summary>A kind that the configuration doesn't know leaves <see cref="ConfigHero"/> empty.</summary>
    /// <param name="profile">The profile that holds it.</param>
    public void Setup(Data data, Player? profile = null)
    {
        (_data, _profile) = (data, profile);
        ConfigHero = data.Heroes.GetValueOrDefault(ConfigHeroId)!;
    }

    /// <summary>For screens that show what would become of it.</summary>
    public Hero Clone()
    {
        var clone = new Hero(HeroId, ConfigHeroId, Xp, Level, Acquired, AwakeningLevel) { _data = _data, _profile = _profile, ConfigHero = ConfigHero };
        if (HasSkin) clone.Skin = Skin;
        return clone;
    }

    /// <summary>What a skill does when this hero has it.</summary>
    public string Describe(ISkillDescriptor skill)
    {
        using (_data!.SharedExpressionContext.Push(this)) return skill.GetFormattedDescription(SkillTexts.OwnPower);
    }

    public int GetXpToLevel(int level) => ConfigHero.XpRequired(level);

    public string GetLevelDisplay(int level) => ConfigHero.HeroLevelCurveAt(level).Display;

    /// <summary>What more experience would make of it: the level, and what is left over there.</summary>
    public (int Xp, int Level) CalculateNextLevelAndXp(int xpDelta) => HeroLevelCurve.Climb(ConfigHero.LevelCurve, Level, Xp + xpDelta);

    /// <summary>With the relics that do something for it.</summary>
    public double DefensivePower(List<Relic>? defensiveRelics) =>
        (defensiveRelics?.Where(relic => relic.CanApplyToHero(this, hideInUi: false)).Sum(relic => (double)relic.DisplayPower) ?? 0) + Power;

    /// <summary>What others can find out about it before they fight it, with the relics that it has then.</summary>
    public IEnumerable<EnemySkill> IntelUiSkills(List<Relic> defenderRelics) =>
        from skill in ConfigHero.DefenderSkills.Concat(
            defenderRelics.Where(relic => relic.CanApplyToDefenderConfigHero(ConfigHero, hideInUi: false)).SelectMany(relic => relic.ConfigRelic.DefenderSkills))
        where !skill.HideInUi
        select skill;

    /// <summary>Heroes that may be spent to awaken this one.</summary>
    /// <param name="heroes">By default those of the one who plays.</param>
    public List<string> CompatibleAwakenHeroIds(OrderedMap<string, Hero>? heroes = null)
    {
        var ids = new List<string>();
        foreach (var hero in (heroes ?? Live?.Heroes ?? []).Values)
            if (hero.HeroId != HeroId && (hero.ConfigHeroId == ConfigHeroId || ConfigHero.AwakeningAlternateHeroIds.Contains(hero.ConfigHeroId))) ids.Add(hero.HeroId);
        return ids;
    }

    /// <summary>How many awakenings could be done now; below zero for a hero beyond its last one.</summary>
    public int PendingAwakeningCount(List<string>? heroIds = null)
    {
        var remaining = ConfigHero.AwakeningMaxLevel - AwakeningLevel;
        return remaining < 1 ? remaining : Math.Min(remaining, (heroIds ?? CompatibleAwakenHeroIds()).Count);
    }
}
