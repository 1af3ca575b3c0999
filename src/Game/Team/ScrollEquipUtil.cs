using QV.Config;

namespace QV;

/// <summary>Edits the scrolls for a battle. Several screens share this code.</summary>
public sealed class ScrollEquipUtil(Profile.Player player, ISituationProvider? situation)
{
    public List<Scroll> Scrolls { get; } = [];
    public ISituationProvider? Situation => situation;
    public int MaxScrolls => player.MaxScrollsPerTeam;

    /// <summary>Adds a scroll, if there is room and it isn't chosen yet.</summary>
    public void EquipScroll(Scroll scroll)
    {
        if (Scrolls.Count < MaxScrolls && !Scrolls.Contains(scroll)) Scrolls.Add(scroll);
    }

    public void UnequipScroll(Scroll scroll) => Scrolls.Remove(scroll);

    /// <summary>Replaces one scroll with another. If both are selected, they swap their slots.</summary>
    public void SwapScroll(Scroll? former, Scroll scroll)
    {
        var (from, to) = (former is null ? -1 : Scrolls.IndexOf(former), Scrolls.IndexOf(scroll));
        if (from < 0)
        {
            EquipScroll(scroll);
            return;
        }
        Scrolls[from] = scroll;
        if (to >= 0) Scrolls[to] = former!;
    }

    /// <summary>Removes those that the player no longer owns.</summary>
    public void CleanseScrolls() => Scrolls.RemoveAll(static scroll => !(ProfileManager.Player?.Scrolls?.GetValueOrDefault(scroll.ScrollId) > 0));
}
