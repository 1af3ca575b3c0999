using QV.Profile;

namespace QV;

/// <summary>The badges on the tabs. Features register theirs; those on the same tab are added up.</summary>
public sealed class TabBadges
{
    private readonly Dictionary<TabBar.TabBarButton, Look> _all = [];

    /// <summary>Called every frame. Returns the number on the badge; with 0, only the mark is shown.</summary>
    public delegate (int Count, bool ShowsMark) Look(Player player, bool isSelected);

    public IReadOnlyDictionary<TabBar.TabBarButton, Look> All => _all;

    public void Add(TabBar.TabBarButton tab, Look look) => _all[tab] = !_all.TryGetValue(tab, out var other) ? look : (player, isSelected) =>
    {
        var (one, two) = (other(player, isSelected), look(player, isSelected));
        return (one.Count + two.Count, one.ShowsMark || two.ShowsMark);
    };
}
