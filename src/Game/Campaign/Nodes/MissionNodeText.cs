using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it with the values of a mission, such as "{cost} for {xp.gained} XP".</summary>
public sealed class MissionNodeText : MissionNodeElement
{
    private static readonly string[] Names =
    [
        "name", "details", "cost", "currency.display", "raidticket.amount", "raidticket.display", "firstvictory.reward.amount", "firstvictory.reward.display",
        "twostar.movement", "threestar.movement", "xp.gained",
        "currency.card.cost.amount", "currency.card.cost.display", "currency.card.product.amount",
        "raidticket.card.cost.amount", "raidticket.card.cost.display", "raidticket.card.product.amount",
    ];

    private NamedFormat? _format;

    public override void Setup(Mission mission, AssetLoader? loader, Component source)
    {
        _format ??= new(Object.Need<Label>(), Names);
        _format.Fill(nameof(MissionNodeText), () =>
        {
            var first = mission.Featured(Mission.FeaturedRewardCategory.FirstVictory).FirstOrDefault();
            var (currency, ticket) = (mission.OfferFor(Mission.CostCurrency.Currency), mission.OfferFor(Mission.CostCurrency.RaidTicket));
            return
            [
                mission.Display.ToString(), mission.Details?.ToString() ?? "", mission.CurrencyCost, NameOf(mission.CurrencyId), mission.RaidTicketAmount,
                NameOf(mission.RaidTicketId), first.Type == LootItemType.Nothing ? 0 : first.Amount, first.Id is null ? "" : NameOf(first.Type, first.Id),
                mission.TwoStarMoveAmount, mission.ThreeStarMoveAmount, mission.PlayerXpGained,
                currency?.CurrencyCost ?? 0, NameOf(currency?.CurrencyId), currency?.ProductAmount ?? 0,
                ticket?.CurrencyCost ?? 0, NameOf(ticket?.CurrencyId), ticket?.ProductAmount ?? 0,
            ];
        });
    }

    private static string NameOf(string? currency) =>
        string.IsNullOrEmpty(currency) ? "" : Data.Currencies.GetValueOrDefault(currency)?.Display.ToString() ?? "";

    private static string NameOf(LootItemType type, string id) => type switch
    {
        LootItemType.Catalyst => $"{Data.Catalysts[id].Display}",
        LootItemType.Currency => $"{Data.Currencies[id].Display}",
        LootItemType.Hero => $"{Data.Heroes[id].Display}",
        LootItemType.Gift => $"{Data.Gifts[id].Display}",
        LootItemType.Relic => $"{Data.Relics[id].Display}",
        LootItemType.Scroll => $"{Data.Scrolls[id].Display}",
        LootItemType.Crate => $"{Data.Crates[id].Display}",
        LootItemType.InboxCampaign => $"{Data.InboxCampaigns[id].Display}",
        LootItemType.Skin => $"{Data.Skins[id].Display}",
        _ => "",
    };
}
