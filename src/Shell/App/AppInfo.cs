using System.Globalization;
using Vantorial.Engine;
using static QV.AdvertisingIdentifier;

namespace QV;

/// <summary>Information about the program, the player and the device.</summary>
public static class AppInfo
{
    public const string BundleId = "com.vantorial.game";

    /// <summary>The platform name that the configuration uses for this edition of the game.</summary>
    public const string Platform = "Android";

    private const string IdfaModalUsedKey = "IDFA_MODAL_USED";

    /// <summary>The tokens of <see cref="GetAppInfoString"/>, in the order of their values.</summary>
    private static readonly string[] Tokens =
        ["version", "build", "config", "gamerid", "datsha1", "specname", "serverurl", "screenwidth", "screenheight", "idfapromptavailable",
            "idfahasprompt", "idfastatus"];

    public static string Version { get; } = GameVersion.Short.ToString();
    public static string BuildNumber { get; } = GameVersion.BuildNumber.ToString(CultureInfo.InvariantCulture);

    public static string Make => Device.Make;
    public static string Model => Device.Model;
    public static string DeviceType => $"{Make}-{Model}";

    /// <summary>The language and region of the system, such as "en_US".</summary>
    public static string Locale => CultureInfo.InstalledUICulture.Name.Replace('-', '_');

    public static Version PlatformVersionObj => Device.SystemVersion;
    public static string PlatformVersion => PlatformVersionObj.ToString();

    public static IDFAStatus IdentifierStatus => Advertising.Status;
    public static bool HasIdentifierOptInPrompt => Advertising.HasOptInPrompt;

    /// <summary>Whether the player has never been asked for the advertising identifier.</summary>
    public static bool IDFAPromptAvailable => Settings.GetInt(IdfaModalUsedKey) == 0;

    private static string ServerUrl => ServerAddress.Current is { IsKnown: true } server ? server.ForApi("").AbsoluteUri : "n/a";
    private static Device Device => World.Current.Service<Device>();
    private static AdvertisingIdentifier Advertising => World.Current.Service<AdvertisingIdentifier>();
    private static StoredSettings Settings => World.Current.Service<StoredSettings>();

    public static void SetUsedIDFAPrompt() => Settings.Set(IdfaModalUsedKey, 1);

    /// <summary>Returns the advertising identifier, or the argument that says why there is none.</summary>
    public static string IdentifierForAdvertising(string optOut, string notAvailable, string notInitialized) => Advertising switch
    {
        { Value: { Length: > 0 } identifier } => identifier,
        { Status: IDFAStatus.Denied } => optOut,
        { Status: IDFAStatus.OptInRequired } => notInitialized,
        _ => notAvailable,
    };

    public static string GetGamerId() => ThriftServer.Instance.ActiveSession?.GamerId ?? "n/a";

    /// <summary>
    /// Fills in tokens such as "{version}" or "{config:D4}": version, build, config, gamerid, datsha1, specname, serverurl,
    /// screensize, idfapromptavailable, idfahasprompt and idfastatus.
    /// </summary>
    /// <param name="english">Used if the format is an invalid translation.</param>
    public static string GetAppInfoString(string format, string english = "")
    {
        var screen = World.Current.Screen;
        return WordedText.Fill(
            Number(format), Number(english), Version, BuildNumber, ConfigManager.Version, GetGamerId(), AuthManager.Instance.DeviceAuthToken.GetSHA1(),
            ServerAddress.ChosenName, ServerUrl, screen.Width, screen.Height, IDFAPromptAvailable, HasIdentifierOptInPrompt, IdentifierStatus);

        static string Number(string format) => NamedFormat.Number(format.Replace("{screensize}", "{screenwidth}x{screenheight}"), Tokens);
    }
}
