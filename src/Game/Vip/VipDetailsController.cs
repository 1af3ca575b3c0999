using System.Collections;
using System.Globalization;
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class VipDetailsController : SceneController<VipDetailsModel>, IStaticLocalizer
{
    private static readonly LocalizedString LevelFormat = LocalizedString.CreateString("Level {0}");
    private static readonly LocalizedString UntilFormat = LocalizedString.CreateString("Your seat is reserved until {0}.");
    private static readonly LocalizedString YourLevelFormat = LocalizedString.CreateString("Your level: {0}");

    private VipInfoView? _banner, _benefits;

    /// <summary>The player's level when the page was last updated.</summary>
    private int _level;

    /// <summary>The place of the banner, which is as high as the banner.</summary>
    [Set] public required SceneObject MainMessageAnchor { get; init; }
    [Set] public required SceneObject BenefitsAnchor { get; init; }
    [Set] public required Label BenefitsSelectorText { get; init; }
    [Set] public required DarkenButton BenefitsLeftButton { get; init; }
    [Set] public required DarkenButton BenefitsRightButton { get; init; }

    [Set] public required OfferBuyButton SubscribeButton { get; init; }

    /// <summary>When the subscription ends.</summary>
    [Set] public required Label UntilText { get; init; }

    /// <summary>Leads to the shop for subscribers.</summary>
    [Set] public required DarkenButton ShopButton { get; init; }

    [Set] public string ShopLocation { get; init; } = "";

    private static Data Data => ConfigManager.Data;
    private static Profile.Player Player => ProfileManager.Player;

    private static int MaxLevel => Math.Min(Data.VipLevelCurve.Count, Data.VipBenefitDisplays.Count) - 1;

    /// <summary>Releases without a subscription have no views for it.</summary>
    private static bool HasViews => Data is { VipSettings: { } settings, VipPrefabs: { } views } && views.ContainsKey(settings.VipActivePrefabId ?? "");

    public override IEnumerator SetupAssetDependencies()
    {
        if (!HasViews) yield break;
        foreach (var id in new[] { Data.VipSettings.VipActivePrefabId, Data.VipSettings.VipNonActivePrefabId })
        {
            var banner = Data.VipPrefabs[id];
            TemplateUtilities.PrefetchAssets(AssetLoader, [new(TemplateSymbolType.Prefab, banner.AssetId), .. banner.TemplatePrefetch ?? []]);
        }
        TemplateUtilities.PrefetchAssets(AssetLoader, [new(TemplateSymbolType.Prefab, Data.VipSettings.VipBenefitsListAssetId)]);
        foreach (var level in Data.VipBenefitDisplays) TemplateUtilities.PrefetchAssets(AssetLoader, level.TemplatePrefetch);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        if (!HasViews) yield break;
        _benefits = AssetLoader.NeedAsset<ObjectTemplate>(Data.VipSettings.VipBenefitsListAssetId).Make(BenefitsAnchor).Need<VipInfoView>();
        BenefitsLeftButton.Setup(_ => Select(Model.SelectedLevel - 1));
        BenefitsRightButton.Setup(_ => Select(Model.SelectedLevel + 1));
        ShopButton.Setup(_ => SceneManager.Instance.PushScene(NavigationUtil.Need(ShopLocation)));
        ShowStatus();
        Select(Model.SelectedLevel);
        StartRoutine(SetupTutorial());
    }

    public override void OnRefresh(object? param)
    {
        if (!_benefits.IsAlive() || !AssetLoader.Done || !HasViews) return;
        var level = _level;
        ShowStatus();
        Select(level == _level ? Model.SelectedLevel : _level);
    }

    public override void ConfigChanged()
    {
        if (_benefits.IsAlive()) StartRoutine(ShowRelease());
    }

    private IEnumerator ShowRelease()
    {
        yield return ReloadAssets();
        OnRefresh(null);
    }

    protected override void OnEnabled() => ProfileManager.Instance.Updated += OnProfileUpdated;

    protected override void OnDisabled() => ProfileManager.Instance.Updated -= OnProfileUpdated;

    /// <summary>The subscription can end while the page is open.</summary>
    private void OnProfileUpdated(Profile.Player changes)
    {
        if (changes.IsSet(nameof(changes.VipInfo))) OnRefresh(null);
    }

    private void ShowStatus()
    {
        _level = Player.Stats?.VipLevel ?? 0;
        SetupNavigationBar();
        var isActive = Player.VipInfo?.Active == true;
        // A new release may lack the shop.
        ShopButton.Object.Active = isActive && NavigationUtil.ModelForSceneLocation(ShopLocation) is not null;
        UntilText.Text = isActive && Player.VipInfo?.EndTime is { } end
            ? UntilFormat.Format(end.ToDateTime().ToLocalTime().ToString("M", CultureInfo.CurrentCulture)) : "";
        var offer = isActive ? null : Data.SubscriptionOffers?.Values.FirstOrDefault();
        SubscribeButton.Object.Active = offer is not null;
        SubscribeButton.Setup(offer);
        var banner = Data.VipPrefabs[isActive ? Data.VipSettings.VipActivePrefabId : Data.VipSettings.VipNonActivePrefabId];
        _banner.Live()?.Object.Destroy();
        _banner = AssetLoader.NeedAsset<ObjectTemplate>(banner.AssetId).Make(MainMessageAnchor).Need<VipInfoView>();
        _banner.Setup(Player.VipInfo, AssetLoader, banner.TemplateIds);
        var (height, isDynamic) = (_banner.Rect.Height, false);
        // The height of texts depends on the width of the page.
        _banner.Rect.Fill();
        var preferred = _banner.DynamicHeightPanel.IsAlive() ? LayoutUtils.GetPreferredSize(_banner.DynamicHeightPanel, out isDynamic).Y : 0;
        MainMessageAnchor.Rect.SetSize(Axis.Vertical, isDynamic ? preferred : height);
    }

    private void Select(int level)
    {
        Model.SelectedLevel = Math.Clamp(level, 0, Math.Max(0, MaxLevel));
        level = Model.SelectedLevel;
        BenefitsSelectorText.Text = (level == Player.Stats?.VipLevel ? YourLevelFormat : LevelFormat).Format(Player.GetLevelForDisplay(level));
        _benefits!.Setup(Player.VipInfo, AssetLoader, Data.VipBenefitDisplays[level].TemplateIds);
        (BenefitsLeftButton.Disabled, BenefitsRightButton.Disabled) = (level == 0, level == MaxLevel);
    }
}
