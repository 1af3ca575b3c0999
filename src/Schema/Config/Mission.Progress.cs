namespace QV.Config;

public partial class Mission
{
    /// <summary>Whether the signed-in player can start the mission.</summary>
    public bool IsUnlocked() => _data.Context.Player is { } player && IsUnlocked(player);

    /// <summary>Whether a player can start the mission: its event is active, the rank is reached, and the previous missions are completed.</summary>
    public bool IsUnlocked(Profile.Player player) => DungeonQuest is { } quest ? _data.IsOpen(quest.Gate2, player) && IsNext(quest, player)
        : Region is { } region && _data.IsOpen(region.World!.Gate2, player) && (IsClearedBy(player) || IsNext(region, player));

    public bool PlayerClearedMission() => _data.Context.Player is { } player && IsClearedBy(player);

    /// <summary>Whether the mission was completed with three stars.</summary>
    public bool PlayerMasteredMission() => _data.Context.Player is { } player && StarCount(player) == 3;

    public bool IsClearedBy(Profile.Player player) => player.CompletedMissionMoves?.ContainsKey(MissionId) == true;

    /// <summary>Whether the player has completed a mission that can be played only once.</summary>
    public bool IsOverFor(Profile.Player player) => NonReplayable && IsClearedBy(player);

    /// <summary>Returns the stars that the player has earned: up to 3, depending on the number of moves; 0 if not completed.</summary>
    public int StarCount(Profile.Player player) => player.CompletedMissionMoves?.TryGetValue(MissionId, out var moves) != true ? 0
        : moves <= ThreeStarMoveAmount ? 3
        : moves <= TwoStarMoveAmount ? 2 : 1;

    /// <summary>Whether the mission can be skipped with raid tickets.</summary>
    public bool RaidTicketEligible => !string.IsNullOrEmpty(RaidTicketId) && _data.Currencies.ContainsKey(RaidTicketId) && RaidTicketAmount > 0;

    public bool HasPurchasableBattleCurrency() => OfferFor(CostCurrency.Currency) is { AvailableInventory: > 0 };
    public bool HasPurchasableRaidTicket() => OfferFor(CostCurrency.RaidTicket) is { AvailableInventory: > 0 };

    /// <summary>What the player can buy if he is short of what the mission takes. Null if nothing is on sale.</summary>
    public CardOffer? OfferFor(CostCurrency cost) =>
        (cost == CostCurrency.RaidTicket ? RaidTicketCardOfferId : CurrencyCardOfferId) is { Length: > 0 } id
            ? _data.CardOffers.GetValueOrDefault(id)?.FirstValidStepUpCardOffer
            : null;

    private bool IsNext(DungeonQuest quest, Profile.Player player) => quest.Availability switch
    {
        MissionAvailability.All => true,
        MissionAvailability.Sequential =>
            IndexInRegion == 0 || Before(_data.DungeonQuestMissionIdsLookup[quest.DungeonQuestId].MissionIds)?.IsClearedBy(player) == true,
        _ => false,
    };

    /// <summary>The first mission of a region requires the last one of the previous region.</summary>
    private bool IsNext(Region region, Profile.Player player) => IndexInRegion > 0
        ? Before(_data.RegionMissionIdsLookup[region.RegionId].MissionIds)?.IsClearedBy(player) == true
        : IndexInRegion == 0 && (region.IndexInWorld == 0 || region.PrevRegion?.LastMission?.IsClearedBy(player) == true);

    private Mission? Before(List<string> siblings) => IndexInRegion > 0 ? _data.Missions.GetValueOrDefault(siblings[IndexInRegion - 1]) : null;
}
