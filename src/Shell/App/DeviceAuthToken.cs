using System.Security.Cryptography;
using System.Text;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The secret by which the server knows this installation. It is never logged: people and support get to see its digest,
/// the device code. It has a file of its own: whoever loses his settings still has his heroes.
/// </summary>
public sealed class DeviceAuthToken
{
    private const string Key = "token";

    private readonly StoredSettings _store = new(Path.Combine(World.Current.Service<Device>().DataFolder, "device.json"));
    private string? _pendingDAT;
    private string? _cachedSHA1;

    /// <summary>Null when none is stored. A look at it brings the device code up to date.</summary>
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

    /// <summary>A new token, not stored yet; the same one until it is.</summary>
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

    /// <summary>The device code, as of the last look at the token.</summary>
    public string? GetSHA1() => _cachedSHA1;

    /// <summary>Whoever starts next on this device is somebody new.</summary>
    public void ResetAuthToken()
    {
        _store.Delete(Key);
        _store.Save();
        _cachedSHA1 = null;
    }

    public static string? ComputeSHA1(string? token) =>
        string.IsNullOrEmpty(token) ? null : Convert.ToBase64String(SHA1.HashData(Encoding.UTF8.GetBytes(token)));
}
