using QV.Config;

namespace QV;

public static class EligibleBannersExtension
{
    extension(MainMenuBanner)
    {
        /// <summary>What the player may see now, in order. He can have sent some away for good.</summary>
        public static IEnumerable<MainMenuBanner> EligibleBanners() => Gate2Helpers.ShouldHide(ConfigManager.Data.Settings.MainMenuCarouselGate) ? [] :
            from banner in ConfigManager.Data.MainMenuBanners.Values
            where Gate2Helpers.ShouldShow(banner.Gate2) && ProfileManager.Player!.MainMenuBannersBlacklist?.Contains(banner.MainMenuBannerId) != true
            orderby banner.DisplayOrder
            select banner;
    }
}
