using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A part of a <see cref="MissionBanner"/>.</summary>
public abstract class MissionElement : Component
{
    protected static Data Data => ConfigManager.Data;

    /// <param name="source">Runs the routines that load assets.</param>
    public abstract void Setup(Mission mission, Component source);

    /// <param name="currencyId">Null or empty for none, which clears the image.</param>
    protected void ShowCurrency(string? currencyId) =>
        Object.GetOrAdd<AsyncImage>().Setup(string.IsNullOrEmpty(currencyId) ? null : Data.Currencies[currencyId].Asset);
}
