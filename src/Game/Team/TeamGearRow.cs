using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Slots for gear. Later ones are unlocked by the player's rank.</summary>
public abstract class TeamGearRow : Component
{
    /// <summary>Each slot has to hold a relic, a gambit or a scroll. Slots that the configuration doesn't have are hidden.</summary>
    [Set] public required List<TeamSlot> Slots { get; init; }

    /// <summary>Whether to hide all locked slots except the one that unlocks next.</summary>
    [Set] public bool HidesLaterLocks { get; init; }

    /// <summary>Returns the rank, from 0, that unlocks a slot. Null for slots that the configuration doesn't have.</summary>
    protected abstract int? RankOf(int index);

    /// <summary>Explains a locked slot. Both texts get its rank.</summary>
    protected abstract (LocalizedString Title, LocalizedString Body) LockedTexts(int index);

    /// <summary>Shows the slots of a team that the player doesn't have yet.</summary>
    /// <param name="level">The rank, from 0, that unlocks the team.</param>
    public void DisableButtons(int level)
    {
        for (var i = 0; i < Slots.Count; i++)
        {
            Slots[i].Object.Active = IsShown(i, ProfileManager.Player);
            Slots[i].ShowLocked(RankText(Math.Max(level, RankOf(i) ?? 0)), canPress: false);
        }
    }

    /// <param name="player">The owner of the team. Only the signed-in player can press free and locked slots.</param>
    /// <param name="isTaken">Whether the slot's card is set up.</param>
    protected void Show(Player player, int index, bool isTaken, Action press, Action? longPress = null)
    {
        var (slot, isYou) = (Slots[index], ProfileManager.IsYou(player));
        slot.Object.Active = IsShown(index, player);
        if (RankOf(index) is not { } rank) return;
        if (rank > LevelOf(player))
        {
            slot.ShowLocked(RankText(rank), canPress: isYou);
            slot.SetupPresses(() => OnLockedButtonPressed(index, rank + 1));
            return;
        }
        if (isTaken) slot.ShowTaken();
        else slot.ShowFree(canFill: isYou);
        slot.SetupPresses(press, longPress);
    }

    private static int LevelOf(Player player) => player.Stats?.Level ?? 0;

    private bool IsShown(int index, Player player)
    {
        if (RankOf(index) is not { } rank) return false;
        var level = LevelOf(player);
        return !HidesLaterLocks || rank <= level || rank == Slots.Select((_, slot) => RankOf(slot)).Where(other => other > level).Min();
    }

    private void OnLockedButtonPressed(int index, int rank)
    {
        var (title, body) = LockedTexts(index);
        var sign = AlertViewModalModel.OneChoice(title.Format(rank), body.Format(rank), $"{LocalizedButtonStrings.OK_UPPERCASE}",
            static _ => ModalManager.Instance.PopModal());
        sign.Greets = true;
        ModalManager.Instance.PushModal(sign);
    }

    private static string RankText(int rank) => LocalizedCardStrings.RANK_FORMAT.Format(rank + 1);
}
