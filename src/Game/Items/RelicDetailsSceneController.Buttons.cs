using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;
using ButtonInfo = QV.RelicDetailsSceneModel.ButtonInfo;
using ButtonType = QV.RelicDetailsSceneModel.ButtonType;

namespace QV;

/// <summary>The actions for the relic on the current page.</summary>
public sealed partial class RelicDetailsSceneController
{
    internal static readonly LocalizedString
        SWAP_TEXT = LocalizedString.Create("SWAP_TEXT", "Swap"),
        POWERUP_TEXT = LocalizedString.Create("POWERUP_TEXT", "Power Up"),
        EQUIP_TEXT = LocalizedString.Create("EQUIP_TEXT", "Equip"),
        UNEQUIP_TEXT = LocalizedString.Create("UNEQUIP_TEXT", "Unequip"),
        SELL_TEXT = LocalizedString.Create("SELL_TEXT", "Sell"),
        EQUIPPING = LocalizedString.Create("EQUIPPING", "Equipping..."),
        UNEQUIPPING = LocalizedString.Create("UNEQUIPPING", "Unequipping...");

    private const int MostButtons = 3;

    private readonly List<(ButtonType Type, DarkenButton Button)> _buttons = [];

    private static TeamUtil Teams => TeamUtil.Instance;

    private int PositionInTeam(Profile.Relic relic) =>
        Teams.TeamGroupList.ElementAtOrDefault(Model.TeamGroupIndex)?.Teams.ElementAtOrDefault(Model.TeamIndex)?.GetEquippedPositionForRelic(relic) ?? -1;

    private void SetupButtons()
    {
        foreach (var (row, infos) in new[] { (Pages.TopButtonLayout, Model.TopButtons), (Pages.BottomButtonLayout, Model.BottomButtons) })
            foreach (var (place, info) in infos.Take(MostButtons).Index())
                _buttons.Add(
                    (info.Type, CreateButton(row, info, isMain: place == 0 && row == Pages.TopButtonLayout || place == 0 && Model.TopButtons.Length == 0)));
    }

    private DarkenButton CreateButton(SceneObject row, ButtonInfo info, bool isMain)
    {
        var (text, action) = ActionOf(info.Type);
        var isSell = info.Type == ButtonType.Sell;
        var button = isSell ? ItemPages.AddSellButton(row, $"{text}") : ItemPages.AddButton(row, $"{info.OverrideText ?? text}", isMain);
        button.Object.Name = $"{info.Type}";
        button.Setup(_ =>
        {
            var relic = Model.CurrentRelic!;
            if (info.Type is not (ButtonType.PowerUp or ButtonType.Sell))
            {
                info.OverrideCallback?.Invoke(relic);
                if (info.SuppressDefaultCallback && info.Type != ButtonType.SelectRelic) return;
            }
            action(relic);
        });
        return button;
    }

    private (LocalizedString Text, Action<Profile.Relic> Action) ActionOf(ButtonType type) => type switch
    {
        ButtonType.Swap => (SWAP_TEXT, OnSwapPressed),
        ButtonType.PowerUp => (POWERUP_TEXT, OnPowerUpPressed),
        ButtonType.Sell => (SELL_TEXT, OnSellPressed),
        ButtonType.Equip => (EQUIP_TEXT, OnEquipPressed),
        ButtonType.Unequip => (UNEQUIP_TEXT, OnUnequipPressed),
        ButtonType.DefenseSwap => (SWAP_TEXT, OnDefenseSwapPressed),
        ButtonType.DefenseEquip => (EQUIP_TEXT, OnDefenseEquipPressed),
        ButtonType.DefenseUnequip => (UNEQUIP_TEXT, OnDefenseUnequipPressed),
        _ => (LocalizedButtonStrings.SELECT, OnSelectRelicPressed),
    };

    private void UpdateAllButtons(Profile.Relic relic)
    {
        foreach (var (type, button) in _buttons)
        {
            if (type == ButtonType.Sell) button.Object.Need<CurrencyLabel>().Setup(0, relic.ConfigRelic.SellCurrency, relic.Sell, hideIfZero: false);
            else button.Disabled = type switch
            {
                // The team has a single slot for gambits.
                ButtonType.Swap => relic.EquipType == EquipType.Gambit,
                ButtonType.PowerUp => relic.Level >= relic.ConfigRelic.LevelMax,
                ButtonType.Equip or ButtonType.DefenseEquip => relic.RelicId == Model.RelicToSwapOut?.RelicId,
                ButtonType.Unequip => PositionInTeam(relic) < 0,
                ButtonType.DefenseSwap or ButtonType.DefenseUnequip => Player.GuildWarDefenderTeamInfo?.IsRelicEquipped(relic) != true,
                _ => false,
            };
        }
    }

