using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Announces the first relic, scroll or gambit of a team, whichever comes next.</summary>
public sealed class NextSlotSign : Component, IStaticLocalizer
{
    private static readonly LocalizedString NEXT_SLOT_RANK_FORMAT = LocalizedString.Create("NEXT_SLOT_RANK_FORMAT", "At rank {0:N0}");
    private static readonly LocalizedString NEXT_SLOT_RELIC = LocalizedString.Create("NEXT_SLOT_RELIC", "A place for your first relic");
    private static readonly LocalizedString NEXT_SLOT_SCROLL = LocalizedString.Create("NEXT_SLOT_SCROLL", "A place for your first scroll");
    private static readonly LocalizedString NEXT_SLOT_GAMBIT = LocalizedString.Create("NEXT_SLOT_GAMBIT", "A place for your first gambit");

    [Set] public required Image Icon { get; init; }
    [Set] public required Label RankText { get; init; }
    [Set] public required Label Promise { get; init; }

    [Set] public required Picture Relic { get; init; }
    [Set] public required Picture Scroll { get; init; }
    [Set] public required Picture Gambit { get; init; }

    /// <summary>Whether the player's rank gives teams no slots for relics, scrolls and gambits yet.</summary>
    public static bool HasNoSlots(Player player) =>
        FirstRanks().All(rank => rank is null || rank > LevelOf(player));

    /// <summary>Hides the sign if the player already has slots of all kinds.</summary>
    public void Setup(Player player)
    {
        var kinds = FirstRanks().Zip<int?, (Picture Icon, LocalizedString Promise)>(
            [(Relic, NEXT_SLOT_RELIC), (Scroll, NEXT_SLOT_SCROLL), (Gambit, NEXT_SLOT_GAMBIT)]);
        var (rank, kind) = kinds.Where(kind => kind.First > LevelOf(player)).MinBy(static kind => kind.First);
        Object.Active = rank is not null;
        if (rank is null) return;
        Icon.Picture = kind.Icon;
        RankText.Text = NEXT_SLOT_RANK_FORMAT.Format(rank + 1);
        Promise.Text = $"{kind.Promise}";
    }

    /// <summary>Returns the ranks, from 0, of the first slot for a relic, a scroll and a gambit. Null for kinds that the configuration doesn't have.</summary>
    private static int?[] FirstRanks()
    {
        var data = ConfigManager.Data;
        return [First(data.RelicUnlockRanks), First(data.ScrollUnlockRanks), data.Settings.HideGambits ? null : First(data.GambitUnlockRanks)];

        static int? First(List<int>? ranks) => ranks is [var first, ..] ? first : null;
    }

    private static int LevelOf(Player player) => player.Stats?.Level ?? 0;
}
