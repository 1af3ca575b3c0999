using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;
using Skin = QV.Config.Skin;

namespace QV;

/// <summary>Pages through heroes in their skins. Actions for the current skin are shown below it.</summary>
public sealed class SkinDetailsController : SceneController<SkinDetailsModel>, ISimpleScrollDataSource, IStaticLocalizer
{
    internal static readonly LocalizedString
        SKIN_DETAILS = LocalizedString.CreateString("Skin Details"),
        MY_SKINS_COLLECTION = LocalizedString.CreateString("My Skins Collection"),
        PLAYER_SKINS_COLLECTION = LocalizedString.CreateString("Player's Skins Collection"),
        REWARD = LocalizedString.CreateString("Reward"),
        SKINS_CODEX = LocalizedString.CreateString("Skins Codex");

    /// <summary>With this many skins or more, there are no dots.</summary>
    private const int MaxPageCount = 8;

    private const int ScrollBufferWidth = 1;

    private ObjectPool _pages = null!;
    private TemplateSkinView? _detailsView;
    private string _previousDetailAssetId = "";
    private bool _setupDone;

    [Set] public required CardPaginatedScrollRect CardScrollRect { get; init; }
    [Set] public required PagingIndicator Dots { get; init; }

    /// <summary>The parent of the current skin's view.</summary>
    [Set] public required SceneObject Details { get; init; }

    [Set] public required ObjectTemplate InfoButton { get; init; }

    private static Data Data => ConfigManager.Data;
    private static Player Player => ProfileManager.Player;

    /// <summary>Sample data: the skins of the player's leader.</summary>
    public override SceneModel DebugSceneModel()
    {
        var hero = Player.Heroes![Player.LeaderHeroId!];
        Skin[] skins = [Skin.CreateDefaultSkin(Data, hero.ConfigHero), .. SkinUtil.SkinsForHero(hero.ConfigHeroId)];
        return new SkinDetailsModel
        {
            Skins = skins, SkinIndex = skins.Length - 1, OriginalHero = hero, IsYou = true, ContextType = SkinDetailsModel.SkinContext.Hero,
        };
    }

    public override IEnumerator SetupAssetDependencies()
    {
        foreach (var skin in Model.Skins)
        {
            Load(skin.DetailsAssetId, skin.DetailsTemplatePrefetch);
            Load(skin.IsDefaultSkin ? Data.SkinSettings!.DefaultSkinEquipFxAssetId : skin.EquipFxAssetId, skin.EquipFxTemplatePrefetch);
        }
        yield break;

        void Load(string? assetId, List<TemplatePrefetch>? prefetch)
        {
            if (!Data.Assets.TryGetValue(assetId ?? "", out var asset)) return;
            AssetLoader.AddSync<ObjectTemplate>(asset);
            TemplateUtilities.PrefetchAssets(AssetLoader, prefetch);
        }
    }

    public override IEnumerator SetupLayout()
    {
        var model = Model;
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        NavigationBar.RightContainer.Transform.DestroyChildren();
        _pages = ObjectPool.Of("skins/page", Object);
        CardScrollRect.Setup(this, ScrollBufferWidth);
        Dots.Object.Active = model.Skins.Length is > 1 and < MaxPageCount;
        Dots.PageCount = model.Skins.Length;
        CardScrollRect.SetupAtIndex(model.SkinIndex);
        CardScrollRect.Object.Need<ScrollView>().Horizontal = model.Skins.Length > 1;
        CardScrollRect.WillGotoPage += OnScrollRectWillGotoPage;
        UpdateHero();
        ShowSkin();
        _setupDone = true;
        StartRoutine(SetupTutorial());
        yield break;
    }

    public override void ControllerDidDisappear()
    {
        CardScrollRect.WillGotoPage -= OnScrollRectWillGotoPage;
        CardScrollRect.Recycle();
    }

    /// <summary>Refreshes the page, since the hero's skin may have changed.</summary>
    public override void OnRefresh(object? param)
    {
        if (!_setupDone) return;
        UpdateHero();
        ShowDetails(Model.CurrentSkin!);
    }

    public override IEnumerator ModalDidDisappear(IModalController modal)
    {
        OnRefresh(null);
        yield break;
    }

    int ISimpleScrollDataSource.NumberOfItems(SceneObject container) => Model.Skins.Length;
    Vector2 ISimpleScrollDataSource.SizeForItem(SceneObject container, int index) => CardScrollRect.Rect.Size;
    void ISimpleScrollDataSource.RecycleItem(SceneObject container, int index, SceneObject obj) => obj.Need<SkinView>().Destroy();

    SceneObject ISimpleScrollDataSource.Item(SceneObject container, int index)
    {
        var page = _pages.SpawnObject();
        page.Need<SkinView>().Setup(Model.Skins[index]);
        return page;
    }

    private void OnScrollRectWillGotoPage(CardPaginatedScrollRect pager, int page)
    {
        if (page == Model.SkinIndex) return;
        Model.SkinIndex = page;
        ShowSkin();
    }

    /// <summary>The player's own hero may have changed the skin since the previous screen was opened.</summary>
    private void UpdateHero()
    {
        if (Model.OriginalHero is { } hero && Model.IsYou) Model.OriginalHero = Player.Heroes?.GetValueOrDefault(hero.HeroId) ?? hero;
    }

    private void ShowSkin()
    {
        var skin = Model.CurrentSkin!;
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), Model.Title,
            Model.ContextType == SkinDetailsModel.SkinContext.Hero ? TypesOf(Model.OriginalHero!.ConfigHero) : "");
        ShowInfoButton(skin.InfoSceneLocation);
        ShowDetails(skin);
    }

    private static string TypesOf(Config.Hero kind) => kind.HeroTypes.Length == 0 ? $"{HeroCardTexts.HERO_CARD_NO_TYPES}"
        : string.Join(", ", kind.HeroTypes.Where(static type => !type.HideInUi).Select(static type => type.Display));

    private void ShowInfoButton(string? place)
    {
        NavigationBar.RightContainer.Transform.DestroyChildren();
        if (string.IsNullOrEmpty(place)) return;
        InfoButton.Make(NavigationBar.RightContainer).Need<DarkenButton>().Setup(_ =>
        {
            if (NavigationUtil.ModelForSceneLocation(place, Scene.SkinDetails, Model.AnalyticsDetails) is { } model) NavigationUtil.Open(model);
        });
    }

    private void ShowDetails(Skin skin)
    {
        if (Model.ClearNewSkins && Player.NewSkins?.Contains(skin.SkinId) == true)
            StartRoutine(CardUtil.PerformClearNewItems(LootItemType.Skin, [skin.SkinId]));
        if (!_detailsView.IsAlive() || _previousDetailAssetId != skin.DetailsAssetId)
        {
            _detailsView.Live()?.Object.Destroy();
            _previousDetailAssetId = skin.DetailsAssetId;
            // Some skins show nothing below the hero.
            _detailsView = skin.DetailsAssetId == "" ? null : AssetLoader.NeedAsset<ObjectTemplate>(skin.DetailsAssetId).Make(Details).Need<TemplateSkinView>();
        }
        _detailsView.Live()?.Setup(Model, AssetLoader, skin.DetailsTemplateIds);
    }
}
