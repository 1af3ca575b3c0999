using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>The offer to continue after a defeat. It stays open until the player has paid or given up.</summary>
public sealed class InvestedContinueController : ModalController<InvestedContinueModel>, IStaticLocalizer
{
    public const string ControllerName = "InvestedContinueController";

    /// <summary>Seconds.</summary>
    private const float AnimateDuration = 0.25f, LootFade = 0.2f;

    private const float LootWidth = 58, LootHeight = 76;

    /// <summary>The height that the offer saves if there is nothing to lose.</summary>
    private const float EmptyLootSaving = 70;

    private static readonly LocalizedString INVESTED_CONTINUE_DEFEATED_HEADER = LocalizedString.Create("INVESTED_CONTINUE_DEFEATED_HEADER", "DEFEATED");
    private static readonly LocalizedString INVESTED_CONTINUE_REVIVING = LocalizedString.Create("INVESTED_CONTINUE_REVIVING", "Reviving...");
    private static readonly LocalizedString VideoReward = LocalizedString.CreateString("Your team gets up again");
    private static readonly LocalizedString TurnsFormat = LocalizedString.CreateString("Get up again for {0} more {0:plural(turn/turns)}?");

    /// <summary>Identifies the offer in the analytics of videos.</summary>
    private readonly string _adVideoAnalyticsInstanceId = $"{Guid.NewGuid()}";

    private bool _playerNeedsCurrency;
    private float _height;

    /// <summary>The object that is scaled when the offer opens and closes.</summary>
    [Set] public required SceneObject Popup { get; init; }

    [Set] public required Label HeaderText { get; init; }

    /// <summary>In missions with a turn limit, it says how many turns the revived team has.</summary>
    [Set] public required Label Question { get; init; }

    /// <summary>Shows the defeated leader of the team.</summary>
    [Set] public required Figure Leader { get; init; }

    [Set] public required DarkenButton CloseButton { get; init; }
    [Set] public required DarkenButton ReviveButton { get; init; }
    [Set] public required DarkenButton WatchAdButton { get; init; }
    [Set] public required DarkenButton VipButton { get; init; }
    [Set] public required Image CurrencyIcon { get; init; }
    [Set] public required Label CurrencyLabel { get; init; }

    /// <summary>The colour of a price that the player can't pay.</summary>
    [Set] public Color MissingColor { get; init; } = Color.Parse("#ffa890");

    [Set] public required SceneObject EmptyLootSection { get; init; }
    [Set] public required QKScrollRect LootScrollRect { get; init; }
    [Set] public required Group LootGroup { get; init; }

    /// <summary>The parent of the reward cards.</summary>
    [Set] public required SceneObject LootScrollContent { get; init; }

    public override bool WaitForAnimatingOutSceneController => true;

    private static Settings Settings => ConfigManager.Data.Settings;

    public override string GetName() => ControllerName;

    public override SceneModel DebugSceneModel() =>
        InvestedContinueModel.CreateModel("", 0, null, [new(ConfigManager.Data.Settings.GoldCurrencyId, LootItemType.Currency, 250)]);

    public override IEnumerator SetupAssetDependencies()
    {
        if (PriceCurrency?.Asset is { } icon) AssetLoader.AddSync<Picture>(icon);
        if (LeaderAsset is { } asset) AssetLoader.AddSync<FigureData>(asset.BundleId, asset.GetAnimAssetPath(), AssetType.HeroAnimated);
        yield break;
    }

    /// <summary>Also runs when the player returns from the store.</summary>
    public override IEnumerator SetupLayout()
    {
        CloseButton.Setup(_ => Close(Model.GiveUp));
        ReviveButton.Setup(_ => StartRoutine(Revive()));
        WatchAdButton.Setup(_ => StartRoutine(WatchVideo()));
        VipButton.Setup(_ => Close(Model.ContinueForVip));
        HeaderText.Text = $"{INVESTED_CONTINUE_DEFEATED_HEADER}";
        if (RevivedTurns is { } turns) Question.Text = TurnsFormat.Format(turns);
        if (LeaderAsset is { } asset) Leader.Data = AssetLoader.GetSync<FigureData>(asset.GetAnimAssetPath());
        if (Leader.Data is not null) Leader.Play("Fall");
        ShowPrice();
        ShowLoot();
        RefreshButtons();
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        Chrome.PlaceHudBar(aboveScrim: true);
        yield return ChangeChrome(ChromeLayout.GamerHudBar);
        yield return Popup.Transform.ScaleTo(1, AnimateDuration, Ease.BackOut, unscaled: true);
        yield return LootGroup.FadeTo(1, LootFade, Ease.InOut, unscaled: true);
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        yield return ChangeChrome(ChromeLayout.None);
        Chrome.PlaceHudBar(aboveScrim: false);
        yield return Popup.Transform.ScaleTo(0, AnimateDuration, Ease.In, unscaled: true);
    }

