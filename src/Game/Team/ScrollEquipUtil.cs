using QV.Config;

namespace QV;

/// <summary>The scrolls that a player takes into one battle. They are chosen on several screens, which share this.</summary>
public sealed class ScrollEquipUtil(Profile.Player player, ISituationProvider? situation)
{
    public List<Scroll> Scrolls { get; } = [];
    public ISituationProvider? Situation => situation;
    public int MaxScrolls => player.MaxScrollsPerTeam;

    /// <summary>Removes those that the player no longer owns.</summary>
    public void CleanseScrolls() => Scrolls.RemoveAll(static scroll => !(ProfileManager.Player?.Scrolls?.GetValueOrDefault(scroll.ScrollId) > 0));
}
