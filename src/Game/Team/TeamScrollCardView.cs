using QV.Config;

namespace QV;

/// <summary>The selected scrolls for a battle.</summary>
public sealed class TeamScrollCardView : TeamGearRow
{
    /// <summary>Gets the pressed scroll, or null for an empty slot, and the slot's index.</summary>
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
