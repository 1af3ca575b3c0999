using System.Net;

namespace Vantorial.Engine;

/// <summary>
/// One exchange with a server, to be polled: nothing is added to it and nothing taken from it, no cookies, no
/// decompression, no character set. Both counts of bytes change whenever bytes move, so that a standstill shows.
/// </summary>
public sealed class WebRequest(string method, Uri address, byte[]? body = null) : IWait, IDisposable
{
    private const int PieceSize = 16 * 1024;

    private static readonly HttpClient Client = new(new SocketsHttpHandler
    {
        UseCookies = false,
        AllowAutoRedirect = false,
        AutomaticDecompression = DecompressionMethods.None,
        Proxy = new WayOut(),
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
    }) { Timeout = Timeout.InfiniteTimeSpan };

    private readonly List<(string Name, string Value)> _headers = [];
    private readonly Dictionary<string, string> _answerHeaders = new(StringComparer.OrdinalIgnoreCase);
    private readonly CancellationTokenSource _abort = new();
    private readonly World? _world = World.HasCurrent ? World.Current : null;
    private double _arrival;
    private long _sent, _received;
    private volatile bool _done;

    public Uri Address { get; } = address;

    /// <summary>An answer is there, or there will be none.</summary>
    public bool Done => _done && !IsHeldUp;

    /// <summary>Whatever there is of an answer, it is still on its way.</summary>
    internal bool IsHeldUp => _world is not null && _world.Clock.RealTime < _arrival;

    public long BytesSent => Interlocked.Read(ref _sent);
    public long BytesReceived => Interlocked.Read(ref _received);

    /// <summary>So many bytes the answer will have, as far as the server tells.</summary>
    public long? BytesExpected { get; private set; }

    /// <summary>0 without an answer.</summary>
    public int Status { get; private set; }

    /// <summary>Why there is no good answer; also for a status of 300 and above. Null when all is well.</summary>
    public string? Error { get; private set; }

    public byte[] Answer { get; private set; } = [];

    bool IWait.KeepWaiting => !Done;

    public IReadOnlyDictionary<string, string> AnswerHeaders => _answerHeaders;

    public static WebRequest Get(Uri address) => new("GET", address);

    public static WebRequest Post(Uri address, byte[] body) => new("POST", address, body);

    public WebRequest With(string header, string value)
    {
        _headers.Add((header, value));
        return this;
    }

    public string? GetAnswerHeader(string name) => _answerHeaders.GetValueOrDefault(name);

    public WebRequest Send()
    {
        if (_world is not null) _arrival = _world.Clock.RealTime + _world.Service<Network>().DelayOf(this);
        // The connection's steps run on the pool, not in the game's frame.
        Ending = Task.Run(Exchange);
        _world?.Service<Workers>().Watch(Ending);
        return this;
    }

    /// <summary>For those who don't count in frames.</summary>
    internal Task Ending { get; private set; } = Task.CompletedTask;

    /// <summary>Breaks off whatever is still under way.</summary>
    public void Dispose() => _abort.Cancel();

    private async Task Exchange()
    {
        try
        {
            using var message = new HttpRequestMessage(new HttpMethod(method), Address);
            if (body is not null) message.Content = new CountedContent(body, count => Interlocked.Add(ref _sent, count));
            foreach (var (name, value) in _headers)
                if (!message.Headers.TryAddWithoutValidation(name, value)) message.Content?.Headers.TryAddWithoutValidation(name, value);

            using var answer = await Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, _abort.Token).ConfigureAwait(false);
            foreach (var header in answer.Headers.Concat(answer.Content.Headers)) _answerHeaders[header.Key] = string.Join(", ", header.Value);
            BytesExpected = answer.Content.Headers.ContentLength;
            using var bytes = new MemoryStream();
            await using var stream = await answer.Content.ReadAsStreamAsync(_abort.Token).ConfigureAwait(false);
            var piece = new byte[PieceSize];
            for (int count; (count = await stream.ReadAsync(piece, _abort.Token).ConfigureAwait(false)) > 0;)
            {
                bytes.Write(piece, 0, count);
                Interlocked.Add(ref _received, count);
            }
            Status = (int)answer.StatusCode;
            Answer = bytes.ToArray();
            // Nobody is sent elsewhere: the headers may hold secrets that are meant for this server alone.
            if (Status >= 300) Error = $"HTTP/{answer.Version} {Status} {answer.ReasonPhrase}";
        }
        catch (Exception error)
        {
            Error = error is OperationCanceledException ? "Request aborted" : error.Message;
        }
        finally { _done = true; }
    }

    /// <summary>The system's proxy, but not to servers on this machine, such as the game's own: it would not find them.</summary>
    private sealed class WayOut : IWebProxy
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
            for (var at = 0; at < _body.Length; at += PieceSize)
            {
                var count = Math.Min(PieceSize, _body.Length - at);
                await stream.WriteAsync(_body.AsMemory(at, count)).ConfigureAwait(false);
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
