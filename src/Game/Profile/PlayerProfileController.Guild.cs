using QV.Config;
using Vantorial.Engine;

namespace QV;

// The player's guild.
public sealed partial class PlayerProfileController
{
    [Set] public required GuildInfoView GuildSectionView { get; init; }
    [Set] public required Label GuildMemberRankText { get; init; }
    [Set] public required AsyncImage GuildMemberRankIcon { get; init; }
    [Set] public required DarkenButton ViewGuildButton { get; init; }
    [Set] public required ProfileActionBarView ProfileActionBarView { get; init; }

    private void ShowGuild()
    {
        GuildSectionView.Object.Active = Player.InGuild;
        ProfileActionBarView.Object.Active = false;
        if (!Player.InGuild) return;
        GuildSectionView.Setup(Player.GuildInfo, AssetLoader, []);
        var rank = ConfigManager.Data.GuildMemberTypeDisplays.GetValueOrDefault(Player.GuildBasicInfo!.MemberType);
        GuildMemberRankText.Text = $"{rank?.Display}";
        GuildMemberRankIcon.Setup(ConfigManager.Data.Assets.GetValueOrDefault(rank?.IconAssetId ?? ""));
        ViewGuildButton.Object.Active = Model!.ShowViewGuildButton;
        ViewGuildButton.Setup(_ => OnViewGuildPressed());
    }

    private void OnViewGuildPressed()
    {
        LogPress(Scene.GuildDetails, Player.GuildInfo!.GuildId);
        Screens.PushScene(NavigationUtil.Need($"GuildDetails/{Player.GuildInfo.Display}"));
    }
}
