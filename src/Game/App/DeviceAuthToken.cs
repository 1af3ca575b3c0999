using System.Security.Cryptography;
using System.Text;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The secret by which the server knows this installation. It is never logged: people and support get to see its digest,
/// the device code.
/// </summary>
public sealed class DeviceAuthToken
{
    public const string Key = "DEVICE_AUTH_TOKEN";

    private string? _pendingDAT;
    private string? _cachedSHA1;

    private static StoredSettings Settings => World.Current.Service<StoredSettings>();

    /// <summary>Null when none is stored. A look at it brings the device code up to date.</summary>
    public string? CachedDAT
    {
        get
        {
            if (Settings.GetText(Key) is not { Length: > 0 } token) return null;
            _cachedSHA1 = ComputeSHA1(token);
            return token;
        }
    }

    public bool HasPendingToken => _pendingDAT is not null;

    /// <summary>A new token, not stored yet; the same one until it is.</summary>
    public string GenerateDAT() => _pendingDAT ??= Guid.NewGuid().ToString();

    public void PersistPendingAuthToken()
    {
        if (_pendingDAT is null) return;
        Settings.Set(Key, _pendingDAT);
        Settings.Save();
        _cachedSHA1 = ComputeSHA1(_pendingDAT);
        _pendingDAT = null;
    }

    /// <summary>The device code, as of the last look at the token.</summary>
    public string? GetSHA1() => _cachedSHA1;

    /// <summary>Whoever starts next on this device is somebody new.</summary>
    public void ResetAuthToken()
    {
        Settings.Delete(Key);
        Settings.Save();
        _cachedSHA1 = null;
    }

    public static string? ComputeSHA1(string? token) =>
        string.IsNullOrEmpty(token) ? null : Convert.ToBase64String(SHA1.HashData(Encoding.UTF8.GetBytes(token)));
}
