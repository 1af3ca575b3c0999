/*
 * Accepts one connection on a loopback port, on a task that the constructor starts, and collects
 * the request until it looks complete. It then writes the first piece at once and each later one
 * after a permit from GoOn. Asked completes with the request text once the last piece is written,
 * so a test must let the pieces out before it awaits Asked.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Vantorial.Tests;

/// <summary>A server that sends a single response in pieces, and records the request.</summary>
internal sealed class SingleResponseServer : IDisposable
{
    /// <summary>
    /// Port 0 lets the system choose a free one, so the port is known only after Start.
    /// </summary>
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly SemaphoreSlim _mayGoOn = new(0);

    public Uri Address { get; }

    /// <summary>The received request.</summary>
    public Task<string> Asked { get; }

    /// <param name="pieces">The second and later ones are sent after a call to <see cref="GoOn"/>.</param>
    public SingleResponseServer(params byte[][] pieces)
    {
        _listener.Start();
        Address = new($"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}/api");
        Asked = Task.Run(() => Answer(pieces));
    }

    public static SingleResponseServer Text(string answer) => new(Encoding.ASCII.GetBytes(answer));

    public static byte[] Head(int status, long length) => Encoding.ASCII.GetBytes($"HTTP/1.1 {status} Said\r\nContent-Length: {length}\r\n\r\n");

    public void GoOn() => _mayGoOn.Release();

    public void Dispose()
    {
        // Frees a task that still waits for GoOn, so that it does not wait forever.
        _mayGoOn.Release(100);
        _listener.Dispose();
    }

    private async Task<string> Answer(byte[][] pieces)
    {
        using var client = await _listener.AcceptTcpClientAsync();
        var stream = client.GetStream();
        var buffer = new byte[65536];
        var text = "";
        // A body is awaited only where the header announces 5 bytes, and it must then end in
        // "hello".
        while (!text.Contains("\r\n\r\n") || (text.Contains("Content-Length: 5") && !text.EndsWith("hello", StringComparison.Ordinal)))
            text += Encoding.ASCII.GetString(buffer, 0, await stream.ReadAsync(buffer));
        for (var i = 0; i < pieces.Length; i++)
        {
            if (i > 0) await _mayGoOn.WaitAsync();
            await stream.WriteAsync(pieces[i]);
        }
        // Without pieces, the connection stays open and silent until GoOn or Dispose.
        if (pieces.Length == 0) await _mayGoOn.WaitAsync();
        return text;
    }
}
