using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Spends materials on the experience of a hero or relic, and previews the result.</summary>
public sealed partial class HeroPowerupController : SceneController<HeroPowerupModel>, ITableDataSource, IStaticLocalizer
{
    internal static readonly LocalizedString
        HERO_POWERUP_TITLE = LocalizedString.Create("HERO_POWERUP_TITLE", "Power Up Hero"),
        // The list below it begins with cordials, so it names them too.
        HERO_POWERUP_SUBTITLE = LocalizedString.Create("HERO_POWERUP_BODY", "Cordials and other heroes make this one stronger"),
        RELIC_POWERUP_TITLE = LocalizedString.Create("RELIC_POWERUP_TITLE", "Power Up Relic"),
        RELIC_POWERUP_SUBTITLE = LocalizedString.Create("RELIC_POWERUP_SUBTITLE", "Level up your relics by sacrificing other relics"),
        GAMBIT_POWERUP_TITLE = LocalizedString.CreateString("Power Up Gambit"),
        GAMBIT_POWERUP_SUBTITLE = LocalizedString.CreateString("Level up your gambits by sacrificing relics"),
        HERO_POWERUP_HERO_IN_USE = LocalizedString.Create("HERO_POWERUP_HERO_IN_USE", "In Use");

    private static readonly LocalizedString POWERUP_NOTHING_OWNED = LocalizedString.Create("POWERUP_NOTHING_OWNED",
        "You have nothing else to spend. Missions bring more.");

    private const string FusionTutorial = Config_TutorialConstants.fusion_1_upgrade;

    private const float AppearSeconds = 0.25f;

    private static readonly Vector2 CardSize = new(88, 142);

    /// <summary>What can be spent: potions, then heroes; or relics.</summary>
    private List<PowerupMaterial> _materials = [];

    /// <summary>Heroes or relics of any team.</summary>
    private HashSet<string> _inUseIds = [];

    /// <summary>What is powered up: one of them is null.</summary>
    private Profile.Hero? _sourceHero;
    private Profile.Relic? _sourceRelic;

    /// <summary>A hero that the tutorial provides as material. The player doesn't own it.</summary>
    private Profile.Hero? _fakeTutorialHero;

    [Set] public required TableRect Table { get; init; }

    /// <summary>Explains why the list is empty.</summary>
    [Set] public required Label NothingText { get; init; }

    /// <summary>Stands above the cards when all of them are in use.</summary>
    [Set] public required SceneObject InUseText { get; init; }

    private static Player Player => ProfileManager.Player;
    private static Data Data => ConfigManager.Data;
    private static ChromeCardManager Cards => ChromeManager.Instance.Cards;

    private CardFilterSpec Sorter =>
        _sourceRelic is null ? CardFilterManager.Instance.GetHeroPowerUpFilterSpec() : CardFilterManager.Instance.GetRelicPowerUpFilterSpec();
    protected override ScrollView MainScrollView => Table;

    private bool IsTutorial => _fakeTutorialHero is not null;
    private bool AreAllInUse => _materials.Count > 0 && _materials.TrueForAll(material => _inUseIds.Contains(material.Id));

    public override SceneModel DebugSceneModel() => HeroPowerupModel.ModelWithHero(Player.Heroes!.Values.First());

