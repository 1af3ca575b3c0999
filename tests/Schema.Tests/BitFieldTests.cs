using QV;

namespace Vantorial.Schema.Tests;

public class BitFieldTests
{
    public static TheoryData<BitField128, int[]> Masks => new()
    {
        { BitField128.MaskRow(8, 6, 0, 5), [6, 7] },
        { BitField128.MaskColumn(8, 2, 14, 5), [114, 122] },
        { BitField128.MaskColumn(7, 2, 17, 5), [121] },
        { BitField128.MaskBox(8, -1, -1, 3, 3), [0, 1, 8, 9] },
        { BitField128.MaskBox(7, 0, 0, 128, 128), [.. Enumerable.Range(0, 126)] },
        { BitField128.MaskIndex(5, 100) & BitField128.MaskIndex(100, 101), [100] },
        { BitField128.MaskRow(16, 0, 0, 4).Remap(16, 8, 8, 6, 0), [6, 7] },
        { BitField128.MaskRow(16, 0, 1, 4).Remap(16, 8, 8, -2, 0), [8, 9] },
        // Tiles with consecutive indexes at the end of a row are not neighbours.
        { BitField128.MaskIndex(8, 7).FloodReject(8, 0, 1), [8] },
        { BitField128.MaskIndex(0, 9, 18, 4).FloodReject(8, 0, 1), [0, 9, 18] },
    };

    [Theory]
    [MemberData(nameof(Masks))]
    public void Masks_are_clipped_at_the_border(BitField128 mask, int[] tiles)
    {
        var set = new List<int>();
        foreach (var index in mask) set.Add(index);
        Assert.Equal(tiles, set);
        Assert.Equal((tiles.Length, tiles[0], tiles[^1]), (mask.CountBits(), mask.LowestBit(), mask.HighestBit()));
        Assert.Equal(mask, (BitField128)(SerializableBitField128)mask);
    }

    [Fact]
    public void ToGrid_starts_with_the_highest_row() => Assert.Equal("000\n100\n", BitField128.MaskIndex(0).ToGrid(3, 2));

    [Fact]
    public void Invalid_tiles_are_rejected()
    {
        Assert.Contains("Index requested:128", Assert.Throws<ArgumentOutOfRangeException>(() => default(BitField128).TestIndex(128)).Message);
        Assert.Contains("Column must be within Row Width.", Assert.Throws<ArgumentOutOfRangeException>(() => BitField128.MaskColumn(16, 16, 0, 1)).Message);
        Assert.Contains("Row Length must be within [1,127].", Assert.Throws<ArgumentOutOfRangeException>(() => BitField128.MaskColumn(0, 0, 0, 1)).Message);
    }
}
