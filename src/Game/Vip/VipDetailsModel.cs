using QV.Config;

namespace QV;

/// <summary>What the subscription brings, level by level.</summary>
[Place("VipDetails")]
public sealed class VipDetailsModel() : PlaceModel(Scene.VipDetails, "VIP_DETAILS", NavigationBarLayout.VipTitleOnly)
{
    private static readonly LocalizedString VIP_DETAILS_VIP = LocalizedString.Create("VIP_DETAILS_VIP", "YOU ARE A VIP!");
    private static readonly LocalizedString VIP_DETAILS_BECOME_VIP = LocalizedString.Create("VIP_DETAILS_BECOME_VIP", "JOIN THE CLUB!");

    /// <summary>The level whose benefits are shown, counted from 0.</summary>
    public int SelectedLevel { get; set; } = ProfileManager.Player?.Stats?.VipLevel ?? 0;

    public override string Title => ProfileManager.Player?.VipInfo?.Active == true ? $"{VIP_DETAILS_VIP}" : $"{VIP_DETAILS_BECOME_VIP}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.VipBgTile();
}
