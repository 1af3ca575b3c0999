namespace Vantorial.Engine;

/// <summary>A bundle on its way, to be polled like a request.</summary>
public sealed class BundleLoad : IWait, IDisposable
{
    /// <summary>What a bundle is thought to weigh while its server does not tell.</summary>
    private const double UsualSize = 1_000_000;

    private readonly WebRequest? _request;
    private volatile bool _isDone;
    private volatile bool _isDropped;

    public string Address { get; }

    /// <summary>There is a bundle, or an error.</summary>
    public bool Done => _isDone && _request is not { IsHeldUp: true };

    /// <summary>From 0 to 1. It grows whenever bytes arrive, so that a standstill shows.</summary>
    public double Progress => Done ? 1 : _request is null ? 0 : _request.BytesReceived / Math.Max(_request.BytesExpected ?? UsualSize + _request.BytesReceived, 1);

    public string? Error { get; private set; }

    /// <summary>Whoever takes it unloads it.</summary>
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

    /// <summary>Breaks off what is under way. A bundle that is there already stays loaded.</summary>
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
            await _request.Send().Ending.ConfigureAwait(false);
            if (_request.Error is { } error) throw new IOException(error);
            packed = _request.Answer;
        }
        var found = BundleFile.Checksum(packed);
        return found == checksum ? packed : throw new InvalidDataException($"the bundle is damaged: its checksum is {found}, not {checksum}");
    }
}
