using QV.Config;

namespace QV;

/// <summary>Selects a relic.</summary>
public abstract class RelicSelection : CardSelection, IStaticLocalizer
{
    private static readonly LocalizedString RELIC_EQUIP_TITLE = LocalizedString.Create("RELIC_EQUIP_TITLE", "Equip Relic");
    private static readonly LocalizedString RELIC_SWAP_TITLE = LocalizedString.Create("RELIC_SWAP_TITLE", "Swap Relic");
    private static readonly LocalizedString RELIC_SUBTITLE = LocalizedString.Create("RELIC_SUBTITLE", "Tap and hold to inspect a Relic");
    private static readonly LocalizedString TEAM_ADD_NO_RELICS = LocalizedString.Create("TEAM_ADD_NO_RELICS",
        "You have no relics yet. Battles and shops bring them.");

    public override string Title => $"{(Occupant is null ? RELIC_EQUIP_TITLE : RELIC_SWAP_TITLE)}";
    public override string Subtitle => $"{RELIC_SUBTITLE}";
    public override LocalizedString? NothingOwned => TEAM_ADD_NO_RELICS;
    public override LocalizedString FilterTitle => CardFilterModalModel.SORT_RELICS;

    /// <summary>The button on a relic's page.</summary>
    protected abstract RelicDetailsSceneModel.ButtonType Button { get; }

    public override void StoreFilter(CardFilterSpec chosen) => Filters.SetRelicFilterSpec(chosen);

    public override void Inspect(object item, List<object> candidates, Action<object> selected) =>
        SceneManager.Instance.PushScene(CardPages.Relics(candidates, (Profile.Relic)item, (relics, index) => new()
        {
            Relics = relics, RelicIndex = index, TeamGroupIndex = TeamGroupIndex, TeamIndex = Math.Max(0, TeamIndex), TeamPosition = Position,
            RelicToSwapOut = Player.Relics?.GetValueOrDefault(Occupant ?? ""), SituationProvider = Activity, DisablePagingIndicator = false,
            DefenseTeamPosition = Position, BottomButtons = [new(Button, LocalizedButtonStrings.SELECT, selected)],
        }));

    /// <summary>Returns the filter of all relics with those first that only defend or only attack.</summary>
    protected static CardFilterSpec SortedFilter(bool defendersFirst)
    {
        // A copy, since other screens list relics without this order.
        var filter = Filters.GetRelicFilterSpec().Copy();
        filter.CustomRelicPreSort = (x, y) =>
            (x.ConfigRelic.IsGuildWarDefenderRelic != defendersFirst).CompareTo(y.ConfigRelic.IsGuildWarDefenderRelic != defendersFirst);
        return filter;
    }
}
