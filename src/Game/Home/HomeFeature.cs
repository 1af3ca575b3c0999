using Vantorial.Engine;
using static QV.TabBar;

namespace QV;

public sealed class HomeFeature : Feature
{
    public override void Register(World world) => world.Service<TabBadges>().Add(TabBarButton.Home, static (_, _) => (0, HomeBadge.IsOn));
}
