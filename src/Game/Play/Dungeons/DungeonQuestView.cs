using QV.Config;

namespace QV;

/// <summary>A dungeon: its place on the map, and the head of its screen.</summary>
public sealed class DungeonQuestView() : ActivityView<DungeonQuest>("dungeonquest")
{
    protected override LocalizedString ClosedText => ActivityMapController.ACTIVITY_MAP_DUNGEON_CLOSED;
    protected override string IdOf(DungeonQuest model) => model.DungeonQuestId;
    protected override string DisplayOf(DungeonQuest model) => $"{model.Display}";
    protected override Gate2? GateOf(DungeonQuest model) => model.Gate2;

    protected override IEnumerable<ViewSymbol> OwnSymbols(DungeonQuest? model, ActivityState? state) =>
        [Text("rewarddisplay", model is null ? "" : $"{model.RewardDisplay}")];

    /// <summary>Includes the required rank if the rank is too low.</summary>
    protected override (string Format, DateTime? Until) Countdown(DungeonQuest model, ActivityState state)
    {
        var (format, until) = base.Countdown(model, state);
        if (state.Rank is { RankUnlock: RankUnlock.Locked, Unlock: > 0 and var rank })
            format += (format == "" ? "" : " - ") + ActivityMapController.ACTIVITY_MAP_UNLOCKS_RANK_FORMAT.Format(rank);
        return (format == "" ? $"{ActivityMapController.ACTIVITY_MAP_AVAILABLE}" : format, until);
    }
}
