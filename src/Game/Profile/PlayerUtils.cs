using QV.Config;
using QV.Protocol;
using QV.Server;

namespace QV;

/// <summary>Checks the requirements of a mission. Informs the player of what is missing, and offers it if it can be bought.</summary>
public sealed class PlayerUtils : IStaticLocalizer
{
    public static readonly LocalizedString INSUFFICIENT_CURRENCY_FORMAT = LocalizedString.Create("INSUFFICIENT_CURRENCY_FORMAT", "INSUFFICIENT {0}");

    private static readonly LocalizedString
        NEED_MORE_CURRENCY_FOR_MISSION_FORMAT = LocalizedString.Create("NEED_MORE_CURRENCY_FOR_MISSION_FORMAT", "You need {0} {1} to enter this mission."),
        NEED_MORE_CURRENCY_TO_LOOT_FORMAT = LocalizedString.Create("NEED_MORE_CURRENCY_TO_LOOT_FORMAT", "You need {0} {1} to loot this mission."),
        NEED_MORE_CURRENCY_TO_DISPATCH_FORMAT = LocalizedString.Create("NEED_MORE_CURRENCY_TO_DISPATCH_FORMAT",
            "You need {0} {1} to dispatch ally onto this mission."),
        MISSION_CLOSED_TITLE = LocalizedString.Create("MISSION_CLOSED_TITLE", "Mission closed"),
        PURCHASE_MORE_PROMPT_FORMAT = LocalizedString.Create("PURCHASE_MORE_PROMPT_FORMAT", "Do you want to purchase more {0}?"),
        EXCEED_MAX_RELICS_TITLE = LocalizedString.Create("EXCEED_MAX_RELICS_TITLE", "Relic Inventory Full"),
        EXCEED_MAX_RELICS_BODY = LocalizedString.Create("EXCEED_MAX_RELICS_BODY",
            "Your inventory of relics is full. Before you can enter battle, reduce the number of relics you own by selling them or sacrificing them to power "
                + "up other relics."),
        YES = LocalizedString.CreateString("YES"),
        NO = LocalizedString.CreateString("NO");

    /// <summary>The name of the offer for missing currency in analytics.</summary>
    private const string PurchaseOfferName = "AlertViewModal_ModalController_Insuff_Stamina";

    private static Data Data => ConfigManager.Data;
    private static Profile.Player Player => ProfileManager.Player;

    /// <summary>Checks whether the player can enter a mission. If not, explains why, and sells what is missing.</summary>
    /// <param name="allow">Called if the player can enter the mission.</param>
    public static void EnterMissionFlowIfAllowed(string missionId, Scene fromScene, Action allow)
    {
        var mission = Data.Missions[missionId];
        if (mission.IsOverFor(Player)) TellThatClosed(mission);
        else if (CanPay(mission, Mission.CostCurrency.Currency, fromScene) && HasRoom(missionId, fromScene)) allow();
    }

    /// <summary>Like <see cref="EnterMissionFlowIfAllowed"/>, for missions on maps, which check the inventory first, and sell currency directly.</summary>
    /// <inheritdoc cref="EnterMissionFlowIfAllowed"/>
    public static void EnterRegionMissionFlowIfAllowed(string missionId, Scene fromScene, Action allow)
    {
        if (HasRoom(missionId, fromScene) && CanPayOrBuy(Data.Missions[missionId], Mission.CostCurrency.Currency, fromScene)) allow();
    }

    /// <summary>Like <see cref="EnterMissionFlowIfAllowed"/>, for ally missions.</summary>
    /// <inheritdoc cref="EnterMissionFlowIfAllowed"/>
    public static void EnterAllyMissionFlowIfAllowed(string missionId, Scene fromScene, Action allow)
    {
        var mission = Data.AllyMissions[missionId];
        // Only stamina recharges for these missions.
        if (Has(mission.CostCurrencyId, mission.CostCurrencyAmount, mission.CostCurrencyId == Data.Settings.StaminaCurrencyId ? null : 0))
        {
            if (HasRoom(missionId, fromScene)) allow();
            return;
        }
        var currency = Data.Currencies[mission.CostCurrencyId];
        var cost = mission.CostCurrencyAmount;
        ShowCurrencyPurchase(currency, fromScene, NEED_MORE_CURRENCY_TO_DISPATCH_FORMAT.Format(cost, currency.NameOf(cost)));
    }

    /// <summary>Finishes a mission with raid tickets, without a battle.</summary>
    public static void EnterMissionLootFlowIfAllowed(string missionId, Scene fromScene) =>
        FinishIf(missionId, fromScene, static (mission, kind, from) => CanPay(mission, kind, from, NEED_MORE_CURRENCY_TO_LOOT_FORMAT));

