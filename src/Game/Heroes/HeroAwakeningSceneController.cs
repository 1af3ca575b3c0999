using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the gains and the price of a hero's next awakening.</summary>
public sealed class HeroAwakeningSceneController : SceneController<HeroAwakeningSceneModel>, IStaticLocalizer
{
    internal static readonly LocalizedString AWAKEN_HERO = LocalizedString.Create("AWAKEN_HERO", "AWAKEN HERO");

    private static readonly LocalizedString
        AWAKEN = LocalizedString.Create("AWAKEN", "Awaken"),
        AWAKEN_ELLIPSIS = LocalizedString.Create("AWAKEN_ELLIPSIS", "Awakening.."),
        LEVEL_M_OF_N = LocalizedString.Create("LEVEL_M_OF_N", "Level {0:N0}/{1:N0}"),
        AWAKEN_USES_UP_FORMAT = LocalizedString.Create("AWAKEN_USES_UP_FORMAT", "Uses up {0}, level\u00a0{1}"),
        AWAKEN_TAP_EXPLANATION = LocalizedString.Create("AWAKEN_TAP_EXPLANATION",
            "Nobody wakes up alone. Tap the empty card and choose a second one of this hero."),
        AWAKEN_NO_DUPLICATES = LocalizedString.Create("AWAKEN_NO_DUPLICATES", "You need a second one of this hero."),
        AWAKEN_MAX = LocalizedString.Create("AWAKEN_MAX", "Fully awake!");

    /// <summary>The distance of the chosen hero from the edge, in units.</summary>
    private const float HeroMargin = 18;

    private const float DropScale = 1.4f, DropSeconds = 0.2f, StampSeconds = 0.25f, CountSeconds = 0.2f;

    private static readonly Color Missing = Color.Parse("#ff8a5c");

    private AssetLoader? _revealFxAssetLoader;
    private ThriftServer.ResponseWithErrors<AwakenResponse>? _awakenResponse;

    /// <summary>The hero to be spent. The awakening removes it from the profile.</summary>
    private Profile.Hero? _selectedHero;

    [Set] public required HeroCard HeroCardLarge { get; init; }
    [Set] public required Label HeroName { get; init; }

    /// <summary>Shown instead of the gains until a hero is selected.</summary>
    [Set] public required Label Explanation { get; init; }

    [Set] public required SceneObject StatsSection { get; init; }
    [Set] public required Label AttackStat { get; init; }
    [Set] public required Label HealthStat { get; init; }
    [Set] public required Label RecoveryStat { get; init; }

    /// <summary>The price of an awakening, and the button for it.</summary>
    [Set] public required SceneObject MaterialHeroSection { get; init; }

    /// <summary>Selects the hero to be spent, and shows it.</summary>
    [Set] public required DarkenButton HeroButton { get; init; }

    [Set] public required HeroCard HeroCardMedium { get; init; }
    [Set] public required SceneObject Plus { get; init; }

    /// <summary>Shows the next awakening, once a hero is selected.</summary>
    [Set] public required SceneObject NextSection { get; init; }

    [Set] public required Label NextSeal { get; init; }
    [Set] public required SceneObject SealImage { get; init; }
    [Set] public required Label HeroCardAwakenLevel { get; init; }
    [Set] public required Label UsesUpText { get; init; }
    [Set] public required DarkenButton AwakeningButton { get; init; }
    [Set] public required AsyncImage ButtonImage { get; init; }
    [Set] public required Label ButtonTextRight { get; init; }

    /// <summary>Leads to <see cref="Settings.AwakeningInfoSceneLocation"/>, if that is set.</summary>
    [Set] public required ObjectTemplate InfoButton { get; init; }

    private static Profile.Player Player => ProfileManager.Player;
    private static Asset Show => ConfigManager.Data.Assets[ConfigManager.Data.HeroSettings.HeroAwakenAnimationAssetId];

    public override SceneModel DebugSceneModel() => new HeroAwakeningSceneModel(Player.Heroes!.Values.First(), new(new(320, 900), new(114, 148)));

