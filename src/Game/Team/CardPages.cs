namespace QV;

/// <summary>Opens the pages of single cards.</summary>
internal static class CardPages
{
    public static void Open(object item, Scene from, string fromInfo = "")
    {
        var place = item switch
        {
            Profile.Hero hero => $"HeroDetails/{hero.ConfigHeroId}/{hero.Level + 1}:{hero.AwakeningLevel}",
            Profile.Relic relic => $"RelicDetails/{relic.ConfigRelicId}/{relic.Level + 1}",
            Config.Skin skin => $"SkinDetails/{skin.SkinId}",
            Config.Scroll scroll => $"ScrollBalance/{scroll.ScrollId}",
            _ => "",
        };
        if (NavigationUtil.ModelForSceneLocation(place, from, fromInfo) is not { } model) return;
        Analytics.Instance.NavigationButtonPress($"{from}", fromInfo, $"{model.Scene}", "");
        NavigationUtil.Open(model);
    }
}
