using QV.Content;

namespace QV.Tests;

public sealed class MissionVarietyTests
{
    /// <summary>Players would see the same picture twice in a row: before the battle, or as the last and the first wave.</summary>
    [Fact]
    public void Missions_in_the_same_place_look_different_from_the_one_before()
    {
        var book = Book.Write();
        var (data, rules) = (book.Data, book.Rules);
        data.Setup();
        var alike = from region in Campaign.Regions
                    let ids = data.RegionMissionIdsLookup[region].MissionIds
                    from pair in ids.Zip(ids.Skip(1))
                    where data.Missions[pair.First].EnvironmentAssetId == data.Missions[pair.Second].EnvironmentAssetId
                    where PreviewOf(pair.First) == PreviewOf(pair.Second) || WaveOf(pair.First, ^1) == WaveOf(pair.Second, 0)
                    select pair;
        Assert.Empty(alike);

        string PreviewOf(string id)
        {
            var header = data.Templates[data.Missions[id].SoloBattlePrepHeaderTemplateIds![0]];
            return FiguresOf(header.Find(static symbol => symbol.SymbolId == "enemies")!.Replacement.Split(' '));
        }

        string WaveOf(string id, Index wave) => FiguresOf(rules.Missions[id].Waves[wave].Enemies.Select(static enemy => enemy.EnemyId));
        string FiguresOf(IEnumerable<string> enemies) => string.Join(' ', enemies.Select(enemy => data.Enemies[enemy].HeroAssetId));
    }
}
