using QV.Config;

namespace QV;

/// <summary>The sort and filter settings of a card list: the available choices, the selected ones, and the sort order.</summary>
public sealed partial class CardFilterSpec : IStaticLocalizer
{
    public enum CardType { None, Hero, Relic, Scroll, Skin, Gambit }

    private static readonly FilterType[] Toggles = [FilterType.Evolvable, FilterType.Owned, FilterType.Craftable, FilterType.Skinnable, FilterType.Unavailable];

    /// <summary>The revision of the profile or of the configuration that the settings were created for.</summary>
    public long Identifier { get; set; }

    public CardType Type { get; private init; }

    /// <summary>The rows, from the top down.</summary>
    public List<CardFilterType> FilterTypes { get; private init; } = [];

    /// <summary>The choices of each row. The first one is null, which means no filter.</summary>
    public Dictionary<CardFilterType, List<ICardFilter?>> Filters { get; private init; } = [];

    /// <summary>What the player has chosen.</summary>
    public Dictionary<CardFilterType, ICardFilter> SelectedItemForFilterType { get; private init; } = [];

    public List<SortType> SortTypes { get; private init; } = [];
    public SortType SelectedSortType { get; set; }
    public SortType DefaultSortType { get; private set; }
    public SortOrder SortOrder { get; set; }
    public SortOrder DefaultSortOrder { get; private set; }

    // Which toggles the window shows.
    public bool ShowEvolvableFilter { get; set; }
    public bool ShowSkinnableFilter { get; set; }
    public bool ShowUnavailableFilter { get; set; }
    public bool ShowSkinCraftableFilter { get; set; }
    public bool ShowSkinOwnedFilter { get; set; }

    /// <summary>Applied before the player's sort order, and not affected by its direction.</summary>
    public Comparison<Profile.Hero>? CustomHeroPreSort { get; set; }

    /// <inheritdoc cref="CustomHeroPreSort"/>
    public Comparison<Profile.Relic>? CustomRelicPreSort { get; set; }

    public Comparison<Profile.Hero>? CustomHeroLastOnlineSort { get; set; }

    // The cards at the time of creation.
    public List<Profile.Hero>? Heroes { get; set; }
    public List<Profile.Relic>? Relics { get; private init; }
    public List<Scroll>? Scrolls { get; private init; }
    public List<Skin>? Skins { get; private init; }

    /// <summary>Whether the settings differ from the defaults.</summary>
    public bool HasSetFilters => SelectedSortType != DefaultSortType || SortOrder != DefaultSortOrder || HidesItems;

    /// <summary>Whether a filter is set. The order alone hides nothing.</summary>
    public bool HidesItems => SelectedItemForFilterType.Values.Any(static filter => filter != FilterBoolean.False);

    public static CardFilterSpec SpecForHeroes(List<Profile.Hero> heroes)
    {
        var spec = new CardFilterSpec
        {
            Type = CardType.Hero, Heroes = heroes, ShowEvolvableFilter = true, ShowSkinnableFilter = true,
            SortTypes = [SortType.Power, SortType.Affinity, SortType.Attack, SortType.Health, SortType.Level, SortType.Rarity, SortType.Recovery,
                SortType.HeroDisplayOrder, SortType.ObtainDate],
        };
        return spec.AddFilterTypes("Hero", filter => filter.GetFilters(ConfigManager.Data, heroes));
    }

    public static CardFilterSpec SpecForRelics(List<Profile.Relic> relics) => SpecForGear(relics, CardType.Relic);

    public static CardFilterSpec SpecForGambits(List<Profile.Relic> gambits) => SpecForGear(gambits, CardType.Gambit);

    public static CardFilterSpec SpecForScrolls(List<Scroll> scrolls) =>
        new CardFilterSpec { Type = CardType.Scroll, Scrolls = scrolls, SortTypes = [SortType.Power, SortType.Rarity] }.AddFilterTypes("Scroll",
            filter => filter.GetFilters(scrolls));

    public static CardFilterSpec SpecForSkins(List<Skin> skins) => new CardFilterSpec
    {
        Type = CardType.Skin, Skins = skins, SortTypes = [SortType.SkinDisplayOrder, SortType.SkinDisplay, SortType.ObtainDate],
        ShowSkinOwnedFilter = true, ShowSkinCraftableFilter = ConfigManager.Data.SkinSettings?.ShowCraftableSkinFilter ?? false,
    }.AddFilterTypes("", static _ => null);

    public void SetSortType(SortType type, bool makeDefault)
    {
        SelectedSortType = type;
        if (makeDefault) DefaultSortType = type;
    }

