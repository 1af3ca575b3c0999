using System.Security.Cryptography;
using System.Text;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The secret that identifies this installation to the server. It is never logged: players and support only see its
/// digest, the device code. It is stored in a file of its own, so that deleting the settings doesn't lose the
/// account.
/// </summary>
public sealed class DeviceAuthToken
{
    private const string Key = "token";

    private readonly StoredSettings _store = new(Path.Combine(World.Current.Service<Device>().DataFolder, "device.json"));
    private string? _pendingDAT;
    private string? _cachedSHA1;

    /// <summary>The stored token, or null. Reading it also updates the device code.</summary>
    public string? CachedDAT
    {
        get
        {
            if (_store.GetText(Key) is not { Length: > 0 } token) return null;
            _cachedSHA1 = ComputeSHA1(token);
            return token;
        }
    }

    public bool HasPendingToken => _pendingDAT is not null;

    /// <summary>Returns a new token that is not stored yet. Returns the same one until it is stored.</summary>
    public string GenerateDAT() => _pendingDAT ??= Guid.NewGuid().ToString();

    public void PersistPendingAuthToken()
    {
        if (_pendingDAT is not null) StoreDeviceAuthToken(_pendingDAT);
        _pendingDAT = null;
    }

    public void StoreDeviceAuthToken(string newDAT)
    {
        _store.Set(Key, newDAT);
        _store.Save();
        _cachedSHA1 = ComputeSHA1(newDAT);
    }

    /// <summary>The device code, as of the last time the token was read.</summary>
    public string? GetSHA1() => _cachedSHA1;

    /// <summary>Deletes the token. The next sign-in on this device creates a new player.</summary>
    public void ResetAuthToken()
    {
        _store.Delete(Key);
        _store.Save();
        _cachedSHA1 = null;
    }

    public static string? ComputeSHA1(string? token) =>
        string.IsNullOrEmpty(token) ? null : Convert.ToBase64String(SHA1.HashData(Encoding.UTF8.GetBytes(token)));
}
