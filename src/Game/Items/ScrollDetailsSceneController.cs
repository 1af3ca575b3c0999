using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;
using ButtonInfo = QV.ScrollDetailsSceneModel.ButtonInfo;
using ButtonType = QV.ScrollDetailsSceneModel.ButtonType;

namespace QV;

/// <summary>Pages through scrolls: their effects and the available actions.</summary>
public sealed class ScrollDetailsSceneController : SceneController<ScrollDetailsSceneModel>, IStaticLocalizer
{
    internal static readonly LocalizedString SCROLL_DETAILS_TITLE = LocalizedString.Create("SCROLL_DETAILS_TITLE", "Scroll Details");

    private static readonly LocalizedString
        SCROLL_EFFECTS = LocalizedString.Create("SCROLL_EFFECTS", "Scroll Effects"),
        SCROLL_SITUATION = LocalizedString.Create("SCROLL_SITUATION", "Scroll Situation"),
        SCROLL_TARGET = LocalizedString.Create("SCROLL_TARGET", "Scroll Target"),
        Owned = LocalizedString.CreateString("YOU HAVE"),
        Offered = LocalizedString.CreateString("YOU GET");

    private const int MostButtons = 3;

    private readonly List<(ButtonType Type, DarkenButton Button)> _buttons = [];

    [Set] public required ItemPages Pages { get; init; }

    private static Player Player => ProfileManager.Player;

    private List<Scroll> Equipped => Model.ScrollUtil?.Scrolls ?? [];

    public override SceneModel DebugSceneModel() => Player.ScrollsList is { Count: > 0 } owned
        ? new ScrollDetailsSceneModel { Scrolls = [.. owned], Buttons = [ButtonType.Sell] }
        : ScrollDetailsSceneModel.Preview(ConfigManager.Data.Scrolls.Values.First(), 1);

    /// <summary>Leaves out scrolls that have been sold since the screen was last shown. Without buttons, it also shows a balance of 0.</summary>
    public override IEnumerator SetupAssetDependencies()
    {
        var model = Model;
        if (!model.IsOwned || model.Buttons.Length == 0) yield break;
        var shown = model.CurrentScroll;
        model.Scrolls = [.. model.Scrolls.Where(static scroll => CountOf(scroll) > 0)];
        model.ScrollIndex = Math.Max(0, Array.IndexOf(model.Scrolls, shown));
    }

    public override IEnumerator SetupLayout()
    {
        var model = Model;
        if (model.CurrentScroll is null)
        {
            SceneManager.Instance.PopScene();
            yield break;
        }
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        foreach (var (place, info) in model.Buttons.Take(MostButtons).Index()) _buttons.Add((info.Type, CreateButton(info, isMain: place == 0)));
        ShowScroll();
        Pages.Show(model.Scrolls.Length, model.ScrollIndex, !model.DisablePagingIndicator, MakeCard);
        Pages.PageChanged += ReloadTableAtIndex;
        StartRoutine(SetupTutorial());
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        Pages.Appear();
        yield break;
    }

    public override void ControllerDidDisappear()
    {
        Pages.PageChanged -= ReloadTableAtIndex;
        Pages.Recycle();
    }

    private static long CountOf(Scroll scroll) => Player.Scrolls?.GetValueOrDefault(scroll.ScrollId) ?? 0;

    private ItemCard MakeCard(int index)
    {
        var scroll = Model.Scrolls[index];
        var card = Pages.Pager.Object.Make("items/scroll").Need<ScrollCard>();
        if (card.AmountCaption.Live() is { } caption) caption.Text = $"{(Model.IsOwned ? Owned : Offered)}";
        card.Setup(scroll, card, Model.IsOwned ? CountOf(scroll) : Model.NonOwnedAmounts.ElementAtOrDefault(index), showScrim: false);
        return card;
    }

    private void ReloadTableAtIndex(int index)
    {
        if (index == Model.ScrollIndex) return;
        Model.ScrollIndex = index;
        ShowScroll();
        Pages.ShowNext();
    }

    private void ShowScroll()
    {
        var scroll = Model.CurrentScroll!;
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), Model.Title, LocalizedCardStrings.POWER_FORMAT.Format(scroll.DisplayPower));
        UpdateAllButtons(scroll);
        Pages.Sections.Fill(() =>
        {
            Pages.Sections.AddSection($"{SCROLL_EFFECTS}", scroll.SkillsUi.Select(skill => GearRows.Skill(Pages.Sections, new(skill, null, scroll))));
            Pages.Sections.AddSection("", GearRows.Situation(Pages.Sections, SCROLL_SITUATION, scroll.GearSituation),
                GearRows.Target(Pages.Sections, SCROLL_TARGET, scroll.GearTarget));
        });
    }

    // --- The buttons

    private void UpdateAllButtons(Scroll scroll)
    {
        foreach (var (type, button) in _buttons)
        {
            if (type == ButtonType.Sell)
                button.Object.Need<CurrencyLabel>().Setup(0, scroll.SellCurrency, scroll.SellAtAmount(CountOf(scroll)), hideIfZero: false);
            else button.Disabled = type switch
            {
                ButtonType.Equip => Equipped.Contains(scroll) || (Model.ScrollToSwapOut is null && Equipped.Count >= Model.ScrollUtil?.MaxScrolls),
                ButtonType.Unequip => !Equipped.Contains(scroll),
                _ => false,
            };
        }
    }

    private DarkenButton CreateButton(ButtonInfo info, bool isMain)
    {
        var (text, action) = ActionOf(info.Type);
        var button = info.Type == ButtonType.Sell
            ? ItemPages.AddSellButton(Pages.BottomButtonLayout, $"{text}")
            : ItemPages.AddButton(Pages.BottomButtonLayout, $"{info.OverrideText ?? text}", isMain);
        button.Object.Name = $"{info.Type}";
        button.Setup(_ =>
        {
            var scroll = Model.CurrentScroll!;
            info.OverrideCallback?.Invoke(scroll);
            if (!info.SuppressDefaultCallback) action(scroll);
        });
        return button;
    }

    private (LocalizedString Text, Action<Scroll> Action) ActionOf(ButtonType type) => type switch
    {
        ButtonType.Swap => (RelicDetailsSceneController.SWAP_TEXT, OnSwapPressed),
        ButtonType.Sell => (RelicDetailsSceneController.SELL_TEXT, OnSellPressed),
        ButtonType.Equip => (RelicDetailsSceneController.EQUIP_TEXT, OnEquipPressed),
        _ => (RelicDetailsSceneController.UNEQUIP_TEXT, OnUnequipPressed),
    };

    private void OnSwapPressed(Scroll scroll)
    {
        var selection = TeamAddHeroSelectionSceneModel.ModelForTeamScrollEquip(scroll, Model.ScrollUtil!);
        selection.ScrollSelectedCallback = _ => Model.RemoveFromStack = true;
        SceneManager.Instance.PushScene(selection);
    }

    private void OnSellPressed(Scroll scroll) =>
        SceneManager.Instance.PushScene(SellSelectionModel.ModelWithScroll(scroll, sold: () => Model.RemoveFromStack = true));

    private void OnEquipPressed(Scroll scroll)
    {
        Model.ScrollUtil!.SwapScroll(Model.ScrollToSwapOut, scroll);
        SceneManager.Instance.PopScene();
    }

    private void OnUnequipPressed(Scroll scroll)
    {
        Model.ScrollUtil!.UnequipScroll(scroll);
        SceneManager.Instance.PopScene();
    }
}
