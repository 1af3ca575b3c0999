using QV.Config;

namespace QV;

/// <summary>Selects the gambit of a team. Gambits are relics with a slot of their own.</summary>
public sealed class GambitSelection : TeamRelicSelection, IStaticLocalizer
{
    private static readonly LocalizedString GAMBIT_EQUIP_TITLE = LocalizedString.Create("GAMBIT_EQUIP_TITLE", "Equip Gambit");
    private static readonly LocalizedString GAMBIT_SUBTITLE = LocalizedString.Create("GAMBIT_SUBTITLE", "Tap and hold to inspect a Gambit");
    private static readonly LocalizedString TEAM_ADD_NO_GAMBITS = LocalizedString.Create("TEAM_ADD_NO_GAMBITS",
        "You have no gambits yet. Battles and shops bring them.");

    public override string Title => $"{GAMBIT_EQUIP_TITLE}";
    public override string Subtitle => $"{GAMBIT_SUBTITLE}";
    public override LocalizedString? NothingOwned => TEAM_ADD_NO_GAMBITS;
    public override CardFilterSpec? Filter => Filters.GetGambitFilterSpec();
    public override LocalizedString FilterTitle => CardFilterModalModel.SORT_GAMBITS;

    public override void StoreFilter(CardFilterSpec chosen) => Filters.SetGambitFilterSpec(chosen);
}