    public override IEnumerator SetupAssetDependencies()
    {
        _revealFxAssetLoader?.ReleaseAll();
        _revealFxAssetLoader = new("CardCelebrationAsset");
        _revealFxAssetLoader.AddSync<ObjectTemplate>(Show);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        yield return _revealFxAssetLoader!.WaitForLoad();
        Model.Refresh();
        var (hero, next) = (Model.Hero, Model.Hero.NextAwakeningCurve);
        SetupNavigationBar();
        NavigationBar.ShowCurrencies(next is null || GamerHudBar.CurrencyShownOnBar(next.CurrencyId) ? [] : [next.CurrencyId]);
        AddInfoButton();
        HeroCardLarge.Setup(hero, this, showScrim: false, showSkin: true);
        HeroName.Text = hero.Display.ToUpper()!;
        HeroButton.Setup(_ => OnAddHeroPressed());
        AwakeningButton.Setup(_ => OnAwakenButtonPressed(_selectedHero!));
        MaterialHeroSection.Active = next is not null;
        if (next is null) Explain(AWAKEN_MAX);
        else ShowNext(hero, next);
        StartRoutine(SetupTutorial());
    }

    /// <summary>Players can spend or receive money and heroes in modals above this screen.</summary>
    public override void OnRefresh(object? param)
    {
        if (_awakenResponse is not null || Model.Hero.NextAwakeningCurve is not { } next) return;
        if (HeroButton.Disabled == (Model.EligibleHeroIds.Count > 0)) ShowNext(Model.Hero, next);
        else RefreshButton(next);
    }

    /// <summary>The celebration continues above the hero's page.</summary>
    public override IEnumerator ModalDidAppear(IModalController modal)
    {
        if (modal is not CardCelebrationModalController show || _awakenResponse is null) yield break;
        var (hero, next) = (Model.Hero, Model.Hero.NextAwakeningCurve!);
        yield return _awakenResponse.Blocking($"{AWAKEN_ELLIPSIS}");
        if (_awakenResponse.Error is { } error) yield return RefusedRequest.Explain(error);
        if (_awakenResponse.Payload is null)
        {
            ModalManager.Instance.PopModal();
            SceneManager.Instance.PopScene();
            yield break;
        }
        Analytics.Instance.HeroAwakening($"{Guid.NewGuid()}", hero, Player.Heroes![hero.HeroId], next.CurrencyId, next.CurrencyCost, _selectedHero!);
        while (!show.ReadyForAnimation) yield return null;
        show.StartAnimation();
        SceneManager.Instance.PopScene();
    }

    protected override void OnDestroyed()
    {
        _revealFxAssetLoader?.ReleaseAll();
        base.OnDestroyed();
    }

    private void ShowNext(Profile.Hero hero, AwakeningCurve next)
    {
        var material = _selectedHero = Player.Heroes!.GetValueOrDefault(Model.SelectedHeroId ?? "");
        ButtonImage.Setup(ConfigManager.Data.Currencies[next.CurrencyId].Asset);
        ButtonTextRight.Text = Util.Format("{0:N0}", next.CurrencyCost);
        RefreshButton(next);
        HeroButton.Disabled = Model.EligibleHeroIds.Count == 0;
        Plus.Active = material is null && !HeroButton.Disabled;
        (HeroCardMedium.Object.Active, NextSection.Active) = (material is not null, material is not null);
        // Without a selected hero, the card is in the middle.
        HeroButton.Rect.SetInset(Edge.Left, material is null ? (MaterialHeroSection.Rect.Width - HeroButton.Rect.Width) / 2 : HeroMargin,
            HeroButton.Rect.Width);
        if (material is null)
        {
            Explain(HeroButton.Disabled ? AWAKEN_NO_DUPLICATES : AWAKEN_TAP_EXPLANATION);
            return;
        }

        HeroCardMedium.Setup(material, this, showScrim: false, showSkin: true);
        var awake = Awakened(hero);
        (Explanation.Object.Active, StatsSection.Active) = (false, true);
        foreach (var (label, gain) in new[] { (AttackStat, awake.Attack - hero.Attack), (HealthStat, awake.Health - hero.Health),
            (RecoveryStat, awake.Recovery - hero.Recovery) })
            label.Count(0, gain, CountSeconds, value => label.Text = Util.Format("+{0:N0}", (long)value));
        NextSeal.Text = next.Display;
        HeroCardMedium.Transform.LocalScale = new(DropScale);
        HeroCardMedium.Transform.ScaleTo(1, DropSeconds, Ease.BackOut);
        SealImage.Transform.LocalScale = default;
        SealImage.Transform.ScaleTo(1, StampSeconds, Ease.BackOut);
        HeroCardAwakenLevel.Text = LEVEL_M_OF_N.Format(awake.AwakeningLevel, hero.ConfigHero.AwakeningMaxLevel);
        UsesUpText.Text = AWAKEN_USES_UP_FORMAT.Format(material.Display, material.LevelDisplay);
    }

