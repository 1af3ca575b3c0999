using Vantorial.Engine;
using static QV.TabBar;

namespace QV;

public sealed class GuildFeature : Feature
{
    public override void Register(World world) => world.Service<TabBadges>().Add(TabBarButton.Guild,
        static (player, isSelected) => (0, !isSelected && player.ShouldShowGuildBadge()));

    public override void SignedIn()
    {
        var departure = new GuildDeparture();
        ProfileManager.Instance.Updated += _ => departure.ProfileUpdated();
    }
}