    private void OnSwapPressed(Profile.Relic relic)
    {
        Model.RemoveFromStack = true;
        // The screen changes the default team.
        (UIPreferences.Instance.DefaultTeamGroupIndex, UIPreferences.Instance.DefaultTeamIndex) = (Model.TeamGroupIndex, Model.TeamIndex);
        SceneManager.Instance.PushScene(new TeamCardSwapModel(TeamCardSwapModel.SwapMode.Relic, PositionInTeam(relic), relic.RelicId)
        {
            Helper = Model.Helper, Scrolls = Model.Scrolls, SituationProvider = Model.SituationProvider, PvpActivity = Model.PvpActivity,
        });
    }

    private static void OnPowerUpPressed(Profile.Relic relic) => SceneManager.Instance.PushScene(HeroPowerupModel.ModelWithRelic(relic));

    private void OnSellPressed(Profile.Relic relic)
    {
        Action leave = () => Model.RemoveFromStack = true;
        SceneManager.Instance.PushScene(relic.EquipType == EquipType.Gambit
            ? SellSelectionModel.ModelWithGambit(relic, leave)
            : SellSelectionModel.ModelWithRelic(relic, leave));
    }

    private void OnEquipPressed(Profile.Relic relic)
    {
        var (group, team, position) = (Model.TeamGroupIndex, Model.TeamIndex, Model.TeamPosition);
        if (PositionInTeam(relic) is >= 0 and var previousPosition)
        {
            if (Model.RelicToSwapOut is { } replaced) Teams.EquipRelic(group, team, previousPosition, replaced);
            else Teams.UnequipRelic(group, team, previousPosition);
        }
        Teams.EquipRelic(group, team, position, relic);
        StartRoutine(PopAfter(Teams.SyncServerIfNeeded()?.Blocking($"{EQUIPPING}")));
    }

    private void OnUnequipPressed(Profile.Relic relic)
    {
        Teams.UnequipRelic(Model.TeamGroupIndex, Model.TeamIndex, PositionInTeam(relic));
        StartRoutine(PopAfter(Teams.SyncServerIfNeeded()?.Blocking($"{UNEQUIPPING}")));
    }

    /// <summary>The callback of the button hands the relic to the screen that asked for one.</summary>
    private static void OnSelectRelicPressed(Profile.Relic relic) => SceneManager.Instance.PopScene();

    // --- Defenders in guild wars

    private void OnDefenseSwapPressed(Profile.Relic relic)
    {
        // The player may have turned to another relic than the one that was opened.
        var position = DefenderLists.SlotOf(relic.RelicId, DefenderLists.OfPlayer().Relics);
        var selection = TeamAddHeroSelectionSceneModel.ModelForDefenseTeamRelicEquip(position);
        selection.RelicSelectedCallback = _ => Model.RemoveFromStack = true;
        SceneManager.Instance.PushScene(selection);
    }

    private void OnDefenseEquipPressed(Profile.Relic relic)
    {
        var defenders = DefenderLists.OfPlayer();
        TeamUtil.PutInPlace(defenders.Relics, DefensePosition, relic.RelicId);
        StartRoutine(PopAfter(defenders.Save($"{EQUIPPING}")));
    }

    private void OnDefenseUnequipPressed(Profile.Relic relic)
    {
        var defenders = DefenderLists.OfPlayer();
        if (defenders.Relics.IndexOf(relic.RelicId) is >= 0 and var position) defenders.Relics[position] = ProfileConstants.EmptyString;
        StartRoutine(PopAfter(defenders.Save($"{UNEQUIPPING}")));
    }

    private int DefensePosition => Math.Max(0, Model.DefenseTeamPosition);

    /// <summary>Closes the screen when the server has the change.</summary>
    /// <param name="saving">Null if there is nothing to send.</param>
    private static IEnumerator PopAfter(IEnumerator? saving)
    {
        if (saving is not null) yield return saving;
        SceneManager.Instance.PopScene();
    }
}
