using QV.Profile;

namespace QV;

/// <summary>The badges on the tabs. Features add theirs when they register.</summary>
public sealed class TabBadges
{
    private readonly Dictionary<TabBar.TabBarButton, Look> _all = [];

    /// <summary>Runs in every frame. Without a count, the mark alone shows.</summary>
    public delegate (int Count, bool ShowsMark) Look(Player player, bool isSelected);

    public IReadOnlyDictionary<TabBar.TabBarButton, Look> All => _all;

    public void Add(TabBar.TabBarButton tab, Look look) => _all.Add(tab, look);
}
