using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Places for gear, of which later ones open with the player's rank.</summary>
public abstract class TeamGearRow : Component
{
    private const int Never = int.MaxValue;

    [Set] public required List<TeamSlot> Slots { get; init; }

    /// <summary>The ranks, from 0, at which the places open.</summary>
    protected abstract List<int>? UnlockRanks { get; }

    /// <summary>Of a team that isn't there yet nothing can be changed.</summary>
    /// <param name="level">The rank, from 0, at which it comes.</param>
    public void DisableButtons(int level)
    {
        for (var i = 0; i < Slots.Count; i++) Slots[i].Show(TeamSlot.State.Locked, RankText(Math.Max(level, RankOf(i))));
    }

    /// <param name="iconAssetId">Null for a free place.</param>
    protected void Show(int index, string? iconAssetId, Action press, Action? longPress = null)
    {
        var slot = Slots[index];
        var isLocked = RankOf(index) > (ProfileManager.Player!.Stats?.Level ?? 0);
        slot.Show(isLocked ? TeamSlot.State.Locked : iconAssetId is null ? TeamSlot.State.Free : TeamSlot.State.Taken, RankText(RankOf(index)), isLocked || iconAssetId is null ? null : ConfigManager.Data.Assets.GetValueOrDefault(iconAssetId));
        slot.SetupPresses(press, longPress);
    }

    private int RankOf(int index) => UnlockRanks is { } ranks && index < ranks.Count ? ranks[index] : Never;

    private static string RankText(int rank) => rank == Never ? "" : LocalizedCardStrings.RANK_FORMAT.Format(rank + 1);
}
