using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Spends potions and other heroes on the experience of one, and shows beforehand what will become of it.</summary>
public sealed partial class HeroPowerupController : SceneController<HeroPowerupModel>, ITableDataSource, IStaticLocalizer
{
    internal static readonly LocalizedString
        HERO_POWERUP_TITLE = LocalizedString.Create("HERO_POWERUP_TITLE", "Power Up Hero"),
        HERO_POWERUP_SUBTITLE = LocalizedString.Create("HERO_POWERUP_BODY", "Level up your heroes by sacrificing souls to them"),
        HERO_POWERUP_HERO_IN_USE = LocalizedString.Create("HERO_POWERUP_HERO_IN_USE", "In Use"),
        HERO_POWERUP_AFFINITY_BONUS_FORMAT = LocalizedString.Create("HERO_POWERUP_AFFINITY_BONUS_FORMAT", "+{0:N0} AFFINITY BONUS!");

    private const string Lesson = "fusion_1_upgrade";

    private static readonly Vector2 CardSize = new(88, 142);
    private static readonly Color Missing = Color.Parse("#ff8a5c");

    /// <summary>What can be spent: potions, then heroes.</summary>
    private List<PowerupMaterial> _materials = [];

    private HashSet<string> _inUse = [];
    private Profile.Hero? _hero;
    private ObjectPool _overlays = null!;

    /// <summary>The hero as it is, and as it will be.</summary>
    [Set] public required HeroCard Source { get; init; }
    [Set] public required HeroCard Target { get; init; }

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

    private static Player Player => ProfileManager.Player!;
    private static Data Data => ConfigManager.Data;
    private static ChromeCardManager Cards => ChromeManager.Instance.Cards;
    private static CardFilterSpec Sorter => CardFilterManager.Instance.GetHeroPowerUpFilterSpec();
    private static bool IsLesson => TutorialManager.Instance.IsTutorialState(Lesson);

    public override SceneModel DebugSceneModel() => HeroPowerupModel.ModelWithHero(Player.Heroes!.Values.First());

