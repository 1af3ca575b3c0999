using System.Reflection;
using Vantorial.Engine;

namespace Quorvik.Ostrim;

/// <summary>
/// Reports launches, purchases and events to the maker's service, and fetches the player's test buckets and links. Configure it once in each world, on
/// the main thread.
/// </summary>
public sealed class OstrimSDK
{
    private const string NotConfigured =
        "OstrimSDK was not configured before use. OstrimSDK.Configure(configuration) should be the first thing called from the Main Thread.";

    private OstrimSdkImpl? _instance;

    public static string Version { get; } =
        typeof(OstrimSDK).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "";

    public static bool IsConfigured => Current._instance is not null;

    /// <summary>Never null. Before the configuration, its operations do nothing but log an error.</summary>
    public static IOstrimSdk Instance
    {
        get
        {
            if (Current._instance is { } instance) return instance;
            World.Current.Log.Error(NotConfigured);
            return new UnconfiguredOstrimSdk();
        }
    }

    /// <summary>Deletes all files of the SDK. Call it before the configuration.</summary>
    public static void CleanDataDirectory()
    {
        var folder = Path.Combine(World.Current.Service<Device>().DataFolder, OstrimEnvironment.BaseDirectoryName);
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }

    private static OstrimSDK Current => World.Current.Service<OstrimSDK>();

    public static void Configure(Configuration configuration)
    {
        if (Current._instance is { } former)
        {
            World.Current.Log.Error("OstrimSDK must be configured only once.");
            // Two instances must not share their files.
            former.Dispose();
        }
        Current._instance = new(configuration);
    }
}
