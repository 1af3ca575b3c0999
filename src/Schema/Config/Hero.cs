using System.Collections.Frozen;

namespace QV.Config;

/// <summary>A type of hero. Levels and awakenings count from 0.</summary>
public partial class Hero : IConfigSetupKey, IDataSearchable
{
    /// <summary>Prices in gold are rounded to multiples of this.</summary>
    private const int CostStep = 5;

    /// <summary>Replaces hero types that the configuration doesn't contain. It has no types and no skills.</summary>
    public static readonly Hero NullHero = new() { HeroId = "", AffinityId = AffinityID.Any };

    private Data? _data;
    private IReadOnlyList<HeroEventSkills> _eventSkills = [];

    /// <summary>The pictures of the hero. They differ for enemies and skins.</summary>
    public HeroAsset HeroAsset { get; private set; } = null!;

    public Asset PortraitAsset { get; private set; } = null!;
    public List<HeroLevelCurve> LevelCurve { get; private set; } = [];
    public List<AwakeningCurve> AwakeningCurves { get; private set; } = [];
    public HeroPvpType? HeroPvpType { get; private set; }
    public HeroType[] HeroTypes { get; private set; } = [];
    public IReadOnlySet<int> HeroTypeIdsSet { get; private set; } = FrozenSet<int>.Empty;
    public Currency SellCurrency { get; private set; } = null!;
    public Generation Generation { get; private set; } = null!;

    public Skill LeaderSkill { get; private set; } = null!;
    public Skill ActiveSkill { get; private set; } = null!;
    public Skill[] AdditionalSkills { get; private set; } = [];
    public Skill[] CounterSkills { get; private set; } = [];

    /// <summary>The skills used when the hero is fought as an enemy.</summary>
    public EnemySkill[] DefenderSkills { get; private set; } = [];

    /// <summary>The types of enemy skills that the hero's skills counter.</summary>
    public IReadOnlySet<string> CounterTypes { get; private set; } = FrozenSet<string>.Empty;

    public IReadOnlySet<string> DefenderSkillCounterTypes { get; private set; } = FrozenSet<string>.Empty;

    public int LevelMax => LevelCurve.Count - 1;
    public CardFrameFamily CardFrameFamily => Generation.CardFrameFamily;

    public static Hero KindOf(Profile.Hero hero) => hero.ConfigHero ?? NullHero;

    public void Setup(Data data, string key)
    {
        _data = data;
        HeroId = key;
        LevelCurve = data.HeroLevelCurves[HeroLevelCurveId];
        AwakeningCurves = data.AwakeningCurves[AwakeningCurveId];
        HeroPvpType = data.HeroPvpTypes[HeroPvpTypeId];
        HeroAsset = data.HeroAssets[key];
        PortraitAsset = data.Assets[key];
        HeroTypes = data.HeroTypes.All(HeroTypeIds);
        HeroTypeIdsSet = HeroTypeIds.ToHashSet();
        SellCurrency = data.Currencies[SellCurrencyId];
        Generation = data.Generations[GenerationId!];

        LeaderSkill = data.Skills[LeaderSkillId];
        ActiveSkill = data.Skills[ActiveSkillId];
        AdditionalSkills = data.Skills.All(AdditionalSkillIds);
        CounterSkills = data.Skills.All(CounterSkillIds);
        DefenderSkills = data.EnemySkills.All(DefenderSkillIds);
        CounterTypes = CounterSkills.Length == 0 ? FrozenSet<string>.Empty : CounterSkills.SelectMany(skill => skill.CounterTypes ?? []).ToHashSet();
        DefenderSkillCounterTypes = TypesOfDefender(data);
        data.SkillsOnHeroes.UnionWith(AdditionalSkills);
        _eventSkills = data.HeroEventSkills.TryGetValue(key, out var skills) ? skills : [];
    }

    /// <summary>Returns the types of the defender skills, and of all skills that they create.</summary>
    private HashSet<string> TypesOfDefender(Data data)
    {
        var types = new HashSet<string>();
        foreach (var skill in DefenderSkills)
        {
            types.UnionWith(skill.Types);
            foreach (var effect in skill.SkillEffects ?? [])
                if (effect.Type == SkillEffectType.NewSkill)
                    foreach (var id in effect.Skillids ?? []) types.UnionWith(data.EnemySkills[id].Types);
        }
        return types;
    }

    // --- Statistics

    /// <summary>Returns the row for a level. Levels beyond the end of the curve use the last row.</summary>
    public HeroLevelCurve HeroLevelCurveAt(int level) => Data.At(LevelCurve, level);

    /// <summary>Returns the row for an awakening, or null for none. Uses the last row for heroes whose awakening a release has removed.</summary>
    public AwakeningCurve? AwakeningAt(int awakeningLevel) =>
        awakeningLevel < 1 || AwakeningCurves.Count == 0 ? null : Data.At(AwakeningCurves, awakeningLevel - 1);

