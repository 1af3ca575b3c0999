using QV.Config;
using Vantorial.Engine;

namespace QV;

public static class AffinityIDExtensions
{
    private static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    /// <summary>The colour of the affinity's gems; grey for one that the game does not describe.</summary>
    public static Color GetBaseColor(this AffinityID affinity) =>
        ConfigManager.Data?.Affinities.GetValueOrDefault(affinity) is { } known ? Color.Parse(known.BaseColorHex) : Grey;
}
