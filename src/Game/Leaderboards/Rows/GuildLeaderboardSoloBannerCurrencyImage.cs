using Vantorial.Engine;

namespace QV;

/// <summary>Marks the image of the points on a row. During a guild war it shows defeated opponents instead.</summary>
public sealed class GuildLeaderboardSoloBannerCurrencyImage : Component;
