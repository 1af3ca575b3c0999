using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>Finds the environment of a battle, and the stage of the same name, which other pages show.</summary>
public static class BattlePlace
{
    /// <summary>
    /// Returns the environment. If the game is older than the content and lacks it, returns that of the region, or else any other, since a battle without
    /// an environment shows no enemies.
    /// </summary>
    /// <param name="region">Regions have an environment of the same name.</param>
    public static EnvironmentAsset? Find(string id, string? region = null)
    {
        var all = ConfigManager.Data.EnvironmentAssets;
        return new[] { id, region ?? "" }.Select(name => all.GetValueOrDefault(name)).Concat(all.Values).FirstOrDefault(IsThere);
    }

    /// <summary>Returns the path of the stage.</summary>
    /// <inheritdoc cref="Find"/>
    public static string StageOf(string id, string? region = null) => $"stages/{Find(id, region)?.EnvironmentAssetId}";

    private static bool IsThere(EnvironmentAsset? environment) =>
        environment is not null && (!string.IsNullOrEmpty(environment.BundleId) || World.Current.Service<Assets>().Exists(environment.AssetPath));
}
