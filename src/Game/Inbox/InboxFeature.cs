using Vantorial.Engine;
using static QV.TabBar;

namespace QV;

public sealed class InboxFeature : Feature
{
    public override void Register(World world)
    {
        var claimable = new ProfileValue<int>(MessageCenterController.GetClaimableCount);
        world.Service<TabBadges>().Add(TabBarButton.Inbox, (_, _) => (claimable.Get(), false));
    }
}