    private void RefreshButton(AwakeningCurve next)
    {
        var canPay = PlayerUtils.Has(next.CurrencyId, next.CurrencyCost);
        AwakeningButton.Disabled = _selectedHero is null || !canPay;
        DarkenButton.Recolor(ButtonTextRight, canPay ? Color.White : Missing);
    }

    private void AddInfoButton()
    {
        NavigationBar.RightContainer.Transform.DestroyChildren();
        if (ConfigManager.Data.Settings.AwakeningInfoSceneLocation is not { Length: > 0 } location) return;
        InfoButton.Make(NavigationBar.RightContainer).Need<DarkenButton>().Setup(_ =>
        {
            if (NavigationUtil.ModelForSceneLocation(location, Scene.HeroAwakening) is { } model) NavigationUtil.Open(model);
        });
        NavigationBar.RightDecoration.Object.Active = false;
    }

    private void Explain(LocalizedString text)
    {
        (Explanation.Object.Active, StatsSection.Active) = (true, false);
        Explanation.Text = $"{text}";
    }

    private static Profile.Hero Awakened(Profile.Hero hero)
    {
        var awake = hero.Clone();
        awake.AwakeningLevel++;
        return awake;
    }

    private void OnAddHeroPressed()
    {
        var selection = TeamAddHeroSelectionSceneModel.ModelForHeroAwakening(Model.Hero, Model.EligibleHeroIds);
        selection.HeroSelectedCallback = hero => Model.SelectedHeroId = hero.HeroId;
        SceneManager.Instance.PushScene(selection);
    }

    /// <summary>A duplicate that the player has trained or put into a team is only spent after a confirmation.</summary>
    private void OnAwakenButtonPressed(Profile.Hero material)
    {
        var inUseIds = TeamUtil.Instance.GetHeroIdsInUse();
        StartRoutine(CardLoss.Confirm(
            Model.Title, inUseIds.Contains(material.HeroId) || CardLoss.IsGrown(material) ? [material] : [], inUseIds, $"{AWAKEN}", Awaken));
    }

    private void Awaken()
    {
        var hero = Model.Hero;
        var show = new CardCelebrationModalModel
        {
            RevealFxAssetLoader = _revealFxAssetLoader!, Animation = _revealFxAssetLoader!.GetSync<ObjectTemplate>(Show)!,
            InputPlace = CardPlace.Of(HeroCardLarge.Rect), OutputPlace = Model.CardPlace, SkinId = hero.Skin,
        };
        _revealFxAssetLoader = null;
        show.InputCards.Add(CardCelebrationModalModel.CardOf(hero));
        show.OutputCards.Add(CardCelebrationModalModel.CardOf(Awakened(hero)));
        ModalManager.Instance.PushModal(show);
        _awakenResponse = ThriftServer.Instance.SendWithErrors(new AwakenRequest(hero.HeroId, Model.SelectedHeroId!));
    }
}
