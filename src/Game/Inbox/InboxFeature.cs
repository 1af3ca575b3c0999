using Vantorial.Engine;
using static QV.TabBar;

namespace QV;

public sealed class InboxFeature : Feature
{
    public override void Register(World world) => world.Service<TabBadges>().Add(TabBarButton.Inbox, static (_, _) => (MessageCenterController.GetClaimableCount(), false));
}
