using QV.Config;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Sells the energy that the player lacks for an attack on a raid boss.</summary>
public sealed class BattleEnergyPotionPurchasePopupView : Component, IStaticLocalizer
{
    private static readonly LocalizedString
        RAID_BOSS_DETAILS_BUY_FORMAT = LocalizedString.Create("RAID_BOSS_DETAILS_BUY_FORMAT", "BUY {0}?"),
        RAID_BOSS_BUY_ENERGY_FORMAT = LocalizedString.Create("RAID_BOSS_BUY_ENERGY_FORMAT", "The attack takes {0:N0} {1}.");

    /// <summary>The boss that the player wants to attack.</summary>
    [Set] public required RaidBossInstanceView Boss { get; init; }

    [Set] public required Label NeedText { get; init; }
    [Set] public required GenericCardSmall Card { get; init; }
    [Set] public required Label PurchaseText { get; init; }
    [Set] public required DarkenButton Button { get; init; }
    [Set] public required Label CurrencyCostText { get; init; }
    [Set] public required AsyncImage CardOfferCurrencyImage { get; init; }

    /// <param name="cost">What the attack takes.</param>
    /// <returns>Answered if the player buys the energy and can pay for it.</returns>
    public static ModalAnswer<bool> Show(RaidBoss boss, CardOffer offer, int cost)
    {
        var energy = boss.ConfigRaidBoss!.DerivedAttackCurrency!;
        return new(confirm => new GenericPrefabModel("RaidBossBattleEnergyPotionPurchaseModal")
        {
            TitleText = RAID_BOSS_DETAILS_BUY_FORMAT.Format($"{energy.Display}".ToCapitals()), Prefab = "raidBosses/buyEnergy", BottomPaddingHeight = 14,
            ConfigureCB = (content, _) => content.Need<BattleEnergyPotionPurchasePopupView>().Setup(boss, energy, cost, offer, confirm),
        }.OpenByButton());
    }

    private void Setup(RaidBoss boss, Currency energy, int cost, CardOffer offer, Action<bool> confirm)
    {
        Boss.Setup(boss, null, boss.RaidBossActivity?.ListHeaderTemplateIds ?? []);
        NeedText.Text = RAID_BOSS_BUY_ENERGY_FORMAT.Format(cost, energy.NameOf(cost));
        Card.Setup(CardUtil.KeyForLoot(offer.ProductType, offer.ProductId, offer.ProductAmount), tappable: false);
        PurchaseText.Text = $"{offer.Description}";
        CurrencyCostText.Text = Util.Format("{0:N0}", offer.CurrencyCost);
        CardOfferCurrencyImage.Setup(ConfigManager.Data.Currencies[offer.CurrencyId].Asset);
        Button.Setup(_ =>
        {
            ModalManager.Instance.PopModal();
            if (PlayerUtils.Has(offer.CurrencyId, offer.CurrencyCost)) confirm(true);
            else PlayerUtils.ShowCurrencyPurchase(ConfigManager.Data.Currencies[offer.CurrencyId], Scene.RaidBossDetails, NeedText.Text);
        });
    }
}
