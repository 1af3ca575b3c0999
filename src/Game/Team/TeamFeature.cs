using Vantorial.Engine;
using static QV.TabBar;

namespace QV;

public sealed class TeamFeature : Feature
{
    public override void Register(World world) => world.Service<TabBadges>().Add(TabBarButton.Team,
        static (player, _) => (player.NewHeroesCount + (player.ClearsSkinConditions ? player.NewSkinsCount : 0), false));

    public override void Restarted() => TeamUtil.Instance.HandleAppRestart();

    public override IWait? Closing() => ProfileManager.Player is null ? null : TeamUtil.Instance.SyncBeforeClosing();
}
