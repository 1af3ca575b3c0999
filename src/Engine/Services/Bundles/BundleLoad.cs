namespace Vantorial.Engine;

/// <summary>The loading of a bundle, which can be polled or yielded.</summary>
public sealed class BundleLoad : IWait, IDisposable
{
    /// <summary>The assumed size in bytes if the server doesn't send one.</summary>
    private const double UsualSize = 1_000_000;

    private readonly WebRequest? _request;
    private volatile bool _isDone;
    private volatile bool _isDropped;

    public string Address { get; }

    /// <summary>Whether there is a bundle or an error.</summary>
    public bool Done => _isDone && _request is not { IsDelayed: true };

    /// <summary>From 0 to 1. Increases whenever bytes arrive, so that callers can detect a stalled download.</summary>
    public double Progress =>
        Done ? 1 : _request is null ? 0 : _request.BytesReceived / Math.Max(_request.BytesExpected ?? UsualSize + _request.BytesReceived, 1);

    public string? Error { get; private set; }

    /// <summary>The loaded bundle. The caller must unload it.</summary>
    public AssetBundle? Bundle { get; private set; }

    bool IWait.KeepWaiting => !Done;

    internal BundleLoad(BundleCache cache, World world, string address, long checksum)
    {
        Address = address;
        if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && !uri.IsFile) _request = WebRequest.Get(uri);
        world.Service<Workers>().Watch(Task.Run(async () =>
        {
            try
            {
                var bundle = cache.Find(address, checksum) ?? cache.Keep(address, checksum, await Fetch(checksum).ConfigureAwait(false));
                if (_isDropped) bundle.Unload();
                else Bundle = bundle;
            }
            catch (Exception error) { Error = error.Message; }
            finally { _isDone = true; }
        }));
    }

    /// <summary>Cancels the download. An already loaded bundle stays loaded.</summary>
    public void Dispose()
    {
        _isDropped = true;
        _request?.Dispose();
    }

    private async Task<byte[]> Fetch(long checksum)
    {
        byte[] packed;
        if (_request is null) packed = await File.ReadAllBytesAsync(Address).ConfigureAwait(false);
        else
        {
            await _request.Send().Completion.ConfigureAwait(false);
            if (_request.Error is { } error) throw new IOException(error);
            packed = _request.ResponseBody;
        }
        var actual = BundleFile.Checksum(packed);
        return actual == checksum ? packed : throw new InvalidDataException($"the bundle is damaged: its checksum is {actual}, not {checksum}");
    }
}