    public override IEnumerator SetupLayout()
    {
        // The hero may have gone since the screen was last shown.
        if (Player.Heroes?.GetValueOrDefault(Model!.HeroId) is not { ConfigHero: not null } hero)
        {
            SceneManager.Instance.PopScene();
            yield break;
        }
        _hero = hero;
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), Model.Title, $"{HERO_POWERUP_SUBTITLE}", IsLesson ? null : _ => OnSortButtonPressed(), Sorter.HasSetFilters);
        _inUse = [.. TeamUtil.Instance.TeamGroupList.SelectMany(static group => group.Teams).SelectMany(static team => team.HeroIds), .. Player.GuildWarDefenderTeamInfo?.HeroIds ?? []];
        _overlays = ObjectPool.Of("cards/selected", Object);
        Cards.OptimizeAllPoolsForUI(3, MainPanel!);
        SetupSlots();
        PowerUpButton.Setup(_ => OnPowerUpPressed());
        GoldIcon.Setup(Data.Currencies[Data.Settings.GoldCurrencyId].Asset);
        Source.Setup(hero, this, showScrim: false, showSkin: true);
        ListMaterials();
        Table.DataSource = this;
        Table.ReloadDataAndUI();
        Table.VerticalNormalizedPosition = Model.VerticalNormalizedPosition;
        RefreshPreview();
        StartRoutine(SetupTutorial());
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
        ItemCard card = _materials[index].IsPotion ? Cards.MakeCard<CurrencyCard>() : Cards.MakeCard<HeroCard>();
        ShowCard(card, _materials[index]);
        return card.Object;
    }

    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj)
    {
        RemoveOverlay(obj);
        var card = obj.Need<ItemCard>();
        card.Button.PreventDoubleClick = true;
        card.Destroy();
    }

    /// <summary>Potions of the hero's affinity first, then everybody else, as the player has sorted them.</summary>
    private void ListMaterials()
    {
        var affinity = _hero!.ConfigHero.AffinityId;
        var potions = from currency in (Player.Currencies ?? []).Values
            where currency.Amount > 0 && currency.ConfigCurrency is not null && Data.ExperiencePotions.GetValueOrDefault(currency.ConfigCurrencyId) is { } potion && (potion.AffinityId == AffinityID.Any || potion.AffinityId == affinity)
            orderby currency.ConfigCurrency!.DisplayOrder, (string?)currency.ConfigCurrency!.Display
            select new PowerupMaterial(LootItemType.Currency, currency.ConfigCurrencyId);
        var heroes = from hero in Sorter.FilterHeroes() where hero.HeroId != _hero.HeroId select new PowerupMaterial(LootItemType.Hero, hero.HeroId);
        _materials = [.. potions, .. heroes];
        NothingText.Active = _materials.Count == 0;
    }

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
        ((HeroCard)card).Setup(Player.Heroes![material.Id], this, showScrim: at >= 0, showSkin: true);
        card.Button.Enabled = true;
        card.Mark(at < 0 && _inUse.Contains(material.Id) ? $"{HERO_POWERUP_HERO_IN_USE}" : null);
        RemoveOverlay(card.Object);
        if (at < 0) return;
        var overlay = _overlays.SpawnObject();
        overlay.SetParent(card.Object.GetBelow<HeroCardOverlays>()!.Object);
        overlay.Rect.Fill();
        overlay.Need<HeroCardOverlaySelected>().Text.Text = $"{at + 1}";
    }

    private void RemoveOverlay(SceneObject card)
    {
        if (card.GetBelow<HeroCardOverlaySelected>() is { } overlay) _overlays.PoolObject(overlay.Object);
    }

    private void RefreshCards()
    {
        foreach (var path in Table.VisibleIndexPaths(includeOffscreen: true, fullyContained: false))
            if (Table.ItemAt(path) is { } card) ShowCard(card.Need<ItemCard>(), _materials[path.Index]);
    }

    private void OnSortButtonPressed() => CardFilterModalModel.Open(Sorter, CardFilterModalModel.SORT_HEROES, changed =>
    {
        var position = Table.VerticalNormalizedPosition;
        CardFilterManager.Instance.SetHeroPowerUpFilterSpec(changed);
        ListMaterials();
        // What can't be seen any more is not spent.
        _selected.RemoveAll(material => !_materials.Contains(material));
        Table.ReloadData();
        Table.VerticalNormalizedPosition = position;
        Table.ReloadUI(reloadEverything: false);
        NavigationBar.UpdateSortIcon(Sorter.HasSetFilters);
        RefreshSelection();
    }, Scene.HeroPowerup);

    // --- What will become of the hero

    private HeroPowerUp Preview() =>
        HeroPowerUp.Of(_hero!, _selected.Where(static it => it.IsPotion).Select(static it => it.Id), _selected.Where(static it => !it.IsPotion).Select(static it => Player.Heroes![it.Id]), Data);

    private void RefreshPreview()
    {
        var (preview, hero, after) = (Preview(), _hero!, _hero!.Clone());
        (after.Level, after.Xp) = (preview.Level, preview.Xp);
        Target.Setup(after, this, showScrim: false, showSkin: true);
        Attack.Show(hero.Attack, after.Attack);
        Health.Show(hero.Health, after.Health);
        Recovery.Show(hero.Recovery, after.Recovery);

        var (bonus, plain) = (Math.Max(0, preview.AffinityBonus), preview.XpGained - Math.Max(0, preview.AffinityBonus));
        ExpGainedText.Text = plain > 0 ? Util.Format("+{0:N0} XP", plain) : "";
        ExpAffinityBonusText.Text = bonus > 0 ? HERO_POWERUP_AFFINITY_BONUS_FORMAT.Format(bonus) : "";

        var price = IsLesson ? 0 : preview.Gold;
        var canPay = (Player.Currencies?.GetValueOrDefault(Data.Settings.GoldCurrencyId)?.Amount ?? 0) >= price;
        GoldAmount.Text = Util.Format("{0:N0}", price);
        PowerUpButton.Disabled = _selected.Count == 0 || !canPay;
        DarkenButton.Recolor(GoldAmount, canPay ? Color.White : Missing);
    }
}
