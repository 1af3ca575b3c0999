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
    public static EnvironmentAsset? Find(string id, string? region = null) => Choose(id, region, IsThere);

    /// <summary>Returns the path of the environment's stage. A downloaded environment can lack one, and is replaced like one that the game lacks.</summary>
    /// <inheritdoc cref="Find"/>
    public static string StageOf(string id, string? region = null) => $"stages/{Choose(id, region, HasStage)?.EnvironmentAssetId}";

    private static EnvironmentAsset? Choose(string id, string? region, Func<EnvironmentAsset, bool> isThere)
    {
        var all = ConfigManager.Data.EnvironmentAssets;
        return new[] { id, region ?? "" }.Select(name => all.GetValueOrDefault(name)).OfType<EnvironmentAsset>().Concat(all.Values).FirstOrDefault(isThere);
    }

    private static bool IsThere(EnvironmentAsset environment) => !string.IsNullOrEmpty(environment.BundleId) || Exists(environment.AssetPath);

    private static bool HasStage(EnvironmentAsset environment) => Exists($"stages/{environment.EnvironmentAssetId}");

    private static bool Exists(string path) => World.Current.Service<Assets>().Exists(path);
}
