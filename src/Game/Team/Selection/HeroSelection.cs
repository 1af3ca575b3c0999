using QV.Config;

namespace QV;

/// <summary>Selects a hero.</summary>
public abstract class HeroSelection : CardSelection, IStaticLocalizer
{
    protected static readonly LocalizedString HERO_SUBTITLE = LocalizedString.Create("HERO_SUBTITLE", "Tap and hold to inspect a Hero");

    public override LocalizedString? NothingOwned => null;
    public override CardFilterSpec? Filter => Filters.GetHeroFilterSpec();
    public override LocalizedString FilterTitle => CardFilterModalModel.SORT_HEROES;

    /// <summary>The buttons on a hero's page.</summary>
    protected abstract HeroDetailsButtonLayout Buttons { get; }

    public override void StoreFilter(CardFilterSpec chosen) => Filters.SetHeroFilterSpec(chosen);

    public override void Inspect(object item, List<object> candidates, Action<object> selected) =>
        CardPages.OpenHeroes(candidates, item, (heroes, index) => new()
        {
            Heroes = heroes, HeroIndex = index, TeamGroupIndex = TeamGroupIndex, TeamIndex = TeamIndex, TeamPosition = Position, ButtonLayout = Buttons,
            SelectCallback = selected,
        });
}
