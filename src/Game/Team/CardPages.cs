namespace QV;

/// <summary>Opens the pages of single cards.</summary>
internal static class CardPages
{
    /// <summary>Opens the page of a hero among those of a list, so that the player can turn to the others.</summary>
    /// <param name="make">Makes the screen for these heroes and the index of the one.</param>
    public static void OpenHeroes(IEnumerable<object> list, object hero, Func<Profile.Hero[], int, HeroDetailsSceneModel> make)
    {
        var heroes = list.Cast<Profile.Hero>().ToArray();
        SceneManager.Instance.PushScene(make(heroes, Math.Max(0, Array.IndexOf(heroes, (Profile.Hero)hero))));
    }

    /// <summary>Opens the page of anything else.</summary>
    public static void Open(object item, Scene from, string fromInfo = "")
    {
        var place = item switch
        {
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
