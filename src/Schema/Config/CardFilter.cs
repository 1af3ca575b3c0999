/*
 * Builds the options of one filter row, with an overload each for heroes, relics and scrolls.
 * FilterType picks the query. A type that the overload doesn't handle gives null, while a handled
 * one without matching cards can give an empty sequence. Many of the results are deferred queries,
 * which read the configuration when they are enumerated, not when GetFilters returns.
 */
namespace QV.Config;

/// <summary>A row of the filter window. The options come from the cards in the list.</summary>
public partial class CardFilter
{
    /// <summary>
    /// The options keep this order, since the affinity case doesn't sort them. They don't depend on
    /// the heroes, only on which of these ids the configuration has.
    /// </summary>
    private static readonly AffinityID[] Affinities = [AffinityID.Dark, AffinityID.Earth, AffinityID.Fire, AffinityID.Light, AffinityID.Water];

    /// <returns>The filters, or null if this type doesn't apply to heroes.</returns>
    public IEnumerable<ICardFilter>? GetFilters(Data data, List<Profile.Hero> heroes)
    {
        // Several heroes can share a kind, so duplicates are removed before the skills are
        // collected.
        var kinds = heroes.Select(Hero.KindOf).Distinct().ToList();
        // The skill group case builds its set of allowed subtypes at once, so each id in
        // SuperSkillTypes must have a skill type before this runs.
        return FilterType switch
        {
            FilterType.Affinity => Affinities.Where(data.Affinities.ContainsKey).Select(id => data.Affinities[id]),
            FilterType.CounterSkill =>
                Types(kinds.SelectMany(kind => kind.CounterTypes)).Where(type => type.IconAsset is not null).Select(type => new CounterSkillType(type)),
            FilterType.DefenderSkill => Types(kinds.SelectMany(kind => kind.DefenderSkillCounterTypes)).Where(type => type.IconAsset is not null)
                .Select(type => new DefenderSkillType(type)),
            FilterType.EventSkill => data.EventSkillTypes.Values.Order(),
            FilterType.HeroType => kinds.SelectMany(kind => kind.HeroTypes).Where(type => !type.HideInUi).Distinct().Order(),
            FilterType.Generation => Generations(data, kinds.Select(kind => kind.GenerationId)),
            FilterType.SkillGroup => Types(kinds.SelectMany(kind => kind.AllSkillTypes).Distinct()
                .Where(SuperSkillTypes.SelectMany(id => data.SkillTypes[id].SubTypes).Select(type => type.SkillTypeId).ToHashSet().Contains)),
            _ => null,
        };

        // The ids a, b, a and an unknown x give two skill types. Unknown ids are dropped before
        // the lookup, which needs an existing key.
        IEnumerable<SkillType> Types(IEnumerable<string> ids) => ids.Distinct().Where(data.SkillTypes.ContainsKey).Select(id => data.SkillTypes[id]).Order();
    }

    /// <inheritdoc cref="GetFilters(Data, List{Profile.Hero})"/>
    public IEnumerable<ICardFilter>? GetFilters(Data data, List<Profile.Relic> relics)
    {
        // OfType also drops relics whose ConfigRelic is null.
        var kinds = relics.Select(relic => relic.ConfigRelic).OfType<Relic>().Distinct().ToList();
        return FilterType switch
        {
            FilterType.GearEffects => GearEffect.Of(kinds.SelectMany(kind => kind.SkillsUi), kinds.SelectMany(kind => kind.DefenderSkillsUi)),
            FilterType.GearSituation => kinds.Select(kind => kind.GearSituation).OfType<GearSituation>().Distinct().Order(),
            FilterType.GearTarget => kinds.Select(kind => kind.GearTarget).OfType<GearTarget>().Distinct().Order(),
            FilterType.Generation => Generations(data, kinds.Select(kind => kind.GenerationId)),
            _ => null,
        };
    }

    /// <inheritdoc cref="GetFilters(Data, List{Profile.Hero})"/>
    public IEnumerable<ICardFilter>? GetFilters(List<Scroll> scrolls) => FilterType switch
    {
        FilterType.GearEffects => GearEffect.Of(scrolls.SelectMany(scroll => scroll.SkillsUi), []),
        FilterType.GearSituation => scrolls.Select(scroll => scroll.GearSituation).OfType<GearSituation>().Distinct().Order(),
        FilterType.GearTarget => scrolls.Select(scroll => scroll.GearTarget).OfType<GearTarget>().Distinct().Order(),
        _ => null,
    };

    /// <summary>
    /// Leaves out null ids, ids that the configuration lacks and generations without an icon.
    /// </summary>
    private static IEnumerable<Generation> Generations(Data data, IEnumerable<string?> ids) =>
        ids.OfType<string>().Distinct().Where(data.Generations.ContainsKey).Select(id => data.Generations[id])
            .Where(generation => generation.IconAsset is not null).Order();
}
