using System.Collections.Frozen;

namespace QV.Config;

public partial class Data
{
    /// <summary>The hero types of a skill without restrictions.</summary>
    public static readonly IReadOnlySet<int> EmptyHeroTypeSet = FrozenSet<int>.Empty;

    /// <summary>The configuration's version on the server.</summary>
    public int Version { get; set; }

    public HashSet<Skill> SkillsOnHeroes { get; set; } = [];
    public HashSet<EnemySkill> SkillsOnEnemies { get; set; } = [];
    public BitSet<string> SkillTypeSet { get; set; } = BitSet<string>.Create([]);
    public OrderedMap<string, List<TutorialAnimatic>> TutorialAnimaticGroups { get; set; } = [];

    /// <summary>The hero that represents the game itself in messages: the first one.</summary>
    public string? SystemHeroId { get; private set; }

    /// <summary>
    /// The context in which formulas of this configuration are evaluated. Each configuration has its own, so that a new
    /// one can be loaded during the game.
    /// </summary>
    public SharedExpressionContext SharedExpressionContext { get; } = new();

    /// <summary>The environment, set by the game or the server.</summary>
    public DataContext Context { get; set; } = DataContext.Default;

    public FlyoffFormat? DefaultFlyoff;
    public List<Asset> FlyoffAssets = [];

    internal bool HasAddedClear { get; set; }

    /// <summary>Handles exceptions during the setup of records, so that one run finds all errors. If null, the first exception is thrown.</summary>
    public Action<Wire.Record, Exception>? SetupFailed { get; set; }

    /// <summary>Links all records. The order matters: some records read collections that others fill.</summary>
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
        SetupData(LegacyStoreProductOffers.Values);
        SetupData(SubscriptionOffers.Values);
        SetupData(GemOffers.Values);
        SetupData(GemPassOffers.Values);
        if (InboxCampaignOffers is { } campaignOffers) SetupData(campaignOffers.Values);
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
        SetupData(InboxCampaigns.Values);
    }

    public void InitializeFlyoffs()
    {
        DefaultFlyoff = null;
        FlyoffAssets = [];
    }

    /// <summary>Sets up a single record. Does nothing if it has no references to link.</summary>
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

    /// <summary>Returns the row for a level. Levels beyond the end of the curve use the last row.</summary>
    public PlayerLevelCurve PlayerLevelCurveAt(int level) => At(PlayerLevelCurve, level);

    public int HeroLevelCurveMax(string curveId) => HeroLevelCurves[curveId].Count;

    public HeroLevelCurve HeroLevelCurveAt(string curveId, int level) => At(HeroLevelCurves[curveId], level);

    /// <summary>Returns the format for the number shown after a hit. The upper limits of the format's ranges are exclusive.</summary>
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

    /// <summary>The root states of all tutorials.</summary>
    public HashSet<TutorialState> Tutorials => [.. TutorialStates.Values.Select(state => state.Root)];

    private static bool Serves(AffinityID served, AffinityID affinity) => served == AffinityID.Any || served == affinity;

    private static bool IsBefore(FlyoffFormat one, FlyoffFormat other) =>
        one.Priority != other.Priority ? one.Priority < other.Priority : one.RangeMinAsDouble < other.RangeMinAsDouble;

    /// <summary>Finds a record by its id. Returns null for an empty id, and throws for an unknown one.</summary>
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
