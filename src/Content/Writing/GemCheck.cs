using QV.Config;
using QV.Wire;

namespace QV.Content;

/// <summary>Finds battles whose board can't be filled: without gems, or with some that their gem family lacks. Others would stop at the first match.</summary>
internal static class GemCheck
{
    public static IEnumerable<string> Check(Data data)
    {
        var (board, lessons) = (data.Board, data.TutorialOverrides);
        if (board.ExtraTimes.Count == 0 || lessons.TutorialBoardExtraTimes.Count == 0)
            yield return "Board.ExtraTimes, TutorialOverrides.TutorialBoardExtraTimes: write [0] if matches add no time";
        if (lessons.TutorialGemCrushGemIds is { Length: > 0 } text && MatchBoard.ParseBoardString(text).Count is var gems && gems < board.Rows * board.Columns)
            yield return $"TutorialOverrides.TutorialGemCrushGemIds: it has {gems} gems for {board.Rows * board.Columns} tiles";
        foreach (var (place, record) in Members.Walk(data))
        {
            foreach (var member in (string[])[nameof(Mission.AffinityPercentageInitial), nameof(Mission.AffinityPercentageGeneral)])
            {
                if (record.Shape.IndexOf(member) < 0) continue;
                var affinities = ((List<double>)record[member]!).Index().Where(static weight => weight.Item > 0)
                    .Select(static weight => (AffinityID)(weight.Index + 1)).ToList();
                if (affinities.Count == 0) yield return $"{place}.{member}: the board needs gems";
                var family = FamilyOf(data, record);
                foreach (var affinity in affinities)
                    // The family of a battle has no parent.
                    if (family.MaxRank(affinity, 0, dfs: family) is null)
                        yield return $"{place}.{member}: there is no {affinity} gem in GemFamilies[{family.GemFamilyId}]";
            }
        }
    }

    private static GemFamily FamilyOf(Data data, Record battle)
    {
        const string Own = nameof(Mission.OverrideDefaultGemFamily);
        var id = battle.Shape.IndexOf(Own) < 0 ? null : (string?)battle[Own];
        return data.GemFamilies[string.IsNullOrEmpty(id) ? data.Board.DefaultGemFamilyId : id];
    }
}
