using QV;
using QV.Config;
using static QV.Config.AffinityID;

namespace Vantorial.Schema.Tests;

public class GemTests
{
    private readonly Data _data = new() { GemFamilies = [], Board = new() { Columns = 7, Rows = 9 } };

    /// <summary>Regular gems need 3, those of the first two ranks 4 and 5. Water has a third rank that needs no more than the second.</summary>
    [Theory]
    [InlineData(Fire, 1, "Fire1")]
    [InlineData(Fire, 3, null)]
    [InlineData(Water, 2, "Water2")]
    [InlineData(Dark, 0, null)]
    public void MaxRank_prefers_the_gem_with_the_shortest_match(AffinityID affinity, int rank, string? gem) =>
        Assert.Equal(gem, Gems().MaxRank(affinity, rank)?.GemTypeId);

    [Theory]
    [InlineData(Fire, 4, 0, "Fire1")]
    [InlineData(Fire, 9, 0, "Fire2")]
    [InlineData(Fire, 2, 0, null)]
    [InlineData(Fire, 4, 5, null)]
    [InlineData(Fire, int.MaxValue - 1, int.MaxValue, null)]
    [InlineData(Any, 5, 0, "Water3")]
    public void A_longer_match_creates_a_higher_gem(AffinityID affinity, int length, int least, string? gem) =>
        Assert.Equal(gem, Gems().MatchRankLength(affinity, length, least)?.GemTypeId);

    [Theory]
    [InlineData(4, 0, 1)]
    [InlineData(4, int.MaxValue, 0)]
    [InlineData(2, 0, 0)]
    public void A_match_that_creates_no_gem_has_the_rank_0(int length, int least, int rank)
    {
        var board = new Board();
        board.OverrideDefaultGemFamily(Gems());
        board.OverrideRequiredMatchCount(least);
        Assert.Equal(rank, board.GemRankForMatch(new Match(length), rankIncrementsLength: false));
    }

    [Fact]
    public void New_gems_are_basic_ones_of_the_boards_family()
    {
        var (family, other) = (Gems(), Gem(Dark, 2, 5));
        Assert.Null(_data.GetDefaultGemType());
        _data.DefaultGemFamily = family;
        Assert.Equal("Fire0", _data.GetDefaultGemType()!.GemTypeId);
        _data.AttackVFXs = new() { ["shot"] = new("shot", "") };
        _data.Assets = new() { ["pack"] = new("pack", "", "", AssetType.Prefab) };
        other.FamilyId = "gems";
        other.AttackVfxId = "shot";
        other.MatchRules = [];
        other.GemPackAssetId = "pack";
        other.Setup(_data);
        Assert.Equal(("Water0", "Dark2"), (other.GetBasicAffinity(Water).GemTypeId, other.GetBasicAffinity(Light).GemTypeId));
    }

    [Theory]
    [InlineData(0, "Fire1")]
    [InlineData(5, "Fire1")]
    [InlineData(15, "Fire2")]
    [InlineData(25, "Fire2")]
    public void MaxStoredValue_finds_the_gem_for_a_value(double value, string gem) => Assert.Equal(gem, Gems().MaxStoredValue(Fire, value)!.GemTypeId);

    [Fact]
    public void Searches_cover_the_children_and_the_parent_of_a_family()
    {
        var (grandparent, parent) = (Family("old"), Family("parent", "old"));
        var (child, sister) = (Family("child", "parent"), Family("sister", "parent"));
        grandparent.AddGemType(Gem(Dark, 1, 3));
        parent.AddGemType(Gem(Fire, 2, 3));
        sister.AddGemType(Gem(Fire, 1, 4));
        Assert.Equal("Fire1", child.MaxRank(Fire, 1)!.GemTypeId);
        Assert.Equal("Fire1", parent.MaxRank(Fire, 1)!.GemTypeId);
        Assert.Null(child.MaxRank(Dark, 1));
        Assert.Equal("Dark1", parent.MaxRank(Dark, 1)!.GemTypeId);
        Assert.Equal(3, child.RequiredMatchCount);

        // The search ends at the family of the battle's board.
        _data.DefaultGemFamily = sister;
        Assert.Equal(4, sister.RequiredMatchCount);
    }

    [Fact]
    public void Circular_gem_families_are_rejected()
    {
        Family("hen");
        Family("egg", "hen");
        _data.GemFamilies["hen"].ParentGemFamilyId = "egg";
        Assert.Throws<InvalidOperationException>(() => _data.GemFamilies["hen"].Setup(_data));
    }

    [Theory]
    [InlineData(5, 3, "4,3 5,3 6,3")]
    [InlineData(6, 3, "5,3 6,3")]
    [InlineData(0, 0, "0,0 1,0")]
    public void A_shape_is_clipped_to_the_board(int x, int y, string tiles)
    {
        var shape = new BoardShape("row", new(1, 0), [new(2, 0), new(0, 0), new(1, 0)]);
        shape.Setup(_data);
        var covered = new List<string>();
        foreach (var index in shape.MaskForBoard(new Grid(), new(x, y))) covered.Add($"{index % 7},{index / 7}");
        Assert.Equal(tiles, string.Join(' ', covered));
        Assert.Equal((1, 2, 0, 0),
            (shape.SortPriority(new(0, 0)), shape.SortPriority(new(1, 0)), shape.SortPriority(new(2, 0)), shape.SortPriority(new(5, 5))));
    }

    [Theory]
    [InlineData("", "usual pack")]
    [InlineData("other pack", "other pack")]
    public void Gems_without_a_pack_use_that_of_the_board(string own, string used)
    {
        foreach (var pack in (string[])["usual pack", "other pack"]) (_data.Assets ??= [])[pack] = new(pack, "", "", AssetType.Prefab);
        (_data.Board.DefaultGemPackAsset, _data.AttackVFXs) = ("usual pack", new() { ["shot"] = new("shot", "") });
        Family("gems");
        var gem = Gem(Fire, 0, 3);
        gem.GemPackAssetId = own;
        gem.FamilyId = "gems";
        gem.AttackVfxId = "shot";
        gem.MatchRules = [];
        gem.Setup(_data);
        Assert.Equal(used, gem.GemPackAsset.AssetId);
    }

    private GemFamily Gems()
    {
        var family = Family("gems");
        foreach (var affinity in (AffinityID[])[Fire, Water])
            for (var rank = 0; rank < 3; rank++) family.AddGemType(Gem(affinity, rank, 3 + rank));
        family.AddGemType(Gem(Water, 3, 5));
        return family;
    }

    private GemFamily Family(string id, string parent = "")
    {
        var family = _data.GemFamilies[id] = new(id, parent);
        family.Setup(_data);
        return family;
    }

    private static GemType Gem(AffinityID affinity, int rank, int needs) =>
        new() { GemTypeId = $"{affinity}{rank}", Affinity = affinity, Rank = rank, RequiredMatchCount = needs, StoredValue = 10 * rank };

    private sealed record Match(int MatchLength) : IGemMatch
    {
        public AffinityID Affinity => Fire;
        public IEnumerable<GemType> PowerGemTypes => [];
    }

    private sealed class Grid : IGemGrid
    {
        public int NumCols => 7;
        public int NumRows => 9;
        public int GetLengthForShape(BitField128 shape) => shape.CountBits();
    }
}
