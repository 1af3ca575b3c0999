using Vantorial.Engine;

namespace QV;

/// <summary>The secret by which the server knows this installation. It is never logged.</summary>
public sealed class DeviceAuthToken
{
    public const string Key = "DEVICE_AUTH_TOKEN";

    private static StoredSettings Settings => World.Current.Service<StoredSettings>();

    public string? CachedDAT => Settings.GetText(Key) is { Length: > 0 } token ? token : null;

    public void Store(string token)
    {
        Settings.Set(Key, token);
        Settings.Save();
    }
}
