using Vantorial.Engine;

namespace QV;

/// <summary>What lies behind a screen: a picture of the chrome by its name, stretched or in tiles, or a colour.</summary>
public readonly record struct BackgroundLayout
{
    public string? BackgroundImagePath { get; init; }
    public bool TileImages { get; init; }
    public bool PreserveAspect { get; init; }
    public bool Grayscale { get; init; }

    /// <summary>Without a picture: filled with the colour. Otherwise there is nothing to see.</summary>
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

    /// <summary>Whether one would see no difference worth a cross-fade.</summary>
    public static bool LayoutEquals(BackgroundLayout b1, BackgroundLayout b2) =>
        b1.BackgroundImagePath == b2.BackgroundImagePath && b1.TileImages == b2.TileImages && b1.IsSingleColor == b2.IsSingleColor
        && (!b1.IsSingleColor || b1.Color == b2.Color);
}
