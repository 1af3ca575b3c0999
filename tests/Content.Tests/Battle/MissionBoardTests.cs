using QV.Config;
using QV.Content;

namespace QV.Tests;

public class MissionBoardTests
{
    private readonly Data _data = Book.Write().Data;

    public MissionBoardTests() => _data.Setup();

    [Fact]
    public void Every_mission_has_a_board_with_moves()
    {
        foreach (var mission in _data.Missions.Values) Assert.True(new BoardSwapController(new(Load(mission))).FillPlayableBoard());
    }

    [Fact]
    public void A_mission_can_bring_gems_of_its_own()
    {
        var family = _data.GemFamilies["toys"] = new("toys", "");
        family.AddGemType(new() { GemTypeId = "top", Affinity = AffinityID.Fire, Rank = 1, RequiredMatchCount = 3 });
        var overridden = Load(new() { OverrideDefaultGemFamily = "toys", AffinityPercentageInitial = [1], AffinityPercentageGeneral = [1] });
        Assert.Equal((family, true), (overridden.DefaultGemFamily, overridden.Rules.WillUpgrade(AffinityID.Fire, 3)));

        var usual = Load(_data.Missions.Values.First());
        Assert.Equal((_data.Board.DefaultGemFamily, false), (usual.DefaultGemFamily, usual.Rules.WillUpgrade(AffinityID.Fire, 3)));
    }

    private BoardConfig Load(Mission mission) => BoardConfig.LoadForMission(_data, mission, new(() => 0), new Random(1));
}
