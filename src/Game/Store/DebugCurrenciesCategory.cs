using QV.Config;
using QV.Protocol.Debug;

namespace QV;

public sealed class DebugCurrenciesCategory : DebugCategory
{
    public override DebugCategoryOrder Order => DebugCategoryOrder.Currencies;

    protected override void SetupLayout()
    {
        var (data, settings) = (ConfigManager.Data, ConfigManager.Data.Settings);
        AddCategoryButton("IAP & Currencies 💸");
        foreach (var (text, amount) in new[] { ("100", 100), ("1k", 1000), ("5k", 5000), ("100k", 100_000) })
            AddButton($"Give {text} Gems 💎", () => new GiveCurrencyRequest(settings.HardCurrencyId, amount));
        AddGift("Give Gems 💎", settings.HardCurrencyId);
        AddButton("Max Currencies 💵", static () => new MaxOutCurrenciesRequest(), showConfirmation: true);
        AddButton("Deplete Stamina ⚡", static () => new DepleteStaminaRequest(), showConfirmation: true);
        AddGift("Give Stamina ⚡", settings.StaminaCurrencyId, "100");
        foreach (var amount in new[] { 100, 500, 1000 })
            AddButton($"Give {amount} XP ✨", () => new GiveCurrencyRequest(settings.XpCurrencyId, amount));
        AddGift("Give XP ✨", settings.XpCurrencyId);
        // This game has neither, so these buttons give horn calls and paper masks, which have no other button.
        AddGift("Give Mana 🌟", "raid_horns");
        AddGift("Give Ascension Coins 🪙", "masks");
        AddButton("Reset Purchase History ☠", static () => new ResetPurchaseHistoryRequest());
        AddReset("Reset Currencies ☠", LootItemType.Currency);
        AddButton("Reset TPG Currencies ☠", static () => new ResetCurrenciesRequest([LootItemType.Currency])
        {
            ItemIds = new() { [LootItemType.Currency] = FindRaidBossPoints() },
        });
        AddReset("Reset Catalysts ☠", LootItemType.Catalyst);
        AddReset("Reset Scrolls ☠", LootItemType.Scroll);
        AddReset("Reset Relics ☠", LootItemType.Relic);
        AddReset("Reset Gifts ☠", LootItemType.Gift);
        AddReset("Reset Full Inventory ☠", LootItemType.Currency, LootItemType.Catalyst, LootItemType.Scroll, LootItemType.Relic, LootItemType.Gift);
        AddButton("Reset Subscription Offers History ☠", static () => new ResetSubscriptionOfferHistoryRequest());
        AddButton("Test IAP", static () => ModalManager.Instance.PushModal(DebugIAPModal.CreateModel()));
        AddGift("Give Gold 🥇", settings.GoldCurrencyId, "500000");
        AddGift("Give Honor 🔰", settings.HonorPointsCurrencyId, "10000");
        foreach (var (id, currency) in data.Currencies)
            if (id.Contains("dust", StringComparison.OrdinalIgnoreCase)) AddGift($"Give {id} ({currency.Display}) 🔮", id, "1000");
    }

    private void AddGift(string text, string currency, string initialAmount = "") =>
        AddInputFieldAndButton(text, initialAmount, amount => Send(new GiveCurrencyRequest(currency, amount)));

    private void AddReset(string text, params LootItemType[] types) => AddButton(text, () => new ResetCurrenciesRequest([.. types]));

    /// <summary>Returns the currencies that count points against raid bosses.</summary>
    private static HashSet<string> FindRaidBossPoints()
    {
        var data = ConfigManager.Data;
        return [.. data.RaidBossActivities.Values.SelectMany(activity => new[]
        {
            activity.HsmPointsCurrencyId, activity.HsmGuildPointsCurrencyId, activity.HsmAllTimePointsCurrencyId, activity.HsmAllTimeGuildPointsCurrencyId,
            data.Leaderboards.GetValueOrDefault(activity.HsmLeaderboardId ?? "")?.PointCurrencyId,
            data.Leaderboards.GetValueOrDefault(activity.HsmAllTimeLeaderboardId ?? "")?.PointCurrencyId,
            data.GuildLeaderboards.GetValueOrDefault(activity.HsmGuildLeaderboardId ?? "")?.PointCurrencyId,
            data.GuildLeaderboards.GetValueOrDefault(activity.HsmAllTimeGuildLeaderboardId ?? "")?.PointCurrencyId,
        }).Where(static id => !string.IsNullOrEmpty(id)).Select(static id => id!)];
    }
}
