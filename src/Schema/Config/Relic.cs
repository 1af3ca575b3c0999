namespace QV.Config;

public partial class Relic : IConfigSetup, IGear, IDataSearchable
{
    /// <summary>Prices in gold are rounded to multiples of this.</summary>
    private const int CostStep = 5;

    /// <summary>Replaces relic types that the configuration doesn't contain.</summary>
    public static readonly Relic NullRelic = new();

    private Data? _data;

    /// <summary>Relics use the same type of level curve as heroes.</summary>
    public List<HeroLevelCurve> LevelCurve { get; private set; } = [];

    public Skill[] Skills { get; private set; } = [];

    /// <summary>The skills for defending heroes in guild wars.</summary>
    public EnemySkill[] DefenderSkills { get; private set; } = [];

    /// <summary>The skill that the player triggers. Only gambits have one.</summary>
    public Skill? ActiveSkill { get; private set; }

    // The skills that are shown to players.
    public Skill[] SkillsUi { get; private set; } = [];
    public EnemySkill[] DefenderSkillsUi { get; private set; } = [];

    public Asset? IconAsset { get; private set; }
    public Currency? SellCurrency { get; private set; }
    public Generation? Generation { get; private set; }
    public GearTarget? GearTarget { get; private set; }
    public GearSituation? GearSituation { get; private set; }

    /// <summary>Whether the relic has skills for defending heroes in guild wars.</summary>
    public bool IsGuildWarDefenderRelic { get; private set; }

    /// <summary>The most stars that recipes can give the relic, or those that it has.</summary>
    public int MaxRarityId { get; private set; }

    public int LevelMax => LevelCurve.Count - 1;
    public CardFrameFamily CardFrameFamily => Generation?.CardFrameFamily ?? CardFrameFamily.Legacy;

    public void Setup(Data data)
    {
        _data = data;
        LevelCurve = Data.Link(data.HeroLevelCurves, LevelCurveId) ?? [];
        Skills = data.Skills.All(SkillIds);
        DefenderSkills = data.EnemySkills.All(DefenderSkillIds);
        ActiveSkill = Data.Link(data.Skills, ActiveSkillId);
        SkillsUi = Array.FindAll(Skills, static skill => !skill.HideInUi);
        DefenderSkillsUi = Array.FindAll(DefenderSkills, static skill => !skill.HideInUi);
        IconAsset = Data.Link(data.Assets, IconAssetId);
        SellCurrency = Data.Link(data.Currencies, SellCurrencyId);
        Generation = Data.Link(data.Generations, GenerationId);
        GearTarget = Data.Link(data.GearTargets, GearTargetId);
        GearSituation = Data.Link(data.GearSituations, GearSituationId);
        MaxRarityId = FindMaxRarity(data, []);
        IsGuildWarDefenderRelic = GearSituation?.SituationIds?.Contains(data.Settings.DefenderSituationId) ?? false;
    }

    /// <param name="seen">The relics that lead to this one, since recipes can lead back.</param>
    private int FindMaxRarity(Data data, HashSet<string> seen)
    {
        if (!seen.Add(RelicId)) return RarityId;
        var results = from recipe in data.CraftingRecipes.Values
                      where recipe.PrimaryType == LootItemType.Relic && recipe.PrimaryIngredientId == RelicId
                      select data.Relics.GetValueOrDefault(recipe.PrimaryResultId ?? "")?.FindMaxRarity(data, seen) ?? 0;
        return results.Append(RarityId).Max();
    }

    /// <summary>Returns the row for a level. Levels beyond the end of the curve use the last row.</summary>
    public HeroLevelCurve LevelCurveAt(int level) => Data.At(LevelCurve, level);

    public int XpRequired(int level) => LevelCurveAt(level).Xp;

    public double StatAtLevel(int baseValue, double growthValue, int level) => level * growthValue + baseValue;

    public long StatAtLevelFloorInt(int baseValue, double growthValue, int level) =>
        Math.Max(0, (long)Math.Floor(StatAtLevel(baseValue, growthValue, level)));

    public int FeedXpAtLevel(int level) => (int)StatAtLevelFloorInt(FeedXpBase, FeedXpGrowth, level);

    /// <summary>The price in gold for using this relic to level up another one.</summary>
    public int FeedCostAtLevel(int level) =>
        (int)Math.Ceiling((FeedXpGrowth * level + FeedXpBase) * _data!.Settings.RelicFusionCostMultiplier / CostStep) * CostStep;

    public long PowerAtLevel(int level) => StatAtLevelFloorInt(PowerBase, PowerGrowth, level);

    public int SellAtLevel(int level) => (int)StatAtLevelFloorInt(SellBase, SellGrowth, level);

    // --- Sources

    public List<StoreInventoryItem> WhereToFindGachas => _data?.RelicWhereToFindGachaItems.GetValueOrDefault(RelicId) ?? [];

    public List<StoreInventoryItem> WhereToFindCards => _data?.RelicWhereToFindCardItems.GetValueOrDefault(RelicId) ?? [];

    public void AddTerms(ISet<string> matchingTerms)
    {
        matchingTerms.UnionWith(SkillIds.Select(id => $"skill:{id.ToLowerInvariant()}"));
        matchingTerms.UnionWith((DefenderSkillIds ?? []).Select(id => $"defender:{id.ToLowerInvariant()}"));
    }
}
