using System.Net;
using System.Net.Sockets;

namespace Vantorial.Engine.Tests.Services;

public sealed class FastestAddressTests : IDisposable
{
    private readonly List<Socket> _sockets = [];
    private readonly CancellationTokenSource _end = new(TimeSpan.FromSeconds(20));

    public void Dispose()
    {
        _end.Cancel();
        _end.Dispose();
        _sockets.ForEach(static socket => socket.Dispose());
    }

    [Fact]
    public async Task An_address_that_never_answers_or_refuses_keeps_no_request_from_the_next_one()
    {
        var (silent, refusing, open) = (Listen(0), Listen(0), Listen(8));
        // A full queue drops all others.
        for (var caller = 0; caller < 4; caller++) _ = Add(new(SocketType.Stream, ProtocolType.Tcp)).ConnectAsync(silent, _end.Token).AsTask();
        _sockets[1].Dispose();
        using var connected = await FastestAddress.Connect([silent, refusing, open], _end.Token);
        Assert.Equal(open.Port, ((IPEndPoint)connected.RemoteEndPoint!).Port);
        await Assert.ThrowsAsync<SocketException>(() => FastestAddress.Connect([refusing, refusing], _end.Token));
    }

    private IPEndPoint Listen(int queue)
    {
        var socket = Add(new(SocketType.Stream, ProtocolType.Tcp));
        socket.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        socket.Listen(queue);
        return new(IPAddress.Loopback, ((IPEndPoint)socket.LocalEndPoint!).Port);
    }

    private Socket Add(Socket socket)
    {
        _sockets.Add(socket);
        return socket;
    }
}
