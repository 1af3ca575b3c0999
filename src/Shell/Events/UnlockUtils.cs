using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>
/// Decides what is visible, unlocked and active now, by the current configuration. Uses the signed-in player unless
/// another one is passed.
/// </summary>
public static class UnlockUtils
{
    private static Data Data => ConfigManager.Data;

    /// <summary>Whether a condition is met. Null is always met.</summary>
    public static bool HandleGate(Gate2? gate, bool forUnlock, Player? player = null) =>
        new GateContext(player ?? ProfileManager.Player, Data, forUnlock).Allows(gate);

    // --- Events

    /// <summary>Returns the first of the events that is active now, or null.</summary>
    public static EventInfo? GetEventInfo(List<string> eventIds, EventPhases eventPhases, bool unionPhases) =>
        Data.GetEventInfo(eventIds, eventPhases, unionPhases);

    public static EventInfo? GetEventInfo(Gate2 gates, bool unionPhases) => Data.GetEventInfo(gates, unionPhases);

    public static List<string> GetEventIds(Gate2 gates) => [.. Data.FirstEvent(gates)?.Id ?? []];

    /// <summary>
    /// Returns when the result can change next: the maximum time without events, the minimum time if no change is
    /// expected.
    /// </summary>
    public static DateTime FindForwardEvent(List<string> eventIds, EventPhases eventPhases, bool unionPhases) =>
        Data.FindForwardEvent(eventIds, eventPhases, unionPhases);

    public static DateTime FindForwardEvent(Gate2 gates, bool unionPhases) => Data.FindForwardEvent(gates, unionPhases);

    /// <summary>Creates the info for something with its own start and end, such as a match.</summary>
    public static EventInfo EventInfoWithRanges(DateTimeUTC? start, DateTimeUTC? end)
    {
        if (start is null || end is null) return new() { StartTime = DateTime.MinValue, EndTime = DateTime.MinValue };
        var (from, to, now) = (start.ToDateTime(), end.ToDateTime(), Data.Context.Now);
        return new()
        {
            Phase = now <= from ? EventPhase.Preview : now <= to ? EventPhase.Main : EventPhase.Recap,
            StartTime = from, EndTime = to, MainStartTime = from, MainEndTime = to,
        };
    }

    // --- Ranks, and levels of the subscription

    public static RankUnlock GetRankUnlock(int showRank, int unlockRank, int hideRank, Player? player = null) =>
        (player ?? ProfileManager.Player).GetRankUnlock(showRank, unlockRank, hideRank);

    public static RankUnlock GetVipLevelUnlock(int showVipLevel, int unlockVipLevel, int hideVipLevel, Player? player = null) =>
        (player ?? ProfileManager.Player).GetVipLevelUnlock(showVipLevel, unlockVipLevel, hideVipLevel);

    public static RankUnlockInfo GetRankUnlockInfo(Gate2 gates, Player? player = null) => (player ?? ProfileManager.Player).GetRankUnlockInfo(gates);

    public static RankUnlockInfo GetVipLevelUnlockInfo(Gate2 gates, Player? player = null) => (player ?? ProfileManager.Player).GetVipLevelUnlockInfo(gates);

    public static bool IsVipExclusive(Gate2? gate) => gate.IsVipExclusive();

    /// <summary>Supports views that use the conditions from before gates.</summary>
    public static bool GetShowConditionUnlock_Deprecated(ShowCondition showCondition)
    {
        var player = ProfileManager.Player;
        var isLeader = player.GuildBasicInfo?.MemberType == GuildMemberType.Leader;
        var isLinked = player.BasicInfo?.IsLinkedToTheQuorvik ?? false;
        var isActive = player.VipInfo?.Active ?? false;
        return showCondition switch
        {
            ShowCondition.InGuild => player.InGuild,
            ShowCondition.NotInGuild => !player.InGuild,
            ShowCondition.GuildLeader => player.InGuild && isLeader,
            ShowCondition.NotGuildLeader => player.InGuild && !isLeader,
            ShowCondition.VIPActive => isActive,
            ShowCondition.NotVIPActive => !isActive,
            ShowCondition.NeverLinkedTheQuorvik => !isLinked && !Data.TheQuorvikSettings.HideAllButtons,
            ShowCondition.HasLinkedTheQuorvik => isLinked && !Data.TheQuorvikSettings.HideAllButtons,
            ShowCondition.Never => false,
            _ => true,
        };
    }
}
