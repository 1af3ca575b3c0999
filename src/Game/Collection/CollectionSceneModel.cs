using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>The collection of a player, as it was when the screen was opened.</summary>
public sealed class CollectionSceneModel(Player player) : SceneModel
{
    public enum CollectionMode { Heroes, Gear, Skins }

    public Player Player => player;
    public CollectionMode Mode { get; set; }

    // The sort and filter settings of each list, kept while the screen is in the history.
    public CardFilterSpec HeroSortSpec { get; } = OfOthers(ByPower(CardFilterSpec.SpecForHeroes([.. player.HeroesIter])));
    public CardFilterSpec RelicSortSpec { get; } = ByPower(CardFilterSpec.SpecForRelics([.. player.RelicsIter]));
    public CardFilterSpec GambitSortSpec { get; } = ByPower(CardFilterSpec.SpecForGambits([.. player.GambitsIter]));
    public CardFilterSpec SkinSortSpec { get; } = OfOthers(CardFilterSpec.SpecForSkins([.. player.SkinsIter]));

    public bool IsYou => ProfileManager.IsYou(player);

    protected override Enum ShownTab => Mode;
    public override Scene Scene => Scene.Collection;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "COLLECTION";
    public override string Title => $"{CollectionSceneController.COLLECTION_TITLE}";
    public override string AnalyticsDetailsTuid => player.BasicInfo?.GamerId ?? "";

    [Place("CollectionHeroes")]
    public static SceneModel Heroes(string _) => new CollectionSceneModel(ProfileManager.Player!);

    [Place("CollectionGear")]
    public static SceneModel Gear(string _) => new CollectionSceneModel(ProfileManager.Player!) { Mode = CollectionMode.Gear };

    [Place("CollectionSkins")]
    public static SceneModel Skins(string _) => new CollectionSceneModel(ProfileManager.Player!) { Mode = CollectionMode.Skins };

    public override void LogAnalyticsScreenView(string? screenNameSuffix = null) => base.LogAnalyticsScreenView($"{screenNameSuffix}{Mode}");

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
