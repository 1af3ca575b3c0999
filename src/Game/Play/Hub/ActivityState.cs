using QV.Config;

namespace QV;

/// <summary>The state of an activity's condition for the player. Activities for VIPs also check the VIP level.</summary>
public sealed class ActivityState
{
    public RankUnlockInfo Rank { get; }
    public RankUnlockInfo Vip { get; }

    /// <summary>Null if no event is active.</summary>
    public EventInfo? Event { get; }

    public bool IsVipExclusive { get; }
    public bool IsVipAvailable { get; }

    public ActivityState(Gate2? gate)
    {
        gate ??= new() { NoOp = new() };
        (Rank, Vip, Event) = (UnlockUtils.GetRankUnlockInfo(gate), UnlockUtils.GetVipLevelUnlockInfo(gate), UnlockUtils.GetEventInfo(gate, unionPhases: false));
        IsVipExclusive = UnlockUtils.IsVipExclusive(gate);
        IsVipAvailable = !IsVipExclusive || Vip.RankUnlock == RankUnlock.Available && ProfileManager.Player.VipInfo is { IsStatusActive: true };
    }

    public EventPhase? Phase => Event?.Phase;
    public bool IsVipHidden => Vip.RankUnlock == RankUnlock.Hidden;
    public bool IsAvailable => Rank.RankUnlock == RankUnlock.Available && IsVipAvailable;
    public bool IsHidden => Rank.RankUnlock == RankUnlock.Hidden && (!IsVipExclusive || IsVipHidden);
    public bool IsLocked => IsVipExclusive ? !IsVipAvailable : Rank.RankUnlock == RankUnlock.Locked;
    public bool IsTotemHidden => Event is null || IsHidden || IsVipHidden;
    public bool IsTotemActive => Phase is EventPhase.NonEvent or EventPhase.Main && IsAvailable;
}