    public void SetSortOrder(SortOrder order, bool makeDefault)
    {
        SortOrder = order;
        if (makeDefault) DefaultSortOrder = order;
    }

    public void ResetToDefaults()
    {
        (SelectedSortType, SortOrder) = (DefaultSortType, DefaultSortOrder);
        SelectedItemForFilterType.Clear();
    }

    /// <param name="filter">Null for no filter.</param>
    public void Select(CardFilterType type, ICardFilter? filter)
    {
        if (filter is null) SelectedItemForFilterType.Remove(type);
        else SelectedItemForFilterType[type] = filter;
    }

    public List<ICardFilter?> GetFilters(CardFilterType type) => Filters.GetValueOrDefault(type) ?? [];

    /// <summary>Adds a row below the others.</summary>
    public void AddFilterType(CardFilterType type, IEnumerable<ICardFilter> choices)
    {
        FilterTypes.Add(type);
        Filters[type] = [null, .. choices];
    }

    /// <summary>Copies the selected choices of other settings, if they are available here.</summary>
    public void CopySettings(CardFilterSpec source)
    {
        if (source == this) return;
        SelectedItemForFilterType.Clear();
        foreach (var (type, filter) in source.SelectedItemForFilterType)
        {
            // After a change of the configuration, the choices are new records.
            var choice = Toggles.Contains(type.FilterType) ? filter : GetFilters(type).Find(choice => filter.Equals(choice));
            Select(type, choice);
        }
        (SortOrder, DefaultSortOrder) = (source.SortOrder, source.DefaultSortOrder);
        DefaultSortType = SortTypes.Contains(source.DefaultSortType) ? source.DefaultSortType : SortTypes.FirstOrDefault();
        SelectedSortType = SortTypes.Contains(source.SelectedSortType) ? source.SelectedSortType : DefaultSortType;
        ShowEvolvableFilter = source.ShowEvolvableFilter;
        ShowSkinnableFilter = source.ShowSkinnableFilter;
        ShowUnavailableFilter = source.ShowUnavailableFilter;
        (ShowSkinCraftableFilter, ShowSkinOwnedFilter) = (source.ShowSkinCraftableFilter, source.ShowSkinOwnedFilter);
    }

    /// <summary>Returns an independent copy.</summary>
    public CardFilterSpec Copy() => new()
    {
        Identifier = Identifier, Type = Type, FilterTypes = [.. FilterTypes], Filters = Filters.ToDictionary(row => row.Key, row => row.Value.ToList()),
        SelectedItemForFilterType = new(SelectedItemForFilterType), SortTypes = [.. SortTypes],
        SelectedSortType = SelectedSortType, DefaultSortType = DefaultSortType, SortOrder = SortOrder, DefaultSortOrder = DefaultSortOrder,
        ShowEvolvableFilter = ShowEvolvableFilter, ShowSkinnableFilter = ShowSkinnableFilter, ShowUnavailableFilter = ShowUnavailableFilter,
        ShowSkinCraftableFilter = ShowSkinCraftableFilter, ShowSkinOwnedFilter = ShowSkinOwnedFilter,
        CustomHeroPreSort = CustomHeroPreSort, CustomRelicPreSort = CustomRelicPreSort, CustomHeroLastOnlineSort = CustomHeroLastOnlineSort,
        Heroes = Heroes?.ToList(), Relics = Relics?.ToList(), Scrolls = Scrolls?.ToList(), Skins = Skins?.ToList(),
    };

    private static CardFilterSpec SpecForGear(List<Profile.Relic> relics, CardType type) =>
        new CardFilterSpec { Type = type, Relics = relics, SortTypes = [SortType.Power, SortType.Level, SortType.Rarity] }.AddFilterTypes("Relic",
            filter => filter.GetFilters(ConfigManager.Data, relics));

    /// <summary>Creates the rows of the configuration, and sorts by the first key in descending order.</summary>
    private CardFilterSpec AddFilterTypes(string filterSpecId, Func<CardFilter, IEnumerable<ICardFilter>?> filtersOf)
    {
        foreach (var filter in ConfigManager.Data.FilterSpecs.GetValueOrDefault(filterSpecId)?.CardFilters ?? [])
        {
            if (filtersOf(filter) is { } choices) AddFilterType(new(filter.FilterType, filter.Display, filter.SelectPrompt, filter.CardFilterId), choices);
        }
        SetSortType(SortTypes[0], makeDefault: true);
        SetSortOrder(SortOrder.Descending, makeDefault: true);
        return this;
    }
}