    /// <summary>Like <see cref="EnterMissionLootFlowIfAllowed"/>, for missions on maps, which sell missing currency directly.</summary>
    public static void EnterRegionMissionLootFlowIfAllowed(string missionId, Scene fromScene) => FinishIf(missionId, fromScene, CanPayOrBuy);

    /// <summary>Offers to open the store for a currency that the player lacks.</summary>
    /// <param name="nonPurchaseableString">The message for currencies that can't be bought.</param>
    public static void ShowCurrencyPurchase(Currency currency, Scene fromScene, string nonPurchaseableString)
    {
        var name = $"{currency.Display}";
        var title = INSUFFICIENT_CURRENCY_FORMAT.Format(name.ToCapitals());
        if (StoreOf(currency.CurrencyId) is not { } store)
        {
            AlertViewModalModel.Tell(title, nonPurchaseableString, OkText);
            return;
        }
        AlertViewModalModel.Ask(title, PURCHASE_MORE_PROMPT_FORMAT.Format(name), $"{NO}", $"{YES}").Then(SceneManager.Instance, isWanted =>
        {
            if (isWanted && NavigationUtil.ModelForSceneLocation(store, fromScene) is { } model) NavigationUtil.Open(model);
        });
        Analytics.Instance.ScreenView(PurchaseOfferName, "", "");
    }

    /// <summary>Whether the player can always buy more of a currency.</summary>
    internal static bool IsPurchaseable(string currencyId) => Player.Currencies?.GetValueOrDefault(currencyId) is { IsPurchaseable: true };

    private static string OkText => $"{LocalizedButtonStrings.OK_UPPERCASE}";

    private static void FinishIf(string missionId, Scene fromScene, Func<Mission, Mission.CostCurrency, Scene, bool> canPay)
    {
        var mission = Data.Missions[missionId];
        // Its event may have ended since the screen was opened.
        if (!mission.IsUnlocked()) TellThatClosed(mission);
        else if (canPay(mission, Mission.CostCurrency.RaidTicket, fromScene) && canPay(mission, Mission.CostCurrency.Currency, fromScene))
            SceneManager.Instance.PushScene(new MissionSuccessSceneModel(ThriftServer.Instance.Send(new RaidTicketMissionRequest(missionId)), missionId));
    }

    private static void TellThatClosed(Mission mission) =>
        AlertViewModalModel.Tell($"{MISSION_CLOSED_TITLE}", ServerTexts.MissionClosed.Format($"{mission.Display}"), OkText);

    /// <summary>Checks the balance as the client knows it.</summary>
    /// <param name="rechargeLimit">Recharges only count up to this amount. By default, that is the maximum.</param>
    internal static bool Has(string currencyId, long amount, long? rechargeLimit = null) =>
        amount <= 0 || (Player.GetCurrency(currencyId) is { } purse && purse.GetEstimatedAmountNow(rechargeLimit ?? purse.Max) >= amount);

    private static string? StoreOf(string currencyId) =>
        currencyId == Data.Settings.StaminaCurrencyId ? "Store/Stamina" : currencyId == Data.Settings.HardCurrencyId ? "Store/Gem" : null;

    private static bool CanPay(Mission mission, Mission.CostCurrency kind, Scene fromScene) =>
        CanPay(mission, kind, fromScene, NEED_MORE_CURRENCY_FOR_MISSION_FORMAT);

    private static bool CanPay(Mission mission, Mission.CostCurrency kind, Scene fromScene, LocalizedString missing)
    {
        var (id, cost) = mission.CostIn(kind);
        if (Has(id, cost)) return true;
        var currency = Data.Currencies[id];
        ShowCurrencyPurchase(currency, fromScene, missing.Format(cost, currency.NameOf(cost)));
        return false;
    }

    private static bool CanPayOrBuy(Mission mission, Mission.CostCurrency kind, Scene fromScene)
    {
        var (id, cost) = mission.CostIn(kind);
        if (Has(id, cost) || mission.OfferFor(kind) is null) return CanPay(mission, kind, fromScene);
        MissionCurrencyPurchaseModal.Show(mission, kind);
        return false;
    }

    /// <summary>Returns whether the inventory has room for rewards; informs the player if not.</summary>
    internal static bool HasRoom(string missionId, Scene fromScene)
    {
        if (Player.Heroes?.Count > Player.Stats?.MaxHeroes)
        {
            HeroMaxModel.Open(HeroMaxModel.Reason.OverCapacity, fromScene, missionId);
            return false;
        }
        if ((Player.Relics?.Count ?? 0) <= Data.Settings.MaxRelics) return true;
        AlertViewModalModel.Tell($"{EXCEED_MAX_RELICS_TITLE}", $"{EXCEED_MAX_RELICS_BODY}", OkText);
        return false;
    }
}
