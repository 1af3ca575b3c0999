using QV.Config;

namespace QV.Profile;

/// <summary>A hero in a player's collection. Call <see cref="Setup"/> before using members that depend on the configuration.</summary>
public partial class Hero
{
    private Data? _data;
    private Player? _profile;

    public Config.Hero ConfigHero { get; set; } = null!;

    /// <summary>The owner, for heroes of other players. Lists of heroes still show it when an update of the profile has replaced it.</summary>
    public SocialBasicInfo? Owner { get; set; }

    /// <summary>Whether cards hide the hero's identity.</summary>
    public bool IsDisplayUnknown { get; set; }

    public bool HasSkin => Skin is not (null or ProfileConstants.NoSkin);

    /// <summary>The art of the hero in the skin that it wears.</summary>
    public HeroAsset HeroAsset => HasSkin && _data!.Skins.TryGetValue(Skin!, out var skin) ? _data.HeroAssets[skin.HeroAssetId] : ConfigHero.HeroAsset;

    /// <summary>The name on the hero's cards: that of the skin that it wears, or else its own.</summary>
    public LocalizedString Display => HasSkin && _data!.Skins.TryGetValue(Skin!, out var skin) ? skin.Display : ConfigHero.Display;

    public string AnalyticsHeroButtonDetails => $"{ConfigHeroId}_{HeroId}";

    public long Attack => ConfigHero.AttackAtLevel(Level, AwakeningLevel);
    public long Health => ConfigHero.HealthAtLevel(Level, AwakeningLevel);
    public long Recovery => ConfigHero.RecoveryAtLevel(Level, AwakeningLevel);
    public long AttackMax => ConfigHero.AttackAtLevel(ConfigHero.LevelMax, AwakeningLevel);
    public long HealthMax => ConfigHero.HealthAtLevel(ConfigHero.LevelMax, AwakeningLevel);
    public long RecoveryMax => ConfigHero.RecoveryAtLevel(ConfigHero.LevelMax, AwakeningLevel);

    /// <summary>The hero's total strength, rounded to an integer.</summary>
    public double Power => ConfigHero.HeroPvpType is not { } type ? 0 : Math.Round(
        (Attack / type.AttackCost + Recovery / type.RecoveryCost + Health / type.HealthCost) * type.UiScale);

    /// <summary>The experience that another hero gains by consuming this one. The other property is for heroes of the same affinity.</summary>
    public int FeedXp => ConfigHero.FeedXpAtLevel(Level);
    public int AffinityXp => ConfigHero.AffinityXpAtLevel(Level);

    public int Sell => ConfigHero.SellAtLevel(Level);
    public int XpToNextLevel => GetXpToLevel(Level + 1);
    public string LevelDisplay => GetLevelDisplay(Level);

    /// <summary>Null if there is no further awakening.</summary>
    public AwakeningCurve? NextAwakeningCurve =>
        AwakeningLevel < Math.Min(ConfigHero.AwakeningMaxLevel, ConfigHero.AwakeningCurves.Count) ? ConfigHero.AwakeningCurves[AwakeningLevel] : null;

    public bool HaveCurrencyToAwaken =>
        NextAwakeningCurve is { } next && Live?.GetCurrency(next.CurrencyId)?.AmountNow >= next.CurrencyCost;

    /// <summary>Whether the signed-in player can evolve the hero now.</summary>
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

    /// <summary>The signed-in player, even if the hero belongs to someone else. On the server, the owner.</summary>
    internal Player? Live => _data?.Context.Player ?? _profile;

    /// <summary>Creates a hero without an owner, for display.</summary>
    public static Hero TempHero(Data data, string configHeroId, int xp, int level, int awakeningLevel, string? skin)
    {
        var hero = new Hero(Guid.NewGuid().ToString(), configHeroId, xp, level, DateTimeUTC.Epoc, awakeningLevel);
        if (skin is not (null or ProfileConstants.NoSkin)) hero.Skin = skin;
        hero.Setup(data);
        return hero;
    }

    /// <summary>Links the hero with the configuration. <see cref="ConfigHero"/> stays empty if the type doesn't exist.</summary>
    /// <param name="profile">The profile that contains the hero.</param>
    public void Setup(Data data, Player? profile = null)
    {
        (_data, _profile) = (data, profile);
        ConfigHero = data.Heroes.GetValueOrDefault(ConfigHeroId)!;
    }

    /// <summary>Returns a copy, for previews of changes.</summary>
    public Hero Clone()
    {
        var clone = new Hero(HeroId, ConfigHeroId, Xp, Level, Acquired, AwakeningLevel) { _data = _data, _profile = _profile, ConfigHero = ConfigHero };
        if (HasSkin) clone.Skin = Skin;
        return clone;
    }

    /// <summary>Returns a skill's description with the values of this hero.</summary>
    public string Describe(ISkillDescriptor skill)
    {
        using (_data!.SharedExpressionContext.Push(this)) return skill.GetFormattedDescription(SkillTexts.OwnPower);
    }

    public int GetXpToLevel(int level) => ConfigHero.XpRequired(level);

    public string GetLevelDisplay(int level) => ConfigHero.HeroLevelCurveAt(level).Display;

    /// <summary>Returns the level and the remaining experience after a gain.</summary>
    public (int Xp, int Level) CalculateNextLevelAndXp(int xpDelta) => HeroLevelCurve.Climb(ConfigHero.LevelCurve, Level, Xp + xpDelta);

    /// <summary>The hero's strength as a defender, including relics that affect it.</summary>
    public double DefensivePower(List<Relic>? defensiveRelics) =>
        (defensiveRelics?.Where(relic => relic.CanApplyToHero(this, hideInUi: false)).Sum(relic => (double)relic.DisplayPower) ?? 0) + Power;

    /// <summary>The skills that opponents can see before a battle, including those from relics.</summary>
    public IEnumerable<EnemySkill> IntelUiSkills(List<Relic> defenderRelics) =>
        from skill in ConfigHero.DefenderSkills.Concat(
            defenderRelics.Where(relic => relic.CanApplyToDefenderConfigHero(ConfigHero, hideInUi: false))
                .SelectMany(relic => relic.ConfigRelic.DefenderSkills))
        where !skill.HideInUi
        select skill;

    /// <summary>Whether another hero can be consumed to awaken this one.</summary>
    public bool IsAwakenedBy(Hero material) =>
        material.HeroId != HeroId && (material.ConfigHeroId == ConfigHeroId || ConfigHero.AwakeningAlternateHeroIds.Contains(material.ConfigHeroId));

    /// <summary>Returns the ids of heroes that can be consumed to awaken this one.</summary>
    /// <param name="heroes">The available heroes. By default, those of the signed-in player.</param>
    public List<string> CompatibleAwakenHeroIds(OrderedMap<string, Hero>? heroes = null)
    {
        var ids = new List<string>();
        foreach (var hero in (heroes ?? Live?.Heroes ?? []).Values)
            if (IsAwakenedBy(hero)) ids.Add(hero.HeroId);
        return ids;
    }

    /// <summary>Returns how many awakenings are possible now; negative if the hero is beyond its last one.</summary>
    public int PendingAwakeningCount(List<string>? heroIds = null)
    {
        var remaining = ConfigHero.AwakeningMaxLevel - AwakeningLevel;
        return remaining < 1 ? remaining : Math.Min(remaining, (heroIds ?? CompatibleAwakenHeroIds()).Count);
    }
}
