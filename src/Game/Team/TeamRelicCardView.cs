using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The slots of a team for relics, and behind them those for gambits.</summary>
public sealed class TeamRelicCardView : TeamGearRow, IStaticLocalizer
{
    private static readonly LocalizedString RELIC_LOCK_TITLE_FORMAT = LocalizedString.Create("RELIC_LOCK_TITLE_FORMAT", "UNLOCKS AT RANK {0:N0}");
    private static readonly LocalizedString RELIC_LOCK_BODY_FORMAT = LocalizedString.Create("RELIC_LOCK_BODY_FORMAT",
        "Keep playing Vantorial and reach Rank {0:N0} to unlock this Relic slot.");
    private static readonly LocalizedString GAMBIT_LOCK_BODY_FORMAT = LocalizedString.Create("GAMBIT_LOCK_BODY_FORMAT",
        "Keep playing Vantorial and reach Rank {0:N0} to unlock this Gambit slot.");

    /// <summary>Whether the relics are those of defenders, who get all slots at any rank, but no gambit.</summary>
    private bool _isOfDefenders;

    /// <summary>Whether to leave out gambits, since they can't be exchanged with relics.</summary>
    [Set] public bool HidesGambits { get; init; }

    /// <summary>Gets the pressed relic, or null for an empty slot, and the slot's index.</summary>
    public event Action<string?, int>? RelicCardPressed, RelicCardLongPressed;

    private static List<int> RelicRanks => ConfigManager.Data.RelicUnlockRanks ?? [];
    private List<int> GambitRanks =>
        _isOfDefenders || HidesGambits || ConfigManager.Data.Settings.HideGambits ? [] : ConfigManager.Data.GambitUnlockRanks ?? [];

    protected override int? RankOf(int index) => index < RelicRanks.Count ? _isOfDefenders ? 0 : RelicRanks[index]
        : index - RelicRanks.Count < GambitRanks.Count ? GambitRanks[index - RelicRanks.Count] : null;

    protected override (LocalizedString Title, LocalizedString Body) LockedTexts(int index) =>
        (RELIC_LOCK_TITLE_FORMAT, index < RelicRanks.Count ? RELIC_LOCK_BODY_FORMAT : GAMBIT_LOCK_BODY_FORMAT);

    /// <param name="battle">The battle that the team is for, if any.</param>
    /// <param name="isLocked">Whether the player doesn't have the team yet.</param>
    public void LoadWithTeam(Team team, Player player, ISituationProvider? battle = null, bool isLocked = false)
    {
        _isOfDefenders = team.DefenderTeam;
        if (!isLocked)
        {
            LoadWithRelics(team.GetRelics(player.Relics ?? []), player, battle);
            return;
        }
        NameSlots();
        DisableButtons(player.NextRankForMaxTeamIncrease()?.Level ?? 0);
    }

    /// <param name="relics">By slot, null for an empty one.</param>
    /// <inheritdoc cref="LoadWithTeam"/>
    public void LoadWithRelics(IReadOnlyList<Profile.Relic?> relics, Player player, ISituationProvider? battle = null)
    {
        NameSlots();
        for (var i = 0; i < Slots.Count; i++)
        {
            var (slot, relic) = (i, relics.ElementAtOrDefault(i));
            // Only relics can be exchanged with a long press, since gambits have a single slot.
            Action? longPress = slot < RelicRanks.Count ? () => RelicCardLongPressed?.Invoke(relic?.RelicId, slot) : null;
            Show(player, slot, isTaken: relic is not null, () => RelicCardPressed?.Invoke(relic?.RelicId, slot), longPress);
            if (relic is null) continue;
            var (card, isUsed) = (Slots[i].Taken.Need<RelicCard>(), battle.HasUsed(relic));
            card.Setup(relic, this, showScrim: isUsed || !relic.ConfigRelic.AppliesTo(battle));
            card.Mark(isUsed ? $"{LocalizedCardStrings.TEAM_ADD_HERO_EXHAUSTED}" : null);
        }
    }

    /// <summary>Removes all listeners.</summary>
    public void Recycle() => (RelicCardPressed, RelicCardLongPressed) = (null, null);

    private void NameSlots()
    {
        foreach (var (index, slot) in Slots.Index())
            foreach (var text in slot.KindTexts) text.Text = $"{(index < RelicRanks.Count ? LocalizedCardStrings.RELIC : LocalizedCardStrings.GAMBIT)}";
    }
}
