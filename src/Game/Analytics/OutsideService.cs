using System.Collections;
using System.Text.Json;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Stands in for the service of another company: the game's server stores what that company would have been told. Each back-end has one of its own.
/// </summary>
public sealed class OutsideService : Component
{
    private readonly Queue<byte[]> _reports = new();
    private Routine? _sending;

    /// <summary>The last part of the address to which it reports.</summary>
    public required string Company { get; init; }

    /// <summary>The player to whom all further reports belong.</summary>
    public string? User { get; set; }

    public void Report(string name, params (string Name, object? Value)[] attributes)
    {
        _reports.Enqueue(JsonSerializer.SerializeToUtf8Bytes(new
        {
            name,
            player = User,
            attributes = attributes.ToDictionary(static attribute => attribute.Name, static attribute => attribute.Value),
        }));
        if (_sending is not { Ended: false }) _sending = StartRoutine(Send());
    }

    /// <summary>Drops what can't be delivered.</summary>
    private IEnumerator Send()
    {
        while (_reports.TryDequeue(out var report))
        {
            using var request = WebRequest.Post(ServerAddress.Current.ForOutside(Company), report).With("Content-Type", "application/json");
            yield return request.Send();
        }
    }
}
