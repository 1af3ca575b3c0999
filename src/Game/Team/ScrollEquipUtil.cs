using QV.Config;

namespace QV;

/// <summary>Edits the scrolls for a battle. Several screens share this code.</summary>
public sealed class ScrollEquipUtil(Profile.Player player, ISituationProvider? activity)
{
    public List<Scroll> Scrolls { get; } = [];

    /// <summary>The battle to prepare. Screens ask it which scrolls have an effect.</summary>
    public ISituationProvider? Activity => activity;

    public int MaxScrolls => player.MaxScrollsPerTeam;

    /// <summary>Adds a scroll, if there is room and it isn't chosen yet.</summary>
    public void EquipScroll(Scroll scroll)
    {
        if (Scrolls.Count < MaxScrolls && !Scrolls.Contains(scroll)) Scrolls.Add(scroll);
    }

    public void UnequipScroll(Scroll scroll) => Scrolls.Remove(scroll);

    /// <summary>Replaces one scroll with another. If both are selected, they swap their slots.</summary>
    public void SwapScroll(Scroll? oldScroll, Scroll newScroll)
    {
        var (from, to) = (oldScroll is null ? -1 : Scrolls.IndexOf(oldScroll), Scrolls.IndexOf(newScroll));
        if (from < 0)
        {
            EquipScroll(newScroll);
            return;
        }
        Scrolls[from] = newScroll;
        if (to >= 0) Scrolls[to] = oldScroll!;
    }

    /// <summary>Removes those that the player no longer owns.</summary>
    public void CleanseScrolls() => Scrolls.RemoveAll(static scroll => !(ProfileManager.Player?.Scrolls?.GetValueOrDefault(scroll.ScrollId) > 0));
}
