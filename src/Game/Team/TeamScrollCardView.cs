using QV.Config;

namespace QV;

/// <summary>The selected scrolls for a battle.</summary>
public sealed class TeamScrollCardView : TeamGearRow, IStaticLocalizer
{
    private static readonly LocalizedString SCROLL_LOCK_TITLE_FORMAT = LocalizedString.Create("SCROLL_LOCK_TITLE_FORMAT", "UNLOCKS AT RANK {0:N0}");
    private static readonly LocalizedString SCROLL_LOCK_BODY_FORMAT = LocalizedString.Create("SCROLL_LOCK_BODY_FORMAT",
        "Keep playing Vantorial and reach Rank {0:N0} to unlock Scrolls.");

    /// <summary>Gets the pressed scroll, or null for an empty slot, and the slot's index.</summary>
    public event Action<string?, int>? ScrollCardPressed;

    protected override int? RankOf(int index) => ConfigManager.Data.ScrollUnlockRanks is { } ranks && index < ranks.Count ? ranks[index] : null;
    protected override (LocalizedString Title, LocalizedString Body) LockedTexts(int index) => (SCROLL_LOCK_TITLE_FORMAT, SCROLL_LOCK_BODY_FORMAT);

    public void LoadWithScrolls(List<Scroll> scrolls, Profile.Player player)
    {
        for (var i = 0; i < Slots.Count; i++)
        {
            var (slot, scroll) = (i, scrolls.ElementAtOrDefault(i));
            Show(player, slot, isTaken: scroll is not null, () => ScrollCardPressed?.Invoke(scroll?.ScrollId, slot));
            if (scroll is not null)
                Slots[i].Taken.Need<ScrollCard>().Setup(scroll, this, player.Scrolls?.GetValueOrDefault(scroll.ScrollId) ?? 0, showScrim: false);
        }
    }
}
