using System.Security.Cryptography;
using System.Text;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The secret that identifies this installation to the server. It is never logged: players and support only see its
/// digest, the device code. It is stored in a file of its own, so that deleting the settings doesn't lose the
/// account, and in a backup, since without it nobody can sign in to the account.
/// </summary>
public sealed class DeviceAuthToken
{
    private const string Key = "token";

    private readonly StoredSettings _store = Open("device.json"), _backup = Open("device.backup.json");
    private string? _pendingDAT;
    private string? _cachedSHA1;

    /// <summary>The stored token, or null. Reading it also updates the device code.</summary>
    public string? CachedDAT
    {
        get
        {
            if (_store.GetText(Key) is { Length: > 0 } token)
            {
                EnsureStoredSettingsBackupIsPresent(token);
                _cachedSHA1 = ComputeSHA1(token);
                return token;
            }
            if (_backup.GetText(Key) is not { Length: > 0 } backup) return null;
            StoreDeviceAuthToken(backup);
            return backup;
        }
    }

    /// <summary>The stored token, or an empty text. Unlike <see cref="CachedDAT"/>, it restores nothing, so that each line of the log can ask for it.</summary>
    public string StoredToken => _store.GetText(Key);

    public bool HasPendingToken => _pendingDAT is not null;

    /// <summary>Returns a new token that is not stored yet. Returns the same one until it is stored.</summary>
    public string GenerateDAT() => _pendingDAT ??= Guid.NewGuid().ToString();

    public void PersistPendingAuthToken()
    {
        // Another game may have started at the same time. It must not lose its account.
        if (_pendingDAT is not null) StoreDeviceAuthToken(new DeviceAuthToken().CachedDAT ?? _pendingDAT);
        _pendingDAT = null;
    }

    public void StoreDeviceAuthToken(string newDAT)
    {
        _store.Set(Key, newDAT);
        _store.Save();
        EnsureStoredSettingsBackupIsPresent(newDAT);
        _cachedSHA1 = ComputeSHA1(newDAT);
    }

    public void EnsureStoredSettingsBackupIsPresent(string currentDAT)
    {
        _backup.Set(Key, currentDAT);
        _backup.Save();
    }

    /// <summary>The device code, as of the last time the token was read.</summary>
    public string? GetSHA1() => _cachedSHA1;

    /// <summary>Deletes the token. The next sign-in on this device creates a new player.</summary>
    public void ResetAuthToken()
    {
        foreach (var file in new[] { _store, _backup })
        {
            file.Delete(Key);
            file.Save();
        }
        _cachedSHA1 = null;
    }

    private static StoredSettings Open(string file) => new(ServerAddress.Current.PathOf(file));

    public static string? ComputeSHA1(string? token) =>
        string.IsNullOrEmpty(token) ? null : Convert.ToBase64String(SHA1.HashData(Encoding.UTF8.GetBytes(token)));
}
