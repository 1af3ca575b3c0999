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
        HERO_POWERUP_SUBTITLE = LocalizedString.Create("HERO_POWERUP_BODY", "Level up your heroes by sacrificing souls to them"),
        RELIC_POWERUP_TITLE = LocalizedString.Create("RELIC_POWERUP_TITLE", "Power Up Relic"),
        RELIC_POWERUP_SUBTITLE = LocalizedString.Create("RELIC_POWERUP_SUBTITLE", "Level up your relics by sacrificing other relics"),
        HERO_POWERUP_HERO_IN_USE = LocalizedString.Create("HERO_POWERUP_HERO_IN_USE", "In Use"),
        HERO_POWERUP_AFFINITY_BONUS_FORMAT = LocalizedString.Create("HERO_POWERUP_AFFINITY_BONUS_FORMAT", "+{0:N0} AFFINITY BONUS!");

    private const string Lesson = Config_TutorialConstants.fusion_1_upgrade;

    private const string LessonPointer = "lesson pointer";

    private const float AppearSeconds = 0.25f;

    private static readonly Vector2 CardSize = new(88, 142);
    private static readonly Color Missing = Color.Parse("#ff8a5c");

    /// <summary>What can be spent: potions, then heroes; or relics.</summary>
    private List<PowerupMaterial> _materials = [];

    private HashSet<string> _inUse = [];

    /// <summary>What is powered up: one of them is null.</summary>
    private Profile.Hero? _hero;
    private Profile.Relic? _relic;

    /// <summary>A hero that the tutorial provides as material. The player doesn't own it.</summary>
    private Profile.Hero? _lessonHero;


    /// <summary>The hero as it is, and as it will be.</summary>
    [Set] public required HeroCard Source { get; init; }
    [Set] public required HeroCard Target { get; init; }

    [Set] public required RelicCard SourceRelic { get; init; }
    [Set] public required RelicCard TargetRelic { get; init; }

    /// <summary>The gains of a hero. A relic only has its power.</summary>
    [Set] public required SceneObject HeroGains { get; init; }
    [Set] public required StatGain Power { get; init; }

    [Set] public required StatGain Attack { get; init; }
    [Set] public required StatGain Health { get; init; }
    [Set] public required StatGain Recovery { get; init; }
    [Set] public required Label ExpGainedText { get; init; }
    [Set] public required Label ExpAffinityBonusText { get; init; }
    [Set] public required DarkenButton PowerUpButton { get; init; }
    [Set] public required AsyncImage GoldIcon { get; init; }
    [Set] public required Label GoldAmount { get; init; }
    [Set] public required TableRect Table { get; init; }

    /// <summary>Shown when there is nothing to spend.</summary>
    [Set] public required SceneObject NothingText { get; init; }

    /// <summary>Points at the button when the tutorial wants it to be pressed.</summary>
    [Set] public required SceneObject ButtonHighlight { get; init; }

    private static Player Player => ProfileManager.Player!;
    private static Data Data => ConfigManager.Data;
    private static ChromeCardManager Cards => ChromeManager.Instance.Cards;

    private CardFilterSpec Sorter => _relic is null ? CardFilterManager.Instance.GetHeroPowerUpFilterSpec() : CardFilterManager.Instance.GetRelicPowerUpFilterSpec();
    private bool IsLesson => _lessonHero is not null;
    private ItemCard SourceCard => _relic is null ? Source : SourceRelic;
    private ItemCard TargetCard => _relic is null ? Target : TargetRelic;
    private IEnumerable<Profile.Hero> SelectedHeroes => _selected.Where(static it => it.Type == LootItemType.Hero).Select(HeroOf);
    private IEnumerable<Profile.Relic> SelectedRelics => _selected.Where(static it => it.Type == LootItemType.Relic).Select(static it => Player.Relics![it.Id]);

    public override SceneModel DebugSceneModel() => HeroPowerupModel.ModelWithHero(Player.Heroes!.Values.First());

    public override IEnumerator SetupLayout()
    {
        _hero = Player.Heroes?.GetValueOrDefault(Model!.HeroId ?? "");
        _relic = Player.Relics?.GetValueOrDefault(Model!.RelicId ?? "");
        // It may have been spent or sold since the screen was last shown.
        if (_hero?.ConfigHero is null && _relic?.ConfigRelic is null)
        {
            SceneManager.Instance.PopScene();
            yield break;
        }
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupLesson();
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), Model!.Title, $"{(_relic is null ? HERO_POWERUP_SUBTITLE : RELIC_POWERUP_SUBTITLE)}", IsLesson ? null : _ => OnSortButtonPressed(), Sorter.HasSetFilters);
        var (teams, defenders) = (TeamUtil.Instance.TeamGroupList.SelectMany(static group => group.Teams), Player.GuildWarDefenderTeamInfo);
        _inUse = _relic is null ? [.. teams.SelectMany(static team => team.HeroIds), .. defenders?.HeroIds ?? []] : [.. teams.SelectMany(static team => team.RelicIds), .. defenders?.RelicIds ?? []];
        Cards.OptimizeAllPoolsForUI(3, MainPanel!);
        SetupSlots();
        PowerUpButton.Setup(_ => OnPowerUpPressed());
        GoldIcon.Setup(Data.Currencies[Data.Settings.GoldCurrencyId].Asset);
        (Source.Object.Active, Target.Object.Active, HeroGains.Active) = (_relic is null, _relic is null, _relic is null);
        (SourceRelic.Object.Active, TargetRelic.Object.Active, Power.Object.Active) = (_relic is not null, _relic is not null, _relic is not null);
        if (_relic is null) Source.Setup(_hero, this, showScrim: false, showSkin: true);
        else SourceRelic.Setup(_relic, this, showScrim: false);
        ListMaterials();
        Table.DataSource = this;
        Table.ReloadDataAndUI();
        Table.VerticalNormalizedPosition = Model.VerticalNormalizedPosition;
        RefreshPreview();
        StartRoutine(SetupTutorial());
    }

    /// <summary>The result slides out from behind the present card.</summary>
    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        if (_hero is null && _relic is null) yield break;
        var (after, home) = (TargetCard.Rect, TargetCard.Rect.AnchoredPosition);
        after.AnchoredPosition = SourceCard.Rect.AnchoredPosition;
        yield return after.MoveTo(home, AppearSeconds, Ease.BackOut);
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        Model!.VerticalNormalizedPosition = Table.VerticalNormalizedPosition;
        yield break;
    }

    public override void ControllerDidDisappear()
    {
        Table.RecycleChildren(recycleAll: true);
        Cards.ResetOptimizeAllPoolsForUI();
    }

    // --- The table

    public int NumberOfSections(TableRect tableRect) => 1;
    public int NumberOfItems(TableRect tableRect, int section) => _materials.Count;
    public Vector2 SizeForItem(TableRect tableRect, int section, int index) => CardSize;

    public SceneObject Item(TableRect tableRect, int section, int index)
    {
        ItemCard card = _materials[index].Type switch
        {
            LootItemType.Currency => Cards.MakeCard<CurrencyCard>(),
            LootItemType.Relic => Cards.MakeCard<RelicCard>(),
            _ => Cards.MakeCard<HeroCard>(),
        };
        ShowCard(card, _materials[index]);
        return card.Object;
    }

    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj)
    {
        RemovePointer(obj);
        var card = obj.Need<ItemCard>();
        card.Button.PreventDoubleClick = true;
        card.Destroy();
    }

    /// <summary>Lists potions for the hero's affinity first, then all other heroes in the order that the player has chosen.</summary>
    private void ListMaterials()
    {
        _materials = _relic is null ? ListForHero(_hero!) : [.. from relic in Sorter.FilterRelics() where relic.RelicId != _relic.RelicId select new PowerupMaterial(LootItemType.Relic, relic.RelicId)];
        NothingText.Active = _materials.Count == 0;
    }

    private List<PowerupMaterial> ListForHero(Profile.Hero target)
    {
        var affinity = target.ConfigHero.AffinityId;
        var potions = from currency in (Player.Currencies ?? []).Values
            where currency.Amount > 0 && currency.ConfigCurrency is not null && Data.ExperiencePotions.GetValueOrDefault(currency.ConfigCurrencyId) is { } potion && (potion.AffinityId == AffinityID.Any || potion.AffinityId == affinity)
            orderby currency.ConfigCurrency!.DisplayOrder, (string?)currency.ConfigCurrency!.Display
            select new PowerupMaterial(LootItemType.Currency, currency.ConfigCurrencyId);
        var heroes = from hero in Sorter.FilterHeroes() where hero.HeroId != target.HeroId select new PowerupMaterial(LootItemType.Hero, hero.HeroId);
        return _lessonHero is null ? [.. potions, .. heroes] : [new(LootItemType.Hero, _lessonHero.HeroId), .. potions, .. heroes];
    }

    private Profile.Hero HeroOf(PowerupMaterial material) => material.Id == _lessonHero?.HeroId ? _lessonHero : Player.Heroes![material.Id];

    private void ShowCard(ItemCard card, PowerupMaterial material)
    {
        card.Button.Setup(_ => OnCardPressed(card.Object, material));
        // Players select many potions with quick taps.
        card.Button.PreventDoubleClick = false;
        if (card is CurrencyCard potion)
        {
            var left = Player.Currencies![material.Id].Amount - _selected.Count(selected => selected == material);
            potion.Setup(Data.Currencies[material.Id], this, left, showScrim: left == 0);
            card.Button.Enabled = left > 0;
            return;
        }
        var at = _selected.IndexOf(material);
        if (card is RelicCard relic) relic.Setup(Player.Relics![material.Id], this, showScrim: false);
        else ((HeroCard)card).Setup(HeroOf(material), this, showScrim: false, showSkin: true);
        card.Button.Enabled = true;
        card.Mark(at < 0 && _inUse.Contains(material.Id) ? $"{HERO_POWERUP_HERO_IN_USE}" : null, number: at + 1);
        if (material.Id != _lessonHero?.HeroId) return;
        RemovePointer(card.Object);
        if (at < 0) OverlaysOf(card).Make("lessons/pointer").Name = LessonPointer;
    }

    private void RemovePointer(SceneObject card)
    {
        if (IsLesson) card.Find(LessonPointer)?.Destroy();
    }

    /// <summary>Cards are still inactive when the table asks for them.</summary>
    private static SceneObject OverlaysOf(ItemCard card) => card.Object.GetBelow<HeroCardOverlays>(inactiveToo: true)!.Object;

    private void RefreshCards()
    {
        foreach (var path in Table.VisibleIndexPaths(includeOffscreen: true, fullyContained: false))
            if (Table.ItemAt(path) is { } card) ShowCard(card.Need<ItemCard>(), _materials[path.Index]);
    }

    private void OnSortButtonPressed() => CardFilterModalModel.Open(Sorter, _relic is null ? CardFilterModalModel.SORT_HEROES : CardFilterModalModel.SORT_RELICS, changed =>
    {
        var position = Table.VerticalNormalizedPosition;
        if (_relic is null) CardFilterManager.Instance.SetHeroPowerUpFilterSpec(changed);
        else CardFilterManager.Instance.SetRelicPowerUpFilterSpec(changed);
        ListMaterials();
        // Deselect hidden materials, so that nothing is spent unseen.
        _selected.RemoveAll(material => !_materials.Contains(material));
        Table.ReloadData();
        Table.VerticalNormalizedPosition = position;
        Table.ReloadUI(reloadEverything: false);
        NavigationBar.UpdateSortIcon(Sorter.HasSetFilters);
        RefreshSelection();
    }, Scene.HeroPowerup);

    // --- The preview

    private HeroPowerUp Preview() => _relic is null
        ? HeroPowerUp.Of(_hero!, _selected.Where(static it => it.IsPotion).Select(static it => it.Id), SelectedHeroes, Data)
        : HeroPowerUp.Of(_relic, [.. SelectedRelics]);

    private void RefreshPreview()
    {
        var preview = Preview();
        if (_relic is null) ShowHero(_hero!, preview);
        else ShowRelic(_relic, preview);

        var (bonus, plain) = (Math.Max(0, preview.AffinityBonus), preview.XpGained - Math.Max(0, preview.AffinityBonus));
        ExpGainedText.Text = plain > 0 ? Util.Format("+{0:N0} XP", plain) : "";
        ExpAffinityBonusText.Text = bonus > 0 ? HERO_POWERUP_AFFINITY_BONUS_FORMAT.Format(bonus) : "";

        var price = IsLesson ? 0 : preview.Gold;
        var canPay = (Player.Currencies?.GetValueOrDefault(Data.Settings.GoldCurrencyId)?.Amount ?? 0) >= price;
        GoldAmount.Text = Util.Format("{0:N0}", price);
        PowerUpButton.Disabled = _selected.Count == 0 || !canPay;
        DarkenButton.Recolor(GoldAmount, canPay ? Color.White : Missing);
        ButtonHighlight.Active = IsLesson && !PowerUpButton.Disabled;
    }

    private void ShowHero(Profile.Hero hero, HeroPowerUp preview)
    {
        var after = hero.Clone();
        (after.Level, after.Xp) = (preview.Level, preview.Xp);
        Target.Setup(after, this, showScrim: false, showSkin: true);
        Attack.Show(hero.Attack, after.Attack);
        Health.Show(hero.Health, after.Health);
        Recovery.Show(hero.Recovery, after.Recovery);
    }

    private void ShowRelic(Profile.Relic relic, HeroPowerUp preview)
    {
        var after = relic.Clone();
        (after.Level, after.Xp) = (preview.Level, preview.Xp);
        TargetRelic.Setup(after, this, showScrim: false);
        Power.Show(relic.DisplayPower, after.DisplayPower);
    }

    /// <summary>In the tutorial, the first power-up is free and uses a hero that the player gets only for this.</summary>
    private void SetupLesson()
    {
        if (_relic is not null) TutorialManager.Instance.KillTutorialStates(Config_TutorialConstants.gacha_1_open, Lesson);
        _lessonHero = null;
        if (_relic is not null || !TutorialManager.Instance.IsTutorialState(Lesson) || !Data.Heroes.ContainsKey(Data.TutorialOverrides.XpCard ?? "")) return;
        _lessonHero = Profile.Hero.TempHero(Data, Data.TutorialOverrides.XpCard!, 0, 0, 0, null);
        _lessonHero.HeroId = _lessonHero.ConfigHeroId;
        Sorter.ResetToDefaults();
    }
}
