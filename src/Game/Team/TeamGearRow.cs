using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Slots for gear. Later ones are unlocked by the player's rank.</summary>
public abstract class TeamGearRow : Component
{
    private static readonly LocalizedString RELIC_LOCK_TITLE_FORMAT = LocalizedString.Create("RELIC_LOCK_TITLE_FORMAT", "UNLOCKS AT RANK {0:N0}");

    [Set] public required List<TeamSlot> Slots { get; init; }

    /// <summary>Returns the rank, from 0, that unlocks a slot. Null for slots that the configuration doesn't have.</summary>
    protected abstract int? RankOf(int index);

    /// <summary>Explains a locked slot. The text gets its rank.</summary>
    protected abstract LocalizedString LockedBody(int index);

    /// <summary>Shows the slots of a team that the player doesn't have yet.</summary>
    /// <param name="level">The rank, from 0, that unlocks the team.</param>
    public void DisableButtons(int level)
    {
        for (var i = 0; i < Slots.Count; i++)
        {
            Slots[i].Object.Active = RankOf(i) is not null;
            Slots[i].Show(TeamSlot.State.Locked, RankText(Math.Max(level, RankOf(i) ?? 0)));
        }
    }

    /// <param name="iconAssetId">Null for a free slot.</param>
    /// <param name="isUseless">Whether the item has no effect in the next battle.</param>
    protected void Show(int index, string? iconAssetId, Action press, Action? longPress = null, bool isUseless = false)
    {
        var slot = Slots[index];
        slot.Object.Active = RankOf(index) is not null;
        if (RankOf(index) is not { } rank) return;
        if (rank > (ProfileManager.Player!.Stats?.Level ?? 0))
        {
            slot.Show(TeamSlot.State.Locked, RankText(rank));
            slot.Button.Enabled = true;
            slot.SetupPresses(() => Explain(index, rank + 1));
            return;
        }
        slot.Show(iconAssetId is null ? TeamSlot.State.Free : TeamSlot.State.Taken, icon: iconAssetId is null ? null : ConfigManager.Data.Assets.GetValueOrDefault(iconAssetId), isDark: isUseless);
        slot.SetupPresses(press, longPress);
    }

    private void Explain(int index, int rank) => ModalManager.Instance.PushModal(AlertViewModalModel.OneChoice(
        RELIC_LOCK_TITLE_FORMAT.Format(rank), LockedBody(index).Format(rank), $"{LocalizedButtonStrings.OK_UPPERCASE}", static _ => ModalManager.Instance.PopModal()));

    private static string RankText(int rank) => LocalizedCardStrings.RANK_FORMAT.Format(rank + 1);
}
