using System.Collections;
using QV.Config;

namespace QV;

/// <summary>Selects a scroll for a battle.</summary>
/// <param name="replaced">The scroll in the slot. Null for a free one.</param>
public sealed class ScrollSelection(Scroll? replaced, ScrollEquipUtil scrolls) : CardSelection, IStaticLocalizer
{
    private static readonly LocalizedString SCROLL_EQUIP_TITLE = LocalizedString.Create("SCROLL_EQUIP_TITLE", "Equip Scroll");
    private static readonly LocalizedString SCROLL_SWAP_TITLE = LocalizedString.Create("SCROLL_SWAP_TITLE", "Swap Scroll");
    private static readonly LocalizedString SCROLL_SUBTITLE = LocalizedString.Create("SCROLL_SUBTITLE", "Tap and hold to inspect a Scroll");
    private static readonly LocalizedString TEAM_ADD_NO_SCROLLS = LocalizedString.Create("TEAM_ADD_NO_SCROLLS",
        "You have no scrolls yet. Battles and shops bring them.");

    public override string? Occupant => replaced?.ScrollId;
    public override string Title => $"{(replaced is null ? SCROLL_EQUIP_TITLE : SCROLL_SWAP_TITLE)}";
    public override string Subtitle => $"{SCROLL_SUBTITLE}";
    public override LocalizedString? NothingOwned => TEAM_ADD_NO_SCROLLS;
    public override CardFilterSpec? Filter => Filters.GetScrollFilterSpec();
    public override LocalizedString FilterTitle => CardFilterModalModel.SORT_SCROLLS;

    public override void StoreFilter(CardFilterSpec chosen) => Filters.SetScrollFilterSpec(chosen);

    public override (string? Note, bool CanChoose) StateOf(object item)
    {
        var scroll = (Scroll)item;
        if (scrolls.Scrolls.Exists(other => other.ScrollId == scroll.ScrollId)) return (InUse, false);
        return scroll.AppliesTo(scrolls.Activity) ? (null, true) : ($"{LocalizedCardStrings.SCROLL_ADD_WRONG_SITUATION}", false);
    }

    public override IEnumerator Put(object item)
    {
        scrolls.SwapScroll(replaced, (Scroll)item);
        return RoutineUtil.Nothing();
    }

    public override void Inspect(object item, List<object> candidates, Action<object> selected) =>
        SceneManager.Instance.PushScene(new ScrollDetailsSceneModel
        {
            Scrolls = [.. candidates.Cast<Scroll>()], ScrollIndex = candidates.IndexOf(item), ScrollUtil = scrolls, ScrollToSwapOut = replaced,
            DisablePagingIndicator = false, Buttons = [new(ScrollDetailsSceneModel.ButtonType.Equip, OverrideCallback: selected)],
        });
}
