using Vantorial.Engine;

namespace QV;

/// <summary>The background of a screen: a named picture, stretched or tiled, or a colour.</summary>
public readonly record struct BackgroundLayout
{
    public string? BackgroundImagePath { get; init; }
    public bool TileImages { get; init; }
    public bool PreserveAspect { get; init; }
    public bool Grayscale { get; init; }

    /// <summary>Whether to fill the background with the colour if there is no picture.</summary>
    public bool IsSingleColor { get; init; }

    public Color Color { get; init; }

    public static BackgroundLayout CircleDarkTileLayout() => new() { BackgroundImagePath = "CircleDarkTile", TileImages = true };
    public static BackgroundLayout CircleCharcoalTileLayout() => new() { BackgroundImagePath = "CircleCharcoalTile", TileImages = true };
    public static BackgroundLayout VipBgTile() => new() { BackgroundImagePath = "VipBgTile", TileImages = true };
    public static BackgroundLayout VictoryLayout() => new() { BackgroundImagePath = "VictoryBackground" };
    public static BackgroundLayout RaidBossRewardsLayout() => new() { BackgroundImagePath = "RaidBossRewardsBackground" };

    public static BackgroundLayout RaidBossRewardsGrayscaleLayout() =>
        new() { BackgroundImagePath = "RaidBossRewardsBackgroundGrayscale", Grayscale = true };

    public static BackgroundLayout SingleColor() => SingleColor(Color.Black);
    public static BackgroundLayout SingleColor(Color color) => new() { IsSingleColor = true, Color = color };

    /// <summary>Whether both look the same, so that no cross-fade is needed.</summary>
    public static bool LayoutEquals(BackgroundLayout b1, BackgroundLayout b2) =>
        b1.BackgroundImagePath == b2.BackgroundImagePath && b1.TileImages == b2.TileImages && b1.IsSingleColor == b2.IsSingleColor
        && (!b1.IsSingleColor || b1.Color == b2.Color);
}
