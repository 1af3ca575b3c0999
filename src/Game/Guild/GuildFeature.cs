using Vantorial.Engine;
using static QV.TabBar;

namespace QV;

public sealed class GuildFeature : Feature
{
    public override void Register(World world) => world.Service<TabBadges>().Add(TabBarButton.Guild,
        static (player, isSelected) => (0, !isSelected && player.ShouldShowGuildBadge()));
}
