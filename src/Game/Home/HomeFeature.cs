using Vantorial.Engine;
using static QV.TabBar;

namespace QV;

public sealed class HomeFeature : Feature
{
    public override void Register(World world)
    {
        var hasClaimable = new ProfileValue<bool>(HomeBadge.HasClaimable);
        world.Service<TabBadges>().Add(TabBarButton.Home, (_, _) => (0, hasClaimable.Get()));
    }
}
