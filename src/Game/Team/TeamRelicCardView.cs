using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>The slots of a team for relics, and behind them those for gambits.</summary>
public sealed class TeamRelicCardView : TeamGearRow
{
    /// <summary>Gets the pressed relic, or null for an empty slot, and the slot's index.</summary>
    public event Action<string?, int>? RelicCardPressed, RelicCardLongPressed;

    private static readonly LocalizedString
        RELIC_LOCK_BODY_FORMAT = LocalizedString.Create("RELIC_LOCK_BODY_FORMAT", "Keep playing Vantorial and reach Rank {0:N0} to unlock this Relic slot."),
        GAMBIT_LOCK_BODY_FORMAT = LocalizedString.Create("GAMBIT_LOCK_BODY_FORMAT", "Keep playing Vantorial and reach Rank {0:N0} to unlock this Gambit slot.");

    private static List<int> RelicRanks => ConfigManager.Data.RelicUnlockRanks ?? [];

    protected override int? RankOf(int index) =>
        index < RelicRanks.Count ? RelicRanks[index] : ConfigManager.Data.GambitUnlockRanks is { } ranks && index - RelicRanks.Count < ranks.Count ? ranks[index - RelicRanks.Count] : null;

    protected override LocalizedString LockedBody(int index) => index < RelicRanks.Count ? RELIC_LOCK_BODY_FORMAT : GAMBIT_LOCK_BODY_FORMAT;

    /// <param name="battle">The battle that the team is for, if any.</param>
    public void LoadWithTeam(Team team, Player player, ISituationProvider? battle = null)
    {
        for (var i = 0; i < Slots.Count; i++)
        {
            var (slot, relic) = (i, team.GetRelicAt(i, player.Relics ?? []));
            // Only relics can be exchanged with a long press, since gambits have a single slot.
            Action? longPress = slot < RelicRanks.Count ? () => RelicCardLongPressed?.Invoke(relic?.RelicId, slot) : null;
            Show(slot, relic?.ConfigRelic.IconAssetId, () => RelicCardPressed?.Invoke(relic?.RelicId, slot), longPress, isUseless: relic is not null && IsUseless(relic, battle));
        }
    }

    private static bool IsUseless(Profile.Relic relic, ISituationProvider? battle) =>
        battle is not null && (battle.HasUsed(relic) || !Situation.SkillAppliesToSituations(relic.ConfigRelic.GearSituation?.SituationIds, battle.GetAttackerSituationIds()));
}
