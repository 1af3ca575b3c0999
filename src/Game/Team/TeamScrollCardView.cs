using QV.Config;

namespace QV;

/// <summary>The scrolls that are taken into a battle.</summary>
public sealed class TeamScrollCardView : TeamGearRow
{
    /// <summary>The scroll that the player has pressed, or null for a free place; and the slot.</summary>
    public event Action<string?, int>? ScrollCardPressed;

    protected override List<int>? UnlockRanks => ConfigManager.Data.ScrollUnlockRanks;

    public void LoadWithScrolls(List<Scroll> scrolls)
    {
        for (var i = 0; i < Slots.Count; i++)
        {
            var (slot, scroll) = (i, scrolls.ElementAtOrDefault(i));
            Show(slot, scroll?.IconAssetId, () => ScrollCardPressed?.Invoke(scroll?.ScrollId, slot));
        }
    }
}
