using System.Collections;
using QV.Config;
using QV.Protocol;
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
    /// <param name="bought">Called after the purchase.</param>
    public static void Show(RaidBoss boss, int cost, Action bought)
    {
        var energy = boss.ConfigRaidBoss!.DerivedAttackCurrency!;
        new GenericPrefabModel("RaidBossBattleEnergyPotionPurchaseModal")
        {
            TitleText = RAID_BOSS_DETAILS_BUY_FORMAT.Format($"{energy.Display}".ToCapitals()), Prefab = "raidBosses/buyEnergy", BottomPaddingHeight = 14,
            ConfigureCB = (content, _) => content.Need<BattleEnergyPotionPurchasePopupView>().Setup(boss, energy, cost, boss.GetBattleEnergyOffer()!, bought),
        }.OpenByButton();
    }

    private void Setup(RaidBoss boss, Currency energy, int cost, CardOffer offer, Action bought)
    {
        Boss.Setup(boss, null, []);
        NeedText.Text = RAID_BOSS_BUY_ENERGY_FORMAT.Format(cost, energy.NameOf(cost));
        Card.Setup(CardUtil.KeyForLoot(offer.ProductType, offer.ProductId, offer.ProductAmount), tappable: false);
        PurchaseText.Text = $"{offer.Description}";
        CurrencyCostText.Text = Util.Format("{0:N0}", offer.CurrencyCost);
        CardOfferCurrencyImage.Setup(ConfigManager.Data.Currencies[offer.CurrencyId].Asset);
        Button.Setup(_ =>
        {
            if (PlayerUtils.Has(offer.CurrencyId, offer.CurrencyCost)) StartRoutine(Buy(boss, offer, bought));
            else
            {
                ModalManager.Instance.PopModal();
                PlayerUtils.ShowCurrencyPurchase(ConfigManager.Data.Currencies[offer.CurrencyId], Scene.RaidBossDetails, NeedText.Text);
            }
        });
    }

    private IEnumerator Buy(RaidBoss boss, CardOffer offer, Action bought)
    {
        Analytics.Instance.NavigationButtonPress($"{Scene.RaidBossDetails}", boss.AnalyticsSerializeRaidBossListEntry(), "BuyCard", offer.CardOfferId);
        var purchase = ThriftServer.Instance.SendWithErrors(new PurchaseOfferRequest(offer.CardOfferId, OfferType.Card));
        yield return purchase.Blocking();
        ModalManager.Instance.PopModal();
        if (purchase.Payload is null)
        {
            // This routine may end with the window.
            OffersManager.Instance.StartRoutine(OffersManager.ExplainRefusal(purchase.Error));
            yield break;
        }
        Analytics.Instance.PurchaseCardOffer(offer, $"{Scene.RaidBossDetails}|{boss.AnalyticsSerializeRaidBossListEntry()}");
        // The pack may be too small for the attack, which is tested again.
        bought();
    }
}
