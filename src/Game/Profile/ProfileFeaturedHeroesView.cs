using System.Numerics;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The heroes whom a player presents, a page for each. On the player's own profile, free places have a page too.</summary>
public sealed class ProfileFeaturedHeroesView : Component, ISimpleScrollDataSource
{
    private const int BufferWidth = 2;
    private const float HopHeight = 26, HopWay = -90, HopSeconds = 0.25f, RibbonSeconds = 0.2f;

    private ObjectPool _heroPages = null!, _freePages = null!;
    private Player _profilePlayer = null!;
    private List<Profile.Hero?> _heroes = [];
    private HeroCard? _heroCard;
    private GenericCardSmall? _skinCard;
    private bool _isYou;

    [Set] public required CardPaginatedScrollRect ScrollRect { get; init; }
    [Set] public required PagingIndicator PagingIndicator { get; init; }

    /// <summary>Carries the player's name below the heroes.</summary>
    [Set] public required SceneObject Ribbon { get; init; }

    [Set] public required DarkenButton SwapButton { get; init; }
    [Set] public required DarkenButton InfoButton { get; init; }

    /// <summary>The parents of the cards of the shown hero and its skin.</summary>
    [Set] public required SceneObject HeroCardRoot { get; init; }
    [Set] public required SceneObject SkinCardRoot { get; init; }

    /// <summary>Raised for each page that the player turns to.</summary>
    public event Action<int>? PageShown;

    private Profile.Hero? ShownHero => _heroes.ElementAtOrDefault(ScrollRect.Page);

    /// <summary>Returns the heroes whom a player presents, without free places.</summary>
    public static List<Profile.Hero> FeaturedHeroesOf(Player player) => [.. HeroesOf(player).OfType<Profile.Hero>()];

    public void Setup(Player player, int initialIndex)
    {
        Recycle();
        (_profilePlayer, _isYou) = (player, ProfileManager.IsYou(player));
        _heroes = [.. HeroesOf(player).Where(hero => _isYou || hero is not null)];
        initialIndex = Math.Clamp(initialIndex, 0, Math.Max(0, _heroes.Count - 1));
        ScrollRect.Setup(this, BufferWidth);
        PagingIndicator.PageCount = _heroes.Count;
        PagingIndicator.Object.Active = _heroes.Count > 1;
        ScrollRect.SetupAtIndex(initialIndex);
        ScrollRect.Object.Need<ScrollView>().Horizontal = _heroes.Count > 1;
        ScrollRect.WillGotoPage += PagingIndicatorUpdated;
        InfoButton.Setup(_ => OnInfoButtonPressed());
        SwapButton.Setup(_ => OnSwapButtonPressed());
        SwapButton.Object.Active = _isYou;
        ShowCards();
    }

    /// <summary>Lets the hero hop in from the side, and unrolls the ribbon.</summary>
    public void PlayEntrance()
    {
        var (stage, place) = (ScrollRect.Rect, ScrollRect.Rect.AnchoredPosition);
        Place(1);
        this.Count(1, 0, HopSeconds, Place);
        Ribbon.Transform.LocalScale = new(0, 1, 1);
        Ribbon.Transform.ScaleTo(1, RibbonSeconds, Ease.Out);

        void Place(float rest) => stage.AnchoredPosition = place + new Vector2(HopWay * rest, HopHeight * 4 * rest * (1 - rest));
    }

    /// <summary>Returns the cards to their pools, before the screen closes.</summary>
    public void Recycle()
    {
        ScrollRect.WillGotoPage -= PagingIndicatorUpdated;
        ScrollRect.Recycle();
        ReleaseCards();
    }

    int ISimpleScrollDataSource.NumberOfItems(SceneObject container) => _heroes.Count;
    Vector2 ISimpleScrollDataSource.SizeForItem(SceneObject container, int index) => ScrollRect.Rect.Size;
    void ISimpleScrollDataSource.RecycleItem(SceneObject container, int index, SceneObject obj) => PoolableObject.Release(obj);

    SceneObject ISimpleScrollDataSource.Item(SceneObject container, int index)
    {
        if (_heroes[index] is { } hero)
        {
            var page = _heroPages.SpawnObject();
            page.Need<SkinView>().Setup(SkinOf(hero));
            return page;
        }
        var free = _freePages.SpawnObject().Need<FeaturedSetHeroView>();
        free.Setup(isAvatar: index == 0, OnSwapButtonPressed);
        return free.Object;
    }

    protected override void OnCreated() => (_heroPages, _freePages) =
        (ObjectPool.Of("profile/featuredHero", Object, initialSize: 0), ObjectPool.Of("profile/featuredPlace", Object, initialSize: 0));

    protected override void OnDestroyed() => ReleaseCards();

    /// <summary>The hero of each place, or null for a free one.</summary>
    private static IEnumerable<Profile.Hero?> HeroesOf(Player player) =>
        (player.FeaturedHeroes ?? []).Select(id => Player.IsStringValueEmpty(id) ? null : player.Heroes?.GetValueOrDefault(id));

    private static Config.Skin SkinOf(Profile.Hero hero) =>
        hero.HasSkin && ConfigManager.Data.Skins.GetValueOrDefault(hero.Skin!) is { } skin
            ? skin
            : Config.Skin.CreateDefaultSkin(ConfigManager.Data, hero.ConfigHero);

    private void PagingIndicatorUpdated(CardPaginatedScrollRect pager, int selectedPage)
    {
        ShowCards();
        PageShown?.Invoke(selectedPage);
    }

    private void ShowCards()
    {
        ReleaseCards();
        var hero = ShownHero;
        InfoButton.Object.Active = hero is not null;
        if (hero is null) return;
        hero.ClearPvpBadges();
        _heroCard = ChromeManager.Instance.Cards.MediumCardForHero(hero);
        _heroCard.Button.Enabled = false;
        _heroCard.Rect.SetParentAndFill(HeroCardRoot);
        if (!hero.HasSkin) return;
        _skinCard = ChromeManager.Instance.Cards.CreateSmallCardFor(Config.LootItemType.Skin, hero.Skin!, 1);
        _skinCard.Rect.SetParentAndFill(SkinCardRoot);
    }

    private void ReleaseCards()
    {
        _heroCard.Live()?.Destroy();
        _skinCard.Live()?.Destroy();
        (_heroCard, _skinCard) = (null, null);
    }

    private void OnSwapButtonPressed() => SceneManager.Instance.PushScene(TeamAddHeroSelectionSceneModel.ModelForFeaturedHeroEquip(ScrollRect.Page));

    private void OnInfoButtonPressed()
    {
        if (ShownHero is not { } hero) return;
        SceneManager.Instance.PushScene(new HeroDetailsSceneModel
        {
            Heroes = [.. FeaturedHeroesOf(_profilePlayer)], HeroIndex = FeaturedHeroesOf(_profilePlayer).IndexOf(hero),
            ShowFullDetails = true, DisablePagingIndicator = false, OwnedHeroes = _isYou,
            ButtonLayout = _isYou ? HeroDetailsSceneModel.DefaultButtonLayout : HeroDetailsButtonLayout.ViewAllSkins,
        });
    }
}
