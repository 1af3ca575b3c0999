namespace QV.Config;

public partial class Mission
{
    /// <summary>Whether the one who plays may start it.</summary>
    public bool IsUnlocked() => _data.Circumstances.Player is { } player && IsUnlocked(player);

    /// <summary>Whether a player may start it: its event runs, the rank is reached, and the missions before it are cleared.</summary>
    public bool IsUnlocked(Profile.Player player) => DungeonQuest is { } quest ? IsOpen(quest.Gate2, player) && IsNext(quest, player)
        : Region is { } region && IsOpen(region.World!.Gate2, player) && (IsClearedBy(player) || IsNext(region, player));

    public bool PlayerClearedMission() => _data.Circumstances.Player is { } player && IsClearedBy(player);

    /// <summary>Cleared with three stars.</summary>
    public bool PlayerMasteredMission() => _data.Circumstances.Player is { } player && StarCount(player) == 3;

    public bool IsClearedBy(Profile.Player player) => player.CompletedMissionMoves?.ContainsKey(MissionId) == true;

    /// <summary>For few moves there are more of them, up to 3. None while it is not cleared.</summary>
    public int StarCount(Profile.Player player) => player.CompletedMissionMoves?.TryGetValue(MissionId, out var moves) != true ? 0
        : moves <= ThreeStarMoveAmount ? 3
        : moves <= TwoStarMoveAmount ? 2 : 1;

    /// <summary>Whether raid tickets can finish it without a battle.</summary>
    public bool RaidTicketEligible => !string.IsNullOrEmpty(RaidTicketId) && _data.Currencies.ContainsKey(RaidTicketId) && RaidTicketAmount > 0;

    public bool HasPurchasableBattleCurrency() => OfferFor(CostCurrency.Currency) is not null;
    public bool HasPurchasableRaidTicket() => OfferFor(CostCurrency.RaidTicket) is not null;

    /// <summary>What the player can buy if he is short of what the mission takes. Null if nothing is on sale.</summary>
    public CardOffer? OfferFor(CostCurrency cost) =>
        (cost == CostCurrency.RaidTicket ? RaidTicketCardOfferId : CurrencyCardOfferId) is { Length: > 0 } id ? _data.CardOffers.GetValueOrDefault(id)?.FirstValidStepUpCardOffer : null;

    private bool IsOpen(Gate2? gate, Profile.Player player) => gate is null
        || (_data.GetEventInfo(gate, unionPhases: false)?.Phase is EventPhase.NonEvent or EventPhase.Main && player.GetRankUnlockInfo(gate).RankUnlock == RankUnlock.Available);

    private bool IsNext(DungeonQuest quest, Profile.Player player) => quest.Availability switch
    {
        MissionAvailability.All => true,
        MissionAvailability.Sequential => IndexInRegion == 0 || Before(_data.DungeonQuestMissionIdsLookup[quest.DungeonQuestId].MissionIds)?.IsClearedBy(player) == true,
        _ => false,
    };

    /// <summary>The first mission of a region follows the last one of the region before it.</summary>
    private bool IsNext(Region region, Profile.Player player) => IndexInRegion > 0
        ? Before(_data.RegionMissionIdsLookup[region.RegionId].MissionIds)?.IsClearedBy(player) == true
        : IndexInRegion == 0 && (region.IndexInWorld == 0 || region.PrevRegion?.LastMission?.IsClearedBy(player) == true);

    private Mission? Before(List<string> siblings) => IndexInRegion > 0 ? _data.Missions.GetValueOrDefault(siblings[IndexInRegion - 1]) : null;
}
