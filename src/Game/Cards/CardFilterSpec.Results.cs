using QV.Config;

namespace QV;

/// <summary>The filtered cards, in the player's sort order.</summary>
public sealed partial class CardFilterSpec
{
    public static readonly LocalizedString SORT_BY = LocalizedString.Create("SORT_BY", "Sort By");
    public static readonly LocalizedString AFFINITY = LocalizedString.Create("AFFINITY", "Affinity");
    public static readonly LocalizedString ATTACK = LocalizedString.Create("ATTACK", "Attack");
    public static readonly LocalizedString HEALTH = LocalizedString.Create("HEALTH", "Health");
    public static readonly LocalizedString LEVEL = LocalizedString.Create("LEVEL", "Level");
    public static readonly LocalizedString POWER = LocalizedString.Create("POWER", "Power");
    public static readonly LocalizedString RARITY = LocalizedString.Create("RARITY", "Rarity");
    public static readonly LocalizedString RECOVERY = LocalizedString.Create("RECOVERY", "Recovery");
    public static readonly LocalizedString HERO_DISPLAY_ORDER = LocalizedString.Create("HERO_DISPLAY_ORDER", "Hero Order");
    public static readonly LocalizedString LAST_ONLINE = LocalizedString.Create("LAST_ONLINE", "Last Online");
    public static readonly LocalizedString OBTAIN_DATE = LocalizedString.Create("OBTAIN_DATE", "Age");
    public static readonly LocalizedString SKIN_NAME = LocalizedString.Create("SKIN_NAME", "Skin Name");
    public static readonly LocalizedString GRADE = LocalizedString.Create("GRADE", "Grade");

    public static string LabelForSortType(SortType type) => type switch
    {
        SortType.Affinity => (string?)AFFINITY,
        SortType.Attack => ATTACK,
        SortType.Health => HEALTH,
        SortType.Level => LEVEL,
        SortType.Power => POWER,
        SortType.Rarity => RARITY,
        SortType.Recovery => RECOVERY,
        SortType.HeroDisplayOrder => HERO_DISPLAY_ORDER,
        SortType.LastOnline => LAST_ONLINE,
        SortType.ObtainDate => OBTAIN_DATE,
        SortType.SkinDisplay => SKIN_NAME,
        SortType.SkinDisplayOrder or SortType.Grade => GRADE,
        _ => null,
    } ?? "";

    /// <summary>Whether there is anything to filter.</summary>
    public bool HasCards => Heroes?.Count > 0 || Relics?.Count > 0 || Scrolls?.Count > 0 || Skins?.Count > 0;

    /// <summary>Returns the cards of its type, filtered and sorted.</summary>
    public IReadOnlyList<object> FilterCards() => Type switch
    {
        CardType.Hero => FilterHeroes(),
        CardType.Relic or CardType.Gambit => FilterRelics(),
        CardType.Scroll => FilterScrolls(),
        CardType.Skin => FilterSkins(),
        _ => [],
    };

    public List<Profile.Hero> FilterHeroes() =>
        Sort(Type == CardType.Hero ? Heroes : null, Passes, KeyOf, static hero => hero.ConfigHero?.Display, CustomHeroPreSort,
            SelectedSortType == SortType.LastOnline ? CustomHeroLastOnlineSort : null);

    /// <summary>Returns the heroes of other players. By last time online, the latest one always comes first.</summary>
    public List<Profile.Hero> FilterPlayers() => SelectedSortType != SortType.LastOnline ? FilterHeroes() :
    [
        .. FilterHeroes().OrderByDescending(static hero => hero.Owner!.LastActivity.Unix)
            .ThenBy(static hero => $"{hero.ConfigHero?.Display}", StringComparer.CurrentCulture),
    ];

    /// <summary>Gambits too.</summary>
    public List<Profile.Relic> FilterRelics() => Sort(Type is CardType.Relic or CardType.Gambit ? Relics : null,
        relic => SelectedItemForFilterType.Values.All(filter => filter.MatchesRelic(relic)), KeyOf,
        static relic => relic.ConfigRelic?.Display, CustomRelicPreSort);

    public List<Scroll> FilterScrolls() => Sort(Type == CardType.Scroll ? Scrolls : null,
        scroll => SelectedItemForFilterType.Values.All(filter => filter.MatchesScroll(scroll)), KeyOf, static scroll => scroll.Display);

    public List<Skin> FilterSkins() => Sort(Type == CardType.Skin ? Skins : null, Passes, KeyOf, static skin => skin.Display);

    /// <summary>Sorts by availability: allies who can help, then those on cooldown, then inactive ones.</summary>
    public static int SortByCooldowns(Profile.Hero x, Profile.Hero y) =>
        CompareOwners(x, y) != 0 || x.Owner is null || y.Owner is null ? CompareOwners(x, y) : Rest(x.Owner).CompareTo(Rest(y.Owner));

    /// <summary>Sorts by the last time online, most recent last.</summary>
    public static int SortByLastOnline(Profile.Hero x, Profile.Hero y) =>
        CompareOwners(x, y) != 0 || x.Owner is null || y.Owner is null ? CompareOwners(x, y) : x.Owner.LastActivity.Unix.CompareTo(y.Owner.LastActivity.Unix);

