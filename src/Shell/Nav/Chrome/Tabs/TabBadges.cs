using QV.Profile;

namespace QV;

/// <summary>The badges on the tabs. Features register theirs.</summary>
public sealed class TabBadges
{
    private readonly Dictionary<TabBar.TabBarButton, Look> _all = [];

    /// <summary>Called every frame. Returns the number on the badge; with 0, only the mark is shown.</summary>
    public delegate (int Count, bool ShowsMark) Look(Player player, bool isSelected);

    public IReadOnlyDictionary<TabBar.TabBarButton, Look> All => _all;

    public void Add(TabBar.TabBarButton tab, Look look) => _all.Add(tab, look);
}
