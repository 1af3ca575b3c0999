using QV.Config;

namespace QV.Content;

/// <summary>The shapes of the board, and all gems.</summary>
public sealed class Gems : Chapter
{
    private const string Family = "default", PowerSwap = "power_swap", Cross = "cross", Middle = "from_the_middle", Pack = "templates/battle/gems";

    public override void Write()
    {
        Data.Board = Members.Complete(new Board
        {
            Columns = 7, Rows = 5, MinMovesForNewBoard = 3, AllowReciprocalMoves = true, HintTime = 5,
            MatchTilesMin = 3, MatchComboMin = 2, MatchTilesMultiplier = 0.25, MatchComboMultiplier = 0.25, MatchTeamUpMultiplier = 1,
            ExtraTimes = [2, 1.5, 1], TimeoutGracePeriod = 2, BonusShuffleGemIds = [IdOf("light", 1), IdOf("dark", 1)], DefaultGemFamilyId = Family, DefaultGemPackAsset = AssetOf(Pack), CollapseSearchShapeId = Middle,
            DelayBetweenCollapse = 0.2, CollapseDuration = 0.6,
            ComboTexts = ComboTexts(), CalloutVfx = [Crush(2), Crush(3), Crush(4)],
        });
        // List every tile, since tiles that are missing here would all come first.
        Data.BoardShapes[Middle] = new(Middle, new(0, 0),
        [
            .. from x in Enumerable.Range(0, Data.Board.Columns)
               from y in Enumerable.Range(0, Data.Board.Rows)
               orderby Math.Abs(2 * x + 1 - Data.Board.Columns) + Math.Abs(2 * y + 1 - Data.Board.Rows)
               select new BoardCoordinate(x, y),
        ]);
        Data.BoardShapes[Cross] = new(Cross, new(1, 1), [new(1, 1), new(0, 1), new(2, 1), new(1, 0), new(1, 2)]);
        Data.GemFamilies[Family] = new(Family, "");
        Data.GemMatchRules[PowerSwap] = new(PowerSwap, Text("Swap two power gems"), Config.MatchType.PowerSwap);

        foreach (var affinity in new[] { AffinityID.Fire, AffinityID.Earth, AffinityID.Water, AffinityID.Light, AffinityID.Dark, AffinityID.Health })
        {
            var name = affinity.ToString().ToLowerInvariant();
            Data.AttackVFXs[name] = new(name, AssetOf($"templates/effects/shots/{name}"));
            Gem(affinity, name, rank: 0, matched: 3, score: 0);
            Gem(affinity, name, rank: 1, matched: 4, score: 1.5);
            Gem(affinity, name, rank: 2, matched: 5, score: 2);
        }
    }

    /// <summary>The texts for combos, by the number of matches. The first entry is never shown, since one match is not a combo.</summary>
    private List<string> ComboTexts()
    {
        var nice = KeyOf("COMBO_TEXT_NICE", "NICE!");
        return
        [
            nice, nice, nice, KeyOf("COMBO_TEXT_LOVELY", "LOVELY!"), KeyOf("COMBO_TEXT_SPLENDID", "SPLENDID!"),
            KeyOf("COMBO_TEXT_BRAVO", "BRAVO!"), KeyOf("COMBO_TEXT_ENCORE", "ENCORE!"), KeyOf("COMBO_TEXT_OVATION", "OVATION!"),
        ];
    }

    /// <param name="groups">The number of groups that are cleared at once.</param>
    private string Crush(int groups)
    {
        var id = $"crush_{groups}";
        Data.CalloutVfx[id] = new(id, ConfigConstants.CalloutCategoryCrush, groups, AssetOf($"templates/effects/{id}"));
        return id;
    }

    /// <param name="matched">The length of the match that creates it.</param>
    private void Gem(AffinityID affinity, string name, int rank, int matched, double score)
    {
        var id = IdOf(name, rank);
        Data.GemTypes[id] = Members.Complete(new GemType
        {
            GemTypeId = id, FamilyId = Family, GemPackAssetId = Pack, GemPackKey = $"{name}_{rank + 1}", Affinity = affinity, Rank = rank, Direction = MoveDirection.Cardinal,
            MatchRules = rank > 0 ? [PowerSwap] : [], GemScore = score, ComboScore = rank, BonusUpgradeCount = rank, RequiredMatchCount = matched,
            CollapseShape = Cross, CollapseVFXAssetId = rank > 0 ? AssetOf("templates/battle/board/collapse") : "", AttackVfxId = name,
        });
    }

    private static string IdOf(string affinity, int rank) => $"gem_{affinity}_{rank + 1}";
}