    private static int CompareOwners(Profile.Hero x, Profile.Hero y) => (x.Owner is null).CompareTo(y.Owner is null);

    private static int Rest(Profile.SocialBasicInfo owner) =>
        owner.IsInactive(ConfigManager.Data) ? 2 : owner.IsResting(ConfigManager.Data, ProfileManager.Player) ? 1 : 0;

    private bool Passes(Profile.Hero hero)
    {
        foreach (var (type, filter) in SelectedItemForFilterType)
        {
            var isMatch = type.FilterType switch
            {
                FilterType.Evolvable => filter != FilterBoolean.True || hero.IsEvolvable,
                FilterType.Skinnable => filter != FilterBoolean.True || SkinUtil.SkinsForHero(hero.ConfigHeroId).Any(),
                FilterType.Unavailable => filter != FilterBoolean.False || hero.Owner is not { } owner || Rest(owner) == 0,
                _ => filter.MatchesHero(hero),
            };
            if (!isMatch) return false;
        }
        return true;
    }

    private bool Passes(Skin skin)
    {
        foreach (var (type, filter) in SelectedItemForFilterType)
        {
            var isMatch = type.FilterType switch
            {
                FilterType.Owned => filter != FilterBoolean.True || SkinUtil.HasUnlockedSkin(skin.SkinId),
                FilterType.Craftable => filter != FilterBoolean.True || SkinUtil.IsCraftable(skin),
                _ => false,
            };
            if (!isMatch) return false;
        }
        return true;
    }

    private (double, double, string?) KeyOf(Profile.Hero hero) => hero.ConfigHero is not { } kind ? default : SelectedSortType switch
    {
        SortType.Affinity => (0, 0, $"{kind.AffinityId}"),
        SortType.Attack => (hero.Attack, 0, null),
        SortType.Health => (hero.Health, 0, null),
        SortType.Recovery => (hero.Recovery, 0, null),
        SortType.Level => (hero.Level, 0, null),
        SortType.Power => (hero.Power, 0, null),
        SortType.Rarity => (kind.RarityId, kind.SuperRarity, null),
        SortType.HeroDisplayOrder => (kind.SequenceId, 0, null),
        SortType.ObtainDate => (hero.Acquired.Unix, 0, null),
        _ => default,
    };

    private (double, double, string?) KeyOf(Profile.Relic relic) => relic.ConfigRelic is not { } kind ? default : SelectedSortType switch
    {
        SortType.Level => (relic.Level, 0, null),
        SortType.Power => (relic.DisplayPower, 0, null),
        SortType.Rarity => (kind.RarityId, kind.SuperRarity, null),
        SortType.ObtainDate => (relic.Acquired.Unix, 0, null),
        _ => default,
    };

    private (double, double, string?) KeyOf(Scroll scroll) => SelectedSortType switch
    {
        SortType.Power => (scroll.DisplayPower, 0, null),
        SortType.Rarity => (scroll.RarityId, 0, null),
        _ => default,
    };

    private (double, double, string?) KeyOf(Skin skin) => SelectedSortType switch
    {
        // Skins that the player doesn't own count as the oldest.
        SortType.ObtainDate => (ProfileManager.Player?.Skins?.GetValueOrDefault(skin.SkinId)?.Acquired.Unix ?? double.MinValue, 0, null),
        SortType.SkinDisplayOrder => (skin.DisplayOrder, 0, null),
        SortType.Grade => (skin.GradeId, 0, null),
        _ => default,
    };

    /// <summary>Computes sort keys and names once for each card, not for each comparison.</summary>
    private List<T> Sort<T>(List<T>? cards, Func<T, bool> passes, Func<T, (double First, double Second, string? Text)> keyOf, Func<T, LocalizedString?> nameOf,
        Comparison<T>? preSort = null, Comparison<T>? custom = null)
    {
        if (cards is null) return [];
        var names = new Dictionary<LocalizedString, string>();
        var entries = new List<(T Card, (double First, double Second, string? Text) Key, string Name, int Index)>(cards.Count);
        foreach (var card in cards)
        {
            if (!passes(card)) continue;
            var name = "";
            if (nameOf(card) is { Key: not null } display && !names.TryGetValue(display, out name!)) names[display] = name = $"{display}";
            entries.Add((card, keyOf(card), name, entries.Count));
        }
        entries.Sort((x, y) =>
        {
            if (preSort?.Invoke(x.Card, y.Card) is { } before and not 0) return before;
            var order = custom?.Invoke(x.Card, y.Card) ?? 0;
            if (order == 0) order = x.Key.First.CompareTo(y.Key.First);
            if (order == 0) order = x.Key.Second.CompareTo(y.Key.Second);
            if (order == 0) order = string.Compare(x.Key.Text, y.Key.Text, StringComparison.CurrentCulture);
            if (order == 0) order = string.Compare(x.Name, y.Name, StringComparison.CurrentCulture);
            // Equal cards keep their order, so that they don't change places with each update.
            if (order == 0) return x.Index.CompareTo(y.Index);
            return SortOrder == SortOrder.Descending ? -order : order;
        });
        return entries.ConvertAll(static entry => entry.Card);
    }
}
