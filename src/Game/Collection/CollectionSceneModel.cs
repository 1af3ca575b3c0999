using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>The collection of a player. That of another player stays as it was when the screen was opened.</summary>
public sealed class CollectionSceneModel(Player player) : SceneModel
{
    public enum CollectionMode { Heroes, Gear, Skins }

    public Player Player => player;
    public CollectionMode Mode { get; set; }

    // The sort and filter settings of each list, kept while the screen is in the history.
    public CardFilterSpec HeroSortSpec { get; private set; } = ForHeroes(player);
    public CardFilterSpec RelicSortSpec { get; private set; } = ForRelics(player);
    public CardFilterSpec GambitSortSpec { get; private set; } = ForGambits(player);
    public CardFilterSpec SkinSortSpec { get; private set; } = ForSkins(player);

    public bool IsYou => ProfileManager.IsYou(player);

    protected override Enum ShownTab => Mode;
    public override Scene Scene => Scene.Collection;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "COLLECTION";
    public override string Title => $"{CollectionSceneController.COLLECTION_TITLE}";
    public override string AnalyticsDetailsTuid => player.BasicInfo?.GamerId ?? "";

    [Place("CollectionHeroes")]
    public static SceneModel Heroes(string _) => new CollectionSceneModel(ProfileManager.Player);

    [Place("CollectionGear")]
    public static SceneModel Gear(string _) => new CollectionSceneModel(ProfileManager.Player) { Mode = CollectionMode.Gear };

    [Place("CollectionSkins")]
    public static SceneModel Skins(string _) => new CollectionSceneModel(ProfileManager.Player) { Mode = CollectionMode.Skins };

    public override void LogAnalyticsScreenView(string? screenNameSuffix = null) => base.LogAnalyticsScreenView($"{screenNameSuffix}{Mode}");

    /// <summary>Updates the lists of the player's own cards, which may have changed on other screens. The settings stay.</summary>
    public void UpdateOwnCards()
    {
        if (!IsYou) return;
        HeroSortSpec = Like(HeroSortSpec, ForHeroes(player));
        RelicSortSpec = Like(RelicSortSpec, ForRelics(player));
        GambitSortSpec = Like(GambitSortSpec, ForGambits(player));
        SkinSortSpec = Like(SkinSortSpec, ForSkins(player));

        static CardFilterSpec Like(CardFilterSpec former, CardFilterSpec spec)
        {
            spec.CopySettings(former);
            return spec;
        }
    }

    private static CardFilterSpec ForHeroes(Player player) => OfOthers(ByPower(CardFilterSpec.SpecForHeroes([.. player.HeroesIter])));
    private static CardFilterSpec ForRelics(Player player) => ByPower(CardFilterSpec.SpecForRelics([.. player.RelicsIter]));
    private static CardFilterSpec ForGambits(Player player) => ByPower(CardFilterSpec.SpecForGambits([.. player.GambitsIter]));
    private static CardFilterSpec ForSkins(Player player) => OfOthers(CardFilterSpec.SpecForSkins([.. player.SkinsIter]));

    private static CardFilterSpec ByPower(CardFilterSpec spec)
    {
        spec.SetSortType(SortType.Power, makeDefault: true);
        return spec;
    }

    /// <summary>Removes what is only known about, or of use for, the player's own cards.</summary>
    private static CardFilterSpec OfOthers(CardFilterSpec spec)
    {
        spec.SortTypes.Remove(SortType.ObtainDate);
        spec.ShowEvolvableFilter = false;
        spec.ShowSkinnableFilter = false;
        spec.ShowSkinOwnedFilter = false;
        spec.ShowSkinCraftableFilter = false;
        return spec;
    }
}
