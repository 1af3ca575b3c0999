using QV.Profile;

namespace QV;

/// <summary>The relics of a team.</summary>
public sealed class TeamRelicCardView : TeamGearRow
{
    /// <summary>The relic that the player has pressed, or null for a free place; and the slot.</summary>
    public event Action<string?, int>? RelicCardPressed, RelicCardLongPressed;

    protected override List<int>? UnlockRanks => ConfigManager.Data.RelicUnlockRanks;

    public void LoadWithTeam(Team team, Player player)
    {
        for (var i = 0; i < Slots.Count; i++)
        {
            var (slot, relic) = (i, team.GetRelicAt(i, player.Relics ?? []));
            Show(slot, relic?.ConfigRelic.IconAssetId, () => RelicCardPressed?.Invoke(relic?.RelicId, slot), () => RelicCardLongPressed?.Invoke(relic?.RelicId, slot));
        }
    }
}
