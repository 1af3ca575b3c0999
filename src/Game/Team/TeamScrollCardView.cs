using QV.Config;

namespace QV;

/// <summary>The scrolls that are taken into a battle.</summary>
public sealed class TeamScrollCardView : TeamGearRow
{
    /// <summary>The scroll that the player has pressed, or null for a free place; and the slot.</summary>
    public event Action<string?, int>? ScrollCardPressed;

    private static readonly LocalizedString SCROLL_LOCK_BODY_FORMAT = LocalizedString.Create("SCROLL_LOCK_BODY_FORMAT", "Keep playing Vantorial and reach Rank {0:N0} to unlock Scrolls.");

    protected override int? RankOf(int index) => ConfigManager.Data.ScrollUnlockRanks is { } ranks && index < ranks.Count ? ranks[index] : null;
    protected override LocalizedString LockedBody(int index) => SCROLL_LOCK_BODY_FORMAT;

    public void LoadWithScrolls(List<Scroll> scrolls)
    {
        for (var i = 0; i < Slots.Count; i++)
        {
            var (slot, scroll) = (i, scrolls.ElementAtOrDefault(i));
            Show(slot, scroll?.IconAssetId, () => ScrollCardPressed?.Invoke(scroll?.ScrollId, slot));
        }
    }
}
