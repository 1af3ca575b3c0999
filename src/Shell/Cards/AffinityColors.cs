using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Returns the colours of affinities from the current configuration. Unknown ones are grey.</summary>
public static class AffinityColors
{
    private static readonly Color Unknown = new(0.5f, 0.5f, 0.5f);

    public static Color GetBaseColor(this AffinityID affinity) => Find(affinity) is { } found ? Util.StringToColor(found.BaseColorHex) : Unknown;
    public static Color GetTextColor(this AffinityID affinity) => Find(affinity) is { } found ? Util.StringToColor(found.TextColorHex) : Color.White;
    public static string? GetDisplay(this AffinityID affinity) => Find(affinity)?.Display;
    public static Asset? GetIconAsset(this AffinityID affinity) => Find(affinity)?.IconAsset;

    /// <summary>Returns the picture for an element; null for all other affinities.</summary>
    public static Picture? Choose(this AffinityID affinity, Picture? fire, Picture? earth, Picture? water, Picture? light, Picture? dark) => affinity switch
    {
        AffinityID.Fire => fire,
        AffinityID.Earth => earth,
        AffinityID.Water => water,
        AffinityID.Light => light,
        AffinityID.Dark => dark,
        _ => null,
    };

    private static Affinity? Find(AffinityID affinity) => ConfigManager.Data?.Affinities.GetValueOrDefault(affinity);
}
