using QV.Content;

namespace QV.Tests;

public sealed class MissionAffinityTests
{
    /// <summary>Players choose their team by this affinity, and the gems that beat it fall more often.</summary>
    [Fact]
    public void Missions_have_the_affinity_of_most_of_their_enemies()
    {
        var book = Book.Write();
        book.Data.Setup();
        var wrong = from region in Campaign.Regions
                    from id in book.Data.RegionMissionIdsLookup[region].MissionIds
                    let enemies = book.Rules.Missions[id].Waves.SelectMany(static wave => wave.Enemies)
                        .CountBy(enemy => book.Data.Enemies[enemy.EnemyId].AffinityId).ToDictionary()
                    where enemies.GetValueOrDefault(book.Data.Missions[id].AffinityId) < enemies.Values.Max()
                    select id;
        Assert.Empty(wrong);
    }
}
