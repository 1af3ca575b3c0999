namespace QV;

/// <summary>Opens the pages of single cards.</summary>
internal static class CardPages
{
    /// <summary>Opens the page of a hero, with the other heroes of the list on the pages beside it.</summary>
    /// <param name="make">Makes the screen for these heroes and the index of the one.</param>
    public static void OpenHeroes(IEnumerable<object> list, object hero, Func<Profile.Hero[], int, HeroDetailsSceneModel> make)
    {
        var heroes = list.Cast<Profile.Hero>().ToArray();
        SceneManager.Instance.PushScene(make(heroes, Math.Max(0, Array.IndexOf(heroes, (Profile.Hero)hero))));
    }

    /// <summary>Opens the page of a relic, a scroll or a skin among those of a list.</summary>
    /// <param name="isYou">Whether they are the player's own.</param>
    public static void Open(IEnumerable<object> list, object item, bool isYou = true)
    {
        SceneModel model = item switch
        {
            Profile.Relic relic =>
                Relics(list, relic, (relics, index) => new() { Relics = relics, RelicIndex = index, IsOwned = isYou, DisablePagingIndicator = false }),
            Config.Skin skin => new SkinDetailsModel
            {
                Skins = [.. list.Cast<Config.Skin>()], SkinIndex = list.Cast<Config.Skin>().ToList().IndexOf(skin), ClearNewSkins = isYou, IsYou = isYou,
                ContextType = isYou ? SkinDetailsModel.SkinContext.YourCollection : SkinDetailsModel.SkinContext.OtherCollection,
            },
            Config.Scroll scroll => ScrollDetailsSceneModel.ForList(list.Cast<Config.Scroll>(), scroll),
            _ => throw new ArgumentException($"a {item.GetType().Name} has no page", nameof(item)),
        };
        SceneManager.Instance.PushScene(model);
    }

    /// <param name="make">Makes the screen for these relics and the index of the one.</param>
    public static RelicDetailsSceneModel Relics(IEnumerable<object> list, Profile.Relic relic, Func<Profile.Relic[], int, RelicDetailsSceneModel> make)
    {
        var relics = list.Cast<Profile.Relic>().ToArray();
        return make(relics, Math.Max(0, Array.IndexOf(relics, relic)));
    }
}
