using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Offers to finish a mastered mission with raid tickets, or says how to master it.</summary>
public sealed class QuickLootBanner : Component, IUpdate, IStaticLocalizer
{
    private static readonly LocalizedString
        RAID_TICKET_EXPLAIN = LocalizedString.Create("RAID_TICKET_EXPLAIN", "Finish this mission in {0} attacks or less to master it and enable Quick Loot"),
        RAID_TICKET_MASTERED_MISSION =
            LocalizedString.Create("RAID_TICKET_MASTERED_MISSION", "Use Quick Loot to instantly earn rewards from any mission you've mastered");

    private const float HopPause = 5, HopSeconds = 0.3f, HopHeight = 9, FlightSeconds = 0.25f;

    private Mission? _mission;
    private double _nextHop;
    private Vector2? _trunkPlace;

    [Set] public required DarkenButton RaidButton { get; init; }
    [Set] public required Label RaidTicketExplanationText { get; init; }
    [Set] public required Label RaidTicketCurrencyText { get; init; }

    /// <summary>The pictures of the tickets: beside the player's amount, and on the button.</summary>
    [Set] public required List<AsyncImage> RaidTicketImages { get; init; }

    /// <summary>The prices on the button: tickets, and what a battle costs.</summary>
    [Set] public required Label TicketCost { get; init; }
    [Set] public required Label BattleCost { get; init; }
    [Set] public required AsyncImage BattleCostImage { get; init; }

    /// <summary>The trunk while the button can be pressed, and otherwise.</summary>
    [Set] public required SceneObject OpenTrunk { get; init; }
    [Set] public required SceneObject ClosedTrunk { get; init; }

    /// <summary>The ticket that flies into the trunk.</summary>
    [Set] public required SceneObject PaidTicket { get; init; }

    public void Setup(Mission mission, Action loot)
    {
        _mission = mission;
        RaidTicketExplanationText.Text = mission.PlayerMasteredMission()
            ? $"{RAID_TICKET_MASTERED_MISSION}"
            : RAID_TICKET_EXPLAIN.Format(mission.ThreeStarMoveAmount);
        var tickets = ConfigManager.Data.Currencies[mission.RaidTicketId];
        foreach (var image in RaidTicketImages) image.Setup(tickets.Asset);
        TicketCost.Text = Util.Format("{0:N0}", mission.RaidTicketAmount);
        BattleCost.Text = Util.Format("{0:N0}", mission.CurrencyCost);
        BattleCostImage.Setup(ConfigManager.Data.Currencies.GetValueOrDefault(mission.CurrencyId)?.Asset);
        RaidTicketCurrencyText.Object.GetOrAdd<TemplateAssetCurrencyText>().ShowBalance(tickets);
        RaidButton.Setup(_ => Pay(loot));
        _nextHop = World.Clock.Time + HopPause;
        Update();
    }

    /// <summary>Balances that recharge can reach the price while the banner is in view.</summary>
    public void Update()
    {
        if (_mission is null) return;
        var canLoot = CanLoot(_mission);
        RaidButton.Disabled = !canLoot;
        (OpenTrunk.Active, ClosedTrunk.Active) = (canLoot, !canLoot);
        if (World.Clock.Time < _nextHop) return;
        _nextHop = World.Clock.Time + HopPause;
        if (canLoot) Hop();
    }

    private void Hop()
    {
        var (rect, place) = (OpenTrunk.Rect, _trunkPlace ??= OpenTrunk.Rect.AnchoredPosition);
        OpenTrunk.Count(0, 1, HopSeconds, part => rect.AnchoredPosition = place + new Vector2(0, HopHeight * MathF.Sin(MathF.PI * part)));
    }

    private void Pay(Action loot)
    {
        if (PaidTicket.Active) return;
        var (rect, start) = (PaidTicket.Rect, PaidTicket.Rect.AnchoredPosition);
        PaidTicket.Active = true;
        rect.MoveTo(OpenTrunk.Rect.AnchoredPosition, FlightSeconds, Ease.InOut, then: () =>
        {
            (PaidTicket.Active, rect.AnchoredPosition) = (false, start);
            Hop();
            loot();
        });
    }

    /// <summary>A missing currency that is on sale doesn't disable the button, which then offers it.</summary>
    private static bool CanLoot(Mission mission) => mission.PlayerMasteredMission() && PlayerUtils.Has(mission.RaidTicketId, mission.RaidTicketAmount)
        && (PlayerUtils.Has(mission.CurrencyId, mission.CurrencyCost) || PlayerUtils.IsPurchaseable(mission.CurrencyId));
}
