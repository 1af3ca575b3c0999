using System.Collections;
using QV.Protocol;
using QV.Wire;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Reports a victory to the server, which pays its rewards. The report is stored until the server has it. So the rewards are not
/// lost when the game ends or restarts before, and the server pays a repeated report only once.
/// </summary>
public sealed class VictoryReport
{
    private const string Gamer = "gamer", Report = "report";

    private readonly StoredSettings _file = new(ServerAddress.Current.PathOf("victory.json"));

    private static string? CurrentGamer => ThriftServer.Instance.ActiveSession?.GamerId;

    public ThriftServer.Response<EndMissionResponse> Send(EndMissionRequest report)
    {
        using var bytes = new TTinyProtocol();
        report.Write(bytes);
        _file.Set(Gamer, CurrentGamer ?? "");
        _file.Set(Report, Convert.ToBase64String(bytes.Written));
        _file.Save();
        return Queue(ThriftServer.Request.For(report));
    }

    /// <summary>Returns the steps that send a report of an earlier session of this player, or null if there is none.</summary>
    public IEnumerator? Repeat()
    {
        if (_file.GetText(Report) is not { Length: > 0 } stored || _file.GetText(Gamer) != CurrentGamer) return null;
        var report = new EndMissionRequest();
        try { report.Read(new TTinyProtocol(Convert.FromBase64String(stored))); }
        catch (Exception error) when (error is FormatException or TProtocolException)
        {
            World.Current.Log.Warning($"The report of a victory is damaged: {error.Message}");
            Forget();
            return null;
        }
        return Wait();

        // If it fails again, the next start repeats it. If the game restarts, the response never arrives, but the player signs in again.
        IEnumerator Wait()
        {
            var response = Queue(ThriftServer.Request.For(report) with { MuteError = true });
            while (ThriftServer.Instance.IsPending(response) || !ThriftServer.Instance.IsAuthenticated) yield return null;
        }
    }

    private ThriftServer.Response<EndMissionResponse> Queue(ThriftServer.Request<EndMissionResponse> request)
    {
        var response = ThriftServer.Instance.QueueRequest(request);
        response.ResponseFinishedEvent += (_, finished) =>
        {
            if (finished.Payload is not null) Forget();
        };
        return response;
    }

    private void Forget()
    {
        _file.Delete(Report);
        _file.Save();
    }
}
