using System.Net;
using System.Net.Sockets;

namespace Vantorial.Engine;

/// <summary>
/// Connects to the address of a server that answers first, as browsers do (RFC 8305). Where IPv6 leads nowhere, an attempt
/// would otherwise take longer than a request may.
/// </summary>
internal static class FastestAddress
{
    /// <summary>The next address is tried after this time, or when the last one has failed.</summary>
    private static readonly TimeSpan HeadStart = TimeSpan.FromMilliseconds(250);

    public static async ValueTask<Stream> Connect(SocketsHttpConnectionContext context, CancellationToken cancel)
    {
        var addresses = await Dns.GetHostAddressesAsync(context.DnsEndPoint.Host, cancel).ConfigureAwait(false);
        // IPv4 and IPv6 by turns.
        var places = addresses.GroupBy(static address => address.AddressFamily).SelectMany(static family => family.Index())
            .OrderBy(static address => address.Index).Select(address => new IPEndPoint(address.Item, context.DnsEndPoint.Port));
        return new NetworkStream(await Connect([.. places], cancel).ConfigureAwait(false), ownsSocket: true);
    }

    internal static async Task<Socket> Connect(IReadOnlyCollection<IPEndPoint> places, CancellationToken cancel)
    {
        if (places.Count == 0) throw new SocketException((int)SocketError.HostNotFound);
        using var attempts = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        var (first, left) = (new TaskCompletionSource<Socket>(TaskCreationOptions.RunContinuationsAsynchronously), places.Count);
        foreach (var place in places)
        {
            await Task.WhenAny(Attempt(place), first.Task, Task.Delay(HeadStart, attempts.Token)).ConfigureAwait(false);
            if (first.Task.IsCompleted) break;
        }
        try { return await first.Task.ConfigureAwait(false); }
        finally { await attempts.CancelAsync().ConfigureAwait(false); }

        async Task Attempt(IPEndPoint place)
        {
            Socket? socket = null;
            try
            {
                socket = new(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
                await socket.ConnectAsync(place, attempts.Token).ConfigureAwait(false);
                if (first.TrySetResult(socket)) return;
            }
            catch (Exception error)
            {
                if (Interlocked.Decrement(ref left) == 0) first.TrySetException(error);
            }
            socket?.Dispose();
        }
    }
}
