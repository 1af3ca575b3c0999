using QV.Config;
using QV.Content;

namespace QV.Tests;

/// <summary>Checks that players don't see the same picture twice in a row.</summary>
public sealed class MissionVarietyTests
{
    private readonly Book _book = Book.Write();

    private Data Data => _book.Data;

    /// <summary>The missions of each region and each dungeon, in the order in which they are played.</summary>
    private IEnumerable<List<string>> Series => Data.RegionMissionIdsLookup.Values.Select(static region => region.MissionIds)
        .Concat(Data.DungeonQuestMissionIdsLookup.Values.Select(static dungeon => dungeon.MissionIds));

    [Fact]
    public void No_wave_looks_like_the_one_before() =>
        Assert.Empty(Repeated(id => _book.Rules.Missions[id].Waves.Select(static wave => wave.Enemies.Select(static enemy => enemy.EnemyId))));

    [Fact]
    public void No_preview_looks_like_the_one_before()
    {
        Assert.Empty(Repeated(id => [PreviewOf(id).Split(' ')]));

        string PreviewOf(string id) =>
            Data.Templates[Data.Missions[id].SoloBattlePrepHeaderTemplateIds![0]].Find(static symbol => symbol.SymbolId == "enemies")!.Replacement;
    }

    /// <summary>Returns the missions that show the same figures in the same place as what was shown before.</summary>
    private IEnumerable<string> Repeated(Func<string, IEnumerable<IEnumerable<string>>> enemiesOf) =>
        from ids in Series
        let shown = ids.SelectMany(id => enemiesOf(id).Select(enemies => (Id: id, Look: LookOf(id, enemies))))
        from pair in shown.Zip(shown.Skip(1))
        where pair.First.Look == pair.Second.Look
        select pair.Second.Id;

    private string LookOf(string id, IEnumerable<string> enemies) =>
        string.Join(' ', [Data.Missions[id].EnvironmentAssetId, .. enemies.Select(enemy => Data.Enemies[enemy].HeroAssetId)]);
}
