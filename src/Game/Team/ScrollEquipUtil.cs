using QV.Config;

namespace QV;

/// <summary>The scrolls that a player takes into one battle. They are chosen on several screens, which share this.</summary>
public sealed class ScrollEquipUtil(Profile.Player player, ISituationProvider? situation)
{
    public List<Scroll> Scrolls { get; } = [];
    public ISituationProvider? Situation => situation;
    public int MaxScrolls => player.MaxScrollsPerTeam;

    /// <summary>Takes a scroll along, in place of another one. Without one to replace, there has to be room.</summary>
    public void SwapScroll(Scroll? former, Scroll scroll)
    {
        if (former is not null && Scrolls.IndexOf(former) is >= 0 and var place) Scrolls[place] = scroll;
        else if (Scrolls.Count < MaxScrolls) Scrolls.Add(scroll);
    }

    /// <summary>Removes those that the player no longer owns.</summary>
    public void CleanseScrolls() => Scrolls.RemoveAll(static scroll => !(ProfileManager.Player?.Scrolls?.GetValueOrDefault(scroll.ScrollId) > 0));
}
