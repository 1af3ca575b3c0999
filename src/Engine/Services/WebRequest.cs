using System.Net;

namespace Vantorial.Engine;

/// <summary>
/// A single HTTP request, which can be polled or yielded. No cookies, redirects, decompression or text decoding. The
/// byte counters change during the transfer, so that callers can detect a stalled connection.
/// </summary>
public sealed class WebRequest(string method, Uri address, byte[]? body = null) : IWait, IDisposable
{
    private const int PieceSize = 16 * 1024;

    private static readonly HttpClient Client = new(new SocketsHttpHandler
    {
        UseCookies = false,
        AllowAutoRedirect = false,
        AutomaticDecompression = DecompressionMethods.None,
        Proxy = new ProxyExceptLocal(),
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
        ConnectCallback = FastestAddress.Connect,
    })
    { Timeout = Timeout.InfiniteTimeSpan };

    private readonly List<(string Name, string Value)> _headers = [];
    private readonly Dictionary<string, string> _responseHeaders = new(StringComparer.OrdinalIgnoreCase);
    private readonly CancellationTokenSource _abort = new();
    private readonly World? _world = World.HasCurrent ? World.Current : null;
    private double _arrival;
    private long _sent, _received;
    private volatile bool _done;

    public Uri Address { get; } = address;

    /// <summary>Whether there is a response or an error.</summary>
    public bool Done => _done && !IsDelayed;

    /// <summary>Whether the simulated network delay is still running.</summary>
    internal bool IsDelayed => _world is not null && _world.Clock.RealTime < _arrival;

    public long BytesSent => Interlocked.Read(ref _sent);
    public long BytesReceived => Interlocked.Read(ref _received);

    /// <summary>The size of the response, if the server sends it.</summary>
    public long? BytesExpected { get; private set; }

    /// <summary>The HTTP status, or 0 without a response.</summary>
    public int Status { get; private set; }

    /// <summary>The reason of the failure, also for a status of 300 and above. Null on success.</summary>
    public string? Error { get; private set; }

    public byte[] ResponseBody { get; private set; } = [];

    /// <summary>In bytes. A larger response is an error.</summary>
    internal long MaxResponse { get; init; } = 256 << 20;

    bool IWait.KeepWaiting => !Done;

    public IReadOnlyDictionary<string, string> ResponseHeaders => _responseHeaders;

    public static WebRequest Get(Uri address) => new("GET", address);

    public static WebRequest Post(Uri address, byte[] body) => new("POST", address, body);

    public WebRequest With(string header, string value)
    {
        _headers.Add((header, value));
        return this;
    }

    public string? GetResponseHeader(string name) => _responseHeaders.GetValueOrDefault(name);

    public WebRequest Send()
    {
        if (_world is not null) _arrival = _world.Clock.RealTime + _world.Service<Network>().DelayOf(this);
        // Runs on the thread pool, so that it doesn't take time from the frame.
        Completion = Task.Run(Exchange);
        _world?.Service<Workers>().Watch(Completion);
        return this;
    }

    /// <summary>Completes with the request, for code that doesn't run in frames.</summary>
    internal Task Completion { get; private set; } = Task.CompletedTask;

    /// <summary>Cancels the request if it is still running.</summary>
    public void Dispose() => _abort.Cancel();

    private async Task Exchange()
    {
        try
        {
            using var message = new HttpRequestMessage(new HttpMethod(method), Address);
            if (body is not null) message.Content = new CountedContent(body, count => Interlocked.Add(ref _sent, count));
            foreach (var (name, value) in _headers)
                if (!message.Headers.TryAddWithoutValidation(name, value))
                    (message.Content ??= new ByteArrayContent([])).Headers.TryAddWithoutValidation(name, value);

            using var answer = await Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, _abort.Token).ConfigureAwait(false);
            foreach (var header in answer.Headers.Concat(answer.Content.Headers)) _responseHeaders[header.Key] = string.Join(", ", header.Value);
            BytesExpected = answer.Content.Headers.ContentLength;
            using var bytes = new MemoryStream();
            await using var stream = await answer.Content.ReadAsStreamAsync(_abort.Token).ConfigureAwait(false);
            var piece = new byte[PieceSize];
            for (int count; (count = await stream.ReadAsync(piece, _abort.Token).ConfigureAwait(false)) > 0;)
            {
                if (Math.Max(bytes.Length + count, BytesExpected ?? 0) > MaxResponse) throw new IOException($"the response has more than {MaxResponse} bytes");
                bytes.Write(piece, 0, count);
                Interlocked.Add(ref _received, count);
            }
            Status = (int)answer.StatusCode;
            ResponseBody = bytes.ToArray();
            // Redirects are errors: the headers may contain secrets that only this server may receive.
            if (Status >= 300) Error = $"HTTP/{answer.Version} {Status} {answer.ReasonPhrase}";
        }
        catch (Exception error)
        {
            Error = error switch
            {
                OperationCanceledException => "Request aborted",
                // The outer message doesn't tell what is wrong with the certificate.
                HttpRequestException { HttpRequestError: HttpRequestError.SecureConnectionError, InnerException: { } reason } => reason.Message,
                _ => error.Message,
            };
        }
        finally { _done = true; }
    }

    /// <summary>Uses the system's proxy, except for servers on this machine, which a proxy can't reach.</summary>
    private sealed class ProxyExceptLocal : IWebProxy
    {
        public ICredentials? Credentials { get => HttpClient.DefaultProxy.Credentials; set { } }
        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);
        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }

    private sealed class CountedContent : HttpContent
    {
        private readonly byte[] _body;
        private readonly Action<int> _sent;

        public CountedContent(byte[] body, Action<int> sent)
        {
            (_body, _sent) = (body, sent);
            Headers.ContentLength = body.Length;
        }

        protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context)
        {
            for (var position = 0; position < _body.Length; position += PieceSize)
            {
                var count = Math.Min(PieceSize, _body.Length - position);
                await stream.WriteAsync(_body.AsMemory(position, count)).ConfigureAwait(false);
                await stream.FlushAsync().ConfigureAwait(false);
                _sent(count);
            }
        }

        protected override bool TryComputeLength(out long length)
        {
            length = _body.Length;
            return true;
        }
    }
}