    /// <summary>Taps outside have no effect. The back key declines the offer.</summary>
    public override void OnScrimPressedCallback() { }

    public override void BackButtonCallback() => Close(Model.GiveUp);

    protected override void OnCreated()
    {
        Popup.Transform.LocalScale = default;
        _height = Popup.Rect.Height;
        base.OnCreated();
    }

    protected override void OnDestroyed()
    {
        // The battle may end while the offer is open.
        ChromeManager.Instance.Chrome.Live()?.PlaceHudBar(aboveScrim: false);
        base.OnDestroyed();
    }

    private static ChromeController Chrome => ChromeManager.Instance.Chrome;

    private static HeroAsset? LeaderAsset =>
        BattleController.Instance.Live()?.Battle.TeamHeroes.Find(static hero => hero.IsLeader)?.ProfileHero?.HeroAsset;

    /// <summary>Null without a turn limit. A team that dies in the last turn gets another one.</summary>
    private static int? RevivedTurns => BattleController.Instance.Live() is { } battle && battle.TurnLimitExists()
        ? Math.Max(1, battle.Battle.Mission.TurnLimit - battle.Battle.MoveCount)
        : null;

    private static Currency? PriceCurrency => ConfigManager.Data.Currencies.GetValueOrDefault(Settings.InvestedContinueCurrencyId);

    private void RefreshButtons()
    {
        VipButton.Object.Active = Model.CanVipContinue;
        ReviveButton.Object.Active = !Model.CanVipContinue;
        WatchAdButton.Object.Active = Model.CanWatchVideo;
        Popup.Rect.SetSize(Axis.Vertical, _height - (EmptyLootSection.Active ? EmptyLootSaving : 0));
        if (Model.CanRequestVideo)
            Analytics.Instance.AdVideoRequest($"{Scene.InvestedContinue}", _adVideoAnalyticsInstanceId, AdManager.Instance.AnalyticsAvailabilityString);
    }

    private void ShowPrice()
    {
        var price = Settings.InvestedContinueCurrencyAmount;
        _playerNeedsCurrency = !PlayerUtils.Has(Settings.InvestedContinueCurrencyId, price);
        CurrencyLabel.Text = Util.Format("{0:N0}", price);
        CurrencyLabel.Color = _playerNeedsCurrency ? MissingColor : Color.White;
        if (PriceCurrency?.Asset is { } icon) CurrencyIcon.Picture = AssetLoader.GetSync<Picture>(icon);
    }

    private void ShowLoot()
    {
        var rewards = MissionRewards.Merge(Model.FirstVictoryRewards.Concat(Model.CollectedRewards).Where(LootUtils.HasCard));
        EmptyLootSection.Active = rewards.Count == 0;
        LootScrollRect.Object.Active = rewards.Count > 0;
        for (var i = LootScrollContent.Children.Count - 1; i >= 0; i--) LootScrollContent.Children[i].Destroy();
        foreach (var reward in rewards)
        {
            var card = LootUtils.SmallCardForReward(reward, track: false)!;
            // The card can't be pressed, but keeps its normal look.
            card.Button.Enabled = false;
            card.Object.SetParent(LootScrollContent);
            card.Rect.SetDimensionsWithCurrentAnchors(LootWidth, LootHeight);
        }
        LootGroup.Opacity = 0;
    }

    private IEnumerator Revive()
    {
        if (_playerNeedsCurrency)
        {
            Analytics.Instance.NavigationButtonPress($"{Scene.InvestedContinue}", "", $"{Scene.StoreGems}", "");
            ModalManager.Instance.PushModal(StoreGemsSceneModel.BattleGemStore());
            yield break;
        }
        var response = ThriftServer.Instance.Send(new ContinueMissionRequest(Model.MissionInstanceId));
        yield return response.Blocking($"{INVESTED_CONTINUE_REVIVING}");
        // Without a response nothing was paid, so the offer stays open.
        if (response.Payload is null) yield break;
        Close(Model.ContinueForCurrency);
    }

    private IEnumerator WatchVideo()
    {
        var result = AdVideoResult.NotShown;
        using (BlockableEventSystem.Instance.ModalInputBlocker())
            yield return AdManager.Instance.ShowAdVideo(_adVideoAnalyticsInstanceId, ended => result = ended, VideoReward);
        if (result == AdVideoResult.Rewarded)
        {
            Close(Model.ContinueForVideo);
            AdManager.Instance.RewardReceived();
            yield break;
        }
        if (result == AdVideoResult.Skipped) Model.PreventVideoAds = true;
        RefreshButtons();
    }

    private static void Close(Action answer)
    {
        answer();
        ModalManager.Instance.PopModal();
    }

    private IEnumerator ChangeChrome(ChromeLayout layout)
    {
        if (Model.SetLayout(layout)) yield return Chrome.TransitionWithLayout(layout);
    }
}
