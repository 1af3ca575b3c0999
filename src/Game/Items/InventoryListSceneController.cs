using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists the player's currencies and catalysts.</summary>
public sealed class InventoryListSceneController : SceneController<InventoryListSceneModel>, ITableDataSource, IStaticLocalizer
{
    private const int IdleCards = 3, CardsAhead = 12;

    private static readonly Vector2 CardSize = new(96, 122);

    private static readonly LocalizedString
        INVENTORY_LIST_CATALYSTS_HEADER = LocalizedString.Create("INVENTORY_LIST_CATALYSTS_HEADER", "CATALYSTS"),
        INVENTORY_LIST_CURRENCIES_HEADER = LocalizedString.Create("INVENTORY_LIST_CURRENCIES_HEADER", "LOOT");

    private List<(Currency Currency, long Amount)> _currencies = [];
    private List<Catalyst> _catalysts = [];
    private ObjectPool _sectionHeaders = null!;

    private enum Section { Currencies, Catalysts, Total }

    [Set] public required TableRect TableRect { get; init; }

    /// <summary>Shown when there is nothing else.</summary>
    [Set] public required SceneObject EmptyLabel { get; init; }

    /// <summary>The parent of headers that are out of view.</summary>
    [Set] public required SceneObject ObjectPoolContainer { get; init; }

    private static Data Data => ConfigManager.Data;
    private static Profile.Player Player => ProfileManager.Player;
    private static ChromeCardManager Cards => ChromeManager.Instance.Cards;

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        yield return ChromeManager.Instance.SetToTeamSegmentedBar(Model.NavigationBarContext, Model.Section);
        CollectItems();
        EmptyLabel.Active = _currencies.Count + _catalysts.Count == 0;
        Prepare(Cards.CurrencyCardObjectPool, _currencies.Count);
        Prepare(Cards.CatalystCardObjectPool, _catalysts.Count);
        _sectionHeaders = ObjectPool.Of("ui/listHead", ObjectPoolContainer, initialSize: 2);
        TableRect.DataSource = this;
        TableRect.ReloadDataAndUI();
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator SetupTutorial()
    {
        ChromeManager.Instance.Chrome.TabBar.SetupTabTutorials();
        return base.SetupTutorial();
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        TableRect.PlayRowEntrance();
        yield break;
    }

    public override void ControllerDidDisappear()
    {
        TableRect.SkipUpdateTableRect = true;
        TableRect.RecycleChildren(recycleAll: true);
        foreach (var pool in new[] { Cards.CurrencyCardObjectPool, Cards.CatalystCardObjectPool }) pool.Reset(reparent: true, destroyAliveObjects: true);
    }

    public override void BackButtonCallback() => StartupManager.AskToQuit();

    public int NumberOfSections(TableRect tableRect) => (int)Section.Total;

    public int NumberOfItems(TableRect tableRect, int section) => (Section)section switch
    {
        Section.Currencies => _currencies.Count,
        Section.Catalysts => _catalysts.Count,
        _ => 0,
    };

    public Vector2 SizeForItem(TableRect tableRect, int section, int index) => CardSize;

    public SceneObject? Item(TableRect tableRect, int section, int index)
    {
        if ((Section)section == Section.Currencies)
        {
            var (currency, amount) = _currencies[index];
            var loot = Cards.CardForCurrency(currency, amount);
            loot.Button.Enabled = false;
            return loot.Object;
        }
        var catalyst = _catalysts[index];
        var card = Cards.CardForCatalyst(catalyst, Player.Catalysts?.GetValueOrDefault(catalyst.CatalystId) ?? 0);
        card.Button.Enabled = true;
        card.Button.Setup(OnCatalystPressed, catalyst.CatalystId);
        return card.Object;
    }

    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => obj.Need<ItemCard>().Destroy();

    public Vector2 SizeForHeader(TableRect tableRect, int section) =>
        NumberOfItems(tableRect, section) > 0 ? _sectionHeaders.ReferencedObject.Rect.Size : Vector2.Zero;

    public SceneObject? HeaderItem(TableRect tableRect, int section)
    {
        if (NumberOfItems(tableRect, section) == 0) return null;
        var header = _sectionHeaders.SpawnObject();
        foreach (var label in header.GetAllBelow<Label>(inactiveToo: true))
            label.Text = $"{((Section)section == Section.Currencies ? INVENTORY_LIST_CURRENCIES_HEADER : INVENTORY_LIST_CATALYSTS_HEADER)}";
        return header;
    }

    public void RecycleHeader(TableRect tableRect, int section, SceneObject obj) => _sectionHeaders.PoolObject(obj);

    protected override void OnDestroyed()
    {
        _sectionHeaders?.Destroy();
        base.OnDestroyed();
    }

    private void CollectItems()
    {
        _currencies =
        [
            .. from balance in Player.Currencies ?? []
               let amount = balance.Value.GetEstimatedAmountNow(balance.Value.Max)
               let currency = Data.Currencies.GetValueOrDefault(balance.Key)
               where amount >= 1 && currency is { IsInventory: true }
               orderby currency.DisplayOrder, $"{currency.Display}"
               select (currency, amount),
        ];
        _catalysts =
        [
            .. from owned in Player.Catalysts ?? []
               let catalyst = Data.Catalysts.GetValueOrDefault(owned.Key)
               where owned.Value >= 1 && catalyst is { IsSkinShard: false }
               orderby catalyst.DisplayOrder
               select catalyst,
        ];
    }

    private void Prepare(ObjectPool pool, int count)
    {
        pool.PreSpawnObjects(Math.Min(CardsAhead, count));
        pool.OptimizeForUi(IdleCards, MainPanel!);
    }

    private static void OnCatalystPressed(object? param)
    {
        if (NavigationUtil.ModelForSceneLocation($"CatalystBalance/{param}", Scene.InventoryList) is { } model) SceneManager.Instance.PushScene(model);
    }
}
