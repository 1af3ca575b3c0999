using System.Collections.Frozen;

namespace QV.Config;

public partial class Data
{
    /// <summary>Of skills that name no type of hero.</summary>
    public static readonly IReadOnlySet<int> EmptyHeroTypeSet = FrozenSet<int>.Empty;

    /// <summary>The version by which the server calls this configuration.</summary>
    public int Version { get; set; }

    public HashSet<Skill> SkillsOnHeroes { get; set; } = [];
    public HashSet<EnemySkill> SkillsOnEnemies { get; set; } = [];
    public BitSet<string> SkillTypeSet { get; set; } = BitSet<string>.Create([]);
    public OrderedMap<string, List<TutorialAnimatic>> TutorialAnimaticGroups { get; set; } = [];

    /// <summary>The hero who stands for the game itself: the first one.</summary>
    public string? SystemHeroId { get; private set; }

    /// <summary>Who answers the formulas of this configuration. The next one has its own, so that it can be set up while this one is played.</summary>
    public SharedExpressionContext SharedExpressionContext { get; } = new();

    /// <summary>Who uses this configuration puts its own here.</summary>
    public Circumstances Circumstances { get; set; } = Circumstances.Default;

    public FlyoffFormat? DefaultFlyoff;
    public List<Asset> FlyoffAssets = [];

    internal bool HasAddedClear { get; set; }

    /// <summary>Gets what a record's setup throws, so that one run finds all that is wrong. Without it the first error ends the setup.</summary>
    public Action<Wire.Record, Exception>? SetupFailed { get; set; }

    /// <summary>Links all records with each other. The order is theirs: who fills a set comes before who asks it.</summary>
    public void Setup()
    {
        Affinity.AddClearAffinity(this);
        TutorialAnimaticGroups = [];
        SkillsOnHeroes = [];
        SkillsOnEnemies = [];
        SkillTypeSet = BitSet<string>.Create(SkillTypes.Keys);

        SetupData(Settings);
        SetupData(BoardShapes.Values);
        SetupData(AttackVFXs.Values);
        SetupData(GemTypes.Values);
        SetupData(GemFamilies.Values);
        SetupData(Board);
        SetupData(Affinities.Values);
        SetupData(Currencies.Values);
        SetupData(HeroAssets.Values);
        SetupData(HeroTypes.Values);
        SetupData(Generations.Values);
        SetupData(Enemies.Values);
        SetupData(Quests.Values);
        SetupData(Worlds.Values);
        SetupData(Regions.Values);
        SetupData(FilterSpecs.Values);
        SharedExpressionContext.Setup(this);
        SetupData(Missions.Values);

        InitializeFlyoffs();
        SetupDataKey(FlyoffFormats);
        SetupDataKey(CraftingRecipes);
        SystemHeroId = Heroes.Count > 0 ? Heroes.GetAt(0).Key : null;
        SetupDataKey(Heroes);
        SetupDataKey(Skills);
        SetupDataKey(EnemySkills);
        SetupDataKey(TemplatePrefabs);

        SetupData(EventSkillTypes.Values);
        SetupData(GachaOffers.Values);
        SetupData(CardOffers.Values);
        SetupData(TutorialStates.Values);
        SetupData(TutorialAnimatics.Values);
        SetupData(Catalysts.Values);
        SetupData(Gifts.Values);
        SetupData(GearSituations.Values);
        SetupData(GearTargets.Values);
        SetupData(Relics.Values);
        SetupData(Scrolls.Values);
        SetupData(WorldRegionIdsLookup.Values);
        SetupData(Leaderboards.Values);
        SetupData(GuildLeaderboards.Values);
        SetupData(MainMenuBanners.Values);
        SetupData(MainMenuSections.Values);
        SetupLists(StoreInventories);
        SetupData(Stores.Values);
        SetupData(GuildWarActivities.Values);
        SetupData(MultiBosses.Values);
        SetupData(RaidBosses.Values);
        SetupData(Crates.Values);
        SetupLists(HeroEventSkills);
        SetupData(SkillTypes.Values);

        SetupLists(CatalystWhereToFindCardItems);
        SetupLists(CatalystWhereToFindGachaItems);
        SetupLists(RelicWhereToFindCardItems);
        SetupLists(RelicWhereToFindGachaItems);
        if (HeroWhereToFindCardItems is { } cards) SetupLists(cards);
        if (HeroWhereToFindGachaItems is { } gachas) SetupLists(gachas);
    }

    public void InitializeFlyoffs()
    {
        DefaultFlyoff = null;
        FlyoffAssets = [];
    }

    /// <summary>Records that have nothing to link are passed by.</summary>
    public void SetupData(Wire.Record record)
    {
        if (record is IConfigSetup setup) Try(record, () => setup.Setup(this));
    }

    public void SetupData<T>(IEnumerable<T> records) where T : Wire.Record
    {
        foreach (var record in records) SetupData(record);
    }

    public void SetupDataKey<T>(OrderedMap<string, T> table) where T : Wire.Record
    {
        foreach (var (key, record) in table)
            if (record is IConfigSetupKey setup) Try(record, () => setup.Setup(this, key));
    }

    /// <summary>A level beyond the curve counts as its last one.</summary>
    public PlayerLevelCurve PlayerLevelCurveAt(int level) => At(PlayerLevelCurve, level);

    public int HeroLevelCurveMax(string curveId) => HeroLevelCurves[curveId].Count;

    public HeroLevelCurve HeroLevelCurveAt(string curveId, int level) => At(HeroLevelCurves[curveId], level);

    /// <summary>How a number looks that flies off a hit. The upper end of a format's range is not part of it.</summary>
    public FlyoffFormat? GetFlyoffFormat(
        string style, double amount, AffinityID sourceAffinity, AffinityID targetAffinity, bool isBlocked, bool isEvaded, bool isDefended)
    {
        FlyoffFormat? best = null;
        foreach (var format in FlyoffFormats.Values)
        {
            if (format.FlyoffStyleId == style && format.Blocked == isBlocked && format.Evaded == isEvaded && format.Defended == isDefended
                && Serves(format.HeroAffinity, sourceAffinity) && Serves(format.TargetAffinity, targetAffinity)
                && format.RangeMinAsDouble <= amount && amount < format.RangeMaxAsDouble && (best is null || IsBefore(format, best)))
                best = format;
        }
        return best ?? DefaultFlyoff;
    }

    /// <summary>Where the graphs of the tutorial begin.</summary>
    public HashSet<TutorialState> Tutorials => [.. TutorialStates.Values.Select(state => state.Root)];

    private static bool Serves(AffinityID served, AffinityID affinity) => served == AffinityID.Any || served == affinity;

    private static bool IsBefore(FlyoffFormat one, FlyoffFormat other) =>
        one.Priority != other.Priority ? one.Priority < other.Priority : one.RangeMinAsDouble < other.RangeMinAsDouble;

    /// <summary>The record that an id names. An empty id names none; one that leads nowhere is an error.</summary>
    internal static T? Link<T>(OrderedMap<string, T> table, string? id) where T : class => string.IsNullOrEmpty(id) ? null : table[id];

    internal static T At<T>(List<T> curve, int level) => curve[Math.Max(0, Math.Min(curve.Count - 1, level))];

    private void SetupLists<T>(OrderedMap<string, List<T>> table) where T : Wire.Record
    {
        foreach (var list in table.Values) SetupData(list);
    }

    private void Try(Wire.Record record, Action setup)
    {
        try { setup(); }
        catch (Exception error) when (SetupFailed is not null) { SetupFailed(record, error); }
    }
}
