using QV.Config;

namespace QV.Profile;

/// <summary>What a player can see and use. Ranks and levels in conditions count from 1; 0 means no limit.</summary>
public partial class Player
{
    public bool UnlockedJoinGuild => GetRankUnlock(0, Data.GuildSettings.UnlockRank, 0) == RankUnlock.Available;

    public bool UnlockedCreateGuild => GetRankUnlock(0, Data.GuildSettings.CreateRank, 0) == RankUnlock.Available;

    public bool ClearsSkinConditions => new GateContext(Live, Data).Allows(Data.SkinSettings.SkinGate);

    public RankUnlock GetRankUnlock(int showRank, int unlockRank, int hideRank) => Unlock(Level + 1, showRank, unlockRank, hideRank);

    public RankUnlock GetVipLevelUnlock(int showVipLevel, int unlockVipLevel, int hideVipLevel) =>
        Unlock(VipLevel + 1, showVipLevel, unlockVipLevel, hideVipLevel);

    /// <summary>Uses the first rank condition.</summary>
    public RankUnlockInfo GetRankUnlockInfo(Gate2 gates) => gates.Find(gate => gate.Rank is not null)?.Rank is { } gate
        ? new(GetRankUnlock(gate.Show, gate.Unlock, gate.Hide), gate.Show, gate.Unlock, gate.Hide)
        : default;

    /// <summary>Uses the first condition on the subscription's level.</summary>
    public RankUnlockInfo GetVipLevelUnlockInfo(Gate2 gates) => gates.Find(gate => gate.VipSubscription is not null)?.VipSubscription is { } gate
        ? new(GetVipLevelUnlock(gate.Show, gate.Unlock, gate.Hide), gate.Show, gate.Unlock, gate.Hide)
        : default;

    /// <summary>Whether the player can use what is shown under this condition. What is reserved for subscribers needs an active subscription.</summary>
    public bool CanUse(Gate2? gate) => new GateContext(this, Data, ForUnlock: true).Allows(gate) && (!gate.IsVipExclusive() || VipInfo?.IsStatusActive == true);

    private static RankUnlock Unlock(int rank, int show, int unlock, int hide) =>
        (show > 0 && rank < show) || (hide > 0 && rank >= hide) ? RankUnlock.Hidden
        : unlock > 0 && rank < unlock ? RankUnlock.Locked
        : RankUnlock.Available;
}