    public override IEnumerator SetupLayout()
    {
        _sourceHero = Player.Heroes?.GetValueOrDefault(Model.HeroId ?? "");
        _sourceRelic = Player.Relics?.GetValueOrDefault(Model.RelicId ?? "");
        // It may have been spent or sold since the screen was last shown.
        if (_sourceHero?.ConfigHero is null && _sourceRelic?.ConfigRelic is null)
        {
            SceneManager.Instance.PopScene();
            yield break;
        }
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupTutorialFakeHero();
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), Model.Title, Model.Subtitle,
            IsTutorial ? null : _ => OnSortButtonPressed(), Sorter.HasSetFilters);
        // The game after a fusion offers a draw for a video.
        if (!IsTutorial) AdManager.Instance.PreloadUnlessVip();
        _inUseIds = _sourceRelic is null ? TeamUtil.Instance.GetHeroIdsInUse() : TeamUtil.Instance.GetRelicIdsInUse();
        Cards.OptimizeAllPoolsForUI(3, MainPanel!);
        SetupPowerUpSlots();
        SetupStats();
        // The list takes a frame of its own.
        yield return null;
        Resort();
        Table.DataSource = this;
        Table.ReloadDataAndUI();
        RefreshStats();
        StartRoutine(SetupTutorial());
    }

    /// <summary>The result slides out from behind the present card.</summary>
    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        if (_sourceHero is null && _sourceRelic is null) yield break;
        var (target, position) = (TargetCard.Rect, TargetCard.Rect.AnchoredPosition);
        target.AnchoredPosition = SourceCard.Rect.AnchoredPosition;
        yield return target.MoveTo(position, AppearSeconds, Ease.BackOut);
    }

    /// <summary>Players can spend or receive gold in modals above this screen.</summary>
    public override void OnRefresh(object? param)
    {
        // Once the request is sent, the button stays disabled.
        if (!Table.SkipUpdateTableRect) RefreshPowerUpButton();
    }

    /// <summary>A new release may lack some of the potions.</summary>
    public override void ConfigChanged()
    {
        if (!Table.SkipUpdateTableRect && Table.DataSource == this) Reload();
    }

    public override void ControllerDidDisappear()
    {
        Table.RecycleChildren(recycleAll: true);
        Cards.ResetOptimizeAllPoolsForUI();
    }

    protected override void OnEnabled() => ProfileManager.Instance.Updated += OnProfileUpdated;

    protected override void OnDisabled() => ProfileManager.Instance.Updated -= OnProfileUpdated;

    // --- The table

    public int NumberOfSections(TableRect tableRect) => 1;
    public int NumberOfItems(TableRect tableRect, int section) => _materials.Count;
    public Vector2 SizeForItem(TableRect tableRect, int section, int index) => CardSize;
    public Vector2 SizeForHeader(TableRect tableRect, int section) => AreAllInUse ? InUseText.Rect.Size : Vector2.Zero;
    public SceneObject? HeaderItem(TableRect tableRect, int section) => AreAllInUse ? InUseText : null;

    public SceneObject Item(TableRect tableRect, int section, int index)
    {
        ItemCard card = _materials[index].Type switch
        {
            LootItemType.Currency => Cards.MakeCard<CurrencyCard>(),
            LootItemType.Relic => Cards.MakeCard<RelicCard>(),
            _ => Cards.MakeCard<HeroCard>(),
        };
        ConfigureCard(card, _materials[index]);
        return card.Object;
    }

    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj)
    {
        var card = obj.Need<ItemCard>();
        card.Button.PreventDoubleClick = true;
        card.Destroy();
    }

    /// <summary>Lists potions for the hero's affinity first, then all other heroes in the order that the player has chosen.</summary>
    private void Resort()
    {
        _materials = _sourceRelic is null
            ? ListForHero(_sourceHero!)
            : [.. from relic in Sorter.FilterRelics() where relic.RelicId != _sourceRelic.RelicId
                select new PowerupMaterial(LootItemType.Relic, relic.RelicId)];
        NothingText.Object.Active = _materials.Count == 0;
        // Gambits are relics too, but they can't be spent.
        var ownsOthers = _sourceRelic is null ? Player.Heroes!.Count > 1 : Player.RelicsIter.Any(relic => relic.RelicId != _sourceRelic.RelicId);
        NothingText.Text = $"{(ownsOthers ? CardTable.CARD_TABLE_NO_MATCH : POWERUP_NOTHING_OWNED)}";
        InUseText.Active = AreAllInUse;
    }

    private List<PowerupMaterial> ListForHero(Profile.Hero target)
    {
        var potions = from currency in PowerupMaterial.PotionsFor(target.ConfigHero.AffinityId)
                      orderby currency.ConfigCurrency!.DisplayOrder, (string?)currency.ConfigCurrency!.Display
                      select new PowerupMaterial(LootItemType.Currency, currency.ConfigCurrencyId);
        var heroes = from hero in Sorter.FilterHeroes() where hero.HeroId != target.HeroId select new PowerupMaterial(LootItemType.Hero, hero.HeroId);
        return _fakeTutorialHero is null ? [.. potions, .. heroes] : [new(LootItemType.Hero, _fakeTutorialHero.HeroId), .. potions, .. heroes];
    }

    private Profile.Hero HeroOf(PowerupMaterial material) => material.Id == _fakeTutorialHero?.HeroId ? _fakeTutorialHero : Player.Heroes![material.Id];

    private void ConfigureCard(ItemCard card, PowerupMaterial material)
    {
        // Players select many potions with quick taps.
        card.Button.PreventDoubleClick = false;
        card.Button.Enabled = true;
        if (card is CurrencyCard potion) ConfigureCurrencyCard(potion, material);
        else if (card is RelicCard relic) ConfigureRelicCard(relic, material);
        else ConfigureHeroCard((HeroCard)card, material);
    }

    private void ConfigureHeroCard(HeroCard card, PowerupMaterial material)
    {
        card.Button.Setup(_ => HeroCardTapped(card, material));
        card.Setup(HeroOf(material), this, showScrim: false, showSkin: true);
        Mark(card, material);
        if (material.Id == _fakeTutorialHero?.HeroId) card.ShowOverlay("highlight", "lessons/pointer", isShown: !_selectedItems.Contains(material));
    }

    private void ConfigureRelicCard(RelicCard card, PowerupMaterial material)
    {
        card.Button.Setup(_ => RelicCardTapped(card, material));
        card.Setup(Player.Relics![material.Id], this, showScrim: false);
        Mark(card, material);
    }

    /// <summary>Shows the slot of a selected card, or that it is in use.</summary>
    private void Mark(ItemCard card, PowerupMaterial material)
    {
        var slot = _selectedItems.IndexOf(material);
        card.Mark(slot < 0 && _inUseIds.Contains(material.Id) ? $"{HERO_POWERUP_HERO_IN_USE}" : null, number: slot + 1);
    }

    private void ConfigureCurrencyCard(CurrencyCard card, PowerupMaterial potion)
    {
        card.Button.Setup(_ => CurrencyCardTapped(card, potion));
        var left = Player.Currencies![potion.Id].Amount - _selectedItems.Count(selected => selected == potion);
        card.Setup(Data.Currencies[potion.Id], this, left, showScrim: left == 0);
        card.Button.Enabled = left > 0;
    }

    private void UpdateSelectedTableItems()
    {
        foreach (var path in Table.VisibleIndexPaths(includeOffscreen: true, fullyContained: false))
            if (Table.ItemAt(path) is { } card) ConfigureCard(card.Need<ItemCard>(), _materials[path.Index]);
    }

    private void OnSortButtonPressed() =>
        CardFilterModalModel.Open(Sorter, _sourceRelic is null ? CardFilterModalModel.SORT_HEROES : CardFilterModalModel.SORT_RELICS)
            .Then(this, OnSortSpecUpdated);

    private void OnSortSpecUpdated(CardFilterSpec spec)
    {
        if (_sourceRelic is null) CardFilterManager.Instance.SetHeroPowerUpFilterSpec(spec);
        else CardFilterManager.Instance.SetRelicPowerUpFilterSpec(spec);
        Reload();
        NavigationBar.UpdateSortIcon(Sorter.HasSetFilters);
    }

    /// <summary>The answer to an earlier request can remove materials while the screen is open.</summary>
    private void OnProfileUpdated(Player changes)
    {
        if (!Table.SkipUpdateTableRect && _materials.Exists(material => material.Id != _fakeTutorialHero?.HeroId && material.Type switch
        {
            LootItemType.Hero => changes.Heroes?.ContainsKey(material.Id) == false,
            LootItemType.Relic => changes.Relics?.ContainsKey(material.Id) == false,
            _ => false,
        })) Reload();
    }

    private void Reload()
    {
        Resort();
        // Deselect hidden materials, so that nothing is spent unseen.
        _selectedItems.RemoveAll(material => !_materials.Contains(material));
        Table.ReloadInPlace();
        UpdatePowerUpSlots();
    }

    /// <summary>In the tutorial, the first power-up is free and uses a hero that the player gets only for this.</summary>
    private void SetupTutorialFakeHero()
    {
        if (_sourceRelic is not null) TutorialManager.Instance.KillTutorialStates(Config_TutorialConstants.gacha_1_open, FusionTutorial);
        _fakeTutorialHero = null;
        if (_sourceRelic is not null || !TutorialManager.Instance.IsTutorialState(FusionTutorial)
            || !Data.Heroes.ContainsKey(Data.TutorialOverrides.XpCard ?? ""))
            return;
        _fakeTutorialHero = Profile.Hero.TempHero(Data, Data.TutorialOverrides.XpCard!, 0, 0, 0, null);
        _fakeTutorialHero.HeroId = _fakeTutorialHero.ConfigHeroId;
        Sorter.ResetToDefaults();
    }
}