    /// <summary>The experience needed to reach a level from the previous one.</summary>
    public int XpRequired(int toLevel) => HeroLevelCurveAt(toLevel).Xp;

    public long AttackAtLevel(int level, int awakeningLevel) => StatAtLevelFloorInt(AttackBase, AttackGrowth, level, awakeningLevel);

    public long HealthAtLevel(int level, int awakeningLevel) => StatAtLevelFloorInt(HealthBase, HealthGrowth, level, awakeningLevel);

    public long RecoveryAtLevel(int level, int awakeningLevel) => StatAtLevelFloorInt(RecoveryBase, RecoveryGrowth, level, awakeningLevel);

    /// <summary>The experience that another hero gains by consuming this one. The other method is for heroes of the same affinity.</summary>
    public int FeedXpAtLevel(int level) => Narrow(StatAtLevelFloorInt(FeedXpBase, FeedXpGrowth, level, 0));

    public int AffinityXpAtLevel(int level) => Narrow(StatAtLevelFloorInt(AffinityXpBase, AffinityXpGrowth, level, 0));

    public int SellAtLevel(int level) => Narrow(StatAtLevelFloorInt(SellBase, SellGrowth, level, 0));

    /// <summary>The price in gold for using this hero to level up another one.</summary>
    public int FeedCostAtLevel(int level)
    {
        var cost = (FeedXpGrowth * level + FeedXpBase) * _data!.Settings.HeroFusionCostMultiplier;
        return Narrow((long)Math.Ceiling(cost / CostStep) * CostStep);
    }

    public double StatAtLevel(int baseValue, double growthValue, int level, int awakeningLevel)
    {
        var stat = level * growthValue + baseValue;
        return AwakeningAt(awakeningLevel) is { } awakening ? stat * (awakening.StatMultiplier + 1) : stat;
    }

    public long StatAtLevelFloorInt(int baseValue, double growthValue, int level, int awakeningLevel) =>
        Math.Max(0, (long)Math.Floor(StatAtLevel(baseValue, growthValue, level, awakeningLevel)));

    private static int Narrow(long value) => (int)Math.Clamp(value, int.MinValue, int.MaxValue);

    // --- Skills. These depend on active events, so they are determined on each call.

    /// <summary>The skills of the hero as a leader or helper.</summary>
    public IEnumerable<Skill> AllSkills => _data is null ? [] : AllFilteredSkills.Prepend(LeaderSkill);

    /// <summary>The skills of the hero as a regular team member.</summary>
    public IEnumerable<Skill> AllFilteredSkills =>
        _data is null ? [] : new[] { ActiveSkill }.Concat(CounterSkills).Concat(AdditionalSkills).Concat(CurrentEvents.SelectMany(entry => entry.Skills));

    /// <summary>The types of the hero's skills and of all skills that they create. May contain duplicates.</summary>
    public IEnumerable<string> AllSkillTypes => AllSkills.SelectMany(skill => skill.Tree).SelectMany(skill => skill.Types);

    public Skill[] EventSkills => [.. CurrentEvents.SelectMany(entry => entry.Skills)];

    public EventSkillType[] EventSkillTypes => [.. CurrentEvents.SelectMany(entry => entry.EventSkillTypeIds).Select(id => _data!.EventSkillTypes[id])];

    private IEnumerable<HeroEventSkills> CurrentEvents =>
        _eventSkills.Where(entry => _data!.GetEventInfo(entry.EventIds, entry.EventPhases, unionPhases: false) is not null);

    /// <param name="useOverride">Whether an active event can override the icon.</param>
    public Asset? CurrentLeaderSkillIconAsset(bool useOverride) =>
        OverrideIcon(useOverride, static entry => entry.LeaderIconOverride) ?? LeaderSkill.IconAsset;

    /// <inheritdoc cref="CurrentLeaderSkillIconAsset"/>
    public Asset? CurrentActiveSkillIconAsset(bool useOverride) =>
        OverrideIcon(useOverride, static entry => entry.ActiveIconOverride) ?? ActiveSkill.GetIconAssetForAffinity((int)AffinityId);

    /// <summary>Uses the first active event, even if it has no icon.</summary>
    private Asset? OverrideIcon(bool useOverride, Func<HeroEventSkills, string> icon) =>
        useOverride && CurrentEvents.FirstOrDefault() is { } entry ? Data.Link(_data!.Assets, icon(entry)) : null;

    // --- Sources

    public List<StoreInventoryItem> WhereToFindGachas => _data?.HeroWhereToFindGachaItems?.GetValueOrDefault(HeroId!) ?? [];

    public List<StoreInventoryItem> WhereToFindCards => _data?.HeroWhereToFindCardItems?.GetValueOrDefault(HeroId!) ?? [];

    public void AddTerms(ISet<string> matchingTerms) =>
        matchingTerms.UnionWith(from skill in new[] { LeaderSkill, ActiveSkill }.Concat(CounterSkills).Concat(AdditionalSkills)
                                select $"skill:{skill.SkillId!.ToLowerInvariant()}");
}
