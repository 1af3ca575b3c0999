using QV.Config;

namespace QV;

public static class EligibleBannersExtension
{
    extension(MainMenuBanner)
    {
        /// <summary>
        /// Returns the banners that the player may see now, in order. Excludes those that were dismissed permanently. There are none
        /// while new players choose their first companion.
        /// </summary>
        public static IEnumerable<MainMenuBanner> EligibleBanners() => Gate2Helpers.ShouldHide(ConfigManager.Data.Settings.MainMenuCarouselGate)
            || TutorialManager.Instance.IsTutorialState(Config_TutorialConstants.gacha_1_open) ? [] :
            from banner in ConfigManager.Data.MainMenuBanners.Values
            where Gate2Helpers.ShouldShow(banner.Gate2) && ProfileManager.Player.MainMenuBannersBlacklist?.Contains(banner.MainMenuBannerId) != true
            orderby banner.DisplayOrder
            select banner;
    }
}
