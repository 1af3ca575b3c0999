using Vantorial.Engine;

namespace QV;

/// <summary>All pictures of tiles in one: six rows of gems by rank, a column for each affinity, and the floors below them.</summary>
public sealed class BoardTileAtlas(Picture? tilePicture)
{
    private const int Size = 8, Empty = 63;

    public enum State { Idle, Highlighted, Background, GemA, GemB, GemC, GemD, Strike }

    public enum Background { BackgroundLight, BackgroundDark, Poison, Heal, Armor, Infected, Punchout }

    public TextureGridAtlas Atlas { get; } = new(tilePicture, Size, Size);

    /// <summary>A petrified gem keeps its own picture.</summary>
    public TextureGridAtlas.UVRect GetUVForGem(BoardGem gem) => GetUV((int)gem.BaseAffinity, gem.GemType.Rank);

    public TextureGridAtlas.UVRect GetUV(int index, int row)
    {
        if (index is >= 0 and < Size) return Atlas.GetUVRect(Math.Max(row * Size + index - 1, 0));
        Vantorial.Engine.World.Current.Log.Warning("index is out of tile-atlas range. Ensure tile-atlas is synchronized with affinities config");
        return Atlas.GetUVRect(0);
    }

    public TextureGridAtlas.UVRect GetEmpty() => Atlas.GetUVRect(Empty);

    public TextureGridAtlas.UVRect GetBackgroundUV(Background background, bool highlight) => Atlas.GetUVRect(background switch
    {
        Background.BackgroundLight => highlight ? 49 : 57,
        Background.Poison => 60,
        Background.Heal => 59,
        Background.Armor => 58,
        Background.Infected => 61,
        Background.Punchout => 62,
        Background.BackgroundDark => highlight ? 48 : 56,
        _ => 56,
    });
}
