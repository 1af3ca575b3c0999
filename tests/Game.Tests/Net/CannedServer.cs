using System.Net;
using System.Net.Sockets;
using System.Text;
using QV.Wire;

namespace QV.Tests;

/// <summary>A server that returns prepared responses byte for byte, and records the requests.</summary>
internal sealed class CannedServer : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly Queue<byte[]> _answers = new();

    /// <summary>The header section of each request.</summary>
    public List<string> Requests { get; } = [];

    public Uri Address { get; }

    public CannedServer()
    {
        _listener.Start();
        Address = new($"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}/");
        _ = Serve();
    }

    public static byte[] Tiny(params ReadOnlySpan<Wire.Record> records)
    {
        var protocol = new TTinyProtocol();
        foreach (var record in records) record.Write(protocol);
        return TZlibTransport.Deflate(protocol.Written);
    }

    /// <param name="headers">One header line each.</param>
    public void Next(byte[] body, params string[] headers)
    {
        var head = $"HTTP/1.1 200 OK\r\nContent-Length: {body.Length}\r\nConnection: close\r\n{string.Concat(headers.Select(header => header + "\r\n"))}\r\n";
        lock (_answers) _answers.Enqueue([.. Encoding.ASCII.GetBytes(head), .. body]);
    }

    public void Dispose() => _listener.Dispose();

    private async Task Serve()
    {
        try
        {
            while (true)
            {
                using var client = await _listener.AcceptTcpClientAsync();
                await using var stream = client.GetStream();
                var request = await ReadHead(stream);
                lock (Requests) Requests.Add(request);
                byte[] answer;
                lock (_answers) answer = _answers.Dequeue();
                await stream.WriteAsync(answer);
            }
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException or IOException or InvalidOperationException) { }
    }

    private static async Task<string> ReadHead(NetworkStream stream)
    {
        var bytes = new List<byte>();
        var piece = new byte[4096];
        while (true)
        {
            var count = await stream.ReadAsync(piece);
            bytes.AddRange(piece.AsSpan(0, count));
            var text = Encoding.Latin1.GetString([.. bytes]);
            var end = text.IndexOf("\r\n\r\n", StringComparison.Ordinal);
            if (end < 0 && count > 0) continue;
            var head = text[..end];
            var length = head.Split("\r\n").Where(line => line.StartsWith("Content-Length:", StringComparison.OrdinalIgnoreCase))
                .Select(line => int.Parse(line.Split(':')[1])).FirstOrDefault();
            if (bytes.Count >= end + 4 + length || count == 0) return head;
        }
    }
}
